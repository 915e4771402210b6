/*
 * Steps a Skeleton through short animations and compares the events and endings it tells with
 * lists. Stage builds a World and an imp from the JSON below, and its listeners append to told;
 * its Advance clears that list, moves the imp and returns what came in this step. With OwnUpdate
 * off, World frames leave the imp alone until a test turns it on.
 */
#include <gmock/gmock.h>

#include "engine/assets/Catalogue.h"
#include "engine/draw/Painter.h"
#include "engine/skeleton/Skeleton.h"
#include "support/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Attack tells Land at both its ends, 0 and 0.5, which shows into which step an event on the
// border falls; Pose has no length at all.
constexpr const char* Imp = R"({
    "atlases": ["AtlasImp"],
    "bones": [{"name": "root", "parent": "", "x": 0, "y": -20}, {"name": "hand", "parent": "root", "x": 10, "y": 0}],
    "slots": [{"name": "body", "bone": "root", "attachment": "body"}, {"name": "staff", "bone": "hand", "attachment": "staff"}],
    "skins": {"default": {"body": {"body": {"region": "imp", "atlas": "AtlasImp", "x": 0, "y": 20, "width": 40, "height": 40}},
                          "staff": {"staff": {"region": "staff", "atlas": "AtlasImp", "width": 10, "height": 10}}},
              "Fire": {"body": {"body": {"region": "imp-fire", "atlas": "AtlasImp", "x": 0, "y": 20, "width": 40, "height": 40}}}},
    "events": ["Fire", "Land"],
    "animations": {
        "Idle": {"length": 1},
        "Attack": {"length": 0.5, "events": [[0, "Land"], [0.2, "Fire"], [0.5, "Land"]]},
        "Pose": {"length": 0, "events": [[0, "Land"]]}}})";

// An imp that is only stepped by hand, with all that it tells.
struct Stage {
    World world;
    std::vector<std::string> told;
    Skeleton* imp = nullptr;

    Stage() {
        Get<Catalogue>().Put("imp_SkeletonData", Imp, "skeleton");
        imp = &CreateObject("Imp").AddComponent<Skeleton>();
        imp->OwnUpdate = false;
        imp->Data = SkeletonData::Find("imp_SkeletonData");
        imp->Initialize();
        // The listeners hold this, so a Stage must stay where it was built.
        imp->OnEvent.Add([this](const SkeletonEvent& event) { told.push_back(event.Name); });
        imp->OnComplete.Add([this](const std::string& animation) { told.push_back(animation + " ends"); });
    }

    std::vector<std::string> Advance(float seconds) {
        told.clear();
        imp->Advance(seconds);
        return told;
    }
};

}  // namespace

TEST(Skeletons, TellEachMomentOnceAPass) {
    struct Case {
        const char* name;
        std::function<void(Skeleton&)> play;
        // What goes beyond the end of a loop carries over: 1.1 s are two passes of Attack and 0.1
        // s of a third, so one more Land, and the next 0.1 s reach Fire at 0.2.
        std::vector<float> steps;
        // One list per step. A step tells the events it passes or just reaches, but a step of 0
        // tells nothing, not even Land at 0. The last small step goes from 0.4 to 0.6: Land at
        // 0.5, the end, then Land of the next pass. A step that stops exactly at 0.5 leaves that
        // next Land to the following one.
        std::vector<std::vector<std::string>> told;
    };
    const std::vector<std::string> pass{"Land", "Fire", "Land", "Attack ends"};
    auto attack = [](Skeleton& imp) { imp.Play("Attack", true); };
    const Case cases[] = {
        {"small steps",
         attack,
         {0, 0.1f, 0.1f, 0.2f, 0.2f},
         {{}, {"Land"}, {"Fire"}, {}, {"Land", "Attack ends", "Land"}}},
        {"exactly to the end", attack, {0.5f, 0.1f}, {pass, {"Land"}}},
        {"two passes and more in one step",
         attack,
         {1.1f, 0.1f},
         {{"Land", "Fire", "Land", "Attack ends", "Land", "Fire", "Land", "Attack ends", "Land"}, {"Fire"}}},
        {"once", [](Skeleton& imp) { imp.Play("Attack", false); }, {7, 7}, {pass, {}}},
        {"faster",
         [](Skeleton& imp) {
             imp.Play("Attack", false);
             // Steps of 0.05 s now count as 0.1 s, so the second one reaches Fire at 0.2.
             imp.TimeScale = 2;
         },
         {0.05f, 0.05f},
         {{"Land"}, {"Fire"}}},
        {"then another",
         [](Skeleton& imp) {
             imp.Play("Attack", false);
             imp.Queue("Idle", true);
         },
         {0.6f, 0.8f, 0.2f},
         {pass, {}, {"Idle ends"}}},
        {"another after a loop's pass",
         [](Skeleton& imp) {
             imp.Play("Idle", true);
             // A queued animation waits for the running pass, not for the end of a loop, which
             // would not come: at 1 s Idle gives way, and the remaining 0.1 s tells Land.
             imp.Queue("Attack", false);
         },
         {0.9f, 0.2f},
         {{}, {"Idle ends", "Land"}}},
        {"of no length",
         [](Skeleton& imp) { imp.Play("Pose", true); },
         {0.1f, 0.1f},
         {{"Land", "Pose ends"}, {"Land", "Pose ends"}}},
        {"what is not there changes nothing",
         [&](Skeleton& imp) {
             imp.Play("Attack", false);
             EXPECT_FALSE(imp.Play("Dance", false));
             EXPECT_FALSE(imp.Queue("Dance", false));
         },
         {0.1f},
         {{"Land"}}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        Stage stage;
        each.play(*stage.imp);
        for (size_t i = 0; i < each.steps.size(); ++i)
            EXPECT_EQ(stage.Advance(each.steps[i]), each.told[i]) << "step " << i;
    }
}

TEST(Skeletons, ListenersMayChangeEverything) {
    struct Case {
        const char* name;
        std::function<void(Skeleton&)> react;  // to "Fire"
        // told is what the step of 0.6 s yields, next the following one of 1 s. Once a listener
        // has played, stopped or rebuilt, nothing more is told in that step: Attack played anew
        // tells its first Land only in next. Queueing leaves the running animation alone, so its
        // pass is finished.
        std::vector<std::string> told, next;
    };
    const Case cases[] = {
        {"plays another", [](Skeleton& imp) { imp.Play("Idle", false); }, {"Land", "Fire"}, {"Idle ends"}},
        {"plays the same",
         [](Skeleton& imp) { imp.Play("Attack", false); },
         {"Land", "Fire"},
         {"Land", "Fire", "Land", "Attack ends"}},
        {"queues",
         [](Skeleton& imp) { imp.Queue("Idle", false); },
         {"Land", "Fire", "Land", "Attack ends"},
         {"Idle ends"}},
        {"stops it", [](Skeleton& imp) { imp.Stop(); }, {"Land", "Fire"}, {}},
        {"kills it", [](Skeleton& imp) { Destroy(imp.Owner()); }, {"Land", "Fire"}, {}},
        {"begins anew", [](Skeleton& imp) { imp.Initialize(); }, {"Land", "Fire"}, {}},
        {"takes its data",
         [](Skeleton& imp) {
             imp.Data = nullptr;
             imp.Initialize();
         },
         {"Land", "Fire"},
         {}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        Stage stage;
        bool done = false;
        const SkeletonEvent* fire = stage.imp->Data->FindEvent("Fire");
        stage.imp->OnEvent.Add([&](const SkeletonEvent& event) {
            // Compares addresses, so listeners must be handed the very event that stands in Data,
            // not a copy. done lets react run once; otherwise Attack played anew would start over
            // at its next Fire too.
            if (&event == fire && !std::exchange(done, true)) each.react(*stage.imp);
        });
        stage.imp->Play("Attack", false);
        EXPECT_EQ(stage.Advance(0.6f), each.told);
        // Also reached after Destroy: no frame has run since, so the object is not yet gone and
        // the pointer can still be used.
        EXPECT_EQ(stage.Advance(1), each.next);
    }
}

// Or the last pose of a hit would stay for ever.
TEST(Skeletons, LetGoOfWhatLayOverTheirAnimation) {
    Stage stage;
    stage.imp->Play("Idle", true);
    stage.imp->Play("Attack", false, 1);
    stage.Advance(0.3f);
    EXPECT_EQ(stage.imp->Playing(1), "Attack");
    stage.Advance(0.3f);
    // 0.6 s are more than Attack's 0.5, so layer 1 is empty again, while Idle still plays on the
    // layer that Playing takes by default.
    EXPECT_EQ(stage.imp->Playing(1), "");
    EXPECT_EQ(stage.imp->Playing(), "Idle");
}

TEST(Skeletons, RunByThemselvesUnlessTheirOwnerSteps) {
    Stage stage;
    stage.imp->Play("Attack", false);
    stage.world.Run(1);
    EXPECT_THAT(stage.told, IsEmpty());
    stage.imp->OwnUpdate = true;
    // Had the second before this counted, Attack would have ended already and Land and Fire would
    // not be told now.
    stage.world.Run(0.3);
    EXPECT_THAT(stage.told, ElementsAre("Land", "Fire"));
}

TEST(Skeletons, ThatBeginTogetherDoNotBreatheAsOne) {
    Stage stage;
    stage.imp->StartAnimation = "Idle";
    std::set<float> times;
    for (int i = 0; i < 5; ++i) {
        stage.imp->Initialize();
        times.insert(stage.imp->GetTime());
    }
    // Some of the five may begin at the same time, but not all of them.
    EXPECT_GT(times.size(), 1u);
}

// Screens and pools fill what they have made before they show it.
TEST(Skeletons, KeepWhatTheyWereToldWhileHidden) {
    Stage stage;
    SceneObject& object = CreateObject("Hidden");
    object.SetActive(false);
    auto& imp = object.AddComponent<Skeleton>();
    imp.Data = stage.imp->Data;
    bool isSetUp = false;
    // The plus turns both lambdas into plain function pointers, which gives the list one type.
    for (auto fill : {+[](Skeleton&) {}, +[](Skeleton& hidden) { hidden.Initialize(); }}) {
        SCOPED_TRACE(isSetUp ? "begun anew" : "as it came");
        isSetUp = true;
        fill(imp);
        std::vector<std::string> told;
        imp.OnEvent.Add([&](const SkeletonEvent& event) { told.push_back(event.Name); });
        EXPECT_TRUE(imp.Play("Attack", false));
        object.SetActive(true);
        // Showing the object must not begin anything anew or skip ahead: 0.3 s later the time is
        // 0.3, and the Land at 0 has been told.
        stage.world.Run(0.3);
        EXPECT_EQ(imp.Playing(), "Attack");
        EXPECT_NEAR(imp.GetTime(), 0.3, 1e-3);
        EXPECT_THAT(told, ElementsAre("Land", "Fire"));
        object.SetActive(false);
    }
}
