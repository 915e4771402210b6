#include "screens/growth/pets/kzUIPetInfo_Levelup.h"

#include <algorithm>

#include "engine/data/Format.h"
#include "engine/draw/ParticleSystem.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "screens/battle/UIGame.h"
#include "screens/growth/GlobalBuffRows.h"
#include "screens/tutorials/TutorialsData.h"
#include "stats/characters/CharacterExtension.h"
#include "stats/pets/PetCare.h"
#include "stats/pets/PetsData.h"
#include "ui/AudioController.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/Buttons.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/StatWidgets.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIPetInfo_Levelup);
ENGINE_COMPONENT(kzUIPetEliteSpecial);
ENGINE_COMPONENT(kzUIPetInfo_EliteUp);
ENGINE_COMPONENT(kzUIPetEliteUpResult);

using Data::ItemsData;
using Data::PetsData;

namespace {

// Chosen for all pets, for the whole run.
class PetLevelsPerPress : public Singleton<PetLevelsPerPress> {
public:
    int value = 1;
};

// What an elite grade opens.
std::string SpecialText(const Data::PetEliteInfo& grade, const Data::Pet& pet) {
    if (grade.special != EPetEliteSpecial::Effect)
        return KZLocalization::GetConstString(engine::EnumName(grade.special));
    EStatType type = pet.TableInfo->eliteSpecialType;
    return KZLocalization::GetConstString("STAT_TYPE_" + engine::EnumName(type)) + " " +
           KZUtils::ConvertStatToDisplay(type, pet.TableInfo->eliteSpecialValue);
}

struct GradeValue {
    EStatType type;
    const engine::Ref<kzUIStatWithNext>& widget;
};
void Compare(std::initializer_list<GradeValue> values, const Data::PetEliteInfo& now,
             const Data::PetEliteInfo& next, bool isNext) {
    for (const auto& [type, widget] : values)
        if (widget)
            widget->SetValue(type, static_cast<double>(now.Status[type]),
                             static_cast<double>(next.Status[type]), isNext);
}

}  // namespace

// --- levels

void kzUIPetInfo_Levelup::Describe(engine::Fields& f) {
    f("RefLevel", RefLevel)("RefAtk", RefAtk)("RefDef", RefDef)("RefHp", RefHp)("ObjListItem", ObjListItem);
    f("TfContents", TfContents)("BtnLevelup", BtnLevelup)("RadioLevelupValue", RadioLevelupValue);
    f.Operation("OnClickLevelup", &kzUIPetInfo_Levelup::OnClickLevelup);
}
void kzUIPetInfo_Levelup::Initialize(kzUIPetInfoGroup& parent) {
    kzUIPetInfoGroup_Base::Initialize(parent);
    if (RadioLevelupValue)
        RadioLevelupValue->OnToggle.Add(*this,
                                        [this](const std::string& value) { OnClickLevelupValue(value); });
}
void kzUIPetInfo_Levelup::SetData(const PetPtr& pet) {
    _pet = pet;
    if (RadioLevelupValue)
        RadioLevelupValue->InitialSelect(std::to_string(PetLevelsPerPress::Instance()->value));
    Refresh();
}
int kzUIPetInfo_Levelup::LevelupValue() const {
    return std::clamp(_pet->limitLv - _pet->Lv, 0, PetLevelsPerPress::Instance()->value);
}

void kzUIPetInfo_Levelup::Refresh() {
    if (!_pet) return;
    const int next = _pet->Lv + LevelupValue();
    const bool isNext = !_pet->IsMaxLv();
    if (RefLevel) RefLevel->SetValue(_pet->Lv, next, true);
    Data::Status now = CharacterExtension::CalculateJustStat(*_pet, _pet->Lv);
    Data::Status then = CharacterExtension::CalculateJustStat(*_pet, next);
    if (RefAtk)
        RefAtk->SetValue(EStatType::Atk, static_cast<double>(now.Atk), static_cast<double>(then.Atk), isNext);
    if (RefDef)
        RefDef->SetValue(EStatType::Def, static_cast<double>(now.Def), static_cast<double>(then.Def), isNext);
    if (RefHp)
        RefHp->SetValue(EStatType::Hp, static_cast<double>(now.Hp), static_cast<double>(then.Hp), isNext);
    if (ObjListItem && TfContents) {
        float times = _pet->CheckEliteSpecial(EPetEliteSpecial::GlobalBuff) ? 2 : 1;
        _globalBuffList.Fill(*_pet, *ObjListItem, *TfContents,
                             [&](kzUIGlobalBuffItem_Next& row, const Data::GlobalBuffInfo& info) {
                                 row.SetData(info.ApplyType, info.StatType,
                                             times * info.GetBuffValue(_pet->Lv),
                                             times * info.GetBuffValue(next), isNext);
                             });
    }
    if (!BtnLevelup) return;
    if (isNext)
        BtnLevelup->SetCost(ItemsData::ITEM_ID_PET_EXP_POTION, _pet->CostForLevelup(LevelupValue()), true);
    else if (!_pet->IsMaxElite())  // a promotion opens more
        BtnLevelup->SetLock(KZLocalization::GetConstString("MAX_LEVEL"));
    else
        BtnLevelup->SetMax(KZLocalization::GetConstString("MAX_LEVEL"));
}
void kzUIPetInfo_Levelup::OnClickLevelupValue(const std::string& value) {
    PetLevelsPerPress::Instance()->value = std::max(KZUtils::GetIntFromString(value), 1);
    Refresh();
}
void kzUIPetInfo_Levelup::OnClickLevelup() {
    if (!_pet) return;
    if (_pet->IsMaxLv())
        return UIManager::ShowToast(_pet->IsMaxElite() ? KZLocalization::GetConstString("MAX_LEVEL")
                                                       : KZLocalization::Get("Screen/PromoteForLevels"));
    if (!PetCare::Train(*_pet, LevelupValue())) return;
    _parentUI->Refresh();
    _parentUI->PlayVfxLevelup();
}

// --- elite grades

void kzUIPetEliteSpecial::Describe(engine::Fields& f) {
    f("TextGrade", TextGrade)("TextEffect", TextEffect)("ObjAvailable", ObjAvailable)("ObjLock", ObjLock);
}
void kzUIPetEliteSpecial::SetData(const Data::PetEliteInfo& info, const Data::Pet& pet) {
    Write(TextGrade, std::to_string(info.elite));
    Write(TextEffect, SpecialText(info, pet));
    Show(ObjAvailable, info.elite == pet.Elite + 1);
    Show(ObjLock, info.elite > pet.Elite + 1);
}

void kzUIPetInfo_EliteUp::Describe(engine::Fields& f) {
    f("CurrentPet", CurrentPet)("NextPet", NextPet)("RefLimitLv", RefLimitLv)("RefAtk", RefAtk)("RefDef",
                                                                                                RefDef);
    f("RefHp", RefHp)("RefRecovery", RefRecovery)("RefSpecial", RefSpecial)("BtnEliteUp", BtnEliteUp);
    f.Operation("OnClickEliteUp", &kzUIPetInfo_EliteUp::OnClickEliteUp);
}
void kzUIPetInfo_EliteUp::SetData(const PetPtr& pet) {
    _pet = pet;
    Refresh();
}
void kzUIPetInfo_EliteUp::Refresh() {
    const PetsData& pets = *PetsData::Instance();
    const Data::PetEliteInfo* now = _pet ? pets.GetPetEliteInfo(*_pet) : nullptr;
    if (!now) return;
    const Data::PetEliteInfo* next = now->isMax ? nullptr : pets.GetPetEliteInfo(_pet->Rank, now->elite + 1);
    const bool isNext = next != nullptr;
    if (!next) next = now;

    if (CurrentPet) CurrentPet->SetInfo(_pet);
    if (NextPet) NextPet->SetInfo(_pet, next->elite);
    if (RefLimitLv) RefLimitLv->SetValue(now->limitLv, next->limitLv, isNext);
    Compare({{EStatType::AtkMulty, RefAtk},
             {EStatType::DefMulty, RefDef},
             {EStatType::HpMulty, RefHp},
             {EStatType::RecoveryMulty, RefRecovery}},
            *now, *next, isNext);

    size_t used = 0;
    for (const Data::PetEliteInfo& grade : *pets.GetPetEliteInfoList(*_pet))
        if (grade.special != EPetEliteSpecial::None && used < RefSpecial.size())
            RefSpecial[used++]->SetData(grade, *_pet);
    for (size_t i = 0; i < RefSpecial.size(); ++i) Show(RefSpecial[i], i < used);

    if (!BtnEliteUp) return;
    if (!isNext) return BtnEliteUp->SetMax(KZLocalization::GetConstString("MAX_ELITE"));
    BtnEliteUp->SetCost(ItemsData::ITEM_ID_ARCANE_STONE, now->needArcane, false);
    if (_pet->Stack() < now->needCount) BtnEliteUp->SetShortage();  // no stones help there
}

void kzUIPetInfo_EliteUp::OnClickEliteUp() {
    if (!_pet) return;
    const Data::PetEliteInfo* before = PetsData::Instance()->GetPetEliteInfo(*_pet);
    if (!PetCare::Promote(*_pet)) return;
    const Data::PetEliteInfo& after = *PetsData::Instance()->GetPetEliteInfo(*_pet);
    if (UIGame* screen = UIGame::Present()) screen->PointingCheck(EContents::PetManagement);
    auto* result = UIManager::Open<kzUIPetEliteUpResult>(
        after.special == EPetEliteSpecial::None ? "UIPetEliteupResult" : "UIPetEliteupResult_Special",
        EUIOpenType::POPUP);
    if (!result) return _parentUI->Refresh();
    result->Initialize(*_pet, *before, after);
    result->OnClose = [group = _parentUI, special = after.special] {
        if (special == EPetEliteSpecial::Potential)
            Data::TutorialsData::CheckContentsTuto(EBehaviour::condition_pet_potential);
        if (special == EPetEliteSpecial::Passive_Open)
            Data::TutorialsData::CheckContentsTuto(EBehaviour::condition_pet_passive);
        Data::TutorialsData::CheckContentsTuto(EBehaviour::condition_collection);
        if (group && group->IsActive()) group->Refresh();  // its screen may have closed as well
    };
}

// --- what it has brought

void kzUIPetEliteUpResult::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("imgFrame", imgFrame)("imgPetIcon", imgPetIcon)("imgStars", imgStars)("limitLv", limitLv)("atk", atk);
    f("def", def)("hp", hp)("recovery", recovery)("textEffect", textEffect)("impact", impact)("impactItems",
                                                                                              impactItems);
    f.Operation("OnImpact", &kzUIPetEliteUpResult::OnImpact)
        .Operation("OnImpactItem", &kzUIPetEliteUpResult::OnImpactItem);
}
void kzUIPetEliteUpResult::Initialize(const Data::Pet& pet, const Data::PetEliteInfo& orgInfo,
                                      const Data::PetEliteInfo& nextInfo) {
    Picture(imgFrame, UIManager::GetCharFrameRank(pet.Rank));
    Picture(imgPetIcon, UIManager::GetPetIconSprite(pet.Code()));
    for (size_t i = 0; i < imgStars.size(); ++i) Show(imgStars[i], static_cast<int>(i) < nextInfo.elite);
    if (limitLv) limitLv->SetValue(orgInfo.limitLv, nextInfo.limitLv, true);
    Compare({{EStatType::AtkMulty, atk},
             {EStatType::DefMulty, def},
             {EStatType::HpMulty, hp},
             {EStatType::RecoveryMulty, recovery}},
            orgInfo, nextInfo, true);
    Write(textEffect, SpecialText(nextInfo, pet));
    if (impact) impact->Stop();
    for (const auto& effect : impactItems) effect->Stop();
}
void kzUIPetEliteUpResult::OnImpact() {
    if (impact) impact->Play();
}
void kzUIPetEliteUpResult::OnImpactItem(int idx) {
    if (idx < 0 || idx >= std::ssize(impactItems)) return;
    const auto& star = impactItems[static_cast<size_t>(idx)];
    star->Play();
    if (star->IsActive()) AudioController::Play("Sfx/star");
}

}  // namespace Kazven::UI
