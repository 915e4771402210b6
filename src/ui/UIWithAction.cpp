/*
 * Opens a screen by growing its contents or sliding in its parts, and slides the parts out again.
 * Growth and slide run independently and report through separate hooks. ReadyToUse and Dismiss
 * start all sliders together, and the one picked as last calls the hook for the whole screen.
 */
#include "ui/UIWithAction.h"

#include <algorithm>

#include "engine/motion/Tween.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIWithAction);

void UIWithAction::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("UIOpen", UIOpen)("Contents", Contents)("SliderArray", SliderArray)("PlayOnStart", PlayOnStart)(
        "InactiveWhenDismiss", InactiveWhenDismiss)
        .Operation("Switch", &UIWithAction::Switch)
        .Operation("ReadyToUse", &UIWithAction::ReadyToUse)
        .Operation("Dismiss", &UIWithAction::Dismiss);
}

void UIWithAction::OnPreStart() {
    if (UIOpen == EUIOpen::ScaleY && Contents) {
        constexpr float Growing = 0.15f, Before = 0.1f;  // seconds
        // Set at once, or the contents would show at full height during the delay.
        Contents->GetTransform().SetLocalScale({1, 0});
        engine::Tween::ScaleTo(*Contents, {1, 1}, Growing)
            .Delay(Before)
            .OnComplete([self = engine::Ref(*this)] {
                if (self) self->OnScaledEnd();
            });
    }
    if (PlayOnStart) ReadyToUse();
}

void UIWithAction::ReadyToUse() {
    mOpen = true;
    Owner().SetActive(true);
    if (SliderArray.empty()) return OnReadyToUse();
    auto delay = [](const auto& part) { return part ? part->Delay : -1; };
    // Missing parts count as -1, below any delay of 0 or more. With delays 0.1, 0.3 and 0.3 the
    // second part reports, since max_element takes the first of equals.
    auto last = std::ranges::max_element(SliderArray, {}, delay);
    for (auto part = SliderArray.begin(); part != SliderArray.end(); ++part) {
        if (!*part) continue;
        (*part)->Owner().SetActive(true);
        (*part)->SlideToOrg(true, [self = engine::Ref(*this), isLast = part == last] {
            if (self && isLast) self->OnReadyToUse();
        });
    }
}

void UIWithAction::Dismiss() {
    mOpen = false;
    if (SliderArray.empty()) return OnDismiss();
    // A part that starts late or moves slowly is out last.
    auto ends = [](const auto& part) { return part ? std::max(part->Delay + 1 / part->Speed, 0.0f) : -1; };
    // With Delay 0.2 and Speed 4 a part ends at 0.45, with Delay 0 and Speed 2 at 0.5, so the
    // second one reports.
    auto last = std::ranges::max_element(SliderArray, {}, ends);
    for (auto part = SliderArray.begin(); part != SliderArray.end(); ++part) {
        if (!*part) continue;
        (*part)->SlideToTarget(true, [self = engine::Ref(*this), part = *part, isLast = part == last] {
            if (self && isLast) self->OnDismiss();
            // self is tested again because OnDismiss may have removed the screen. The last part is
            // still active while OnDismiss runs.
            if (self && part && self->InactiveWhenDismiss) part->Owner().SetActive(false);
        });
    }
}

}  // namespace Kazven::UI
