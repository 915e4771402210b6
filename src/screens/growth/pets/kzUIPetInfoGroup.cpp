#include "screens/growth/pets/kzUIPetInfoGroup.h"

#include "engine/data/Format.h"
#include "engine/draw/ParticleSystem.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZLocalization.h"
#include "items/inventory/ItemsData.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/UIGame.h"
#include "screens/growth/GlobalBuffRows.h"
#include "screens/growth/pets/kzUIPetManagement.h"
#include "screens/growth/stats/kzUICharacterStatDetail.h"
#include "screens/tutorials/TutorialsData.h"
#include "stats/characters/CharacterSkill.h"
#include "stats/pets/PetCare.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/SkeletonForUI.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUISkillItem);
ENGINE_COMPONENT(kzUIPetInfo_Info);
ENGINE_COMPONENT(kzUIPetInfo_Stat);
ENGINE_COMPONENT(kzUIPetInfoGroup);

using Data::ItemsData;
using Data::PetsData;

// --- skills

void kzUISkillItem::Describe(engine::Fields& f) {
    f("ImgIcon", ImgIcon)("TmpName", TmpName)("TmpDesc", TmpDesc)("TmpCool", TmpCool)("ObjLock", ObjLock);
}
void kzUISkillItem::SetData(const Data::CharacterSkill& skill) {
    Picture(ImgIcon, UIManager::GetSkillSprite(skill.TableInfo().IconName));
    Write(TmpName, skill.Title());
    Write(TmpDesc, skill.Desc());
    Show(ObjLock, skill.Lock);
    bool isPassive = skill.TableInfo().skillType == ESkillType::passive;
    Show(TmpCool, !isPassive);
    if (!isPassive) Write(TmpCool, engine::Format("{0}", skill.CoolTime()));
}

void kzUIPetInfo_Info::Describe(engine::Fields& f) {
    f("RefSkillItem", RefSkillItem)("TextStory", TextStory);
}
void kzUIPetInfo_Info::SetData(const PetPtr& pet) {
    _pet = pet;
    Refresh();
}
void kzUIPetInfo_Info::Refresh() {
    if (!_pet) return;
    Write(TextStory, _pet->Desc());
    const auto& skills = _pet->SkBucket->Skills;
    for (size_t i = 0; i < RefSkillItem.size(); ++i) {
        bool isFilled = i < skills.size() && !skills[i]->Empty();
        Show(RefSkillItem[i], isFilled);
        if (isFilled) RefSkillItem[i]->SetData(*skills[i]);
    }
}

// --- the part that always shows

void kzUIPetInfo_Stat::Describe(engine::Fields& f) {
    f("ImgRank", ImgRank)("ImgAttr", ImgAttr)("ImgRace", ImgRace)("ImgStars", ImgStars)("TmpAttr", TmpAttr);
    f("TmpRace", TmpRace)("TmpName", TmpName)("TmpLv", TmpLv)("TmpAtkPower", TmpAtkPower)("TmpDefPower",
                                                                                          TmpDefPower);
    f("ObjDetail", ObjDetail)("ObjListItem", ObjListItem)("TfContents", TfContents);
    f.Operation("OnClickDetail", &kzUIPetInfo_Stat::OnClickDetail);
}
void kzUIPetInfo_Stat::SetData(const PetPtr& pet) {
    _pet = pet;
    if (!_pet) return;
    Picture(ImgRank, UIManager::GetCharacterRankIcon(_pet->Rank));
    Picture(ImgAttr, UIManager::GetAttrIcon(_pet->Attr()));
    Picture(ImgRace, UIManager::GetRaceIcon(_pet->Race()));
    Write(TmpAttr, EnumHelper::ToLoc(_pet->Attr()));
    Write(TmpRace, EnumHelper::ToLoc(_pet->Race()));
    Write(TmpName, _pet->Name());
    Show(ObjDetail, PetCare::IsOwned(*_pet));
    Refresh();
}
void kzUIPetInfo_Stat::Refresh() {
    if (!_pet) return;
    Write(TmpLv, engine::Format("{0}/{1}", _pet->Lv, _pet->limitLv));
    for (size_t i = 0; i < ImgStars.size(); ++i) Show(ImgStars[i], static_cast<int>(i) < _pet->Elite);
    Write(TmpAtkPower, _pet->StrPowerAtk());
    Write(TmpDefPower, _pet->StrPowerDef());
    if (!ObjListItem || !TfContents) return;
    float times = _pet->CheckEliteSpecial(EPetEliteSpecial::GlobalBuff) ? 2 : 1;
    _globalBuffList.Fill(*_pet, *ObjListItem, *TfContents,
                         [&](kzUIGlobalBuffItem& row, const Data::GlobalBuffInfo& info) {
                             row.SetData(info.ApplyType, info.StatType, times * info.GetBuffValue(_pet->Lv));
                         });
}

void kzUIPetInfo_Stat::OnClickDetail() {
    auto* screen =
        _pet ? UIManager::Open<kzUICharacterStatDetail>("UIWitchStatDetail", EUIOpenType::UNDER_MENU)
             : nullptr;
    if (!screen) return;
    auto multipliers = [](const Data::Status& factors) {
        Data::StatusClass stats;
        stats[EStatType::AtkMulty] = factors.Atk;
        stats[EStatType::DefMulty] = factors.Def;
        stats[EStatType::HpMulty] = factors.Hp;
        stats[EStatType::RecoveryMulty] = factors.Recovery;
        return stats;
    };
    using enum EGlobalBuff_Status_Dic_Type;
    const auto& growth = _pet->GrowthPartsValueArray;
    SpecialStats sources{
        {Pet_Base, multipliers(_pet->StatOrg() + _pet->StatAdd() * static_cast<float>(_pet->Lv - 1))},
        {Pet_Growth, multipliers({growth[0], growth[1], growth[2], growth[3], 0, 0})}};
    if (const Data::PetEliteInfo* grade = PetsData::Instance()->GetPetEliteInfo(*_pet))
        sources.emplace_back(Pet_Elite, grade->Status);
    if (_pet->CheckEliteSpecial(EPetEliteSpecial::Effect)) {
        Data::StatusClass special;
        special[_pet->TableInfo->eliteSpecialType] = _pet->TableInfo->eliteSpecialValue;
        sources.emplace_back(Pet_EliteSpecial, special);
    }
    screen->Initialize(_pet->Stat,
                       {EApplyType::Pet,
                        EnumHelper::ConvertStringToEnum<EApplyType>("Pet_" + engine::EnumName(_pet->Attr())),
                        EnumHelper::ConvertStringToEnum<EApplyType>("Pet_" + engine::EnumName(_pet->Race()))},
                       sources);
}

// --- the group

void kzUIPetInfoGroup::Describe(engine::Fields& f) {
    f("RefTab", RefTab)("RefPetSkeleton", RefPetSkeleton)("RefStat", RefStat)("RefInfo", RefInfo);
    f("RefLevelup", RefLevelup)("RefEliteup", RefEliteup)("RefGrowth", RefGrowth)("RefPotential",
                                                                                  RefPotential);
    f("VfxLevelup_Front", VfxLevelup_Front).Operation("PlayVfx", &kzUIPetInfoGroup::PlayVfxLevelup);
}

void kzUIPetInfoGroup::Init(kzUIPetManagement& parent, int forceSelect) {
    _parent = &parent;
    for (const auto& part : {RefStat, RefInfo, RefLevelup, RefEliteup, RefGrowth, RefPotential})
        if (part) part->Initialize(*this);
    if (RefTab) {
        RefTab->AddListener(Info, [this] { ShowTab(RefInfo, {}); });
        RefTab->AddListener(Levelup, [this] { ShowTab(RefLevelup, {ItemsData::ITEM_ID_PET_EXP_POTION}); });
        RefTab->AddListener(Elite, [this] { ShowTab(RefEliteup, {ItemsData::ITEM_ID_ARCANE_STONE}); });
        RefTab->AddListener(Growth, [this] {
            _currentTab = RefGrowth;
            if (_pet && RefGrowth) RefGrowth->SetData(_pet);
        });
        RefTab->AddListener(Potential, [this] { ShowTab(RefPotential, {ItemsData::ITEM_ID_DICE}); });
        if (_pet && PetCare::IsOwned(*_pet)) LockByContents();
        RefTab->Initialize(forceSelect);
        // A tab that is locked leaves the first one open.
        if (!_currentTab) RefTab->ActiveTab(Info);
        if (UIGame* game = UIGame::Present())
            game->CheckLockerOpenCB.Add(*this, [this] {
                if (_pet && PetCare::IsOwned(*_pet)) LockByContents();
            });
    }
    StopAllVfxLevelup();
}

void kzUIPetInfoGroup::ShowTab(const engine::Ref<kzUIPetInfoGroup_Base>& tab,
                               const std::vector<int>& currencies) {
    _currentTab = tab;
    _parent->SetCurrency(currencies);
    if (_pet && tab) tab->SetData(_pet);
}
void kzUIPetInfoGroup::SetGrowthCost() {
    if (_pet) _parent->SetCurrency({ItemsData::MakeAttrStoneId(_pet->Attr())});
}

void kzUIPetInfoGroup::LockByContents() {
    RefTab->SetLock(Levelup, false);
    for (auto [tab, contents] :
         {std::pair(Elite, EContents::PetElite), std::pair(Growth, EContents::PetGrowthParts),
          std::pair(Potential, EContents::PetPotential)}) {
        std::string reason;
        bool isOpen = ShortcutManager::CheckConditionGetReason(contents, reason);
        RefTab->SetLock(tab, !isOpen, reason);
    }
}

void kzUIPetInfoGroup::SetPetInfo(const PetPtr& pet) {
    _pet = pet;
    if (RefTab && PetCare::IsOwned(*pet)) {
        LockByContents();
        RefreshTabNoti();
    } else if (RefTab) {
        if (_parent) RefTab->ActiveTab(Info);
        for (int tab : {Levelup, Elite, Growth, Potential})
            RefTab->SetLock(tab, true, KZLocalization::GetConstString("NOT_HAVE_DRAGON"));
    }
    if (RefPetSkeleton) RefPetSkeleton->ChangeDragonSkeletonAsset(pet->Code(), "Idle");
    StopAllVfxLevelup();
    if (RefStat) RefStat->SetData(pet);
    if (_currentTab) _currentTab->SetData(pet);
    Data::TutorialsData::CheckContentsTuto(EBehaviour::condition_pet_elite);
}

void kzUIPetInfoGroup::Refresh() {
    RefreshJustInfo();
    _parent->RefreshList();
    RefreshTabNoti();
}
void kzUIPetInfoGroup::RefreshJustInfo() {
    if (RefStat) RefStat->Refresh();
    if (_currentTab) _currentTab->Refresh();
}
void kzUIPetInfoGroup::RefreshTabNoti() {
    if (!RefTab) return;
    RefTab->SetNoti(Levelup, _pet && _pet->AvailableLevelup());
    RefTab->SetNoti(Elite, _pet && _pet->AvaliableEliteUp(false));
    RefTab->SetNoti(Growth, _pet && _pet->AvailableGrowthPartsLvUp());
}

void kzUIPetInfoGroup::PlayVfxLevelup() {
    if (VfxLevelup_Front.empty()) return;
    engine::SceneObject& effect = VfxLevelup_Front[mvfxIdx_front]->Owner();
    effect.SetActive(false);
    effect.SetActive(true);
    mvfxIdx_front = (mvfxIdx_front + 1) % VfxLevelup_Front.size();
}
void kzUIPetInfoGroup::StopAllVfxLevelup() {
    for (const auto& effect : VfxLevelup_Front) effect->Owner().SetActive(false);
}

}  // namespace Kazven::UI
