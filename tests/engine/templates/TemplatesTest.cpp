#include <gmock/gmock.h>

#include <fstream>

#include "engine/templates/Fields.h"
#include "engine/templates/Templates.h"
#include "support/World.h"

using namespace engine;

namespace {

class Leaf : public Component {};

class Pointer : public Component {
public:
    Ref<Leaf> Target;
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
ENGINE_COMPONENT(Leaf);
ENGINE_COMPONENT(Pointer);

}  // namespace

TEST(Templates, CopiesPointIntoTheCopy) {
    World world;
    SceneObject& outside = CreateObject("Outside");
    SceneObject& original = CreateObject("Original");
    SceneObject& child = CreateObject("Child", &original);
    Pointer& pointer = original.AddComponent<Pointer>();
    pointer.Target = child.AddComponent<Leaf>();
    pointer.Outside = outside;
    pointer.Many = {child, outside};

    Pointer& copy = Instantiate(pointer);
    EXPECT_EQ(copy.Target, copy.Owner().Child(0).GetComponent<Leaf>());
    EXPECT_EQ(copy.Outside, &outside);
    EXPECT_EQ(copy.Many[0], &copy.Owner().Child(0));
    EXPECT_EQ(copy.Many[1], &outside);
}

TEST(Templates, MayReferToEachOtherButNotHoldThemselves) {
    World world;
    std::ofstream(world.Folder / "Shop.json")
        << R"({"Pointer": {"Outside": "@Ticket"}, "children": [{"name": "Leaf", "Leaf": {}}]})";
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
        "children": [{"name": "Leaf", "components": [{"class": "Leaf"}]}]})"));
    SceneObject* outer =
        Templates::Parse("Outer", R"({"components": [{"class": "Pointer", "Number": "$Seven"}],
        "children": [{"template": "Inner", "name": "A", "set": {".:Pointer.Number": 3},
                      "wire": {".:Pointer.Changed": {"target": ".", "operation": "SetNumber"}}},
                     {"template": "Inner", "name": "B", "set": {"Leaf:rotation": 90, "Leaf:scale": [2, 3]}}]})");
    ASSERT_TRUE(outer);
    SceneObject& made = Instantiate(*outer);
    Pointer* inner = made.Find("A")->GetComponent<Pointer>();
    EXPECT_EQ(inner->Number, 3);
    EXPECT_EQ(inner->Target, made.Find("A/Leaf")->GetComponent<Leaf>());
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
