#include "screens/growth/witch/UIWitchManagement_Equip_InfoGroup.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Tween.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "progress/hints/kzNotifyManager.h"
#include "screens/growth/GlobalBuffRows.h"
#include "screens/growth/witch/UIWitchManagement_EquipGroup.h"
#include "stats/skills/SkillsData.h"
#include "stats/witch/WitchsData.h"
#include "ui/AudioController.h"
#include "ui/Parts.h"
#include "ui/widgets/Buttons.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/StatWidgets.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIWitchManagement_Equip_InfoGroup);

using namespace Data;

namespace {

constexpr float AtTheTop = 2;  // everything about an equipment at its top level counts so many times

}  // namespace

void UIWitchManagement_Equip_InfoGroup::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("Ground", Ground)("GroundLight", GroundLight)("GroundColors", GroundColors)("GroundLights",
                                                                                  GroundLights);
    f("RefItemCommon", RefItemCommon)("TextLevel", TextLevel)("TextStack", TextStack)("TextName", TextName);
    f("SliderStack", SliderStack)("ObjEquiped", ObjEquiped)("Notify_Merge", Notify_Merge);
    f("Notify_Levelup", Notify_Levelup)("Notify_Equip", Notify_Equip)("RefEffects", RefEffects);
    f("ImgStatTypes", ImgStatTypes)("TextStatTypes", TextStatTypes)("TextStatValues", TextStatValues);
    f("RefBtnLevelup", RefBtnLevelup);
    f("HoldLevelup", HoldLevelup)("RefBtnMerge", RefBtnMerge)("RefBtnEquip", RefBtnEquip);
    f("LevelupParticles", LevelupParticles);
    f.Operation("HandleBtnLevelup", &UIWitchManagement_Equip_InfoGroup::HandleBtnLevelup);
    f.Operation("OnClickMerge", &UIWitchManagement_Equip_InfoGroup::OnClickMerge);
    f.Operation("OnClickEquip", &UIWitchManagement_Equip_InfoGroup::OnClickEquip);
}
void UIWitchManagement_Equip_InfoGroup::Awake() {
    if (!HoldLevelup) return;
    HoldLevelup->OnPress.Add(*this, [this] { OnClickLevelup(false); });
    HoldLevelup->OnFinishPress.Add(*this, [this] { OnClickLevelupEnd(); });
}
void UIWitchManagement_Equip_InfoGroup::Initialize(UIWitchManagement_EquipGroup& parent) {
    mRefParent = parent;
    for (const auto& effect : LevelupParticles) Show(effect, false);
}

void UIWitchManagement_Equip_InfoGroup::RefreshInfo(const EquipmentInfo& equipInfo,
                                                    std::shared_ptr<Equipment> equip) {
    mEquipmentInfo = &equipInfo;
    mEquipment = std::move(equip);
    ShowItem();
    Write(TextName, mEquipmentInfo->Name());
    SetCurrency({mEquipmentInfo->LevelupCostId(), ItemsData::ITEM_ID_ARCANE_STONE});
    SetStatTypes(mEquipmentInfo->baseStat);
    for (size_t i = 0; i < RefEffects.size(); ++i)
        Show(RefEffects[i], i < mEquipmentInfo->equipPossessionBuffList.size());
    RefreshNoti();
    mEquipment ? RefreshHave() : RefreshNotHave();
}
void UIWitchManagement_Equip_InfoGroup::ShowItem() {
    auto rank = static_cast<size_t>(mEquipmentInfo->itemRank);
    if (Ground && rank < GroundColors.size()) Ground->Color = GroundColors[rank];
    if (GroundLight && rank < GroundLights.size()) GroundLight->Color = GroundLights[rank];
    if (!RefItemCommon) return;
    RefItemCommon->SetItem(mEquipmentInfo, 0);
    RefItemCommon->SetCountText("");
    RefItemCommon->GetTransform().SetLocalScale({0.9f, 0.9f, 1});
    engine::Tween::ScaleTo(RefItemCommon->Owner(), {1, 1}, 0.12f);
}
void UIWitchManagement_Equip_InfoGroup::RefreshNotHave() {
    Write(TextLevel, "Lv.0");
    SetStatValueText(mEquipmentInfo->baseStat.GetValueStrList(),
                     (mEquipmentInfo->baseStat + mEquipmentInfo->addStat).GetValueStrList(), false);
    RefreshEffect();
    ShowCopies(SliderStack, TextStack, 0, 0);
    Show(ObjEquiped, false);
    if (RefBtnLevelup) {
        double cost = EquipmentsData::Instance()->GetEquipmentLevelupCost(1, mEquipmentInfo->grade);
        RefBtnLevelup->SetCost(mEquipmentInfo->LevelupCostId(), cost, true);
        RefBtnLevelup->SetLock();
    }
    if (RefBtnEquip) {
        RefBtnEquip->SetLock();
        RefBtnEquip->SetText(KZLocalization::Get("Screen/Equip"));
    }
    if (RefBtnMerge) RefBtnMerge->SetLock();
}
void UIWitchManagement_Equip_InfoGroup::RefreshHave() {
    Write(TextLevel, mEquipment->LvStr());
    RefreshStat();
    RefreshEffect();
    RefreshEquipObj();
    RefreshLevelupCost();
    ShowCopies(SliderStack, TextStack, mEquipment->Stack, mEquipmentInfo->CostStack);
}

void UIWitchManagement_Equip_InfoGroup::SetStatTypes(const StatusClass& stats) {
    auto values = stats.GetValueTypePairList();
    std::vector<std::string> names = stats.GetValueTypeStrList();
    for (size_t i = 0; i < TextStatTypes.size(); ++i) {
        bool isUsed = i < names.size();
        if (TextStatTypes[i]) Show(engine::Ref(TextStatTypes[i]->Owner().Parent()), isUsed);
        if (!isUsed) continue;
        Write(TextStatTypes[i], names[i]);
        if (i < ImgStatTypes.size()) Picture(ImgStatTypes[i], GetStatIcon(values[i].first));
    }
}
void UIWitchManagement_Equip_InfoGroup::SetStatValueText(const std::vector<std::string>& list,
                                                         const std::vector<std::string>& listAdd,
                                                         bool isOne) {
    for (size_t i = 0; i < std::min({list.size(), listAdd.size(), TextStatValues.size()}); ++i)
        if (TextStatValues[i]) TextStatValues[i]->SetValue(list[i], isOne ? "" : listAdd[i], !isOne);
}
void UIWitchManagement_Equip_InfoGroup::RefreshStat() {
    SetStatTypes(mEquipment->Stat);
    StatusClass next = mEquipment->Stat + mEquipmentInfo->addStat;
    if (mEquipment->Lv + 1 == mEquipmentInfo->maxLv) next = next * AtTheTop;
    SetStatValueText(mEquipment->Stat.GetValueStrList(), next.GetValueStrList(), mEquipment->IsMaxLv());
}
void UIWitchManagement_Equip_InfoGroup::RefreshEffect() {
    int level = mEquipment ? mEquipment->Lv : 1;
    bool isTop = mEquipment && mEquipment->IsMaxLv(), isBeforeTop = level + 1 == mEquipmentInfo->maxLv;
    const auto& buffs = mEquipmentInfo->equipPossessionBuffList;
    for (size_t i = 0; i < std::min(buffs.size(), RefEffects.size()); ++i) {
        const GlobalBuffInfo* buff = SkillsData::Instance()->FindGlobalBuffInfo(buffs[i].buffID);
        if (!buff || !RefEffects[i]) continue;
        float now = buff->GetEquipPossesionBuffValue(level, &buffs[i]);
        float next = buff->GetEquipPossesionBuffValue(level + 1, &buffs[i]);
        RefEffects[i]->SetData(buff->ApplyType, buff->StatType, isTop ? now * AtTheTop : now,
                               isBeforeTop ? next * AtTheTop : next, !isTop);
    }
}
bool UIWitchManagement_Equip_InfoGroup::IsWorn() const { return mEquipment && mEquipment->HaveOwner(); }
void UIWitchManagement_Equip_InfoGroup::RefreshEquipObj() {
    Show(ObjEquiped, IsWorn());
    if (RefBtnEquip) {
        IsWorn() ? RefBtnEquip->SetDone() : RefBtnEquip->SetNormal();
        RefBtnEquip->SetText(IsWorn() ? KZLocalization::GetConstString("In_Equip")
                                      : KZLocalization::Get("Screen/Equip"));
    }
    if (RefBtnMerge)
        mEquipment->AvailableMerge(false, 1) ? RefBtnMerge->SetNormal() : RefBtnMerge->SetDisable();
}
void UIWitchManagement_Equip_InfoGroup::RefreshLevelupCost() {
    if (!RefBtnLevelup) return;
    if (mEquipment->IsMaxLv())
        return RefBtnLevelup->SetMax(KZLocalization::GetConstString("EQUIP_MAX_LEVEL"));
    RefBtnLevelup->SetCost(
        mEquipment->CostId(),
        EquipmentsData::Instance()->GetEquipmentLevelupCost(mEquipment->Lv, mEquipmentInfo->grade), true);
}
void UIWitchManagement_Equip_InfoGroup::RefreshNoti() {
    Show(Notify_Equip, mEquipment && kzNotifyManager::CheckNotifyWitchEquipment_Equip(*mEquipment));
    Show(Notify_Levelup, mEquipment && kzNotifyManager::CheckNotifyWitchEquipment_Levelup(*mEquipment));
    Show(Notify_Merge, mEquipment && kzNotifyManager::CheckNotifyWitchEquipment_Merge(*mEquipment));
}

// A tap buys one level; while the button is held, levels follow each other, and a fanfare and a save end them.
void UIWitchManagement_Equip_InfoGroup::HandleBtnLevelup() { OnClickLevelup(true); }
void UIWitchManagement_Equip_InfoGroup::OnClickLevelup(bool save) {
    if (!mEquipment) return KZUtils::Tell("NOT_HAVE_EQUIPMENT");
    if (!mEquipment->AvailableLevelup(true)) return;
    mEquipment->Levelup();
    if (save)
        GameManager::ForceSave();
    else
        _saveLevelup = true;
    if (IsWorn()) {
        Witch& witch = *WitchsData::Instance()->CurrentWitch();
        witch.CalculateEqStat();
        witch.CalculateStat();
    }
    if (mRefParent) mRefParent->RefreshAll();
    RefreshHave();
    RefreshNoti();
    auto kind = static_cast<size_t>(mEquipmentInfo->equipType);
    if (kind >= LevelupParticles.size()) return;
    Show(LevelupParticles[kind], false);
    Show(LevelupParticles[kind], true);
}
void UIWitchManagement_Equip_InfoGroup::OnClickLevelupEnd() {
    if (!std::exchange(_saveLevelup, false)) return;
    GameManager::ForceSave();
    AudioController::PlaySound(ESFXSound::equip_lv_up);
}
void UIWitchManagement_Equip_InfoGroup::OnClickMerge() {
    if (!mEquipment) return KZUtils::Tell("NOT_HAVE_EQUIPMENT");
    if (mRefParent) mRefParent->OnClickMerge();
    RefreshHave();
    RefreshNoti();
}
void UIWitchManagement_Equip_InfoGroup::OnClickEquip() {
    if (!mEquipment) return KZUtils::Tell("NOT_HAVE_EQUIPMENT");
    if (IsWorn()) return KZUtils::Tell("ALREADY_EQUIPED");
    WitchsData::Instance()->CurrentWitch()->EquipmentItem(*mEquipment);
    RefreshHave();
    RefreshNoti();
    if (mRefParent) mRefParent->CB_Equip();
}

}  // namespace Kazven::UI
