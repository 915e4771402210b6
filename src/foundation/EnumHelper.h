#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/math/Color.h"
#include "foundation/KZUtils.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/ECharacterSortType.h"
#include "foundation/enums/ECurrency.h"
#include "foundation/enums/EEquipmentSortType.h"
#include "foundation/enums/EItemRank.h"
#include "foundation/enums/ELauncherEtc.h"
#include "foundation/enums/ELauncherHitType.h"
#include "foundation/enums/ELauncherSpecialForm.h"
#include "foundation/enums/ELauncherTrajectory.h"
#include "foundation/enums/ERace.h"
#include "foundation/enums/ERank.h"
#include "foundation/enums/ESkillTarget.h"
#include "foundation/enums/ESkillType.h"
#include "foundation/enums/EStat.h"
#include "foundation/enums/EStatType.h"
#include "foundation/enums/EStoryBookDifficulty.h"

// From table texts to enumeration values and from values to labels. What an unknown text becomes is part of
// the tables' format.
namespace Kazven::EnumHelper {

// These ignore case.
EAttr ConvertStringToAttr(std::string_view attrStr);  // else None
ERace ConvertStringToRace(std::string_view raceStr);  // else Spirit
EStat ConvertStringToStat(std::string_view statStr);  // else Atk
ELauncherTrajectory ConvertStringToLauncherTrajectory(std::string_view trajectoryStr);
ELauncherHitType ConvertStringToLauncherHitType(std::string_view hitTypeStr);
ELauncherSpecialForm ConvertStringToLauncherSpecialForm(std::string_view specialFormStr);
ELauncherEtc ConvertStringToLauncherEtc(std::string_view etcStr);

// The member that a text names, by exact name or decimal number. Nothing for other texts.
template <class E>
std::optional<E> FindMember(std::string_view text) {
    if (auto named = engine::EnumValue<E>(text)) return named;
    auto number = KZUtils::ParseInt(text);
    bool known = number && engine::EnumDefined(static_cast<E>(*number));
    return known ? std::optional(static_cast<E>(*number)) : std::nullopt;
}

// The member that a text names, else the one numbered 0.
template <class E>
E ConvertStringToEnum(std::string_view str) {
    return FindMember<E>(str).value_or(E());
}
// Throws for a text that names no member: a skill without a type cannot work.
ESkillType ConvertStringToSkillType(std::string_view str);
ESkillTarget ConvertStringToSkillTarget(std::string_view str);

// All members, by value.
template <class E>
std::vector<E> GetEnumArray() {
    std::vector<E> members = engine::EnumMembers<E>();
    std::ranges::stable_sort(members, {}, [](E member) { return static_cast<unsigned>(member); });
    return members;
}

EAttr ConvertIntToAttr(int i);  // tables count attributes from 1
ECurrency ConvertIDToCurrency(int id);
ERank ConvertItemRankToRank(EItemRank rank);
EItemRank ConvertRankToItemRank(ERank rank);
EStatType ToStatType(EStat stat);

std::string ToLoc(EAttr attr);
std::string ToLoc(ERace race);
std::string ToLoc(int dayOfWeek);  // Sunday is 0
std::string ToLoc(ECharacterSortType type);
std::string ToLoc(EEquipmentSortType type);
std::string ToLoc(EStoryBookDifficulty difficulty);

engine::Color GetColor(EAttr attr);

}  // namespace Kazven::EnumHelper
