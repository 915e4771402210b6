#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIWithAction.h"

namespace Kazven::Data {
class Reward;
}

namespace Kazven::UI {

class UIItemCommon;

// A goal over the battle, with its progress and what it pays. It can be slid aside.
class FloatingBtn : public UIWithAction {
public:
    engine::Ref<engine::Text> TMPTutorialTitle;  // what to do
    engine::Ref<UIItemCommon> rewardItem;
    engine::Ref<engine::SceneObject> ObjHighlight;  // the goal is reached
    engine::Ref<engine::SceneObject> ObjBtnShow, ObjBtnHide;
    engine::Ref<Action::ObjectSlider> RefSlider;

    void Hide() { Owner().SetActive(false); }
    void Show() { Owner().SetActive(true); }
    void SetActive(bool shown) { Owner().SetActive(shown); }

    void OnDismiss() override { ShowMark(false); }
    void OnReadyToUse() override { ShowMark(true); }
    void Describe(engine::Fields& f) override;

protected:
    void SlideIn();
    void SlideAside();
    void ShowReached(bool reached);
    void ShowReward(const Data::Reward& reward);  // nothing for an empty one

private:
    void ShowMark(bool isOpen);
};

}  // namespace Kazven::UI
