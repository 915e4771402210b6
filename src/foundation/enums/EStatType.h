#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Everything a stat container holds, by index.
ENGINE_ENUM(EStatType, None = 0, Atk, Def, Hp, Recovery, Cri, CriDmg, AtkPer, DefPer, HpPer, RecoveryPer,
            AtkMulty, DefMulty, HpMulty, RecoveryMulty, GoldPer, BossDmg, SkillDmg, Obsidianper, NormalDmg,
            Count)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EStatType;
}
