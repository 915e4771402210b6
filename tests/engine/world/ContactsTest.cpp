#include <gmock/gmock.h>

#include "engine/core/Time.h"
#include "engine/world/Body.h"
#include "engine/world/Collider.h"
#include "engine/world/RayCast.h"
#include "support/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Writes down whom its object meets, and may do something about it.
class Ears final : public Component {
public:
    std::vector<std::string> Heard;
    std::function<void(Collider&)> Then;

    void OnTriggerEnter(Collider& other) override {
        Heard.push_back(other.Owner().Name);
        if (Then) Then(other);
    }
    void OnCollisionEnter(Collider& other) override { Heard.push_back("+" + other.Owner().Name); }
    void OnCollisionExit(Collider& other) override { Heard.push_back("-" + other.Owner().Name); }
};

struct Thing {
    SceneObject& object;
    CapsuleCollider& collider;
    Body& body;
    Ears& ears;
};

Thing Make(const std::string& name, Vec2 place, bool trigger) {
    SceneObject& object = CreateObject(name);
    object.SetActive(false);
    object.GetTransform().SetPosition(place);
    Thing made{object, object.AddComponent<CapsuleCollider>(), object.AddComponent<Body>(),
               object.AddComponent<Ears>()};
    made.collider.Trigger = trigger;
    object.SetActive(true);
    return made;
}
Thing Bullet(Vec2 place) { return Make("bullet", place, true); }
Thing Unit(Vec2 place, const std::string& name = "unit") { return Make(name, place, false); }

void SwitchOffAndOn(Collider& collider) {
    collider.SetEnabled(false);
    collider.SetEnabled(true);
}

class Contacts : public testing::Test {
protected:
    void Step(int steps = 1) {
        for (int i = 0; i < steps; ++i) world.Frame(Time::FixedStep());
    }
    void ClearAll() {
        for (SceneObject* object : RootObjects()) Destroy(object);
        Step();
    }

    World world;
};

}  // namespace

TEST_F(Contacts, OnlyTheBeginOfAnOverlapIsTold) {
    struct Case {
        const char* change;
        std::function<void(Thing& bullet, Thing& unit)> make;
        size_t meetings;  // one before the change, and those after it
    };
    const Case cases[] = {
        {"none", [](auto&, auto&) {}, 1},
        {"the bullet flies on inside", [](auto& bullet, auto&) { bullet.body.MoveTo({0.2f, 0}); }, 1},
        {"its collider is switched off and on", [](auto& bullet, auto&) { SwitchOffAndOn(bullet.collider); },
         2},
        {"its collider grows", [](auto& bullet, auto&) { bullet.collider.Radius = 0.8f; }, 2},
        {"its collider shrinks", [](auto& bullet, auto&) { bullet.collider.Radius = 0.4f; }, 1},
        {"its object grows", [](auto& bullet, auto&) { bullet.object.GetTransform().SetLocalScale({2, 2}); },
         1},
        {"it leaves and comes back",
         [this](auto& bullet, auto&) {
             bullet.body.Place({5, 0});
             Step();
             bullet.body.MoveTo({0, 0});
         },
         2},
        {"the unit's collider is switched off and on",
         [](auto&, auto& unit) { SwitchOffAndOn(unit.collider); }, 2},
        {"the unit grows", [](auto&, auto& unit) { unit.collider.Height = 3; }, 2},
        {"the unit becomes a trigger, and solid again",
         [this](auto&, auto& unit) {
             unit.collider.Trigger = true;
             Step();
             unit.collider.Trigger = false;
         },
         2},
        {"the unit dies", [](auto&, auto& unit) { unit.collider.SetEnabled(false); }, 1},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.change);
        Thing bullet = Bullet({0, 0}), unit = Unit({0.5f, 0});
        Step();
        EXPECT_EQ(bullet.ears.Heard.size(), 1u);
        each.make(bullet, unit);
        Step(3);
        EXPECT_EQ(bullet.ears.Heard.size(), each.meetings);
        EXPECT_THAT(unit.ears.Heard, IsEmpty());
        ClearAll();
    }
}

TEST_F(Contacts, NothingIsJumpedOver) {
    struct Case {
        const char* way;
        std::function<void(Thing& bullet)> move;
        std::vector<std::string> met;
    };
    const Case cases[] = {
        {"by its body", [](auto& bullet) { bullet.body.MoveTo({20, 0}); }, {"near", "far"}},
        {"by its speed", [](auto& bullet) { bullet.body.Velocity = {1000, 0}; }, {"near", "far"}},
        {"by its transform",
         [](auto& bullet) { bullet.object.GetTransform().SetPosition({20, 0}); },
         {"near", "far"}},
        {"on a slant", [](auto& bullet) { bullet.body.MoveTo({20, -4}); }, {"near"}},
        {"put elsewhere", [](auto& bullet) { bullet.body.Place({20, 0}); }, {}},
        {"through its pool",
         [](auto& bullet) {
             bullet.object.SetActive(false);
             bullet.object.GetTransform().SetPosition({20, 0});
             bullet.object.SetActive(true);
         },
         {}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.way);
        Unit({12, 0.8f}, "far");
        Unit({5, 0}, "near");
        Thing bullet = Bullet({0, 0}), companion = Unit({0, 3}, "companion");
        Step();
        each.move(bullet);
        companion.body.MoveTo({20, 3});  // flies beside it
        Step();
        EXPECT_EQ(bullet.ears.Heard, each.met);
        ClearAll();
    }
}

TEST_F(Contacts, AHandlerMayDoWhatItLikes) {
    struct Case {
        const char* what;
        std::function<void(Thing& bullet, Collider& met)> then;
        std::vector<std::string>
            met;  // of the units that the bullet flies through, in this step and the next
    };
    const Case cases[] = {
        {"nothing", [](auto&, auto&) {}, {"first", "second"}},
        {"destroys the bullet", [](auto& bullet, auto&) { Destroy(bullet.object); }, {"first"}},
        {"sends the bullet to its pool",
         [](auto& bullet, auto&) { bullet.object.SetActive(false); },
         {"first"}},
        {"wakes it again elsewhere",
         [](auto& bullet, auto&) {
             bullet.object.SetActive(false);
             bullet.object.GetTransform().SetPosition({-9, 0});
             bullet.object.SetActive(true);
         },
         {"first"}},
        {"destroys everything",
         [](auto&, auto&) {
             for (SceneObject* object : RootObjects()) Destroy(object);
         },
         {"first"}},
        {"ends the other unit", [](auto&, auto&) { Destroy(FindObject("second")); }, {"first"}},
        {"makes the bullet explode",
         [](auto& bullet, auto&) {
             bullet.ears.Then = nullptr;
             bullet.collider.SetEnabled(false);
             bullet.collider.Radius = 5;
             bullet.collider.SetEnabled(true);
         },
         {"first", "second", "first"}},
        {"fails", [](auto&, auto&) { throw std::runtime_error("on purpose"); }, {"first", "second"}},
    };
    world.ExpectErrors();
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        Unit({2, 0}, "first");
        Unit({4, 0}, "second");
        Thing bullet = Bullet({0, 0});
        Step();
        std::vector<std::string> met;
        bullet.ears.Then = [&](Collider& unit) {
            met.push_back(unit.Owner().Name);
            // A copy: what `then` does may end this function.
            auto then = each.then;
            then(bullet, unit);
        };
        bullet.body.MoveTo({5, 0});
        Step();
        if (each.met.size() == 3) {
            Step();
            met = bullet.ears.Heard;
        }
        EXPECT_EQ(met, each.met);
        ClearAll();
    }
}

TEST_F(Contacts, SolidOnesHearOfTouchAndParting) {
    Thing witch = Unit({0, 0}, "witch"), pet = Unit({0.5f, 0}, "pet");
    Bullet({0, 0});
    Step(2);
    EXPECT_THAT(witch.ears.Heard, ElementsAre("+pet"));
    witch.body.MoveTo({-3, 0});
    Step(2);
    EXPECT_THAT(witch.ears.Heard, ElementsAre("+pet", "-pet"));
    EXPECT_THAT(pet.ears.Heard, ElementsAre("+witch", "-witch"));

    // A unit that dies lets go as well.
    witch.body.MoveTo({0, 0});
    Step();
    Destroy(pet.object);
    EXPECT_THAT(witch.ears.Heard, ElementsAre("+pet", "-pet", "+pet", "-pet"));
}

TEST_F(Contacts, ShapesMeetWhereTheyAreSeen) {
    // A capsule 4 long and 1 thick at (0, 0), on an object that looks up; a unit of radius 0.5 beside it.
    struct Case {
        CapsuleAxis axis;
        Vec2 unit;
        bool meets;
    };
    const Case cases[] = {
        {CapsuleAxis::Along, {0, 2.4f}, true},    {CapsuleAxis::Along, {1.1f, 0}, false},
        {CapsuleAxis::Across, {2.4f, 0}, true},   {CapsuleAxis::Across, {0, 1.1f}, false},
        {CapsuleAxis::End, {0.9f, 0}, true},      {CapsuleAxis::End, {0, 1.1f}, false},
        {CapsuleAxis::Along, {0.4f, 2.4f}, true}, {CapsuleAxis::Along, {0.8f, 2.4f}, false}};
    for (const Case& each : cases) {
        SCOPED_TRACE(testing::Message() << EnumName(each.axis) << " " << each.unit.x << " " << each.unit.y);
        Thing bullet = Bullet({0, 0});
        bullet.object.GetTransform().SetRotation(90);
        bullet.collider.Height = 4;
        bullet.collider.Axis = each.axis;
        Unit(each.unit);
        Step();
        EXPECT_EQ(!bullet.ears.Heard.empty(), each.meets);
        ClearAll();
    }
}

TEST_F(Contacts, RaysEndAtTheNearestOfTheirLayers) {
    auto put = [](const char* name, const char* layer, Vec2 place) {
        Unit(place, name).object.Layer = layer;
    };
    put("shooter", "Monster", {0, 0});
    put("far", "Monster", {9, 0});
    put("near", "Monster", {6, 0});
    put("pet", "Character", {3, 0});
    Bullet({2, 0}).object.Layer = "Monster";
    SceneObject& ground = CreateObject("ground");
    ground.Layer = "Ground";
    ground.GetTransform().SetPosition({0, -5});
    ground.AddComponent<BoxCollider>().Size = {60, 2};

    struct Case {
        Vec2 from, direction;
        float length;
        std::vector<std::string> layers;
        const char* struck;
        Vec2 point, normal;
    };
    const Case cases[] = {{{0, 0}, {2, 0}, 50, {"Monster"}, "near", {5.5f, 0}, {-1, 0}},
                          {{0, 0}, {1, 0}, 5, {"Monster"}, "", {}, {}},
                          {{0, 0}, {-1, 0}, 50, {"Monster", "Ground"}, "", {}, {}},
                          {{20, 0}, {1, -1}, 50, {"Monster", "Ground"}, "ground", {24, -4}, {0, 1}}};
    for (const Case& each : cases) {
        auto hit = CastRay(each.from, each.direction, each.length, each.layers);
        EXPECT_EQ(hit ? hit->Struck->Owner().Name : "", each.struck);
        if (!hit) continue;
        EXPECT_NEAR(Distance(hit->Point, each.point), 0, 1e-4);
        EXPECT_NEAR(Distance(hit->Normal, each.normal), 0, 1e-4);
        EXPECT_NEAR(hit->Distance, Distance(each.from, each.point), 1e-4);
    }

    // A finger finds who stands in front.
    put("in front", "Character", {6, -0.3f});
    std::vector<std::string> touched;
    for (Collider* collider : CollidersAt({6, 0})) touched.push_back(collider->Owner().Name);
    EXPECT_THAT(touched, ElementsAre("in front", "near"));
}
