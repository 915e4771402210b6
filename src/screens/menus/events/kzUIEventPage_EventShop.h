#pragma once

#include "engine/routines/Callback.h"
#include "engine/ui/RecyclingList.h"
#include "progress/events/EventKinds.h"
#include "screens/menus/events/kzUIEventPage.h"

namespace Kazven::UI {

class PayableButton;
class UIItemCommon;

class kzUIEventPage_EventShop final : public kzUIEventPage {
public:
    engine::Ref<engine::RecyclingList> refGridView;

    void OnShow() override { Refresh(); }
    void Refresh() override;
    void Buy(const Data::kzEventShopInfo& product);
    void Describe(engine::Fields& f) override;
};

// What an event's shop sells, with its price and how many are left.
class kzUIEventPage_EventShop_Grid final : public engine::Component {
public:
    engine::Ref<engine::Text> tmpName, tmpBuyCount;
    engine::Ref<UIItemCommon> refItem;
    engine::Ref<PayableButton> btnBuy;
    engine::Callback<void()> BuyCB;

    void SetData(const Data::kzEventShopInfo& info, const Data::kzIngameEvent_Shop& shop);
    void OnClickBuy();
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
