#include "data/profile/Raid.h"

#include <algorithm>

#include "data/framework/CsvReader.h"
#include "data/profile/UserData.h"

namespace Kazven::Data {

ValueMap RaidStage::ToDictionary() const {
    return {{"OWNER_RAID", OWNER_RAID},
            {"TEMPLATE_ID", STAGE_TEMPLATE_ID},
            {"STAGE_LEVEL", STAGE_LEVEL},
            {"RAID_STAGE_STATUS", static_cast<int>(RAID_STAGE_STATUS)},
            {"CLEAR_USER_UUID", CLEAR_USER_UUID},
            {"START_TIME_TICKS", START_TIME_TICKS},
            {"END_TIME_TICKS", END_TIME_TICKS},
            {"OCCUPY_USER_NICK", OCCUPY_USER_NICK},
            {"CLEAR_USER_NICK", CLEAR_USER_NICK},
            {"TRY_USER_LIST", ValueList(LIST_TRY_USER_UUID.begin(), LIST_TRY_USER_UUID.end())}};
}
void RaidStage::Parse(const Value& dicData) {
    OWNER_RAID = dicData["OWNER_RAID"].AsLong();
    STAGE_TEMPLATE_ID = dicData["TEMPLATE_ID"].AsInt();
    STAGE_LEVEL = dicData["STAGE_LEVEL"].AsInt();
    RAID_STAGE_STATUS = static_cast<eRaidStageStatus>(dicData["RAID_STAGE_STATUS"].AsInt());
    CLEAR_USER_UUID = dicData["CLEAR_USER_UUID"].AsText();
    START_TIME_TICKS = dicData["START_TIME_TICKS"].AsLong();
    END_TIME_TICKS = dicData["END_TIME_TICKS"].AsLong();
    OCCUPY_USER_NICK = dicData["OCCUPY_USER_NICK"].AsText();
    CLEAR_USER_NICK = dicData["CLEAR_USER_NICK"].AsText();
    for (const Value& user : dicData["TRY_USER_LIST"].GetList()) LIST_TRY_USER_UUID.push_back(user.AsText());
}

int Raid::GetSelectedStageIndex(int nRaidStageId) const {
    auto stage = std::ranges::find(LIST_STAGE_INFO, nRaidStageId, &RaidStage::STAGE_TEMPLATE_ID);
    return stage == LIST_STAGE_INFO.end() ? -1 : static_cast<int>(stage - LIST_STAGE_INFO.begin());
}
bool Raid::IsAllClear() const {
    return std::ranges::all_of(LIST_STAGE_INFO, [](const RaidStage& stage) {
        return stage.RAID_STAGE_STATUS == eRaidStageStatus::RAID_STAGE_STATUS_END;
    });
}
ValueMap Raid::ToDictionary() const {
    ValueList stages;
    for (const RaidStage& stage : LIST_STAGE_INFO) stages.push_back(stage.ToDictionary());
    return {{"RAID_OWNER", RAID_OWNER},
            {"SEASON_INDEX", SEASON_INDEX},
            {"GRADE", GRADE},
            {"RAID_STATUS", static_cast<int>(RAID_CURRENT_STATUS)},
            {"START_TIME", START_TIME},
            {"END_TIME", END_TIME},
            {"ENTER_COUNT", ENTER_COUNT},
            {"LAST_ENTER_TIME", LAST_ENTER_TIME},
            {"RAID_INFO_TEMPLATE_KEY", RAID_INFO_TEMPLATE_KEY},
            {"NICK_NAME", NICK_NAME},
            {"LIST_STAGE_INFO", stages},
            {"LIST_USED_DRAGON", ValueList(LIST_USED_DRAGON.begin(), LIST_USED_DRAGON.end())}};
}
bool Raid::Parse(const Value& dicData) {
    if (!dicData.IsMap()) return false;
    RAID_UUID = dicData["UUID"].AsLong();
    RAID_OWNER = dicData["RAID_OWNER"].AsText();
    SEASON_INDEX = dicData["SEASON_INDEX"].AsLong();
    GRADE = dicData["GRADE"].AsInt();
    RAID_CURRENT_STATUS = static_cast<eRaidStatus>(dicData["RAID_STATUS"].AsInt());
    START_TIME = dicData["START_TIME"].AsLong();
    END_TIME = dicData["END_TIME"].AsLong();
    ENTER_COUNT = dicData["ENTER_COUNT"].AsInt();
    LAST_ENTER_TIME = dicData["LAST_ENTER_TIME"].AsLong();
    RAID_INFO_TEMPLATE_KEY = dicData["RAID_INFO_TEMPLATE_KEY"].AsInt();
    NICK_NAME = dicData["NICK_NAME"].AsText();
    if (const Value& stages = dicData["LIST_STAGE_INFO"]; stages.IsList()) {
        LIST_STAGE_INFO.clear();
        for (const Value& stage : stages.GetList()) LIST_STAGE_INFO.emplace_back().Parse(stage);
    }
    if (const Value& used = dicData["LIST_USED_DRAGON"]; used.IsList()) {
        LIST_USED_DRAGON.clear();
        for (const Value& pet : used.GetList()) LIST_USED_DRAGON.push_back(pet.AsInt());
    }
    return true;
}

RaidInfo::RaidInfo(const Row& row)
    : rift_id(row.NeedInt("rift_id")),
      img(row.Text("img")),
      name(row.Text("loc_name")),
      desc(row.Text("loc_desc")) {
    for (size_t i = 0; i < rewardArray.size(); ++i)
        rewardArray[i] = row.GetReward("reward_" + std::to_string(i + 1));
    for (size_t i = 0; i < listRoundId.size(); ++i)
        listRoundId[i] = row.NeedInt("round_" + std::to_string(i + 1));
}
Reward RaidCouponBookRewardInfo::GetReward(int nDay) const {
    const Reward* reward = mDicCouponBookReward.Find(nDay);
    return reward ? *reward : Reward();
}

RaidStagePacketInfo::RaidStagePacketInfo(const Value& dicData)
    : INDEX(dicData["INDEX"].AsInt()),
      TEMPLATE_ID(dicData["TEMPLATE_ID"].AsInt()),
      STAGE_LEVEL(dicData["STAGE_LEVEL"].AsInt()) {}
ValueMap RaidStagePacketInfo::ToDictionary() const {
    return {{"INDEX", INDEX}, {"TEMPLATE_ID", TEMPLATE_ID}, {"STAGE_LEVEL", STAGE_LEVEL}};
}

ValueMap RaidPacketDataBase::Common() const {
    return {{"UUID", UUID}, {"PACKET_TYPE", static_cast<int>(RAID_PACKET_TYPE)}, {"RAID_RANK", RAID_RANK}};
}
void RaidPacketDataBase::ParseCommon(const Value& dicData) {
    UUID = dicData["UUID"].AsText();
    RAID_PACKET_TYPE = static_cast<eRaidPacketType>(dicData["PACKET_TYPE"].AsInt());
    RAID_RANK = dicData["RAID_RANK"].AsInt();
    for (const Value& stage : dicData["STAGE_LIST"].GetList()) LIST_RAID_STAGE.emplace_back(stage);
}

namespace {

ValueList Stages(const RaidPacketDataBase& packet) {
    ValueList stages;
    for (const RaidStagePacketInfo& stage : packet.LIST_RAID_STAGE) stages.push_back(stage.ToDictionary());
    return stages;
}

}  // namespace

RaidDiscoverPacket::RaidDiscoverPacket(const Raid& virtualRaidData) {
    UUID = UserData::Instance()->ThisUser->UserUid;
    RAID_RANK = virtualRaidData.GRADE;
    TEMPLATE_ID = virtualRaidData.RAID_INFO_TEMPLATE_KEY;
    int index = 0;
    for (const RaidStage& stage : virtualRaidData.LIST_STAGE_INFO)
        LIST_RAID_STAGE.emplace_back(ValueMap{{"INDEX", index++},
                                              {"TEMPLATE_ID", stage.STAGE_TEMPLATE_ID},
                                              {"STAGE_LEVEL", stage.STAGE_LEVEL}});
}
ValueMap RaidDiscoverPacket::ToDictionary() const {
    ValueMap dicData = Common();
    dicData.Set("TEMPLATE_ID", TEMPLATE_ID);
    dicData.Set("STAGE_LIST", Stages(*this));
    return dicData;
}
bool RaidDiscoverPacket::Parse(const Value& dicData) {
    ParseCommon(dicData);
    TEMPLATE_ID = dicData["TEMPLATE_ID"].AsInt();
    return true;
}
ValueMap RaidStartPacket::ToDictionary() const {
    ValueMap dicData = Common();
    dicData.Set("STAGE_LIST", Stages(*this));
    dicData.Set("DRAGON_LIST", ValueList(LIST_USE_DRAGON.begin(), LIST_USE_DRAGON.end()));
    return dicData;
}
bool RaidStartPacket::Parse(const Value& dicData) {
    ParseCommon(dicData);
    for (const Value& pet : dicData["DRAGON_LIST"].GetList()) LIST_USE_DRAGON.push_back(pet.AsInt());
    return true;
}

}  // namespace Kazven::Data
