#include "battle/hud/CharacterSkillBtn.h"

#include <cmath>

#include "combatants/bullets/Launchers.h"
#include "combatants/skills/SkillControllers.h"
#include "combatants/units/PetBehaviour.h"
#include "data/goals/ContentsLock.h"
#include "data/profile/SettingData.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/KZUtils.h"
#include "stats/skills/SkillInfo.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(CharacterSkillBtn);

namespace {
constexpr float LongPress = 1;  // battle seconds
}

void CharacterSkillBtn::Describe(engine::Fields& f) {
    f("ImgSkill", ImgSkill)("ImgCoolTime", ImgCoolTime)("ImgPetIcon", ImgPetIcon)("TextSeconds", TextSeconds);
    f("BtnSkill", BtnSkill)("ObjSkill", ObjSkill)("ObjLock", ObjLock)("ObjReady", ObjReady);
    f("ObjPetIcon_On", ObjPetIcon_On)("ObjPetIcon_Off", ObjPetIcon_Off);
    f.Operation("OnClickSkill", &CharacterSkillBtn::OnClickSkill);
}

// --- what the place holds

void CharacterSkillBtn::SetSkillInfo(Ingame::PetBehaviour& pet) {
    mPetBh = pet;
    pet.RefSkillBtn = this;
    auto* skills = dynamic_cast<Ingame::SkillController_Pet*>(pet.RefSkillController.get());
    mSkill = skills ? skills->mSkillActive : nullptr;
    isLock = isDisable = isClick = isShowPreview = false;
    isAuto = ContentsLock::CheckConditionOnly(EContents::Auto_Skill) && Data::SettingData::AutoSkill();
    Owner().SetActive(true);
    if (ImgSkill && mSkill) ImgSkill->Picture = UIManager::GetSkillSprite(mSkill->GetSkillInfo().IconName);
    if (ImgPetIcon) ImgPetIcon->Picture = UIManager::GetPetIconSprite(pet.CharData->Code());
    ShowSkill(mSkill != nullptr, false);
    RefreshCool();
}
void CharacterSkillBtn::SetDisable() {
    ShowSkill(false, false);
    isDisable = true;
}
void CharacterSkillBtn::SetLock() {
    ShowSkill(false, true);
    isLock = true;
}
void CharacterSkillBtn::SetEmpty() {
    ShowSkill(false, false);
    isLock = isDisable = false;
}
void CharacterSkillBtn::ShowSkill(bool isSkill, bool isLocked) {
    if (!isSkill) {
        mPetBh = nullptr;
        mSkill = nullptr;
        isClick = isShowPreview = false;
        if (ImgCoolTime) ImgCoolTime->FillAmount = 0;
        if (TextSeconds) TextSeconds->SetText("");
        if (ObjReady) ObjReady->SetActive(false);
    }
    if (ObjSkill) ObjSkill->SetActive(isSkill);
    if (ObjLock) ObjLock->SetActive(isLocked);
    if (ObjPetIcon_On) ObjPetIcon_On->SetActive(isSkill);
    if (ObjPetIcon_Off) ObjPetIcon_Off->SetActive(!isSkill);
}

// --- cooling down

void CharacterSkillBtn::OnUpdate(float dt) {
    if (!mPetBh || IsLock()) return;
    if (isClick) mClickElapseTime -= dt;
    if (isClick && mClickElapseTime <= 0) {
        isClick = false;
        isShowPreview = wasLong_ = true;
        PRESS_CB(mSkill);
    }
    RefreshCool();
}
void CharacterSkillBtn::RefreshCool() {
    if (!mSkill) return;
    bool isOut = mPetBh && mPetBh->Dead, isReady = mSkill->cCool <= 0;
    if (ImgCoolTime)
        ImgCoolTime->FillAmount = isOut                           ? 1
                                  : isReady || mSkill->tCool <= 0 ? 0
                                                                  : mSkill->cCool / mSkill->tCool;
    if (TextSeconds)
        TextSeconds->SetText(isOut || isReady ? ""
                                              : std::to_string(static_cast<int>(std::ceil(mSkill->cCool))));
    if (ObjReady) ObjReady->SetActive(isReady && !isOut);
}

// --- fingers

bool CharacterSkillBtn::CanPress() const { return mPetBh && mSkill && !IsLock(); }

void CharacterSkillBtn::OnPointerDown(const engine::PointerEvent&) {
    if (!CanPress()) return;
    isClick = true;
    isShowPreview = wasLong_ = false;
    mClickElapseTime = LongPress;
}
void CharacterSkillBtn::OnPointerUp(const engine::PointerEvent&) {
    if (!CanPress()) return;
    isClick = isShowPreview = false;
    PRESS_END_CB();
    for (const auto& launcher : mPetBh->SkillLauncherArray)
        if (launcher) launcher->SetSkillPreview(false);
}

void CharacterSkillBtn::OnClickSkill() {
    // A player who read what the skill does has not meant to cast it.
    if (!CanPress() || isAuto || std::exchange(wasLong_, false)) return;
    if (mPetBh->Dead) return KZUtils::Tell("SKILL_OF_FALLEN_PET");  // such a pet waits, too
    const std::string& state = mPetBh->GetCurrState();
    if (state == "Wait" || state == "Entry") return;
    if (mSkill->cCool > 0) return KZUtils::Tell("REMAIN_SKILL_COOL");
    mSkill->Run();
    RefreshCool();
}

}  // namespace Kazven::UI
