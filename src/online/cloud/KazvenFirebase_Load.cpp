#include "data/profile/EventSystemManager.h"
#include "data/profile/PlayerIds.h"
#include "data/profile/UserData.h"
#include "engine/core/Log.h"
#include "foundation/KZUtils.h"
#include "online/cloud/KazvenFirebase.h"

namespace Kazven {

using namespace Data;

namespace {

constexpr const char *AccountError = "Loading Account Error", *RecordError = "Loading dragon Error",
                     *EventError = "Loading SystemData Error";

CloudStep LoadFailed(const char* text, const std::string& reason) {
    engine::Log::Error("Cloud", reason);
    return CloudStep::Failed(text);
}

}  // namespace

engine::Task<CloudStep> KazvenFirebase::LoadData() {
    loaded_ = false;
    if (!Active || !Root || Fuid().empty()) co_return LoadFailed(AccountError, "the shard is not open");
    DiscardSaves();
    owner_ = {Root.database, Fuid(), ""};
    CloudDatabase::Current().DiscardUpdates(_root_Login.database);

    CloudStep account = co_await LoadAccount();
    if (!account.done) co_return account;
    CloudStep first = co_await LoadRecords(&IFreshData::dataType_Normal);
    if (!first.done) co_return first;
    CloudStep after = co_await LoadRecords(&IFreshData::dataType_AfterLoad);
    if (!after.done) co_return after;
    CloudStep events = co_await LoadEventData();
    if (!events.done) co_return events;
    EventCheck();
    owner_.userUid = PlayerIds::Instance()->UserUid;
    loaded_ = true;
    co_return CloudStep::Done();
}

engine::Task<CloudStep> KazvenFirebase::LoadAccount() {
    ReadAnswer account = co_await Read(Root.Child(std::string(UserData::SaveKey)).Child(Fuid()));
    if (!account.read) co_return LoadFailed(AccountError, "task error : no answer");
    if (account.value.IsNothing()) co_return CloudStep::Done();
    try {
        UserData::Instance()->LoadPermanentDataFromServer(account.value);
        UserData::Instance()->SaveData();
    } catch (const std::exception& failure) {
        co_return LoadFailed(AccountError, std::string("account Error: ") + failure.what());
    }
    PlayerIds::Instance()->UserUid = UserData::Instance()->ThisUser->UserUid;
    co_return CloudStep::Done();
}

engine::Task<CloudStep> KazvenFirebase::LoadRecords(std::vector<EDataType> (IFreshData::*typesOf)() const) {
    // All reads are on their way together; the managers take their records one kind after the other.
    struct Asked {
        IFreshData* manager;
        EDataType type;
        engine::Task<ReadAnswer> answer;
    };
    std::vector<Asked> all;
    for (IFreshData* manager : InstanceDataManager::Instance()->Managers())
        for (EDataType type : (manager->*typesOf)()) {
            if (type == EDataType::None) continue;
            all.push_back({manager, type,
                           Read(Root.Child(engine::EnumName(type)).Child(PlayerIds::Instance()->UserUid))});
            all.back().answer.Start();
        }
    for (Asked& asked : all) {
        const std::string& kind = engine::EnumName(asked.type);
        ReadAnswer records = co_await asked.answer;
        if (!records.read) co_return LoadFailed(RecordError, "DataLoad Error: " + kind + ": no answer");
        if (records.value.IsNothing()) continue;
        try {
            asked.manager->BeforeDataLoad(asked.type);
            for (const auto& [key, record] : records.value.GetMap())
                if (!record.IsNothing())
                    asked.manager->LoadDataFromServer(asked.type, key, record.IsMap() ? record : Value());
            asked.manager->AfterWork();
        } catch (const std::exception& failure) {
            co_return LoadFailed(RecordError, "DataLoad Error: " + kind + ": " + failure.what());
        }
    }
    co_return CloudStep::Done();
}

engine::Task<CloudStep> KazvenFirebase::LoadEventData() {
    EventSystemManager& pushed = *EventSystemManager::Instance();
    CloudNode push = Root.Child("PUSH");
    engine::Task<ReadAnswer> readEvents = Read(push.Child("EVENT"));
    engine::Task<ReadAnswer> readMarks =
        Read(push.Child("EVENT_RECEIVED_DATA").Child(PlayerIds::Instance()->UserUid));
    readEvents.Start();
    readMarks.Start();
    ReadAnswer events = co_await readEvents;
    ReadAnswer delivered = co_await readMarks;
    // Without the marks, events that the player has had would come again.
    if (!events.read || !delivered.read) co_return LoadFailed(EventError, "pushed events: no answer");
    pushed.ClearData();
    // A faulty one is passed over.
    auto each = [](const engine::Value& node, const std::string& name, auto take) {
        for (const auto& [key, value] : node.GetMap()) {
            try {
                if (!value.IsNothing()) take(key, value);
            } catch (const std::exception& failure) {
                engine::Log::Warn("Cloud", name + " : " + key + ": " + failure.what());
            }
        }
    };
    each(events.value, "event data",
         [&](const std::string& key, const engine::Value& event) { pushed.ReadData(key, event); });
    each(delivered.value, "recvData", [&](const std::string& key, const engine::Value& mark) {
        pushed.ReadCompleteEvent(key, KZUtils::GetLongFromObject(mark["LAST_DATE"]));
    });
    co_return CloudStep::Done();
}

}  // namespace Kazven
