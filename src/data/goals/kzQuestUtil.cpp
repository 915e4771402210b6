#include "data/goals/kzQuestUtil.h"

#include "data/goals/BehaviourTracker.h"
#include "data/goals/ContentsLock.h"
#include "data/goals/TutorialStepInfo.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/data/Format.h"
#include "foundation/KZLocalization.h"
#include "foundation/OuterServices.h"
#include "items/collection/CollectionData.h"
#include "items/equipment/EquipmentsData.h"
#include "items/lab/LabsData.h"
#include "stats/decks/DeckData.h"
#include "stats/monsters/MonstersData.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::kzQuestUtil {

using namespace Data;

namespace {

// Members that follow each other in both enumerations.
template <class E>
E Following(EBehaviour behaviour, EBehaviour first, E firstMember) {
    return static_cast<E>(static_cast<int>(behaviour) - static_cast<int>(first) +
                          static_cast<int>(firstMember));
}

}  // namespace

std::optional<int> GetBehaviourValue(EBehaviour behaviour, int keyId) {
    using enum EBehaviour;
    auto& witchs = *WitchsData::Instance();
    auto& pets = *PetsData::Instance();
    auto& stages = *StagesData::Instance();
    switch (behaviour) {
        case witch_stat_total: return witchs.GetWitchTotalStatLv();
        case reach_witch_stat_lv: return witchs.GetWitchStatLv(keyId);
        case reach_witch_step: return witchs.CurrentWitch() ? witchs.CurrentWitch()->WitchStep + 1 : 0;
        case have_witch_skin: return witchs.CheckConditionSkin(keyId);
        case witch_skin_cnt: return witchs.GetWitchSkinCount();
        case pet_total_lv: return pets.GetTotalPetLv();
        case pet_reach_lv_cnt: return pets.GetDragonLvCount(keyId);
        case pet_reach_elite_cnt: return pets.GetPetEliteCount(keyId);
        case pet_reach_elite_id: return pets.GetPetEliteCountById(keyId);
        case get_pet: return static_cast<int>(pets.PetObjectDic.Size());
        case get_pet_id: return pets.GetDragonStack(keyId);
        case get_pet_R:
        case get_pet_U:
        case get_pet_E:
        case get_pet_L: return pets.FindPetCountByRank(Following(behaviour, get_pet_R, ERank::R));
        case get_pet_water:
        case get_pet_fire:
        case get_pet_nature:
        case get_pet_light:
        case get_pet_dark: return pets.FindPetCountByAttr(Following(behaviour, get_pet_water, EAttr::Water));
        case have_equipment_id: return EquipmentsData::Instance()->HaveEquipment(keyId);
        case total_research_lv: return LabsData::Instance()->GetTotalResearchLv();
        case complete_research_id: return LabsData::Instance()->GetResearchLv(keyId);
        case reach_stg: return UserData::Instance()->HighestStage();
        case reach_attr_dg_water:
        case reach_attr_dg_fire:
        case reach_attr_dg_nature:
        case reach_attr_dg_light:
        case reach_attr_dg_dark:
            return stages.attrDungeonSaveData->GetAttrStep(
                Following(behaviour, reach_attr_dg_water, EAttr::Water));
        case reach_tower: return stages.towerSaveData->totalClear;
        case reach_gold_dungeon: return stages.GoldDungeonInstance->BestStep + 1;
        case reach_exp_dungeon: return stages.ExpDungeonSaveInst->currStage + 1;
        case pet_deck_count: return DeckData::Instance()->CurrDeck()->Count();
        case condition_pet_passive:
        case condition_pet_potential:
        case condition_pet_growth:
        case condition_witch_book_levelup:
        case condition_witch_staff_levelup:
        case condition_inventory:
        case condition_drag: return 0;
        case condition_collection:
            return ContentsLock::CheckCondition(EContents::Collection, false) &&
                   CollectionData::Instance()->CheckCollection();
        case condition_drag_contents_lock:
            return UserData::Instance()->HighestStage() > 0 || stages.ChallengeStage;
        case condition_total_summon_cnt_pet: return BehaviourTracker::Get(pet_summon);
        case condition_fail_by_stg: return stages.CurrStage();
        default: return Outer().ProgressOf(behaviour);
    }
}

std::string GetQuestDesc(EBehaviour type, const std::string& locKey, int keyId, int value) {
    using enum EBehaviour;
    if (locKey.empty() || type < watch_adv || type > use_auto_skill) return "";
    auto fill = [&](auto&&... values) { return KZLocalization::Format(locKey, values...); };
    switch (type) {
        case watch_adv:
        case login_day:
        case character_move:
        case clr_tuto:
        case use_skill:
        case use_auto_skill: return KZLocalization::Get(locKey);
        case witch_stat_up_id:
        case reach_witch_stat_lv: {
            const WitchStatInfo* stat = WitchsData::Instance()->FindWitchStatInfo(keyId);
            return fill(stat ? stat->StatName() : "", value);
        }
        case have_witch_skin: return fill(WitchsData::Instance()->GetWitchSkinName(keyId));
        case pet_reach_lv_cnt:
        case pet_reach_elite_cnt: return fill(keyId, value);
        case pet_reach_elite_id:
        case get_pet_id: {
            const PetInfo* pet = PetsData::Instance()->FindDragonInfoById(keyId);
            return fill(pet ? pet->Name() : "", value);
        }
        case have_equipment_id: {
            const EquipmentInfo* equipment = EquipmentsData::Instance()->GetEquipmentInfoById(keyId);
            return equipment ? fill(equipment->Name()) : "";
        }
        case complete_research_id:
        case do_decomposition: return "";
        case slain_monster_id:
        case slain_boss_id: return fill(MonstersData::Instance()->FindTableInfo(keyId).Name(), value);
        case reach_stg: {
            const StageInfo* stage = StagesData::Instance()->GetMainStageInfo(value);
            return fill(stage ? engine::Format("{0}-{1}", stage->episodeId, stage->episodStageId)
                              : std::to_string(value));
        }
        case tutorial_step: {
            const TutorialStepInfo* step = Outer().GuideStep(value);
            return step ? fill(step->index) : "";
        }
        default: return fill(value);
    }
}

}  // namespace Kazven::kzQuestUtil
