/*
 * Moves the bodies in each fixed step, then finds which colliders have met and tells their
 * objects. A step takes a snapshot of the solid colliders, gathers contacts and touches from it
 * and tells them only afterwards, since a handler may change the lists. Triggers are tested along
 * their whole way, solid ones among themselves only where they end up. Stay numbers show whether a
 * collider has been switched off or has begun anew since it was noted. Ray and place queries walk
 * the lists with the present transforms, not the snapshot.
 */
#include "engine/world/FlatWorld.h"

#include <algorithm>
#include <bit>
#include <cmath>

#include "engine/objects/RunHook.h"
#include "engine/objects/SceneObject.h"
#include "engine/world/Body.h"
#include "engine/world/Collider.h"
#include "engine/world/RayCast.h"

namespace engine {

namespace {

constexpr int SearchesForTouch = 10;  // halvings of a step: to a thousandth of it

bool Near(const Rect& a, const Rect& b) {
    Vec2 aMax = a.Max(), bMax = b.Max();
    return a.position.x <= bMax.x && b.position.x <= aMax.x && a.position.y <= bMax.y &&
           b.position.y <= aMax.y;
}

// The lower values of both. Unlike std::min it compiles without jumps, which nobody could foresee here.
Vec2 Lowest(Vec2 a, Vec2 b) { return {a.x < b.x ? a.x : b.x, a.y < b.y ? a.y : b.y}; }

Shape Moved(Shape shape, Vec2 way) {
    for (size_t i = 0; i < shape.count; ++i) shape.points[i] += way;
    return shape;
}

template <class Hook>
void TellObject(SceneObject& object, const char* name, Hook hook) {
    for (size_t i = 0; i < object.Components().size(); ++i)
        if (Component& component = *object.Components()[i]; component.IsActive())
            RunHook(component, name, hook);
}

}  // namespace

// --- finding what is near

void FlatWorld::Nearby::Axis::Cut(float from, float to, size_t words) {
    low = from;
    high = to;
    // The far edge falls in the last slice: an area from 0 to 126 gives 0.5 slices a unit, so 126
    // lands in slice 63. Without any width all share slice 0.
    slicesPerUnit = to > from ? (Slices - 1) / (to - from) : 0;
    begun.assign(Slices * words, 0);
    lasting.assign(Slices * words, 0);
}
// What lies beyond the area, or nowhere, counts to the slice at its edge.
size_t FlatWorld::Nearby::Axis::SliceOf(float place) const {
    // A NaN place becomes `low`, because std::max returns its first argument when the comparison
    // fails.
    float slice = (std::min(std::max(low, place), high) - low) * slicesPerUnit;
    return slice < Slices ? static_cast<uint32_t>(slice) : 0;  // NaN if somebody is infinitely far away
}
void FlatWorld::Nearby::Axis::Add(size_t solid, float from, float to, size_t words) {
    uint64_t bit = uint64_t{1} << solid % 64;
    begun[SliceOf(from) * words + solid / 64] |= bit;
    lasting[SliceOf(to) * words + solid / 64] |= bit;
}
// Afterwards a slice of `begun` holds all that begin in it or before, and one of `lasting` all
// that end in it or after. The second loop runs backwards because each slice takes over the
// finished one behind it.
void FlatWorld::Nearby::Axis::Sum(size_t words) {
    for (size_t i = words; i < begun.size(); ++i) begun[i] |= begun[i - words];
    for (size_t i = lasting.size() - words; i-- > 0;) lasting[i] |= lasting[i + words];
}

// Keeps a pointer to the list, which must stay unchanged until the last ForNear of the step.
void FlatWorld::Nearby::Fill(const std::vector<Placed>& solids) {
    placed_ = &solids;
    words_ = (solids.size() + 63) / 64;
    if (solids.empty()) return;
    Vec2 low = solids.front().bounds.Min(), high = solids.front().bounds.Max();
    for (const Placed& solid : solids) {
        Vec2 from = solid.bounds.Min(), to = solid.bounds.Max();
        low = {std::min(low.x, from.x), std::min(low.y, from.y)};
        high = {std::max(high.x, to.x), std::max(high.y, to.y)};
    }
    x_.Cut(low.x, high.x, words_);
    y_.Cut(low.y, high.y, words_);
    for (size_t i = 0; i < solids.size(); ++i) {
        Vec2 from = solids[i].bounds.Min(), to = solids[i].bounds.Max();
        x_.Add(i, from.x, to.x, words_);
        y_.Add(i, from.y, to.y, words_);
    }
    x_.Sum(words_);
    y_.Sum(words_);
}

template <class Action>
void FlatWorld::Nearby::ForNear(const Rect& box, Action action) const {
    if (!words_) return;
    Vec2 from = box.Min(), to = box.Max();
    // Two spans meet when each begins no later than the other ends: begun by the end of the box,
    // and lasting to its start, along both axes.
    const uint64_t* masks[]{&x_.begun[x_.SliceOf(to.x) * words_], &x_.lasting[x_.SliceOf(from.x) * words_],
                            &y_.begun[y_.SliceOf(to.y) * words_], &y_.lasting[y_.SliceOf(from.y) * words_]};
    for (size_t word = 0; word < words_; ++word)
        for (uint64_t near = masks[0][word] & masks[1][word] & masks[2][word] & masks[3][word]; near;
             near &= near - 1) {
            // The lowest set bit is the next index, and `near - 1` helps to clear it: 0b1100 gives
            // 2, then 3.
            size_t solid = word * 64 + static_cast<size_t>(std::countr_zero(near));
            // Slices are coarse, so the exact boxes decide.
            if (Near(box, (*placed_)[solid].bounds)) action(solid);
        }
}

// --- a step

void FlatWorld::FixedStep(float step) {
    for (Body* body : bodies_) body->Move(step);
    Regroup();

    // From here until FindTouches is done no handler runs, so placed_[i] belongs to solids_[i] and
    // a solid collider's place_ is an index into both.
    placed_.clear();
    for (Collider* solid : solids_) placed_.push_back(Place(*solid));
    nearby_.Fill(placed_);
    contacts_.clear();
    for (Collider* trigger : triggers_) FindContacts(Place(*trigger));
    FindTouches();

    TellContacts();
    TellTouches();
}

// Works on a copy, since Remove and Add reorder the lists. Remove also ends the collider's
// touches, so handlers can run in here.
void FlatWorld::Regroup() {
    std::vector<Collider*> changed;
    std::ranges::copy_if(solids_, std::back_inserter(changed), &Collider::Trigger);
    std::ranges::copy_if(triggers_, std::back_inserter(changed), std::not_fn(&Collider::Trigger));
    for (Collider* collider : changed) {
        if (!collider->list_) continue;  // one before it has let go, and somebody switched this one off
        Remove(*collider);
        Add(*collider);
    }
}

// Replaces what is remembered of the last step, so it must run just once a step for each collider:
// a second call would find no way.
FlatWorld::Placed FlatWorld::Place(Collider& collider) {
    float extent = std::exchange(collider.extent_, collider.Extent());
    if (collider.extent_ > extent) BeginStay(collider);
    Affine toWorld = collider.Owner().GetTransform().ToWorld();
    Vec2 now{toWorld.tx, toWorld.ty};
    Vec2 way = collider.isNew_ ? Vec2() : now - collider.last_;
    collider.last_ = now;
    collider.isNew_ = false;
    Shape shape = collider.MakeShape(toWorld);
    Rect bounds = shape.Bounds();
    // A box now at (10, 10) that moved by (3, -2) was at (7, 12): the lowest corner is (7, 10),
    // and the size grows by 3 and 2.
    bounds.position = Lowest(bounds.position, bounds.position - way);
    bounds.size += {std::abs(way.x), std::abs(way.y)};
    return {&collider, way, shape, bounds};
}

void FlatWorld::FindContacts(const Placed& trigger) {
    Collider& collider = *trigger.collider;
    inside_.clear();
    size_t first = contacts_.size();
    nearby_.ForNear(trigger.bounds, [&](size_t index) {
        const Placed& solid = placed_[index];
        if (&solid.collider->Owner() == &collider.Owner()) return;
        bool isInside = Overlap(trigger.shape, solid.shape);
        // Noted before the known ones are left out, so that the list holds all that overlap now.
        // One that was merely passed is not in it and can be met again.
        if (isInside) inside_.push_back(solid.collider->stay_);
        if (std::ranges::find(collider.inside_, solid.collider->stay_) != collider.inside_.end()) return;
        // The way as the solid one sees it.
        Vec2 way = trigger.way - solid.way;
        // With the solid one held still, the trigger's shape is swept back to where it came from.
        // Equal ways leave nothing to sweep.
        if (!isInside && (way == Vec2() || !Overlap(trigger.shape.Swept(-way), solid.shape))) return;
        contacts_.push_back({&collider, solid.collider, collider.stay_, solid.collider->stay_, 0,
                             Distance(trigger.bounds.Center(), solid.bounds.Center())});
    });
    std::swap(collider.inside_, inside_);
    if (contacts_.size() < first + 2) return;

    for (size_t i = first; i < contacts_.size(); ++i) {
        const Placed& solid = placed_[contacts_[i].solid->place_];
        Vec2 way = trigger.way - solid.way;
        Shape before = Moved(trigger.shape, -way);
        // `touches` is a share at which they overlap, `apart` a lower one at which they do not, or
        // the start. A longer sweep covers all of a shorter one, so halving closes in on the first
        // touch: overlap at 0.5 but not at 0.25 leaves the span between these.
        float touches = 1, apart = 0;  // shares of the step
        for (int search = 0; search < SearchesForTouch; ++search) {
            float middle = (touches + apart) / 2;
            (Overlap(before.Swept(way * middle), solid.shape) ? touches : apart) = middle;
        }
        contacts_[i].when = touches;
    }
    std::stable_sort(contacts_.begin() + static_cast<std::ptrdiff_t>(first), contacts_.end(),
                     [](const Contact& a, const Contact& b) {
                         return a.when != b.when ? a.when < b.when : a.apart < b.apart;
                     });
}

void FlatWorld::TellContacts() {
    for (const Contact& contact : contacts_) {
        // A handler called earlier in this loop may have switched a side off, which makes its stay
        // 0, or off and on, which gives it a new number.
        if (contact.trigger->stay_ != contact.triggerStay || contact.solid->stay_ != contact.solidStay)
            continue;
        TellObject(contact.trigger->Owner(), "OnTriggerEnter",
                   [&](Component& component) { component.OnTriggerEnter(*contact.solid); });
    }
}

// --- solid ones among themselves

void FlatWorld::FindTouches() {
    begun_.clear();
    ended_.clear();
    for (size_t i = 0; i < placed_.size(); ++i) {
        Collider& collider = *placed_[i].collider;
        nearby_.ForNear(placed_[i].bounds, [&](size_t near) {
            Collider& other = *placed_[near].collider;
            // `near > i` takes each pair once, as the search finds it from both sides.
            if (near > i && &other.Owner() != &collider.Owner() && !IsTouching(collider, other) &&
                Overlap(placed_[i].shape, placed_[near].shape))
                begun_.push_back({&collider, &other});
        });
        // Partners that have parted may no longer be near, hence the walk through touching_
        // instead of a search.
        for (Collider* other : collider.touching_)
            if (other->place_ > i && !Overlap(placed_[i].shape, placed_[other->place_].shape))
                ended_.push_back({&collider, other});
    }
}

bool FlatWorld::IsTouching(const Collider& a, const Collider& b) {
    return std::ranges::find(a.touching_, &b) != a.touching_.end();
}

void FlatWorld::TellTouches() {
    // A handler may already have ended a later pair by switching a collider off.
    for (auto [a, b] : ended_)
        if (IsTouching(*a, *b)) EndTouch(*a, *b);
    for (auto [a, b] : begun_) {
        if (!a->stay_ || !b->stay_) continue;
        // Noted before anybody is told: if the first object's handler switches one off, Remove
        // finds the touch and ends it, and the second object then hears of no beginning.
        a->touching_.push_back(b);
        b->touching_.push_back(a);
        TellObject(a->Owner(), "OnCollisionEnter",
                   [b = b](Component& component) { component.OnCollisionEnter(*b); });
        if (IsTouching(*a, *b))
            TellObject(b->Owner(), "OnCollisionEnter",
                       [a = a](Component& component) { component.OnCollisionEnter(*a); });
    }
}

void FlatWorld::EndTouch(Collider& a, Collider& b) {
    // Erased first, so a handler that removes either collider does not end the same touch again.
    std::erase(a.touching_, &b);
    std::erase(b.touching_, &a);
    TellObject(a.Owner(), "OnCollisionExit", [&](Component& component) { component.OnCollisionExit(b); });
    TellObject(b.Owner(), "OnCollisionExit", [&](Component& component) { component.OnCollisionExit(a); });
}

// --- who takes part

void FlatWorld::Add(Body& body) {
    body.place_ = bodies_.size();
    bodies_.push_back(&body);
}

void FlatWorld::Remove(Body& body) {
    // The last one fills the gap, so only one other entry has to learn a new place.
    bodies_[body.place_] = bodies_.back();
    bodies_[body.place_]->place_ = body.place_;
    bodies_.pop_back();
}

void FlatWorld::Add(Collider& collider) {
    collider.list_ = collider.Trigger ? &triggers_ : &solids_;
    collider.place_ = collider.list_->size();
    collider.list_->push_back(&collider);
    // Keeps the next step from sweeping a way from wherever the object was while the collider was
    // off.
    collider.isNew_ = true;
    collider.extent_ = collider.Extent();
    BeginStay(collider);
}

void FlatWorld::Remove(Collider& collider) {
    auto& list = *collider.list_;
    list[collider.place_] = list.back();
    list[collider.place_]->place_ = collider.place_;
    list.pop_back();
    // Cleared before EndTouch calls handlers, so that they find the collider off already. Each
    // EndTouch shortens touching_, which ends the loop.
    collider.list_ = nullptr;
    collider.stay_ = 0;
    while (!collider.touching_.empty()) EndTouch(collider, *collider.touching_.back());
}

void FlatWorld::BeginStay(Collider& collider) {
    // Counts from 1, as 0 means off. Touches are left alone: a solid one that grows keeps them.
    collider.stay_ = ++stays_;
    collider.inside_.clear();
}

// --- questions

std::optional<RayHit> CastRay(Vec2 origin, Vec2 direction, float length,
                              const std::vector<std::string>& layers) {
    direction = direction.Normalized();
    if (direction == Vec2()) return {};
    std::optional<RayHit> nearest;
    for (Collider* solid : Get<FlatWorld>().Solids()) {
        if (std::ranges::find(layers, solid->Owner().Layer) == layers.end()) continue;
        // The nearest hit so far becomes the length, so farther colliders drop out.
        if (auto hit = Enter(solid->WorldShape(), origin, direction, nearest ? nearest->Distance : length))
            nearest = {origin + direction * hit->distance, hit->normal, hit->distance, solid};
    }
    return nearest;
}

std::vector<Collider*> CollidersAt(Vec2 place) {
    Shape point;
    point.points[0] = place;
    point.count = 1;
    std::vector<Collider*> found;
    auto& world = Get<FlatWorld>();
    for (const auto* list : {&world.Solids(), &world.Triggers()})
        for (Collider* collider : *list)
            if (Overlap(collider->WorldShape(), point)) found.push_back(collider);
    // By the place of the object, not the collider's centre; at equal height solid ones stay
    // before triggers.
    std::ranges::stable_sort(found, {},
                             [](const Collider* collider) { return collider->GetTransform().Position().y; });
    return found;
}

}  // namespace engine
