#include "screens/battle/contents/kzUIContentsResult.h"

#include "battle/core/GameManager.h"
#include "battle/hud/GoldDungeonManager.h"
#include "data/stages/StagesData.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "online/services/RankingSystemManager.h"
#include "progress/hints/kzNotifyManager.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/contents/ClosingCountdown.h"
#include "screens/menus/Locker.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/CellRow.h"
#include "ui/widgets/CurrencyCost.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIContentsResult_MainStage);
ENGINE_COMPONENT(kzUIContentsResult_Tower);
ENGINE_COMPONENT(kzUIContentsResult_Attr);
ENGINE_COMPONENT(kzUIContentsResult_ExpDungeon);
ENGINE_COMPONENT(kzUIContentsResult_GoldDungeon);
ENGINE_COMPONENT(kzUIContentsResult_TimeAttack);
ENGINE_COMPONENT(UIContentsResult);
ENGINE_COMPONENT(kzUIContentsFail);
ENGINE_COMPONENT(kzUIContentsFail_Way);
ENGINE_COMPONENT(kzUIContentsFail_TimeAttackError);

using namespace Data;
using Ingame::EStageEndType;
using Ingame::StageOutcome;

void StageOutcomeScreen::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("sliderTimer", sliderTimer)("textRemainClose", textRemainClose)("textErrorDesc", textErrorDesc);
    f.Operation("OnClickOK", &StageOutcomeScreen::OnClickOK);
}
void StageOutcomeScreen::SetData(std::shared_ptr<Ingame::kzGameDirector> director,
                                 const StageOutcome& outcome) {
    refGameDirector = std::move(director);
    if (sliderTimer) StartRoutine(CloseAfterSeconds(sliderTimer, textRemainClose, [this] { OnClickOK(); }));
    if (!outcome.error.empty()) Write(textErrorDesc, outcome.error);
    _SetData(outcome);
}
void StageOutcomeScreen::OnClickOK() {
    auto director = std::exchange(refGameDirector, nullptr);
    if (director && !director->IsCleared()) Answer(*director);
}

// --- won

void kzUIContentsResult_Base::Describe(engine::Fields& f) {
    StageOutcomeScreen::Describe(f);
    f("tfRewardContents", tfRewardContents)("objItem", objItem);
}
void kzUIContentsResult_Base::_SetData(const StageOutcome& outcome) {
    RewardRow().ShowRewards(objItem, tfRewardContents, outcome.rewards);
}
void kzUIContentsResult_Base::Leave(EStageEndType type) {
    _endType = type;
    OnClickOK();
}

void kzUIContentsResult_Tower::Describe(engine::Fields& f) {
    kzUIContentsResult_Base::Describe(f);
    f.Operation("OnClickNext", &kzUIContentsResult_Tower::OnClickNext);
}
void kzUIContentsResult_Tower::OnClickNext() {
    const StagesData& stages = *StagesData::Instance();
    if (stages.GetTowerStageInfo(stages.towerSaveData->totalClear + 1))
        Leave(EStageEndType::Next);
    else
        KZUtils::Tell("MAX_STAGE");
}

void TicketResult::Describe(engine::Fields& f) {
    kzUIContentsResult_Base::Describe(f);
    f("ticket", ticket)("btnRetry", btnRetry)("btnNext", btnNext);
    f.Operation("OnClickRetry", &TicketResult::OnClickRetry)
        .Operation("OnClickNext", &TicketResult::OnClickNext);
}
void TicketResult::_SetData(const StageOutcome& outcome) {
    kzUIContentsResult_Base::_SetData(outcome);
    double tickets = ItemsData::Instance()->GetItemCount(TicketId());
    if (ticket) {
        ticket->SetItemCount(TicketId(), tickets);
        ticket->SetColor(tickets > 0);
    }
    for (const auto& button : {btnRetry, btnNext})
        if (button) tickets > 0 ? button->SetNormal() : button->SetShortage();
}
bool TicketResult::HasTicket() const {
    if (ItemsData::Instance()->GetItemCount(TicketId()) > 0) return true;
    UIManager::ShowToastNotEnoughItem(TicketId());
    return false;
}
void TicketResult::OnClickRetry() {
    if (const char* why = WhyNoRetry()) return KZUtils::Tell(why);
    if (HasTicket()) Leave(EStageEndType::Retry);
}
void TicketResult::OnClickNext() {
    if (!HasTicket()) return;
    if (const char* why = WhyNoNext()) return KZUtils::Tell(why);
    Leave(EStageEndType::Next);
}

int kzUIContentsResult_Attr::TicketId() const { return ItemsData::ITEM_ID_ATTR_DG_TICKET; }
const char* kzUIContentsResult_Attr::WhyNoNext() const {
    auto* current = dynamic_cast<const AttrDungeonInfo*>(StagesData::Instance()->CurrStageInfo);
    return current && current->nextId != 0 ? nullptr : "MAX_STAGE";
}

int kzUIContentsResult_ExpDungeon::TicketId() const { return ItemsData::ITEM_ID_EXP_DG_TICKET; }
const char* kzUIContentsResult_ExpDungeon::WhyNoNext() const {
    const StagesData& stages = *StagesData::Instance();
    return stages.GetExpDungeonInfo(stages.CurrStageInfo->stageIdx + 1) == stages.CurrStageInfo ? "MAX_STAGE"
                                                                                                : nullptr;
}

void kzUIContentsResult_GoldDungeon::Describe(engine::Fields& f) {
    TicketResult::Describe(f);
    f("imgRank", imgRank)("imgCount", imgCount)("numbers", numbers);
}
void kzUIContentsResult_GoldDungeon::_SetData(const StageOutcome& outcome) {
    TicketResult::_SetData(outcome);
    Show(imgRank, outcome.rank != nullptr);
    if (outcome.rank)
        Picture(imgRank, UIManager::GetPetPotentialRankIcon(static_cast<EItemRank>(outcome.rank->rank)));
    Ingame::ShowDigits(outcome.kills, imgCount, numbers);
}
int kzUIContentsResult_GoldDungeon::TicketId() const { return ItemsData::ITEM_ID_GOLD_DG_TICKET; }
const char* kzUIContentsResult_GoldDungeon::WhyNoNext() const {
    const StagesData& stages = *StagesData::Instance();
    const GoldDungeonInfo* next = stages.GetGoldDUngeonInfo(stages.CurrStageInfo->stageIdx + 1);
    if (next == stages.CurrStageInfo) return "MAX_STAGE";
    return stages.GoldDungeonInstance->AvailableStartStep(next->stageIdx)
               ? nullptr
               : "NEED_CLEAR_PREV_GOLD_DUNGEON_STAGE";
}

void kzUIContentsResult_TimeAttack::Describe(engine::Fields& f) {
    TicketResult::Describe(f);
    f("textScore", textScore);
}
void kzUIContentsResult_TimeAttack::_SetData(const StageOutcome& outcome) {
    TicketResult::_SetData(outcome);
    Write(textScore, KZUtils::ConvertDoubleToDisplay(outcome.damage));
}
int kzUIContentsResult_TimeAttack::TicketId() const { return ItemsData::ITEM_ID_TIMEATTACK_TICKET; }
const char* kzUIContentsResult_TimeAttack::WhyNoRetry() const {
    const auto& season = RankingSystemManager::Instance()->TimeAttackServerData;
    if (!season) return "CONTENTS_SERVER_ERROR_TOAST";
    return season->chaserState == EChaserState::ING ? nullptr : "NOW_CACL_ING_TIMEATTACK";
}

// --- lost

void kzUIContentsFail_Way::Describe(engine::Fields& f) {
    f("Locker", Locker)("ObjCanGrow", ObjCanGrow).Operation("OnClick", &kzUIContentsFail_Way::OnClick);
}
void kzUIContentsFail_Way::OnClick() {
    auto* screen = Owner().GetComponentInParent<kzUIContentsFail>();
    if (screen && Locker) screen->OnClickGoto(Locker->Contents);
}
void kzUIContentsFail_Way::Refresh(const GrowthAdvice& advice) {
    if (!Locker) return;
    Locker->CheckLock();
    Show(ObjCanGrow,
         Locker->Contents == advice.Way || (ShortcutManager::CheckConditionOnly(Locker->Contents) &&
                                            kzNotifyManager::CheckNotify(Locker->Contents)));
}

void kzUIContentsFail::Describe(engine::Fields& f) {
    StageOutcomeScreen::Describe(f);
    f("textAdvice", textAdvice);
}
void kzUIContentsFail::_SetData(const StageOutcome&) {
    advice_ = GrowthAdvice::Best();
    Write(textAdvice, KZLocalization::Get(advice_.Term));
    for (auto* way : Owner().GetComponentsInChildren<kzUIContentsFail_Way>(true)) way->Refresh(advice_);
}
void kzUIContentsFail::OnClickGoto(EContents contents) {
    // Until the page has faded, a way opens also when its time is up.
    bool isOnItsWay = IsAnswered() && GameManager::Instance()->isReserveUI();
    if (isOnItsWay || !ShortcutManager::CheckCondition(contents, true)) return;
    EContents place = contents == advice_.Way ? advice_.Place : contents;
    // The page of pets opens at one that can be promoted, or else raised.
    if (place == EContents::PetManagement && kzNotifyManager::CheckNotify(place))
        place = EContents::PetElite;
    else if (place == EContents::PetManagement && ShortcutManager::CheckConditionOnly(EContents::PetLevelup))
        place = EContents::PetLevelup;
    // Opens once the main stage runs, before the dungeon's own screen.
    GameManager::AddReserveUI(place);
    OnClickOK();
}

}  // namespace Kazven::UI
