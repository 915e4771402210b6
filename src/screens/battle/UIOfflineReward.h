#pragma once

#include "engine/data/DateTime.h"
#include "engine/ui/Text.h"
#include "ui/UIWithAction.h"
#include "ui/widgets/CellRow.h"

namespace Kazven::UI {

// What the time away has brought. It has been granted already.
class UIOfflineReward final : public UIWithAction {
public:
    engine::Ref<engine::Text> TextTime, TextStage;
    engine::Ref<engine::SceneObject> TfRewardContents, ObjRewardItem;

    void SetInfo(engine::TimeSpan elapsedTime, const Data::OfflineRewardInfo& rewardInfo);
    void ShowReward();
    void Describe(engine::Fields& f) override;

private:
    std::vector<Data::Reward> mRewards;
};

}  // namespace Kazven::UI
