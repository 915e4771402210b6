#include "screens/growth/pets/kzUIPetInfo_Growth.h"

#include <algorithm>

#include "engine/data/Format.h"
#include "engine/draw/ParticleSystem.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "stats/pets/PetCare.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/Buttons.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/StatWidgets.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIPetGrowthItem);
ENGINE_COMPONENT(kzUIPetInfo_Growth);
ENGINE_COMPONENT(kzUIPotentialItem);
ENGINE_COMPONENT(kzUIPetInfo_Potential);
ENGINE_COMPONENT(kzUIPetPotentialRateItem);
ENGINE_COMPONENT(kzUIPetPotentailTitleItem);
ENGINE_COMPONENT(kzUIPetPotentialRatePopup);

using Data::ItemsData;
using Data::PetsData;

namespace {

std::string StatName(EStatType type) {
    return KZLocalization::GetConstString("STAT_TYPE_" + engine::EnumName(type));
}

}  // namespace

// --- growth parts

void kzUIPetGrowthItem::Describe(engine::Fields& f) {
    f("TmpName", TmpName)("TmpLv", TmpLv)("RefStat", RefStat)("BtnLevelup", BtnLevelup);
    f.Operation("OnClickLevelup", &kzUIPetGrowthItem::OnClickLevelup);
}
void kzUIPetGrowthItem::SetData(const Data::PetGrowthInfo& info, const PetPtr& pet,
                                kzUIPetInfo_Growth& parent) {
    if (!_parent) _parent = &parent;
    _pet = pet;
    _info = &info;
    auto part = static_cast<EGrowthBuffType>(info.parts);
    bool isMax = pet->IsGrowthPartsMaxLv(part);
    int level = pet->GrowthPartsLvArray.at(static_cast<size_t>(info.parts));
    Write(TmpName, info.Name());
    Write(TmpLv, isMax ? "Max" : engine::Format("Lv.{0}", level));
    if (RefStat)
        RefStat->SetValue(part, static_cast<double>(info.GetValue(level)),
                          static_cast<double>(info.GetValue(level + 1)), !isMax);
    if (BtnLevelup && isMax) BtnLevelup->SetMax(KZLocalization::GetConstString("MAX_LEVEL"));
    if (BtnLevelup && !isMax)
        BtnLevelup->SetCost(ItemsData::MakeAttrStoneId(pet->Attr()), static_cast<double>(info.GetCost(level)),
                            true);
}
void kzUIPetGrowthItem::OnClickLevelup() {
    if (_pet && PetCare::Grow(*_pet, static_cast<EGrowthBuffType>(_info->parts))) _parent->OnLevelupGrowth();
}

void kzUIPetInfo_Growth::Describe(engine::Fields& f) { f("RefGrowthItem", RefGrowthItem); }
void kzUIPetInfo_Growth::SetData(const PetPtr& pet) {
    _pet = pet;
    Refresh();
    _parentUI->SetGrowthCost();
}
void kzUIPetInfo_Growth::Refresh() {
    if (!_pet) return;
    for (size_t part = 0; part < RefGrowthItem.size(); ++part)
        if (const auto* info = PetsData::Instance()->GetPetGrowthInfo(static_cast<EGrowthBuffType>(part)))
            RefGrowthItem[part]->SetData(*info, _pet, *this);
}
void kzUIPetInfo_Growth::OnLevelupGrowth() {
    _parentUI->Refresh();
    _parentUI->PlayVfxLevelup();
}

// --- a potential

void kzUIPotentialItem::Describe(engine::Fields& f) {
    f("ObjInfo", ObjInfo)("ObjLock", ObjLock)("ObjNone", ObjNone)("ImgRank", ImgRank)("TmpEffect", TmpEffect);
    f("TmpCondition", TmpCondition)("BtnLock", BtnLock)("ObjLockOn", ObjLockOn)("ObjLockOff", ObjLockOff);
    f("Eff_C", Eff_C)("Eff_B", Eff_B)("Eff_A", Eff_A)("Eff_S", Eff_S)("Eff_SS", Eff_SS)("Eff_SSS", Eff_SSS);
    f.Operation("OnClickLock", &kzUIPotentialItem::OnClickLock);
}
const Data::PetPotential& kzUIPotentialItem::Potential() const {
    return PetsData::Instance()->GetPetPotentialList(_pet.get())->at(static_cast<size_t>(_slot));
}
void kzUIPotentialItem::SetData(bool isOpen, int slot, int needLv, const PetPtr& pet,
                                kzUIPetInfo_Potential& parent) {
    _parent = &parent;
    _pet = pet;
    _slot = slot;
    const Data::PetPotential& potential = Potential();
    bool isRolled = potential.statType != EStatType::None;
    Show(ObjInfo, isOpen && isRolled);
    Show(ObjLock, !isOpen);
    Show(ObjNone, isOpen && !isRolled);
    if (isOpen && isRolled) {
        Picture(ImgRank, UIManager::GetPetPotentialRankIcon(potential.Rank));
        Write(TmpEffect, StatName(potential.statType) + " " +
                             KZUtils::ConvertStatToDisplay(potential.statType, potential.Value));
    }
    if (!isOpen) Write(TmpCondition, KZLocalization::ConstFormat("POTENTIAL_NEED_LEVEL", needLv));
    RefreshLockBtn(isOpen && isRolled);
}
void kzUIPotentialItem::RefreshLockBtn(bool active) {
    Show(BtnLock, active);
    if (!active) return;
    bool isLocked = Potential().IsChangeLock;
    if (BtnLock) isLocked ? BtnLock->SetNormal() : BtnLock->SetSecondary();
    Show(ObjLockOn, isLocked);
    Show(ObjLockOff, !isLocked);
}
void kzUIPotentialItem::OnClickLock() {
    if (!_pet) return;
    PetCare::LockPotential(*_pet, static_cast<size_t>(_slot), !Potential().IsChangeLock);
    RefreshLockBtn(true);
    _parent->RefreshCostBtn();
}
void kzUIPotentialItem::PlayVfx() {
    StopVfx();
    if (!_pet || Potential().IsChangeLock) return;
    auto effect = [this]() -> engine::SceneObject* {
        switch (Potential().Rank) {
            case EItemRank::C: return Eff_C.get();
            case EItemRank::B: return Eff_B.get();
            case EItemRank::A: return Eff_A.get();
            case EItemRank::S: return Eff_S.get();
            case EItemRank::SS: return Eff_SS.get();
            case EItemRank::SSS: return Eff_SSS.get();
            default: return nullptr;
        }
    }();
    if (!effect) return;
    _eff = engine::Instantiate(*effect, &Owner()).GetComponent<engine::ParticleSystem>();
    if (_eff) _eff->Play();
}
void kzUIPotentialItem::StopVfx() {
    if (_eff) engine::Destroy(_eff->Owner());
}

// --- all potentials

void kzUIPetInfo_Potential::Describe(engine::Fields& f) {
    f("RefPotentialItems", RefPotentialItems)("RadioPreset", RadioPreset)("BtnChange", BtnChange)("ObjLock",
                                                                                                  ObjLock);
    f("TmpCondition", TmpCondition).Operation("OnClickChange", &kzUIPetInfo_Potential::OnClickChange);
    f.Operation("OnClickRate", &kzUIPetInfo_Potential::OnClickRate);
}
void kzUIPetInfo_Potential::Initialize(kzUIPetInfoGroup& parent) {
    kzUIPetInfoGroup_Base::Initialize(parent);
    if (RadioPreset)
        RadioPreset->OnToggle.Add(*this, [this](const std::string& value) { OnClickPreset(value); });
}
void kzUIPetInfo_Potential::SetData(const PetPtr& pet) {
    _pet = pet;
    if (RadioPreset) RadioPreset->InitialSelect(std::to_string(pet->PotentialPresetIdx));
    Refresh();
}
void kzUIPetInfo_Potential::Refresh() {
    if (!_pet) return;
    const PetsData& pets = *PetsData::Instance();
    bool isOpen = _pet->CheckEliteSpecial(EPetEliteSpecial::Potential);
    Show(ObjLock, !isOpen);
    if (!isOpen)
        Write(TmpCondition,
              KZLocalization::ConstFormat("Elite_Special_Need",
                                          pets.GetPetNeedEliteBySpecial(*_pet, EPetEliteSpecial::Potential)));
    _openSlot = pets.GetOpenPotentialSlotCount(_pet->Rank, _pet->Lv);
    const auto* slots = pets.GetPetPotentialList(_pet.get());
    const auto* conditions = pets.GetPetPotentialConditionList(*_pet);
    size_t count = slots && conditions ? std::min(slots->size(), conditions->size()) : 0;
    for (size_t i = 0; i < RefPotentialItems.size(); ++i) {
        Show(RefPotentialItems[i], i < count);
        if (i < count)
            RefPotentialItems[i]->SetData(static_cast<int>(i) <= _openSlot, static_cast<int>(i),
                                          (*conditions)[i].needLv, _pet, *this);
    }
    RefreshCostBtn();
}
void kzUIPetInfo_Potential::RefreshCostBtn() {
    if (!BtnChange || !_pet) return;
    int locks = PetCare::LockedPotentials(*_pet);
    if (locks > _openSlot)
        BtnChange->SetDisable(KZLocalization::GetConstString("ALL_LOCK_POTENTIAL"));
    else
        BtnChange->SetCost(ItemsData::ITEM_ID_DICE, PetsData::GetPetPotentialCost(locks), true);
}

// The best bonus that a roll would take away.
EItemRank kzUIPetInfo_Potential::BestAtStake() const {
    EItemRank best = EItemRank::C;
    const auto& slots = *PetsData::Instance()->GetPetPotentialList(_pet.get());
    for (size_t i = 0; i < slots.size() && static_cast<int>(i) <= _openSlot; ++i)
        if (!slots[i].IsChangeLock && slots[i].Rank != EItemRank::NONE) best = std::max(best, slots[i].Rank);
    return best;
}
void kzUIPetInfo_Potential::OnClickChange() {
    if (!_pet) return;
    if (PetCare::LockedPotentials(*_pet) > _openSlot) return KZUtils::Tell("ALL_LOCK_POTENTIAL");
    EItemRank best = BestAtStake();
    // Without the dice there is nothing to ask: the roll itself tells.
    if (best < EItemRank::S ||
        !ItemsData::Instance()->UseableItem(ItemsData::ITEM_ID_DICE,
                                            PetsData::GetPetPotentialCost(PetCare::LockedPotentials(*_pet))))
        return PetPotentialReroll();
    engine::Ref<kzUIPetInfo_Potential> self = this;
    UIManager::ShowPopupMessage(
        KZLocalization::ConstFormat("PET_POTENTIAL_RARE_RANK_REROLL_CONFIRM", engine::EnumName(best)),
        [self] {
            if (self) self->PetPotentialReroll();
        },
        [] {});
}
void kzUIPetInfo_Potential::PetPotentialReroll() {
    if (!PetCare::Reroll(*_pet)) return;
    _parentUI->RefreshJustInfo();
    for (const auto& item : RefPotentialItems)
        if (item->Owner().IsActive()) item->PlayVfx();
}
void kzUIPetInfo_Potential::OnClickRate() { UIManager::Open("UIPotentialRatePopup", EUIOpenType::POPUP); }
void kzUIPetInfo_Potential::OnClickPreset(const std::string& value) {
    if (!_pet) return;
    PetCare::ChoosePotentials(*_pet, static_cast<EPetPotentialPreset>(KZUtils::GetIntFromString(value)));
    _parentUI->RefreshJustInfo();
}

// --- the odds

void kzUIPetPotentialRateItem::Describe(engine::Fields& f) {
    f("ImgRank", ImgRank)("TmpEffect", TmpEffect)("TmpRate", TmpRate);
}
void kzUIPetPotentialRateItem::SetData(const Data::PetPotentialInfo& info, float weights) {
    Picture(ImgRank, UIManager::GetPetPotentialRankIcon(info.Rank));
    Write(TmpEffect, engine::Format("{0} {1} ~ {2}", StatName(info.StatType),
                                    KZUtils::ConvertStatToDisplay(info.StatType, info.MinValue),
                                    KZUtils::ConvertStatToDisplay(info.StatType, info.MaxValue)));
    Write(TmpRate, engine::Format("{0:0.##%}", static_cast<double>(info.Rate / weights)));
}

void kzUIPetPotentailTitleItem::Describe(engine::Fields& f) {
    f("ImgRank", ImgRank)("ObjListItem", ObjListItem)("TfContents", TfContents);
}
void kzUIPetPotentailTitleItem::SetData(const std::vector<const Data::PetPotentialInfo*>& rows,
                                        float weights) {
    if (rows.empty()) return;
    Picture(ImgRank, UIManager::GetPetPotentialRankIcon(rows.front()->Rank));
    for (const Data::PetPotentialInfo* row : rows)
        engine::Instantiate(*ObjListItem, TfContents.get())
            .GetComponent<kzUIPetPotentialRateItem>()
            ->SetData(*row, weights);
}

void kzUIPetPotentialRatePopup::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("ObjTitleItem", ObjTitleItem)("TfContents", TfContents);
}
void kzUIPetPotentialRatePopup::OnStart() {
    float weights = 0;
    for (const auto& [id, info] : PetsData::Instance()->PetPotentialInfoDic) weights += info.Rate;
    for (const auto& [rank, rows] : PetsData::Instance()->GetPotentialListDicByRank())
        engine::Instantiate(*ObjTitleItem, TfContents.get())
            .GetComponent<kzUIPetPotentailTitleItem>()
            ->SetData(rows, weights);
}

}  // namespace Kazven::UI
