/*
 * Turns table texts and numbers into enumeration values, and values into translated labels or
 * colours. Text lookups go through FindIgnoringCase, which takes a fallback, or the header's
 * FindMember, which wants the exact name or a decimal number. Labels are fetched by key from
 * KZLocalization. Nothing is kept between calls, but several functions rely on the order or
 * numbering of the enumerations, so moving a member can change results here.
 */
#include "foundation/EnumHelper.h"

#include <array>
#include <stdexcept>

#include "foundation/KZLocalization.h"

namespace Kazven::EnumHelper {

namespace {

// Table texts are the members' names in any case.
template <class E>
E FindIgnoringCase(std::string_view text, E fallback) {
    // std::tolower is undefined for negative values other than EOF, and char may be signed, hence
    // the casts.
    auto sameLetter = [](char a, char b) {
        return std::tolower(static_cast<unsigned char>(a)) == std::tolower(static_cast<unsigned char>(b));
    };
    // The whole name must match, so a trailing space leads to the fallback, and so does a number
    // such as "1".
    for (const auto& [name, value] : NamesOf(E()).Members())
        if (std::ranges::equal(name, text, sameLetter)) return static_cast<E>(value);
    return fallback;
}

// A value without a name is looked up by its number: 7 with the prefix "Attr_" asks for "Attr_7".
template <class E>
std::string LocalisedMember(std::string_view prefix, E value) {
    const std::string& name = engine::EnumName(value);
    return KZLocalization::GetConstString(std::string(prefix) +
                                          (name.empty() ? std::to_string(static_cast<int>(value)) : name));
}

}  // namespace

EAttr ConvertStringToAttr(std::string_view text) { return FindIgnoringCase(text, EAttr::None); }
ERace ConvertStringToRace(std::string_view text) { return FindIgnoringCase(text, ERace::Spirit); }

EStat ConvertStringToStat(std::string_view text) {
    // Damage grows with attack, defence or life only.
    EStat stat = FindIgnoringCase(text, EStat::Atk);
    // Relies on attack, defence and life being numbered up to Hp; a valid name beyond it also ends
    // as Atk.
    return stat <= EStat::Hp ? stat : EStat::Atk;
}

ELauncherTrajectory ConvertStringToLauncherTrajectory(std::string_view text) {
    return FindIgnoringCase(text, ELauncherTrajectory::NONE);
}
ELauncherHitType ConvertStringToLauncherHitType(std::string_view text) {
    return FindIgnoringCase(text, ELauncherHitType::NONE);
}
ELauncherSpecialForm ConvertStringToLauncherSpecialForm(std::string_view text) {
    return FindIgnoringCase(text, ELauncherSpecialForm::NONE);
}
ELauncherEtc ConvertStringToLauncherEtc(std::string_view text) {
    return FindIgnoringCase(text, ELauncherEtc::NONE);
}

ESkillType ConvertStringToSkillType(std::string_view str) {
    // Case matters here, unlike in the conversions above, and a decimal number of a defined member
    // is accepted too.
    if (auto type = FindMember<ESkillType>(str)) return *type;
    throw std::invalid_argument("'" + std::string(str) + "' is no skill type");
}
ESkillTarget ConvertStringToSkillTarget(std::string_view str) {
    return ConvertStringToEnum<ESkillTarget>(str);
}

// 1 becomes the member numbered 0, 2 the one numbered 1. The range is not checked, so callers must
// pass a number that the table format allows.
EAttr ConvertIntToAttr(int i) { return static_cast<EAttr>(i - 1); }

ECurrency ConvertIDToCurrency(int id) {
    auto currency = static_cast<ECurrency>(id);
    // Other ids, even those of defined currencies, become the value numbered 0.
    return currency == ECurrency::Gold || currency == ECurrency::Diamond ? currency : ECurrency();
}

// Several item ranks share one rank, so the way there and back can change an item's rank: A
// becomes U, which ConvertRankToItemRank turns into S. Likewise SSS comes back as EX.
ERank ConvertItemRankToRank(EItemRank rank) {
    switch (rank) {
        case EItemRank::A:
        case EItemRank::S: return ERank::U;
        case EItemRank::SS: return ERank::E;
        case EItemRank::SSS:
        case EItemRank::EX: return ERank::L;
        default: return ERank::R;
    }
}

EItemRank ConvertRankToItemRank(ERank rank) {
    switch (rank) {
        case ERank::R: return EItemRank::B;
        case ERank::U: return EItemRank::S;
        case ERank::E: return EItemRank::SS;
        case ERank::L: return EItemRank::EX;
        default: return EItemRank::C;
    }
}

EStatType ToStatType(EStat stat) {
    bool known = stat >= EStat::Atk && stat <= EStat::CriDmg;
    // The target enumeration is numbered one higher, so the stats from Atk to CriDmg must keep the
    // same order in both.
    return known ? static_cast<EStatType>(static_cast<int>(stat) + 1) : EStatType::Atk;
}

std::string ToLoc(EAttr attr) { return LocalisedMember("Attr_", attr); }
std::string ToLoc(ERace race) { return LocalisedMember("Race_", race); }

std::string ToLoc(int dayOfWeek) {
    constexpr std::array Keys{"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};
    if (dayOfWeek < 0 || dayOfWeek >= static_cast<int>(Keys.size())) return "";
    return KZLocalization::GetConstString(Keys[static_cast<size_t>(dayOfWeek)]);
}

std::string ToLoc(ECharacterSortType type) {
    // The keys stand in the order of the enumeration's values. A new sort type needs its key at
    // the same position, or its label is empty or wrong.
    constexpr std::array Keys{"Grade", "Level",  "Combat", "Atk",   "Def",
                              "Hp",    "Number", "Attr",   "Elite", "Race"};
    // A negative value becomes a huge index, so the single upper check below covers both ends.
    auto index = static_cast<size_t>(type);
    return index < Keys.size() ? KZLocalization::GetConstString(Keys[index]) : "";
}

std::string ToLoc(EEquipmentSortType type) {
    constexpr std::array Keys{"Grade", "Level", "Number"};
    auto index = static_cast<size_t>(type);
    return index < Keys.size() ? KZLocalization::GetConstString(Keys[index]) : "";
}

std::string ToLoc(EStoryBookDifficulty difficulty) {
    // The member's name is itself the key, without a prefix, so renaming a member also needs a
    // matching text.
    bool known = difficulty >= EStoryBookDifficulty::Normal && difficulty <= EStoryBookDifficulty::Very_Hard;
    return known ? KZLocalization::GetConstString(engine::EnumName(difficulty)) : "";
}

engine::Color GetColor(EAttr attr) {
    // One entry for each attribute value, starting at 0. Parse's result is dereferenced unchecked,
    // so each entry must be a text that it accepts.
    constexpr std::array Colors{"31D3F9", "EE683D", "FED333", "F5F6F8", "ED6BFB"};
    auto index = static_cast<size_t>(attr);
    // Values outside the list, negative ones included, get the default colour.
    return index < Colors.size() ? *engine::Color::Parse(Colors[index]) : engine::Color{};
}

}  // namespace Kazven::EnumHelper
