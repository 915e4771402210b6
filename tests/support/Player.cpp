#include "support/Player.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "data/goals/BehaviourTracker.h"
#include "data/profile/UserData.h"
#include "engine/assets/Catalogue.h"
#include "engine/core/Files.h"
#include "engine/templates/Templates.h"
#include "online/gameserver/VirtualServerManager.h"
#include "startup/ConnectFloors.h"
#include "startup/DataManager.h"
#include "stats/GlobalBuffManager.h"

using namespace Kazven;
using namespace Kazven::Data;

namespace {

// What the cloud database gives back of a record: lists come as maps, and what is empty does not come at all.
engine::Value Stored(const engine::Value& value) {
    if (!value.IsMap() && !value.IsList()) return value;
    engine::ValueMap kept;
    auto keep = [&kept](const std::string& key, const engine::Value& child) {
        engine::Value stored = Stored(child);
        if (!stored.IsNothing()) kept.Set(key, stored);
    };
    for (const auto& [key, child] : value.GetMap()) keep(key, child);
    for (size_t i = 0; i < value.GetList().size(); ++i) keep(std::to_string(i), value[i]);
    return kept.Empty() ? engine::Value() : engine::Value(kept);
}

}  // namespace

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
    Load();
}

void Player::Load() {
    auto loading = DataManager::MakeRoot().LoadDataTableAllAsync();
    loading.Start();
    for (int frame = 0; frame < 1000 && !loading.IsDone(); ++frame) Frame(0);
    ASSERT_TRUE(loading.IsDone() && loading.Result()) << "the tables did not load";

    if (!account.IsNothing()) UserData::Instance()->LoadPermanentDataFromServer(account);
    auto load = [this](auto typesOf) {
        for (IFreshData* manager : InstanceDataManager::Instance()->Managers())
            for (EDataType type : (manager->*typesOf)()) {
                auto node = stored.find(type);
                if (node == stored.end()) continue;
                manager->BeforeDataLoad(type);
                for (const auto& [key, record] : node->second) manager->LoadDataFromServer(type, key, record);
                manager->AfterWork();
            }
    };
    load(&IFreshData::dataType_Normal);
    load(&IFreshData::dataType_AfterLoad);
    GlobalBuffManager::Instance()->CleanComputeBuffAll();
    BehaviourTracker::Instance()->Enable = true;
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
    for (IFreshData* manager : InstanceDataManager::Instance()->Managers()) {
        for (const auto& [type, records] : manager->Modifiyer_Dic)
            for (const auto& record : records)
                stored[type].Set(record->UID(), Stored(record->ToDictionary()));
        for (const auto& [type, records] : manager->Remove_Dic)
            for (const auto& record : records) stored[type].Remove(record->UID());
    }
    if (UserData::Instance()->mbModifiyer) account = Stored(UserData::Instance()->JsonStr());
    BehaviourTracker::Instance()->Enable = false;
    DataManager::DestroyRoot();
    Frame(0);
    Load();
}
