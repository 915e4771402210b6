#include "progress/events/EventKinds.h"

#include <algorithm>

#include "data/framework/SavedFields.h"
#include "data/goals/kzQuestUtil.h"
#include "foundation/OtherExtension.h"
#include "items/inventory/ItemsData.h"
#include "online/gameserver/VirtualServerManager.h"
#include "progress/events/TotalEventsData.h"

namespace Kazven::Data {

namespace {

TotalEventsData& Events() { return *TotalEventsData::Instance(); }

// --- numbers by key

constexpr std::string_view StepKey = "group_";

ValueMap StepsToSave(const engine::OrderedMap<int, int>& steps) {
    ValueMap saved;
    for (const auto& [step, index] : steps) saved.Set(std::string(StepKey) + std::to_string(step), index);
    return saved;
}
void ReadSteps(const ValueMap& dicData, const std::string& key, engine::OrderedMap<int, int>& steps) {
    const Value* saved = dicData.Find(key);
    if (!saved) return;
    for (const auto& [name, index] : saved->GetMap()) {
        int step = 0, taken = 0;
        ConvertSaved(name.starts_with(StepKey) ? name.substr(StepKey.size()) : name, step);
        ConvertSaved(index, taken);
        steps.Set(step, taken);
    }
}

bool IsTaken(const engine::OrderedMap<int, int>& steps, const kzEventPassRewardInfo& reward) {
    const int* taken = steps.Find(reward.groupIndex);
    return taken && *taken >= reward.index;
}
void Take(engine::OrderedMap<int, int>& steps, const kzEventPassRewardInfo& reward) {
    int& taken = steps[reward.groupIndex];
    taken = std::max(taken, reward.index);
}

}  // namespace

// --- login

const std::vector<kzEventLoginInfo>& kzIngameEvent_Login::loginRewardList() const {
    return Events().GetEventLoginInfo(info->tableId);
}
bool kzIngameEvent_Login::CheckAvailable() const {
    const auto& days = loginRewardList();
    return !isGetReward && !days.empty() && days.back().day >= loginDay;
}
void kzIngameEvent_Login::OnGetReward() {
    isGetReward = true;
    SaveData();
}
bool kzIngameEvent_Login::OnDailyEvent_Child() {
    if (!isGetReward) return false;
    ++loginDay;
    isGetReward = false;
    const auto& days = loginRewardList();
    if (!days.empty() && loginDay > days.back().day && info->reset_type == ETermType::Complete) loginDay = 1;
    return true;
}
void kzIngameEvent_Login::_ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("loginDay", loginDay);
    dicData.Set("isGetReward", isGetReward);
}
void kzIngameEvent_Login::_Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "loginDay", loginDay);
    ReadSaved(dicData, "isGetReward", isGetReward);
}

// --- seven days

int kzIngameEvent_SevenDayQuest::totalClearCnt() const {
    return static_cast<int>(std::ranges::count_if(Events().GetEventQuest_SevenDayQuestAllByEventId(key),
                                                  [](const auto& quest) { return quest->Lock(); }));
}
bool kzIngameEvent_SevenDayQuest::isGetReward(int index) const {
    return std::ranges::find(getRewardList, index) != getRewardList.end();
}
void kzIngameEvent_SevenDayQuest::GetReward(int index) {
    if (isGetReward(index)) return;
    getRewardList.push_back(index);
    SaveData();
}
bool kzIngameEvent_SevenDayQuest::HaveReward(const kzEventSevenDayQuestRewardInfo& reward) const {
    return !isGetReward(reward.index) && reward.cnt <= totalClearCnt();
}
bool kzIngameEvent_SevenDayQuest::CheckAvailable() const {
    auto goals = Events().GetSevenDayQuestInfo(info->tableId);
    return (goals && std::ranges::any_of(goals->clearRewards,
                                         [this](const auto& reward) { return HaveReward(reward); })) ||
           std::ranges::any_of(Events().GetEventQuest_SevenDayQuestAllByEventId(key),
                               [this](const auto& quest) { return HasCome(*quest) && quest->HaveReward(); });
}
bool kzIngameEvent_SevenDayQuest::HasCome(const EventQuest_SevenDayQuest& quest) const {
    return loginDay >= quest.TableInfo->day;
}
bool kzIngameEvent_SevenDayQuest::OnDailyEvent_Child() {
    ++loginDay;
    return true;
}
void kzIngameEvent_SevenDayQuest::_ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("loginDay", loginDay);
    dicData.Set("getRewardList", ValueList(getRewardList.begin(), getRewardList.end()));
}
void kzIngameEvent_SevenDayQuest::_Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "loginDay", loginDay);
    ReadSaved(dicData, "getRewardList", getRewardList);
}

// --- what counts

void CountingEvent::Append(EBehaviour behaviour, int count, int id) {
    if (What() != Counted{behaviour, id}) return;
    questValue = ToCount(static_cast<double>(questValue) + count);
    SaveData();
}
void CountingEvent::Set(EBehaviour behaviour, int count, int id) {
    if (What() != Counted{behaviour, id} || questValue == count) return;
    questValue = count;
    SaveData();
}
void CountingEvent::SyncQuest() {
    Counted what = What();
    if (auto state = kzQuestUtil::GetBehaviourValue(what.type, what.keyId))
        Set(what.type, *state, what.keyId);
}
void CountingEvent::_ToDictionary_Child(ValueMap& dicData) const { dicData.Set("questValue", questValue); }
void CountingEvent::_Parse_Child(const ValueMap& dicData) { ReadSaved(dicData, "questValue", questValue); }

// --- pass

kzIngameEvent_Pass::kzIngameEvent_Pass(std::shared_ptr<const kzIngameEventInfo> row)
    : CountingEvent(std::move(row)), passInfo(Events().GetEventPassGroupInfo(key)) {}

CountingEvent::Counted kzIngameEvent_Pass::What() const {
    return passInfo ? Counted{passInfo->questType, passInfo->questKeyId} : Counted{};
}
void kzIngameEvent_Pass::Purchase(int index) {
    if (IsBuySpecial(index)) return;
    purchaseIndexList.push_back(index);
    SaveData();
}
bool kzIngameEvent_Pass::IsBuySpecial(int index) const {
    return std::ranges::find(purchaseIndexList, index) != purchaseIndexList.end();
}
bool kzIngameEvent_Pass::IsGetReward_Normal(const kzEventPassRewardInfo& reward) const {
    return IsTaken(getRewardNormalDic, reward);
}
bool kzIngameEvent_Pass::IsGetReward_Special(const kzEventPassRewardInfo& reward) const {
    return IsTaken(getRewardSpecialDic, reward);
}
void kzIngameEvent_Pass::GetReward_Normal(const kzEventPassRewardInfo& reward) {
    Take(getRewardNormalDic, reward);
    SaveData();
}
void kzIngameEvent_Pass::GetReward_Special(const kzEventPassRewardInfo& reward) {
    Take(getRewardSpecialDic, reward);
    SaveData();
}
bool kzIngameEvent_Pass::HaveReward_Normal(const kzEventPassRewardInfo& reward) const {
    return Clear(reward) && !IsGetReward_Normal(reward);
}
bool kzIngameEvent_Pass::HaveReward_Special(const kzEventPassRewardInfo& reward) const {
    return IsBuySpecial(reward) && Clear(reward) && !IsGetReward_Special(reward);
}
bool kzIngameEvent_Pass::HaveReward(const kzEventPassRewardInfo& reward) const {
    return HaveReward_Normal(reward) || HaveReward_Special(reward);
}
std::string kzIngameEvent_Pass::GetQuestDesc(int value) const {
    return passInfo ? kzQuestUtil::GetQuestDesc(passInfo->questType, passInfo->questDescKey,
                                                passInfo->questKeyId, value)
                    : "";
}
bool kzIngameEvent_Pass::CheckAvailable() const {
    return passInfo && std::ranges::any_of(Events().eventPassRewardDic, [this](const auto& row) {
               return row.second->groupId == passInfo->id && HaveReward(*row.second);
           });
}
void kzIngameEvent_Pass::_ToDictionary_Child(ValueMap& dicData) const {
    CountingEvent::_ToDictionary_Child(dicData);
    dicData.Set("purchaseIndexList", ValueList(purchaseIndexList.begin(), purchaseIndexList.end()));
    dicData.Set("getRewardNormalDic", StepsToSave(getRewardNormalDic));
    dicData.Set("getRewardSpecialDic", StepsToSave(getRewardSpecialDic));
}
void kzIngameEvent_Pass::_Parse_Child(const ValueMap& dicData) {
    CountingEvent::_Parse_Child(dicData);
    ReadSaved(dicData, "purchaseIndexList", purchaseIndexList);
    ReadSteps(dicData, "getRewardNormalDic", getRewardNormalDic);
    ReadSteps(dicData, "getRewardSpecialDic", getRewardSpecialDic);
}

// --- roulette

std::shared_ptr<const kzEventRouletteRewardInfo> kzIngameEvent_Roulette::Wheel() const {
    return Events().GetRouletteRewardInfoList(info->tableId);
}
bool kzIngameEvent_Roulette::CheckAvailable() const {
    auto wheel = Wheel();
    return wheel && ItemsData::Instance()->UseableItem(wheel->costId, wheel->cost);
}

// --- quest

kzIngameEvent_Quest::kzIngameEvent_Quest(std::shared_ptr<const kzIngameEventInfo> row)
    : CountingEvent(std::move(row)), questInfo(Events().GetEventQuestInfo(info->tableId)) {}

CountingEvent::Counted kzIngameEvent_Quest::What() const {
    return questInfo ? Counted{questInfo->questType, questInfo->questKeyId} : Counted{};
}
const std::vector<kzEventQuestRewardInfo>& kzIngameEvent_Quest::questRewardList() const {
    return Events().GetEventQuestRewardInfoList(info->tableId);
}
void kzIngameEvent_Quest::GetReward(int step) {
    rewardStep = step;
    SaveData();
}
bool kzIngameEvent_Quest::HaveReward(const kzEventQuestRewardInfo& reward) const {
    return reward.step > rewardStep && reward.goal <= questValue;
}
bool kzIngameEvent_Quest::CheckAvailable() const {
    return std::ranges::any_of(questRewardList(), [this](const auto& reward) { return HaveReward(reward); });
}
void kzIngameEvent_Quest::_ToDictionary_Child(ValueMap& dicData) const {
    CountingEvent::_ToDictionary_Child(dicData);
    dicData.Set("rewardStep", rewardStep);
}
void kzIngameEvent_Quest::_Parse_Child(const ValueMap& dicData) {
    CountingEvent::_Parse_Child(dicData);
    ReadSaved(dicData, "rewardStep", rewardStep);
}

// --- shop

const std::vector<kzEventShopInfo>& kzIngameEvent_Shop::shopList() const {
    return Events().GetEventShopInfoList(info->tableId);
}
void kzIngameEvent_Shop::OnBuy(const kzEventShopInfo& product) {
    ++buyDic[product.dicKey()];
    SaveData();
}
bool kzIngameEvent_Shop::IsMaxBuy(const kzEventShopInfo& product) const {
    return product.isLimit && GetBuyCount(product) >= product.limit;
}
// The first look at a new week or month starts its counts over. The day must be saved each time, or the next
// start would see it anew.
bool kzIngameEvent_Shop::OnDailyEvent_Child() {
    using namespace OtherExtension;
    engine::DateTime before{dayTick}, now = VirtualServerManager::NOW();
    bool newWeek = StartOfNextWeek(before) != StartOfNextWeek(now);
    bool newMonth = StartOfNextMonth(before) != StartOfNextMonth(now);
    for (const kzEventShopInfo& product : shopList())
        if (product.resetTerm == ETermType::Daily || (product.resetTerm == ETermType::Weekly && newWeek) ||
            (product.resetTerm == ETermType::Monthly && newMonth))
            buyDic.Remove(product.dicKey());
    return true;
}
void kzIngameEvent_Shop::_ToDictionary_Child(ValueMap& dicData) const {
    ValueMap counts;
    for (const auto& [product, count] : buyDic) counts.Set(product, count);
    dicData.Set("buy_info", counts);
}
void kzIngameEvent_Shop::_Parse_Child(const ValueMap& dicData) {
    const Value* saved = dicData.Find("buy_info");
    if (!saved) return;
    for (const auto& [product, count] : saved->GetMap()) ConvertSaved(count, buyDic[product]);
}

}  // namespace Kazven::Data
