#include "data/profile/UserData.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/cloud/PlayerIds.h"
#include "online/cloud/SaveSchedule.h"
#include "progress/events/EventSystemManager.h"
#include "ui/UIManager.h"

namespace Kazven {

using namespace Data;

namespace {

constexpr float BeforeNextTry = 1, LongestSave = 30;  // seconds
constexpr int RefusalsToTell = 2;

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

// Whoever plays on unsaved has to know it.
void KazvenFirebase::NoteOutcome(bool stored) {
    if (stored) {
        refusals_ = 0;
        refusalTold_ = false;
    } else if (++refusals_ >= RefusalsToTell && !refusalTold_ && MayWrite()) {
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

void KazvenFirebase::WriteSingle(const CloudNode& node, engine::Value value, Saved answered) {
    ++singles_;
    CloudDatabase::Current().Set(node, std::move(value), [this, answered = std::move(answered)](bool stored) {
        --singles_;
        answered(stored);
    });
}

void KazvenFirebase::SaveDeviceInfo() {
    if (!Active || !Root || Fuid().empty()) return;
    DeviceInfo device{engine::Get<engine::Device>().Identifier, "invalid"};
    WriteSingle(DeviceRecord(), device.ToDictionary(), [this](bool stored) {
        // Listening before it is written would find the older device and stop the newer one.
        if (stored) return SyncDeviceRecord();
        SaveDeviceInfoAgain().Detach();
    });
}
// A device that began later may hold the account by now.
engine::Task<> KazvenFirebase::SaveDeviceInfoAgain() {
    ReadAnswer record;
    while (!record.read) {
        co_await engine::RealSeconds(BeforeNextTry);
        const SaveSchedule* saving = SaveSchedule::Existing();
        if (!saving || saving->DUPLICATE_LOGIN || !Root) co_return;
        record = co_await Read(DeviceRecord());
    }
    const engine::Value& device = record.value["DeviceID"];
    if (device.IsNothing() || device == deviceBefore_ ||
        device == engine::Value(engine::Get<engine::Device>().Identifier))
        SaveDeviceInfo();
    else
        StopForOtherDevice();
}

void KazvenFirebase::SaveReceiptToDatabase(const Receipt& receipt) {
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
    SendReceipt(Root.Child("_purchase").Child(userUid).Child(std::to_string(KZUtils::GenerateID())),
                std::move(record));
}
void KazvenFirebase::SendReceipt(const CloudNode& node, engine::ValueMap record) {
    WriteSingle(node, record, [this, node, record](bool stored) {
        if (!stored)
            KZUtils::ExecuteAfterTime([=, this] { SendReceipt(node, record); }, BeforeNextTry).Detach();
    });
}

}  // namespace Kazven
