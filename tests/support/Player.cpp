#include "support/Player.h"

#include <gtest/gtest.h>

#include "data/framework/SaveSchedule.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/PlayerIds.h"
#include "data/profile/UserData.h"
#include "engine/assets/Catalogue.h"
#include "engine/core/Files.h"
#include "engine/templates/Templates.h"
#include "local/cloud/LocalCloud.h"
#include "online/cloud/KazvenFirebase.h"
#include "startup/ConnectFloors.h"
#include "startup/DataManager.h"
#include "stats/GlobalBuffManager.h"

using namespace Kazven;
using namespace Kazven::Data;

Player::Player(const Tables& tables, const std::filesystem::path& content) : World(content) {
    auto& catalogue = engine::Get<engine::Catalogue>();
    for (const auto& file : std::filesystem::directory_iterator("content/tables"))
        catalogue.Put(file.path().stem(), *engine::ReadFile(file.path()), "table");
    for (const auto& [name, csv] : tables) catalogue.Put(name, csv, "table");
    if (content.empty())
        for (const char* shown : {"MiniLoading", "PopupMessage", "Toast"})
            engine::Templates::Parse(shown, "{}");
    SetClock("2026-12-22 12:00:00");
    ConnectFloors();
    SignIn();
    Load();
}

void Player::SignIn() {
    engine::Get<LocalCloud>();
    KazvenFirebase& cloud = *KazvenFirebase::Instance();
    cloud.Active = true;
    cloud.loginType = ELoginType::Debug;
    cloud.DebugUUID = "cloud-id";
    cloud.Root = {"shard0", {}};
    PlayerIds::Instance()->Fuid = cloud.DebugUUID;
    PlayerIds::Instance()->UserUid = "player";
}

void Player::Load() {
    bool hasTables = Finish(DataManager::MakeRoot().LoadDataTableAllAsync());
    ASSERT_TRUE(hasTables) << "the tables did not load";
    CloudStep records = Finish(KazvenFirebase::Instance()->LoadData());
    ASSERT_TRUE(records.done) << records.error;
    GlobalBuffManager::Instance()->CleanComputeBuffAll();
    BehaviourTracker::Initialize();
}

std::vector<std::string> Player::TakeMarks() {
    std::vector<std::string> marks;
    auto collect = [&marks](const RecordMarks& byType, const char* how) {
        for (const auto& [type, records] : byType)
            for (const auto& record : records)
                marks.push_back(how + engine::EnumName(type) + "/" + record->UID());
    };
    for (IFreshData* manager : InstanceDataManager::Instance()->Managers()) {
        collect(manager->Modifiyer_Dic, "");
        collect(manager->Remove_Dic, "-");
        manager->ClearFresh();
    }
    if (UserData::Instance()->mbModifiyer) marks.push_back("userdatas");
    UserData::Instance()->mbModifiyer = false;
    return marks;
}

void Player::Restart() {
    KazvenFirebase& cloud = *KazvenFirebase::Instance();
    SaveSchedule::Instance();  // without it nothing may be written
    cloud.DB_Connect = true;
    bool isStored = false;
    cloud.ForceSaveToRealtimeDatabase([&isStored](bool stored) { isStored = stored; });
    while (cloud.IsSaving()) Frame(0);
    EXPECT_TRUE(isStored);
    cloud.DB_Connect = false;
    BehaviourTracker::Instance()->Enable = false;
    DataManager::DestroyRoot();
    Frame(0);
    Load();
}
