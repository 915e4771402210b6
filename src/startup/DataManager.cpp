#include "startup/DataManager.h"

#include "data/goals/MiscellaneousData.h"
#include "data/profile/PortraitsData.h"
#include "data/profile/PostData.h"
#include "data/profile/SettingData.h"
#include "data/profile/UserConditionData.h"
#include "data/profile/UserData.h"
#include "data/profile/UserResetData.h"
#include "data/stages/StagesData.h"
#include "engine/core/Log.h"
#include "items/collection/CollectionData.h"
#include "items/equipment/EquipmentsData.h"
#include "items/expedition/Expedition.h"
#include "items/inventory/DropEventsData.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "progress/events/TotalEventsData.h"
#include "progress/quests/QuestsData.h"
#include "screens/tutorials/TutorialsData.h"
#include "stats/decks/DeckData.h"
#include "stats/monsters/MonstersData.h"
#include "stats/pets/PetsData.h"
#include "stats/skills/SkillsData.h"
#include "stats/witch/WitchsData.h"

namespace Kazven {

using namespace Data;

ENGINE_COMPONENT(DataManager);

namespace {

template <class... Components>
void Add(engine::SceneObject& root) {
    (root.AddComponent<Components>(), ...);
}

}  // namespace

DataManager& DataManager::MakeRoot() {
    engine::SceneObject& root = engine::CreateObject("DataManager");
    // The profile and the witch read the stages; equipment dresses the witch; items count pets, equipment and
    // skins as items; the laboratory draws pets.
    Add<SettingData, MiscellaneousData, SkillsData, MonstersData, StagesData, UserData, DeckData, WitchsData,
        EquipmentsData, PetsData, ItemsData, UserConditionData, UserResetData, LabsData, CollectionData,
        ExpeditionData, PortraitsData, PostData, DropEventsData, QuestsData, TutorialsData, TotalEventsData>(
        root);
    return root.AddComponent<DataManager>();
}

void DataManager::DestroyRoot() {
    InstanceDataManager::Instance()->Clear();
    if (DataManager* living = Existing()) engine::Destroy(living->Owner());
}

engine::Task<bool> DataManager::LoadDataTableAllAsync() {
    std::vector<IData*> components;
    for (engine::Component* component : Owner().GetComponents<engine::Component>())
        if (auto* data = dynamic_cast<IData*>(component)) components.push_back(data);
    max = static_cast<int>(components.size());
    try {
        for (current = 0; current < max; ++current)
            co_await components[static_cast<size_t>(current)]->InitializeAsync();
        for (IData* component : components) component->AfterInitialize();
    } catch (const std::exception& failure) {
        engine::Log::Error("DataManager", failure.what());
        co_return false;
    }
    co_return true;
}

}  // namespace Kazven
