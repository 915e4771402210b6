#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "foundation/enums/EEquipmentType.h"
#include "items/inventory/Item.h"
#include "items/inventory/ItemInfo.h"
#include "stats/Status.h"
#include "stats/skills/GlobalBuffInfo.h"

namespace Kazven::Data {

struct ArtifactInfo : ItemInfo {
    EAttr attr = EAttr::None;
    explicit ArtifactInfo(const Row& row);
};

// A staff, book or gem of the witch.
struct EquipmentInfo : ArtifactInfo {
    int grade = 0;
    int nextGradeId = 0;  // what a merge yields; 0: nothing
    int maxLv = 0;
    int CostStack = 0;              // copies that one merge takes
    int mergerReward = 0;           // level-up stones for each merge
    StatusClass baseStat, addStat;  // at level 1, and for each further level
    int skillId = 0;
    std::string skeletonImgName, skeletonImgSub, iconName;
    std::vector<EquipEffectInfo> equipPossessionBuffList;
    EEquipmentType equipType = EEquipmentType::Staff;

    explicit EquipmentInfo(const Row& row);
    int LevelupCostId() const;  // the stone its levels cost; 0 for kinds without one
};

struct EquipmentLevelupInfo {
    int Lv = 0;
    engine::OrderedMap<int, double> CostGoldDic;  // stones from this level to the next, by grade
    explicit EquipmentLevelupInfo(const Row& row);
};

class Artifact : public Item {
public:
    int Lv = 1;

    virtual const ArtifactInfo& TableInfo() const = 0;
    std::string LvStr() const { return "Lv." + std::to_string(Lv); }
    std::string NameWithLv() const { return TableInfo().Name() + " " + LvStr(); }
    std::string Desc() const { return TableInfo().Desc(); }
    engine::Color ColorRank() const;

protected:
    using Item::Item;
};

// An equipment that the player owns, with all its copies. At the top level everything about it counts twice.
class Equipment final : public Artifact {
public:
    int Stack = 0;  // copies that merges may take; the first one counts, and with 0 it is still owned
    std::shared_ptr<const EquipmentInfo> Info;
    bool IsActiveGlobalBuff = false;  // its bonus for the account is counted
    StatusClass Stat;

    Equipment();
    explicit Equipment(std::shared_ptr<const EquipmentInfo> info);

    EDataType DataType() const override { return EDataType::Equipment; }
    const ArtifactInfo& TableInfo() const override { return *Info; }
    void SetTableInfo(std::shared_ptr<const EquipmentInfo> info);

    EItemRank Rank() const { return Info->itemRank; }
    EEquipmentType EquipmentType() const { return Info->equipType; }
    int SkillId() const { return Info->skillId; }
    bool IsMaxLv() const { return Lv >= Info->maxLv; }
    int CostId() const;      // what the next level is paid with
    bool HaveOwner() const;  // the witch wears it
    // Higher in more stats than lower.
    bool CompareStat(const Equipment& other) const;

    bool AvailableLevelup(bool showTooltip) const;
    void Levelup();
    void ForceLevelup();  // without paying

    bool AvailableMerge(bool showToast, int cnt) const;
    // Turns copies into the next grade; gives its id, 0 when nothing was merged.
    int Merge(bool showToast, int cnt);
    int MergeStaff(bool showToast, int cnt);
    int MergeBook(bool showToast, int cnt);
    int MergeGem(bool showToast, int cnt);

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;

private:
    bool TakeForMerge(bool showToast, int cnt);
};

}  // namespace Kazven::Data
