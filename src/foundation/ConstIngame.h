#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/data/OrderedMap.h"
#include "engine/math/Vec.h"

namespace Kazven {

// The hash by which effects are named in code and tables; 0 for the empty text.
constexpr int32_t StringHash(std::string_view text) {
    uint32_t hash = text.empty() ? 0 : 2166136261u;
    for (char letter : text) hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
    return static_cast<int32_t>(hash);
}

namespace ConstIngame {

// The places of the battlefield by name: P<row><column> for monsters, S<row>1 where they come in, O11 to O13
// outside.
const engine::OrderedMap<std::string, engine::Vec3>& MONSTER_POS_DIC();
// Where the monster of a place comes in.
const engine::OrderedMap<std::string, std::string>& MONSTER_START_POS_DIC();

inline constexpr int MAX_WAVE_SCRIPT = 25;
inline constexpr float MONSTER_DURATION_FACTOR = 5;
inline constexpr float BOSS_REWARD_RATE = 2;
inline constexpr float GOLD_BOSS_REWARD_RATE = 100;
inline constexpr float GOLD_BOSS_PROB = 0.01f;
inline constexpr float NEIGHBOR_MAGNITUDE_SQAURE = 50;

inline constexpr int32_t VFX_DEAD = StringHash("Dead");
inline constexpr int32_t VFX_LORD_DIRECT_ATTACK = StringHash("VFXLordDirectAttack");
inline constexpr int32_t VFX_HEAL_HASH = StringHash("vfx_healing");
inline constexpr int32_t VFX_IGNITE = StringHash("VFXIgnite");
inline constexpr int32_t VFX_POISON_AOE_DMG = StringHash("VFXPoisonAoEDmg");
inline constexpr int32_t VFX_LORD_SKILL_FIRE_3 = StringHash("VFXLordSkillFire03");
inline constexpr int32_t VFX_SHOCK = StringHash("VFXShock");
inline constexpr int32_t VFX_BURN = StringHash("VFXBurn");
inline constexpr int32_t VFX_ACCEL = StringHash("VFXAccel");
inline constexpr int32_t VFX_POISON = StringHash("VFXPoison");

}  // namespace ConstIngame

}  // namespace Kazven
