#pragma once

#include "engine/objects/Component.h"
#include "engine/routines/Task.h"

namespace Kazven::Data {
enum class EDeckType : int;
}

namespace Kazven::Ingame {

// Keeps the pets on the battlefield in line with the preset that fights, while the player changes it. Lies beside
// the CharacterProducer.
class FieldTeam final : public engine::Component {
public:
    // A preset has changed. Others than the one that fights change nothing.
    static void Follow(Data::EDeckType preset);

private:
    engine::Task<> Change();

    engine::Routine changing_;
};

}  // namespace Kazven::Ingame
