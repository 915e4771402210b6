#include "support/Taps.h"

#include <gtest/gtest.h>

#include <set>

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "engine/input/InputGates.h"
#include "engine/ui/Button.h"
#include "ui/Popups.h"
#include "ui/UIManager.h"

using namespace Kazven;
using namespace Kazven::UI;

namespace {

std::vector<engine::Button*> ButtonsOf(const KazvenUI& screen) {
    return screen.Owner().GetComponentsInChildren<engine::Button>();
}
bool MayTouch() { return engine::Get<engine::InputGates>().IsOpen(engine::Gate::Touches); }
bool IsInDungeon() {
    const auto& director = GameManager::Instance()->RefCurrentDirector;
    return director && director->isContents();
}

class Taps {
public:
    explicit Taps(World& world) : world_(world) {}

    void All(const std::function<KazvenUI*()>& open) {
        engine::Ref<KazvenUI> screen;
        for (size_t i = 0;; ++i) {
            if (!screen) screen = open();
            if (!screen) return;  // the last offer is sold
            world_.Run(0.3);
            if (!screen) continue;  // so is this one, and it has closed
            if (i >= ButtonsOf(*screen).size()) return;
            engine::Ref<KazvenUI> popup = Tap(*screen, i);
            if (popup && IsNew(*popup)) {
                SCOPED_TRACE(popup->Owner().OriginalName());
                All([&]() -> KazvenUI* {
                    if (popup || !screen) return popup.get();
                    CloseAbove(*screen);
                    if (screen) popup = Tap(*screen, i);
                    return popup.get();
                });
            }
            if (screen) CloseAbove(*screen);
            if (IsInDungeon()) BackToBattle();
            EXPECT_TRUE(MayTouch()) << i;
        }
    }

private:
    // What has opened over the screen.
    KazvenUI* Tap(KazvenUI& on, size_t place) {
        engine::Ref<KazvenUI> screen = on;
        auto buttons = ButtonsOf(on);
        if (place >= buttons.size()) return nullptr;
        buttons[place]->Click();
        world_.Run(0.1);
        for (int tenths = 0; tenths < 5 && !MayTouch(); ++tenths) world_.Run(0.1);
        KazvenUI* top = UIManager::Instance()->Stack.Peek();
        return screen && top != screen.get() ? top : nullptr;
    }
    void CloseAbove(const KazvenUI& on) {
        engine::Ref<const KazvenUI> screen = on;
        while (UIManager::ExistStackUI() && UIManager::Instance()->Stack.Peek() != screen.get()) {
            UIManager::CloseAnyway();
            world_.Run(0.05);
        }
    }
    void BackToBattle() {
        UIManager::CloseAll();
        for (int seconds = 0; seconds < 60 && IsInDungeon(); ++seconds) {
            GameManager::Instance()->FailStage();
            world_.Run(1);
            UIManager::CloseAll();
        }
        ASSERT_FALSE(IsInDungeon());
    }
    // Once is enough for each kind. The answers of questions may end the game.
    bool IsNew(const KazvenUI& popup) {
        return !dynamic_cast<const PopupMessage*>(&popup) &&
               seen_.emplace(popup.Owner().OriginalName()).second;
    }

    World& world_;
    std::set<std::string> seen_;
};

}  // namespace

void TapEverything(World& world, const std::function<KazvenUI*()>& open) {
    Taps(world).All(open);
    UIManager::CloseAll();
    world.Run(0.1);
}
