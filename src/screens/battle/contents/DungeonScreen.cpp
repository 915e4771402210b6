#include "screens/battle/contents/DungeonScreen.h"

#include <algorithm>
#include <utility>

#include "battle/core/GameManager.h"
#include "data/stages/StageRecords.h"
#include "engine/data/Format.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "online/services/KazvenAdmob.h"
#include "screens/battle/contents/kzUIDungeonStepInfo.h"
#include "screens/battle/contents/kzUIDungeonSweepPopup.h"
#include "stats/decks/DeckData.h"
#include "stats/monsters/MonsterInfo.h"
#include "stats/monsters/MonstersData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/SkeletonForUI.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIDungeonAdBtn);

using namespace Data;

void kzUIDungeonAdBtn::Describe(engine::Fields& f) {
    f("btnBack", btnBack)("itemIcon", itemIcon)("textRemain", textRemain);
}
void kzUIDungeonAdBtn::SetData(int itemId, int remain, int max) {
    Picture(itemIcon, UIManager::GetItemSprite(itemId));
    Write(textRemain, engine::Format("{0}/{1}", remain, max));
}
void kzUIDungeonAdBtn::SetEnable() {
    if (btnBack) btnBack->SetNormal();
}
void kzUIDungeonAdBtn::SetDiable() {
    if (btnBack) btnBack->SetLock();
}

// --- all dungeons

void DungeonScreen::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefStepList", RefStepList)("RefSkeleton", RefSkeleton)("textStep", textStep);
    f("textBossName", textBossName)("textBossAtk", textBossAtk)("textBossDef", textBossDef);
    f("imgBossAttr", imgBossAttr)("imgBossRace", imgBossRace);
    f("ObjReward", ObjReward)("TfRewardContents", TfRewardContents)("BtnStart", BtnStart);
}

void DungeonScreen::ShowBoss(const std::string& step, int monsterId, int level) {
    const MonsterInfo& info = MonstersData::Instance()->FindTableInfo(monsterId);
    Monster boss(info, level, level);
    Write(textStep, step);
    Write(textBossName, boss.Name());
    Write(textBossAtk, boss.StrPowerAtk());
    Write(textBossDef, boss.StrPowerDef());
    Picture(imgBossAttr, UIManager::GetAttrIcon(boss.Attr()));
    Show(imgBossRace, boss.Race() != ERace::None);
    if (boss.Race() != ERace::None) Picture(imgBossRace, UIManager::GetRaceIcon(boss.Race()));
    if (RefSkeleton)
        RefSkeleton->ChangeCommonSkeletonAssetWithSkin(info.skeleton, info.useSkin ? info.attrStr : "default",
                                                       "Idle");
}

bool DungeonScreen::CanStart() {
    if (GameManager::Instance()->CheckStartStage()) return true;
    KZUtils::Tell("WAIT_STAGE_LOADING");
    return false;
}
void DungeonScreen::AskForEmptyDeck(int deck, std::function<void()> start) {
    if (!(*DeckData::Instance())[static_cast<EDeckType>(deck)]->IsEmpty()) return start();
    UIManager::ShowPopupMessage(KZLocalization::GetConstString("DECK_PET_ALL_EMPTY_CONFIRM"),
                                std::move(start), [] {});
}

// --- those that take tickets

void TicketDungeonScreen::Describe(engine::Fields& f) {
    DungeonScreen::Describe(f);
    f("textTicketCount", textTicketCount)("BtnSweep", BtnSweep)("BtnAd", BtnAd);
    f.Operation("OnClickAd", &TicketDungeonScreen::OnClickAd);
}
void TicketDungeonScreen::Awake() {
    GameManager::Instance()->dailyForceRefresh.Add(*this, [this] { BeginDay(); });
}
double TicketDungeonScreen::Tickets() const {
    return ItemsData::Instance()->GetItemCount(Record()->_ticketID());
}
bool TicketDungeonScreen::HasTicket() const {
    if (Tickets() > 0) return true;
    UIManager::ShowToastNotEnoughItem(Record()->_ticketID());
    return false;
}

void TicketDungeonScreen::RefreshBtns() {
    const kzTicketDungeonSaveData& record = *Record();
    bool hasTicket = Tickets() > 0;
    Show(BtnSweep, hasTicket && CanSweep());
    Show(BtnStart, hasTicket);
    if (BtnStart) IsStepOpen() ? BtnStart->SetNormal() : BtnStart->SetLock();
    Write(textTicketCount, engine::Format("{0}", Tickets()));
    if (!BtnAd) return;
    BtnAd->SetActive(!hasTicket);
    BtnAd->SetData(record._ticketID(), record.remainAdCount(), record.limitAdCount());
    record.remainAdCount() > 0 ? BtnAd->SetEnable() : BtnAd->SetDiable();
}

void TicketDungeonScreen::OpenSweep(DungeonSweep sweep) {
    auto* popup = UIManager::Open<kzUIDungeonSweepPopup>("UIDungeonSweepPopup", EUIOpenType::POPUP);
    if (!popup) return;
    popup->SetData(std::move(sweep));
    popup->OnClose = [self = engine::Ref(this)] {
        if (self) self->RefreshBtns();
    };
}

void TicketDungeonScreen::ShowSteps(std::vector<const StageInfo*> steps, int select) {
    if (steps.empty()) return;
    select = std::clamp(select, 0, static_cast<int>(steps.size()) - 1);
    const StageInfo& chosen = *steps[static_cast<size_t>(select)];
    if (RefStepList) {
        RefStepList->OnClickInfo = [this](const StageInfo& info) { OnClickInfo(info); };
        RefStepList->SetData(std::move(steps), select);
    }
    OnClickInfo(chosen);
}
void TicketDungeonScreen::OnClickAd() {
    std::shared_ptr<kzTicketDungeonSaveData> record = Record();
    if (record->remainAdCount() <= 0) return KZUtils::Tell("No_Remain_Ad_Count");
    KazvenAdmob::ShowADSReward([self = engine::Ref(this), record](bool isEarned) {
        if (!isEarned) return;
        Reward ticket = record->AcquireAdTicket();
        if (!self) return;
        self->RefreshBtns();
        self->StartRoutine([](std::vector<Reward> rewards) -> engine::Task<> {
            co_await engine::Seconds(0.2);
            UIManager::OpenUIAcquision(rewards);
        }({ticket}));
    });
}

}  // namespace Kazven::UI
