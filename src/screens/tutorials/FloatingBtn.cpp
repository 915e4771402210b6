#include "screens/tutorials/FloatingBtn.h"

#include "data/framework/Reward.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

void FloatingBtn::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("TMPTutorialTitle", TMPTutorialTitle)("rewardItem", rewardItem)("ObjHighlight", ObjHighlight)(
        "ObjBtnShow", ObjBtnShow)("ObjBtnHide", ObjBtnHide)("RefSlider", RefSlider);
}

void FloatingBtn::SlideIn() {
    if (RefSlider) RefSlider->SlideToOrg(true, [this] { OnReadyToUse(); });
}
void FloatingBtn::SlideAside() {
    if (RefSlider) RefSlider->SlideToTarget(true, [this] { OnDismiss(); });
}

void FloatingBtn::ShowMark(bool isOpen) {
    if (ObjBtnShow) ObjBtnShow->SetActive(!isOpen);
    if (ObjBtnHide) ObjBtnHide->SetActive(isOpen);
}
void FloatingBtn::ShowReached(bool reached) {
    if (reached && ObjHighlight && !ObjHighlight->ActiveSelf())
        engine::Tween::ScaleTo(Owner(), {1.06f, 1.06f}, 0.1f)
            .Then(engine::Tween::ScaleTo(Owner(), {1, 1}, 0.15f));
    if (ObjHighlight) ObjHighlight->SetActive(reached);
    if (auto* look = GetComponent<engine::Animator>()) look->SetBool("Reached", reached);
}
void FloatingBtn::ShowReward(const Data::Reward& reward) {
    if (!rewardItem) return;
    rewardItem->Owner().SetActive(reward.id != 0);
    if (reward.id != 0) rewardItem->SetItem(reward);
}

}  // namespace Kazven::UI
