#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// What players do or have reached, as quests, locks, offers, portraits and tutorials count it.
ENGINE_ENUM(EBehaviour, none = 0, dialogue, watch_adv, login_day, character_move, witch_stat_up,
            witch_stat_up_id, witch_stat_total, reach_witch_stat_lv, reach_witch_step, have_witch_skin,
            witch_skin_cnt, pet_lvup, pet_eliteup, pet_potential_roll, pet_growth_up, pet_total_lv,
            pet_reach_lv_cnt, pet_reach_elite_cnt, pet_reach_elite_id, get_pet, get_pet_id, get_pet_R,
            get_pet_U, get_pet_E, get_pet_L, get_pet_water, get_pet_fire, get_pet_nature, get_pet_light,
            get_pet_dark, pet_summon, pickup_summon, summon_book, summon_staff, book_lv_up, staff_lv_up,
            book_merge, staff_merge, equip_merge, have_equipment_id, bundle_open, use_dia, end_lab_research,
            total_research_lv, do_alchemy, complete_research_id, do_decomposition, slain_monster, slain_boss,
            slain_monster_id, slain_boss_id, reach_stg, clr_stg, clr_wave, get_dropitem, clr_tuto,
            tutorial_step, clear_dailyquest, clear_weeklyquest, play_timeattack, play_attr, play_tower,
            play_gold_dg, play_exp_dg, reach_attr_dg_water, reach_attr_dg_fire, reach_attr_dg_nature,
            reach_attr_dg_light, reach_attr_dg_dark, reach_tower, reach_gold_dungeon, reach_exp_dungeon,
            start_expedition, complete_expedition, play_time, play_roulette, use_skill, pet_deck_count,
            use_auto_skill, condition_summon_book, condition_summon_staff, condition_pet_passive,
            condition_pet_elite, condition_pet_potential, condition_pet_growth, condition_collection,
            condition_witch_book_levelup, condition_witch_staff_levelup, condition_inventory, condition_drag,
            condition_drag_contents_lock, condition_total_summon_cnt_pet, condition_fail_by_stg)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EBehaviour;
}
