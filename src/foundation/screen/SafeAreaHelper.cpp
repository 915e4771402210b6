/*
 * A routine compares the device's safe area and screen with those last applied and, on a change,
 * turns the area into anchors of Root, as shares of the screen. The anchors taken in Awake stay as
 * they were, since they tell which way Root is stretched; its current ones are overwritten here.
 */
#include "foundation/screen/SafeAreaHelper.h"

#include "engine/device/Device.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"

namespace Kazven::Utils {

ENGINE_COMPONENT(SafeAreaHelper);

void SafeAreaHelper::Awake() {
    if (!Root || !Root->GetRect()) return;
    mOrgAnchorMin = Root->GetRect()->AnchorMin();
    mOrgAnchorMax = Root->GetRect()->AnchorMax();
}

void SafeAreaHelper::OnEnable() {
    // Enabling again must not leave two watchers running.
    StopRoutine(watch_);
    watch_ = StartRoutine(UpdateSafeAreaCoroutine());
}

engine::Task<> SafeAreaHelper::UpdateSafeAreaCoroutine() {
    while (true) {
        const auto& device = engine::Get<engine::Device>();
        if (device.SafeArea != mLastSafeArea || device.Screen != lastScreen_) ApplySafeArea(device.SafeArea);
        co_await engine::Seconds(1);
    }
}

void SafeAreaHelper::ApplySafeArea(const engine::Rect& r) {
    // Both are noted before Root is checked, so a change counts as handled even without a Root.
    mLastSafeArea = r;
    lastScreen_ = engine::Get<engine::Device>().Screen;
    if (!Root || !Root->GetRect()) return;

    // What is cut off at the bottom lowers the top edge, too.
    float top = r.position.y > 0 ? r.size.y : r.Max().y;
    // On a screen of 1000 × 2000, an area 1800 high that begins at y 100 gives a top of 1800, not
    // 1900, and so anchors from 0.05 to 0.9.
    engine::Vec2 min{r.position.x / lastScreen_.x, r.position.y / lastScreen_.y};
    engine::Vec2 max{r.Max().x / lastScreen_.x, top / lastScreen_.y};

    // A bar that is stretched one way stays where it is the other way.
    bool across = mOrgAnchorMin.x == 0 && mOrgAnchorMax.x == 1 && mOrgAnchorMin.y == mOrgAnchorMax.y;
    // Never true together with across, which needs x anchors of 0 and 1 where this needs equal
    // ones.
    bool upright = mOrgAnchorMin.y == 0 && mOrgAnchorMax.y == 1 && mOrgAnchorMin.x == mOrgAnchorMax.x;
    if (across) min.y = mOrgAnchorMin.y, max.y = mOrgAnchorMax.y;
    if (upright) min.x = mOrgAnchorMin.x, max.x = mOrgAnchorMax.x;
    Root->GetRect()->SetAnchors(min, max);
}

void SafeAreaHelper::Describe(engine::Fields& f) { f("Root", Root); }

}  // namespace Kazven::Utils
