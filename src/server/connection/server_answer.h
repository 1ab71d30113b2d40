// What the game server says about the player's data, taken apart into texts that go into the local database as they are.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/fields.h"

namespace framework {

// An error inside of an answer that came well.
struct ServerErrorData {
    std::string message, type;
    int code = 0;  // 17: the game must be updated
    std::string title, when;
    static void Describe(auto& record) { FIELDS(record, message, type, code, title, when); }
    std::string ToString() const;
    // Of the member "error"; an empty one if there is none.
    static ServerErrorData Read(std::string_view answer);
};

struct ServerAnswer {
    struct Row {
        std::string id, json;
    };
    struct Table {
        std::string name;
        std::vector<Row> rows;
    };
    std::map<std::string, std::string> values;  // every plain member, as text
    std::vector<Table> gameData;                // configuration
    std::vector<Table> sharedData;              // rows that are shared with others, from both of its members
    std::vector<Row> playerData;                // records of the player

    const std::string* Value(const std::string& key) const {
        const auto found = values.find(key);
        return found == values.end() ? nullptr : &found->second;
    }
    // The member "id" of a row, as text; "" if it has none.
    static std::string IdOf(std::string_view row);
    // Throws `JsonError` if it is no object or broken. Rows without an id and tables that are null are left out.
    static ServerAnswer Read(std::string_view answer);
};

}  // namespace framework
