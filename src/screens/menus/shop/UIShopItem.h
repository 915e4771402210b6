#pragma once

#include "engine/data/DateTime.h"
#include "engine/routines/Callback.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/widgets/CellRow.h"

namespace Kazven::Data {
struct ItemShopProductInfo;
}

namespace Kazven::UI {

class PayableButton;

// A product of the shop: what it is, what it costs, how many are left, or what opens it.
class UIShopItem_Base : public engine::Component {
public:
    engine::Ref<engine::Text> TMPProductName, TMPDesc, TMPBuyCount, TMPConditionLock;
    engine::Ref<engine::Text> TMPAmount;     // how many of its first thing it brings
    engine::Ref<engine::Text> TMPBonusRate;  // what it brings above the usual, hidden with `FrameBonusRate`
    engine::Ref<engine::SceneObject> FrameBuyCount, FrameBonusRate;
    engine::Ref<engine::SceneObject> BlackPanel;          // over a product that was bought often enough
    engine::Ref<engine::SceneObject> ConditionLockPanel;  // over a locked one
    engine::Ref<engine::Image> IconProduct;
    engine::Ref<PayableButton> BtnPayable;
    // Of the screen, which may be gone or show other products when it runs: after a purchase.
    engine::Callback<void()> BuyRefresh;

    virtual void SetInfo(const Data::ItemShopProductInfo& product);
    void HandleBtnBuy();
    void Describe(engine::Fields& f) override;

private:
    const Data::ItemShopProductInfo* mProductInfo = nullptr;
};

class UIShopItem_GridNormal final : public UIShopItem_Base {};
class UIShopItem_GridEvent final : public UIShopItem_Base {};

// A package over the whole width of the list, with what it holds.
class UIShopItem_Promotion final : public UIShopItem_Base {
public:
    engine::Ref<engine::Text> TMPRemainTime;
    engine::Ref<engine::SceneObject> ObjRemainTime;  // hidden for a product that is always on sale
    engine::Ref<engine::SceneObject> ObjNew, ObjRecomend, ObjEvent, ObjOnePlus;
    engine::Ref<engine::SceneObject> ObjReward, TransformRewards;  // a cell, and where cells lie

    void SetInfo(const Data::ItemShopProductInfo& product) override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> ShowRemainTime(engine::DateTime end);

    engine::Routine remainTime_;
    RewardRow rewards_;
};

}  // namespace Kazven::UI
