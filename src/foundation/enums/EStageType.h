#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// The modes of battle.
ENGINE_ENUM(EStageType, Main = 0, Tower, AttrDungeon, WitchStepupDungeon, GoldDungeon, ExpDungeon, TimeAttack)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EStageType;
}
