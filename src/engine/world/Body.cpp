/*
 * Moves its object once a step, to a target or by its velocities, while it is registered with the
 * FlatWorld.
 */
#include "engine/world/Body.h"

#include "engine/objects/SceneObject.h"
#include "engine/templates/Fields.h"
#include "engine/world/Collider.h"
#include "engine/world/FlatWorld.h"

namespace engine {

ENGINE_COMPONENT(Body);

void Body::Describe(Fields& f) { f("Velocity", Velocity)("AngularVelocity", AngularVelocity); }
void Body::OnEnable() { Get<FlatWorld>().Add(*this); }
void Body::OnDisable() {
    target_.reset();
    Get<FlatWorld>().Remove(*this);
}

void Body::Place(Vec3 position) {
    target_.reset();
    GetTransform().SetPosition(position);
    // A jump is no movement, so the colliders below are told to skip the way between.
    for (Collider* collider : Owner().GetComponentsInChildren<Collider>()) collider->SkipWay();
}

void Body::Stop() {
    target_.reset();
    Velocity = {};
    AngularVelocity = 0;
}

void Body::Move(float step) {
    Transform& transform = Owner().GetTransform();
    // A target takes the place of Velocity for this one step and is then dropped; turning goes on
    // either way.
    if (target_)
        transform.SetPosition(*target_);
    else if (Velocity != Vec2())
        transform.SetPosition(transform.Position() + Velocity * step);
    target_.reset();
    if (AngularVelocity != 0) transform.SetLocalRotation(transform.LocalRotation() + AngularVelocity * step);
}

}  // namespace engine
