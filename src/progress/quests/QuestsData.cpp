#include "progress/quests/QuestsData.h"

#include <algorithm>

#include "data/framework/LoadRows.h"
#include "data/framework/SavedFields.h"
#include "data/goals/kzQuestUtil.h"
#include "foundation/EnumHelper.h"
#include "items/inventory/ItemInfo.h"

namespace Kazven::Data {

ENGINE_COMPONENT(QuestsData);

namespace {

// A lifetime counter that has come this far begins again with the next report.
constexpr int LifetimeEnd = 200'000'000;

template <class Quests>
bool HasReward(const Quests& quests) {
    return std::ranges::any_of(quests, [](const auto& entry) { return entry.second->HaveReward(); });
}
template <class Quests>
std::shared_ptr<Quest> FirstWithReward(const Quests& quests) {
    for (const auto& [id, quest] : quests)
        if (quest->HaveReward()) return quest;
    return nullptr;
}
template <class Quests>
int CountClaimed(const Quests& quests) {
    return static_cast<int>(
        std::ranges::count_if(quests, [](const auto& entry) { return entry.second->Lock(); }));
}
template <class Quests>
bool StartOver(const Quests& quests) {
    bool any = false;
    for (const auto& [id, quest] : quests) any |= quest->CheckReset();
    return any;
}

}  // namespace

// --- start-up

engine::Task<> QuestsData::InitializeAsync() {
    co_await LoadRows(QuestInfoDic, "QuestTable");
    co_await LoadRows(AchievementInfoDic, "AchievementTable");
    QuestTabInfoDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("QuestTabListTable")) {
        auto tab = std::make_shared<const QuestTabInfo>(row);
        // Seasons come back each year: the first that is not over counts.
        const QuestTabInfo* before = QuestTabInfoDic.FindPointee(tab->key);
        if (!before || before->IsOver()) QuestTabInfoDic.Set(tab->key, tab);
    }
    TimeLimitQuestInfoDic.Clear();
    for (const auto& info : co_await LoadRows<TimeLimitQuestInfo>("TimeLimitQuestTable"))
        TimeLimitQuestInfoDic.Add(info->id, info);
    InstanceDataManager::Instance()->TryAddManager(*this, std::string(SaveKey()));
    Initialize();
}

void QuestsData::Initialize() {
    auto add = [this](auto& quests, int id, auto quest) {
        quests.Set(id, quest);
        SaveData(quest);
    };
    for (const auto& [id, info] : QuestInfoDic) {
        if (info->questType == EQuestType::Daily_Quest)
            add(DailyQuestDic, id, std::make_shared<DailyQuest>(info));
        else
            add(WeeklyQuestDic, id, std::make_shared<WeeklyQuest>(info));
    }
    for (const auto& [id, info] : AchievementInfoDic)
        add(AchievementDic, id, std::make_shared<Achievement>(info));
    for (const auto& [name, number] : NamesOf(EBehaviour()).Members()) {
        auto counter = std::make_shared<Behaviour>(static_cast<EBehaviour>(number));
        BehaviourDic.Set(counter->eBehaviour, counter);
        SaveData(counter);
    }
    for (const auto& [id, info] : TimeLimitQuestInfoDic)
        if (HasTab(*info)) add(TimeLimitQuestDic[info->Key], id, std::make_shared<TimeLimitQuest>(info));
}

bool QuestsData::HasTab(const TimeLimitQuestInfo& info) const {
    const QuestTabInfo* tab = QuestTabInfoDic.FindPointee(info.Key);
    return tab && (tab->IsVaild() || tab->IsBeforeStart());
}

void QuestsData::LoadDataFromServer(EDataType type, const std::string&, const Value& record) {
    // The saved quest of a row that still is what it was; others are let go.
    auto load = [&record](auto quest, const auto& rows, auto fits) {
        quest->Parse(record.GetMap());
        quest->TableInfo = rows.Get(quest->Id);
        return quest->TableInfo && fits(*quest->TableInfo) ? quest : nullptr;
    };
    auto store = [](auto& quests, const auto& quest) {
        quests.Set(quest->Id, quest);
        quest->CheckReset();
    };
    auto isOf = [](EQuestType period) {
        return [period](const QuestInfo& info) { return info.questType == period; };
    };
    switch (type) {
        case EDataType::DailyQuest:
            if (auto quest =
                    load(std::make_shared<DailyQuest>(), QuestInfoDic, isOf(EQuestType::Daily_Quest)))
                store(DailyQuestDic, quest);
            break;
        case EDataType::WeeklyQuest:
            if (auto quest =
                    load(std::make_shared<WeeklyQuest>(), QuestInfoDic, isOf(EQuestType::Weekly_Quest)))
                store(WeeklyQuestDic, quest);
            break;
        case EDataType::Achievement:
            if (auto quest = load(std::make_shared<Achievement>(), AchievementInfoDic,
                                  [](const QuestInfo&) { return true; }))
                store(AchievementDic, quest);
            break;
        case EDataType::TimeLimitQuest:
            if (auto quest = load(std::make_shared<TimeLimitQuest>(), TimeLimitQuestInfoDic,
                                  [this](const TimeLimitQuestInfo& info) { return HasTab(info); }))
                store(TimeLimitQuestDic[quest->TableInfo->Key], quest);
            break;
        case EDataType::Behaviour: {
            auto counter = std::make_shared<Behaviour>();
            counter->Parse(record.GetMap());
            BehaviourDic.Set(counter->eBehaviour, counter);
            break;
        }
        default: break;
    }
}

// --- progress

const QuestsData::Quests<TimeLimitQuest>* QuestsData::OpenTab(const std::string& key) const {
    const QuestTabInfo* tab = QuestTabInfoDic.FindPointee(key);
    return tab && tab->IsVaild() ? TimeLimitQuestDic.Find(key) : nullptr;
}
template <class Action>
void QuestsData::ForTimeLimitQuests(Action action) const {
    for (const auto& [key, tab] : QuestTabInfoDic)
        if (const auto* quests = OpenTab(key))
            for (const auto& [id, quest] : *quests) action(quest);
}
template <class Action>
void QuestsData::ForCounting(Action action) const {
    for (const auto& [id, quest] : DailyQuestDic) action(quest);
    for (const auto& [id, quest] : WeeklyQuestDic) action(quest);
    for (const auto& [id, quest] : AchievementDic) action(quest);
    ForTimeLimitQuests(action);
}

void QuestsData::Append(EBehaviour behaviour, int count, int id) {
    auto state = kzQuestUtil::GetBehaviourValue(behaviour, id);
    ForCounting([&](const std::shared_ptr<Quest>& quest) {
        if (quest->Info().type != behaviour || quest->Info().keyId != id) return;
        if (!state)
            quest->Append(count);
        else if (*state != quest->Curr)
            quest->Set(*state);
    });
    if (Behaviour* counter = BehaviourDic.FindPointee(behaviour)) {
        if (counter->Cnt >= LifetimeEnd) counter->Cnt = 0;
        counter->Append(count);
    }
}

void QuestsData::SetSyncMission() {
    ForCounting([](const std::shared_ptr<Quest>& quest) {
        auto state = kzQuestUtil::GetBehaviourValue(quest->Info().type, quest->Info().keyId);
        if (state && *state != quest->Curr) quest->Set(*state);
    });
}

bool QuestsData::CheckResetDaily() {
    bool any = StartOver(DailyQuestDic);
    return ResetTimeLimitQuests(ETermType::Daily) || any;
}
bool QuestsData::CheckResetWeekly() {
    bool any = StartOver(WeeklyQuestDic);
    return ResetTimeLimitQuests(ETermType::Weekly) || any;
}
bool QuestsData::CheckResetMonthly() { return ResetTimeLimitQuests(ETermType::Monthly); }
bool QuestsData::ResetTimeLimitQuests(ETermType term) {
    bool any = false;
    ForTimeLimitQuests([&](const std::shared_ptr<TimeLimitQuest>& quest) {
        if (quest->TableInfo->ResetType == term) any |= quest->CheckReset();
    });
    return any;
}

// --- what can be claimed

bool QuestsData::HaveReward() const {
    return HaveRewardQuest() || HaveRewardAchievement() || HaveRewardWeeklyQuest() ||
           HaveRewardTimeLimitQuest();
}
bool QuestsData::HaveRewardQuest() const { return HasReward(DailyQuestDic); }
bool QuestsData::HaveRewardWeeklyQuest() const { return HasReward(WeeklyQuestDic); }
bool QuestsData::HaveRewardAchievement() const { return HasReward(AchievementDic); }
bool QuestsData::HaveRewardTimeLimitQuest() const {
    return std::ranges::any_of(QuestTabInfoDic,
                               [this](const auto& tab) { return HaveRewardTimeLimitQuest(tab.first); });
}
bool QuestsData::HaveRewardTimeLimitQuest(const std::string& key) const {
    const auto* quests = OpenTab(key);
    return quests && HasReward(*quests);
}
int QuestsData::GetDailyQuestCompleteCount() const { return CountClaimed(DailyQuestDic); }
int QuestsData::GetWeeklyQuestCompleteCount() const { return CountClaimed(WeeklyQuestDic); }

std::shared_ptr<Quest> QuestsData::GetFloatingQuest() const {
    if (auto quest = FirstWithReward(DailyQuestDic)) return quest;
    if (auto quest = FirstWithReward(WeeklyQuestDic)) return quest;
    if (auto quest = FirstWithReward(AchievementDic)) return quest;
    for (const auto& [id, quest] : AchievementDic)
        if (!quest->Lock()) return quest;
    return AchievementDic.Empty() ? nullptr : AchievementDic.begin()->second;
}
std::vector<std::shared_ptr<Quest>> QuestsData::GetCompleteQuestList() const {
    std::vector<std::shared_ptr<Quest>> list;
    ForCounting([&list](const std::shared_ptr<Quest>& quest) {
        if (quest->HaveReward()) list.push_back(quest);
    });
    return list;
}
std::vector<const QuestTabInfo*> QuestsData::GetVaildQuestTabList() const {
    std::vector<const QuestTabInfo*> list;
    for (const auto& [key, tab] : QuestTabInfoDic)
        if (tab->IsVaild()) list.push_back(tab.get());
    return list;
}
std::vector<std::shared_ptr<Quest>> QuestsData::GetTimeLimitQuest(const std::string& key) const {
    std::vector<std::shared_ptr<Quest>> list;
    if (const auto* quests = TimeLimitQuestDic.Find(key))
        for (const auto& [id, quest] : *quests) list.push_back(quest);
    return list;
}

}  // namespace Kazven::Data
