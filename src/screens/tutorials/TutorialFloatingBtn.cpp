#include "screens/tutorials/TutorialFloatingBtn.h"

#include <algorithm>

#include "engine/data/Format.h"
#include "screens/menus/QuestShortcut.h"
#include "screens/tutorials/TutorialsData.h"

namespace Kazven::UI {

ENGINE_COMPONENT(TutorialFloatingBtn);

void TutorialFloatingBtn::Describe(engine::Fields& f) {
    FloatingBtn::Describe(f);
    f("TMPTutorialCount", TMPTutorialCount)("SliderCount", SliderCount)
        .Operation("HandleClick", &TutorialFloatingBtn::HandleClick)
        .Operation("OnClickReceiveReward", &TutorialFloatingBtn::OnClickReceiveReward)
        .Operation("OnClickShortCut", &TutorialFloatingBtn::OnClickShortCut)
        .Operation("OnClickHide", &TutorialFloatingBtn::OnClickHide)
        .Operation("OnClickShow", &TutorialFloatingBtn::OnClickShow);
}

void TutorialFloatingBtn::SetInfo(std::shared_ptr<const Data::TutorialStepInfo> step) {
    mTutorialInfo = std::move(step);
    ShowReward(mTutorialInfo->rewardArray[0]);
    ShowReached(false);
    if (TMPTutorialTitle) TMPTutorialTitle->SetText(mTutorialInfo->desc());
    SetCount(0, mTutorialInfo->questValue);
    SlideIn();
}
void TutorialFloatingBtn::SetCount(int current, int goal) {
    current = std::min(current, goal);  // the player may be far ahead
    if (TMPTutorialCount) TMPTutorialCount->SetText(engine::Format("{0} / {1}", current, goal));
    if (SliderCount) SliderCount->SetValue(static_cast<double>(current) / goal);
}
void TutorialFloatingBtn::AchieveGoal() {
    ShowReached(true);
    SlideIn();
}

void TutorialFloatingBtn::HandleClick() {
    if (Data::TutorialsData::Instance()->CheckClearCurrTuto())
        OnClickReceiveReward();
    else
        GoThere();
}
void TutorialFloatingBtn::OnClickReceiveReward() { Data::TutorialsData::Instance()->TutoRewardAndNext(); }
void TutorialFloatingBtn::OnClickShortCut() {
    if (Data::TutorialsData::Instance()->CheckClearCurrTuto())
        AchieveGoal();
    else
        GoThere();
}
void TutorialFloatingBtn::OnClickHide() {
    if (Data::TutorialsData::Instance()->CheckClearCurrTuto())
        OnClickReceiveReward();
    else
        SlideAside();
}
void TutorialFloatingBtn::GoThere() const {
    if (mTutorialInfo) kzQuestUtil::QuestShortcut(mTutorialInfo->questType);
}

}  // namespace Kazven::UI
