#include "ui/Toasts.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/RectTransform.h"
#include "foundation/KZLocalization.h"

namespace Kazven::UI {

ENGINE_COMPONENT(ToastMessage);
ENGINE_COMPONENT(ToastMessageCenter);
ENGINE_COMPONENT(kzTutorialDoneFloating);

void ToastMessage::Describe(engine::Fields& f) { f("TextToast", TextToast)("DestroyTime", DestroyTime); }
void ToastMessage::Print(const std::string& text) {
    if (TextToast) TextToast->SetText(text);
}
void ToastMessage::Start() {
    if (GetRect()) place_ = GetRect()->AnchoredPosition();
    Show();
}
void ToastMessage::Update() {
    age_ += engine::Time::Delta();
    if (age_ >= DestroyTime) return engine::Destroy(Owner());
    Show();
}
void ToastMessage::Show() const {
    constexpr float Coming = 0.15f, Going = 0.3f, Rise = 24;  // seconds, seconds, reference pixels
    float come = std::min(age_ / Coming, 1.0f), go = std::min((DestroyTime - age_) / Going, 1.0f);
    if (auto* group = GetComponent<engine::WidgetGroup>()) group->Alpha = std::min(come, go);
    if (GetRect()) GetRect()->SetAnchoredPosition(place_ - engine::Vec2{0, Rise * (1 - come)});
}

void ToastMessageCenter::Describe(engine::Fields& f) {
    ToastMessage::Describe(f);
    f("TextMessage", TextMessage);
}
void ToastMessageCenter::Print(const std::string& title, const std::string& message) {
    ToastMessage::Print(title);
    if (TextMessage) TextMessage->SetText(message);
}

void kzTutorialDoneFloating::Describe(engine::Fields& f) {
    f("objToast", objToast)("anim", anim)("TextMessage", TextMessage)("refParticle", refParticle)
        .Operation("OnEffect", &kzTutorialDoneFloating::OnEffect)
        .Operation("DonAnim", &kzTutorialDoneFloating::DonAnim);
}
void kzTutorialDoneFloating::Show(ETutorialDoneFloatingType type) {
    if (objToast) objToast->SetActive(true);
    if (anim) anim->Play("Play");
    if (TextMessage)
        TextMessage->SetText(KZLocalization::GetConstString("TutorialDoneMessage_" + engine::EnumName(type)));
    if (refParticle) refParticle->Stop();
}
void kzTutorialDoneFloating::OnEffect() {
    if (refParticle) refParticle->Play();
}
void kzTutorialDoneFloating::DonAnim() {
    if (objToast) objToast->SetActive(false);
}

}  // namespace Kazven::UI
