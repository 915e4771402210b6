#pragma once

#include <vector>

#include "data/framework/Reward.h"
#include "engine/routines/Callback.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace engine {
class Animator;
}

namespace Kazven::Data {
struct ItemInfo;
}

namespace Kazven::UI {

class PayableButton;

// The cauldron that turns obsidian into other things: once, ten times or thirty times.
class UILabAlchemy final : public engine::Component {
public:
    engine::Ref<PayableButton> BtnAlchemy_1, BtnAlchemy_10, BtnAlchemy_30;
    engine::Ref<engine::Animator> Cauldron;  // its state "Brew" swallows the obsidian
    engine::Callback<void()> REFRESHNOTI_CB;

    void Initialize() { Refresh(); }
    void ShowAlchemy() { Refresh(); }
    void OnClickAlchemy(int cnt);
    void OnClickRatePopup();

    // The price of so many runs, and whether the player has it.
    static void SetBtn(const engine::Ref<PayableButton>& btn, int cnt);

    void Describe(engine::Fields& f) override;

private:
    void Refresh();
    engine::Task<> ShowResult(std::vector<Data::Reward> rewards);
};

// What may come out, and how likely.
class UILabAlchemy_RateItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgIcon;
    engine::Ref<engine::Text> TextItemName, TextRate;

    void SetActive(bool b) { Owner().SetActive(b); }
    void SetItem(const Data::Reward& reward, double rate);  // a share of 1
    void OnClickItem();
    void Describe(engine::Fields& f) override;

private:
    const Data::ItemInfo* mItemInfo = nullptr;
};

class UILabAlchemyRatePopup final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> TfRateContents, ObjRateItem;

    void Start() override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
