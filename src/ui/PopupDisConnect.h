#pragma once

#include <functional>
#include <string>

#include "engine/input/InputGates.h"
#include "engine/ui/Text.h"
#include "ui/KazvenUI.h"

namespace Kazven::UI {

// The game's clock is lost. The fight waits until it can be trusted again and this device still holds the
// account; then the popup goes by itself. Nobody can close it, but the player may quit.
class PopupDisConnect final : public KazvenUI {
public:
    engine::Ref<engine::Text> TMPMessage;
    engine::Ref<engine::SceneObject> BtnCancel;

    void SetPopup(const std::string& message) const;
    void HandleBtnOk();      // asks for the time at once
    void HandleBtnCancel();  // quits

    void OnEnable() override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> UpdateConnectCheck();

    engine::Routine check_;
    engine::GateGuard closing_;
    bool pausesGame_ = false;
};

}  // namespace Kazven::UI
