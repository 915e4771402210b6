#pragma once

#include <algorithm>
#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

// Declares an enumeration that knows the names of its members:
//
//     ENGINE_ENUM(EAttr, Water = 0, Fire, Nature, Light, Dark, None)
//     EnumName(EAttr::Fire) == "Fire";  EnumValue<EAttr>("Dark") == EAttr::Dark
//
// Members are numbered like those of any enumeration; an explicit number must be a plain literal.
#define ENGINE_ENUM(Name, ...)                                                      \
    enum class Name : int { __VA_ARGS__ };                                          \
    constexpr size_t CountOf(Name) { return ::engine::CountMembers(#__VA_ARGS__); } \
    inline const ::engine::EnumNames& NamesOf(Name) {                               \
        static const ::engine::EnumNames names(#Name, #__VA_ARGS__);                \
        return names;                                                               \
    }

namespace engine {

constexpr size_t CountMembers(std::string_view members) {
    return static_cast<size_t>(std::ranges::count(members, ',')) + 1;
}

class EnumNames {
public:
    EnumNames(std::string_view type, std::string_view members);

    const std::string& Type() const { return type_; }
    // Members in the order of their declaration.
    const std::vector<std::pair<std::string, int>>& Members() const { return members_; }
    // Empty for a number without a name.
    const std::string& NameOf(int value) const;
    // Exact letters; surrounding blanks are allowed.
    std::optional<int> ValueOf(std::string_view name) const;

private:
    std::string type_;
    std::vector<std::pair<std::string, int>> members_;
};

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) { NamesOf(e); };

template <NamedEnum E>
const std::string& EnumName(E value) {
    return NamesOf(value).NameOf(static_cast<int>(value));
}

template <NamedEnum E>
std::optional<E> EnumValue(std::string_view name) {
    auto value = NamesOf(E()).ValueOf(name);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

template <NamedEnum E>
E EnumValue(std::string_view name, E fallback) {
    return EnumValue<E>(name).value_or(fallback);
}

template <NamedEnum E>
std::vector<E> EnumMembers() {
    std::vector<E> members;
    for (const auto& [name, value] : NamesOf(E()).Members()) members.push_back(static_cast<E>(value));
    return members;
}

template <NamedEnum E>
bool EnumDefined(E value) {
    return !EnumName(value).empty();
}

}  // namespace engine
