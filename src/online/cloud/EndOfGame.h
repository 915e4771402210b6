#pragma once

#include <string>

#include "engine/input/InputGates.h"
#include "engine/ui/Text.h"
#include "ui/KazvenUI.h"

namespace Kazven::UI {

// On a popup that leads out of the game: only one way is left. The newest of these takes the place of the one before.
//
// The state is saved in its first frame: what is announced together with a returning connection comes before the game
// knows that it is connected. Then nothing is saved or opened any more.
class EndOfGame final : public engine::Component {
public:
    // The game quits when this closes in whatever way.
    static void Tell(const std::string& text);
    static void AskForUpdate(const std::string& version);

    void Start() override;

private:
    engine::GateGuard closing_;
};

// This version may not play on: to the store, or out.
class PopupNeedUpdate : public KazvenUI {
public:
    engine::Ref<engine::Text> TMPDesc;

    void SetPopup(const std::string& version);
    void Quit();
    void GotoStore();
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
