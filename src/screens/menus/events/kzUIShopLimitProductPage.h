#pragma once

#include <memory>
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/widgets/CellRow.h"

namespace Kazven::Data {
struct ItemShopProductInfo;
class ShopLimitProduct;
struct ShopLimitProductInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

class PayableButton;
class SkeletonForUI;

// A thing that an offer brings.
class kzUIShopLimitProductPage_Reward final : public engine::Component {
public:
    engine::Ref<UIItemCommon> refItem;
    engine::Ref<engine::Text> tmpName, tmpCount;

    void SetData(const Data::Reward& reward);
    void Describe(engine::Fields& f) override;
};

// What an offer sells: the component on the root of a page's template. Its look comes from the offer's row,
// through the modules beside it. Offers whose rows name the same template share one page.
class kzUIShopLimitProductPage final : public engine::Component {
public:
    std::string atlasDeco;  // of the pictures that rows name
    engine::Ref<engine::Text> tmpName, tmpEffect, tmpTime, tmpBuyCount;
    engine::Ref<engine::SceneObject> objBuyCount;  // hidden for what is bought once
    engine::Ref<PayableButton> btnBuy;
    engine::Ref<engine::SceneObject> objRewardListItem, refRewardList;  // a cell, and where cells lie

    void SetInfo(std::shared_ptr<Data::ShopLimitProduct> offer);
    // Changes nothing without a name.
    void SetDeco(const std::string& name, const engine::Ref<engine::Image>& image) const;
    void OnClickPurchase();
    void PurchaseComplete();
    void Describe(engine::Fields& f) override;

private:
    void ShowPurchase();
    engine::Task<> C_RefreshRemainTime();

    std::shared_ptr<Data::ShopLimitProduct> _info;
    const Data::ItemShopProductInfo* _productInfo = nullptr;
    CellRow<kzUIShopLimitProductPage_Reward> rewards_;
    engine::Routine _c_refreshRemainTime;
};

// A part of the page's look; on the page's own object.
class kzUIShopLimitProductPage_Module : public engine::Component {
public:
    virtual void SetData(const Data::ShopLimitProductInfo& offer, const kzUIShopLimitProductPage& page) = 0;
};

class kzUIShopLimitProductPage_BackChange final : public kzUIShopLimitProductPage_Module {
public:
    engine::Ref<engine::Image> img;
    void SetData(const Data::ShopLimitProductInfo& offer, const kzUIShopLimitProductPage& page) override;
    void Describe(engine::Fields& f) override { f("img", img); }
};
class kzUIShopLimitProductPage_MainIconChange final : public kzUIShopLimitProductPage_Module {
public:
    engine::Ref<engine::Image> img;
    void SetData(const Data::ShopLimitProductInfo& offer, const kzUIShopLimitProductPage& page) override;
    void Describe(engine::Fields& f) override { f("img", img); }
};
class kzUIShopLimitProductPage_SubChange final : public kzUIShopLimitProductPage_Module {
public:
    engine::Ref<engine::Image> imgDeco_1, imgDeco_2;
    void SetData(const Data::ShopLimitProductInfo& offer, const kzUIShopLimitProductPage& page) override;
    void Describe(engine::Fields& f) override { f("imgDeco_1", imgDeco_1)("imgDeco_2", imgDeco_2); }
};
class kzUIShopLimitProductPage_ColorChange final : public kzUIShopLimitProductPage_Module {
public:
    engine::Ref<engine::Image> img;
    void SetData(const Data::ShopLimitProductInfo& offer, const kzUIShopLimitProductPage& page) override;
    void Describe(engine::Fields& f) override { f("img", img); }
};
// The pet that an offer is about.
class kzUIShopLimitProductPage_SkeletonChange final : public kzUIShopLimitProductPage_Module {
public:
    engine::Ref<SkeletonForUI> skeleton;
    void SetData(const Data::ShopLimitProductInfo& offer, const kzUIShopLimitProductPage& page) override;
    void Describe(engine::Fields& f) override;
};
// A text as the row has it, such as "x3".
class kzUIShopLimitProductPage_SubString final : public kzUIShopLimitProductPage_Module {
public:
    engine::Ref<engine::Text> tmp;
    void SetData(const Data::ShopLimitProductInfo& offer, const kzUIShopLimitProductPage& page) override;
    void Describe(engine::Fields& f) override { f("tmp", tmp); }
};
class kzUIShopLimitProductPage_SubStringLoc final : public kzUIShopLimitProductPage_Module {
public:
    engine::Ref<engine::Text> tmp;
    void SetData(const Data::ShopLimitProductInfo& offer, const kzUIShopLimitProductPage& page) override;
    void Describe(engine::Fields& f) override { f("tmp", tmp); }
};

}  // namespace Kazven::UI
