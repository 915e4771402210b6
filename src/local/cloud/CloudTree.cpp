#include "local/cloud/CloudTree.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <stdexcept>

#include "local/cloud/Sqlite.h"

namespace Kazven {

using engine::Value;
using engine::ValueMap;
using Sqlite::Statement;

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

struct Base : Sqlite::File {
    explicit Base(const std::filesystem::path& file) : File(file) {
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = NORMAL");
        Run("CREATE TABLE IF NOT EXISTS nodes (database TEXT, path TEXT, value NOT NULL, PRIMARY KEY "
            "(database, path)) WITHOUT ROWID");
    }
};

}  // namespace

struct CloudTree::Impl {
    explicit Impl(const std::filesystem::path& file) : base(file) {}

    Base base;
    Statement one{base, "SELECT value FROM nodes WHERE database = ? AND path = ?"};
    Statement below{base, "SELECT path, value FROM nodes WHERE database = ? AND path >= ? AND path < ?"};
    Statement removeOne{base, "DELETE FROM nodes WHERE database = ? AND path = ?"};
    Statement removeBelow{base, "DELETE FROM nodes WHERE database = ? AND path >= ? AND path < ?"};
    Statement insert{base, "INSERT INTO nodes VALUES (?, ?, ?)"};

    // An error text when nothing was changed.
    std::string Commit(const std::function<void()>& change) {
        try {
            base.Run("BEGIN IMMEDIATE");
            change();
            base.Run("COMMIT");
            return "";
        } catch (const std::exception& error) {
            std::string text = error.what();
            sqlite3_exec(base.handle, "ROLLBACK", nullptr, nullptr, nullptr);
            return text;
        }
    }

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
    return impl_->Commit([&] {
        for (const auto& change : changes) impl_->Replace(database, change);
    });
}

std::string CloudTree::Erase(std::initializer_list<std::string_view> names) {
    return impl_->Commit([&] {
        Statement named(impl_->base, "DELETE FROM nodes WHERE instr('/' || path || '/', '/' || ? || '/')");
        for (std::string_view name : names) named.Bind(1, name).Step();  // no node has an empty one
    });
}

}  // namespace Kazven
