#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// What a buff does.
ENGINE_ENUM(EBuffEffectType, none = 0, atk_up, def_up, hp_up, recovery_up, cri_up, cri_dmg_up, aspd_up,
            heal_by_max_hp, heal_dot_by_max_hp, cool_recovery_up, cool_reset, vampire, debuff_dispel,
            exp_potion_up, gold_up, add_damage_normal, add_damage_skill, ignore_damage, ignore_damage_rate,
            immune_cc, kill_hp_under, burn, poison, blood, damage_hp_per, hit_dmg_up_water, hit_dmg_up_fire,
            hit_dmg_up_nature, hit_dmg_up_light, hit_dmg_up_dark, sleep, disarray, slience, freeze)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EBuffEffectType;
}
