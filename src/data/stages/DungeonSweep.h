#pragma once

#include <string>
#include <vector>

#include "data/framework/Reward.h"
#include "foundation/enums/EBehaviour.h"
#include "foundation/enums/EStageType.h"
#include "foundation/enums/eItemLogResult.h"

namespace Kazven::Data {

// Clears of a step that was won before, without a fight: each takes a ticket.
struct DungeonSweep {
    EStageType type = EStageType::AttrDungeon;
    std::string step;  // as players read it
    int ticketId = 0;
    eItemLogResult log = eItemLogResult::UNKNOWN;
    std::vector<Reward> rewards;  // of one clear
    EBehaviour behaviour = EBehaviour::none;
    float multiplier = 1;

    // Pays, grants and counts. What came; nothing when the tickets could not be paid.
    std::vector<Reward> Run(int count) const;
};

}  // namespace Kazven::Data
