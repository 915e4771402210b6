#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/input/InputGates.h"
#include "engine/templates/Templates.h"
#include "foundation/IngameUtil.h"
#include "support/World.h"
#include "ui/UIManager.h"
#include "ui/UIMenu.h"
#include "ui/UIWithAction.h"

namespace Kazven::UI {

namespace {

using enum EUIOpenType;
using engine::Gate;
using engine::GateGuard;
using Trace = std::vector<std::string>;

Trace trace;

// Tells what it hears.
class TracedScreen : public KazvenUI {
public:
    std::function<void()> AsItPops;

    void OnPush() override { Tell("push"); }
    void OnStart() override { Tell("start"); }
    void OnHide() override { Tell("hide"); }
    void OnShow() override { Tell("show"); }
    void OnPop() override {
        KazvenUI::OnPop();
        Tell("pop");
        if (AsItPops) AsItPops();
    }

private:
    void Tell(const std::string& what) { trace.push_back(std::string(Owner().OriginalName()) + " " + what); }
};
ENGINE_COMPONENT(TracedScreen);

class SlidingScreen : public UIWithAction {
public:
    void OnReadyToUse() override { trace.push_back("in"); }
    void OnDismiss() override { trace.push_back("out"); }
    void OnScaledEnd() override { trace.push_back("grown"); }
};
ENGINE_COMPONENT(SlidingScreen);

struct Screens : testing::Test {
    World world;
    UIManager& ui = *UIManager::Instance();

    Screens() {
        trace.clear();
        for (const char* name : {"A", "B", "C", "D"})
            engine::Templates::Parse(name, R"({ "rect": {}, "TracedScreen": { "Currency_Ids": [1, 2] } })");
        engine::Templates::Parse("Popup", R"({ "rect": {}, "TracedScreen": {} })");
    }
    TracedScreen& Open(const std::string& name, EUIOpenType type = UNDER_MENU, bool onStack = true) {
        auto* screen = UIManager::Open<TracedScreen>(name, type, onStack);
        if (!screen) throw std::runtime_error(name + " did not open");
        screen->OnClose = [name] { trace.push_back(name + " gone"); };
        return *screen;
    }
    Trace Heard() {
        world.Frame();
        return std::exchange(trace, {});
    }
};

}  // namespace

TEST_F(Screens, HearWhenTheyAreCoveredAndClosed) {
    Open("A");
    EXPECT_EQ(Heard(), (Trace{"A push", "A start"}));
    Open("B");
    EXPECT_EQ(UIManager::Open("A", UNDER_MENU), nullptr) << "it lies there already";
    EXPECT_EQ(Heard(), (Trace{"A hide", "B push", "B start"}));
    Open("C", POPUP, false).Close();
    EXPECT_EQ(Heard(), (Trace{"C gone"}));
    Open("C");
    Heard();
    UIManager::Close();
    EXPECT_EQ(Heard(), (Trace{"C pop", "B show", "C gone"}));

    // What one of them opens as it ends stays.
    Open("C").AsItPops = [this] {
        UIManager::CloseAll();
        Open("Popup", POPUP);
    };
    Heard();
    UIManager::CloseAll();
    EXPECT_EQ(Heard(), (Trace{"C pop", "B pop", "A show", "A pop", "Popup push", "Popup start", "C gone",
                              "B gone", "A gone"}));
    EXPECT_EQ(ui.Stack.Count(), 1);
}

// Battlefield, sound and top bar follow what is open.
TEST_F(Screens, DecideWhatShowsAroundThem) {
    engine::CreateObject("Camera").AddComponent<engine::Camera>();
    IngameUtil::SetStaticVariable();
    engine::SceneObject& currency = engine::CreateObject("CurrencyPool");
    auto& menu = engine::CreateObject("Menu").AddComponent<UIMenu>();
    engine::SceneObject& topBar = engine::CreateObject("Bar");
    menu.ObjUI_Topbar = topBar;
    menu.UI_Currencys.resize(2);
    world.Frame();
    const std::vector<int>& slots = menu.UI_CurrencyIds;

    struct Step {
        const char* open;  // nothing: closes the top one
        EUIOpenType type;
        bool camera, currency, topBar;
        int slots;
    };
    constexpr const char* Close = nullptr;
    for (const Step& step : {
             Step{"Popup", POPUP, true, false, false, 0},       // the fight goes on behind it
             Step{"A", UNDER_MENU, false, false, true, 2},      //
             Step{"B", UNDER_UI_STACK, false, false, true, 2},  //
             Step{"C", POPUP, false, false, true, 2},           //
             Step{"D", POPUP, false, false, true, 2},           //
             Step{Close, {}, false, false, true, 2},            // what is paid with shows in a popup, too
             Step{Close, {}, false, false, true, 2},            //
             Step{Close, {}, false, false, true, 2},            //
             Step{Close, {}, true, false, false, 0},            // the battlefield has its own bar
             Step{Close, {}, true, true, false, 0},
         }) {
        SCOPED_TRACE(step.open ? step.open : "close");
        step.open ? void(Open(step.open, step.type)) : UIManager::Close();
        EXPECT_EQ(IngameUtil::GetEnableMainCamera(), step.camera);
        EXPECT_EQ(currency.ActiveSelf(), step.currency);
        EXPECT_EQ(topBar.ActiveSelf(), step.topBar);
        EXPECT_EQ(std::ranges::count_if(slots, std::identity()), step.slots);
    }

    // Its opener chooses a tab before the screen starts; the list of the template comes back all the same.
    Open("A").SetCurrency({7});
    EXPECT_EQ(slots, (std::vector<int>{7, 0}));
    world.Frame();
    ui.Stack.Peek()->ResetCurrency();
    EXPECT_EQ(slots, (std::vector<int>{1, 2}));
}

TEST_F(Screens, TellWhenTheLastOfTheirPartsHasSlid) {
    engine::Templates::Parse("Sliding", R"({ "rect": {},
        "SlidingScreen": { "UIOpen": "ScaleY", "Contents": "Body", "SliderArray": ["Fast", "Late"], "PlayOnStart": true },
        "children": [ { "name": "Body", "rect": {} },
            { "name": "Fast", "rect": {}, "ObjectSlider": { "Speed": 10, "PositionOffset": [100, 0] } },
            { "name": "Late", "rect": {}, "ObjectSlider": { "Speed": 10, "PositionOffset": [100, 0], "Delay": 0.5 } } ] })");
    auto& screen = *UIManager::Open<UIWithAction>("Sliding", POPUP);
    const engine::SceneObject& late = *screen.Owner().Find("Late");
    world.Run(0.5);
    EXPECT_EQ(Heard(), Trace{"grown"});
    world.Run(0.2);
    EXPECT_EQ(Heard(), Trace{"in"});
    screen.Switch();
    world.Run(0.5);
    EXPECT_FALSE(screen.Owner().Find("Fast")->ActiveSelf());
    EXPECT_TRUE(late.ActiveSelf());
    world.Run(0.2);
    EXPECT_EQ(Heard(), Trace{"out"});
    EXPECT_FALSE(late.ActiveSelf());
}

TEST_F(Screens, StayWhileSomebodyBlocksClosing) {
    Open("A");
    GateGuard first(Gate::Closing), second(Gate::All);
    first.Release();
    UIManager::Close();
    UIManager::CloseAll();
    EXPECT_EQ(ui.Stack.Count(), 1);
    second.Release();
    UIManager::Close();
    EXPECT_EQ(ui.Stack.Count(), 0);
}

}  // namespace Kazven::UI
