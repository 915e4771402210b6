#pragma once

#include <vector>

#include "data/framework/Reward.h"
#include "ui/KazvenUI.h"
#include "ui/widgets/CellRow.h"

namespace engine {
class Animator;
class SkeletonGraphic;
}  // namespace engine

namespace Kazven::UI {

class PayableButton;
class UIItemCommon_Vfx;

// A thing that has come; the light behind it tells its rank.
class UIDealtCell final : public engine::Component {
public:
    engine::Ref<engine::Animator> Anim;  // hides it at first; its state "Appear" ends with AnimEndEvent
    engine::Ref<UIItemCommon_Vfx> RefItem;
    engine::Ref<engine::SkeletonGraphic> RefSkeleton;

    void SetItem(const Data::Reward& data);  // and lets it appear
    void AnimEndEvent();
    void OnDisable() override;
    void Describe(engine::Fields& f) override;
};

// What has come is dealt out, one cell after the other. It can be done again from here: once, ten or thirty times.
class UIDealtResult : public KazvenUI {
public:
    engine::Ref<engine::SceneObject> ObjCell;  // a UIDealtCell
    engine::Ref<engine::SceneObject> Large, Small;
    int LargeCells = 10;  // more than that are dealt as small ones
    engine::Ref<engine::SceneObject> ObjBtns, BtnSkip;
    engine::Ref<PayableButton> RefBtnReSummon_1, RefBtnReSummon_10, RefBtnReSummon_30;

    void OnClickSkip();
    void Describe(engine::Fields& f) override;

protected:
    void Deal(std::vector<Data::Reward> goods);

private:
    bool IsMany() const { return std::ssize(goods_) > LargeCells; }
    UIDealtCell* CellOf(size_t i);
    engine::Task<> DealOut();
    void DealNext();
    void Finish();

    std::vector<Data::Reward> goods_;
    size_t dealt_ = 0;
    CellRow<UIDealtCell> large_, small_;
};

}  // namespace Kazven::UI
