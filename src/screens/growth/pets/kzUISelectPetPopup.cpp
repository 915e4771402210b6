#include "screens/growth/pets/kzUISelectPetPopup.h"

#include <algorithm>
#include <tuple>

#include "engine/data/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "screens/growth/GlobalBuffRows.h"
#include "stats/characters/CharacterSkill.h"
#include "stats/pets/PetCare.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/SkeletonForUI.h"
#include "ui/widgets/UIPetItem.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUISelectPetPopup_Info);
ENGINE_COMPONENT(kzUISelectPetPopup);

using Data::ItemsData;
using Data::PetsData;

// --- the pet

void kzUISelectPetPopup_Info::Describe(engine::Fields& f) {
    f("imgRank", imgRank)("imgAttr", imgAttr)("imgRace", imgRace)("tmpName", tmpName)("tmpAtk", tmpAtk);
    f("tmpDef", tmpDef)("tmpHp", tmpHp)("refPetSkeleton", refPetSkeleton)("imgSkills", imgSkills);
    f("tfGlobalbuff", tfGlobalbuff)("objGlobalbuffItem", objGlobalbuffItem);
}
void kzUISelectPetPopup_Info::SetData(const PetPtr& pet) {
    for (const auto& image : {imgRank, imgAttr, imgRace}) Show(image, pet != nullptr);
    for (const auto& image : imgSkills) Show(image, false);
    Show(refPetSkeleton, pet != nullptr);
    if (!pet) {
        Write(tmpName, "");
        for (const auto& label : {tmpAtk, tmpDef, tmpHp}) Write(label, "-");
        if (refPetSkeleton) refPetSkeleton->ReleaseSkeleton();
        return _globalBuffItem.HideFrom(0);
    }
    Picture(imgRank, UIManager::GetCharacterRankIcon(pet->Rank));
    Picture(imgAttr, UIManager::GetAttrIcon(pet->Attr()));
    Picture(imgRace, UIManager::GetRaceIcon(pet->Race()));
    Write(tmpName, pet->Name());
    Data::Status base = pet->StatOrg();
    Write(tmpAtk, KZUtils::ConvertStatToDisplay(EStatType::AtkMulty, base.Atk));
    Write(tmpDef, KZUtils::ConvertStatToDisplay(EStatType::DefMulty, base.Def));
    Write(tmpHp, KZUtils::ConvertStatToDisplay(EStatType::HpMulty, base.Hp));
    const auto& skills = pet->SkBucket->Skills;
    for (size_t i = 0; i < std::min(imgSkills.size(), skills.size()); ++i) {
        Show(imgSkills[i], !skills[i]->Empty());
        if (!skills[i]->Empty())
            Picture(imgSkills[i], UIManager::GetSkillSprite(skills[i]->TableInfo().IconName));
    }
    if (objGlobalbuffItem && tfGlobalbuff)
        _globalBuffItem.Fill(*pet, *objGlobalbuffItem, *tfGlobalbuff,
                             [&pet](kzUIGlobalBuffItem& row, const Data::GlobalBuffInfo& info) {
                                 row.SetData(info, pet->Lv);
                             });
    if (refPetSkeleton) refPetSkeleton->ChangeDragonSkeletonAsset(pet->Code(), "Idle");
}

// --- the choice

void kzUISelectPetPopup::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("refPetInfo", refPetInfo)("refPetGridView", refPetGridView)("imgCurrency", imgCurrency);
    f("tmpSummonCount", tmpSummonCount)("sliderSummonCount", sliderSummonCount);
    f("objCheckShowNotHave", objCheckShowNotHave);
    f.Operation("OnClickShowNotHave", &kzUISelectPetPopup::OnClickShowNotHave)
        .Operation("OnClickPlus", &kzUISelectPetPopup::OnClickPlus)
        .Operation("OnClickMinus", &kzUISelectPetPopup::OnClickMinus)
        .Operation("OnClickSummon", &kzUISelectPetPopup::OnClickSummon);
}

void kzUISelectPetPopup::Initialize(const Data::ItemRankBoxInfo& info) {
    _info = &info;
    for (const auto& [id, pet] : PetsData::Instance()->PetInfoDic)
        if (std::ranges::find(info.charRankList, pet->rank) != info.charRankList.end())
            _petList.push_back(OwnedOrShown(pet));
    Picture(imgCurrency, UIManager::GetItemSprite(info));
    if (sliderSummonCount) {
        sliderSummonCount->Whole = true;
        sliderSummonCount->Min = 1;
        sliderSummonCount->Max = std::max(1.0, ItemsData::Instance()->GetItemCount(info.id));
        sliderSummonCount->OnChange.Add(*this, [this](double value) { OnChangeSliderValue(value); });
    }
    RefreshSlider();
    Filter();
}

void kzUISelectPetPopup::Filter() {
    _filterPetList.clear();
    for (const PetPtr& pet : _petList)
        if (!_isShowNotHave || !PetCare::IsOwned(*pet)) _filterPetList.push_back(pet);
    std::ranges::sort(_filterPetList, {}, [](const PetPtr& pet) {
        return std::tuple(!PetCare::IsOwned(*pet), -static_cast<int>(pet->Rank), pet->Id);
    });
    Show(objCheckShowNotHave, _isShowNotHave);
    _selectIdx = 0;
    if (refPetGridView) {
        refPetGridView->Show(static_cast<int>(_filterPetList.size()),
                             [this](engine::SceneObject& row, int index) {
                                 auto* cell = row.GetComponent<kzUIPetListItem>();
                                 if (!cell) return;
                                 cell->SetInfo(_filterPetList[static_cast<size_t>(index)]);
                                 if (cell->Card) cell->Card->SetOwned(true);  // each can be chosen
                                 cell->SetSelect(index == _selectIdx);
                                 cell->CB_Click = [this, index] { Select(index); };
                             });
        refPetGridView->MoveTo(0);
    }
    Select(0);
}
void kzUISelectPetPopup::Select(int index) {
    int before = std::exchange(_selectIdx, index);
    _selectPet = _filterPetList.empty() ? nullptr : _filterPetList[static_cast<size_t>(index)];
    if (refPetInfo) refPetInfo->SetData(_selectPet);
    if (!refPetGridView || _filterPetList.empty()) return;
    refPetGridView->Refresh(before);
    refPetGridView->Refresh(index);
}
void kzUISelectPetPopup::OnClickShowNotHave() {
    _isShowNotHave = !_isShowNotHave;
    Filter();
}

void kzUISelectPetPopup::OnChangeSliderValue(double value) {
    _useCount = static_cast<int>(value);
    RefreshSlider();
}
void kzUISelectPetPopup::Add(int count) {
    if (sliderSummonCount) sliderSummonCount->SetValue(sliderSummonCount->Value() + count);
}
void kzUISelectPetPopup::RefreshSlider() {
    if (!sliderSummonCount) return;
    sliderSummonCount->SetValueSilently(_useCount);
    Write(tmpSummonCount, engine::Format("{0}/{1}", _useCount, sliderSummonCount->Max));
}

void kzUISelectPetPopup::OnClickSummon() {
    if (!_info || !_selectPet || !PetCare::SummonChosen(*_info, _selectPet->Id, _useCount)) return;
    std::vector<Data::Reward> reward{{_selectPet->Id, static_cast<double>(_useCount)}};
    Close();
    UIManager::OpenUIAcquision(reward);
}

}  // namespace Kazven::UI
