#pragma once

#include <string>
#include <vector>

#include "data/framework/Reward.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/EStageType.h"
#include "foundation/enums/ETowerClearType.h"

namespace Kazven::Data {

class Row;

// A stage of any mode. Main stages fill everything; the other modes what they use.
struct StageInfo {
    EStageType stageType = EStageType::Main;
    int stageIdx = 0;  // main stages and tower floors from 1, dungeon steps as their tables count
    int difficulty = 0;
    int boss = 0;
    int episodeId = 0, episodStageId = 0;
    int monsterLv = 0, bossLv = 0;
    int group_id = 0;
    double goldMonster = 0;           // for each slain monster
    float monsterKillRewardRate = 0;  // chance of an obsidian for each
    float limitTime = 0;              // seconds
    std::string bgPrefab;
    std::vector<Reward> ClearRewardArray;
    static constexpr int OfflinePeriod = 15;  // seconds away
    std::vector<Reward> OfflineRewardArray;   // for each period

    StageInfo() = default;
    explicit StageInfo(const Row& row);
    virtual ~StageInfo() = default;
    virtual float LIMIT_TIME() const { return limitTime; }
    std::string Name() const;  // of a main stage, as every screen tells it: "Stage 4-20"
};

struct TowerStageInfo : StageInfo {
    ETowerClearType eClearType = ETowerClearType::NONE;
    int target_kill_count = 0;
    explicit TowerStageInfo(const Row& row);
};

struct AttrDungeonInfo : StageInfo {
    EAttr attribute = EAttr::Water;
    int stageId = 0, nextId = 0;
    explicit AttrDungeonInfo(const Row& row);
};

struct WitchStepupDungeonInfo : StageInfo {
    EAttr attribute = EAttr::Water;
    int stageId = 0;
    std::vector<Reward> rewardArray;
    explicit WitchStepupDungeonInfo(const Row& row);
};

struct ExpDungeonInfo : StageInfo {
    int Next = 0;
    explicit ExpDungeonInfo(const Row& row);
};

struct TimeAttackStageInfo : StageInfo {
    explicit TimeAttackStageInfo(const Row& row);
};

struct GoldDungeonInfo : StageInfo {
    double slain_gold = 0;
    std::string wave_json_name;
    float hp_add_rate = 0;  // hit points grow by this share with each wave
    std::string pot_skeleton_name;
    int boss_for_ui = 0;
    int monsterShowLv = 0;
    explicit GoldDungeonInfo(const Row& row);
    // Gold by the grade of the run, then the step's own rewards.
    std::vector<Reward> GetClearReward(int slainCnt) const;
};

// A grade of a gold-dungeon run, by monsters slain.
struct GoldDungeonRankInfo {
    int rank = 0, min = 0, max = 0;
    float rate = 0;
    bool isOpenNext = false;
    explicit GoldDungeonRankInfo(const Row& row);
};

// The waves of a gold-dungeon step.
struct GoldDungeonWaveInfo {
    std::vector<std::string> monster_spawn_pool;  // "x;y"
    std::vector<std::string> monster_id_pool;
    explicit GoldDungeonWaveInfo(const engine::Value& json);
    std::string GetRandomMonsterID() const;
};

// The monsters of a stage and the script of its waves.
struct StageGroupInfo {
    int id = 0;
    std::string jsonKey;
    std::vector<int> monsterIds;
    explicit StageGroupInfo(const Row& row);
    int GetRandomMonsterId() const;
};

struct TimeAttackSeasonRewardInfo {
    int id = 0;
    std::string str_rank_key;
    std::vector<Reward> rewards;
    explicit TimeAttackSeasonRewardInfo(const Row& row);
    std::string strRank() const;
};

struct TimeAttackShopInfo {
    std::string key, name_key;
    int priority = 0;
    Reward reward;
    int limit = 0;  // purchases in a season; -1: none
    Reward cost;
    explicit TimeAttackShopInfo(const Row& row);
    std::string name() const;
};

}  // namespace Kazven::Data
