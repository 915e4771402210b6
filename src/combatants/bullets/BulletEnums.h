#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Ingame {

// How a bullet flies; Special leaves its path as the last launch has set it.
ENGINE_ENUM(EBulletMovement, None = 0, Homing, Bezier, Special)
ENGINE_ENUM(EBulletResType, Sprite = 0, Skeleton, Particle)
// Whom a launcher aims at.
ENGINE_ENUM(ETargetSearchType, None = 0, Close, Random)
// When it looks for a target: once a burst, for each bullet, all the time; or also when the target is dead.
ENGINE_ENUM(ETargetSearchTime, None = 0, AtFirst, EachSpawn, RealTime, AtFirst_ResearchTargetDead,
            EachSpawn_ResearchTargetDead)
ENGINE_ENUM(EWitchLauncherType, NONE = 0, Bullet, Laser)

}  // namespace Kazven::Ingame
