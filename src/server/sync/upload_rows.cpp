// For the tool that fills the server's tables (presentation/debug/upload_config.h).
#include <cctype>

#include "core/util/encoding.h"
#include "engine/device.h"
#include "server/sync/model_sync_service.h"

namespace framework {

// Drops a seven-character suffix, then joins the words with capitals: "hero_skill_config" becomes
// "HeroSkill". An underscore goes away just where a lower-case letter follows, so "a_1" becomes
// "A_1". A name that is nothing but the suffix has no words left and throws.
std::string ModelSyncService::ServerTableName(std::string_view tableName) {
    std::string words(tableName.substr(0, tableName.size() - (tableName.ends_with("_config") || tableName.ends_with("_Config") ? 7 : 0)));
    if (words.empty()) throw std::invalid_argument("Error - empty or null input as table name");
    std::string name;
    for (size_t i = 0; i < words.size(); ++i) {
        const bool begins = words[i] == '_' && i + 1 < words.size() && std::islower(static_cast<unsigned char>(words[i + 1]));
        if (begins) ++i;
        name += begins || i == 0 ? static_cast<char>(std::toupper(static_cast<unsigned char>(words[i]))) : words[i];
    }
    return name;
}

// Outside the upload tool or a development device this logs an error and returns a routine that
// does nothing, so callers can run the result either way.
Routine ModelSyncService::UploadRow(std::string id, std::string row, bool packed, std::string table) {
    if (!InUploadTool() || !Device::Development()) {
        Log::Error("Uploading is only allowed in the upload tool");
        return EnumerableAction::WrapAction([] {});
    }
    // Base64 keeps the quotes and backslashes of the row from breaking the JSON string around it.
    if (packed) row = fmt::format(R"({{"id":"{}","data":"{}"}})", id, Base64::Encode(row));
    return connectionHandler_->SendRequest(
        ConnectionHandler::RequestType::UploadConfig,
        [this](RequestResult result, const std::string& response) {
            const std::string text = ConnectionHandler::Short(response);
            if (result == RequestResult::Ok) return Say("HandleUploadConfigRepsonse (result=Ok)\nresponse=" + text);
            Log::Error("Error response: {} response: {}", ConnectionHandler::NameOf(result), text);
            // The log line gets the shortened text, the handler the whole response.
            HandleErrorResponse(result, response);
        },
        "[" + row + "]", {}, table);
}

}  // namespace framework
