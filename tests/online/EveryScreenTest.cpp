#include <gtest/gtest.h>

#include "battle/core/GameManager.h"
#include "engine/input/InputGates.h"
#include "engine/ui/Button.h"
#include "online/Game.h"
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

}  // namespace

// From the battle through every menu: nothing is missing, and the way back stays open.
TEST(EveryScreen, EveryButtonCanBeTapped) {
    auto mayTouch = [] { return engine::Get<engine::InputGates>().IsOpen(engine::Gate::Touches); };
    for (bool isRich : {false, true}) {
        Game game;
        game.SignIn();
        game.Enter();
        if (isRich) Game::MakeRich();
        game.Run(2);
        for (EContents contents : engine::EnumMembers<EContents>()) {
            if (contents == EContents::QuitGame || contents == EContents::SleepMode) continue;
            if (contents == EContents::Pvp) continue;  // has no screen, and nothing leads there
            SCOPED_TRACE(engine::EnumName(contents) + (isRich ? ", rich" : ", new"));
            engine::Ref<KazvenUI> screen = Open(contents);
            if (!screen) continue;
            for (size_t i = 0;; ++i) {
                if (!screen) screen = Open(contents);
                if (!screen) break;  // the last offer is sold
                game.Run(0.3);
                if (!screen) continue;  // so is this one, and it has closed
                auto buttons = screen->Owner().GetComponentsInChildren<engine::Button>();
                if (i >= buttons.size()) break;
                buttons[i]->Click();
                game.Run(0.1);
                for (int tenths = 0; tenths < 5 && !mayTouch(); ++tenths) game.Run(0.1);
                while (UIManager::ExistStackUI() && UIManager::Instance()->Stack.Peek() != screen.get()) {
                    UIManager::CloseAnyway();
                    game.Run(0.05);
                }
                if (GameManager::Instance()->isContentsBlock()) BackToBattle(game);
                EXPECT_TRUE(mayTouch()) << i;
            }
            UIManager::CloseAll();
            game.Run(0.1);
        }
    }
}

}  // namespace Kazven::UI
