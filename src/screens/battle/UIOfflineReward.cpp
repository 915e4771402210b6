#include "screens/battle/UIOfflineReward.h"

#include <cmath>

#include "engine/motion/Tween.h"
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
    Write(TextStage, rewardInfo.Stage);
    constexpr float Rise = 40;                                                     // reference pixels
    constexpr float First = 0.4f, Between = 0.1f, Coming = 0.2f, Counting = 0.6f;  // seconds
    auto arrive = [delay = First](UIItemCommon& cell, const Data::Reward& reward) mutable {
        cell.SetItem(reward);
        Arrival::Begin(cell.Owner(), {0, -Rise}, Coming, delay);
        engine::Tween::Count(cell, 0, reward.count, Counting, [&cell, id = reward.id](double count) {
            cell.SetItem(id, std::floor(count));
        }).Delay(delay);
        delay += Between;
    };
    RewardRow().Show(ObjRewardItem, TfRewardContents, mRewards, arrive);
}
void UIOfflineReward::ShowReward() {
    std::vector<Data::Reward> rewards = mRewards;
    Close();
    UIManager::OpenUIAcquision(rewards);
}

}  // namespace Kazven::UI
