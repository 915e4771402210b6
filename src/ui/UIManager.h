#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "data/framework/ResHelper.h"
#include "data/framework/Reward.h"
#include "engine/routines/Callback.h"
#include "foundation/Singleton.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/EItemRank.h"
#include "foundation/enums/ERace.h"
#include "foundation/enums/ERank.h"
#include "ui/KazvenUI.h"

namespace Kazven::Data {
struct ItemInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

class PopupItemInfo;
class PopupMessage;
class PopupMessageBuy;
class PopupMessageWithItem;
class PopupUseItemBox;
class UIAcquisition;
class UIAcquisition_Effect;
class UIMenu;
class UIResetPopup;

// What lies over what: the SortingOrder of the canvases that are made here. Others name theirs in their
// templates: battle screen 0, goal buttons 2, flying currency 5, menu bar 35, sleep screen 36, title 38,
// tours 90, fader 1000. Screens lie on 10 to 40, by their type.
enum class ELayer { Screens = 10, BetweenScreenTypes = 10, Toasts = 100, Tooltip = 110, Loading = 120 };

// Opens and closes screens, and shows messages.
//
// To keep the player from touching, closing or going back, hold an engine::GateGuard (InputGates.h) for as
// long as that lasts.
class UIManager : public Singleton<UIManager> {
public:
    using Callback = std::function<void()>;

    // --- screens

    // A copy of the template of that address, on the layer of its type. The screen is not started yet: fill it
    // now. Nothing while the network is marked lost, or when it lies on the stack already: test the answer.
    static KazvenUI* Open(const std::string& address, EUIOpenType type, bool useStack = true);
    template <class T>
    static T* Open(const std::string& address, EUIOpenType type, bool useStack = true) {
        return dynamic_cast<T*>(Open(address, type, useStack));
    }
    // The top one, or all of them; nothing while closing is blocked.
    static void Close();
    static void CloseAll();
    // The top one even then: for the buttons of a message.
    static void CloseAnyway();
    // The back key runs `callback` in place of closing a screen.
    static engine::SceneObject& Register(Callback callback);
    // Closes the top screen without a look at the top bar.
    static void CloseOpenNoti();

    static bool ExistStackUI() { return Instance()->Stack.Count() > 0; }
    // Something lies over the battlefield: a screen of the stack, or the outcome of a fight or a message, which
    // lie beside it.
    static bool IsCovered();
    // Nothing hides it yet: an outcome shows only when the last one has fallen.
    static bool IsFieldInSight();
    // What lies on top is a popup, such a message or such an outcome.
    static bool IsPopupOnTop();
    // One of those messages is open: connection, account or saves need the player now.
    static bool ExistUrgentMessage();
    static bool IsExistUI(std::string_view name) { return Instance()->Stack.Exist(name); }
    static engine::SceneObject* GetUI(std::string_view name) { return Instance()->Stack.GetUI(name); }
    UIStack Stack;

    // Camera, sound, flying currency and top bar as the open screens and the sleep screen want them.
    static void FollowStack();

    // The canvas of that order, made when it is first needed.
    static engine::SceneObject& Layer(ELayer order);

    // Icons that fly to a counter; hidden while a screen is open.
    static void SetActiveCanvasCurrency(bool b);
    // What the top bar shows besides gold and diamonds.
    static void ShowCurrencies(const std::vector<int>& ids);
    engine::Ref<UIMenu> RefUIMenu;  // that bar, once it stands

    // --- toasts. One that follows another within half a second is dropped; those that overlap never are

    static void ShowToast(const std::string& message);
    static void ShowOverlapToast(const std::string& message);
    static void ShowToastNoAlphaBackGround(const std::string& message);  // the text alone, further up
    static void ShowOverlapToastNoAlpha(const std::string& message);
    static void ShowToastCenter(const std::string& title, const std::string& message);
    static void ShowOverlapToastCenter(const std::string& title, const std::string& message);
    static void ShowToastNotEnoughItem(int itemId);  // "Not enough <name of the item>"

    // --- messages. Each gives its popup, or nothing when it could not open

    // Without `cancel` there is one button.
    static PopupMessage* ShowPopupMessage(const std::string& message, Callback ok = {}, Callback cancel = {});
    // `closeAction` runs in whatever way the popup closes, after `ok`.
    static PopupMessage* ShowPopupMessageCloseAction(const std::string& message, Callback ok,
                                                     Callback closeAction);
    static PopupMessage* ShowPopupTitleMessage(const std::string& title, const std::string& message,
                                               Callback ok, Callback cancel = {});
    static PopupMessageWithItem* ShowPopupMessageWithItem(const std::string& message, Callback ok,
                                                          Callback cancel = {});
    // With what it costs; the caller takes the payment.
    static PopupMessageBuy* ShowPopupMessageBuy(const std::string& title, const std::string& message,
                                                const std::string& subTitle, int itemid, double itemcost,
                                                Callback ok, Callback cancel);
    static UIResetPopup* OpenUIResetPopup(const std::string& title, const std::string& subTitle,
                                          const std::string& message, int costId_3, double cost_3,
                                          int costId_4, double cost_4, int needCostId, int needCost,
                                          Callback func, Callback closeCB);

    // What cannot be left out has failed: again, or quit.
    static void ShowRetry(const std::string& text, Callback retry);

    // --- items and rewards; each gives its popup, too

    // What it is and where it comes from. A box can be opened there; `openBoxCB` runs when it was.
    static PopupItemInfo* ShowPopupItemInfo(const Data::ItemInfo& info, Callback openBoxCB = {},
                                            Callback closeCB = {});
    static PopupUseItemBox* ShowPopupUseItemBox(const Data::ItemInfo& info, Callback closeCB = {});
    // Shows what has been granted already, as rewards or as what used items have brought.
    static UIAcquisition* OpenUIAcquision(const std::vector<Data::Reward>& rewardArray, Callback closeCb = {},
                                          bool bUseItem = false);
    static UIAcquisition* OpenUIAcquision(const std::vector<Data::dReward>& rewardArray, EUIOpenType openType,
                                          Callback closeCb, bool bUseItem);
    static UIAcquisition* OpenUIRewardInfo(const std::vector<Data::Reward>& rewardArray,
                                           const std::string& title, Callback closeCB = {});
    static UIAcquisition_Effect* OpenUIAcquisionEffect(const std::vector<Data::Reward>& rewardArray,
                                                       Callback closeCb);

    // After a purchase of several.
    static KazvenUI* OpenShopNormalRewardPopup(const std::vector<Data::Reward>& rewards, int boughtCount);
    static KazvenUI* OpenCouponUI(Callback closeCB);

    // --- pictures: of the atlases that the start loads once. Nothing when an atlas does not hold the name, or
    // is not loaded

    static engine::Task<> LoadSpriteAtlas();
    Data::SpriteAtlas Atlas_Item, Atlas_Shop, Atlas_Character, Atlas_Skill, Atlas_Launcher,
        Atlas_PortraitFrame;

    static engine::Sprite GetItemSprite(const std::string& iconName);
    static engine::Sprite GetItemSprite(int itemId);
    static engine::Sprite GetItemSprite(const Data::ItemInfo& info);
    static engine::Sprite GetSoulStoneSprite(const std::string& code);  // of a pet
    static engine::Sprite GetPortraitSprite(int id);
    static engine::Sprite GetPortraitSprite(const std::string& name);
    static engine::Sprite GetPortraitFrameSprite(int id);  // the plain one where no frame is worn
    static engine::Sprite GetPortraitFrameSprite(const std::string& icon_name);
    static engine::Sprite GetPetIconSprite(const std::string& code);
    static engine::Sprite GetWitchIconSprite(const std::string& code);
    static engine::Sprite GetSkillSprite(int skillIdx);
    static engine::Sprite GetSkillSprite(const std::string& name);
    static engine::Sprite GetCharFrameRank(ERank rank);
    static engine::Sprite GetItemFrameRank(ERank rank);
    static engine::Sprite GetItemFrameRank(EItemRank rank);
    static engine::Sprite GetEquipmentGradeStar(int rank);
    static engine::Sprite GetAttrIcon(EAttr attr);
    static engine::Sprite GetRaceIcon(ERace race);
    static engine::Sprite GetPetLauncherIcon(int id);
    static engine::Sprite GetPetLauncherIcon(const std::string& iconStr);
    static engine::Sprite GetPetLauncherFiringTypeIcon(const std::string& strType);
    static engine::Sprite GetPetPotentialRankIcon(EItemRank eRank);
    static engine::Sprite GetCharacterRankIcon(ERank rank);

    // --- offers that show once a day, by the device's clock

    bool SHOW_PROMOTION = false, SHOW_SOLO_PROMOTION = false;
    void SetLogin();  // play begins
    static void SetPromotionSaveDay();
    static void SetSoloPromotionSaveDay();

private:
    const std::vector<engine::Ref<KazvenUI>>& OpenBesideStack();

    // Whether a toast may show, when it gives way to others.
    bool TakeToastTurn();

    std::vector<engine::Ref<KazvenUI>> besideStack_;
    engine::Ref<engine::SceneObject> mCanvasCurrency;
    double mPreToastTime = 0;  // seconds since the start
};

}  // namespace Kazven::UI

namespace Kazven {
using UI::UIManager;
}
