#include "ui/Toasts.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/RectTransform.h"
#include "foundation/KZLocalization.h"
#include "foundation/OuterServices.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(ToastMessage);
ENGINE_COMPONENT(ToastMessageCenter);
ENGINE_COMPONENT(kzTutorialDoneFloating);

namespace {

// In reference pixels, from the edge of a screen.
constexpr float ToastEdge = 18, NoticeEdge = 6, ToastBesideNotice = 106;
// From the middle of a screen: to the right of it are the currencies. What has been summoned has its title there.
constexpr float AfterTitle = -400, BeforeRibbon = -270;
// Gold, diamonds, and to the left of them the further currencies of a screen.
constexpr float BeforeGold = 460, Currency = 224;

// As wide as its words, whose rectangles follow its width.
void FitWords(engine::RectTransform& line) {
    float width = line.Size().x, needed = 0;
    for (const engine::Text* words : line.Owner().GetComponentsInChildren<engine::Text>())
        needed = std::max(needed, words->PreferredSize().x + width - words->GetRect()->Size().x);
    line.SetWidth(std::min(needed, width));
}

// Where a line lies now that hangs on the upper edge. `edge`: how far from that of a screen.
engine::Vec2 PlaceOf(engine::RectTransform& line, engine::Vec2 overField, float edge) {
    if (UIManager::IsFieldInSight()) return overField;
    FitWords(line);
    engine::Vec2 pivot = line.Size() * line.Pivot();
    if (UIManager::IsPopupOnTop()) return {0, edge + pivot.y - line.Owner().Parent()->GetRect()->Size().y};
    const KazvenUI& screen = *UIManager::Instance()->Stack.Peek();
    float room = BeforeGold - Currency * static_cast<float>(screen.Currency_Ids.size());
    float left = std::min(AfterTitle, room - line.Size().x);
    if (screen.Owner().Find("Ribbon"))
        left = std::max(BeforeRibbon - line.Size().x, edge - line.Owner().Parent()->GetRect()->Size().x / 2);
    return {left + pivot.x, pivot.y - line.Size().y - edge};
}

}  // namespace

void ToastMessage::Describe(engine::Fields& f) { f("TextToast", TextToast)("DestroyTime", DestroyTime); }
void ToastMessage::Print(const std::string& text) {
    if (TextToast) TextToast->SetText(text);
}
void ToastMessage::Start() {
    waits_ = Suspense::IsOn();
    isBesideNotice_ = std::ranges::any_of(engine::FindComponents<kzTutorialDoneFloating>(),
                                          [](const auto* notice) { return notice->IsShown(); });
    if (GetRect())
        overField_ = GetRect()->AnchoredPosition() - engine::Vec2{0, isBesideNotice_ ? ToastBesideNotice : 0};
    Show();
}
void ToastMessage::Update() {
    if (waits_ && (Suspense::IsOn() || Owner().SiblingIndex() > 0)) return;
    waits_ = false;
    age_ += engine::Time::Delta();
    if (age_ >= DestroyTime) return engine::Destroy(Owner());
    Show();
}
void ToastMessage::Show() const {
    constexpr float Coming = 0.15f, Going = 0.3f, Rise = 24;  // seconds, seconds, reference pixels
    float come = std::min(age_ / Coming, 1.0f), go = std::min((DestroyTime - age_) / Going, 1.0f);
    if (auto* group = GetComponent<engine::WidgetGroup>()) group->Alpha = std::min(come, go);
    if (!GetRect()) return;
    engine::Vec2 place = PlaceOf(*GetRect(), overField_, isBesideNotice_ ? ToastBesideNotice : ToastEdge);
    GetRect()->SetAnchoredPosition(place - engine::Vec2{0, Rise * (1 - come)});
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
    if (!GetRect()) return;
    overField_ = GetRect()->AnchoredPosition();
    width_ = GetRect()->Size().x;
}
void kzTutorialDoneFloating::Update() {
    if (due_ && !Suspense::IsOn() && !Outer().IsAsleep() && engine::FindComponents<ToastMessage>().empty())
        Begin();
    if (GetRect() && IsShown()) GetRect()->SetAnchoredPosition(PlaceOf(*GetRect(), overField_, NoticeEdge));
}
void kzTutorialDoneFloating::Begin() {
    if (objToast) objToast->SetActive(true);
    if (anim) anim->Play("Play");
    if (TextMessage)
        TextMessage->SetText(
            KZLocalization::GetConstString("TutorialDoneMessage_" + engine::EnumName(*due_)));
    if (refParticle) refParticle->Stop();
    if (GetRect()) GetRect()->SetWidth(width_);
    due_.reset();
}
void kzTutorialDoneFloating::OnEffect() {
    if (refParticle) refParticle->Play();
}
void kzTutorialDoneFloating::DonAnim() {
    if (objToast) objToast->SetActive(false);
}

}  // namespace Kazven::UI
