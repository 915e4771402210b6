#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/framework/KazvenData.h"
#include "engine/routines/Callback.h"
#include "engine/routines/Task.h"
#include "foundation/Singleton.h"
#include "online/cloud/CloudDatabase.h"
#include "online/cloud/CloudRecords.h"

namespace Kazven::Enums {

ENGINE_ENUM(ELoginType, None, Google, Apple, Guest, Debug)
ENGINE_ENUM(ELinkResult, NONE, SUCCESS, FAIL, CANCEL, EXIST_LINK)

}  // namespace Kazven::Enums

namespace Kazven {

using Enums::ELinkResult;
using Enums::ELoginType;

// A step of the way into the game: done, failed with a text for the player, or ended by the operator.
struct CloudStep {
    bool done = false;
    std::string error;

    static CloudStep Done() { return {true, ""}; }
    static CloudStep Failed(std::string error) { return {false, std::move(error)}; }
    static CloudStep Stopped() { return {}; }
};

// The player's side of the cloud: signs in, opens the player's shard, loads and saves all records, and hears
// what happens to them meanwhile.
class KazvenFirebase : public Singleton<KazvenFirebase> {
public:
    // --- sign-in

    bool Active = false;  // the service is ready
    ELoginType loginType = ELoginType::None;
    bool loginComplete = false;
    bool IsTestUser = false;                // passes the operator's checks
    bool LOGOUT_PROCESS = false;            // nothing is written any more
    std::string DebugUUID;                  // of a developer's sign-in
    engine::Callback<void()> LoginAgainCB;  // a sign-in failed or was cancelled
    engine::Callback<void(ELinkResult)> LinkCompleteCB;
    std::optional<kzFirebase_LoginInfo> _loginInfo;
    std::optional<kzFirebase_GatewayInfo> _gatewayInfo;
    CloudNode Root, _root_Login, _root_community;  // of the databases; the shard is open when `Root` is set
    static constexpr std::string_view SERVER_NAME = "Kor";  // as the settings show it

    std::string Fuid() const;
    bool IsAnonymous() const;
    engine::Task<CloudStep> Initialize();
    // How the player signed in last time; `None` asks him.
    ELoginType CheckLoginType();
    void LogIn(ELoginType type);
    void SetDebugLogin();
    void LinkGoogle();
    void DeleteAuth(std::function<void(ELinkResult)> callback);
    // Saves, then signs out.
    void Logout(std::function<void(bool)> callback);
    void SignOut();  // and forgets databases and listeners
    // Finds or makes the player's login record, starts the clock, asks the operator's switches, opens the
    // shard.
    engine::Task<CloudStep> GetLoginInfoAndGateWay();

    // --- loading

    // Reads all records of the player into new managers. Only after this has succeeded may anything be
    // written.
    engine::Task<CloudStep> LoadData();
    bool HasLoaded() const { return loaded_; }

    // --- saving

    using Saved = std::function<void(bool saved)>;
    // Everything that is marked, as one update. A periodic save that finds another one under way leaves its
    // turn.
    void SaveServerData();
    // Waits for the one under way, then saves whatever is marked then.
    void ForceSaveToRealtimeDatabase(Saved done);
    bool MayWrite() const;
    bool IsSaving() const { return batch_ != nullptr || !waiting_.empty(); }
    bool IsWriting() const { return IsSaving() || receipts_ > 0; }  // counts receipts too
    // What is under way or waits has failed; nothing of it reaches the database later.
    void DiscardSaves();
    // A save without an answer gives way to the one that waits behind it, if there is one.
    void MakeWay();
    // Makes this device the one that holds the account: the one before it hears of it and stops. False when that
    // is not stored.
    engine::Task<bool> SaveDeviceInfo();
    // A paid purchase as the store told it.
    struct Receipt {
        std::string date, sku, transaction;
        int productId = 0, price = 0;  // 0: not known
    };
    // Sent until it is stored; `stored` runs then.
    void SaveReceiptToDatabase(const Receipt& receipt, std::function<void()> stored);

    // --- what happens meanwhile

    bool DB_Connect = false;
    engine::Callback<void()> _PostForceRefresh;  // the open post box shows new posts
    void SyncConnectListener();
    void SyncPostListener();
    void RealeaseListener();
    // Another device holds the account: this one stops for good.
    void StopForOtherDevice();
    CloudNode DeviceRecord() const { return Root.Child("LAST_LOGIN_CHECK").Child(Fuid()); }

private:
    struct Batch;
    struct ReadAnswer {
        bool read = false;
        engine::Value value;
    };
    static engine::Task<ReadAnswer> Read(CloudNode node);
    static engine::Task<bool> Write(CloudNode node, engine::Value value);

    void SignedIn(ELoginType type);
    engine::Task<CloudStep> MakeLoginRecord();
    bool OperatorStops();

    engine::Task<CloudStep> LoadAccount();
    engine::Task<CloudStep> LoadRecords(std::vector<EDataType> (Data::IFreshData::*typesOf)() const);
    engine::Task<CloudStep> LoadEventData();

    std::shared_ptr<Batch> TakeMarks();
    void PutBack(const Batch& batch);
    void Send(const std::shared_ptr<Batch>& batch, Saved done);
    void SendWaiting();
    void DiscardBatch();
    void NoteOutcome(bool stored);
    void SendReceipt(const CloudNode& node, engine::ValueMap record, std::function<void()> stored);

    void Listen(int listener) { listeners_.push_back(listener); }
    void SyncOperator();
    void EventCheck();
    void SyncDeviceRecord();

    bool loaded_ = false;  // all stages, into the present managers
    // Whose state the managers hold, and where it is kept. A save that still waits outlives signing out.
    struct Owner {
        std::string database, fuid, userUid;
    };
    Owner owner_;
    std::shared_ptr<Batch> batch_;  // under way
    std::vector<Saved> waiting_;
    int receipts_ = 0;                    // under way
    std::optional<double> refusedSince_;  // real seconds; no save has been stored from there on
    bool refusalTold_ = false;            // since the last save that was stored
    std::vector<int> listeners_;
    int deviceListener_ = 0;
};

}  // namespace Kazven
