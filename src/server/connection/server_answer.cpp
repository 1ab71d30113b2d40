#include "server/connection/server_answer.h"

#include "core/framework.h"
#include "core/util/encoding.h"
#include "engine/type.h"

namespace framework {

namespace {

struct Wrapped {
    ServerErrorData error;
    static void Describe(auto& record) { FIELDS(record, error); }
};

std::string PlainText(JsonReader& in) { return in.Peek() == JsonReader::Kind::Text ? in.Text() : std::string(in.Raw()); }

// Rows may travel packed: {"data": base64 of the row}, with two more members at most.
std::string Unpacked(std::string_view row) {
    JsonReader in(row);
    if (in.Peek() != JsonReader::Kind::Object) return std::string(row);
    int members = 0;
    std::optional<std::string> data;
    std::string_view key;
    for (in.BeginObject(); in.NextKey(key); ++members) {
        if (key == "data" && in.Peek() == JsonReader::Kind::Text) data = in.Text();
        else in.Skip();
    }
    const std::optional<std::string> unpacked = data && members < 4 ? Base64::Decode(*data) : std::nullopt;
    return unpacked.value_or(std::string(row));
}

void ReadTables(JsonReader& in, bool packed, std::vector<ServerAnswer::Table>& tables) {
    std::string_view key;
    for (in.BeginObject(); in.NextKey(key);) {
        ServerAnswer::Table table{std::string(key), {}};
        if (in.Null()) continue;
        for (in.BeginArray(); in.NextItem();) {
            const std::string_view row = in.Raw();
            if (std::string id = ServerAnswer::IdOf(row); !id.empty())
                table.rows.push_back({std::move(id), packed ? Unpacked(row) : std::string(row)});
            else Log::Warning("ModelSync - a row of {} has no id and is left out", table.name);
        }
        tables.push_back(std::move(table));
    }
}

}  // namespace

std::string ServerErrorData::ToString() const {
    return fmt::format("ServerErrorData: message={} type={} code={} title={} when={}", message, type, code, title, when);
}

ServerErrorData ServerErrorData::Read(std::string_view answer) {
    try {
        return FromJson<Wrapped>(answer).error;
    } catch (const JsonError& error) {
        Log::Warning("ModelSync - the server's error cannot be read: {}", error.what());
        return {};
    }
}

std::string ServerAnswer::IdOf(std::string_view row) {
    JsonReader in(row);
    std::string_view key;
    if (in.Peek() != JsonReader::Kind::Object) return "";
    for (in.BeginObject(); in.NextKey(key);) {
        if (key == "id") return PlainText(in);
        in.Skip();
    }
    return "";
}

ServerAnswer ServerAnswer::Read(std::string_view text) {
    ServerAnswer answer;
    JsonReader in(text);
    std::string_view key;
    for (in.BeginObject(); in.NextKey(key);) {
        if (in.Null()) continue;
        if (key == "gameData") ReadTables(in, true, answer.gameData);
        else if (key == "sharedData" || key == "listStateData") ReadTables(in, false, answer.sharedData);
        else if (key == "playerData") {
            for (in.BeginObject(); in.NextKey(key);) {
                std::string id(key);
                answer.playerData.push_back({std::move(id), Unpacked(in.Raw())});
            }
        } else {
            std::string name(key);
            answer.values[std::move(name)] = PlainText(in);
        }
    }
    return answer;
}

}  // namespace framework
