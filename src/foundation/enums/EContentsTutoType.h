#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// The guided tours.
ENGINE_ENUM(EContentsTutoType, PetSkill = 0, ChallengeBoss, WitchStatLevelup, WitchBookSummon, WitchBook,
            PetDeck, AutoSkill, WitchStaffSummon, WitchStaff, PetSummon, PetLevelup, WitchStepup, PetPassive,
            PetEliteup, PetPotential, AttrDungeon, PetGrowth, GoldDungeon, Tower, TimeAttack, Lab_Research,
            Lab_Alchemy, Collection, Expedition, UserBuff, WitchBookLevelup, WitchStaffLevelup, Inventory,
            ExpDungeon)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EContentsTutoType;
}
