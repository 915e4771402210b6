#include "screens/battle/hud/UIOfflineReward.h"

#include <utility>

#include "foundation/KZLocalization.h"
#include "foundation/OtherExtension.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/Arrival.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIOfflineReward);

void UIOfflineReward::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("TextTime", TextTime)("TextStage", TextStage)("TfRewardContents", TfRewardContents);
    f("ObjRewardItem", ObjRewardItem).Operation("ShowReward", &UIOfflineReward::ShowReward);
}
void UIOfflineReward::SetInfo(engine::TimeSpan elapsedTime, const Data::OfflineRewardInfo& rewardInfo) {
    mRewards = rewardInfo.RewardArray;
    Write(TextTime, OtherExtension::ToLocalString(elapsedTime));
    Write(TextStage, KZLocalization::ConstFormat("EPISODE_N", rewardInfo.Epi) + "  " +
                         KZLocalization::ConstFormat("STAGE_N", rewardInfo.Stage));
    RewardRow().ShowRewards(ObjRewardItem, TfRewardContents, mRewards);
    constexpr float Rise = 40, Coming = 0.2f, First = 0.4f, Between = 0.1f;  // reference pixels, seconds
    float delay = First;
    for (auto* cell : TfRewardContents->GetComponentsInChildren<UIItemCommon>())
        Arrival::Begin(cell->Owner(), {0, -Rise}, Coming, std::exchange(delay, delay + Between));
}
void UIOfflineReward::ShowReward() {
    std::vector<Data::Reward> rewards = mRewards;
    Close();
    UIManager::OpenUIAcquision(rewards);
}

}  // namespace Kazven::UI
