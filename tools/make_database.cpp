// Makes the database that ships with the game from readable files: make_database FOLDER FILE.
//
// `version.json` holds a number. Every other NAME.json is a table: `state.json` and `sync_info.json` give a value to each
// key, tables that end in _config or _state are lists of records with an "id".
#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "data/db/sqlite.h"
#include "engine/files.h"
#include "engine/json.h"

using namespace framework;
using engine::JsonReader;

// Builds a fresh SQLite file from a folder of JSON files, one table for each file, named after the
// file without its extension. main opens the database under a temporary name, hands each file's
// text to Fill inside one transaction, and renames the result over the target only after the
// commit. Fill picks the table's layout from its name and throws on bad input, which ends the run
// before the rename and leaves an earlier target as it was.
static void Fill(Database& database, const std::string& table, const std::string& text) {
    JsonReader in(text, true);
    std::string_view key;
    if (table == "version") {
        database.Run("CREATE TABLE db_version (db_version_version INTEGER)");
        database.Prepare("INSERT INTO db_version VALUES (?)").Bind(1, in.Int()).Run();
    } else if (table == "sync_info") {
        database.Run("CREATE TABLE sync_info (sync_info_key TEXT UNIQUE, sync_info_value TEXT)");
        for (in.BeginObject(); in.NextKey(key);) {
            // The key is only a view, so it is copied before the reader goes on to the value.
            const std::string name(key);
            database.Prepare("INSERT INTO sync_info VALUES (?, ?)").Bind(1, name).Bind(2, in.Text()).Run();
        }
    } else if (table == "state") {
        database.Run("CREATE TABLE state (state_id TEXT UNIQUE, state_data TEXT, state_sync INTEGER NOT NULL DEFAULT 0)");
        for (in.BeginObject(); in.NextKey(key);) {
            const std::string name(key);
            database.Prepare("INSERT INTO state VALUES (?, ?, 0)").Bind(1, name).Bind(2, in.Raw()).Run();
        }
    } else {
        // A table foo_state gets the columns foo_state_id, foo_state_data and foo_state_sync;
        // foo_config gets only the first two.
        const bool state = table.ends_with("_state");
        if (!state && !table.ends_with("_config")) in.Fail("a table is called ..._config or ..._state");
        const std::string id = Quoted(table + "_id"), data = Quoted(table + "_data"), name = Quoted(table);
        database.Run("CREATE TABLE " + name + " (" + id + " TEXT UNIQUE, " + data + " TEXT" +
                     (state ? ", " + Quoted(table + "_sync") + " INTEGER NOT NULL DEFAULT 0" : "") + ")");
        for (in.BeginArray(); in.NextItem();) {
            in.Peek();
            // Kept from before the record is read, so that a missing id is reported at the
            // record's own line.
            const size_t begin = in.Position();
            const std::string record(in.Raw());
            // A second reader looks for the id in the copy, while the stored data stays the
            // record's whole text, id included.
            JsonReader row(record, true);
            std::string rowId;
            for (row.BeginObject(); row.NextKey(key);) {
                if (key == "id") rowId = row.Text();
                else row.Skip();
            }
            if (rowId.empty()) throw engine::JsonError(in.LineAt(begin), "a record without an \"id\"");
            // Naming two columns lets the sync column of a _state table take its default of 0.
            database.Prepare("INSERT INTO " + name + " (" + id + ", " + data + ") VALUES (?, ?)").Bind(1, rowId).Bind(2, record).Run();
        }
    }
}

int main(int count, char** words) {
    if (count != 3) return std::puts("make_database FOLDER FILE"), 2;
    const std::string file = words[2], work = file + ".new";
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(file).parent_path(), ignored);
    // A failed run can leave its work file behind, and its tables would clash with the CREATE
    // TABLE statements.
    std::filesystem::remove(work, ignored);
    std::string current;
    try {
        {
            Database database(work, Database::Mode::Create);
            database.Run("BEGIN");
            std::vector<std::filesystem::path> tables;
            for (const auto& entry : std::filesystem::directory_iterator(words[1])) tables.push_back(entry.path());
            // Directory order is unspecified; sorting creates the tables in the same order on each
            // run.
            std::ranges::sort(tables);
            for (const auto& table : tables) {
                current = table.string();
                Fill(database, table.stem().string(), engine::Files::Read(current).value_or(""));
            }
            database.Run("COMMIT");
        }
        // The block above has ended, so the Database object is gone before its file is renamed.
        std::filesystem::rename(work, file);
        return 0;
    } catch (const engine::JsonError& error) {
        std::fprintf(stderr, "%s:%d: %s\n", current.c_str(), error.line, error.what());
    } catch (const std::exception& error) { std::fprintf(stderr, "%s: %s\n", current.c_str(), error.what()); }
    return 1;
}
