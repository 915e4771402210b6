#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "data/framework/Reward.h"
#include "engine/routines/Callback.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/UIWithAction.h"

namespace Kazven::Data {
struct ItemInfo;
struct ItemShopProductInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

class PayableButton;
class UIItemCommon;

// The last step before a purchase: what the product is, what it costs, how many are left.
class PopupShop : public UIWithAction {
public:
    engine::Ref<engine::Text> TMPName, TMPBuyCount;
    engine::Ref<engine::SceneObject> ObjBuyCount;  // hidden for a product without a limit
    engine::Ref<PayableButton> RefBuyBtn;
    // After the purchase, and also when it is refused. The popup is gone by then.
    engine::Callback<void()> PurchaseCB;

    virtual void ShowPopup(const Data::ItemShopProductInfo& product);
    void RefreshBtn();
    void OnClickBuy();
    void Describe(engine::Fields& f) override;

protected:
    const Data::ItemShopProductInfo* mProductInfo = nullptr;
    int CurrentCnt = 0;  // how many the player has chosen; 0 when there is nothing to choose
    // Of a locked product: what opens it. The button tells that in place of selling.
    std::optional<std::string> mConditionDesc;
};

// Sells as many as the player wants.
class PopupShop_Normal : public PopupShop {
public:
    engine::Ref<engine::Text> TMPCount;
    engine::Ref<UIItemCommon> RefItem;
    engine::Ref<engine::Slider> SliderCount;

    void ShowPopup(const Data::ItemShopProductInfo& product) override;
    void OnSliderValueChange(double value);
    void OnClickMinus() { Choose(CurrentCnt - 1); }
    void OnClickMin() { Choose(1); }
    void OnClickPlus() { Choose(CurrentCnt + 1); }
    void OnClickMax() { Choose(MaxCount); }
    void Describe(engine::Fields& f) override;

private:
    void Choose(int count);

    int MaxCount = 1;
};

// Something that a package holds. A touch tells what it is.
class PopupShop_Promotion_RewardItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgIcon;
    engine::Ref<engine::Text> TMPName, TMPCount;

    void SetItem(const Data::Reward& reward);
    void SetActive(bool isShown) { Owner().SetActive(isShown); }
    void OnClickItem();
    void Describe(engine::Fields& f) override;

private:
    const Data::ItemInfo* mItemInfo = nullptr;
};

// Sells a package.
class PopupShop_Promotion : public PopupShop {
public:
    engine::Ref<engine::Image> ImgProduct;
    std::vector<engine::Ref<PopupShop_Promotion_RewardItem>> RefRewardItems;

    void ShowPopup(const Data::ItemShopProductInfo& product) override;
    void Describe(engine::Fields& f) override;
};

// Either popup for a product that is still locked.
class PopupShop_NormalInfo final : public PopupShop_Normal {
public:
    using PopupShop_Normal::ShowPopup;
    void ShowPopup(const Data::ItemShopProductInfo& product, const std::string& desc) {
        mConditionDesc = desc;
        PopupShop_Normal::ShowPopup(product);
    }
};
class PopupShop_PromotionInfo final : public PopupShop_Promotion {
public:
    using PopupShop_Promotion::ShowPopup;
    void ShowPopup(const Data::ItemShopProductInfo& product, const std::string& desc) {
        mConditionDesc = desc;
        PopupShop_Promotion::ShowPopup(product);
    }
};

// Opens the popup that sells a product of its kind; `purchased` as in PurchaseCB.
void OpenShopPromotionPopup(const Data::ItemShopProductInfo& product, std::function<void()> purchased);
void OpenShopNormalPopup(const Data::ItemShopProductInfo& product, std::function<void()> purchased);
// While it is locked.
void OpenShopPromotionInfoPopup(const Data::ItemShopProductInfo& product, const std::string& desc);
void OpenShopNormalInfoPopup(const Data::ItemShopProductInfo& product, const std::string& desc);

}  // namespace Kazven::UI
