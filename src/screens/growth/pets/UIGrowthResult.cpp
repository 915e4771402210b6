#include "screens/growth/pets/UIGrowthResult.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "engine/routines/Waits.h"
#include "stats/pets/Pet.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/SkeletonForUI.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIGrowthResultInfo);
ENGINE_COMPONENT(UIGrowthResult);

void UIGrowthResultInfo::Describe(engine::Fields& f) {
    f("textName", textName)("textPrevGrade", textPrevGrade)("textCurrGrade", textCurrGrade)("textAddRate",
                                                                                            textAddRate);
    f("textTotalRate", textTotalRate)("iconRank", iconRank)("iconAttr", iconAttr)("iconRace", iconRace);
    f("ObjSelectFrame_BtnEnhance", ObjSelectFrame_BtnEnhance)("ObjAwakeningGroup", ObjAwakeningGroup);
}
void UIGrowthResultInfo::SetInfo(const Data::Character* character, EGrowthResultType eGrowthResultType) {
    if (!character) return;
    Write(textName, character->Name());
    Picture(iconRank, UIManager::GetCharacterRankIcon(character->Rank));
    Picture(iconAttr, UIManager::GetAttrIcon(character->Attr()));
    Picture(iconRace, UIManager::GetRaceIcon(character->Race()));
    const auto* pet = dynamic_cast<const Data::Pet*>(character);
    const bool isAwakening = pet && eGrowthResultType == EGrowthResultType::Awakening;
    Show(ObjAwakeningGroup, isAwakening);
    if (!isAwakening) return;
    Write(textPrevGrade, std::to_string(pet->Elite - 1));
    Write(textCurrGrade, std::to_string(pet->Elite));
    Show(textAddRate, false);
    Show(textTotalRate, false);
}
void UIGrowthResultInfo::ShowSkillDescBox(int idx, const Data::CharacterSkill* /*skill*/) {
    const auto& frame = ObjSelectFrame_BtnEnhance.at(static_cast<size_t>(idx));
    Show(mObjPrevSelectFrame_BtnEnhance, false);
    mObjPrevSelectFrame_BtnEnhance = mObjPrevSelectFrame_BtnEnhance == frame ? nullptr : frame;
    Show(mObjPrevSelectFrame_BtnEnhance, true);
}

void UIGrowthResult::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("ObjVfxAwakeningGroup", ObjVfxAwakeningGroup)("BtnClose", BtnClose)("ObjEvolEnhanceGroup",
                                                                          ObjEvolEnhanceGroup);
    f("VfxStart_awakening", VfxStart_awakening)("VfxIdle_awakening", VfxIdle_awakening)("RefAnim", RefAnim);
    f("RefSkeleton", RefSkeleton)("RefUIGrowthResultInfo", RefUIGrowthResultInfo);
}
void UIGrowthResult::OnStart() { Show(BtnClose, false); }

void UIGrowthResult::SetInfo(int type, const Data::Character* character,
                             EGrowthResultType eGrowthResultType) {
    mEGrowthResultType = eGrowthResultType;
    if (eGrowthResultType == EGrowthResultType::Awakening) {
        Show(ObjVfxAwakeningGroup, true);
        if (VfxStart_awakening) VfxStart_awakening->Play();
        if (VfxIdle_awakening) VfxIdle_awakening->Stop();
    }
    StartRoutine(Celebrate());
    Show(RefSkeleton, false);
    Show(RefUIGrowthResultInfo, false);
    if (type != 0) return;
    const auto* pet = dynamic_cast<const Data::Pet*>(character);
    if (!pet) return Owner().SetActive(false);
    Show(RefSkeleton, true);
    if (RefSkeleton) RefSkeleton->ChangeDragonSkeletonAsset(pet->Code(), "Idle");
    Show(RefUIGrowthResultInfo, true);
    if (RefUIGrowthResultInfo) RefUIGrowthResultInfo->SetInfo(pet, eGrowthResultType);
}
engine::Task<> UIGrowthResult::Celebrate() {
    co_await engine::Seconds(2.33);
    if (RefAnim) RefAnim->Play("complete");
    if (mEGrowthResultType == EGrowthResultType::Awakening) {
        if (VfxStart_awakening) VfxStart_awakening->Stop();
        if (VfxIdle_awakening) VfxIdle_awakening->Play();
    }
    co_await engine::Seconds(1.33);
    Show(BtnClose, true);
    if (ObjEvolEnhanceGroup && BtnClose) ObjEvolEnhanceGroup->SetParent(BtnClose.get());
}

}  // namespace Kazven::UI
