#include <gmock/gmock.h>

#include <fstream>

#include "engine/core/Time.h"
#include "engine/motion/Tween.h"
#include "engine/routines/Callback.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "engine/templates/Templates.h"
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
    void Note(const char* hook) { trace.push_back(Owner().Name + " " + hook); }
    bool updated = false;
};

class Pointer : public Component {
public:
    Ref<Tracer> Target;
    Ref<SceneObject> Outside;
    std::vector<Ref<SceneObject>> Many;
    int Number = 0;
    Event<int> Changed;
    void Describe(Fields& f) override {
        f("Target", Target)("Outside", Outside)("Many", Many)("Number", Number)("Changed", Changed)
            .Operation("SetNumber", &Pointer::SetNumber);
    }
    void SetNumber(int number) { Number = number; }
};
ENGINE_COMPONENT(Tracer);
ENGINE_COMPONENT(Pointer);

class Rescuer : public Component {
public:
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
    trace.clear();
    SceneObject& copy = Instantiate(parent);
    copy.Name = "Copy";
    trace.push_back("filled");
    world.Frame();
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

TEST(Objects, CopiesPointIntoTheCopy) {
    World world;
    SceneObject& outside = CreateObject("Outside");
    SceneObject& original = CreateObject("Original");
    SceneObject& child = CreateObject("Child", &original);
    Pointer& pointer = original.AddComponent<Pointer>();
    pointer.Target = child.AddComponent<Tracer>();
    pointer.Outside = outside;
    pointer.Many = {child, outside};

    Pointer& copy = Instantiate(pointer);
    EXPECT_EQ(copy.Target, copy.Owner().Child(0).GetComponent<Tracer>());
    EXPECT_EQ(copy.Outside, &outside);
    EXPECT_EQ(copy.Many[0], &copy.Owner().Child(0));
    EXPECT_EQ(copy.Many[1], &outside);
}

TEST(Objects, AFailingHookIsToldOnceAndEndsNothing) {
    World world;
    world.ExpectErrors();
    struct Faulty : Component {
        Ref<Tracer> never;
        int updates = 0;
        void Update() override {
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
        EXPECT_THAT(trace, ElementsAre("Made Awake", "Made OnEnable", "Made Start"));
    }
}

TEST(Objects, AChildMovedAwayInTheDestroyHookLivesOn) {
    World world;
    SceneObject& holder = CreateObject("Holder");
    holder.AddComponent<Rescuer>();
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
    trace.clear();
    world.Frame();
    EXPECT_THAT(trace, ElementsAre("found"));
    EXPECT_FALSE(FindObject("Old"));
    EXPECT_TRUE(FindObject("Kept"));
}

TEST(Callbacks, StayWholeWhileTheyRun) {
    struct Cell {
        Callback<void(std::string)> OnClick;
    };
    std::string heard;
    Callback<void()> none, noFunction = std::function<void()>();
    none(), noFunction();
    EXPECT_FALSE(none || noFunction);
    auto cell = std::make_unique<Cell>();
    // A click fills the cell anew, or destroys it.
    const std::function<void()> Deeds[] = {[&] { cell->OnClick = [&heard](const auto&) { heard += "new"; }; },
                                           [&] { cell->OnClick = nullptr; }, [&] { cell.reset(); }};
    for (const auto& deed : Deeds) {
        cell->OnClick = [&heard, &deed, own = std::string(100, '-')](std::string told) {
            deed();
            heard += told + own.back();
        };
        cell->OnClick("a");
        if (cell) cell->OnClick("b");
    }
    EXPECT_EQ(heard, "a-newa-a-");
}

TEST(Routines, WaitsEndWithTheirOwner) {
    World world;
    static std::vector<std::string> steps;
    steps.clear();
    struct Runner : Component {
        Routine routine;
        Task<int> Inner() {
            co_await Seconds(0.5);
            steps.push_back("inner");
            co_return 7;
        }
        Task<> Outer() {
            steps.push_back("begin");
            int result = co_await Inner();
            steps.push_back(std::to_string(result));
            StopAllRoutines();
            steps.push_back("still here");
            co_await NextFrame();
            steps.push_back("never");
        }
        Task<> Failing() {
            co_await NextFrame();
            throw std::runtime_error("broken");
        }
        Task<> Catching() {
            try {
                co_await Failing();
            } catch (const std::exception& failure) {
                steps.push_back(failure.what());
            }
            Destroy(Owner());
            co_await NextFrame();
            steps.push_back("never");
        }
    };
    Runner& runner = CreateObject("Runner").AddComponent<Runner>();
    runner.StartRoutine(runner.Outer());
    runner.SetEnabled(false);  // disabling the component alone ends nothing
    EXPECT_THAT(steps, ElementsAre("begin"));
    world.Run(1);
    EXPECT_THAT(steps, ElementsAre("begin", "inner", "7", "still here"));

    steps.clear();
    runner.StartRoutine(runner.Catching());
    world.Run(1);
    EXPECT_THAT(steps, ElementsAre("broken"));
}

TEST(Routines, FailuresAreToldAtOnceAndEndNothingElse) {
    World world;
    world.ExpectErrors();
    static int frames;
    frames = 0;
    struct Runner : Component {
        Task<> Waiting() {
            co_await Until([]() -> bool { throw std::runtime_error("a broken condition"); });
            ADD_FAILURE() << "went on behind a broken condition";
        }
        Task<> Ending() {
            co_await Until([this] {
                StopAllRoutines();
                return ++frames > 0;
            });
            ADD_FAILURE() << "went on after its end";
        }
        void Update() override { ++frames; }
    };
    Runner& runner = CreateObject("Runner").AddComponent<Runner>();
    runner.StartRoutine(runner.Waiting());
    MainThread::Post([] { throw std::runtime_error("a broken answer"); });
    world.Frame();
    EXPECT_THAT(world.Errors,
                ElementsAre(testing::HasSubstr("a broken answer"), testing::HasSubstr("a broken condition")));
    runner.StartRoutine(runner.Ending());
    world.Frame();
    EXPECT_EQ(frames, 3);
}

static_assert(routines::LastsInRoutine<std::string>() && routines::LastsInRoutine<Tracer&>() &&
              !routines::LastsInRoutine<const std::string&>() && !routines::LastsInRoutine<std::string&&>());

TEST(Routines, NothingToWaitForIsNoFault) {
    World world;
    static std::string steps;
    steps.clear();
    struct Runner : Component {
        Task<> Outer(Task<int> inner, Task<> other) {
            steps += std::to_string(co_await inner);
            co_await other;
            steps += " done";
        }
    };
    Runner& runner = CreateObject("Runner").AddComponent<Runner>();
    EXPECT_FALSE(runner.StartRoutine({}));
    runner.StartRoutine(runner.Outer({}, {}));
    EXPECT_EQ(steps, "0 done");

    std::vector<std::string> warnings;
    Log::Listening listening([&](LogLevel level, std::string_view, std::string_view message) {
        if (level == LogLevel::Warning) warnings.emplace_back(message);
    });
    runner.Owner().SetActive(false);
    for (int i = 0; i < 2; ++i) EXPECT_FALSE(runner.StartRoutine(runner.Outer({}, {})));
    EXPECT_EQ(steps, "0 done");
    EXPECT_THAT(warnings, ElementsAre(testing::StartsWith("Runner: ")));
}

TEST(Templates, MayReferToEachOtherButNotHoldThemselves) {
    World world;
    std::ofstream(world.Folder / "Shop.json")
        << R"({"Pointer": {"Outside": "@Ticket"}, "children": [{"name": "Leaf", "Tracer": {}}]})";
    std::ofstream(world.Folder / "Ticket.json") << R"({"Pointer": {"Outside": "@Shop"}})";
    std::ofstream(world.Folder / "Snake.json") << R"({"children": [{"template": "Snake"}]})";
    Templates::AddFolder(world.Folder);
    SceneObject *shop = Templates::Find("Shop"), *ticket = Templates::Find("Ticket");
    EXPECT_EQ(shop->GetComponent<Pointer>()->Outside, ticket);
    EXPECT_EQ(ticket->GetComponent<Pointer>()->Outside, shop);

    world.ExpectErrors();
    Templates::Find("Snake");
    EXPECT_THAT(world.Errors, testing::Contains(testing::HasSubstr("Snake: contains itself")));
}

TEST(Templates, FillsComposesAndWires) {
    World world;
    Templates::SetStyle(*ParseJson(R"({"Seven": 7})"));
    ASSERT_TRUE(Templates::Parse(
        "Inner", R"({"rect": {"size": [10, 20]}, "components": [{"class": "Pointer", "Target": "Leaf"}],
        "children": [{"name": "Leaf", "components": [{"class": "Tracer"}]}]})"));
    SceneObject* outer =
        Templates::Parse("Outer", R"({"components": [{"class": "Pointer", "Number": "$Seven"}],
        "children": [{"template": "Inner", "name": "A", "set": {".:Pointer.Number": 3},
                      "wire": {".:Pointer.Changed": {"target": ".", "operation": "SetNumber"}}},
                     {"template": "Inner", "name": "B", "set": {"Leaf:rotation": 90, "Leaf:scale": [2, 3]}}]})");
    ASSERT_TRUE(outer);
    SceneObject& made = Instantiate(*outer);
    Pointer* inner = made.Find("A")->GetComponent<Pointer>();
    EXPECT_EQ(inner->Number, 3);
    EXPECT_EQ(inner->Target, made.Find("A/Leaf")->GetComponent<Tracer>());
    EXPECT_EQ(made.GetComponent<Pointer>()->Number, 7);
    EXPECT_EQ(made.Find("B/Leaf")->GetTransform().WorldPoint({1, 0}).y, 2);
    inner->Changed(12);
    EXPECT_EQ(made.GetComponent<Pointer>()->Number, 12);
}

TEST(Templates, WrongOnesNameTheirPlace) {
    struct Case {
        const char* json;
        const char* message;
    };
    for (const Case& wrong : {
             Case{R"({"components": [{"class": "Nobody"}]})", "Wrong: there is no component class 'Nobody'"},
             Case{R"({"children": [{"name": "A", "components": [{"class": "Pointer", "Number": "x"}]}]})",
                  "Wrong/A Pointer: Number: 'x' is not a whole number"},
             Case{R"({"components": [{"class": "Pointer", "Numbr": 1}]})",
                  "Wrong Pointer: Numbr: there is no such field"},
             Case{R"({"components": [{"class": "Pointer", "Target": "Gone/Far"}]})",
                  "there is no object 'Gone/Far'"},
             Case{R"({"components": [{"class": "Pointer", "Changed": {"target": ".", "operation": "Fly"}}]})",
                  "'.' has no operation 'Fly'"},
             Case{R"({"children": [{"template": "Missing"}]})", "there is no template 'Missing'"},
             Case{R"({"sizes": 1})", "there is no such key: sizes"},
             Case{R"({"children": [{"name": "A", "Image": {"Picture": 7}}]})",
                  "'7' is not the name of a picture"},
         }) {
        World world;
        world.ExpectErrors();
        Templates::Parse("Wrong", wrong.json);
        EXPECT_THAT(world.Errors, testing::Contains(testing::HasSubstr(wrong.message)));
    }
}
