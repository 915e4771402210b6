#pragma once

#include <functional>
#include <string>

#include "engine/routines/Callback.h"
#include "engine/routines/Task.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/MonoSingleton.h"

namespace Kazven::Enums {

ENGINE_ENUM(FadeType, Black, Loading)

}  // namespace Kazven::Enums

namespace Kazven {

// Covers the screen while something changes behind it, and shows the title with its loading line.
class ScreenFader : public MonoSingleton<ScreenFader> {
public:
    using FadeType = Enums::FadeType;

    engine::Ref<engine::WidgetGroup> FaderCanvasGroup, LoadingCanvasGroup, TransitionCanvasGroup;
    engine::Ref<engine::SceneObject> ContentsLoadingFX;
    engine::Ref<engine::Slider> LoadingProgressBar, sliderPatch;
    engine::Ref<engine::Text> LoadingText, TMPLoading, TMPPercent, TMPVersion;
    engine::Ref<engine::Image> imgTitleLogo;
    engine::Ref<engine::SceneObject> ImgTouchStart, SkeletonLoadingPatchFX;
    engine::Ref<engine::Button> BtnTransition;
    float fadeDuration = 1;  // seconds from clear to covered

    static inline bool IsTitleEnd = false;  // the player has tapped through the title

    static engine::Task<> FadeSceneOut(FadeType type);  // covers
    static engine::Task<> FadeSceneIn();                // uncovers
    static void DirectFadeSceneOut(FadeType type);
    static void InitLoadingCanvas();
    static void ShowProgress(float share);
    static bool IsFading() { return Instance()->m_IsFading; }

    // --- the title; after the tap its lines do nothing

    static engine::Task<> StartTransitionTitle(std::function<void()> endCallback);
    static void SetLoading(const std::string& text, bool resetSlider = true);
    static void HideLoading() { SetLoading("", false); }
    // Tells that the game loads. What comes now fills the slider between these shares.
    static void ShowLoading(float from = 0, float to = 1);
    static void SetLoadingSlider(float share);
    // Everything is ready: the player's tap starts the game.
    static void EndTransitionTitle();

    void Describe(engine::Fields& f) override;

private:
    engine::Task<> Fade(float target, engine::Ref<engine::WidgetGroup> group);
    void _EndTransitionTitle();
    engine::Ref<engine::WidgetGroup> GroupOf(FadeType type) const {
        return type == FadeType::Loading ? LoadingCanvasGroup : FaderCanvasGroup;
    }

    engine::Callback<void()> TransitionCB;
    float loadingFrom_ = 0, loadingTo_ = 1;
    bool m_IsFading = false;
};

}  // namespace Kazven
