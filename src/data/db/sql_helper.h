// SQL for tools and experiments: statements made of their parts, over one connection that stays open. Values are always bound;
// names of tables and columns, types and operators stand in the statement as the caller wrote them.
//
//     KiwaSqliteDBHelper notes("notes.db");
//     Statement& rows = notes.SelectWhere("songs", {"name"}, {"tempo"}, {">"}, {"120"});
//     while (rows.Next()) Log::Info("{}", rows.Text(0));
//
// What a query gives is there until the next one. Errors are `DatabaseError`s.
#pragma once

#include <optional>
#include <vector>

#include "data/db/sqlite.h"

namespace framework {

class KiwaSqliteDBHelper {
public:
    using Texts = std::vector<std::string>;

    KiwaSqliteDBHelper() = default;
    // A path, or "URI=file:PATH;...". The file is made if there is none; one that cannot be opened is a line in the log.
    explicit KiwaSqliteDBHelper(const std::string& connectionString) { OpenDB(connectionString); }
    void OpenDB(const std::string& connectionString);
    void CloseSqlConnection();

    Statement& ExecuteQuery(std::string_view sqlQuery, const Texts& values = {});
    static int FindTable(const std::string& tableName, const std::string& filePath);  // so many have that name
    Statement& ReadFullTable(const std::string& tableName) { return ExecuteQuery("SELECT * FROM " + tableName); }
    Statement& InsertInto(const std::string& tableName, const Texts& values);
    Statement& InsertIntoSpecific(const std::string& tableName, const Texts& cols, const Texts& values);
    Statement& UpdateInto(const std::string& tableName, const Texts& cols, const Texts& colsvalues, const std::string& selectkey,
                          const std::string& selectvalue);
    Statement& Delete(const std::string& tableName, const Texts& cols, const Texts& colsvalues);  // where any of them fits
    Statement& DeleteContents(const std::string& tableName) { return ExecuteQuery("DELETE FROM " + tableName); }
    Statement& CreateTable(const std::string& name, const Texts& col, const Texts& colType);
    Statement& SelectWhere(const std::string& tableName, const Texts& items, const Texts& col, const Texts& operation,
                           const Texts& values);  // where all fit

private:
    std::unique_ptr<Database> dbConnection_;
    std::optional<Statement> reader_;
};

}  // namespace framework
