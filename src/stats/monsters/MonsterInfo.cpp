#include "stats/monsters/MonsterInfo.h"

#include "data/framework/CsvReader.h"
#include "data/stages/StageInfo.h"
#include "foundation/KZLocalization.h"
#include "stats/characters/CharacterExtension.h"

namespace Kazven::Data {

namespace {

// The first bosses of the main road go down more easily.
float BossEasing(const StageInfo& stage) {
    constexpr int HalfUntil = 3, EasedUntil = 100;  // stages
    if (stage.stageType != EStageType::Main) return 1;
    return stage.stageIdx <= HalfUntil ? 0.5f : stage.stageIdx <= EasedUntil ? 0.75f : 1;
}

}  // namespace

MonsterInfo::MonsterInfo(const Row& row) {
    id = row.NeedInt("id");
    name = row.NeedText("name_key");
    prefab = row.Text("prefab");
    skeleton = row.Text("skeleton");
    isBoss = row.NeedInt("boss") == 1;
    useSkin = row.NeedInt("skin") == 1;
    rank = row.Enum<ERank>("rank");
    attrStr = row.NeedText("attr");
    attr = row.Attr("attr");
    raceStr = row.NeedText("race");
    race = row.Race("race");
    auto stat = [&row](std::string_view column) { return static_cast<float>(row.NeedInt(column)); };
    orgStatus = Status(stat("atk"), stat("def"), stat("hp"), stat("recovery"), stat("cri"), stat("cridmg"));
    for (size_t i = 0; i < skills.size(); ++i) {
        std::string column = "skill_" + std::to_string(i);
        row.Need({column});
        skills[i] = row.Int(column);
    }
    for (size_t i = 0; i < passiveSkills.size(); ++i)
        passiveSkills[i] = row.Int("skill_common_" + std::to_string(i));
}

std::string MonsterInfo::Name() const { return KZLocalization::Get(name); }

Monster::Monster(const MonsterInfo& row, int lv, int showLv) {
    InitializeWithTableData(row);
    CharacterExtension::CalculateStat(*this, lv, showLv);
}
Monster::Monster(const MonsterInfo& row, const StageInfo& stage)
    : Monster(row, CharacterExtension::CalcMonsterLv(row, stage),
              CharacterExtension::CalcMonsterShowLv(row, stage)) {
    if (row.isBoss) Stat = Stat * BossEasing(stage);
}

Monster& Monster::InitializeWithTableData(const MonsterInfo& row) {
    tableInfo = &row;
    CType = ECharType::Monster;
    Uid = Code();
    Rank = ERank::R;
    Id = row.id;
    SkBucket = std::make_shared<CharacterSkillBucket>();
    return *this;
}

void Monster::PrepareSkill() {
    SkBucket->Initialize(static_cast<int>(tableInfo->skills.size() + tableInfo->passiveSkills.size()));
    SkBucket->SetOwner(*this);
    SkBucket->UnLockAll();
    for (int skill : tableInfo->skills) SkBucket->AddSkill(skill, 1);
    for (int skill : tableInfo->passiveSkills) SkBucket->AddSkill(skill, 1);
}

}  // namespace Kazven::Data
