#include "data/db/sql_helper.h"

#include <fmt/ranges.h>
#include <sqlite3.h>

#include "engine/log.h"

namespace framework {

using namespace engine;

// "a = ? OR b = ?"
static std::string Conditions(const KiwaSqliteDBHelper::Texts& columns, std::string_view between) {
    return fmt::format("{} = ?", fmt::join(columns, fmt::format(" = ?{}", between)));
}

static std::string Places(size_t count) { return fmt::format("{}", fmt::join(std::vector<std::string_view>(count, "?"), ", ")); }

static void Want(bool same, const char* otherwise) {
    if (!same) throw DatabaseError(SQLITE_ERROR, otherwise);
}

static std::string PathOf(std::string_view connection) {
    constexpr std::string_view begin = "URI=file:";
    if (connection.starts_with(begin)) connection = connection.substr(begin.size(), connection.find(';') - begin.size());
    return std::string(connection);
}

void KiwaSqliteDBHelper::OpenDB(const std::string& connectionString) {
    try {
        dbConnection_ = std::make_unique<Database>(PathOf(connectionString), Database::Mode::Create);
        Log::Info("Connected to db");
    } catch (const DatabaseError& error) { Log::Info("{}", error.what()); }
}

void KiwaSqliteDBHelper::CloseSqlConnection() {
    reader_.reset();
    dbConnection_.reset();
    Log::Info("Disconnected from db.");
}

Statement& KiwaSqliteDBHelper::ExecuteQuery(std::string_view sqlQuery, const Texts& values) {
    Want(dbConnection_ != nullptr, "there is no connection");
    reader_.reset();
    reader_.emplace(dbConnection_->Prepare(sqlQuery));
    for (size_t i = 0; i < values.size(); ++i) reader_->Bind(static_cast<int>(i) + 1, values[i]);
    if (!reader_->Columns()) reader_->Run();
    return *reader_;
}

int KiwaSqliteDBHelper::FindTable(const std::string& tableName, const std::string& filePath) {
    Database database(PathOf(filePath), Database::Mode::Open);
    Statement count = database.Prepare("SELECT COUNT(*) FROM sqlite_master WHERE name = ?");
    return count.Bind(1, tableName).Next() ? static_cast<int>(count.Int(0)) : 0;
}

Statement& KiwaSqliteDBHelper::InsertInto(const std::string& tableName, const Texts& values) {
    return ExecuteQuery(fmt::format("INSERT INTO {} VALUES ({})", tableName, Places(values.size())), values);
}

Statement& KiwaSqliteDBHelper::InsertIntoSpecific(const std::string& tableName, const Texts& cols, const Texts& values) {
    Want(cols.size() == values.size(), "columns.Length != values.Length");
    return ExecuteQuery(fmt::format("INSERT INTO {} ({}) VALUES ({})", tableName, fmt::join(cols, ", "), Places(values.size())), values);
}

Statement& KiwaSqliteDBHelper::UpdateInto(const std::string& tableName, const Texts& cols, const Texts& colsvalues, const std::string& selectkey,
                                          const std::string& selectvalue) {
    const std::string sql = fmt::format("UPDATE {} SET {} WHERE {} = ?", tableName, Conditions(cols, ", "), selectkey);
    Log::Info("{}", sql);
    Texts values = colsvalues;
    values.push_back(selectvalue);
    return ExecuteQuery(sql, values);
}

Statement& KiwaSqliteDBHelper::Delete(const std::string& tableName, const Texts& cols, const Texts& colsvalues) {
    const std::string sql = fmt::format("DELETE FROM {} WHERE {}", tableName, Conditions(cols, " OR "));
    Log::Info("{}", sql);
    return ExecuteQuery(sql, colsvalues);
}

Statement& KiwaSqliteDBHelper::CreateTable(const std::string& name, const Texts& col, const Texts& colType) {
    Want(col.size() == colType.size(), "columns.Length != colType.Length");
    Texts columns;
    for (size_t i = 0; i < col.size(); ++i) columns.push_back(col[i] + " " + colType[i]);
    return ExecuteQuery(fmt::format("CREATE TABLE {} ({})", name, fmt::join(columns, ", ")));
}

Statement& KiwaSqliteDBHelper::SelectWhere(const std::string& tableName, const Texts& items, const Texts& col, const Texts& operation,
                                           const Texts& values) {
    Want(col.size() == operation.size() && col.size() == values.size(), "col.Length != operation.Length != values.Length");
    Texts conditions;
    for (size_t i = 0; i < col.size(); ++i) conditions.push_back(col[i] + " " + operation[i] + " ?");
    return ExecuteQuery(fmt::format("SELECT {} FROM {} WHERE {}", fmt::join(items, ", "), tableName, fmt::join(conditions, " AND ")), values);
}

}  // namespace framework
