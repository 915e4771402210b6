#include "online/startup/ConnectRules.h"

#include "battle/core/GameManager.h"
#include "data/goals/BehaviourTracker.h"
#include "foundation/OuterServices.h"
#include "progress/events/TotalEventsData.h"
#include "progress/quests/QuestsData.h"
#include "progress/tutorials/TutorialsData.h"
#include "stats/pets/PetsData.h"
#include "ui/kzNotifyManager.h"

namespace Kazven {

using namespace Data;

namespace {

template <class Manager>
BehaviourTracker::Listener Tell() {
    return [](EBehaviour key, int value, int id) {
        if (auto* manager = Manager::Existing()) manager->Append(key, value, id);
    };
}

std::optional<int> ProgressOf(EBehaviour behaviour) {
    switch (behaviour) {
        case EBehaviour::clr_tuto: return TutorialsData::Instance()->IsDoneTutorial();
        case EBehaviour::tutorial_step: {
            const auto& progress = TutorialsData::Instance()->TutorialProgressInstance;
            return progress ? progress->CurrTutoStep : 0;
        }
        case EBehaviour::clear_dailyquest: return QuestsData::Instance()->GetDailyQuestCompleteCount();
        case EBehaviour::clear_weeklyquest: return QuestsData::Instance()->GetWeeklyQuestCompleteCount();
        case EBehaviour::condition_summon_book:
            return kzNotifyManager::HasBetterThanWorn(EEquipmentType::Book);
        case EBehaviour::condition_summon_staff:
            return kzNotifyManager::HasBetterThanWorn(EEquipmentType::Staff);
        // Whoever has promoted one knows how.
        case EBehaviour::condition_pet_elite:
            return !PetsData::Instance()->GetPetEliteCount(1) && kzNotifyManager::CheckNotifyPetManagement();
        default: return std::nullopt;
    }
}

}  // namespace

void ConnectRules() {
    BehaviourTracker& tracker = *BehaviourTracker::Instance();
    tracker.Quests = Tell<QuestsData>();
    tracker.Guide = Tell<TutorialsData>();
    tracker.Events = Tell<TotalEventsData>();
    tracker.CounterOf = [](EBehaviour key) {
        auto* quests = QuestsData::Existing();
        return quests ? quests->BehaviourDic.FindPointee(key) : nullptr;
    };

    OuterServices& outer = Outer();
    outer.ForceSave = GameManager::ForceSave;
    outer.ForceSave2 = GameManager::ForceSave2;
    outer.ProgressOf = ProgressOf;
    outer.GuideStep = [](int place) { return TutorialsData::Instance()->GetTutorialStepInfo(place); };
}

}  // namespace Kazven
