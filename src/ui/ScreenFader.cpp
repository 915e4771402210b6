#include "ui/ScreenFader.h"

#include <algorithm>
#include <cmath>

#include "data/profile/SettingData.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "engine/device/Device.h"
#include "engine/draw/Window.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "ui/AudioController.h"

namespace Kazven {

ENGINE_COMPONENT(ScreenFader);

using engine::Ref;
using engine::WidgetGroup;

void ScreenFader::Describe(engine::Fields& f) {
    f("FaderCanvasGroup", FaderCanvasGroup)("LoadingCanvasGroup", LoadingCanvasGroup)(
        "TransitionCanvasGroup", TransitionCanvasGroup)("ContentsLoadingFX", ContentsLoadingFX)(
        "LoadingProgressBar", LoadingProgressBar)("LoadingText", LoadingText)("sliderPatch", sliderPatch)(
        "TMPLoading", TMPLoading)("TMPPercent", TMPPercent)("TMPVersion", TMPVersion)(
        "imgTitleLogo", imgTitleLogo)("ImgTouchStart", ImgTouchStart)(
        "SkeletonLoadingPatchFX", SkeletonLoadingPatchFX)("BtnTransition", BtnTransition)("fadeDuration",
                                                                                          fadeDuration);
}

void ScreenFader::InitLoadingCanvas() { ShowProgress(0); }
void ScreenFader::ShowProgress(float share) {
    ScreenFader& fader = *Instance();
    if (fader.LoadingProgressBar) fader.LoadingProgressBar->SetValueSilently(share);
    if (fader.LoadingText) fader.LoadingText->SetText(engine::Format("{0:P}", share));
}

engine::Task<> ScreenFader::Fade(float target, Ref<WidgetGroup> group) {
    if (m_IsFading || !group) co_return;
    m_IsFading = group->Touchable = true;
    float speed = std::fabs(group->Alpha - target) / fadeDuration;
    while (group && std::fabs(group->Alpha - target) > 0.001f) {
        float step = speed * engine::Time::Delta();
        group->Alpha = target > group->Alpha ? std::min(group->Alpha + step, target)
                                             : std::max(group->Alpha - step, target);
        co_await engine::NextFrame();
    }
    if (group) {
        group->Alpha = target;
        group->Touchable = false;
    }
    m_IsFading = false;
}

engine::Task<> ScreenFader::FadeSceneOut(FadeType type) {
    ScreenFader& fader = *Instance();
    Ref<WidgetGroup> group = fader.GroupOf(type);
    if (fader.ContentsLoadingFX) fader.ContentsLoadingFX->SetActive(type == FadeType::Black);
    if (group) group->Owner().SetActive(true);
    co_await fader.Fade(1, group);
}
engine::Task<> ScreenFader::FadeSceneIn() {
    ScreenFader& fader = *Instance();
    bool isBlack = fader.FaderCanvasGroup && fader.FaderCanvasGroup->Alpha > 0.1f;
    Ref<WidgetGroup> group = fader.GroupOf(isBlack ? FadeType::Black : FadeType::Loading);
    co_await fader.Fade(0, group);
    if (group) group->Owner().SetActive(false);
}
void ScreenFader::DirectFadeSceneOut(FadeType type) {
    ScreenFader& fader = *Instance();
    Ref<WidgetGroup> group = fader.GroupOf(type);
    if (fader.ContentsLoadingFX) fader.ContentsLoadingFX->SetActive(false);
    if (group) {
        group->Owner().SetActive(true);
        group->Alpha = 1;
        group->Touchable = false;
    }
    fader.m_IsFading = false;
}

engine::Task<> ScreenFader::StartTransitionTitle(std::function<void()> endCallback) {
    ScreenFader& fader = *Instance();
    if (fader.TransitionCanvasGroup) fader.TransitionCanvasGroup->Owner().SetActive(true);
    co_await engine::NextFrame();
    fader.TransitionCB = std::move(endCallback);
    IsTitleEnd = false;
    if (fader.imgTitleLogo)
        fader.imgTitleLogo->Picture =
            engine::Sprite::Find("Title_Logo_" + engine::EnumName(Data::SettingData::Language()));
    engine::Get<engine::Window>().SetTitle(KZLocalization::GetConstString("CONST_APP_NAME"));
    if (fader.BtnTransition) fader.BtnTransition->Owner().SetActive(false);
    if (fader.ImgTouchStart) fader.ImgTouchStart->SetActive(false);
    if (fader.TMPVersion) fader.TMPVersion->SetText("V." + engine::Get<engine::Device>().AppVersion);
    HideLoading();
}

void ScreenFader::SetLoading(const std::string& text, bool resetSlider) {
    ScreenFader* fader = Existing();
    if (!fader) return;
    if (fader->TMPLoading) fader->TMPLoading->SetText(text);
    bool shows = !text.empty();
    if (fader->sliderPatch && (resetSlider || !shows)) {
        fader->sliderPatch->Owner().SetActive(shows);
        SetLoadingSlider(0);
    }
    if (fader->SkeletonLoadingPatchFX) fader->SkeletonLoadingPatchFX->SetActive(shows);
}
void ScreenFader::ShowLoading(float from, float to) {
    if (ScreenFader* fader = Existing()) {
        fader->loadingFrom_ = from;
        fader->loadingTo_ = to;
    }
    SetLoading(KZLocalization::Get("Start/Loading"));
}
void ScreenFader::SetLoadingSlider(float share) {
    ScreenFader* fader = Existing();
    if (!fader || !fader->sliderPatch) return;
    share = std::lerp(fader->loadingFrom_, fader->loadingTo_, share);
    fader->sliderPatch->SetValueSilently(share);
    if (fader->TMPPercent) fader->TMPPercent->SetText(engine::Format("{0:P0}", share));
    // The light stands where the bar ends.
    if (engine::RectTransform* light =
            fader->SkeletonLoadingPatchFX ? fader->SkeletonLoadingPatchFX->GetRect() : nullptr) {
        light->SetAnchors({share, 0.5f}, {share, 0.5f});
        light->SetAnchoredPosition({0, 0});
    }
}

void ScreenFader::EndTransitionTitle() {
    ScreenFader& fader = *Instance();
    HideLoading();
    if (fader.ImgTouchStart) fader.ImgTouchStart->SetActive(true);
    if (!fader.BtnTransition) return fader._EndTransitionTitle();
    fader.BtnTransition->Owner().SetActive(true);
    fader.BtnTransition->OnClick.RemoveAll();
    fader.BtnTransition->OnClick.Add(fader, &ScreenFader::_EndTransitionTitle);
}
void ScreenFader::_EndTransitionTitle() {
    AudioController::PlaySound(ESFXSound::title);
    DirectFadeSceneOut(FadeType::Black);
    auto callback = std::exchange(TransitionCB, {});
    if (TransitionCanvasGroup) engine::Destroy(TransitionCanvasGroup->Owner());
    callback();
    if (ContentsLoadingFX) ContentsLoadingFX->SetActive(true);
    IsTitleEnd = true;
}

}  // namespace Kazven
