/*
 * Registers the three operations for the base class, so a derived motion offers them by calling
 * this Describe from its own.
 */
#include "foundation/motion/KazvenAction.h"

#include "engine/templates/Fields.h"

namespace Kazven::Action {

void KazvenAction::Describe(engine::Fields& f) {
    f.Operation("Ready", &KazvenAction::Ready)
        .Operation("Play", &KazvenAction::Play)
        .Operation("Rewind", &KazvenAction::Rewind);
}

}  // namespace Kazven::Action
