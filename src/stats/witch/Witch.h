#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "foundation/Const.h"
#include "foundation/enums/EEquipmentType.h"
#include "stats/characters/Character.h"
#include "stats/decks/Deck.h"
#include "stats/witch/WitchInfo.h"

namespace Kazven::Data {

class Equipment;

// A stat that the current witch trains.
class WitchStat {
public:
    int Id = 0, Lv = 0;
    const WitchStatInfo* TableInfo = nullptr;

    WitchStat() = default;
    explicit WitchStat(const WitchStatInfo& info) : Id(info.id), TableInfo(&info) {}

    float Value() const { return ValueNext(0); }
    float ValueNext(int addValue) const;
    double GetCost(int addValue) const;  // gold for so many more levels
    bool IsMaxLv() const { return Lv >= TableInfo->maxLv; }
    bool Condition() const;
    std::string ConditionStr() const;
    // Trains for gold. What stands in the way is told, and nothing changes.
    bool Train(int addValue, bool calcPet);
    // Checking the cap, the condition and the price is the caller's business.
    void Levelup(int addValue, bool calcStat);

    ValueMap ToDictionary() const { return {{"Id", Id}, {"Lv", Lv}}; }
    void Parse(const ValueMap& dicData);
};

// The witch: trained stats, worn equipment, steps and looks.
class Witch final : public PlayableCharacter, public I_PresetData {
public:
    static constexpr size_t EquipmentSlots = Const::MAX_WITCH_EQUIPMENT_COUNT;  // staff, book, gem

    int StageSkillPreset = 0;
    std::array<std::shared_ptr<Equipment>, EquipmentSlots> WitchEquipments;
    float BarrierRate = 0;                 // share of her hit points
    std::vector<WitchStat> WitchStatList;  // by id
    engine::Vec3 Pos{-14, 0, 0};           // on the battlefield
    int Available_Levelup = 0;
    std::array<int, 3> CostumeID{};  // chosen skins by EWitchSkinType; 0: none
    int WitchStep = 0;
    StatusClass StepupStat, StatEq, StatBase;
    int SelectDeckType = 1;
    int WitchSkillPresetIdx = 0;
    std::shared_ptr<const WitchInfo> TableInfo;

    Witch() = default;  // to be loaded
    Witch(std::shared_ptr<const WitchInfo> tableInfo, int lv) {
        InitializeWithTableData(std::move(tableInfo), lv);
    }
    // A new witch of the same kind, at level 1.
    std::shared_ptr<Witch> MakeNovice() const { return std::make_shared<Witch>(TableInfo, 1); }

    void InitializeWithTableData(std::shared_ptr<const WitchInfo> tableInfo, int lv);
    // Completes a loaded record. It is saved again when it had to be mended or leaves a skin slot free.
    void InitializeWitchDataLoad();

    EDataType DataType() const override { return EDataType::Witch; }
    Status StatOrg() const override { return TableInfo->orgStatus; }
    std::string Name() const override;
    std::string Desc() const override { return ""; }
    std::string Code() const override { return TableInfo->code; }
    EAttr Attr() const override { return TableInfo->attr; }
    std::string AttrStr() const override { return TableInfo->attrStr; }
    ERace Race() const override { return TableInfo->race; }
    std::string RaceStr() const override { return TableInfo->raceStr; }
    void CalculateStat() override;
    void SetSkills() override;

    void CalculateEqStat();
    void CalcStepupStat();
    void InitializeStatPointList();
    void CalculateStatPointStat();
    StatusClass GetStatPointStat() const;  // of the trained stats alone
    void CheckVaildSkinID();               // takes off skins that are no longer in the table

    std::shared_ptr<Equipment> Worn(EEquipmentType type) const;
    void EquipmentItem(Equipment& info);
    void UnEquipmentItem(Equipment& info);
    void StepupWitch();
    void ChangeSkinID(EWitchSkinType type, int id);
    void SavePreset(EDeckType eDeckType, const std::vector<int>& datas) override;
    int WitchPassiveLock() const { return WitchStep == 0 ? -1 : (WitchStep - 1) / 2; }

    // Names in her skeleton's art; empty when there is nothing to show.
    std::string Skin_Key() const;
    std::string Skin_Staff_Key() const;
    std::string Skin_Book_Key() const;
    std::string Skin_Book_Page_Key() const;

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;

private:
    void Complete();
    void AddStatPoints(StatusClass& line) const;
    bool Wear(Equipment& info);
    const WitchSkin* ChosenSkin(EWitchSkinType type) const;
};

// A skin that the player owns.
class WitchSkinSaveData : public BaseServerData {
public:
    int Id = 0;

    WitchSkinSaveData() = default;
    explicit WitchSkinSaveData(int id) : Id(id) {}
    std::string UID() const override { return std::to_string(Id); }
    EDataType DataType() const override { return EDataType::WitchSkin; }

protected:
    void ToDictionary_Child(ValueMap& dicData) const override { dicData.Set("Id", Id); }
    void Parse_Child(const ValueMap& dicData) override;
};

}  // namespace Kazven::Data
