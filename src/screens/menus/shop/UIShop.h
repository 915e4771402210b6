#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "foundation/enums/EProductType.h"
#include "ui/UIWithAction.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::Data {
struct ItemShopProductInfo;
struct ShopListTemplate;
}  // namespace Kazven::Data

namespace Kazven::UI {

class UIShopItem_Base;
class UIShopItem_Promotion;
class UITab_2;

// The shop: its tabs, and the products of one of them as packages, in a grid, or in the grid of an event.
class UIShop final : public UIWithAction {
public:
    engine::Ref<engine::RecyclingList> RefPromotionListView, RefGridNormalView, RefGridEventView;
    engine::Ref<engine::SceneObject> ObjGroupPromotion, ObjGroupGridNormal, ObjGroupGridEvent;  // around them
    engine::Ref<UITab_2> RefTab;
    engine::Ref<engine::SceneObject> UITabButtonPrefab, TransformTabBtn;  // a tab, and where tabs stand

    // The recommended package, above the grids; while it shows, they lie that much lower.
    engine::Ref<UIShopItem_Promotion> RefRecommended;
    float RoomForRecommended = 0;

    // The tab that is chosen first, if any: set right after the shop was opened.
    EProductType Force_Select = EProductType::None;
    std::string EventId;

    void OnStart() override;
    void OnClickTab(const Data::ShopListTemplate& tab);
    void RefreshProducts();
    void RefreshRedPoint();
    void Describe(engine::Fields& f) override;

private:
    void _InitPage();
    void SortShopProductList();
    void ShowRecommended();
    const Data::ItemShopProductInfo* Recommended() const;
    // A purchase refreshes all that shows.
    void Fill(UIShopItem_Base& cell, const Data::ItemShopProductInfo& product);
    const engine::Ref<engine::SceneObject>& Group(const Data::ShopListTemplate& tab) const;
    const engine::Ref<engine::RecyclingList>& View(const Data::ShopListTemplate& tab) const;

    const Data::ShopListTemplate* tab_ = nullptr;  // the chosen one
    int freeeventIndex = -1;                       // the tab of what a video pays for
    std::vector<const Data::ItemShopProductInfo*> mlistShopProduct;
};

}  // namespace Kazven::UI
