#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/routines/Callback.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "ui/KazvenUI.h"
#include "ui/MiniLoading.h"

namespace Kazven {
enum class ERROR_CODE : int16_t;
}

namespace Kazven::UI {

class PayableButton;

// Asks for a name. The first one is free; the game's server says whether another player has it.
class PopupMessageChangeNickName final : public KazvenUI {
public:
    engine::Ref<engine::InputField> m_InputField;
    engine::Ref<engine::SceneObject> BtnCancel, BtnFree;
    engine::Ref<engine::Text> TMPMessage;
    engine::Ref<PayableButton> BtnOK;

    // `okCallback` runs when the player has a new name, and when the server could not be asked. Without
    // `cancelCallback` there is no way back.
    void SetPopup(const std::string& message, std::function<void()> okCallback,
                  std::function<void()> cancelCallback);
    void OnValueCheck(const std::string& text);
    void HandleBtnOk();
    void HandleEnter();  // takes what is free; diamonds are paid by a click on the price
    void HandleBtnCancel();

    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    void CompleteCheckNickName(ERROR_CODE code);
    void TakeName();

    std::string inputstring;
    engine::Callback<void()> mOkAction, mCancelAction;
    MiniLoading::Guard waiting_;
    int editing_ = 0;
    // What ended the edit has changed the name: a touch on "OK" or Enter takes nothing that the player has not
    // seen.
    bool cleaned_ = false;
};

}  // namespace Kazven::UI
