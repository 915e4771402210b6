#include "screens/menus/events/kzUIEventPage_Quest.h"

#include <algorithm>

#include "engine/data/Format.h"
#include "progress/events/EventCare.h"
#include "screens/menus/events/EventCells.h"
#include "ui/Parts.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIEventPage_Quest);

using Data::kzEventQuestRewardInfo;
using Data::kzIngameEvent_Quest;

void kzUIEventPage_Quest::Describe(engine::Fields& f) {
    f("tmpQuest", tmpQuest)("sliderQuest", sliderQuest)("refGridView", refGridView)("btnReward", btnReward);
    f.Operation("OnClickReward", &kzUIEventPage_Quest::OnClickReward);
}

void kzUIEventPage_Quest::OnShow() { Refresh(); }

void kzUIEventPage_Quest::Refresh() {
    const auto* event = As<kzIngameEvent_Quest>();
    if (!event) return;
    int last = 1;  // of the goals
    for (const kzEventQuestRewardInfo& reward : event->questRewardList()) last = std::max(last, reward.goal);
    int done = std::min(event->questValue, last);
    if (event->questInfo)
        Write(tmpQuest, engine::Format("{0}  {1} / {2}", event->questInfo->GetDesc(last), done, last));
    if (sliderQuest) {
        sliderQuest->Max = last;
        sliderQuest->SetValueSilently(done);
    }
    RefreshNoti();
    const auto& rewards = event->questRewardList();
    ShowClaim(btnReward, std::ranges::any_of(
                             rewards, [event](const auto& reward) { return event->HaveReward(reward); }));
    if (!refGridView) return;
    refGridView->Show(static_cast<int>(rewards.size()), [this](engine::SceneObject& row, int index) {
        auto* cell = row.GetComponent<kzUIEventPage_Reward>();
        const auto* shown = As<kzIngameEvent_Quest>();
        if (!cell || !shown) return;
        using enum kzUIEventPage_Reward::State;
        const kzEventQuestRewardInfo& reward = shown->questRewardList()[static_cast<size_t>(index)];
        bool isReached = shown->questValue >= reward.goal;
        cell->SetData(std::to_string(reward.goal), reward.reward,
                      !isReached                  ? ToCome
                      : shown->HaveReward(reward) ? Open
                                                  : Past);
    });
}

void kzUIEventPage_Quest::OnClickReward() {
    if (auto* event = As<kzIngameEvent_Quest>()) ShowGain(EventCare::ClaimGoals(*event));
}

}  // namespace Kazven::UI
