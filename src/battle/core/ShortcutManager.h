#pragma once

#include <functional>
#include <utility>

#include "data/goals/ContentsLock.h"
#include "ui/KazvenUI.h"

// From a content to its screen, if the player may enter.
namespace Kazven::ShortcutManager {

using Callback = std::function<void()>;

using ContentsLock::CheckCondition, ContentsLock::CheckConditionGetReason, ContentsLock::CheckConditionOnly;

// Opens a content or does what it stands for; `closeCb` is called when its screen has closed. False when it is
// locked, or while another battle than the main stage is on.
bool GotoContents(EContents contents, Callback closeCb, bool closeAll, bool checkCondition);

// One screen, without asking whether it may be opened.
UI::KazvenUI* OpenScreen(const char* address, UI::EUIOpenType type, Callback closeCb, bool useStack = true);

inline UI::KazvenUI* UnderMenu(const char* address, Callback closeCb) {
    return OpenScreen(address, UI::EUIOpenType::UNDER_MENU, std::move(closeCb));
}
inline UI::KazvenUI* AsPopup(const char* address, Callback closeCb, bool useStack = true) {
    return OpenScreen(address, UI::EUIOpenType::POPUP, std::move(closeCb), useStack);
}

inline auto* GotoWitchManagement(Callback cb = {}) { return UnderMenu("UIWitchManagement", std::move(cb)); }
inline auto* GotoPetManagement(Callback cb = {}) { return UnderMenu("UIDragonManagement", std::move(cb)); }
inline auto* GotoPetDeckManagement(Callback cb = {}) { return AsPopup("UIPetDeckManagement", std::move(cb)); }
inline auto* GotoSummonAll(Callback cb = {}) { return UnderMenu("UISummonAll", std::move(cb)); }
inline auto* GotoUILabMain(Callback cb = {}) { return UnderMenu("UILabMain", std::move(cb)); }
inline auto* GotoDecompositionShop(Callback cb = {}) {
    return AsPopup("UILabDecompositionShop", std::move(cb));
}
inline auto* GotoBattleContents(Callback cb = {}) { return UnderMenu("UIBattleContents", std::move(cb)); }
inline auto* GotoUITowerMain(Callback cb = {}) { return UnderMenu("UITowerMain", std::move(cb)); }
inline auto* GotoUIAttrDungeon(Callback cb = {}) { return UnderMenu("UIAttrDungeon", std::move(cb)); }
inline auto* GotoGoldDungeonMain(Callback cb = {}) { return UnderMenu("UIGoldDungeonMain", std::move(cb)); }
inline auto* GotoExpDungeonMain(Callback cb = {}) { return UnderMenu("UIExpDungeonMain", std::move(cb)); }
inline auto* GotoUIPvpMain(Callback cb = {}) { return UnderMenu("UIPvpMain", std::move(cb)); }
inline auto* GotoTimeAttackMain(Callback cb = {}) { return UnderMenu("UITimeAttack", std::move(cb)); }
inline auto* GotoTimeAttackShop(Callback cb = {}) { return AsPopup("UITimeAttackShop", std::move(cb)); }
inline auto* GotoShop(Callback cb = {}) { return UnderMenu("UIShop", std::move(cb)); }
inline auto* GotoQuest(Callback cb = {}) { return AsPopup("UIQuest", std::move(cb)); }
inline auto* GotoPost(Callback cb = {}) { return AsPopup("UIPost", std::move(cb)); }
inline auto* GotoRanking(Callback cb = {}) { return AsPopup("UIRanking", std::move(cb)); }
inline auto* GotoChat(Callback cb = {}) { return AsPopup("UIChat", std::move(cb)); }
inline auto* GotoStatistics(Callback cb = {}) { return AsPopup("UIStatistics", std::move(cb)); }
inline auto* GotoSetting(Callback cb = {}) { return AsPopup("UISetting", std::move(cb)); }
inline auto* GotoInventory(Callback cb = {}) { return UnderMenu("UIInventory", std::move(cb)); }
inline auto* GotoExpedition(Callback cb = {}) { return UnderMenu("UIExpedition", std::move(cb)); }
inline auto* GotoCollection(Callback cb = {}) { return UnderMenu("UICollection", std::move(cb)); }
inline auto* GotoTotalEvent(Callback cb = {}) { return UnderMenu("UITotalEvent", std::move(cb)); }
inline auto* GotoUISelectStage(Callback cb = {}) { return AsPopup("UISelectStage", std::move(cb)); }
inline auto* GotoShopLimitProduct(Callback cb = {}) { return AsPopup("UIShopLimitProduct", std::move(cb)); }
inline auto* GotoUpdateNotify(Callback cb = {}) { return AsPopup("UIUpdateNotify", std::move(cb)); }
inline auto* GotoUIEventShooting(Callback cb = {}) { return UnderMenu("UIEventShooting", std::move(cb)); }
inline auto* GotoUIEventMoving(Callback cb = {}) {
    return OpenScreen("UIEventMoving", UI::EUIOpenType::UNDER_TOPBAR, std::move(cb));
}
inline auto* GotoStepupDungeon(Callback cb = {}) { return UnderMenu("UIStepupDungeon", std::move(cb)); }
inline auto* GotoStorybook(Callback cb = {}) { return UnderMenu("UIStoryBook", std::move(cb)); }
inline auto* GotoUserAdBuff(Callback cb = {}) { return AsPopup("UIUserAdBuff", std::move(cb)); }
inline auto* GotoUIBattleContentsPreset(Callback cb = {}) {
    return UnderMenu("UIBattleContentsPreset", std::move(cb));
}
inline auto* GotoUIBattleContentsDeckSetting(Callback cb = {}) {
    return UnderMenu("UIBattleContentsDeckSetting", std::move(cb));
}
inline auto* GotoUIDamageMeter(Callback cb = {}) { return AsPopup("UIDamageMeter", std::move(cb), false); }
inline auto* GotoUIContentsResult(Callback cb = {}) {
    return AsPopup("UIContentsResult", std::move(cb), false);
}
inline auto* GotoUIGoldDungeonResult(Callback cb = {}) {
    return AsPopup("UIGoldDungeonResult", std::move(cb), false);
}
inline auto* GotoUIContentsResult_Fail(Callback cb = {}) {
    return AsPopup("UIContentsResult_Fail", std::move(cb), false);
}

}  // namespace Kazven::ShortcutManager
