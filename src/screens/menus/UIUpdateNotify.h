#pragma once

#include "engine/routines/Callback.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "screens/menus/kzNotify.h"
#include "ui/KazvenUI.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::UI {

class kzUIUpdateNotifyTab final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> objOn, objOff;
    engine::Ref<engine::Text> tmpTitle;
    engine::Callback<void()> CB_OnClick;

    void SetData(const Data::kzNotifyInfo& info, bool isOn);
    void OnClick();
    void Describe(engine::Fields& f) override;
};

// What is new, in the player's language.
class kzUIUpdateNotify final : public KazvenUI {
public:
    engine::Ref<engine::RecyclingList> refTabList;
    engine::Ref<engine::Text> tmpText;
    engine::Ref<engine::SceneObject> SkeletonLoading;

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    void ShowNoti();

    Data::kzNotify noti;
    size_t select = 0;
};

// A code that an operator has given out. What it brings lies in the post box.
class PopupCoupon final : public KazvenUI {
public:
    engine::Ref<engine::InputField> Input;

    void OnEndEdit(const std::string& text);
    void OnClickUse();
    void OnStart() override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
