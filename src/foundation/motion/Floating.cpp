/*
 * Hands the whole motion to a single tween, relative to where the object is when DoAction runs, be
 * it from Start or from a template.
 */
#include "foundation/motion/Floating.h"

#include "engine/motion/Tween.h"
#include "engine/templates/Fields.h"

namespace Kazven::Action {

ENGINE_COMPONENT(Floating);

void Floating::Start() {
    if (AutoStart) DoAction();
}

void Floating::DoAction() {
    engine::Tween::MoveBy(Owner(), {0, PosY}, Duration).Ease(engine::Ease::InQuad).PingPong();
}

void Floating::Describe(engine::Fields& f) {
    f("AutoStart", AutoStart)("PosY", PosY)("Duration", Duration).Operation("DoAction", &Floating::DoAction);
}

}  // namespace Kazven::Action
