#include "startup/SceneMain.h"

#include "battle/core/GameManager.h"
#include "data/framework/SaveSchedule.h"
#include "data/goals/BehaviourTracker.h"
#include "data/goals/MiscellaneousData.h"
#include "data/profile/SettingData.h"
#include "engine/assets/Catalogue.h"
#include "engine/core/Log.h"
#include "engine/input/InputGates.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/DropEventManager.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "online/gameserver/VirtualServerManager.h"
#include "online/services/ChatMessageManager.h"
#include "online/services/KazvenAdjust.h"
#include "online/services/KazvenAdmob.h"
#include "online/services/KazvenBilling.h"
#include "progress/events/TotalEventsData.h"
#include "screens/menus/LoginPopups.h"
#include "screens/menus/NotiIconHelper.h"
#include "screens/tutorials/TutorialManager.h"
#include "startup/ApplicationManager.h"
#include "startup/DataManager.h"
#include "startup/KazvenNotification.h"
#include "stats/GlobalBuffManager.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/WitchsData.h"
#include "ui/AudioController.h"
#include "ui/Popups.h"
#include "ui/ScreenFader.h"
#include "ui/UIManager.h"

namespace Kazven {

ENGINE_COMPONENT(SceneMain);

using namespace Data;

namespace {

constexpr std::string_view PolicyAgreed = "VYR_PolicyAgree_Velquist";

// Groups of content that a first start fetches.
constexpr const char* Labels[] = {"monster",       "character",     "vfx",          "ui",
                                  "wave",          "csv",           "launcher",     "promotion",
                                  "ingame_object", "background",    "tutorial",     "illust",
                                  "event",         "personal_shop", "ingame_notice"};

engine::Task<> AnswerTo(std::shared_ptr<bool> given) {
    while (!*given) co_await engine::NextFrame();
}

double Megabytes(int64_t bytes) { return static_cast<double>(bytes) / (1 << 20); }

}  // namespace

void SceneMain::Awake() {
    DataManager::MakeRoot();
    if (SettingData::HasKey(PrefsKey::BGM) && !SettingData::GetBool(PrefsKey::BGM))
        AudioController::MuteBGM(true);
    if (SettingData::HasKey(PrefsKey::SFX) && !SettingData::GetBool(PrefsKey::SFX))
        AudioController::MuteSFX(true);
    AudioController::PlayBgm(EBGM::TITLE);
}

engine::Task<> SceneMain::Road() {
    KazvenFirebase& cloud = *KazvenFirebase::Instance();
    SettingData::SyncUserSetting();
    co_await ScreenFader::StartTransitionTitle({});
    engine::Task<bool> content = Repeat([this] { return UpdateCatalogs(); });
    co_await content;
    ScreenFader::HideLoading();

    engine::Task<bool> ready = Repeat([&cloud] {
        ScreenFader::ShowLoading();
        return cloud.Initialize();
    });
    co_await ready;
    ScreenFader::HideLoading();
    co_await ShowNotice();
    KazvenAdjust::Initialize();
    co_await engine::NextFrame();
    co_await AgreeToPolicies();
    co_await SignIn();

    engine::Task<bool> shard = Repeat([&cloud] {
        ScreenFader::ShowLoading();
        return cloud.GetLoginInfoAndGateWay();
    });
    bool open = co_await shard;
    ScreenFader::HideLoading();
    if (!open) co_return;
    co_await engine::NextFrame();
    SettingData::Set(PrefsKey::ALREADY_INSTALLED, 1);

    engine::Task<bool> loading = Repeat([this] { return LoadGame(); });
    co_await loading;
    co_await StartServices();
    UIManager::CloseAll();
    KazvenAdjust::TrackLogin();
    GameManager::Instance()->InitGame();
    SaveSchedule::Instance()->StartSaveCoroutine();
}

engine::Task<bool> SceneMain::Repeat(Step step) {
    while (true) {
        CloudStep outcome = co_await step();
        if (outcome.done) co_return true;
        if (outcome.error.empty()) co_return false;
        auto again = std::make_shared<bool>(false);
        ScreenFader::HideLoading();
        UIManager::ShowRetry(outcome.error, [again] { *again = true; });
        co_await AnswerTo(again);
    }
}

engine::Task<CloudStep> SceneMain::UpdateCatalogs() {
    ScreenFader::ShowLoading();
    auto& catalogue = engine::Get<engine::Catalogue>();
    int64_t total = 0;
    for (const char* label : Labels) total += catalogue.MissingSize(label);
    if (total <= 0) co_return CloudStep::Done();
    if (!catalogue.Deliver) {
        engine::Log::Error("SceneMain", "files of the game are missing");
        co_return CloudStep::Failed(KZLocalization::GetConstString("INSTALLATION_INCOMPLETE"));
    }

    engine::GateGuard asks(engine::Gate::Closing);
    auto accepted = std::make_shared<bool>(false);
    UIManager::ShowPopupMessage(
        KZLocalization::ConstFormat("RESOURCE DOWNLOAD", Megabytes(total)), [accepted] { *accepted = true; },
        ApplicationManager::QuitApp);
    co_await AnswerTo(accepted);
    asks.Release();
    for (const char* label : Labels) {
        double size = Megabytes(catalogue.MissingSize(label));
        ScreenFader::SetLoading(engine::Format("Download Resources (0 Mb / {0} Mb)", size));
        engine::Task<bool> fetching = catalogue.Fetch(label, [size](float done) {
            ScreenFader::SetLoading(
                engine::Format("Download Resources ({0:F2} / {1:F2} Mb)", done * size, size), false);
            ScreenFader::SetLoadingSlider(done);
        });
        bool fetched = co_await fetching;
        if (!fetched) co_return CloudStep::Failed(KZLocalization::GetConstString("Server_No_Reaction_Retry"));
        ScreenFader::SetLoadingSlider(1);
    }
    co_return CloudStep::Done();
}

engine::Task<> SceneMain::ShowNotice() {
    const std::string notice = CloudDatabase::Current().Notice();
    auto* message = notice.empty() ? nullptr : UIManager::ShowPopupMessage(notice);
    if (!message) co_return;
    auto read = std::make_shared<bool>(false);
    message->OnClose = [read] { *read = true; };
    co_await AnswerTo(read);
}

engine::Task<> SceneMain::AgreeToPolicies() {
    if (SettingData::HasKey(PolicyAgreed)) co_return;
    auto* popup = UIManager::Open<UI::UIPolicyAgreePopup>("UITermsAgreePopup", UI::EUIOpenType::POPUP, false);
    if (!popup) co_return;
    popup->AgreeCB = [this](bool agreed) {
        bPolicyAgree = agreed;
        if (agreed) SettingData::Set(PolicyAgreed, 1);
    };
    popup->InitPage();
    co_await engine::Until([this] { return bPolicyAgree; });
}

engine::Task<> SceneMain::SignIn() {
    KazvenFirebase& cloud = *KazvenFirebase::Instance();
    ScreenFader::ShowLoading();
    loginType_ = cloud.CheckLoginType();
    ScreenFader::HideLoading();
    if (loginType_ != ELoginType::None) co_return;
    OpenLogin(&SceneMain::SelectLoginType);
    co_await engine::Until([this] { return loginType_ != ELoginType::None; });
    ScreenFader::ShowLoading();
    cloud.LoginAgainCB = [this] { ShowLogin(); };
    cloud.LogIn(loginType_);
    co_await engine::Until([&cloud] { return cloud.loginComplete; });
    ScreenFader::HideLoading();
}
void SceneMain::OpenLogin(void (SceneMain::*choose)(ELoginType)) {
    auto* popup = UIManager::Open<UI::UILogin>("UILogin", UI::EUIOpenType::POPUP, false);
    if (!popup) return;
    popup->LoginCB = [this, choose](ELoginType type) { (this->*choose)(type); };
    popup->SetActiveLoginButton(true);
}
void SceneMain::SelectLoginType(ELoginType type) {
    loginType_ = type;
    SettingData::Set(PrefsKey::LAST_LOGIN, engine::EnumName(type));
}

void SceneMain::ShowLogin() { StartRoutine(C_ShowLogin()); }
engine::Task<> SceneMain::C_ShowLogin() {
    co_await engine::Seconds(0.2f);
    OpenLogin(&SceneMain::SelectAndLogin);
}
void SceneMain::SelectAndLogin(ELoginType type) {
    SelectLoginType(type);
    KazvenFirebase::Instance()->LogIn(type);
}

// Managers add what is loaded to what they hold: each further try gets new ones.
engine::Task<CloudStep> SceneMain::LoadGame() {
    ScreenFader::ShowLoading(0, 0.6f);
    // The device that has played until now stops while the tables load: what it stores later would be lost.
    KazvenFirebase& cloud = *KazvenFirebase::Instance();
    bool isHeld = co_await cloud.SaveDeviceInfo();
    if (!isHeld) co_return CloudStep::Failed(KZLocalization::GetConstString("Server_No_Reaction_Retry"));
    if (DataManager::Existing()->HasLoaded()) {
        auto banner = MiscellaneousData::Instance()->InGameMessage;
        DataManager::DestroyRoot();
        DataManager::MakeRoot();
        MiscellaneousData::Instance()->InGameMessage = banner;
    }
    DataManager& root = *DataManager::Existing();
    engine::Task<bool> tables = root.LoadDataTableAllAsync();
    tables.Start();
    while (!tables.IsDone()) {
        ScreenFader::SetLoadingSlider(root.Amount());
        co_await engine::NextFrame();
    }
    if (!tables.Result()) co_return CloudStep::Failed(KZUtils::ErrorText(eERROR_CODE::FAIL_LOAD_TABLE_DATA));
    ScreenFader::SetLoadingSlider(1);
    CloudStep loaded = co_await cloud.LoadData();
    co_return loaded;
}

// One after the other, and mostly one a frame: the title stays alive meanwhile.
engine::Task<> SceneMain::StartServices() {
    KazvenFirebase& cloud = *KazvenFirebase::Instance();
    TotalEventsData::Instance()->CreateEventInstance();
    ChatMessageManager::Instance()->Initialize();
    PetsData::Instance()->InitilizePickupSummon();
    VirtualServerManager::Instance()->Initialize();
    KazvenBilling::Instance()->Initialize();
    co_await engine::NextFrame();
    KazvenAdmob::Instance()->Initialize();
    co_await engine::NextFrame();
    KazvenNotification::Instance().Initialize();
    co_await engine::NextFrame();

    cloud.SyncPostListener();
    cloud.SyncConnectListener();
    LabsData::Instance()->CheckDecompositionShopReset();
    co_await UIManager::LoadSpriteAtlas();
    NotiIconHelper::Initialize().Detach();
    co_await engine::NextFrame();
    BehaviourTracker::Initialize();
    co_await engine::NextFrame();
    co_await TutorialManager::Initialize();
    co_await engine::NextFrame();
    GlobalBuffManager::Instance()->CleanComputeBuffAll();
    ItemsData::Instance()->AllItemCalcExpandLimitCount();
    co_await engine::NextFrame();
    PetsData::Instance()->CalculateStatusAll();
    WitchsData::Instance()->CalculateStatusAll();
    co_await engine::NextFrame();
    DropEventManager::Instance()->Initialize();
    co_await engine::NextFrame();
    LabsData::Instance()->Initialize();
    co_await engine::NextFrame();
}

}  // namespace Kazven
