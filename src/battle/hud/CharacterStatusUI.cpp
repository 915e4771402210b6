#include "battle/hud/CharacterStatusUI.h"

#include <algorithm>

#include "battle/hud/BuffIcon.h"
#include "combatants/damage/Damageable.h"
#include "combatants/units/IStatusUI.h"
#include "engine/core/Time.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "foundation/OtherExtension.h"

namespace Kazven::UI {

ENGINE_COMPONENT(CharacterStatusUI);

namespace {

constexpr float CatchUp = 0.5f;  // a second: how fast the pale bar closes up
constexpr float SpeechSeconds = 3;

}  // namespace

void CharacterStatusUI::Describe(engine::Fields& f) {
    f("CharacterColor", CharacterColor)("MonsterColor", MonsterColor)("ObjBackGround", ObjBackGround);
    f("MainSlider", MainSlider)("SubSlider", SubSlider)("BuffArea", BuffArea)("BuffIconTemplate",
                                                                              BuffIconTemplate);
    f("DialogueObject", DialogueObject)("TextDialogue", TextDialogue);
}

void CharacterStatusUI::InitializeHpBar(float maxHp) {
    mShowing = false;
    Owner().SetActive(false);
    if (MainSlider && RefUIInterface)
        MainSlider->Color = RefUIInterface->IsMonsterSide() ? MonsterColor : CharacterColor;
    max_ = main_ = trail_ = maxHp;
    mSubSliderTimer = 1;
    ShowShares();
    EndDialogue();
}

void CharacterStatusUI::ShowShares() {
    auto share = [this](float hp) { return max_ > 0 ? hp / max_ : 1; };
    if (MainSlider) MainSlider->FillAmount = share(main_);
    if (SubSlider) SubSlider->FillAmount = share(trail_);
}

void CharacterStatusUI::OnHpChange(Ingame::Damageable& character) {
    max_ = character.MaxHp();
    float hp = character.CurrentHp;
    if (hp <= 0 || (hp >= max_ && RefUIInterface && RefUIInterface->IsEmptyBuff())) {
        main_ = trail_ = hp;  // a buff may show it again
        mSubSliderTimer = 1;
        ShowShares();
        mShowing = false;
        if (!bubble_) Owner().SetActive(false);
        if (ObjBackGround) ObjBackGround->SetActive(false);
        return;
    }
    if (!mShowing) {
        trail_ = max_;
        SetVisible();
    }
    if (main_ != hp) mSubSliderTimer = 0;
    main_ = hp;
    ShowShares();
}

void CharacterStatusUI::SetVisible() {
    if (mShowing || (RefUIInterface && RefUIInterface->IsDead())) return;
    mShowing = true;
    SetPosition();
    if (ObjBackGround) ObjBackGround->SetActive(true);
}
void CharacterStatusUI::SetPosition() {
    if (!RefUIInterface || RefUIInterface->IsDead()) return;
    Owner().SetActive(true);
    if (RefHUDTransform) GetTransform().SetPosition(RefHUDTransform->GetTransform().Position());
}

void CharacterStatusUI::LateUpdate() {
    if (RefHUDTransform && (mShowing || bubble_))
        GetTransform().SetPosition(RefHUDTransform->GetTransform().Position());
    if (mSubSliderTimer >= 1) return;
    mSubSliderTimer += engine::Time::Delta() * CatchUp;
    trail_ = mSubSliderTimer >= 1 ? main_ : trail_ + (main_ - trail_) * mSubSliderTimer;
    ShowShares();
}

// --- buffs

void CharacterStatusUI::RefreshBuffIcon(const std::shared_ptr<Ingame::_Buff>& buff) {
    SetVisible();
    BuffIcons::Refresh(BuffArea.get(), BuffIconTemplate.get(), buff);
}
void CharacterStatusUI::RemoveBuffIcon(const std::shared_ptr<Ingame::_Buff>& buff) {
    BuffIcons::Remove(BuffArea.get(), *buff);
}

// --- speech

void CharacterStatusUI::StartDialogue(const std::string& text) {
    if (!mShowing) {
        SetPosition();
        if (ObjBackGround) ObjBackGround->SetActive(false);
    }
    if (!bubble_) bubble_ = StartRoutine(Speak(text));
}
engine::Task<> CharacterStatusUI::Speak(std::string text) {
    if (TextDialogue) TextDialogue->SetText(text);
    if (DialogueObject) DialogueObject->SetActive(true);
    co_await engine::Seconds(SpeechSeconds);
    EndDialogue();
}
void CharacterStatusUI::EndDialogue() {
    if (DialogueObject) DialogueObject->SetActive(false);
    if (TextDialogue) TextDialogue->SetText("");
}
void CharacterStatusUI::OnDisable() { EndDialogue(); }

void CharacterStatusUI::HideUI() {
    if (RefUIInterface && RefUIInterface->GetDamageable())
        RefUIInterface->GetDamageable()->OnHealthSet.Remove(healthListener);
    mShowing = false;
    Owner().SetActive(false);
}
void CharacterStatusUI::ReturnToPool() {
    bubble_.Stop();
    EndDialogue();
    if (BuffArea) OtherExtension::DestroyAllChild(*BuffArea);
    HideUI();
    RefUIInterface = nullptr;
    RefHUDTransform = nullptr;
    if (auto entry = PoolObject.lock()) entry->ReturnToPool();
}

}  // namespace Kazven::UI
