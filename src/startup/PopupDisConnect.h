#pragma once

#include <functional>
#include <string>

#include "engine/input/InputGates.h"
#include "engine/ui/Text.h"
#include "ui/KazvenUI.h"

namespace Kazven::UI {

// The game's clock or the cloud is lost. The fight waits until the clock can be trusted again and this device still
// holds the account; then the popup goes by itself. Nobody can close it, but the player may quit: what he had won
// before is saved as soon as the cloud is there.
class PopupDisConnect final : public KazvenUI {
public:
    engine::Ref<engine::Text> TMPMessage;
    engine::Ref<engine::SceneObject> BtnCancel;

    void HandleBtnOk();      // asks for the time at once
    void HandleBtnCancel();  // quits

    void OnEnable() override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> UpdateConnectCheck();
    void Save();

    engine::Routine check_;
    engine::GateGuard closing_;
    bool pausesGame_ = false, isSaved_ = false;
};

}  // namespace Kazven::UI
