/*
 * The wait runs as a detached task instead of a routine of the component, which is how it outlasts
 * the hiding of the object.
 */
#include "foundation/motion/AutoDestroy.h"

#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"

namespace Kazven::Action {

ENGINE_COMPONENT(AutoDestroy);

namespace {

engine::Task<> DestroyLater(engine::Ref<engine::SceneObject> object, float delay) {
    co_await engine::Seconds(delay);
    engine::Destroy(object);
}

}  // namespace

void AutoDestroy::Start() { DestroyLater(Owner(), Delay).Detach(); }
void AutoDestroy::Describe(engine::Fields& f) { f("Delay", Delay); }

}  // namespace Kazven::Action
