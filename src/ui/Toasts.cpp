#include "ui/Toasts.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "engine/core/Time.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/RectTransform.h"
#include "foundation/KZLocalization.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(ToastMessage);
ENGINE_COMPONENT(ToastMessageCenter);
ENGINE_COMPONENT(kzTutorialDoneFloating);

namespace {

// In reference pixels, from the edge of a screen.
constexpr float ToastEdge = 18, NoticeEdge = 6, ToastBesideNotice = 106;

// For a widget that hangs on the upper edge.
engine::Vec2 AtEdge(const engine::RectTransform& rect, float edge) {
    if (!UIManager::IsPopupOnTop()) return {0, -edge - rect.Size().y * (1 - rect.Pivot().y)};
    return {0, edge + rect.Size().y * rect.Pivot().y - rect.Owner().Parent()->GetRect()->Size().y};
}

// As wide as its words: the currencies beside it stay in sight.
void FitWords(engine::RectTransform& toast) {
    float width = toast.Size().x, needed = 0;
    for (const engine::Text* words : toast.Owner().GetComponentsInChildren<engine::Text>())
        needed = std::max(needed, words->PreferredSize().x + width - words->GetRect()->Size().x);
    toast.SetWidth(std::min(needed, width));
}

}  // namespace

void ToastMessage::Describe(engine::Fields& f) { f("TextToast", TextToast)("DestroyTime", DestroyTime); }
void ToastMessage::Print(const std::string& text) {
    if (TextToast) TextToast->SetText(text);
}
void ToastMessage::Start() {
    waits_ = Suspense::IsOn();
    bool isTaken = std::ranges::any_of(engine::FindComponents<kzTutorialDoneFloating>(),
                                       [](const auto* notice) { return notice->IsShown(); });
    if (GetRect())
        place_ = overField_ =
            GetRect()->AnchoredPosition() - engine::Vec2{0, isTaken ? ToastBesideNotice : 0};
    if (GetRect() && UIManager::IsCovered()) {
        place_ = AtEdge(*GetRect(), isTaken ? ToastBesideNotice : ToastEdge);
        FitWords(*GetRect());
    }
    Show();
}
void ToastMessage::Update() {
    if (waits_ && (Suspense::IsOn() || Owner().SiblingIndex() > 0)) return;
    waits_ = false;
    age_ += engine::Time::Delta();
    if (age_ >= DestroyTime) return engine::Destroy(Owner());
    if (!UIManager::IsCovered()) place_ = overField_;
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
void kzTutorialDoneFloating::Awake() {
    if (GetRect()) place_ = GetRect()->AnchoredPosition();
}
void kzTutorialDoneFloating::Update() {
    if (GetRect() && !UIManager::IsCovered()) GetRect()->SetAnchoredPosition(place_);
    if (!due_ || Suspense::IsOn() || GameManager::IsAsleep() ||
        !engine::FindComponents<ToastMessage>().empty())
        return;
    if (GetRect() && UIManager::IsCovered()) GetRect()->SetAnchoredPosition(AtEdge(*GetRect(), NoticeEdge));
    if (objToast) objToast->SetActive(true);
    if (anim) anim->Play("Play");
    if (TextMessage)
        TextMessage->SetText(
            KZLocalization::GetConstString("TutorialDoneMessage_" + engine::EnumName(*due_)));
    if (refParticle) refParticle->Stop();
    due_.reset();
}
void kzTutorialDoneFloating::OnEffect() {
    if (refParticle) refParticle->Play();
}
void kzTutorialDoneFloating::DonAnim() {
    if (objToast) objToast->SetActive(false);
}

}  // namespace Kazven::UI
