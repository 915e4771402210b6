#pragma once

#include <filesystem>
#include <initializer_list>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "online/cloud/CloudDatabase.h"

namespace Kazven {

// The trees of all local databases in one SQLite file. Only values at the ends of the branches are stored,
// each under its path; a node is what lies below it.
class CloudTree {
public:
    explicit CloudTree(const std::filesystem::path& file);  // throws when it cannot be opened
    ~CloudTree();

    // Throws for a name that is not allowed and when the file cannot be read.
    engine::Value Read(const std::string& database, const CloudPath& path) const;
    // All or nothing, also when the process dies meanwhile. An error text when nothing was changed.
    std::string Apply(const std::string& database, std::span<const CloudDatabase::Change> changes);
    // Removes every node with one of these names, in all databases. All or nothing, like Apply.
    std::string Erase(std::initializer_list<std::string_view> names);

private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace Kazven
