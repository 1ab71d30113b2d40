// SQLite in the few words that the store needs. Errors are exceptions with SQLite's own text.
#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

struct sqlite3;
struct sqlite3_stmt;

namespace framework {

struct DatabaseError : std::runtime_error {
    DatabaseError(int code, const std::string& text) : std::runtime_error(text), code(code) {}
    int code;
};

class Statement {
public:
    Statement(sqlite3* database, std::string_view sql);
    Statement(Statement&& other) noexcept : statement_(std::exchange(other.statement_, nullptr)), done_(other.done_) {}
    ~Statement();
    // Places are counted from 1.
    Statement& Bind(int place, std::string_view text);
    Statement& Bind(int place, int64_t number);
    bool Next();  // to the next row; after the last one it stays false
    void Run() {
        while (Next()) {}
    }
    std::string_view Text(int column) const;  // until the next step
    int64_t Int(int column) const;
    int Columns() const;  // 0 of what only changes something

private:
    sqlite3_stmt* statement_ = nullptr;
    bool done_ = false;
};

class Database {
public:
    enum class Mode { Open, Create };
    Database(const std::string& file, Mode mode);
    // In memory, from the bytes of a file.
    explicit Database(std::string_view bytes);
    // All that a file and its log hold, as the bytes of a file without a log. Waits for nobody and writes nothing.
    static std::string Look(const std::string& file);
    std::string Bytes() const;
    Database(const Database&) = delete;
    ~Database();
    Statement Prepare(std::string_view sql) { return Statement(database_, sql); }
    void Run(std::string_view sql) { Prepare(sql).Run(); }
    int Changes() const;  // rows changed by the last statement
    bool InMemory() const;

private:
    Database() = default;
    sqlite3* database_ = nullptr;
};

// Everything that is written between its begin and `Commit`, or nothing.
class Transaction {
public:
    explicit Transaction(Database& database) : database_(database) { database.Run("BEGIN IMMEDIATE"); }
    Transaction(const Transaction&) = delete;
    ~Transaction();
    void Commit() {
        database_.Run("COMMIT");
        done_ = true;
    }

private:
    Database& database_;
    bool done_ = false;
};

// A name of a table or column as it may stand in a statement.
std::string Quoted(std::string_view identifier);

}  // namespace framework
