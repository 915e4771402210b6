#pragma once

#include <functional>
#include <vector>

#include "data/framework/Reward.h"
#include "ui/KazvenUI.h"

namespace engine {
class Animator;
class SkeletonGraphic;
}  // namespace engine

namespace Kazven::UI {

class PayableButton;
class UIItemCommon_Vfx;

// One thing that came out of the cauldron; the light behind it tells its rank.
class kzUILabAlchemyResultItem final : public engine::Component {
public:
    engine::Ref<engine::Animator> Anim;  // its state "Appear" ends with AnimEndEvent
    engine::Ref<UIItemCommon_Vfx> RefItem;
    engine::Ref<engine::SkeletonGraphic> RefSkeleton;

    void SetItem(const Data::Reward& data, bool animate);
    void AnimEndEvent();
    void Describe(engine::Fields& f) override;
};

// What alchemy has brought, dealt out one after the other. It can be done again from here.
class kzUILabAlchemyResultPopup final : public KazvenUI {
public:
    engine::Ref<engine::SceneObject> ObjBigLayout, ObjBtns, BtnSkip;
    std::vector<engine::Ref<kzUILabAlchemyResultItem>> RefBigItems;  // as many as can be shown
    engine::Ref<PayableButton> RefBtnReSummon_1, RefBtnReSummon_10, RefBtnReSummon_30;

    void ShowResult(std::vector<Data::Reward> rewards);
    void OnClickSkip();
    void OnClickAlchemy(int cnt);
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> ShowBig();
    void SkipBig();
    void ShowCell(size_t i);
    void Finish();

    std::vector<Data::Reward> rewardList;
    size_t bigIdx = 0;  // cells dealt
};

}  // namespace Kazven::UI
