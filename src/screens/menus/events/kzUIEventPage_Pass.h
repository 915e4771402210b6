#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/RecyclingList.h"
#include "progress/events/EventKinds.h"
#include "screens/menus/events/kzUIEventPage.h"

namespace engine {
class Animator;
}

namespace Kazven::UI {

class PayableButton;
class RadioButton;
class UIItemCommon;

// One track of a pass at one of its goals.
struct PassTrack {
    engine::Ref<UIItemCommon> refItem;
    engine::Ref<engine::SceneObject> objClear, objLock, objSelect;  // was taken, not bought, can be taken

    void Describe(engine::Fields& f);
};

// A goal of a pass: the paid reward, the number on the way, the free reward.
class kzUIEventPage_Pass_Reward final : public engine::Component {
public:
    engine::Ref<engine::Text> tmpQuestDesc, tmpNumber;
    engine::Color ColorDisable;  // of both, until the goal is reached
    engine::Ref<engine::SceneObject> BackOn, BackOff;
    // The way from the goal before, and to the next one; `…On` as far as it is gone.
    engine::Ref<engine::SceneObject> objWayIn, objWayInOn, objWayOut, objWayOutOn;
    PassTrack normal, special;
    engine::Ref<engine::Animator> Unlocking;  // its state "Unlock": the lock springs open and drops away

    // `next`: the goal that follows in the step, if any.
    void SetData(const Data::kzIngameEvent_Pass& pass, const Data::kzEventPassRewardInfo& info,
                 const Data::kzEventPassRewardInfo* next);
    void Describe(engine::Fields& f) override;
};

// A pass, one step at a time.
class kzUIEventPage_Pass final : public kzUIEventPage {
public:
    engine::Ref<engine::SceneObject> objTab;  // a step's tab: "Off/Label", "On/Label" and "Badge" in it
    engine::Ref<RadioButton> refTab;          // where they stand
    engine::Ref<engine::Text> tmpTitle, tmpProductName;
    engine::Ref<PayableButton> btnPurchase;
    engine::Ref<ButtonColor> btnReceive;
    engine::Ref<engine::RecyclingList> refRewardListView;
    engine::Ref<engine::SceneObject> objSliderProgressMaxDeco;  // the whole step is reached

    void Start() override;
    void OnShow() override;
    void Refresh() override;
    void OnClickTab(const std::string& step);
    void OnClickReceiveReward();  // all of the step
    void OnClickPurchase();
    void PurchaseComplete();
    engine::Task<> OpenLocks();
    void Describe(engine::Fields& f) override;

private:
    using Pass = Data::kzIngameEvent_Pass;
    using Rewards = std::vector<std::shared_ptr<const Data::kzEventPassRewardInfo>>;
    int GetStartIndex() const;  // the highest step in which something is reached
    void CreateTabBtns();
    std::string NameOf(int step) const;
    void ShowPurchase();
    void RefreshTabNoti();

    engine::OrderedMap<int, Rewards> _passRewardInfoDic;  // by step
    Rewards _curRewardList;
    Data::kzEventPassStepInfo _stepInfo;
    std::vector<engine::Ref<engine::SceneObject>> tabs_;
};

}  // namespace Kazven::UI
