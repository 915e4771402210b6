#include "stats/characters/Character.h"

#include "data/framework/SavedFields.h"
#include "data/framework/UIHelper.h"
#include "foundation/KZUtils.h"
#include "foundation/OuterServices.h"
#include "items/inventory/ItemInfo.h"
#include "stats/decks/DeckData.h"

namespace Kazven::Data {

namespace {

constexpr float ShotsPerMinute = 60;
constexpr float RecoveriesCounted = 30;

}  // namespace

float Character::PowerAtk() const { return (Stat.Atk + Stat.Atk * Stat.Cri * Stat.CriDmg) * ShotsPerMinute; }
float Character::PowerDef() const { return Stat.Hp + Stat.Recovery * RecoveriesCounted; }
std::string Character::StrPowerAtk() const {
    return KZUtils::ConvertStatToDisplay(EStatType::Atk, PowerAtk());
}
std::string Character::StrPowerDef() const {
    return KZUtils::ConvertStatToDisplay(EStatType::Def, PowerDef());
}

std::string Character::IconAttr() const { return UIHelper::GetCardAttrIconName(Attr()); }
std::string Character::IconRace() const { return UIHelper::GetCardRaceIconName(Race()); }
std::string Character::IconRank() const { return UIHelper::GetCardRankIconName(Rank); }
std::string Character::IconAttrBig() const { return UIHelper::GetAttrIconName(Attr(), false); }
std::string Character::FrameRank() const { return UIHelper::GetCharRankFrameName(Rank); }
engine::Color Character::ColorRank() const { return UIHelper::GetRankColor(Rank); }

void Character::ToDictionary_Child(ValueMap& dicData) const {
    Item::ToDictionary_Child(dicData);
    dicData.Set("CType", static_cast<int>(CType));
    dicData.Set("Uid", Uid);
    dicData.Set("Lv", std::to_string(Lv));
    dicData.Set("Elite", std::to_string(Elite));
}

void Character::Parse_Child(const ValueMap& dicData) {
    Item::Parse_Child(dicData);
    ReadSaved(dicData, "CType", CType);
    ReadSaved(dicData, "Uid", Uid);
    ReadSaved(dicData, "Lv", Lv);
    ReadSaved(dicData, "Elite", Elite);
}

int PlayableCharacter::Stack() const { return ToCount(Cnt); }

void PlayableCharacter::ApplyDataIfDeckDragon() const {
    if (DeckData::Instance()->ContainPet(Uid)) Outer().ApplyData(Uid);
}

}  // namespace Kazven::Data
