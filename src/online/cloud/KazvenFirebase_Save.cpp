#include "data/framework/SaveSchedule.h"
#include "data/profile/EventSystemManager.h"
#include "data/profile/PlayerIds.h"
#include "data/profile/UserData.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/crypto/Crypto.h"
#include "engine/device/Device.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "online/cloud/KazvenFirebase.h"
#include "ui/UIManager.h"

namespace Kazven {

using namespace Data;

namespace {

constexpr float BeforeNextTry = 1, LongestSave = 30;  // seconds
constexpr double MomentsFault = 10;                   // seconds without a save that nobody needs to know of

}  // namespace

// What one save has taken over, and where its marks came from.
struct KazvenFirebase::Batch {
    std::vector<CloudDatabase::Change> changes;
    bool account = false;
    struct Marks {
        engine::Ref<IFreshData> manager;
        RecordMarks written, removed;
    };
    std::vector<Marks> marks;
    engine::OrderedMap<std::string, int64_t> deliveries;
    bool discarded = false;  // by this device itself
};

bool KazvenFirebase::MayWrite() const {
    const SaveSchedule* saving = SaveSchedule::Existing();
    if (!saving || saving->NetWorkDisConnect || saving->OnPauseNow || saving->DUPLICATE_LOGIN ||
        saving->FORCE_EXIT || LOGOUT_PROCESS)
        return false;
    return loaded_ && Active && Root && DB_Connect && !Fuid().empty() &&
           !PlayerIds::Instance()->UserUid.empty();
}

std::shared_ptr<KazvenFirebase::Batch> KazvenFirebase::TakeMarks() {
    auto batch = std::make_shared<Batch>();
    const auto& [database, fuid, userUid] = owner_;
    UserData& user = *UserData::Instance();
    if (user.mbModifiyer) user.SaveLastCloudSaveTime();
    if (std::exchange(user.mbModifiyer, false)) {
        batch->account = true;
        batch->changes.push_back({{std::string(UserData::SaveKey), fuid}, user.JsonStr()});
    }
    for (IFreshData* manager : InstanceDataManager::Instance()->Managers()) {
        auto add = [&](const RecordMarks& marks, bool written) {
            for (const auto& [type, records] : marks)
                for (const auto& record : records) {
                    if (type == EDataType::None || record->DataType() != type || record->UID().empty())
                        continue;
                    engine::Value value = written ? engine::Value(record->ToDictionary()) : engine::Value();
                    batch->changes.push_back(
                        {{engine::EnumName(type), userUid, record->UID()}, std::move(value)});
                }
        };
        add(manager->Remove_Dic, false);
        add(manager->Modifiyer_Dic, true);
        batch->marks.push_back({manager, manager->Modifiyer_Dic, manager->Remove_Dic});
        manager->ClearFresh();
    }
    batch->deliveries = std::exchange(EventSystemManager::Instance()->m_dicDeliveryData, {});
    for (const auto& [key, ticks] : batch->deliveries)
        batch->changes.push_back({{"PUSH", "EVENT_RECEIVED_DATA", userUid, key},
                                  engine::ValueMap{{"LAST_DATE", std::to_string(ticks)}}});
    return batch;
}

void KazvenFirebase::PutBack(const Batch& batch) {
    if (batch.account && UserData::Existing()) UserData::Instance()->SaveData();
    for (const Batch::Marks& marks : batch.marks)
        if (marks.manager) marks.manager->ReturnMarks(marks.written, marks.removed);
    for (const auto& [key, ticks] : batch.deliveries)
        EventSystemManager::Instance()->m_dicDeliveryData.Add(key, ticks);
}

void KazvenFirebase::Send(const std::shared_ptr<Batch>& batch, Saved done) {
    if (batch->changes.empty()) {
        if (done) done(true);
        return;
    }
    batch_ = batch;
    CloudDatabase::Current().Update(owner_.database, batch->changes,
                                    [this, batch, done = std::move(done)](bool stored) {
                                        if (batch_ == batch) batch_ = nullptr;
                                        if (!stored) PutBack(*batch);
                                        if (!batch->discarded) NoteOutcome(stored);
                                        if (done) done(stored);
                                        SendWaiting();
                                    });
    // Without an answer it would hold up all that follow.
    auto giveUp = [this, sent = std::weak_ptr(batch)] {
        if (batch_ && batch_ == sent.lock()) CloudDatabase::Current().DiscardUpdates(owner_.database);
    };
    KZUtils::ExecuteAfterTime(giveUp, LongestSave).Detach();
}

// A player whose game is not saved has to know it.
void KazvenFirebase::NoteOutcome(bool stored) {
    if (stored) {
        refusedSince_.reset();
        refusalTold_ = false;
        return;
    }
    double now = engine::Time::RealSinceStart();
    if (!refusedSince_) refusedSince_ = now;
    if (now >= *refusedSince_ + MomentsFault && !refusalTold_ && MayWrite()) {
        refusalTold_ = true;
        UIManager::ShowRetry(KZLocalization::GetConstString("SAVING_FAILS"), [] {
            SaveSchedule::Instance()->ForceSave2([](bool saved) {
                if (!saved) KZUtils::Tell("SAVEGAME_FAIL");
            });
        });
    }
}

void KazvenFirebase::SaveServerData() {
    if (MayWrite() && !IsSaving()) Send(TakeMarks(), {});
}

void KazvenFirebase::ForceSaveToRealtimeDatabase(Saved done) {
    if (!MayWrite()) {
        const SaveSchedule* saving = SaveSchedule::Existing();
        if (saving && saving->OnPauseNow)
            engine::Log::Info("Cloud", "Stop ForceSave because OnpauseNow true");
        else if (saving && saving->DUPLICATE_LOGIN)
            engine::Log::Info("Cloud", "!ForceSave Duplicate Login!");
        if (done) done(false);
        return;
    }
    waiting_.push_back(std::move(done));
    SendWaiting();
}

void KazvenFirebase::SendWaiting() {
    if (batch_ || waiting_.empty()) return;
    Send(TakeMarks(), [callers = std::exchange(waiting_, {})](bool saved) {
        for (const Saved& caller : callers)
            if (caller) caller(saved);
    });
}

void KazvenFirebase::DiscardSaves() {
    auto callers = std::exchange(waiting_, {});
    DiscardBatch();
    for (const Saved& caller : callers)
        if (caller) caller(false);
}
void KazvenFirebase::MakeWay() {
    if (batch_ && !waiting_.empty()) DiscardBatch();
}
void KazvenFirebase::DiscardBatch() {
    if (batch_) batch_->discarded = true;
    if (!owner_.database.empty()) CloudDatabase::Current().DiscardUpdates(owner_.database);
}

engine::Task<bool> KazvenFirebase::SaveDeviceInfo() {
    DeviceInfo device{engine::Get<engine::Device>().Identifier, "invalid"};
    bool stored = co_await Write(DeviceRecord(), device.ToDictionary());
    // Listening before it is written would find the older device and stop the newer one.
    if (stored) SyncDeviceRecord();
    co_return stored;
}

void KazvenFirebase::SaveReceiptToDatabase(const Receipt& receipt, std::function<void()> stored) {
    const std::string& userUid = PlayerIds::Instance()->UserUid;
    if (!Active || !Root || Fuid().empty() || userUid.empty()) return;
    engine::ValueMap record{{"PurchaseDate", receipt.date},
                            {"Sku", receipt.sku},
                            {"TransactionId", receipt.transaction},
                            {"Useruid", userUid}};
    if (receipt.productId != 0) {
        record.Set("ProductId", std::to_string(receipt.productId));
        record.Set("Price", std::to_string(receipt.price));
    }
    // A purchase that the store reports again has its record at the same place.
    std::string hash = engine::Crypto::Md5(engine::AsBytes(receipt.transaction)).substr(0, 16);
    std::string id = std::to_string(static_cast<int64_t>(std::stoull(hash, nullptr, 16)));
    SendReceipt(Root.Child("_purchase").Child(userUid).Child(id), std::move(record), std::move(stored));
}
void KazvenFirebase::SendReceipt(const CloudNode& node, engine::ValueMap record,
                                 std::function<void()> stored) {
    ++receipts_;
    CloudDatabase::Current().Set(node, record, [=, this](bool isStored) {
        --receipts_;
        if (isStored) return stored();
        KZUtils::ExecuteAfterTime([=, this] { SendReceipt(node, record, stored); }, BeforeNextTry).Detach();
    });
}

}  // namespace Kazven
