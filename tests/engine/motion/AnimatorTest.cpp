#include <gmock/gmock.h>

#include "engine/motion/Animator.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "support/World.h"

using namespace engine;
using testing::ElementsAre;

namespace {

std::vector<std::string> calls;

class Listener : public Component {
public:
    void Note(const std::string& what) { calls.push_back(what); }
    void Hide() { Owner().SetActive(false); }
    void Describe(Fields& f) override {
        f.Operation("Note", &Listener::Note).Operation("Hide", &Listener::Hide);
    }
};
ENGINE_COMPONENT(Listener);

// A door on the wall at (10, 0).
constexpr const char* Door = R"({
    "Listener": {},
    "Animator": {
        "States": [
            { "Name": "Idle" },
            { "Name": "Knock", "Next": "Idle",
              "Parts": [{ "Target": "Wing", "Ease": "Linear", "Move": [[0, 0, 0], [0.2, 4, 0]], "Scale": [[0, 2, 1]],
                          "Alpha": [[0, 1], [0.2, 0]], "Active": [[0, true], [0.15, false]] }],
              "Moments": [{ "Time": 0.2, "Call": { "target": ".", "operation": "Note", "value": "end" } },
                          { "Time": 0.1, "Call": { "target": ".", "operation": "Note", "value": "middle" } }] },
            { "Name": "Blink", "Loop": true, "Length": 0.2,
              "Moments": [{ "Time": 0.1, "Call": { "target": ".", "operation": "Note", "value": "blink" } }] },
            { "Name": "Vanish", "Moments": [{ "Time": 0.1, "Call": { "target": ".", "operation": "Hide" } },
                                            { "Time": 0.1, "Call": { "target": ".", "operation": "Note", "value": "late" } }] },
            { "Name": "Open", "Parts": [{ "Target": "Wing", "Turn": [[0, 0], [0.2, 90]] }] },
            { "Name": "Closed" }],
        "Bools": [{ "Name": "Enable", "On": "Open", "Off": "Closed" }] },
    "children": [{ "name": "Wing", "rect": { "position": [10, 0] }, "Image": {} }] })";

struct House {
    World world;
    SceneObject& door = Instantiate(*Templates::Parse("Door", Door));
    Animator& animator = *door.GetComponent<Animator>();
    SceneObject& wing = *door.Find("Wing");
    House() { calls.clear(); }
    void Run(int tenths) {
        for (int i = 0; i < tenths; ++i) world.Frame(0.1);
    }
};

}  // namespace

TEST(Tracks, OnlyBlendWhatHasSomethingBetween) {
    EXPECT_FALSE((Track<bool>{{{0, false}, {1, true}}}.At(0.9f)));
    EXPECT_FLOAT_EQ((Track<float>{{{0, 0}, {1, 2}}}.At(0.5f)), 1);
}

TEST(Animators, PlayTheirStates) {
    House house;
    house.Run(1);
    EXPECT_EQ(house.animator.StateName(), "Idle");

    house.animator.Play("Knock");
    EXPECT_FLOAT_EQ(house.wing.GetTransform().LocalScale().x, 2);  // at once
    EXPECT_FLOAT_EQ(house.animator.StateLength(), 0.2f);
    house.Run(1);
    EXPECT_NEAR(house.wing.GetRect()->AnchoredPosition().x, 12, 1e-3);
    EXPECT_NEAR(house.wing.GetComponent<Image>()->Color.a, 0.5, 1e-3);
    EXPECT_THAT(calls, ElementsAre("middle"));
    house.Run(2);
    EXPECT_THAT(calls, ElementsAre("middle", "end"));
    // All is as the template has it again.
    EXPECT_EQ(house.animator.StateName(), "Idle");
    EXPECT_FLOAT_EQ(house.wing.GetRect()->AnchoredPosition().x, 10);
    EXPECT_FLOAT_EQ(house.wing.GetTransform().LocalScale().x, 1);
    EXPECT_FLOAT_EQ(house.wing.GetComponent<Image>()->Color.a, 1);
    EXPECT_TRUE(house.wing.IsActive());

    calls.clear();
    house.animator.Play("Blink");
    house.Run(4);
    EXPECT_THAT(calls, ElementsAre("blink", "blink"));
    house.animator.Play("Dance");
    EXPECT_EQ(house.animator.StateName(), "Blink");

    calls.clear();
    house.animator.Play("Vanish");
    house.Run(2);
    EXPECT_THAT(calls, ElementsAre());
    house.door.SetActive(true);
    EXPECT_EQ(house.animator.StateName(), "Idle");
}

TEST(Animators, ShowWhatIsOnAndOff) {
    House house;
    EXPECT_FALSE(house.animator.GetBool("Enable"));
    house.animator.SetBool("Enable", true);
    EXPECT_TRUE(house.animator.GetBool("Enable"));
    house.Run(3);
    EXPECT_FLOAT_EQ(house.wing.GetTransform().LocalRotation(), 90);
    // It stays open while nobody sees it, and does not open again.
    house.door.SetActive(false);
    house.door.SetActive(true);
    house.animator.SetBool("Enable", true);
    EXPECT_FLOAT_EQ(house.wing.GetTransform().LocalRotation(), 90);
    house.animator.SetBool("Enable", false);
    EXPECT_FLOAT_EQ(house.wing.GetTransform().LocalRotation(), 0);
}

TEST(Animators, BeginWhatWasAskedForWhileTheyWereHidden) {
    House house;
    SceneObject& frame = CreateObject("Frame");
    frame.SetActive(false);
    SceneObject& hidden = Instantiate(*Templates::Parse("Door", Door), &frame);
    auto& animator = *hidden.GetComponent<Animator>();
    for (const char* time : {"before it ever showed", "later"}) {
        SCOPED_TRACE(time);
        animator.Play("Knock");
        frame.SetActive(true);
        EXPECT_EQ(animator.StateName(), "Knock");
        house.Run(1);
        EXPECT_THAT(calls, ElementsAre("middle"));
        calls.clear();
        frame.SetActive(false);
    }
    frame.SetActive(true);
    EXPECT_EQ(animator.StateName(), "Idle");
}

TEST(Animators, LetGoOfWhatTheyHaveMoved) {
    House house;
    house.animator.SetBool("Enable", true);
    house.Run(3);
    house.wing.GetTransform().SetLocalRotation(30);
    house.Run(1);
    EXPECT_FLOAT_EQ(house.wing.GetTransform().LocalRotation(), 30);
}
