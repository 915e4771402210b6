/*
 * Tests Callback and the coroutine routines that components start. A routine runs at once up to
 * its first wait and then goes on in the frames that World steps, so the tests compare notes taken
 * before and after Frame or Run. A routine that stops itself, or destroys its owner, runs on to
 * its next wait and ends there.
 */
#include <gmock/gmock.h>

#include "engine/routines/Callback.h"
#include "engine/routines/Waits.h"
#include "support/World.h"

using namespace engine;
using testing::ElementsAre;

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
    // Destroying the cell has to be the last deed, as a further round would assign through it.
    for (const auto& deed : Deeds) {
        // own is long enough to need memory of its own, so reading it after deed would show a
        // function freed during its call. The rounds add "a-new", "a-" and "a-": the first deed
        // answers b with its new function, the second leaves nothing to call, the third no cell.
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
                // The exception leaves Failing in a later frame and comes out here, at the wait,
                // where it can be caught like any other.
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
    // Posted after the routine was started, yet expected first among the errors: the frame runs
    // posted work before it tries the condition.
    MainThread::Post([] { throw std::runtime_error("a broken answer"); });
    world.Frame();
    EXPECT_THAT(world.Errors,
                ElementsAre(testing::HasSubstr("a broken answer"), testing::HasSubstr("a broken condition")));
    runner.StartRoutine(runner.Ending());
    world.Frame();
    // Update ran once in each of the two frames, and the condition of Ending counted one more: 2 +
    // 1 = 3. That condition returned true, but its routine had already been stopped and must not
    // go on.
    EXPECT_EQ(frames, 3);
}

// A routine outlives the call that starts it. A parameter bound to a temporary would dangle after
// the first wait, so const and rvalue references are turned down, while a value or a plain
// reference passes.
static_assert(routines::LastsInRoutine<std::string>() && routines::LastsInRoutine<World&>() &&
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
    // Empty tasks do not wait: the int one yields 0, and the whole routine ends inside
    // StartRoutine, without a frame.
    EXPECT_EQ(steps, "0 done");

    std::vector<std::string> warnings;
    Log::Listening listening([&](LogLevel level, std::string_view, std::string_view message) {
        if (level == LogLevel::Warning) warnings.emplace_back(message);
    });
    runner.Owner().SetActive(false);
    // On an inactive object nothing starts, and two attempts give a single warning.
    for (int i = 0; i < 2; ++i) EXPECT_FALSE(runner.StartRoutine(runner.Outer({}, {})));
    EXPECT_EQ(steps, "0 done");
    EXPECT_THAT(warnings, ElementsAre(testing::StartsWith("Runner: ")));
}
