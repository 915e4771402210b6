#include "startup/ApplicationManager.h"

#include <algorithm>
#include <array>
#include <memory>

#include "battle/core/GameManager.h"
#include "data/framework/SaveSchedule.h"
#include "data/profile/UserData.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/input/InputGates.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/gameserver/VirtualServerManager.h"
#include "screens/battle/UIGame.h"
#include "startup/KazvenNotification.h"
#include "ui/UIManager.h"

namespace Kazven {

ENGINE_COMPONENT(ApplicationManager);

namespace {

constexpr double SaveOnPause = 2, SaveOnQuit = 5;  // seconds that leaving may take
constexpr double BetweenTries = 0.5;               // seconds
constexpr double LongestDeviceCheck = 10;          // seconds without any answer

// No frame may follow, so the answers are handed out here. What is refused is sent again as long as there is time.
void SaveBeforeLeaving(double seconds) {
    KazvenFirebase& cloud = *KazvenFirebase::Instance();
    auto isStored = std::make_shared<std::optional<bool>>(false);  // nothing: not answered yet
    auto isDue = [&cloud, isStored] {
        return *isStored == false && cloud.MayWrite() && SaveSchedule::Instance()->mInit;
    };
    for (double left = seconds; left > 0; left -= BetweenTries) {
        if (isDue()) {
            isStored->reset();
            SaveSchedule::Instance()->ForceSave2([isStored](bool saved) { *isStored = saved; });
        }
        if (left <= seconds / 2) cloud.MakeWay();
        auto isOver = [&] { return !isDue() && !cloud.IsWriting(); };
        if (CloudDatabase::Current().WaitUntil(isOver, BetweenTries)) return;
    }
}

}  // namespace

void ApplicationManager::OnAwake() { engine::Get<engine::Device>().KeepAwake(true); }

void ApplicationManager::QuitApp() { engine::App::Current().RequestQuit(); }

void ApplicationManager::RestartApp() {
    for (const auto& object : std::vector(SingletonObjects())) engine::Destroy(object);
    SingletonObjects().clear();
}

void ApplicationManager::OnApplicationPause(bool paused) {
    engine::Get<engine::Device>().KeepAwake(!paused);
    SaveSchedule* saving = SaveSchedule::Existing();
    if (!saving || !saving->mInit) return;
    KazvenFirebase& cloud = *KazvenFirebase::Instance();
    saving->StopSaveRequestCoroutine();
    if (paused) {
        GameManager::OnPause();
        _duplicatecheck.Stop();  // what it has heard is old when the player returns
        // Time away counts from here on, whether or not this can be saved now.
        if (!saving->DUPLICATE_LOGIN) Data::UserData::Instance()->SetLastActiveTime();
        SaveBeforeLeaving(SaveOnPause);
        saving->OnPauseNow = true;
        KazvenNotification::Instance().Register();
        return;
    }
    // What is still unanswered could reach the database after another device's state.
    cloud.DiscardSaves();
    KazvenNotification::Instance().Clear();
    if (saving->FORCE_EXIT) return;
    if (!_duplicatecheck && !saving->DUPLICATE_LOGIN) _duplicatecheck = StartRoutine(_CheckDublicate());
    GameManager::OnResume();
}

engine::Task<AccountHolder> ApplicationManager::AskAccountHolder() {
    struct Answer {
        bool came = false;
        engine::Value device;
    };
    double until = engine::Time::RealSinceStart() + LongestDeviceCheck;
    auto answer = std::make_shared<Answer>();
    while (!answer->came && engine::Time::RealSinceStart() < until) {
        CloudNode record = KazvenFirebase::Instance()->DeviceRecord();
        CloudDatabase::Current().Read(record, [answer](bool read, const engine::Value& record) {
            if (read) *answer = {true, record["DeviceID"]};
        });
        engine::Log::Info("ApplicationManager", "OnPause Wait Duplicate Login");
        co_await engine::RealSeconds(1);
    }
    if (!answer->came) co_return AccountHolder::Unknown;
    if (answer->device.IsNothing() || answer->device == engine::Value("")) co_return AccountHolder::Nobody;
    bool isOurs = answer->device == engine::Value(engine::Get<engine::Device>().Identifier);
    co_return isOurs ? AccountHolder::ThisDevice : AccountHolder::OtherDevice;
}

// Until it is known that this device still holds the account, nothing is written.
engine::Task<> ApplicationManager::_CheckDublicate() {
    SaveSchedule& saving = *SaveSchedule::Instance();
    AccountHolder holder = AccountHolder::Unknown;
    while (true) {
        holder = co_await AskAccountHolder();
        if (saving.DUPLICATE_LOGIN || saving.FORCE_EXIT) co_return;  // told otherwise meanwhile
        if (holder == AccountHolder::Nobody) {
            bool isHeld = co_await KazvenFirebase::Instance()->SaveDeviceInfo();
            holder = isHeld ? AccountHolder::ThisDevice : AccountHolder::Unknown;
        }
        if (holder != AccountHolder::Unknown) break;
        UIManager::Open("UIDisConnectNetWork", UI::EUIOpenType::POPUP, false);
    }
    if (holder == AccountHolder::OtherDevice) {
        KazvenFirebase::Instance()->StopForOtherDevice();
        co_return;
    }
    saving.OnPauseNow = false;
    GameManager::ForceSave();
}

void ApplicationManager::OnApplicationQuit() {
    if (SaveSchedule::HasPlayBegun() && KazvenFirebase::Instance()->MayWrite())
        Data::UserData::Instance()->SetLastActiveTime();
    SaveBeforeLeaving(SaveOnQuit);
    try {
        VirtualServerManager::CloseGuildServer();
    } catch (const std::exception& failure) {
        engine::Log::Error("ApplicationManager", failure.what());
    }
    KazvenNotification::Instance().Register();
}

void ApplicationManager::Update() {
    if (engine::Get<engine::Input>().BackPressed()) OnKeyDownEscape();
}
void ApplicationManager::OnKeyDownEscape() {
    const SaveSchedule* saving = SaveSchedule::Existing();
    if (saving && saving->NetWorkDisConnect) return;
    if (!engine::Get<engine::InputGates>().IsOpen(engine::Gate::Back)) return;
    if (UIManager::ExistStackUI()) return UIManager::Close();
    if (!SaveSchedule::HasPlayBegun()) return;
    UI::UIGame* field = UI::UIGame::Present();
    if (field && field->CloseTop()) return;
    UIManager::ShowPopupMessage(KZLocalization::GetConstString("Quit_Game_Message"), QuitApp, [] {});
}

EReslotuion ApplicationManager::CurrReslotuion() {
    engine::Vec2 screen = engine::Get<engine::Device>().Screen;
    if (screen.x <= 0 || screen.y <= 0) return EReslotuion::_16_9;
    float shape = std::max(screen.x, screen.y) / std::min(screen.x, screen.y);
    struct Class {
        float below;
        EReslotuion name;
    };
    using enum EReslotuion;
    static constexpr Class Classes[]{{1.5f, _4_3},   {1.8f, _16_9},  {2.1f, _185_9}, {2.15f, _19_9},
                                     {2.2f, _195_9}, {2.25f, _20_9}, {2.3f, _205_9}, {2.35f, _21_9},
                                     {2.4f, _215_9}, {2.45f, _22_9}};
    if (shape == 1.5f) return _3_2;
    if (shape == 1.6f) return _16_10;
    if (shape == 2.0f) return _18_9;
    for (const Class& c : Classes)
        if (shape < c.below) return c.name;
    return _16_9;
}

}  // namespace Kazven
