#include <algorithm>

#include "data/framework/SaveSchedule.h"
#include "data/profile/PlayerIds.h"
#include "data/profile/SettingData.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/crypto/Guid.h"
#include "engine/device/Device.h"
#include "engine/routines/Waits.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "online/cloud/CloudAuth.h"
#include "online/cloud/CloudSettings.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/gameserver/VirtualServerManager.h"

namespace Kazven {

using engine::Value;
using Outcome = CloudAuth::Outcome;

namespace {

constexpr double LongestSignIn = 30;  // seconds
constexpr std::string_view DebugKey = "DEBUG_LOGIN_KEY";

template <class T>
struct Answer {
    bool came = false;
    T value{};
};

// Waits for an answer of the cloud; without one in time the value stays as it was.
template <class T>
engine::Task<T> Await(std::shared_ptr<Answer<T>> answer) {
    double until = engine::Time::RealSinceStart() + LongestSignIn;
    while (!answer->came && engine::Time::RealSinceStart() < until) co_await engine::NextFrame();
    co_return answer->value;
}

ELinkResult Result(Outcome outcome) {
    return outcome == Outcome::Done        ? ELinkResult::SUCCESS
           : outcome == Outcome::Cancelled ? ELinkResult::CANCEL
                                           : ELinkResult::FAIL;
}

// A new game id: letters and digits that no other player has.
std::string MakeUserUid() {
    uint64_t mixed = 1;
    for (uint8_t byte : engine::Guid::Make().bytes) mixed *= byte + 1u;
    mixed -= static_cast<uint64_t>(engine::Get<ServerClock>().Now().ticks);
    std::string text = mixed == 0 ? "0" : "";
    for (; mixed != 0; mixed >>= 4) text.insert(text.begin(), "0123456789abcdef"[mixed & 15]);
    return text;
}

}  // namespace

engine::Task<KazvenFirebase::ReadAnswer> KazvenFirebase::Read(CloudNode node) {
    auto answer = std::make_shared<Answer<ReadAnswer>>();
    CloudDatabase::Current().Read(
        node, [answer](bool read, const Value& value) { *answer = {true, {read, value}}; });
    ReadAnswer read = co_await Await(answer);
    co_return read;
}
engine::Task<bool> KazvenFirebase::Write(CloudNode node, Value value) {
    auto answer = std::make_shared<Answer<bool>>();
    CloudDatabase::Current().Set(node, std::move(value), [answer](bool stored) { *answer = {true, stored}; });
    bool stored = co_await Await(answer);
    co_return stored;
}

std::string KazvenFirebase::Fuid() const {
    if (loginType == ELoginType::None) return "";
    const auto& user = CloudAuth::Current().CurrentUser();
    return user && loginType != ELoginType::Debug ? user->id : DebugUUID;
}
bool KazvenFirebase::IsAnonymous() const {
    const auto& user = CloudAuth::Current().CurrentUser();
    return user && user->anonymous && loginType != ELoginType::Debug;
}

engine::Task<CloudStep> KazvenFirebase::Initialize() {
    Active = LOGOUT_PROCESS = false;
    auto answer = std::make_shared<Answer<std::string>>();
    answer->value = "no answer";
    CloudDatabase::Current().Initialize(
        [answer](bool ready, const std::string& error) { *answer = {true, ready ? "" : error}; });
    std::string error = co_await Await(answer);
    Active = error.empty();
    if (Active) co_return CloudStep::Done();
    engine::Log::Error("Cloud", "the cloud service is not available: " + error);
    co_return CloudStep::Failed(KZLocalization::GetConstString("Server_No_Reaction_Retry"));
}

void KazvenFirebase::SignedIn(ELoginType type) {
    loginType = type;
    loginComplete = type != ELoginType::None;
    PlayerIds::Instance()->Fuid = Fuid();
}

ELoginType KazvenFirebase::CheckLoginType() {
    const auto& user = CloudAuth::Current().CurrentUser();
    SignedIn(!user             ? ELoginType::None
             : user->anonymous ? ELoginType::Guest
                               : EnumHelper::ConvertStringToEnum<ELoginType>(
                                     Data::SettingData::GetString(Data::PrefsKey::LAST_LOGIN)));
    return loginType;
}

void KazvenFirebase::SetDebugLogin() {
    if (std::string key = Data::SettingData::GetString(DebugKey); !key.empty()) DebugUUID = key;
}

void KazvenFirebase::LogIn(ELoginType type) {
    loginComplete = false;
    CloudAuth& auth = CloudAuth::Current();
    auto answered = [this, type](Outcome outcome, const std::string& error) {
        if (outcome == Outcome::Done) return SignedIn(type);
        if (type == ELoginType::Guest) engine::Log::Error("Cloud", "the guest could not sign in: " + error);
        LoginAgainCB();
    };
    switch (type) {
        case ELoginType::Guest: auth.SignInAnonymously(answered); break;
        case ELoginType::Google:
            auth.ChooseGoogleAccount([&auth, answered](Outcome outcome, const std::string& token) {
                if (outcome != Outcome::Done) return answered(outcome, "");
                auth.SignInWithGoogle(token, answered);
            });
            break;
#ifndef NDEBUG
        // Any typed id signs in, so only development builds know this way.
        case ELoginType::Debug:
            DebugUUID = "UE-" + engine::Get<engine::Device>().Identifier;
            SetDebugLogin();
            SignedIn(type);
            break;
#endif
        default: break;
    }
}

void KazvenFirebase::LinkGoogle() {
    CloudAuth& auth = CloudAuth::Current();
    engine::Log::Info("Cloud", "LinkGoogleStart");
    auto report = [this](Outcome outcome, const std::string& error) {
        if (outcome == Outcome::Done) {
            loginType = ELoginType::Google;
            Data::SettingData::Set(Data::PrefsKey::LAST_LOGIN, engine::EnumName(loginType));
        }
        if (outcome == Outcome::Failed)
            engine::Log::Error("Cloud", "the guest could not be linked to an account: " + error);
        LinkCompleteCB(Result(outcome));
    };
    auth.ChooseGoogleAccount([&auth, report](Outcome outcome, const std::string& token) {
        if (outcome != Outcome::Done) return report(outcome, "");
        auth.LinkGoogle(token, report);
    });
}

void KazvenFirebase::DeleteAuth(std::function<void(ELinkResult)> callback) {
    CloudAuth::Current().DeleteUser(
        [this, callback = std::move(callback)](Outcome outcome, const std::string& error) {
            if (outcome == Outcome::Done) {
                LOGOUT_PROCESS = true;
                VirtualServerManager::CloseGuildServer();  // another login would make the player known again
            }
            if (outcome == Outcome::Failed)
                engine::Log::Error("Cloud", "the account could not be deleted: " + error);
            if (callback) callback(Result(outcome));
        });
}

void KazvenFirebase::Logout(std::function<void(bool)> callback) {
    SaveSchedule::Instance()->ForceSaveWait([this, callback = std::move(callback)] {
        LOGOUT_PROCESS = true;
        VirtualServerManager::CloseGuildServer();
        CloudAuth::Current().SignOut();
        if (callback) callback(true);
    });
}

void KazvenFirebase::SignOut() {
    RealeaseListener();
    CloudAuth::Current().SignOut();
    SignedIn(ELoginType::None);
    loaded_ = DB_Connect = false;
    Root = _root_Login = _root_community = {};
}

engine::Task<CloudStep> KazvenFirebase::GetLoginInfoAndGateWay() {
    auto failed = [](eERROR_CODE code) { return CloudStep::Failed(KZUtils::ErrorText(code)); };
    RealeaseListener();
    Root = {};
    _root_Login = {GetCloudSettings().LoginDatabase, {}};
    if (Fuid().empty()) co_return failed(eERROR_CODE::LOAD_LOGIN_INFO_ERROR);

    CloudNode loginNode = _root_Login.Child("LOGIN").Child(Fuid());
    ReadAnswer login = co_await Read(loginNode);
    if (!login.read) co_return failed(eERROR_CODE::LOAD_LOGIN_INFO_ERROR);
    _loginInfo.reset();
    if (!login.value.IsNothing()) {
        _loginInfo.emplace().Parse(login.value);
        if (_loginInfo->UID != Fuid() || _loginInfo->UserUid.empty()) {
            _loginInfo.reset();
            co_return failed(eERROR_CODE::LOAD_LOGIN_INFO_ERROR);
        }
    }

    ReadAnswer gateway = co_await Read(_root_Login.Child("GATE_WAY"));
    if (!gateway.read || gateway.value.IsNothing()) co_return failed(eERROR_CODE::FAIL_LOAD_GATEWAY_INFO);
    _gatewayInfo.emplace().Parse(gateway.value);
    _root_community = {_gatewayInfo->communityDB, {}};

    ServerClock& clock = engine::Get<ServerClock>();
    clock.InitData(_gatewayInfo->timeServer);
    double until = engine::Time::RealSinceStart() + LongestSignIn;
    while (!clock.INIT_TIME && engine::Time::RealSinceStart() < until) co_await engine::NextFrame();
    if (!clock.INIT_TIME)
        co_return CloudStep::Failed(KZLocalization::GetConstString("Server_No_Reaction_Retry"));

    if (!_loginInfo) {
        CloudStep made = co_await MakeLoginRecord();
        if (!made.done) co_return made;
    }
    PlayerIds::Instance()->UserUid = _loginInfo->UserUid;
    if (OperatorStops()) co_return CloudStep::Stopped();

    std::string address = _gatewayInfo->GetDbAddress(_loginInfo->DB_INDEX);
    if (address.empty()) co_return failed(eERROR_CODE::DB_ADDRESS_ERROR);
    Root = {address, {}};
    SyncOperator();
    co_return CloudStep::Done();
}

// Without its record stored the player would be somebody else at the next start.
engine::Task<CloudStep> KazvenFirebase::MakeLoginRecord() {
    auto shard = _gatewayInfo->GetCreateUserDBIndex();
    if (!shard) co_return CloudStep::Failed(KZUtils::ErrorText(eERROR_CODE::GET_DB_INDEX_ERROR));
    kzFirebase_LoginInfo made{*shard, Fuid(), MakeUserUid()};
    bool stored = co_await Write(_root_Login.Child("LOGIN").Child(Fuid()), made.ToDictionary());
    if (!stored) co_return CloudStep::Failed(KZUtils::ErrorText(eERROR_CODE::LOAD_LOGIN_INFO_ERROR));
    _loginInfo = made;
    auto entry = std::ranges::find(_gatewayInfo->dbList, *shard, &kzFirebase_DBInfo::db_Index);
    std::string position = std::to_string(entry - _gatewayInfo->dbList.begin());
    CloudDatabase::Current().Set(
        _root_Login.Child("GATE_WAY").Child("db_list").Child(position).Child("userCount"),
        ++entry->userCount);
    co_return CloudStep::Done();
}

bool KazvenFirebase::OperatorStops() {
    if (!_gatewayInfo->connectInfo) return false;
    kzFirebase_ConnectInfo& switches = *_gatewayInfo->connectInfo;
    if (std::ranges::find(switches.test_users, Fuid()) != switches.test_users.end()) IsTestUser = true;
    if (switches.disconnectInfo.CheckDisconnect() || switches.versionInfo.CheckVersion() ||
        switches.userKickInfo.CheckUserKick())
        return true;
    switches.ingamemessageInfo.CheckIngameMessage();
    return false;
}

}  // namespace Kazven
