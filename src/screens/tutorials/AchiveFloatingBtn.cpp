#include "screens/tutorials/AchiveFloatingBtn.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "foundation/KZLocalization.h"
#include "progress/quests/QuestsData.h"

namespace Kazven::UI {

using namespace Data;

ENGINE_COMPONENT(AchiveFloatingBtn);

namespace {

std::string KindOf(const Quest& quest) {
    auto word = [](const char* key) { return KZLocalization::GetConstString(key); };
    switch (quest.DataType()) {
        case EDataType::DailyQuest: return word("DAILY_QUEST_WORD");
        case EDataType::WeeklyQuest: return word("WEEKLY_QUEST_WORD");
        case EDataType::Achievement: return word("ACHIEVE_QUEST_WORD");
        case EDataType::TimeLimitQuest: {
            const auto& season = dynamic_cast<const TimeLimitQuest&>(quest);
            const auto* tab = QuestsData::Instance()->QuestTabInfoDic.FindPointee(season.TableInfo->Key);
            return tab ? tab->Name() : word("TIME_LIMIT_QUEST");
        }
        default: return "";
    }
}

}  // namespace

void AchiveFloatingBtn::Describe(engine::Fields& f) {
    FloatingBtn::Describe(f);
    f("TMPQuestType", TMPQuestType)("TMPProgress", TMPProgress)("SliderProgress", SliderProgress)
        .Operation("OnClick", &AchiveFloatingBtn::OnClick)
        .Operation("OnClickHide", &AchiveFloatingBtn::OnClickHide)
        .Operation("OnClickShow", &AchiveFloatingBtn::OnClickShow);
}
void AchiveFloatingBtn::OnDestroy() {
    Follow(nullptr);
    FloatingBtn::OnDestroy();
}

void AchiveFloatingBtn::Initialize() {
    mClearQuestList = QuestsData::Instance()->GetCompleteQuestList();
    FollowLast();
    SlideIn();
}
void AchiveFloatingBtn::GetQuest() { Follow(QuestsData::Instance()->GetFloatingQuest()); }
void AchiveFloatingBtn::FollowLast() {
    // Claimed ones, and those that have started over.
    std::erase_if(mClearQuestList, [](const QuestRef& quest) { return !quest->HaveReward(); });
    if (mClearQuestList.empty())
        GetQuest();
    else
        Follow(mClearQuestList.back());
    Refresh();
}

void AchiveFloatingBtn::Follow(QuestRef quest) {
    if (mCurrentQuest) mCurrentQuest->FloatingCB = nullptr;
    mCurrentQuest = std::move(quest);
    if (!mCurrentQuest) return;
    // Quests outlive the button.
    mCurrentQuest->FloatingCB = [self = engine::Ref(this)] {
        if (self) self->Refresh();
    };
}

void AchiveFloatingBtn::AddClearQuest(const QuestRef& quest) {
    if (std::ranges::count(mClearQuestList, quest) > 0) return;
    mClearQuestList.push_back(quest);
    FollowLast();
}

void AchiveFloatingBtn::OnClick() {
    if (!mCurrentQuest || !mCurrentQuest->HaveReward()) return;
    QuestRef claimed = mCurrentQuest;
    claimed->ReceiveReward();
    RemoveClearQuest(claimed);
    GameManager::ForceSave();
}

void AchiveFloatingBtn::Refresh() {
    if (!mCurrentQuest) return;
    if (TMPQuestType) TMPQuestType->SetText(KindOf(*mCurrentQuest));
    if (TMPTutorialTitle) TMPTutorialTitle->SetText(mCurrentQuest->Desc());
    ShowReward(mCurrentQuest->RewardArray()[0]);
    if (TMPProgress) TMPProgress->SetText(mCurrentQuest->ProgressText());
    if (SliderProgress) SliderProgress->SetValue(mCurrentQuest->Progress());
    ShowReached(mCurrentQuest->HaveReward());
}

}  // namespace Kazven::UI
