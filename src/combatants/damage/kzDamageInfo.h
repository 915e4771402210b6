#pragma once

#include "engine/data/Enum.h"
#include "engine/math/Vec.h"
#include "engine/objects/Object.h"

namespace Kazven::Ingame {

class CharacterBehaviour;

ENGINE_ENUM(EDamageType, Normal = 0, Skill, Buff, Heal, Count)

// One hit on its way through the damage pipeline.
struct kzDamageInfo {
    engine::Vec3 position;  // where its number shows
    float damage = 0;
    EDamageType damageType = EDamageType::Normal;
    bool isCri = false;
    engine::Ref<CharacterBehaviour> attacker, target;
};

// What skills are told about the hit that woke them.
struct InvokeEventData {
    engine::Ref<CharacterBehaviour> attacker;
    float damage = 0;
};

}  // namespace Kazven::Ingame
