/*
 * Checks when component hooks run, how objects are destroyed and how scenes load. Components
 * defined here write to the shared trace or count their calls; a test sets up objects in a World,
 * steps it by frames and compares the record. Because trace outlives a test, each test that reads
 * it clears it first.
 */
#include <gmock/gmock.h>

#include "engine/core/Time.h"
#include "engine/motion/Tween.h"
#include "engine/routines/Waits.h"
#include "support/World.h"

using namespace engine;
using testing::ElementsAre;

namespace {

std::vector<std::string> trace;

class Tracer : public Component {
public:
    void Awake() override { Note("Awake"); }
    void OnEnable() override { Note("OnEnable"); }
    void Start() override { Note("Start"); }
    void OnDisable() override { Note("OnDisable"); }
    void OnDestroy() override { Note("OnDestroy"); }
    void Update() override {
        if (!updated) Note("Update");
        updated = true;
    }

private:
    // Reads the name at the time of the call: the clone's Awake shows as Parent(Clone), but its
    // Start, after the renaming, as Copy.
    void Note(const char* hook) { trace.push_back(Owner().Name + " " + hook); }
    bool updated = false;
};

ENGINE_COMPONENT(Tracer);

class Rescuer : public Component {
public:
    // Needs at least one child; the first is taken out while its parent is being destroyed.
    void OnDestroy() override { Owner().Child(0).SetParent(nullptr); }
};

}  // namespace

TEST(Objects, HooksRunInTheirOrder) {
    World world;
    trace.clear();
    SceneObject& sleeping = CreateObject("Sleeping");
    sleeping.SetActive(false);
    sleeping.AddComponent<Tracer>();

    SceneObject& parent = CreateObject("Parent");
    parent.AddComponent<Tracer>();
    CreateObject("Child", &parent).AddComponent<Tracer>();
    // Parent and Child have had Awake and OnEnable by now, but their Start waits for the frame and
    // so still shows up in the list below.
    trace.clear();
    SceneObject& copy = Instantiate(parent);
    copy.Name = "Copy";
    trace.push_back("filled");
    world.Frame();
    // The clone's OnDisable comes here and is not repeated by Destroy; its OnDestroy follows in
    // the next frame, after the updates. Sleeping was inactive when it got its component, so its
    // Awake has waited until it is switched on below.
    copy.SetActive(false);
    sleeping.SetActive(true);
    Destroy(copy);
    trace.push_back("destroyed");
    world.Frame();
    EXPECT_THAT(trace,
                ElementsAre("Parent(Clone) Awake", "Child Awake", "Parent(Clone) OnEnable", "Child OnEnable",
                            "filled", "Parent Start", "Child Start", "Copy Start", "Child Start",
                            "Parent Update", "Child Update", "Copy Update", "Child Update", "Copy OnDisable",
                            "Child OnDisable", "Sleeping Awake", "Sleeping OnEnable", "destroyed",
                            "Sleeping Start", "Sleeping Update", "Copy OnDestroy", "Child OnDestroy"));
}

TEST(Objects, HooksOfBasesAndPrivateOnesRunToo) {
    World world;
    static int calls;
    calls = 0;
    struct Base : Component {
        void Update() override { ++calls; }
    };
    struct Derived : Base {};
    class Private : public Component {
        void FixedUpdate() override { calls += 10; }
        void LateUpdate() override { calls += 100; }
    };
    SceneObject& object = CreateObject("Object");
    object.AddComponent<Derived>();
    object.AddComponent<Private>();
    // A frame of one fixed step gives one FixedUpdate, so 1 + 10 + 100 = 111 shows that each hook
    // ran once.
    world.Frame(Time::FixedStep());
    EXPECT_EQ(calls, 111);
}

TEST(Objects, ReferencesAreEmptyAtOnce) {
    World world;
    SceneObject& object = CreateObject("Object");
    Ref<Tracer> component(object.AddComponent<Tracer>());
    Ref<SceneObject> self(object);
    Destroy(object);
    EXPECT_FALSE(component);
    EXPECT_FALSE(self);
    EXPECT_EQ(FindObject("Object"), nullptr);
    Destroy(self);
}

TEST(Objects, AFailingHookIsToldOnceAndEndsNothing) {
    World world;
    world.ExpectErrors();
    struct Faulty : Component {
        Ref<Tracer> never;
        int updates = 0;
        void Update() override {
            // Counted before the failing call, so three updates against one error show that the
            // hook keeps running while the report is not repeated.
            ++updates;
            never->Update();
        }
    };
    Faulty& faulty = CreateObject("Faulty", &CreateObject("Parent")).AddComponent<Faulty>();
    for (int i = 0; i < 3; ++i) world.Frame();
    EXPECT_EQ(faulty.updates, 3);
    EXPECT_THAT(world.Errors, ElementsAre(testing::AllOf(testing::HasSubstr("Parent/Faulty, Update: "),
                                                         testing::HasSubstr("Tracer"))));
}

TEST(Objects, StartBeforeTheFrameThatMadeThemIsDrawn) {
    using Make = std::function<void()>;
    struct Maker : Component {
        Make inUpdate;
        void Update() override {
            // Puts an idle function in place before calling the old one, so the work is done once.
            // inUpdate must hold a function, as calling an empty std::function throws; the test
            // therefore fills it before the first frame.
            std::exchange(inUpdate, [] {})();
        }
        static Task<> Later(Make make) {
            co_await NextFrame();
            make();
        }
    };
    const std::pair<const char*, void (*)(Maker&, Make)> makers[] = {
        {"update", [](Maker& maker, Make make) { maker.inUpdate = std::move(make); }},
        {"routine", [](Maker& maker, Make make) { maker.StartRoutine(Maker::Later(std::move(make))); }},
        {"tween", [](Maker& maker, Make make) { Tween::MoveBy(maker.Owner(), {}).OnComplete(make); }}};
    for (const auto& [name, begin] : makers) {
        SCOPED_TRACE(name);
        World world;
        Maker& maker = CreateObject("Maker").AddComponent<Maker>();
        maker.inUpdate = [] {};
        begin(maker, [] { CreateObject("Made").AddComponent<Tracer>(); });
        trace.clear();
        world.Frame();
        // There is no Update in this list: what is made during a frame gets its Start in that
        // frame, but not yet an Update.
        EXPECT_THAT(trace, ElementsAre("Made Awake", "Made OnEnable", "Made Start"));
    }
}

TEST(Objects, AChildMovedAwayInTheDestroyHookLivesOn) {
    World world;
    SceneObject& holder = CreateObject("Holder");
    holder.AddComponent<Rescuer>();
    // Rescued is created first and so is Child(0), the one that Rescuer takes out.
    Ref<SceneObject> rescued(CreateObject("Rescued", &holder)), lost(CreateObject("Lost", &holder));
    Destroy(holder);
    world.Frame();
    ASSERT_TRUE(rescued);
    EXPECT_TRUE(rescued->IsActive());
    EXPECT_FALSE(lost);
}

TEST(Objects, ASceneStandsWholeBeforeItsHooksRun) {
    World world;
    struct Looker : Component {
        void Awake() override { trace.push_back(FindObject("Last") ? "found" : "missing"); }
    };
    CreateObject("Old");
    CreateObject("Kept").KeepAcrossScenes();
    Scenes::Define("Next", [] {
        CreateObject("First").AddComponent<Looker>();
        CreateObject("Last");
    });
    Scenes::Load("Next");
    // Load only asks for the scene, which is built in the next frame; had its hooks run already,
    // clearing here would lose their note.
    trace.clear();
    world.Frame();
    EXPECT_THAT(trace, ElementsAre("found"));
    EXPECT_FALSE(FindObject("Old"));
    EXPECT_TRUE(FindObject("Kept"));
}
