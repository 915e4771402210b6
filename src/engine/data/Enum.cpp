/*
 * Turns the text of an enumeration's declaration into a table of names and numbers. The
 * constructor builds the table and both lookups search it from the front, so of two members with
 * the same number the first declared gives the name.
 */
#include "engine/data/Enum.h"

#include <algorithm>
#include <cstdlib>

#include "engine/data/Numbers.h"

namespace engine {

EnumNames::EnumNames(std::string_view type, std::string_view members) : type_(type) {
    int next = 0;
    while (!members.empty()) {
        size_t comma = members.find(',');
        std::string_view member = Trimmed(members.substr(0, comma));
        members = comma == std::string_view::npos ? std::string_view() : members.substr(comma + 1);
        if (member.empty()) continue;
        if (size_t equals = member.find('='); equals != std::string_view::npos) {
            // Base 0 reads "0x10" as 16. Later members count on from here: "A = 5, B" gives A 5
            // and B 6.
            next = static_cast<int>(std::strtol(std::string(member.substr(equals + 1)).c_str(), nullptr, 0));
            member = Trimmed(member.substr(0, equals));
        }
        members_.emplace_back(member, next++);
    }
}

const std::string& EnumNames::NameOf(int value) const {
    static const std::string Unnamed;
    auto found = std::ranges::find(members_, value, &std::pair<std::string, int>::second);
    return found == members_.end() ? Unnamed : found->first;
}

std::optional<int> EnumNames::ValueOf(std::string_view name) const {
    auto found = std::ranges::find(members_, Trimmed(name), &std::pair<std::string, int>::first);
    return found == members_.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace engine
