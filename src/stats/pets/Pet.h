#pragma once

#include <array>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "stats/characters/Character.h"
#include "stats/pets/PetInfo.h"

namespace Kazven::Enums {

ENGINE_ENUM(EPetPotentialPreset, FIRST, SECOND, THIRD)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EPetPotentialPreset;
}

namespace Kazven::Data {

// A slot with a bonus that was rolled.
struct PetPotential {
    EStatType statType = EStatType::None;
    float Value = 0;
    int Id = 0;                 // 0: empty
    bool IsChangeLock = false;  // keeps its bonus when the others are rolled
    EItemRank Rank = EItemRank::NONE;
};

// A pet that the player owns. Nothing here checks caps or takes payment but what is named "Available…" and
// "Use…": the screens do so before they call.
class Pet final : public PlayableCharacter {
public:
    int PotentialPresetIdx = 0;
    engine::OrderedMap<EPetPotentialPreset, std::vector<PetPotential>> PotentialListDic;
    StatusClass PotentialStat;  // sum of the active preset
    std::array<int, GrowthParts> GrowthPartsLvArray{};
    std::array<float, GrowthParts> GrowthPartsValueArray{};
    int EvolStep = 0;
    bool bDecompositionLock = false;
    std::shared_ptr<const PetInfo> TableInfo;
    std::set<EPetEliteSpecial> EliteSpecial;  // opened by the elite grade
    int limitLv = 0;                          // cap of the elite grade

    Pet();  // to be loaded
    explicit Pet(std::shared_ptr<const PetInfo> dragonInfo);

    void InitializeWithTableData(std::shared_ptr<const PetInfo> tableInfo);
    void InitLoadDataFromServer(std::shared_ptr<const PetInfo> tableInfo);
    void InitPotential();
    void SetEliteSpecial();
    void SetSkills() override;

    EDataType DataType() const override { return EDataType::Pet; }
    Status StatOrg() const override { return TableInfo->orgStatus; }
    const Status& StatAdd() const { return TableInfo->addStatus; }
    float PowerAtk() const override { return Character::PowerAtk() * RankFactor(); }
    float PowerDef() const override { return Character::PowerDef() * RankFactor(); }
    std::string Name() const override { return TableInfo->Name(); }
    std::string Desc() const override { return TableInfo->Desc(); }
    std::string Code() const override { return TableInfo->code; }
    EAttr Attr() const override { return TableInfo->attr; }
    std::string AttrStr() const override { return TableInfo->attrStr; }
    ERace Race() const override { return TableInfo->race; }
    std::string RaceStr() const override { return TableInfo->raceStr; }
    // The same pet at this moment, with its stats and skills, but without potentials and growth.
    std::shared_ptr<Character> Clone() const override;
    // Another pet of this kind, level and grade, with an identity and skills of its own.
    std::shared_ptr<Pet> MakeTwin() const;
    void CalculateStat() override;

    bool IsMaxLv() const { return Lv >= limitLv; }
    bool IsMaxElite() const;
    bool CheckEliteSpecial(EPetEliteSpecial special) const { return EliteSpecial.contains(special); }

    // --- level and elite grade

    double CostForLevelup(int addLv) const;  // experience potions
    bool AvailableLevelup() const;
    bool LevelUp(int addLv);
    bool ForceLevelup(int level);  // up to the cap; false at the cap
    void EditorLevelUp(int count);
    bool AvaliableEliteUp(bool showFailToast) const;
    void EliteUp();
    bool UseAblePetStack(int cost) const { return Stack() >= cost; }
    bool UsePetStack(int cost);

    // --- growth parts

    bool IsGrowthPartsMaxLv(EGrowthBuffType part) const;
    bool AvailableGrowthPartsLvUp(EGrowthBuffType part) const;
    bool AvailableGrowthPartsLvUp() const;  // of every part
    void GrowthPartsLvUp(const PetGrowthInfo& info);
    void CalculateGrowthParts(const PetGrowthInfo& info);
    void CalculateGrowthPartsAll();
    void ResettingGrowthParts(const std::array<int, GrowthParts>& levelArr);

    // --- potentials

    void GachaPotential();  // rolls the open, unlocked slots of the active preset
    void PotentialPresetChange(EPetPotentialPreset type);

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;

private:
    float RankFactor() const;
    void LevelChanged(int prevLv);
    PetPotential ReadPotential(const Value& saved);
    void SumPotentials();
    void UpdateDeckPotential() const;
};

}  // namespace Kazven::Data
