#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/data/OrderedMap.h"
#include "screens/menus/Locker.h"
#include "ui/KazvenUI.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::Data {
class ShopLimitProduct;
}

namespace Kazven::UI {

class kzUIShopLimitProductPage;

// The tab of an offer, with the time it has left.
class kzUIShopLimitProduct_TabItem final : public BtnTab_2 {
public:
    engine::Ref<engine::Text> tmpTime;

    void SetOffer(const Data::ShopLimitProduct& offer);
    int OfferId() const { return id_; }
    void RefreshTime();
    void Describe(engine::Fields& f) override;

private:
    int id_ = 0;
    int64_t _endTick = 0;
};

// Offers that end soon: a tab for each, the first to end on top, and its page. Without any it closes.
class kzUIShopLimitProduct final : public KazvenUI {
public:
    engine::Ref<UITab_2> RefTab;
    engine::Ref<engine::SceneObject> UITabButtonPrefab, TransformTabBtn;  // a tab, and where tabs stand
    engine::Ref<engine::SceneObject> tfContents;                          // where pages lie

    // Lists what is on offer now, and chooses that one or the first to end.
    void Initialize(const Data::ShopLimitProduct* initSelect = nullptr);
    void OnClickTab(int id);

    void OnGotoContents(EContents) override { Initialize(); }
    void OnStart() override { StartRoutine(C_Refresh()); }
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> C_Refresh();
    engine::Task<> ShowPage(int id);

    std::vector<std::shared_ptr<Data::ShopLimitProduct>> offers_;  // those listed
    std::vector<engine::Ref<kzUIShopLimitProduct_TabItem>> _tabList;
    engine::OrderedMap<std::string, engine::Ref<kzUIShopLimitProductPage>> _pageDic;  // by address
    engine::Ref<kzUIShopLimitProductPage> _curPage;
    int chosen_ = 0;  // the offer of the tab that was touched last
};

// The way to the offers over the battlefield, with the time that the first one has left.
class kzUIShopLimitProductIcon final : public Locker {
public:
    engine::Ref<engine::Image> imgIcon;
    engine::Ref<engine::Text> tmpTime;
    engine::Ref<engine::SceneObject> objTodayEnd;  // one day or less is left

    bool isActive() const { return Owner().ActiveSelf(); }
    void SetActive(bool isShown) { Owner().SetActive(isShown); }
    void RefreshTime();
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
