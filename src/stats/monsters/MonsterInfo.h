#pragma once

#include <array>
#include <memory>
#include <string>

#include "foundation/Const.h"
#include "stats/characters/Character.h"

namespace Kazven::Data {

class Row;
struct StageInfo;

// A row of MonsterTable.
struct MonsterInfo {
    int id = 0;
    std::string prefab;    // template of its unit
    std::string skeleton;  // art code
    bool isBoss = false;
    bool useSkin = false;  // shows the skin named like its attribute
    ERank rank = ERank::R;
    std::string attrStr, raceStr;
    EAttr attr = EAttr::None;
    ERace race = ERace::Spirit;
    Status orgStatus;
    std::array<int, Const::MAX_MONSTER_SKILL> skills{};
    std::array<int, Const::MAX_MONSTER_SKILL_PASSIVE> passiveSkills{};

    explicit MonsterInfo(const Row& row);
    std::string Name() const;

private:
    std::string name;
};

// An enemy: one that fights, or is shown with its strength.
class Monster final : public Character {
public:
    int ShowLv = 0;  // what players see; the real level drives the stats

    Monster(const MonsterInfo& tableInfo, int lv, int showLv);
    // As strong as it comes in that stage.
    Monster(const MonsterInfo& tableInfo, const StageInfo& stage);

    const MonsterInfo& TableInfo() const { return *tableInfo; }
    Monster& InitializeWithTableData(const MonsterInfo& row);
    // Every skill of the row at level 1.
    void PrepareSkill();

    Status StatOrg() const override { return tableInfo->orgStatus; }
    std::string Name() const override { return tableInfo->Name(); }
    std::string Desc() const override { return ""; }
    std::string Code() const override { return tableInfo->skeleton; }
    EAttr Attr() const override { return tableInfo->attr; }
    std::string AttrStr() const override { return tableInfo->attrStr; }
    ERace Race() const override { return tableInfo->race; }
    std::string RaceStr() const override { return tableInfo->raceStr; }

protected:
    void ToDictionary_Child(ValueMap&) const override {}  // never stored
    void Parse_Child(const ValueMap&) override {}

private:
    const MonsterInfo* tableInfo = nullptr;
};

}  // namespace Kazven::Data
