#include "screens/menus/Locker.h"

#include "engine/templates/Fields.h"
#include "progress/hints/kzNotifyManager.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/UIGame.h"
#include "screens/menus/NotiIconHelper.h"

namespace Kazven::UI {

ENGINE_COMPONENT(Locker);
ENGINE_COMPONENT(Shortcut);

void Locker::Describe(engine::Fields& f) { f("Contents", Contents)("PanelLock", PanelLock)("btn", btn); }

void Locker::Awake() {
    if (btn) btn->OnClick.Add(*this, [this] { HandleLocker(); });
}
void Locker::HandleLocker() {
    if (!ShortcutManager::GotoContents(Contents, {}, true, true)) return;
    if (UIGame* field = UIGame::Present()) field->HandleBtnClose();
}

void Locker::Lock() {
    if (PanelLock) PanelLock->SetActive(PanelLock.get() != &Owner());
}
void Locker::UnLock() {
    if (PanelLock) PanelLock->SetActive(PanelLock.get() == &Owner());
}
void Locker::CheckLock() { ShortcutManager::CheckConditionOnly(Contents) ? UnLock() : Lock(); }

bool Locker::RefreshNotify() {
    bool hasNews = ShortcutManager::CheckConditionOnly(Contents) && kzNotifyManager::CheckNotify(Contents);
    hasNews ? NotiIconHelper::Pointing(Owner()) : NotiIconHelper::Release(Owner());
    return hasNews;
}

void Shortcut::Describe(engine::Fields& f) {
    f("Contents", Contents).Operation("GotoContents", &Shortcut::GotoContents);
}
void Shortcut::GotoContents() { ShortcutManager::GotoContents(Contents, {}, true, true); }

}  // namespace Kazven::UI
