#pragma once

#include <functional>
#include <vector>

#include "data/framework/Reward.h"
#include "engine/routines/Callback.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIWithAction.h"

namespace Kazven::Data {
struct ItemInfo;
struct ItemRankBoxInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

class UIItemCommon;

// What an item is, how many the player has and where it comes from. Boxes can be opened here.
class PopupItemInfo final : public UIWithAction {
public:
    engine::Ref<engine::Text> TextName, TextDesc, TextGet;
    engine::Ref<UIItemCommon> RefItem;
    engine::Ref<engine::SceneObject> BtnChange;
    engine::Callback<void()> OPEN_BOX_CB;  // a box has been opened, here or in the popup that follows

    void SetPopup(const Data::ItemInfo& info, std::function<void()> openBoxCB);
    void OnClickChange();
    void Describe(engine::Fields& f) override;

private:
    void OpenOne();

    const Data::ItemInfo* mItemInfo = nullptr;
};

// Lets the player choose the pet that comes out of a box; "UIPetSelectPopup" carries it.
class PetChoicePopup : public KazvenUI {
public:
    virtual void Initialize(const Data::ItemRankBoxInfo& info) = 0;
};

// Opens as many boxes of a kind as the player wants; all of them to begin with.
class PopupUseItemBox final : public UIWithAction {
public:
    engine::Ref<engine::Text> TextName, TextCount;
    engine::Ref<UIItemCommon> RefItem;
    engine::Ref<engine::Slider> SliderCount;

    void SetPopup(const Data::ItemInfo& info);
    void OnSliderValueChange(double value);
    void OnClickUse();
    void OnClickMinus() { Choose(CurrentCnt - 1); }
    void OnClickMin() { Choose(1); }
    void OnClickPlus() { Choose(CurrentCnt + 1); }
    void OnClickMax() { Choose(MaxCount); }
    void Describe(engine::Fields& f) override;

private:
    void Choose(int count);
    void ShowCount();

    const Data::ItemInfo* mItemInfo = nullptr;
    int MaxCount = 0, CurrentCnt = 0;
};

// What was bought, and how many.
class PopupShop_NormalReward final : public UIWithAction {
public:
    engine::Ref<engine::Text> TMPItemName, TMPBuyCount;
    engine::Ref<UIItemCommon> RefItem;

    void ShowPopup(const std::vector<Data::Reward>& rewards, int boughtCount);
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
