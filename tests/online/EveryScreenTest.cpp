#include <gtest/gtest.h>

#include <set>

#include "battle/core/GameManager.h"
#include "engine/input/InputGates.h"
#include "engine/ui/Button.h"
#include "online/Game.h"
#include "ui/Popups.h"
#include "ui/ShortcutManager.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

namespace {

// Whatever a button has begun ends: dungeons, popups, loading.
void BackToBattle(Game& game) {
    UIManager::CloseAll();
    GameManager& battle = *GameManager::Instance();
    for (int seconds = 0; seconds < 60 && battle.isContentsBlock(); ++seconds) {
        battle.FailStage();
        game.Run(1);
        UIManager::CloseAll();
    }
    ASSERT_FALSE(battle.isContentsBlock());
}

KazvenUI* Open(EContents contents) {
    return ShortcutManager::GotoContents(contents, {}, true, false) ? UIManager::Instance()->Stack.Peek()
                                                                    : nullptr;
}
bool MayTouch() { return engine::Get<engine::InputGates>().IsOpen(engine::Gate::Touches); }

// Taps whatever a screen has, and whatever that opens over it.
class Taps {
public:
    explicit Taps(Game& game) : game_(game) {}

    // `open` gives the screen, also when a tap has closed it; nothing when it cannot be had any more.
    void All(const std::function<KazvenUI*()>& open) {
        engine::Ref<KazvenUI> screen;
        for (size_t i = 0;; ++i) {
            if (!screen) screen = open();
            if (!screen) return;  // the last offer is sold
            game_.Run(0.3);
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
            if (GameManager::Instance()->isContentsBlock()) BackToBattle(game_);
            EXPECT_TRUE(MayTouch()) << i;
        }
    }

private:
    static std::vector<engine::Button*> ButtonsOf(const KazvenUI& screen) {
        return screen.Owner().GetComponentsInChildren<engine::Button>();
    }
    // What has opened over the screen.
    KazvenUI* Tap(KazvenUI& on, size_t place) {
        engine::Ref<KazvenUI> screen = on;
        auto buttons = ButtonsOf(on);
        if (place >= buttons.size()) return nullptr;
        buttons[place]->Click();
        game_.Run(0.1);
        for (int tenths = 0; tenths < 5 && !MayTouch(); ++tenths) game_.Run(0.1);
        KazvenUI* top = UIManager::Instance()->Stack.Peek();
        return screen && top != screen.get() ? top : nullptr;
    }
    void CloseAbove(const KazvenUI& on) {
        engine::Ref<const KazvenUI> screen = on;
        while (UIManager::ExistStackUI() && UIManager::Instance()->Stack.Peek() != screen.get()) {
            UIManager::CloseAnyway();
            game_.Run(0.05);
        }
    }
    // Once is enough for each kind. The answers of questions may end the game.
    bool IsNew(const KazvenUI& popup) {
        return !dynamic_cast<const PopupMessage*>(&popup) &&
               seen_.emplace(popup.Owner().OriginalName()).second;
    }

    Game& game_;
    std::set<std::string> seen_;
};

}  // namespace

// From the battle through every menu: nothing is missing, and the way back stays open.
class EveryScreen : public testing::TestWithParam<bool> {};
INSTANTIATE_TEST_SUITE_P(Players, EveryScreen, testing::Values(false, true),
                         [](const auto& isRich) { return isRich.param ? "Rich" : "New"; });

TEST_P(EveryScreen, EveryButtonCanBeTapped) {
    Game game;
    game.SignIn();
    game.Enter();
    if (GetParam()) Game::MakeRich();
    game.Run(2);
    for (EContents contents : engine::EnumMembers<EContents>()) {
        if (contents == EContents::QuitGame || contents == EContents::SleepMode) continue;
        if (contents == EContents::Pvp) continue;  // has no screen, and nothing leads there
        SCOPED_TRACE(engine::EnumName(contents));
        Taps(game).All([contents] { return Open(contents); });
        UIManager::CloseAll();
        game.Run(0.1);
    }
}

}  // namespace Kazven::UI
