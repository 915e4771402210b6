#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "data/framework/BaseServerData.h"
#include "data/framework/Reward.h"

namespace Kazven::Enums {

ENGINE_ENUM(eRaidStatus, RAID_STATUS_NONE, RAID_STATUS_DISCOVER, RAID_STATUS_START, RAID_STATUS_END)
ENGINE_ENUM(eRaidStageStatus, RAID_STAGE_STATUS_NONE, RAID_STAGE_STATUS_DISCOVER,
            RAID_STAGE_STATUS_WEAK_POINT_FOUND, RAID_STAGE_STATUS_CLEAR, RAID_STAGE_STATUS_END)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::eRaidStageStatus;
using Enums::eRaidStatus;
}  // namespace Kazven

namespace Kazven::Data {

class Row;

ENGINE_ENUM(eRaidPacketType, RAID_PACKET_DISCOVER, RAID_PACKET_START, RAID_PACKET_END, RAID_PACKET_HELP)

struct RaidStage {
    RaidStage() = default;
    explicit RaidStage(int64_t raidUUID) : OWNER_RAID(raidUUID) {}

    int INDEX = 0;  // not part of the record, like who occupies it
    int64_t OWNER_RAID = 0;
    int STAGE_TEMPLATE_ID = 0, STAGE_LEVEL = 0;
    eRaidStageStatus RAID_STAGE_STATUS = eRaidStageStatus::RAID_STAGE_STATUS_NONE;
    std::string CLEAR_USER_UUID, CLEAR_USER_NICK;
    std::vector<std::string> LIST_TRY_USER_UUID;
    int64_t START_TIME_TICKS = 0, END_TIME_TICKS = 0;
    std::string OCCUPY_USER, OCCUPY_USER_NICK;

    bool IsOccupy() const { return !OCCUPY_USER.empty(); }
    ValueMap ToDictionary() const;
    void Parse(const Value& dicData);
};

// A boss that several players fight in turns.
struct Raid {
    Raid() = default;
    explicit Raid(std::string userUUID) : RAID_OWNER(std::move(userUUID)) {}

    int64_t RAID_UUID = 0;
    std::string RAID_OWNER, NICK_NAME;
    int64_t SEASON_INDEX = 0;
    int GRADE = 0;
    eRaidStatus RAID_CURRENT_STATUS = eRaidStatus::RAID_STATUS_NONE;
    int64_t START_TIME = 0, END_TIME = 0;
    int ENTER_COUNT = 0;
    int64_t LAST_ENTER_TIME = 0;
    std::vector<RaidStage> LIST_STAGE_INFO;
    std::vector<int> LIST_USED_DRAGON;
    int RAID_INFO_TEMPLATE_KEY = 0;

    void ChangeCurrentState(eRaidStatus currentState) { RAID_CURRENT_STATUS = currentState; }
    int GetSelectedStageIndex(int nRaidStageId) const;  // -1: none
    bool IsAllClear() const;
    ValueMap ToDictionary() const;
    bool Parse(const Value& dicData);  // false for what is no record
};

struct RaidInfo {
    int rift_id = 0;
    std::string img, name, desc;
    std::array<Reward, 6> rewardArray;
    std::array<int, 3> listRoundId{};
    explicit RaidInfo(const Row& row);
};

struct RaidReward {
    std::string raidRewardID;
    int raidRewardIndex = 0, todayGetCouponCount = 0;
};

struct RaidCouponBookRewardInfo {
    std::string raidCouponBookRewardInfoKey;
    engine::OrderedMap<int, Reward> mDicCouponBookReward;  // by day

    bool AddRewardInfo(int nDay, const Reward& reward) { return mDicCouponBookReward.Add(nDay, reward); }
    Reward GetReward(int nDay) const;
};

struct RaidStagePacketInfo {
    int INDEX = 0, TEMPLATE_ID = 0, STAGE_LEVEL = 0;
    ValueMap ToDictionary() const;
    explicit RaidStagePacketInfo(const Value& dicData);
};

// What players tell each other when one of them has found a raid or begins it.
struct RaidPacketDataBase {
    std::string UUID;  // of the sender
    eRaidPacketType RAID_PACKET_TYPE = eRaidPacketType::RAID_PACKET_DISCOVER;
    int RAID_RANK = 0;
    std::vector<RaidStagePacketInfo> LIST_RAID_STAGE;

    virtual ~RaidPacketDataBase() = default;
    virtual ValueMap ToDictionary() const = 0;
    virtual bool Parse(const Value& dicData) = 0;  // always true

protected:
    ValueMap Common() const;
    void ParseCommon(const Value& dicData);
};
struct RaidDiscoverPacket : RaidPacketDataBase {
    int TEMPLATE_ID = 0;
    explicit RaidDiscoverPacket(const Raid& virtualRaidData);
    ValueMap ToDictionary() const override;
    bool Parse(const Value& dicData) override;
};
struct RaidStartPacket : RaidPacketDataBase {
    std::vector<int> LIST_USE_DRAGON;
    ValueMap ToDictionary() const override;
    bool Parse(const Value& dicData) override;
};

}  // namespace Kazven::Data
