#include <gmock/gmock.h>

#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/world/Collider.h"
#include "foundation/IngameUtil.h"
#include "foundation/touch/MeshDetector.h"
#include "foundation/touch/SwipeHandler.h"
#include "foundation/touch/TouchInput.h"
#include "support/World.h"

using namespace Kazven;
using engine::Vec2;

TEST(SwipeHandler, TellsSwipesFromOtherTouches) {
    World world;
    auto& swipes = engine::CreateObject("Swipes").AddComponent<Action::SwipeHandler>();
    std::string heard;
    swipes.OnStartSwipe.Add([&] { heard += "start "; });
    swipes.OnSwipe.Add([&](float way) { heard += std::to_string(static_cast<int>(way)) + " "; });
    swipes.OnEndSwipe.Add([&](bool left) { heard += left ? "left" : "right"; });
    swipes.OnRelase.Add([&] { heard += "release"; });

    engine::SceneObject& screen = engine::CreateObject("Screen");
    screen.AddComponent<engine::Canvas>();
    engine::SceneObject& button = engine::CreateObject("Button", &screen);
    button.MakeRect().SetAnchoredPosition({-500, 0});
    button.AddComponent<engine::Image>();

    struct Case {
        Vec2 from, to;
        const char* heard;
    };
    for (const Case& c : {
             Case{{100, 200}, {40, 220}, "start -60 left"}, Case{{100, 200}, {160, 220}, "start 60 right"},
             Case{{100, 200}, {102, 200}, "start 2 release"},
             Case{{100, 200}, {160, 300}, "start 60 release"},
             Case{{-500, 0}, {-500, 10}, ""},  // on a widget
         }) {
        heard.clear();
        auto& input = engine::Get<engine::Input>();
        input.Press(c.from);
        input.Press({0, 0}, 1);  // only the first finger counts
        input.Move(c.to);
        input.Release();
        input.Release(1);
        for (int i = 0; i < 4; ++i) world.Frame();
        EXPECT_EQ(heard, c.heard);
    }
}

namespace {

class Drag : public Core::TouchInput {
public:
    std::string heard;
    void Update() override { UpdateTouch(); }
    bool IsDown() const { return isTouchStart; }

protected:
    void OnTouchBegan() override { heard += "began "; }
    void OnTouchMoved() override { heard += std::to_string(static_cast<int>(mMovingTouchPos.x)) + " "; }
    void OnTouchEnded() override { heard += "ended "; }
};

}  // namespace

TEST(TouchInput, ACanceledTouchEndsTheDrag) {
    World world;
    auto& drag = engine::CreateObject("Drag").AddComponent<Drag>();
    auto& input = engine::Get<engine::Input>();
    input.Press({10, 0});
    input.Move({30, 0});
    for (int i = 0; i < 4; ++i) world.Frame();
    EXPECT_EQ(drag.heard, "began 30 ");
    EXPECT_TRUE(drag.IsDown());
    input.Cancel();
    world.Frame();
    EXPECT_EQ(drag.heard, "began 30 ended ");
    EXPECT_FALSE(drag.IsDown());
}

TEST(MeshDetector, ObjectsOfTheWorldHearFingers) {
    World world;
    auto& camera = engine::CreateObject("Camera").AddComponent<engine::Camera>();
    IngameUtil::sMainCamera = camera;
    engine::SceneObject& egg = engine::CreateObject("Egg");
    egg.AddComponent<engine::CircleCollider>().Radius = 1;
    auto& detector = egg.AddComponent<Utils::MeshDetector>();
    std::string heard;
    detector.OnTouch.Add([&](engine::SceneObject* touched) { heard += touched->Name + " "; });
    detector.OnDoubleClick.Add([&](engine::SceneObject*) { heard += "twice "; });
    detector.OnDragObj.Add(
        [&](engine::SceneObject*, Utils::EDragState state) { heard += engine::EnumName(state) + " "; });
    world.Run(1);

    auto& input = engine::Get<engine::Input>();
    auto click = [&](double pause) {
        input.Press({0, 0});
        input.Release();
        world.Run(pause);
    };
    click(0.6);
    click(0.3);
    click(0.3);
    EXPECT_EQ(heard, "Egg Egg Egg twice ");

    heard.clear();
    world.Drag({0, 0}, {200, 0});
    EXPECT_TRUE(heard.starts_with("Egg BEGIN MOVE")) << heard;
    EXPECT_TRUE(heard.ends_with("MOVE END ")) << heard;

    heard.clear();
    engine::SceneObject& screen = engine::CreateObject("Screen");
    screen.AddComponent<engine::Canvas>();
    screen.AddComponent<engine::Image>();
    click(0.1);
    EXPECT_EQ(heard, "");
}

TEST(IngameUtil, FindsWhatTheFirstFingerTouches) {
    World world;
    auto& camera = engine::CreateObject("Camera").AddComponent<engine::Camera>();
    IngameUtil::sMainCamera = camera;
    camera.GetTransform().SetPosition({10, 0});
    engine::SceneObject& pet = engine::CreateObject("Pet");
    pet.Tag = pet.Layer = "Pet";
    pet.GetTransform().SetPosition({10, 0});
    pet.AddComponent<engine::CircleCollider>();
    world.Frame();
    EXPECT_EQ(IngameUtil::CastRayByTag("Pet"), nullptr);
    engine::Get<engine::Input>().Press({0, 0});
    world.Frame();
    EXPECT_EQ(IngameUtil::CastRayByTag("Pet"), &pet);
    EXPECT_EQ(IngameUtil::CastRayByLayerMask("Pet"), &pet);
    EXPECT_EQ(IngameUtil::CastRay2D("Witch"), nullptr);
    engine::Destroy(camera);
    EXPECT_EQ(IngameUtil::CastRayByTag("Pet"), nullptr);
}
