#include "screens/growth/witch/UIWitchManagement_StepupGroup.h"

#include <array>

#include "engine/draw/ParticleSystem.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Image.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "screens/growth/witch/UIWitchManagement_StepupConditionItem.h"
#include "screens/growth/witch/WitchPuppet.h"
#include "stats/witch/WitchCare.h"
#include "stats/witch/WitchsData.h"
#include "ui/AudioController.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/StatWidgets.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIWitchManagement_StepupGroup);
ENGINE_COMPONENT(kzUIWitchStepupResult);

using namespace Data;

namespace {

std::string StepName(const WitchStepInfo& info) {
    return KZLocalization::ConstFormat("WITCH_STEP_NAME_N", info.step);
}

struct StepStats {
    const engine::Ref<kzUIStatWithNext>&slot, &atk, &def, &hp, &recovery;

    void Compare(const WitchStepInfo& from, const WitchStepInfo& to, bool isNext) const {
        auto slots = [](const WitchStepInfo& info) {
            return KZLocalization::ConstFormat("MAX_PET_SLOT", info.Slot);
        };
        if (slot) slot->SetValue(slots(from), slots(to), isNext && from.Slot != to.Slot);
        using Line = std::pair<const engine::Ref<kzUIStatWithNext>&, EStatType>;
        for (const auto& [widget, stat] :
             {Line{atk, EStatType::AtkPer}, Line{def, EStatType::DefPer}, Line{hp, EStatType::HpPer},
              Line{recovery, EStatType::RecoveryPer}})
            if (widget)
                widget->SetValue(stat, static_cast<double>(from.Status[stat]),
                                 static_cast<double>(to.Status[stat]), isNext);
    }
};

}  // namespace

void UIWitchManagement_StepupGroup::Describe(engine::Fields& f) {
    f("SkeletonWitch", SkeletonWitch)("textStepName", textStepName)("textNeedCondition", textNeedCondition);
    f("RefStatSlot", RefStatSlot)("RefStatAtk", RefStatAtk)("RefStatDef", RefStatDef)("RefStatHp", RefStatHp);
    f("RefStatRecovery", RefStatRecovery)("RefConditions", RefConditions)("btnStepup", btnStepup);
    f("objNext", objNext)("objPrev", objPrev);
    f.Operation("OnClickNextInfo", &UIWitchManagement_StepupGroup::OnClickNextInfo);
    f.Operation("OnClickPrevInfo", &UIWitchManagement_StepupGroup::OnClickPrevInfo);
    f.Operation("OnClickStepup", &UIWitchManagement_StepupGroup::OnClickStepup);
}
void UIWitchManagement_StepupGroup::Refresh() {
    if (!mWitchData) return;
    const WitchsData& witchs = *WitchsData::Instance();
    _stepInfo = witchs.WitchStepThatApplies();
    if (!_stepInfo) return;
    _selectStepInfo = witchs.GetWitchStepInfo(_stepInfo->step);
    if (!_selectStepInfo) _selectStepInfo = _stepInfo;
    RefreshStatInfo();
}

void UIWitchManagement_StepupGroup::RefreshStatInfo() {
    const WitchStepInfo& shown = *_selectStepInfo;
    int present = _stepInfo->step;
    Write(textStepName, StepName(shown));
    StepStats{RefStatSlot, RefStatAtk, RefStatDef, RefStatHp, RefStatRecovery}.Compare(*_stepInfo, shown,
                                                                                       present < shown.step);
    for (size_t i = 0; i < RefConditions.size(); ++i) {
        int id = i < shown.Conditions.size() ? shown.Conditions[i] : 0;
        Show(RefConditions[i], id != 0);
        if (id != 0 && RefConditions[i]) RefConditions[i]->SetInfo(id);
    }
    bool isBeyond = present + 1 < shown.step;  // others come first
    Show(btnStepup, !isBeyond);
    if (btnStepup && present + 1 == shown.step) {
        btnStepup->SetCost(ItemsData::ITEM_ID_ARCANE_STONE, shown.cost, true);
        if (!shown.CheckCondition()) btnStepup->SetLock();
    } else if (btnStepup && !isBeyond) {
        btnStepup->SetMax(KZLocalization::GetConstString("ALREADY_DONE_STEPUP"));
    }
    Show(textNeedCondition, isBeyond);
    Write(textNeedCondition, KZLocalization::ConstFormat("NEED_WITCH_STEPUP_CONDITION_N", shown.step - 1));
    Show(objNext, !WitchsData::Instance()->IsMaxWitchStep(shown.step));
    Show(objPrev, shown.step > 1);
    if (SkeletonWitch) WitchPuppet::ShowRobe(*SkeletonWitch, shown.skinName);
}
void UIWitchManagement_StepupGroup::Turn(int by) {
    if (!_selectStepInfo) return;
    if (const WitchStepInfo* other = WitchsData::Instance()->GetWitchStepInfo(_selectStepInfo->step - 1 + by))
        _selectStepInfo = other;
    RefreshStatInfo();
}
void UIWitchManagement_StepupGroup::OnClickNextInfo() { Turn(1); }
void UIWitchManagement_StepupGroup::OnClickPrevInfo() { Turn(-1); }

void UIWitchManagement_StepupGroup::OnClickStepup() {
    if (!_selectStepInfo) return;
    if (_selectStepInfo->step <= _stepInfo->step) return KZUtils::Tell("ALREADY_DONE_WITCH_STEPUP");
    if (!WitchCare::Stepup(*mWitchData)) return;
    AudioController::PlaySound(ESFXSound::stepup);
    auto* result = UIManager::Open<kzUIWitchStepupResult>("UIWitchStepupResult", EUIOpenType::POPUP);
    if (result) result->Initialize(*_stepInfo, *_selectStepInfo);
    Refresh();
    mRefParent->RefreshWitchSkeleton();
    mRefParent->RefreshStat();
}

void kzUIWitchStepupResult::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("SkeletonWitch", SkeletonWitch)("stepNext", stepNext)("slot", slot)("atk", atk)("def", def)("hp", hp);
    f("recovery", recovery)("impact", impact)("impactItems", impactItems);
    f.Operation("OnImpact", &kzUIWitchStepupResult::OnImpact);
    f.Operation("OnImpactItem", &kzUIWitchStepupResult::OnImpactItem);
    f.Operation("ShowNewRobe", &kzUIWitchStepupResult::ShowNewRobe);
}
void kzUIWitchStepupResult::Initialize(const WitchStepInfo& orgInfo, const WitchStepInfo& nextInfo) {
    done_ = &nextInfo;
    if (SkeletonWitch) WitchPuppet::ShowRobe(*SkeletonWitch, orgInfo.skinName);
    if (stepNext) stepNext->SetValue(StepName(orgInfo), StepName(nextInfo), true);
    StepStats{slot, atk, def, hp, recovery}.Compare(orgInfo, nextInfo, true);
    Show(impact, false);
    for (const auto& effect : impactItems) Show(effect, false);
}
void kzUIWitchStepupResult::ShowNewRobe() {
    if (SkeletonWitch && done_) WitchPuppet::ShowRobe(*SkeletonWitch, done_->skinName);
}
void kzUIWitchStepupResult::OnImpact() { Show(impact, true); }
void kzUIWitchStepupResult::OnImpactItem(int idx) {
    if (idx >= 0 && idx < std::ssize(impactItems)) Show(impactItems[static_cast<size_t>(idx)], true);
}

}  // namespace Kazven::UI
