// The operations of the store that tools use. They work on the file itself, after everything that waits to be written.
#include "core/logging/core_logger.h"
#include "data/db/game_db.h"
#include "engine/device.h"

namespace framework {

std::vector<StateRawData> GameDB::LoadStateRawData() {
    std::vector<StateRawData> rows;
    Guarded("LoadStateRawData", false, [&] {
        Flush();
        Statement all = Connection().Prepare("SELECT state_id, state_data, state_sync FROM state WHERE state_id NOT LIKE '%.sum'");
        while (all.Next()) rows.push_back({std::string(all.Text(0)), std::string(all.Text(1)), static_cast<SyncStatus>(all.Int(2))});
        if (debugQueries_) Log::Info("GameDB LoadConfig (got {} records): {}", rows.size(), "SELECT * FROM state");
        return true;
    });
    return rows;
}

bool GameDB::SaveStateRawData(const std::string& stateTable, const StateRawData& row) {
    return Guarded("SaveStateRawData", false, [&] {
        if (!TableExists(stateTable)) {
            Log::Warning("GameDB - Skipping save of non existing state table: {}", stateTable);
            return false;
        }
        Flush();
        const std::string table = Quoted(stateTable), id = Quoted(stateTable + "_id"), data = Quoted(stateTable + "_data"),
                          sync = Quoted(stateTable + "_sync");
        const auto run = [&](const std::string& sql, bool named) {
            Statement statement = Connection().Prepare(sql);
            statement.Bind(1, row.ID).Bind(2, row.RawData).Bind(3, static_cast<int64_t>(row.Sync));
            if (named) statement.Bind(4, row.OriginalId);
            statement.Run();
            return Connection().Changes() > 0;
        };
        const bool saved = run("UPDATE " + table + " SET " + id + " = ?, " + data + " = ?, " + sync + " = ? WHERE " + id + " = ?", true) ||
                           run("INSERT INTO " + table + " (" + id + ", " + data + ", " + sync + ") VALUES (?, ?, ?)", false);
        if (stateTable == StateRawData::GetTableName()) WriteSum(row.ID, row.RawData);
        ReadStateIds();
        return saved;
    });
}

bool GameDB::DeleteRows(const std::string& table, const std::string& condition, const std::string& id, const std::string& whenNone) {
    return Guarded("deletion", false, [&] {
        if (!TableExists(table)) {
            Log::Warning("GameDB - Skipping delete from non existing config table: {}", table);
            return false;
        }
        Flush();
        Statement statement = Connection().Prepare("DELETE FROM " + Quoted(table) + condition);
        if (!condition.empty()) statement.Bind(1, id);
        statement.Run();
        const bool deleted = Connection().Changes() > 0;
        if (!deleted) Log::Info("{}", whenNone);
        ReadStateIds();
        return deleted;
    });
}

bool GameDB::DeleteConfig(const std::string& configTable, const std::string& configId) {
    Debugger::Assert(Device::Development(), "DeleteConfig can only be used in Engine Editor");
    return DeleteRows(configTable, " WHERE " + Quoted(configTable + "_id") + " = ?", configId,
                      fmt::format("GameDB Delete failed ({0}), config already deleted or did not exist", configId));
}

bool GameDB::DeleteAllConfigs(const std::string& configTable) {
    Debugger::Assert(Device::Development(), "DeleteAllConfigs can only be used in Engine Editor");
    return DeleteRows(configTable, "", "", "GameDB Delete failed, table already empty");
}

void GameDB::IncrementLocalDBVersion() {
    Debugger::Assert(Device::Development(), "Local db can only be incremented in Engine Editor");
    const std::lock_guard guard(lock_);
    try {
        Connection().Run("UPDATE db_version SET db_version_version = db_version_version + 1");
    } catch (const std::exception& error) { Log::Info("GameDB IncrementLocalDBVersion - no db, assuming version 0.\n{}", error.what()); }
}

void GameDB::PrintException(const std::exception& error) {
    std::string inner;
    try {
        std::rethrow_if_nested(error);
    } catch (const std::exception& cause) { inner = cause.what(); }
    const auto* const database = dynamic_cast<const DatabaseError*>(&error);
    Log::Info("Caught exception: {}", SimpleName(typeid(error)));
    Log::Info("Message: {}", error.what());
    Log::Info("InnerException: {}", inner);
    Log::Info("Source: {}", database ? "SQLite" : "");
    Log::Info("Data: {}", database ? fmt::format("code {}", database->code) : "");
    Log::Info("StackTrace: {}", "");  // is not kept
}

}  // namespace framework
