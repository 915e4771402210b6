#pragma once

#include <string>

#include "engine/data/Enum.h"
#include "engine/math/Color.h"
#include "foundation/ConstColor.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/ECurrency.h"
#include "foundation/enums/EItemRank.h"
#include "foundation/enums/ERace.h"
#include "foundation/enums/ERank.h"

namespace Kazven::Data {
enum class ePostRewardType;
struct ItemInfo;
}  // namespace Kazven::Data

// Names of the sprites and colours by which players tell attributes, races and ranks.
namespace Kazven::UIHelper {

std::string GetPostIconName(Data::ePostRewardType postreward);
inline constexpr int FirstPlainRank = 4;  // the three before have trophies of their own
std::string GetRankingTrophyIcon(int Ranking);
std::string GetCurrencyIconName(ECurrency currency, bool small);
std::string GetItemIconName(const Data::ItemInfo& info);

inline std::string GetCardAllIconName() { return "IconCardAttrAll"; }
inline std::string GetAllIconName(bool small) { return small ? "IconSmallAttrAll" : "IconBigAttrAll"; }
inline std::string GetDragonIconName(const std::string& code) { return code; }
inline std::string GetDragonicIconName(int skid) { return "IconDragonic" + std::to_string(skid); }
inline std::string GetDragonHpBarName() { return "progressHP0103"; }
inline std::string GetMonsterHpBarName() { return "progressHP0104"; }
inline std::string GetStatusAttrIconName(EAttr attr) { return "IconHPAttr" + engine::EnumName(attr); }
inline std::string GetStatusRaceIconName(ERace race) { return "IconHPRace" + engine::EnumName(race); }
inline std::string GetGradeIconName(EItemRank rank) { return "IconGrade_" + engine::EnumName(rank); }
// The frame of a box that holds ranks from `minRank` to `maxRank`.
template <class Rank>
std::string GetItemRankBoxRankIconName(Rank minRank, Rank maxRank) {
    std::string name = "FrameAtdgReward" + engine::EnumName(maxRank);
    return minRank == maxRank ? name : name + engine::EnumName(minRank);
}

inline std::string GetCardAttrIconName(EAttr attr) { return "IconCardAttr" + engine::EnumName(attr); }
inline std::string GetAttrIconName(EAttr attr, bool small) {
    return (small ? "IconSmallAttr" : "IconBigAttr") + engine::EnumName(attr);
}
inline std::string GetCardRaceIconName(ERace race) { return "IconCardRace" + engine::EnumName(race); }
inline std::string GetRaceIconName(ERace race, bool small) {
    return (small ? "IconSmallRace" : "IconRace") + engine::EnumName(race);
}
inline std::string GetCardRankIconName(ERank rank) { return "Ui_Skin_Card_Rank_" + engine::EnumName(rank); }
template <class Rank>
std::string GetRankIconName(Rank rank) {
    return "IconRank" + engine::EnumName(rank);
}
template <class Rank>
std::string GetCharRankFrameName(Rank rank) {
    return "FrameCharRank" + engine::EnumName(rank);
}
inline std::string GetItemRankFrameName(ERank rank) { return GetCharRankFrameName(rank); }

constexpr engine::Color GetRankColor(EItemRank rank) {
    switch (rank) {
        case EItemRank::D:
        case EItemRank::C: return ConstColor::COLOR_RANK_C;
        case EItemRank::B: return ConstColor::COLOR_RANK_B;
        case EItemRank::A: return ConstColor::COLOR_RANK_A;
        case EItemRank::S: return ConstColor::COLOR_RANK_S;
        case EItemRank::SS: return ConstColor::COLOR_RANK_SS;
        case EItemRank::SSS: return ConstColor::COLOR_RANK_SSS;
        case EItemRank::EX: return ConstColor::COLOR_RANK_EX;
        default: return {1, 1, 1};
    }
}
constexpr engine::Color GetRankColor(ERank rank) {
    switch (rank) {
        case ERank::R: return ConstColor::COLOR_RANK_B;
        case ERank::U: return ConstColor::COLOR_RANK_S;
        case ERank::E: return ConstColor::COLOR_RANK_SS;
        case ERank::L: return ConstColor::COLOR_RANK_EX;
        default: return {1, 1, 1};
    }
}

}  // namespace Kazven::UIHelper
