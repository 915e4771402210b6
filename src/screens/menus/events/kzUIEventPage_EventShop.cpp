#include "screens/menus/events/kzUIEventPage_EventShop.h"

#include "foundation/KZLocalization.h"
#include "progress/events/EventCare.h"
#include "ui/Parts.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIEventPage_EventShop);
ENGINE_COMPONENT(kzUIEventPage_EventShop_Grid);

using Data::kzEventShopInfo;
using Data::kzIngameEvent_Shop;

namespace {

std::string CountText(const kzEventShopInfo& info, int bought) {
    if (!info.isLimit)
        return KZLocalization::GetConstString("AVAILABLE_BUY_CNT") + ": " +
               KZLocalization::GetConstString("Infinity");
    const char* text = nullptr;
    switch (info.resetTerm) {
        case ETermType::Daily: text = "BUY_COUNT_DAILY"; break;
        case ETermType::Weekly: text = "BUY_COUNT_WEEKLY"; break;
        case ETermType::Monthly: text = "BUY_COUNT_MONTHLY"; break;
        case ETermType::Once: text = "BUY_COUNT_ONCE"; break;
        default: return "";
    }
    return KZLocalization::ConstFormat(text, engine::Format("{0}/{1}", info.limit - bought, info.limit));
}

}  // namespace

void kzUIEventPage_EventShop::Describe(engine::Fields& f) { f("refGridView", refGridView); }

void kzUIEventPage_EventShop::Refresh() {
    const auto* shop = As<kzIngameEvent_Shop>();
    if (!shop || !refGridView) return;
    refGridView->Show(static_cast<int>(shop->shopList().size()), [this](engine::SceneObject& row, int index) {
        auto* cell = row.GetComponent<kzUIEventPage_EventShop_Grid>();
        const auto* shown = As<kzIngameEvent_Shop>();
        if (!cell || !shown) return;
        const kzEventShopInfo& info = shown->shopList()[static_cast<size_t>(index)];
        cell->BuyCB = [this, &info] { Buy(info); };
        cell->SetData(info, *shown);
    });
}

void kzUIEventPage_EventShop::Buy(const kzEventShopInfo& product) {
    if (auto* shop = As<kzIngameEvent_Shop>()) ShowGain(EventCare::Buy(*shop, product));
}

void kzUIEventPage_EventShop_Grid::Describe(engine::Fields& f) {
    f("tmpName", tmpName)("tmpBuyCount", tmpBuyCount)("refItem", refItem)("btnBuy", btnBuy);
    f.Operation("OnClickBuy", &kzUIEventPage_EventShop_Grid::OnClickBuy);
}
void kzUIEventPage_EventShop_Grid::SetData(const kzEventShopInfo& info, const kzIngameEvent_Shop& shop) {
    Write(tmpName, info.name());
    Write(tmpBuyCount, CountText(info, shop.GetBuyCount(info)));
    if (refItem) refItem->SetItem(info.reward);
    if (btnBuy) btnBuy->SetCost(info.cost.id, info.cost.count, true);
    if (btnBuy && shop.IsMaxBuy(info)) btnBuy->SetMax(KZLocalization::Get("Event/SoldOut"));
}
void kzUIEventPage_EventShop_Grid::OnClickBuy() { BuyCB(); }

}  // namespace Kazven::UI
