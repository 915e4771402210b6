#include "data/stages/StageInfo.h"

#include <algorithm>
#include <cmath>

#include "data/framework/CsvReader.h"
#include "data/stages/StagesData.h"
#include "engine/data/Format.h"
#include "foundation/Const.h"
#include "foundation/ContainerExtension.h"
#include "foundation/KZLocalization.h"
#include "items/inventory/ItemsData.h"

namespace Kazven::Data {

namespace {

int Difficulty(int value) { return std::min(value, Const::MAX_MONSTER_DIFFICULTY); }

// Dungeon tables count attributes from 1.
EAttr AttributeOf(const Row& row) {
    return row.Has("attribute") ? EnumHelper::ConvertIntToAttr(row.NeedInt("attribute")) : EAttr::Water;
}
int OptionalStrictInt(const Row& row, std::string_view column) {
    return row.Has(column) ? row.NeedInt(column) : 0;
}

// Rewards of columns "<name>_<first>" to "<name>_<last>". Cells without goods leave no gap.
std::vector<Reward> Rewards(const Row& row, const std::string& name, int first, int last,
                            bool keepEmptyCounts = false) {
    std::vector<Reward> rewards;
    for (int i = first; i <= last; ++i) {
        std::string column = name + "_" + std::to_string(i);
        if (row.Text(column).empty()) continue;
        Reward reward = row.GetReward(column);
        if (keepEmptyCounts || reward.count != 0) rewards.push_back(reward);
    }
    return rewards;
}

// The same from cells that must name an item and a count above 0 to count.
std::vector<Reward> GoodsOnly(const Row& row, const std::string& name, int first, int last) {
    auto rewards = Rewards(row, name, first, last);
    std::erase_if(rewards, [](const Reward& reward) { return reward.id == 0 || reward.count <= 0; });
    return rewards;
}

// A step of a dungeon with attributes; the last two digits of its id count the steps.
void ReadAttributeStep(StageInfo& step, const Row& row, int stageId) {
    step.stageIdx = stageId % 100;
    step.bgPrefab = row.Text("bg_prefab");
    step.boss = OptionalStrictInt(row, "boss");
    step.bossLv = OptionalStrictInt(row, "boss_lv");
    step.difficulty = Difficulty(row.Int("difficulty"));
    step.limitTime = row.Float("limit_time");
}

void ReadBossStage(StageInfo& stage, const Row& row) {
    stage.stageIdx = row.Int("stage");
    stage.bgPrefab = row.Text("bg_prefab");
    stage.boss = row.Int("boss");
    stage.bossLv = row.Int("boss_lv");
    stage.limitTime = row.Float("limit_time");
    stage.ClearRewardArray = Rewards(row, "clear_reward", 0, Const::STAGE_CLEAR_REWARD_ITEM_KIND - 1);
}

}  // namespace

StageInfo::StageInfo(const Row& row)
    : stageIdx(row.NeedInt("stage")),
      difficulty(Difficulty(row.NeedInt("difficulty"))),
      boss(row.NeedInt("boss")),
      episodeId(row.Int("epi_id")),
      episodStageId(row.Int("stage_id")),
      monsterLv(row.Int("monsterlv", (episodeId - 1) * 500 + episodStageId)),
      bossLv(OptionalStrictInt(row, "boss_lv")),
      group_id(row.Int("group_id")),
      goldMonster(row.Double("gold_monster")),
      monsterKillRewardRate(row.Float("monster_kill_reward_rate")),
      limitTime(row.Float("limit_time")),
      bgPrefab(row.Text("bg_prefab")),
      ClearRewardArray(Rewards(row, "clear_reward", 0, Const::STAGE_CLEAR_REWARD_ITEM_KIND - 1)),
      OfflineRewardArray(Rewards(row, "off_reward", 0, 3)) {
    row.Need({"limit_time"});
}

std::string StageInfo::Name() const {
    return KZLocalization::ConstFormat("STAGE_N", engine::Format("{0}-{1}", episodeId, episodStageId));
}

TowerStageInfo::TowerStageInfo(const Row& row) {
    stageType = EStageType::Tower;
    stageIdx = row.Int("stage_idx");
    bgPrefab = row.Text("bg_prefab");
    difficulty = Difficulty(row.NeedInt("difficulty"));
    limitTime = row.Float("limit_time");
    target_kill_count = row.Int("target_kill_count");
    if (row.Has("clear_type")) eClearType = row.Enum<ETowerClearType>("clear_type");
    group_id = row.Int("group_id");
    monsterLv = row.Int("monster_lv");
    boss = row.Int("boss_id");
    ClearRewardArray = Rewards(row, "reward", 0, 2, true);
}

AttrDungeonInfo::AttrDungeonInfo(const Row& row)
    : attribute(AttributeOf(row)), stageId(OptionalStrictInt(row, "stage_id")), nextId(row.Int("next")) {
    stageType = EStageType::AttrDungeon;
    ReadAttributeStep(*this, row, stageId);
    ClearRewardArray = GoodsOnly(row, "reward", 0, 2);
}

WitchStepupDungeonInfo::WitchStepupDungeonInfo(const Row& row)
    : attribute(AttributeOf(row)), stageId(OptionalStrictInt(row, "stage_id")) {
    stageType = EStageType::WitchStepupDungeon;
    ReadAttributeStep(*this, row, stageId);
    for (int i = 0; i < 3; ++i)
        if (std::string column = "reward_" + std::to_string(i); row.Has(column))
            rewardArray.push_back(row.GetReward(column));
}

ExpDungeonInfo::ExpDungeonInfo(const Row& row) : Next(row.Int("next")) {
    stageType = EStageType::ExpDungeon;
    ReadBossStage(*this, row);
}

TimeAttackStageInfo::TimeAttackStageInfo(const Row& row) {
    stageType = EStageType::TimeAttack;
    ReadBossStage(*this, row);
}

GoldDungeonInfo::GoldDungeonInfo(const Row& row)
    : slain_gold(row.Double("slain_gold")),
      wave_json_name(row.Text("wave_json_name")),
      hp_add_rate(row.Float("hp_add_rate")),
      pot_skeleton_name(row.Text("pot_skeleton_name")),
      boss_for_ui(row.Int("boss_for_ui")) {
    stageType = EStageType::GoldDungeon;
    stageIdx = row.Int("stage_id");
    difficulty = row.Int("difficulty");
    monsterLv = row.Int("monsterlv");
    monsterShowLv = row.Int("monster_show_lv", monsterLv);
    limitTime = row.Float("limit_time");
    bgPrefab = row.Text("bg_prefab");
    ClearRewardArray = GoodsOnly(row, "clearReward", 0, 2);
}

std::vector<Reward> GoldDungeonInfo::GetClearReward(int slainCnt) const {
    const GoldDungeonRankInfo* grade = StagesData::Instance()->GetGoldDungeonRankRate(slainCnt);
    // By the rate as the table writes it: 1.2 in single precision is a little more, and would be rounded up
    // to one gold more.
    double gold = slain_gold * slainCnt * (grade ? engine::Value(grade->rate).AsDouble() : 0);
    std::vector<Reward> rewards{{ItemsData::ITEM_ID_GOLD, gold > 0 ? std::ceil(gold) : gold}};
    rewards.insert(rewards.end(), ClearRewardArray.begin(), ClearRewardArray.end());
    return rewards;
}

GoldDungeonRankInfo::GoldDungeonRankInfo(const Row& row)
    : rank(row.Int("rank")),
      min(row.Int("min")),
      max(row.Int("max")),
      rate(row.Float("rate")),
      isOpenNext(row.Int("open_next") == 1) {}

GoldDungeonWaveInfo::GoldDungeonWaveInfo(const engine::Value& json) {
    for (const auto& place : json["monster_spawn_pool"].GetList())
        monster_spawn_pool.push_back(place.AsText());
    for (const auto& id : json["monster_id_pool"].GetList()) monster_id_pool.push_back(id.AsText());
}
std::string GoldDungeonWaveInfo::GetRandomMonsterID() const {
    return ContainerExtension::GetRandom(monster_id_pool);
}

StageGroupInfo::StageGroupInfo(const Row& row) : id(row.Int("id")), jsonKey(row.Text("json_key")) {
    for (int i = 0; i <= 20; ++i)
        if (int monster = row.Int("monster_id_" + std::to_string(i))) monsterIds.push_back(monster);
}
int StageGroupInfo::GetRandomMonsterId() const { return ContainerExtension::GetRandom(monsterIds); }

TimeAttackSeasonRewardInfo::TimeAttackSeasonRewardInfo(const Row& row)
    : id(row.Int("id")), str_rank_key(row.Text("str_rank")), rewards(GoodsOnly(row, "reward", 1, 2)) {}
std::string TimeAttackSeasonRewardInfo::strRank() const { return KZLocalization::Get(str_rank_key); }

TimeAttackShopInfo::TimeAttackShopInfo(const Row& row)
    : key(row.Text("key")),
      name_key(row.Text("name_key")),
      priority(row.Int("priority")),
      reward(row.GetReward("reward")),
      limit(row.Int("limit")),
      cost(row.GetReward("cost")) {}
std::string TimeAttackShopInfo::name() const { return KZLocalization::Get(name_key); }

}  // namespace Kazven::Data
