#include "online/cloud/EndOfGame.h"

#include <utility>

#include "data/framework/SaveSchedule.h"
#include "engine/core/App.h"
#include "engine/device/Device.h"
#include "foundation/KZLocalization.h"
#include "foundation/Links.h"
#include "ui/Popups.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(EndOfGame);
ENGINE_COMPONENT(PopupNeedUpdate);

namespace {

void Quit() { engine::App::Current().RequestQuit(); }

KazvenUI* OpenLast(const std::string& address, std::function<void()> end) {
    static engine::Ref<KazvenUI> last;
    SaveSchedule::Instance()->NetWorkDisConnect = false;  // else nothing opens
    if (last) {
        last->OnClose = {};
        last->Close();
    }
    last = UIManager::Open(address, EUIOpenType::POPUP, false);
    if (!last) return nullptr;
    last->OnClose = std::move(end);
    last->Owner().AddComponent<EndOfGame>();
    return last.get();
}

}  // namespace

void EndOfGame::Tell(const std::string& text) {
    if (auto* popup = dynamic_cast<PopupMessage*>(OpenLast("PopupForceDisConnect", Quit)))
        popup->SetPopup(text, Quit, {});
}
void EndOfGame::AskForUpdate(const std::string& version) {
    if (auto* popup = dynamic_cast<PopupNeedUpdate*>(OpenLast("PopupNeedUpdate", {})))
        popup->SetPopup(version);
}
void EndOfGame::Start() {
    SaveSchedule& saving = *SaveSchedule::Instance();
    if (saving.mInit) saving.SaveAndStop();
    saving.NetWorkDisConnect = saving.FORCE_EXIT = true;
    closing_ = engine::GateGuard(engine::Gate::Closing);
}

void PopupNeedUpdate::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("TMPDesc", TMPDesc)
        .Operation("Quit", &PopupNeedUpdate::Quit)
        .Operation("GotoStore", &PopupNeedUpdate::GotoStore);
}
void PopupNeedUpdate::SetPopup(const std::string& version) {
    if (TMPDesc) TMPDesc->SetText(KZLocalization::ConstFormat("NEED_UPDATE_POPUP_DESC", version));
}
void PopupNeedUpdate::Quit() { UI::Quit(); }
void PopupNeedUpdate::GotoStore() {
    if (!GetLinks().StorePage.empty()) engine::Get<engine::Device>().OpenPage(GetLinks().StorePage);
    Quit();
}

}  // namespace Kazven::UI
