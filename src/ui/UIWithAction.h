#pragma once

#include <vector>

#include "foundation/motion/ObjectSlider.h"
#include "ui/KazvenUI.h"

namespace Kazven::UI {

// How a screen appears. Templates that fade in do so by themselves.
ENGINE_ENUM(EUIOpen, None, ScaleY, FadeIn)

// A screen that may grow when it starts, and whose parts slide in and out.
class UIWithAction : public KazvenUI {
public:
    EUIOpen UIOpen = EUIOpen::None;
    engine::Ref<engine::SceneObject> Contents;  // grows in height with ScaleY
    std::vector<engine::Ref<Action::ObjectSlider>> SliderArray;
    bool PlayOnStart = false;         // slides in as soon as it starts
    bool InactiveWhenDismiss = true;  // parts that have slid out are switched off

    void ReadyToUse();  // slides in
    void Dismiss();     // slides out
    void Switch() { mOpen ? Dismiss() : ReadyToUse(); }
    bool IsOpenSliderObject() const { return mOpen; }

    void OnPreStart() override;
    virtual void OnDismiss() {}     // all parts are out
    virtual void OnReadyToUse() {}  // all parts are in
    virtual void OnScaledEnd() {}   // it has grown

    void Describe(engine::Fields& f) override;

private:
    bool mOpen = false;
};

}  // namespace Kazven::UI
