#include "startup/PopupDisConnect.h"

#include <utility>

#include "battle/core/GameManager.h"
#include "data/framework/SaveSchedule.h"
#include "data/profile/UserData.h"
#include "engine/core/App.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/gameserver/VirtualServerManager.h"
#include "startup/ApplicationManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(PopupDisConnect);

namespace {

constexpr double BetweenChecks = 1;  // seconds

}  // namespace

void PopupDisConnect::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("TMPMessage", TMPMessage)("BtnCancel", BtnCancel)
        .Operation("HandleBtnOk", &PopupDisConnect::HandleBtnOk)
        .Operation("HandleBtnCancel", &PopupDisConnect::HandleBtnCancel);
}

void PopupDisConnect::HandleBtnOk() { engine::Get<ServerClock>().AskNow(); }
void PopupDisConnect::HandleBtnCancel() { ApplicationManager::QuitApp(); }

void PopupDisConnect::OnEnable() {
    if (TMPMessage) TMPMessage->SetText(KZLocalization::GetConstString("Network_Disconnect_Please_Retry"));
    SaveSchedule::Instance()->StopSaveRequestCoroutine();
    closing_ = engine::GateGuard(engine::Gate::Closing);
    pausesGame_ = SaveSchedule::HasPlayBegun();
    Save();  // perhaps only the clock is lost
    if (pausesGame_) Ingame::GameManager::Instance()->PauseGame();
    check_ = StartRoutine(UpdateConnectCheck());
}

void PopupDisConnect::OnDisable() {
    check_.Stop();
    SaveSchedule* saving = SaveSchedule::Existing();
    if (engine::App::IsQuitting() || !saving || saving->FORCE_EXIT) return;
    closing_.Release();
    saving->NetWorkDisConnect = false;
    auto* game = Ingame::GameManager::Existing();
    if (std::exchange(pausesGame_, false) && game) game->ResumeGame();
}

// Nobody may play on unsaved, so that nothing else is saved while this shows.
void PopupDisConnect::Save() {
    SaveSchedule& saving = *SaveSchedule::Instance();
    saving.NetWorkDisConnect = false;
    if (pausesGame_ && KazvenFirebase::Instance()->MayWrite()) {
        Data::UserData::Instance()->SetLastActiveTime();
        saving.ForceSave2([self = engine::Ref(this)](bool saved) {
            if (self) self->isSaved_ = saved;
        });
    }
    saving.NetWorkDisConnect = true;
}

engine::Task<> PopupDisConnect::UpdateConnectCheck() {
    for (;; co_await engine::RealSeconds(BetweenChecks)) {
        bool isClockRight = VirtualServerManager::IsValidTime();
        if (!isClockRight) {
            // A stage that was still loading brings new units.
            if (auto* game = Ingame::GameManager::Existing(); game && pausesGame_) game->DisconnectState();
            if (!pausesGame_ || isSaved_ || !KazvenFirebase::Instance()->DB_Connect) continue;
        }
        AccountHolder holder = co_await ApplicationManager::AskAccountHolder();
        if (holder == AccountHolder::Unknown) continue;
        if (holder == AccountHolder::OtherDevice) {
            KazvenFirebase::Instance()->StopForOtherDevice();
            co_return;
        }
        const SaveSchedule& saving = *SaveSchedule::Instance();
        if (saving.DUPLICATE_LOGIN || saving.FORCE_EXIT) co_return;
        if (isClockRight) {
            Close();
            co_return;
        }
        Save();
    }
}

}  // namespace Kazven::UI
