#pragma once

#include <sqlite3.h>

#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/data/Value.h"

namespace Kazven::Sqlite {

struct Error : std::runtime_error {
    explicit Error(sqlite3* file)
        : std::runtime_error(sqlite3_errmsg(file)), code(sqlite3_extended_errcode(file)) {}

    // What the file holds is at fault: not a full disk, the player's rights or another program.
    bool IsDamage() const {
        int kind = code & 0xFF;
        return kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB ||
               kind == SQLITE_ERROR;  // it lacks what every question asks for
    }
    // The disk has failed to read it, for a moment or for good.
    bool IsUnread() const { return code == SQLITE_IOERR_READ || code == SQLITE_IOERR_CORRUPTFS; }

    int code;
};

// An open file, made where there is none; without a path it lies in memory.
struct File {
    explicit File(const std::filesystem::path& path) {
        std::error_code failed;
        if (!path.empty()) std::filesystem::create_directories(path.parent_path(), failed);
        bool isOpen = sqlite3_open(path.empty() ? ":memory:" : path.c_str(), &handle) == SQLITE_OK;
        sqlite3_busy_timeout(handle, 2000);
        if (isOpen) return;
        Error error(handle);
        sqlite3_close(handle);
        throw error;
    }
    ~File() { sqlite3_close(handle); }
    File(const File&) = delete;
    File& operator=(const File&) = delete;

    void Run(const char* text) {
        if (sqlite3_exec(handle, text, nullptr, nullptr, nullptr) != SQLITE_OK) throw Error(handle);
    }
    // Takes over all that the other one holds, byte for byte, whether or not it makes sense.
    void ReadAll(const File& other) {
        sqlite3_backup* reading = sqlite3_backup_init(handle, "main", other.handle, "main");
        bool isWhole = sqlite3_backup_step(reading, -1) == SQLITE_DONE;
        sqlite3_backup_finish(reading);  // hands over the error
        if (!isWhole) throw Error(handle);
    }

    sqlite3* handle = nullptr;
};

class Statement {
public:
    Statement(const File& file, const char* text) {
        if (sqlite3_prepare_v3(file.handle, text, -1, SQLITE_PREPARE_PERSISTENT, &statement_, nullptr) !=
            SQLITE_OK)
            throw Error(file.handle);
    }
    ~Statement() { sqlite3_finalize(statement_); }
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;

    // Texts must live until Reset.
    Statement& Bind(int place, std::string_view text) {
        sqlite3_bind_text(statement_, place, text.data(), static_cast<int>(text.size()), SQLITE_STATIC);
        return *this;
    }
    // Each kind of value has a kind of column of its own, so that it comes back as what it was.
    Statement& BindValue(int place, const engine::Value& value) {
        if (value.IsBool()) {
            static constexpr char Bools[]{0, 1};
            sqlite3_bind_blob(statement_, place, Bools + value.AsBool(), 1, SQLITE_STATIC);
        } else if (value.IsWhole()) {
            sqlite3_bind_int64(statement_, place, value.AsLong());
        } else if (value.IsNumber()) {
            sqlite3_bind_double(statement_, place, value.AsDouble());
        } else {
            Bind(place, std::string_view(value.GetText()));
        }
        return *this;
    }

    bool Step() {  // true: there is a row
        int result = sqlite3_step(statement_);
        if (result == SQLITE_ROW) return true;
        if (result == SQLITE_DONE) {
            Reset();
            return false;
        }
        Error error(sqlite3_db_handle(statement_));
        Reset();
        throw error;
    }
    void Reset() { sqlite3_reset(statement_); }

    std::string_view Text(int column) const {
        auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement_, column));
        return {bytes ? bytes : "", static_cast<size_t>(sqlite3_column_bytes(statement_, column))};
    }
    engine::Value Get(int column) const {
        switch (sqlite3_column_type(statement_, column)) {
            case SQLITE_INTEGER: return static_cast<int64_t>(sqlite3_column_int64(statement_, column));
            case SQLITE_FLOAT: return sqlite3_column_double(statement_, column);
            case SQLITE_BLOB: return Text(column) != std::string_view("\0", 1);
            default: return Text(column);
        }
    }

private:
    sqlite3_stmt* statement_ = nullptr;
};

}  // namespace Kazven::Sqlite
