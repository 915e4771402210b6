#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/App.h"
#include "engine/math/Vec.h"
#include "engine/world/Shape.h"

namespace engine {

class Body;
class Collider;

// Moves bodies and tells contacts. What a collider costs depends on what is near it, not on how many there
// are.
class FlatWorld final : public Service {
public:
    void FixedStep(float step) override;

    void Add(Body& body);
    void Remove(Body& body);
    void Add(Collider& collider);
    void Remove(Collider& collider);

    const std::vector<Collider*>& Solids() const { return solids_; }
    const std::vector<Collider*>& Triggers() const { return triggers_; }

private:
    // A collider as it is in this step.
    struct Placed {
        Collider* collider;
        Vec2 way;  // since the last step
        Shape shape;
        Rect bounds;  // of all that it covered on its way
    };
    struct Contact {
        Collider *trigger, *solid;
        uint64_t triggerStay, solidStay;
        float when, apart;  // who was met first: by the share of the step, then by distance
    };
    struct Touch {
        Collider *a, *b;
    };

    // Finds what is near. Along each axis the area of the solid colliders is cut into slices, and each slice
    // knows, with a bit for each collider, which ones begin up to it and which ones end from it on.
    class Nearby {
    public:
        void Fill(const std::vector<Placed>& solids);
        template <class Action>
        void ForNear(const Rect& box, Action action) const;

    private:
        static constexpr size_t Slices = 64;
        struct Axis {
            float low, high, slicesPerUnit;
            std::vector<uint64_t> begun, lasting;  // some words for each slice

            void Cut(float from, float to, size_t words);
            size_t SliceOf(float place) const;
            void Add(size_t solid, float from, float to, size_t words);
            void Sum(size_t words);
        };
        Axis x_, y_;
        size_t words_ = 0;  // that hold a bit for each collider
        const std::vector<Placed>* placed_ = nullptr;
    };

    // Colliders may have become triggers, or solid.
    void Regroup();
    Placed Place(Collider& collider);
    // Everything that overlaps the collider meets it anew.
    void BeginStay(Collider& collider);
    static bool IsTouching(const Collider& a, const Collider& b);
    static void EndTouch(Collider& a, Collider& b);
    void FindContacts(const Placed& trigger);
    void FindTouches();
    void TellContacts();
    void TellTouches();

    // In no order; everybody knows its place.
    std::vector<Body*> bodies_;
    std::vector<Collider*> triggers_, solids_;
    uint64_t stays_ = 0;

    // Of the present step.
    std::vector<Placed> placed_;  // the solid ones
    Nearby nearby_;
    std::vector<Contact> contacts_;
    std::vector<Touch> begun_, ended_;
    std::vector<uint64_t> inside_;
};

}  // namespace engine
