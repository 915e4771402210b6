#include <gtest/gtest.h>

#include "battle/core/GameManager.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/UIGame.h"
#include "support/Game.h"
#include "support/Taps.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

namespace {

KazvenUI* Open(EContents contents) {
    return ShortcutManager::GotoContents(contents, {}, true, false) ? UIManager::Instance()->Stack.Peek()
                                                                    : nullptr;
}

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
    TapEverything(game, [] { return GameManager::Instance()->RefUIGame.get(); });
    for (EContents contents : engine::EnumMembers<EContents>()) {
        if (contents == EContents::QuitGame || contents == EContents::SleepMode) continue;
        if (contents == EContents::Pvp) continue;  // has no screen, and nothing leads there
        SCOPED_TRACE(engine::EnumName(contents));
        TapEverything(game, [contents] { return Open(contents); });
    }
}

}  // namespace Kazven::UI
