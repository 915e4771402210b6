#pragma once

#include <vector>

#include "engine/data/OrderedMap.h"
#include "progress/events/kzIngameEvent.h"

namespace Kazven::Data {

class EventQuest_SevenDayQuest;

// A calendar of gifts. It goes on by one day for each day whose gift was taken.
class kzIngameEvent_Login : public kzIngameEvent {
public:
    int loginDay = 1;
    bool isGetReward = false;  // today's was taken

    explicit kzIngameEvent_Login(std::shared_ptr<const kzIngameEventInfo> row) : kzIngameEvent(row) {}
    const std::vector<kzEventLoginInfo>& loginRewardList() const;  // by day
    bool CheckAvailable() const override;
    void OnGetReward();

protected:
    void _ToDictionary_Child(ValueMap& dicData) const override;
    void _Parse_Child(const ValueMap& dicData) override;
    bool OnDailyEvent_Child() override;
};

// Quests for some days, each of which can be claimed from its day on, and rewards for the number of those that
// are done. The quests are records of their own: EventQuest_SevenDayQuest.
class kzIngameEvent_SevenDayQuest : public kzIngameEvent {
public:
    int loginDay = 1;                // days on which the player was here
    std::vector<int> getRewardList;  // indexes of the rewards taken

    explicit kzIngameEvent_SevenDayQuest(std::shared_ptr<const kzIngameEventInfo> row) : kzIngameEvent(row) {}
    int totalClearCnt() const;  // quests that are claimed
    bool isGetReward(int index) const;
    void GetReward(int index);
    bool HaveReward(const kzEventSevenDayQuestRewardInfo& reward) const;
    bool HasCome(const EventQuest_SevenDayQuest& quest) const;  // its day
    bool CheckAvailable() const override;

protected:
    void _ToDictionary_Child(ValueMap& dicData) const override;
    void _Parse_Child(const ValueMap& dicData) override;
    bool OnDailyEvent_Child() override;
};

// An event that counts something.
class CountingEvent : public kzIngameEvent {
public:
    int questValue = 0;  // how far it has come

    void Append(EBehaviour behaviour, int count, int id) override;
    void Set(EBehaviour behaviour, int count, int id) override;
    void SyncQuest() override;

protected:
    struct Counted {
        EBehaviour type = EBehaviour::none;
        int keyId = 0;
        bool operator==(const Counted&) const = default;
    };
    using kzIngameEvent::kzIngameEvent;
    virtual Counted What() const = 0;  // `none` without its row
    void _ToDictionary_Child(ValueMap& dicData) const override;
    void _Parse_Child(const ValueMap& dicData) override;
};

// Rewards in steps, each with a free and a paid track. On a track they are taken in their order.
class kzIngameEvent_Pass : public CountingEvent {
public:
    const std::shared_ptr<const kzEventPassGroupInfo> passInfo;  // may be missing
    std::vector<int> purchaseIndexList;                          // steps whose paid track is open
    // The highest index taken in each step.
    engine::OrderedMap<int, int> getRewardNormalDic, getRewardSpecialDic;

    explicit kzIngameEvent_Pass(std::shared_ptr<const kzIngameEventInfo> row);
    void Purchase(int index);  // opens the paid track of a step
    bool IsBuySpecial(int index) const;
    bool IsBuySpecial(const kzEventPassRewardInfo& reward) const { return IsBuySpecial(reward.groupIndex); }
    bool Clear(const kzEventPassRewardInfo& reward) const { return questValue >= reward.questValue; }
    bool IsGetReward_Normal(const kzEventPassRewardInfo& reward) const;
    bool IsGetReward_Special(const kzEventPassRewardInfo& reward) const;
    void GetReward_Normal(const kzEventPassRewardInfo& reward);
    void GetReward_Special(const kzEventPassRewardInfo& reward);
    bool HaveReward_Normal(const kzEventPassRewardInfo& reward) const;
    bool HaveReward_Special(const kzEventPassRewardInfo& reward) const;
    bool HaveReward(const kzEventPassRewardInfo& reward) const;
    std::string GetQuestDesc(int value) const;
    bool CheckAvailable() const override;

protected:
    Counted What() const override;
    void _ToDictionary_Child(ValueMap& dicData) const override;
    void _Parse_Child(const ValueMap& dicData) override;
};

// A wheel; all that it needs is the price of a spin.
class kzIngameEvent_Roulette : public kzIngameEvent {
public:
    explicit kzIngameEvent_Roulette(std::shared_ptr<const kzIngameEventInfo> row) : kzIngameEvent(row) {}
    std::shared_ptr<const kzEventRouletteRewardInfo> Wheel() const;  // may be missing
    bool CheckAvailable() const override;
};

// One goal after the other for the same thing.
class kzIngameEvent_Quest : public CountingEvent {
public:
    const std::shared_ptr<const kzEventQuestInfo> questInfo;  // may be missing
    int rewardStep = 0;                                       // the highest one taken

    explicit kzIngameEvent_Quest(std::shared_ptr<const kzIngameEventInfo> row);
    const std::vector<kzEventQuestRewardInfo>& questRewardList() const;  // by step
    void GetReward(int step);
    bool HaveReward(const kzEventQuestRewardInfo& reward) const;
    bool CheckAvailable() const override;

protected:
    Counted What() const override;
    void _ToDictionary_Child(ValueMap& dicData) const override;
    void _Parse_Child(const ValueMap& dicData) override;
};

// Sells for the event's own currency.
class kzIngameEvent_Shop : public kzIngameEvent {
public:
    engine::OrderedMap<std::string, int> buyDic;  // purchases in the running term

    explicit kzIngameEvent_Shop(std::shared_ptr<const kzIngameEventInfo> row) : kzIngameEvent(row) {}
    const std::vector<kzEventShopInfo>& shopList() const;  // by index
    void OnBuy(const kzEventShopInfo& product);
    int GetBuyCount(const kzEventShopInfo& product) const { return buyDic.Get(product.dicKey()); }
    bool IsMaxBuy(const kzEventShopInfo& product) const;

protected:
    void _ToDictionary_Child(ValueMap& dicData) const override;
    void _Parse_Child(const ValueMap& dicData) override;
    bool OnDailyEvent_Child() override;
};

}  // namespace Kazven::Data
