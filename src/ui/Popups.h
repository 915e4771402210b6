#pragma once

#include <functional>
#include <string>
#include <vector>

#include "data/framework/Reward.h"
#include "engine/input/InputGates.h"
#include "engine/routines/Callback.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/UIWithAction.h"

namespace Kazven::UI {

class ButtonColor;
class CurrencyCost;

// A text with one or two answers. The popup is closed before an answer runs; its close callback follows. Its
// buttons work even while closing is blocked.
class PopupMessage : public KazvenUI {
public:
    using Answer = engine::Callback<void()>;

    engine::Ref<engine::Text> TMPTitle, TMPDesc;
    engine::Ref<engine::SceneObject> BtnCancel;
    engine::GateGuard Blocks;  // held while it is open

    // Without `cancel` there is one button.
    void SetPopup(const std::string& message, Answer ok, Answer cancel);
    void SetPopup(const std::string& title, const std::string& message, Answer ok, Answer cancel);
    // The cancel button stays: `closeAction` runs in whatever way the popup closes.
    void SetPopupCloseAction(const std::string& message, Answer ok, Answer closeAction);
    void HandleBtnOk() { CloseWith(mOkAction); }
    void HandleBtnCancel() { CloseWith(mCancelAction); }
    void Describe(engine::Fields& f) override;

private:
    void CloseWith(Answer& answer);
    Answer mOkAction, mCancelAction;
};

// Asks before something is paid.
class PopupMessageBuy final : public PopupMessage {
public:
    engine::Ref<engine::Text> TMPSubTitle;
    engine::Ref<CurrencyCost> RefCost;
    engine::Ref<ButtonColor> LookOk;

    void SetBuyItemInfo(const std::string& strSubTitle, int itemid, double costcount);
    void Describe(engine::Fields& f) override;
};

// A message about items.
class PopupMessageWithItem final : public PopupMessage {
public:
    engine::Ref<engine::SceneObject> ObjItem, ItemsTransform;  // the cell to copy, where the cells lie

    void AddItem(const Data::Reward& itemInfo);
    void Describe(engine::Fields& f) override;
};

// Asks before something is given back for a price; shows what returns.
class UIResetPopup final : public UIWithAction {
public:
    struct Cost {
        engine::Ref<engine::Image> Icon;
        engine::Ref<engine::Text> Count;
        void Set(int itemId, double count) const;
        void Describe(engine::Fields& f) { f("Icon", Icon)("Count", Count); }
    };
    engine::Ref<engine::Text> TMPTitle, TMPSubTitle, TMPDesc;
    std::vector<Cost> Costs;  // four; the template fills the first two
    Cost NeedCost;

    void SetPopup(const std::string& title, const std::string& subTitle, const std::string& message,
                  int costId_3, double cost_3, int costId_4, double cost_4, int needCostId, int needCost,
                  std::function<void()> func);
    void BtnConfirm();
    void Describe(engine::Fields& f) override;

private:
    engine::Callback<void()> mFunc;
};

}  // namespace Kazven::UI
