#include "data/db/sqlite.h"

#include <sqlite3.h>

#include <algorithm>

namespace framework {

static void Check(int code, sqlite3* database) {
    if (code == SQLITE_OK || code == SQLITE_ROW || code == SQLITE_DONE) return;
    const int kind = code & 0xff;
    // One text for a file that somebody else holds, whatever SQLite calls it.
    const std::string text = kind == SQLITE_BUSY || kind == SQLITE_LOCKED ? "The database file is locked" : sqlite3_errmsg(database);
    throw DatabaseError(code, text);
}

Statement::Statement(sqlite3* database, std::string_view sql) {
    Check(sqlite3_prepare_v2(database, sql.data(), static_cast<int>(sql.size()), &statement_, nullptr), database);
}
Statement::~Statement() { sqlite3_finalize(statement_); }

Statement& Statement::Bind(int place, std::string_view text) {
    Check(sqlite3_bind_text(statement_, place, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT), sqlite3_db_handle(statement_));
    return *this;
}
Statement& Statement::Bind(int place, int64_t number) {
    Check(sqlite3_bind_int64(statement_, place, number), sqlite3_db_handle(statement_));
    return *this;
}
bool Statement::Next() {
    if (done_) return false;  // SQLite would begin anew, and insert twice
    const int code = sqlite3_step(statement_);
    Check(code, sqlite3_db_handle(statement_));
    done_ = code != SQLITE_ROW;
    return !done_;
}
std::string_view Statement::Text(int column) const {
    const auto* const text = reinterpret_cast<const char*>(sqlite3_column_text(statement_, column));
    return text ? std::string_view(text, static_cast<size_t>(sqlite3_column_bytes(statement_, column))) : std::string_view();
}
int64_t Statement::Int(int column) const { return sqlite3_column_int64(statement_, column); }
int Statement::Columns() const { return sqlite3_column_count(statement_); }

Database::Database(const std::string& file, Mode mode) {
    const int code = sqlite3_open_v2(file.c_str(), &database_, SQLITE_OPEN_READWRITE | (mode == Mode::Create ? SQLITE_OPEN_CREATE : 0), nullptr);
    if (code != SQLITE_OK) {
        const std::string text = database_ ? sqlite3_errmsg(database_) : "out of memory";
        sqlite3_close(database_);
        throw DatabaseError(code, text);
    }
    sqlite3_busy_timeout(database_, 20);  // no longer than a frame: whoever cannot wait tries again later
}

Database::Database(std::string_view bytes) : Database(":memory:", Mode::Create) {
    if (bytes.size() < 100) return;  // not even a head
    auto* const copy = static_cast<unsigned char*>(sqlite3_malloc64(bytes.size()));
    std::ranges::copy(bytes, copy);
    copy[18] = copy[19] = 1;  // it has no log any more
    const auto size = static_cast<sqlite3_int64>(bytes.size());
    Check(sqlite3_deserialize(database_, "main", copy, size, size, SQLITE_DESERIALIZE_FREEONCLOSE | SQLITE_DESERIALIZE_RESIZEABLE), database_);
}

std::string Database::Look(const std::string& file) {
    Database database;
    Check(sqlite3_open_v2(file.c_str(), &database.database_, SQLITE_OPEN_READONLY, "unix-none"), database.database_);
    sqlite3_db_config(database.database_, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    database.Run("PRAGMA locking_mode = EXCLUSIVE");  // else the log is only read with its index on the disk
    return database.Bytes();
}

std::string Database::Bytes() const {
    sqlite3_int64 size = 0;
    unsigned char* const bytes = sqlite3_serialize(database_, "main", &size, 0);
    if (!bytes) throw DatabaseError(sqlite3_errcode(database_), sqlite3_errmsg(database_));
    std::string all(reinterpret_cast<const char*>(bytes), static_cast<size_t>(size));
    sqlite3_free(bytes);
    return all;
}

bool Database::InMemory() const {
    const char* const file = sqlite3_db_filename(database_, "main");  // a whole path, or a name of its own
    return !file || *file != '/';
}

Database::~Database() { sqlite3_close(database_); }
int Database::Changes() const { return sqlite3_changes(database_); }

Transaction::~Transaction() {
    if (done_) return;
    try {
        database_.Run("ROLLBACK");
    } catch (const DatabaseError&) {
        // After some errors SQLite has done it by itself.
    }
}

std::string Quoted(std::string_view identifier) {
    std::string quoted = "\"";
    for (const char c : identifier) quoted += c == '"' ? std::string("\"\"") : std::string(1, c);
    return quoted + '"';
}

}  // namespace framework
