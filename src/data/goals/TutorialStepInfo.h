#pragma once

#include <string>
#include <vector>

#include "data/framework/Reward.h"
#include "foundation/enums/EBehaviour.h"

namespace Kazven::Data {

class Row;

// Marks of single goals of the guide. Nothing follows them at present.
ENGINE_ENUM(ETutorialSpecialKey, none, mix_free, mix_card, mix_materials, evolution_free, transfer_free,
            summon_pet_free, summon10_free, pointing_lvup, pointing_inuse, pointing_powerup,
            pointing_summon_relic, pointing_lord_skill_2, pointing_summon_equip, pointing_equip,
            pointing_regression, pointing_deck)

// A goal of the guide; a row of TutorialBasicTable.
struct TutorialStepInfo {
    int step = 0, index = 0;  // for the red dots; as shown
    EBehaviour questType = EBehaviour::none;
    int questValue = 0, keyId = 0;
    std::string descKey;
    std::vector<Reward> rewardArray;  // six places, some of them empty
    ETutorialSpecialKey specialKey = ETutorialSpecialKey::none;

    explicit TutorialStepInfo(const Row& row);
    std::string desc() const;
};

}  // namespace Kazven::Data
