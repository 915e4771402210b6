#include "online/services/KazvenAdmob.h"

#include <limits>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "foundation/KZLocalization.h"
#include "items/inventory/ItemsData.h"
#include "online/cloud/KazvenFirebase.h"
#include "ui/Popups.h"
#include "ui/UIManager.h"

namespace Kazven {

ENGINE_COMPONENT(KazvenAdmob);
ENGINE_COMPONENT(RewardedVideoCallback);

namespace {

constexpr const char* Source = "KazvenAdmob";
constexpr double LongestLoad = 30;        // seconds
constexpr double RewardAfterClosing = 1;  // seconds in which a service may still report it
constexpr double Never = std::numeric_limits<double>::infinity();

// `closed` runs when the message has gone, in whatever way; at once when it could not open.
void Tell(const char* key, std::function<void()> closed) {
    if (auto* popup = UIManager::ShowPopupMessage(KZLocalization::GetConstString(key)))
        popup->OnClose = std::move(closed);
    else
        closed();
}

}  // namespace

void KazvenAdmob::Request::Answer(bool isEarned) {
    wait.reset();
    std::exchange(resultDelegate, {})(isEarned);
}

void KazvenAdmob::Initialize() {
    AdvertService* service = AdvertService::Current();
    if (!service) return;
    if (service->IsInitialized()) return RewardedVideoCallback::Initialize();
    service->Initialize(GetAdvertSettings(), [self = engine::Ref(this)](bool ready) {
        if (self) self->OnInitialized(ready);
    });
}
void KazvenAdmob::OnInitialized(bool bSuccess) {
    if (!bSuccess) return engine::Log::Warn(Source, "the advertising service is not available");
    engine::Log::Info(Source, "the advertising service is ready");
    RewardedVideoCallback::Initialize();
}

void KazvenAdmob::ShowADSReward(std::function<void(bool)> resultDelegate) {
    if (Data::ItemsData::Instance()->IsPassAd()) return resultDelegate(true);
    KazvenAdmob& self = *Instance();
    if (auto open = self.request_) open->Answer(false);
    self.Initialize();
    self.request_ = std::make_shared<Request>(std::move(resultDelegate), MiniLoading::BlockInput());
    std::string user = KazvenFirebase::Instance()->Fuid();
    if (!RewardedVideoCallback::IsInitialize() || user.empty()) return self.LoadFailMethod();
    AdvertService::Current()->SetUser(user);
    RewardedVideoCallback::ShowRewardedVideo([&self](bool isEarned) { self.CompleteMethod(isEarned); },
                                             [&self] {
                                                 self.request_->wait.reset();
                                                 Tell("AD_LOAD_FAIL_NO_FILL", [] {});
                                             });
}

void KazvenAdmob::CompleteMethod(bool completed) {
    LOAD_FAILED_COUNT = 0;
    request_->Answer(completed);
}

// No video could be asked for. The answer waits until the player has read why.
void KazvenAdmob::LoadFailMethod() {
    bool isGift = LOAD_FAILED_COUNT >= FailedCheckMaxCount;
    if (!isGift) ++LOAD_FAILED_COUNT;
    request_->wait.reset();
    Tell(isGift ? "AD_LOAD_FAIL_FORCE_SUCCESS" : "AD_LOAD_FAIL_NO_FILL",
         [self = engine::Ref(this), request = request_, isGift] {
             if (isGift && self && request->IsOpen()) self->LOAD_FAILED_COUNT = 0;
             request->Answer(isGift);
         });
}

// --- the videos themselves

void RewardedVideoCallback::Initialize() {
    RewardedVideoCallback& self = *Instance();
    if (self.m_bInitialized) return;
    AdvertService::Current()->OnEvent = [ref = engine::Ref(&self)](EAdvertEvent event,
                                                                   const std::string& detail) {
        engine::Log::Info(Source, std::string(engine::EnumName(event)) + " " + detail);
        if (ref) ref->Hear(event);
    };
    self.m_bInitialized = true;
}

void RewardedVideoCallback::ShowRewardedVideo(std::function<void(bool)> completeAction,
                                              std::function<void()> failAction) {
    RewardedVideoCallback& self = *Instance();
    self.m_CompleteAction = std::move(completeAction);
    self.m_FailAction = std::move(failAction);
    self.isPlaying_ = self.isClosed_ = false;
    self.until_ = engine::Time::SinceStart() + LongestLoad;
    AdvertService::Current()->Load(UNIT_ID);
}

void RewardedVideoCallback::Update() {
    if (!m_CompleteAction || engine::Time::SinceStart() < until_) return;
    isClosed_ ? Complete(false) : FailToLoadOrShowMethod();
}

void RewardedVideoCallback::Hear(EAdvertEvent event) {
    if (!m_CompleteAction) return;  // a late one: the player has his answer
    switch (event) {
        // While a video plays, both speak of an earlier request.
        case EAdvertEvent::Loaded: return isPlaying_ ? void() : Play();
        case EAdvertEvent::FailedToLoad: return isPlaying_ ? void() : FailToLoadOrShowMethod();
        case EAdvertEvent::FailedToShow: return FailToLoadOrShowMethod();
        case EAdvertEvent::Opened: return;
        case EAdvertEvent::Rewarded: return Complete(true);
        case EAdvertEvent::Closed: isClosed_ = true; until_ = engine::Time::SinceStart() + RewardAfterClosing;
    }
}

void RewardedVideoCallback::Play() {
    AdvertService& service = *AdvertService::Current();
    if (!service.IsLoaded(UNIT_ID) || !service.Show(UNIT_ID)) return FailToLoadOrShowMethod();
    isPlaying_ = true;
    until_ = Never;  // the player looks as long as he likes
}

void RewardedVideoCallback::FailToLoadOrShowMethod() {
    std::exchange(m_FailAction, {})();
    Complete(false);
}

void RewardedVideoCallback::Complete(bool isEarned) {
    m_FailAction = nullptr;
    std::exchange(m_CompleteAction, {})(isEarned);
}

}  // namespace Kazven
