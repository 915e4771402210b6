/*
 * Passes pointer calls on as events without arguments, which templates connect under the names
 * given here.
 */
#include "foundation/touch/KazvenEventDelegate.h"

#include "engine/templates/Fields.h"

namespace Kazven {

ENGINE_COMPONENT(KazvenEventDelegate);

void KazvenEventDelegate::Describe(engine::Fields& f) {
    f("FuncPointerUp", FuncPointerUp)("FuncPointerDown", FuncPointerDown);
}

}  // namespace Kazven
