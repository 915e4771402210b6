#include "local/cloud/CloudTree.h"

#include <sqlite3.h>

#include <algorithm>
#include <charconv>
#include <map>
#include <stdexcept>

namespace Kazven {

using engine::Value;
using engine::ValueMap;

namespace {

void CheckName(std::string_view name) {
    auto refused = [](char letter) {
        auto code = static_cast<unsigned char>(letter);
        return code < 0x20 || code == 0x7F ||
               std::string_view(".#$[]/").find(letter) != std::string_view::npos;
    };
    bool allowed = !name.empty() && std::ranges::none_of(name, refused);
    if (!allowed) throw std::invalid_argument("a name that is not allowed");
}
void CheckNames(const CloudPath& path) {
    for (const std::string& name : path) CheckName(name);
}

// Children named by whole numbers come first, by value; then the others by their letters.
struct ByName {
    static std::pair<bool, int32_t> Number(const std::string& name) {
        int32_t number = 0;
        auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
        bool plain =
            error == std::errc() && end == name.data() + name.size() && std::to_string(number) == name;
        return {!plain, plain ? number : 0};
    }
    bool operator()(const std::string& a, const std::string& b) const {
        auto first = Number(a), second = Number(b);
        return first != second ? first < second : first.first && a < b;
    }
};

struct Branch {
    Value leaf;
    std::map<std::string, Branch, ByName> children;

    Value ToValue() const {
        if (children.empty()) return leaf;
        ValueMap map;
        for (const auto& [name, child] : children) map.Set(name, child.ToValue());
        return map;
    }
};

std::string Joined(const CloudPath& path, size_t count) {
    std::string joined;
    for (size_t i = 0; i < count; ++i) joined += (i ? "/" : "") + path[i];
    return joined;
}

// Everything below a path lies between these two. No name holds a byte below '/' in its place, nor 0xFF.
std::string FirstBelow(const std::string& path) { return path.empty() ? "" : path + "/"; }
std::string AfterBelow(const std::string& path) { return path.empty() ? "\xFF" : path + "0"; }

class Statement {
public:
    Statement(sqlite3* base, const char* text) {
        if (sqlite3_prepare_v3(base, text, -1, SQLITE_PREPARE_PERSISTENT, &statement_, nullptr) != SQLITE_OK)
            throw std::runtime_error(sqlite3_errmsg(base));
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
    Statement& BindValue(int place, const Value& value) {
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
        std::string error = result == SQLITE_DONE ? "" : sqlite3_errmsg(sqlite3_db_handle(statement_));
        sqlite3_reset(statement_);
        if (!error.empty()) throw std::runtime_error(error);
        return false;
    }
    void Reset() { sqlite3_reset(statement_); }

    std::string_view Text(int column) const {
        auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement_, column));
        return {bytes ? bytes : "", static_cast<size_t>(sqlite3_column_bytes(statement_, column))};
    }
    Value Get(int column) const {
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

struct Base {
    explicit Base(const std::filesystem::path& file) {
        std::error_code error;
        if (!file.empty()) std::filesystem::create_directories(file.parent_path(), error);
        bool open = sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &handle) == SQLITE_OK;
        sqlite3_busy_timeout(handle, 2000);
        try {
            if (!open) throw std::runtime_error(sqlite3_errmsg(handle));
            Run("PRAGMA journal_mode = WAL");
            Run("PRAGMA synchronous = NORMAL");
            Run("CREATE TABLE IF NOT EXISTS nodes (database TEXT, path TEXT, value NOT NULL, PRIMARY KEY "
                "(database, path)) WITHOUT ROWID");
        } catch (...) {
            sqlite3_close(handle);
            throw;
        }
    }
    ~Base() { sqlite3_close(handle); }
    Base(const Base&) = delete;
    Base& operator=(const Base&) = delete;

    void Run(const char* text) {
        if (sqlite3_exec(handle, text, nullptr, nullptr, nullptr) != SQLITE_OK)
            throw std::runtime_error(sqlite3_errmsg(handle));
    }

    sqlite3* handle = nullptr;
};

}  // namespace

struct CloudTree::Impl {
    explicit Impl(const std::filesystem::path& file) : base(file) {}

    Base base;
    Statement one{base.handle, "SELECT value FROM nodes WHERE database = ? AND path = ?"};
    Statement below{base.handle,
                    "SELECT path, value FROM nodes WHERE database = ? AND path >= ? AND path < ?"};
    Statement removeOne{base.handle, "DELETE FROM nodes WHERE database = ? AND path = ?"};
    Statement removeBelow{base.handle, "DELETE FROM nodes WHERE database = ? AND path >= ? AND path < ?"};
    Statement insert{base.handle, "INSERT INTO nodes VALUES (?, ?, ?)"};

    // Gives whether anything was stored: an empty map is an absent node.
    bool Store(const std::string& database, const std::string& path, const Value& value) {
        bool stored = false;
        auto child = [&](const std::string& name, const Value& member) {
            CheckName(name);
            stored |= Store(database, path.empty() ? name : path + "/" + name, member);
        };
        if (value.IsMap()) {
            for (const auto& [name, member] : value.GetMap()) child(name, member);
        } else if (value.IsList()) {
            for (size_t i = 0; i < value.GetList().size(); ++i) child(std::to_string(i), value[i]);
        } else if (!value.IsNothing()) {
            insert.Bind(1, database).Bind(2, path).BindValue(3, value).Step();
            stored = true;
        }
        return stored;
    }

    void Replace(const std::string& database, const CloudDatabase::Change& change) {
        CheckNames(change.path);
        std::string path = Joined(change.path, change.path.size()), first = FirstBelow(path),
                    after = AfterBelow(path);
        removeOne.Bind(1, database).Bind(2, path).Step();
        removeBelow.Bind(1, database).Bind(2, first).Bind(3, after).Step();
        if (!Store(database, path, change.value)) return;
        // A value further up gives way to its new child.
        for (size_t count = 0; count < change.path.size(); ++count) {
            std::string up = Joined(change.path, count);
            removeOne.Bind(1, database).Bind(2, up).Step();
        }
    }
};

CloudTree::CloudTree(const std::filesystem::path& file) : impl_(std::make_unique<Impl>(file)) {}
CloudTree::~CloudTree() = default;

Value CloudTree::Read(const std::string& database, const CloudPath& path) const {
    CheckNames(path);
    std::string whole = Joined(path, path.size()), first = FirstBelow(whole), after = AfterBelow(whole);
    Statement& one = impl_->one.Bind(1, database).Bind(2, whole);
    if (one.Step()) {
        Value value = one.Get(0);
        one.Reset();
        return value;
    }
    Branch root;
    Statement& below = impl_->below.Bind(1, database).Bind(2, first).Bind(3, after);
    while (below.Step()) {
        std::string_view rest = below.Text(0).substr(first.size());
        Branch* branch = &root;
        for (size_t slash; !rest.empty(); rest.remove_prefix(slash)) {
            slash = std::min(rest.find('/'), rest.size());
            branch = &branch->children[std::string(rest.substr(0, slash))];
            if (slash < rest.size()) ++slash;
        }
        branch->leaf = below.Get(1);
    }
    return root.ToValue();
}

std::string CloudTree::Apply(const std::string& database, std::span<const CloudDatabase::Change> changes) {
    try {
        impl_->base.Run("BEGIN IMMEDIATE");
        for (const auto& change : changes) impl_->Replace(database, change);
        impl_->base.Run("COMMIT");
        return "";
    } catch (const std::exception& error) {
        std::string text = error.what();
        sqlite3_exec(impl_->base.handle, "ROLLBACK", nullptr, nullptr, nullptr);
        return text;
    }
}

}  // namespace Kazven
