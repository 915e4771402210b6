#pragma once

#include <functional>

#include "data/goals/ContentsLock.h"
#include "ui/KazvenUI.h"

// The screens that are opened from more than one place, and the way from a content to its screen.
namespace Kazven::ShortcutManager {

using Callback = std::function<void()>;

using ContentsLock::CheckCondition, ContentsLock::CheckConditionGetReason, ContentsLock::CheckConditionOnly;

// Opens a content or does what it stands for; `closeCb` is called when its screen has closed. False when it is
// locked, or while another battle than the main stage is on.
bool GotoContents(EContents contents, Callback closeCb, bool closeAll, bool checkCondition);

// A screen by its template. Calling it opens the screen, without asking whether the player may enter.
struct Screen {
    const char* Template;
    UI::EUIOpenType Type = UI::EUIOpenType::UNDER_MENU;
    bool OnStack = true;

    // Nothing when it cannot open now.
    UI::KazvenUI* operator()(Callback closeCb = {}) const;
};

using enum UI::EUIOpenType;

inline constexpr Screen GotoWitchManagement{"UIWitchManagement"};
inline constexpr Screen GotoPetManagement{"UIDragonManagement"};
inline constexpr Screen GotoPetDeckManagement{"UIPetDeckManagement", POPUP};
inline constexpr Screen GotoSummonAll{"UISummonAll"};
inline constexpr Screen GotoUILabMain{"UILabMain"};
inline constexpr Screen GotoDecompositionShop{"UILabDecompositionShop", POPUP};
inline constexpr Screen GotoExpedition{"UIExpedition"};
inline constexpr Screen GotoCollection{"UICollection"};

inline constexpr Screen GotoUISelectStage{"UISelectStage", POPUP};
inline constexpr Screen GotoBattleContents{"UIBattleContents"};
inline constexpr Screen GotoUITowerMain{"UITowerMain"};
inline constexpr Screen GotoUIAttrDungeon{"UIAttrDungeon"};
inline constexpr Screen GotoGoldDungeonMain{"UIGoldDungeonMain"};
inline constexpr Screen GotoExpDungeonMain{"UIExpDungeonMain"};
inline constexpr Screen GotoStepupDungeon{"UIStepupDungeon"};
inline constexpr Screen GotoTimeAttackMain{"UITimeAttack"};
inline constexpr Screen GotoTimeAttackShop{"UITimeAttackShop", POPUP};
inline constexpr Screen GotoUIPvpMain{"UIPvpMain"};
inline constexpr Screen GotoUIBattleContentsPreset{"UIBattleContentsPreset"};
inline constexpr Screen GotoUIBattleContentsDeckSetting{"UIBattleContentsDeckSetting"};
inline constexpr Screen GotoUIContentsResult{"UIContentsResult", POPUP, false};
inline constexpr Screen GotoUIContentsResult_Fail{"UIContentsResult_Fail", POPUP, false};
inline constexpr Screen GotoUIGoldDungeonResult{"UIGoldDungeonResult", POPUP, false};
inline constexpr Screen GotoUIDamageMeter{"UIDamageMeter", POPUP, false};

inline constexpr Screen GotoShop{"UIShop"};
inline constexpr Screen GotoShopLimitProduct{"UIShopLimitProduct", POPUP};
inline constexpr Screen GotoTotalEvent{"UITotalEvent"};
inline constexpr Screen GotoUIEventShooting{"UIEventShooting"};
inline constexpr Screen GotoUIEventMoving{"UIEventMoving", UNDER_TOPBAR};
inline constexpr Screen GotoUserAdBuff{"UIUserAdBuff", POPUP};
inline constexpr Screen GotoQuest{"UIQuest", POPUP};
inline constexpr Screen GotoPost{"UIPost", POPUP};
inline constexpr Screen GotoRanking{"UIRanking", POPUP};
inline constexpr Screen GotoChat{"UIChat", POPUP};
inline constexpr Screen GotoStatistics{"UIStatistics", POPUP};
inline constexpr Screen GotoSetting{"UISetting", POPUP};
inline constexpr Screen GotoInventory{"UIInventory"};
inline constexpr Screen GotoUpdateNotify{"UIUpdateNotify", POPUP};
inline constexpr Screen GotoStorybook{"UIStoryBook"};

}  // namespace Kazven::ShortcutManager
