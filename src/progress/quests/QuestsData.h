#pragma once

#include <string>
#include <vector>

#include "data/framework/KazvenData.h"
#include "data/goals/Behaviour.h"
#include "foundation/Const.h"
#include "progress/quests/Achievement.h"
#include "progress/quests/DailyQuest.h"

namespace Kazven::Data {

// All quests but those of events, and how often the player has ever done what can be reported. There is one
// quest for each row; saved ones take the places of new ones.
class QuestsData : public KazvenData<QuestsData> {
public:
    template <class Q>
    using Quests = engine::OrderedMap<int, std::shared_ptr<Q>>;

    engine::OrderedMap<int, std::shared_ptr<const QuestInfo>> QuestInfoDic;
    engine::OrderedMap<int, std::shared_ptr<const AchievementInfo>> AchievementInfoDic;
    engine::OrderedMap<int, std::shared_ptr<const TimeLimitQuestInfo>> TimeLimitQuestInfoDic;
    engine::OrderedMap<std::string, std::shared_ptr<const QuestTabInfo>> QuestTabInfoDic;
    Quests<DailyQuest> DailyQuestDic;
    Quests<WeeklyQuest> WeeklyQuestDic;
    Quests<Achievement> AchievementDic;
    engine::OrderedMap<std::string, Quests<TimeLimitQuest>> TimeLimitQuestDic;  // by the key of their tab
    engine::OrderedMap<EBehaviour, std::shared_ptr<Behaviour>> BehaviourDic;

    std::string_view SaveKey() const override { return Const::SAVEKEY_QUEST; }
    std::vector<EDataType> dataType_AfterLoad() const override {
        return {EDataType::DailyQuest, EDataType::WeeklyQuest, EDataType::Achievement, EDataType::Behaviour,
                EDataType::TimeLimitQuest};
    }
    engine::Task<> InitializeAsync() override;
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;

    // Hands a report to every quest that waits for it: a state sets the progress, else the count is added.
    void Append(EBehaviour behaviour, int count, int id);
    // Brings the quests that ask for a state up to date.
    void SetSyncMission();

    // Start over what is due; true when something did.
    bool CheckResetDaily();
    bool CheckResetWeekly();
    bool CheckResetMonthly();

    bool HaveReward() const;
    bool HaveAllRewardQuest() const { return HaveRewardQuest(); }
    bool HaveRewardQuest() const;  // of today
    bool HaveRewardWeeklyQuest() const;
    bool HaveRewardAchievement() const;
    bool HaveRewardTimeLimitQuest() const;
    bool HaveRewardTimeLimitQuest(const std::string& key) const;  // of one tab
    // Claimed ones.
    int GetDailyQuestCompleteCount() const;
    int GetWeeklyQuestCompleteCount() const;

    // What the goal button follows while nothing new can be claimed.
    std::shared_ptr<Quest> GetFloatingQuest() const;
    std::vector<std::shared_ptr<Quest>> GetCompleteQuestList() const;
    std::vector<const QuestTabInfo*> GetVaildQuestTabList() const;  // open now
    std::vector<std::shared_ptr<Quest>> GetTimeLimitQuest(const std::string& key) const;

private:
    void Initialize();
    // The open tabs' quests; nothing for a tab that is not open, or has none.
    const Quests<TimeLimitQuest>* OpenTab(const std::string& key) const;
    template <class Action>
    void ForTimeLimitQuests(Action action) const;
    // Everything that counts now.
    template <class Action>
    void ForCounting(Action action) const;
    bool ResetTimeLimitQuests(ETermType term);
    bool HasTab(const TimeLimitQuestInfo& info) const;  // one that is not over yet
};

}  // namespace Kazven::Data
