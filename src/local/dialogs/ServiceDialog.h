#pragma once

#include <string>

#include "engine/core/App.h"
#include "engine/input/InputGates.h"
#include "engine/objects/Component.h"
#include "engine/routines/Callback.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Text.h"

namespace Kazven {

// Whether somebody looks at the dialogs. Where nothing is drawn, services answer by themselves.
struct DialogAudience final : engine::Service {
    bool IsThere = engine::App::Current().Options().mode != engine::ShowMode::Headless;
};

// A window of an outside service, above everything of the game. It is touched whatever the game has blocked,
// and stays when the game changes its scene.
class ServiceDialog : public engine::Component {
public:
    // The dialog of that template; nothing when nobody would see it.
    template <class Dialog>
    static Dialog* Open(const std::string& address) {
        return dynamic_cast<Dialog*>(Make(address));
    }
    static constexpr int Cancelled = 0;  // the choice of the back key and of the mark that closes
    engine::Callback<void(int choice)> Chosen;

    // Ends the dialog, then tells the choice.
    void Choose(int choice);

    void Awake() override { back_ = engine::GateGuard(engine::Gate::Back); }
    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    static ServiceDialog* Make(const std::string& address);
    engine::GateGuard back_;  // the dialog alone hears it
};

}  // namespace Kazven
