#pragma once

#include <string>
#include <vector>

#include "data/framework/Reward.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "ui/UIWithAction.h"

namespace Kazven::UI {

// Shows what has just been granted, one cell after the other.
class UIAcquisition final : public UIWithAction {
public:
    engine::Ref<engine::Text> TextTitle;
    engine::Ref<engine::SceneObject> ObjItem;  // the cell to copy, with a UIItemCommon
    engine::Ref<engine::SceneObject> TfContents;

    void SetRewardInfo(const std::vector<Data::Reward>& rewardArary, bool bUseItem);
    // All cells at once.
    void SetRewardInfo(const std::vector<Data::dReward>& rewardArary, bool bUseItem);
    void SetRewardInfo(const std::vector<Data::Reward>& rewardArray, const std::string& title);
    void Describe(engine::Fields& f) override;

private:
    void SetTitle(bool bUseItem);
    void AddCell(const Data::Reward& reward);
    engine::Task<> ShowUI(std::vector<Data::Reward> rewards);

    engine::Routine showing_;
};

// Reveals rewards as a summon does. It begins when the screen has grown.
class UIAcquisition_Effect : public UIWithAction {
public:
    engine::Ref<engine::SceneObject> RTContents, ObjItem;  // the cell has a UIItemCommon_Vfx
    engine::Ref<engine::SkeletonGraphic> RefSkeleton;
    engine::Ref<engine::ScrollView> RefScrollView;
    engine::Ref<engine::GridLayout> RefGrid;

    void ShowResult(const std::vector<Data::Reward>& res);
    void OnScaledEnd() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> ShowUI(std::vector<Data::Reward> rewards);

    std::vector<Data::Reward> resList;
};

}  // namespace Kazven::UI
