#include "screens/menus/QuestShortcut.h"

#include "battle/core/GameManager.h"
#include "foundation/KZUtils.h"
#include "screens/ShortcutManager.h"

namespace Kazven::kzQuestUtil {

namespace {

// Where behaviours are advanced, from the first to the last of each line.
struct Way {
    EBehaviour first, last;
    EContents contents;
};
constexpr Way Ways[] = {
    {EBehaviour::witch_stat_up, EBehaviour::reach_witch_stat_lv, EContents::WitchManagement},
    {EBehaviour::reach_witch_step, EBehaviour::reach_witch_step, EContents::WitchStepup},
    {EBehaviour::have_witch_skin, EBehaviour::witch_skin_cnt, EContents::WitchSkin},
    {EBehaviour::pet_lvup, EBehaviour::pet_lvup, EContents::PetLevelup},
    {EBehaviour::pet_eliteup, EBehaviour::pet_eliteup, EContents::PetElite},
    {EBehaviour::pet_potential_roll, EBehaviour::pet_potential_roll, EContents::PetPotential},
    {EBehaviour::pet_growth_up, EBehaviour::pet_growth_up, EContents::PetGrowthParts},
    {EBehaviour::pet_total_lv, EBehaviour::pet_reach_lv_cnt, EContents::PetLevelup},
    {EBehaviour::pet_reach_elite_cnt, EBehaviour::pet_reach_elite_id, EContents::PetElite},
    {EBehaviour::get_pet, EBehaviour::pet_summon, EContents::SummonPet},
    {EBehaviour::pickup_summon, EBehaviour::pickup_summon, EContents::SummonPickup},
    {EBehaviour::summon_book, EBehaviour::summon_book, EContents::SummonBook},
    {EBehaviour::summon_staff, EBehaviour::summon_staff, EContents::SummonStaff},
    {EBehaviour::book_lv_up, EBehaviour::book_lv_up, EContents::WitchEquipment_Book},
    {EBehaviour::staff_lv_up, EBehaviour::staff_lv_up, EContents::WitchEquipment_Staff},
    {EBehaviour::book_merge, EBehaviour::book_merge, EContents::WitchEquipment_Book},
    {EBehaviour::staff_merge, EBehaviour::staff_merge, EContents::WitchEquipment_Staff},
    {EBehaviour::equip_merge, EBehaviour::have_equipment_id, EContents::WitchEquipment_Book},
    {EBehaviour::bundle_open, EBehaviour::bundle_open, EContents::Inventory},
    {EBehaviour::use_dia, EBehaviour::use_dia, EContents::Summon},
    {EBehaviour::end_lab_research, EBehaviour::total_research_lv, EContents::LabResearch},
    {EBehaviour::do_alchemy, EBehaviour::do_alchemy, EContents::LabAlchemy},
    {EBehaviour::complete_research_id, EBehaviour::complete_research_id, EContents::LabResearch},
    {EBehaviour::clear_dailyquest, EBehaviour::clear_weeklyquest, EContents::Quest},
    {EBehaviour::play_timeattack, EBehaviour::play_timeattack, EContents::TimeAttack},
    {EBehaviour::play_attr, EBehaviour::play_attr, EContents::AttrDungeon},
    {EBehaviour::play_tower, EBehaviour::play_tower, EContents::Tower},
    {EBehaviour::play_gold_dg, EBehaviour::play_gold_dg, EContents::GoldDungeon},
    {EBehaviour::play_exp_dg, EBehaviour::play_exp_dg, EContents::ExpDungeon},
    {EBehaviour::reach_attr_dg_water, EBehaviour::reach_attr_dg_dark, EContents::AttrDungeon},
    {EBehaviour::reach_tower, EBehaviour::reach_tower, EContents::Tower},
    {EBehaviour::reach_gold_dungeon, EBehaviour::reach_gold_dungeon, EContents::GoldDungeon},
    {EBehaviour::reach_exp_dungeon, EBehaviour::reach_exp_dungeon, EContents::ExpDungeon},
    {EBehaviour::start_expedition, EBehaviour::complete_expedition, EContents::Expedition},
    {EBehaviour::pet_deck_count, EBehaviour::pet_deck_count, EContents::PetDeckManagement},
};
EContents WayOf(EBehaviour behaviour) {
    for (const Way& way : Ways)
        if (way.first <= behaviour && behaviour <= way.last) return way.contents;
    return EContents::None;
}

}  // namespace

bool IsShortCutQuest(EBehaviour behaviour) { return WayOf(behaviour) != EContents::None; }

void QuestShortcut(EBehaviour behaviour) {
    if (GameManager::Instance()->isContentsBlock()) KZUtils::Tell("UI_BLOCK_MESSAGE");
    // Whoever cannot go there yet stays where he is.
    else if (EContents contents = WayOf(behaviour);
             contents != EContents::None && ShortcutManager::CheckCondition(contents, true))
        ShortcutManager::GotoContents(contents, {}, true, false);
}

}  // namespace Kazven::kzQuestUtil
