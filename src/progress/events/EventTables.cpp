#include "progress/events/EventTables.h"

#include <algorithm>

#include "data/framework/CsvReader.h"
#include "data/goals/kzQuestUtil.h"
#include "foundation/Const.h"
#include "foundation/KZLocalization.h"
#include "online/gameserver/VirtualServerManager.h"

namespace Kazven::Data {

namespace {

std::string TextOf(const std::string& key) { return key.empty() ? "" : KZLocalization::Get(key); }

bool IsFilled(const Reward& reward) { return reward.id != 0 && reward.count > 0; }

std::string Numbered(const char* column, int number) { return column + std::to_string(number); }

}  // namespace

kzIngameEventInfo::kzIngameEventInfo(const Row& row)
    : key(row.Text("key")),
      type(row.Enum<ETotalEventType>("type")),
      reset_type(row.Enum<ETermType>("reset_type")),
      tableId(row.Text("table_id")),
      prefab(row.Text("prefab")),
      banner(row.Text("banner")),
      tabIcon(row.Text("tab_icon")),
      nameKey(row.Text("name_key")),
      currencyIds(row.Ids("currency_id")),
      sortPriority(row.Int("sort_priority")),
      is_limit(row.Bool("is_limit")),
      endTime(engine::DateTime::MaxValue()),
      is_custom(row.Bool("is_custom")),
      customDay(row.Int("custom_day")),
      descKey_1(row.Text("desc_key_1")),
      descKey_2(row.Text("desc_key_2")),
      descKey_3(row.Text("desc_key_3")) {
    if (!is_limit) return;
    auto moment = [&row](const char* column) {
        if (!row.Has(column)) return engine::DateTime{};
        auto date = row.Date(column);
        if (!date) row.Fail(column, "is no date");
        return *date;
    };
    startTime = moment("start_time");
    endTime = moment("end_time");
}
bool kzIngameEventInfo::IsValid() const {
    engine::DateTime now = VirtualServerManager::NOW();
    return !is_limit || (startTime <= now && now < endTime);
}
std::string kzIngameEventInfo::name() const { return KZLocalization::Get(nameKey); }
std::string kzIngameEventInfo::desc_1() const { return TextOf(descKey_1); }
std::string kzIngameEventInfo::desc_2() const { return TextOf(descKey_2); }
std::string kzIngameEventInfo::desc_3() const { return TextOf(descKey_3); }

kzEventLoginInfo::kzEventLoginInfo(const Row& row)
    : id(row.Text("id")), day(row.Int("day")), reward(row.GetReward("reward")) {}

kzEventSevenDayQuestInfo::kzEventSevenDayQuestInfo(const Row& row)
    : id(row.Text("id")), eventId(row.Text("event_id")) {
    for (int i = 1; i <= Const::SEVEN_DAY_QUEST_CLEAR_REWARD_MAX; ++i) {
        int cnt = row.Int(Numbered("clear_reward_cnt_", i));
        Reward reward = row.GetReward(Numbered("clear_reward_", i));
        if (cnt < 1 || !IsFilled(reward)) continue;
        clearRewards.push_back({i, cnt, reward});
        maxQuestCnt = std::max(maxQuestCnt, cnt);
    }
}

kzEventPassGroupInfo::kzEventPassGroupInfo(const Row& row)
    : id(row.Text("id")),
      questType(row.Enum<EBehaviour>("quest_type")),
      questKeyId(row.Int("quest_key_id")),
      questDescKey(row.Text("quest_desc_key")) {
    for (int i = 1; i <= Const::EVENT_PASS_STEP_MAX; ++i)
        if (int productId = row.Int(Numbered("product_id_", i))) stepInfo.push_back({i, productId});
}
kzEventPassRewardInfo::kzEventPassRewardInfo(const Row& row)
    : id(row.Int("id")),
      index(row.Int("index")),
      groupId(row.Text("group_id")),
      groupIndex(row.Int("group_index")),
      questValue(row.Int("quest_value")),
      rewardNormal(row.GetReward("reward_normal")),
      rewardSpecial(row.GetReward("reward_special")) {}

kzEventQuestInfo::kzEventQuestInfo(const Row& row)
    : id(row.Text("id")),
      questType(row.Enum<EBehaviour>("type")),
      questKeyId(row.Int("key_id")),
      desc_key(row.Text("desc_key")) {}
std::string kzEventQuestInfo::GetDesc(int value) const {
    return kzQuestUtil::GetQuestDesc(questType, desc_key, questKeyId, value);
}
kzEventQuestRewardInfo::kzEventQuestRewardInfo(const Row& row)
    : id(row.Text("id")), step(row.Int("step")), goal(row.Int("goal")), reward(row.GetReward("reward")) {}

kzEventRouletteRewardInfo::kzEventRouletteRewardInfo(const Row& row)
    : id(row.Text("id")), costId(row.Int("cost_id")), cost(row.Int("cost")) {
    for (int i = 1; i <= 8; ++i)
        if (Reward reward = row.GetReward(Numbered("reward_", i)); IsFilled(reward))
            rewardList.push_back(reward);
}

kzEventShopInfo::kzEventShopInfo(const Row& row)
    : id(row.Text("id")),
      index(row.Int("index")),
      name_key(row.Text("name_key")),
      cost(row.GetReward("cost")),
      reward(row.GetReward("reward")),
      isLimit(row.Bool("is_limit")) {
    if (!isLimit) return;
    limit = row.Int("limit");
    resetTerm = row.Enum<ETermType>("reset_term");
}
std::string kzEventShopInfo::name() const { return KZLocalization::Get(name_key); }
std::string kzEventShopInfo::dicKey() const { return id + "_" + std::to_string(index); }

}  // namespace Kazven::Data
