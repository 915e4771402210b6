#include "battle/core/SaveSchedule.h"
#include "data/profile/UserData.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "foundation/KZUtils.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/cloud/PlayerIds.h"
#include "online/cloud/PushedEvents.h"

namespace Kazven {

using namespace Data;

namespace {

constexpr float BeforeNextTry = 1;  // seconds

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
    const std::string& fuid = PlayerIds::Instance()->Fuid;  // stays when the player signs out meanwhile
    const std::string& userUid = PlayerIds::Instance()->UserUid;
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
    batch->deliveries = std::exchange(PushedEvents::Instance()->DeliveryData, {});
    for (const auto& [key, ticks] : batch->deliveries)
        batch->changes.push_back({{"PUSH", "EVENT_RECEIVED_DATA", userUid, key},
                                  engine::ValueMap{{"LAST_DATE", std::to_string(ticks)}}});
    return batch;
}

void KazvenFirebase::PutBack(const Batch& batch) {
    if (batch.account && UserData::Existing()) UserData::Instance()->SaveData();
    for (const Batch::Marks& marks : batch.marks)
        if (marks.manager) marks.manager->ReturnMarks(marks.written, marks.removed);
    for (const auto& [key, ticks] : batch.deliveries) PushedEvents::Instance()->DeliveryData.Add(key, ticks);
}

void KazvenFirebase::Send(const std::shared_ptr<Batch>& batch, Saved done) {
    if (batch->changes.empty()) {
        if (done) done(true);
        return;
    }
    batch_ = batch;
    CloudDatabase::Current().Update(Root.database, batch->changes,
                                    [this, batch, done = std::move(done)](bool stored) {
                                        if (batch_ == batch) batch_ = nullptr;
                                        if (!stored) PutBack(*batch);
                                        if (done) done(stored);
                                        SendWaiting();
                                    });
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
    if (!Root) return DiscardSaves();  // signed out meanwhile
    Send(TakeMarks(), [callers = std::exchange(waiting_, {})](bool saved) {
        for (const Saved& caller : callers)
            if (caller) caller(saved);
    });
}

void KazvenFirebase::DiscardSaves() {
    auto callers = std::exchange(waiting_, {});
    if (Root) CloudDatabase::Current().DiscardUpdates(Root.database);
    for (const Saved& caller : callers)
        if (caller) caller(false);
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
        const SaveSchedule* saving = SaveSchedule::Existing();
        if (saving && !saving->DUPLICATE_LOGIN)
            KZUtils::ExecuteAfterTime([this] { SaveDeviceInfo(); }, BeforeNextTry).Detach();
    });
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
