#include "screens/battle/contents/UIBattleContents.h"

#include "battle/core/GameManager.h"
#include "engine/data/Format.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/UIGame.h"
#include "stats/witch/WitchsData.h"
#include "ui/Parts.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIContentsItem);
ENGINE_COMPONENT(UIBattleContents);

using namespace Data;

namespace {

// 0: the content takes none.
int TicketOf(EContents contents) {
    switch (contents) {
        case EContents::AttrDungeon: return ItemsData::ITEM_ID_ATTR_DG_TICKET;
        case EContents::GoldDungeon: return ItemsData::ITEM_ID_GOLD_DG_TICKET;
        case EContents::ExpDungeon: return ItemsData::ITEM_ID_EXP_DG_TICKET;
        case EContents::TimeAttack: return ItemsData::ITEM_ID_TIMEATTACK_TICKET;
        default: return 0;
    }
}

}  // namespace

void UIContentsItem::kzUIContentsRewardItem::Describe(engine::Fields& f) { f("id", id)("refItem", refItem); }
void UIContentsItem::Describe(engine::Fields& f) {
    f("objOpenBtn", objOpenBtn)("objLock", objLock)("iconRedDot", iconRedDot)("textLock", textLock);
    f("textTicket", textTicket)("refRewardInfoList", refRewardInfoList)("eContents", eContents);
    f.Operation("BtnOpenContents", &UIContentsItem::BtnOpenContents);
}

void UIContentsItem::Initialize() {
    std::string reason;
    bool isOpen = ShortcutManager::CheckConditionGetReason(eContents, reason);
    Show(objLock, !isOpen);
    Write(textLock, reason);
    int ticket = TicketOf(eContents);
    double tickets = ticket != 0 ? ItemsData::Instance()->GetItemCount(ticket) : 0;
    Write(textTicket, engine::Format("{0}", tickets));
    if (isOpen)
        Show(iconRedDot,
             eContents == EContents::WitchStepup ? WitchsData::Instance()->AvailableStepUp() : tickets > 0);
    for (const auto& reward : refRewardInfoList)
        if (reward.refItem) {
            reward.refItem->SetItem(reward.id, 0);
            reward.refItem->SetCountText("");
        }
}

void UIContentsItem::BtnOpenContents() {
    if (!ShortcutManager::CheckCondition(eContents, true)) return;
    auto refresh = [self = engine::Ref(this)] {
        if (self) self->Initialize();
    };
    if (eContents != EContents::WitchStepup) {
        ShortcutManager::GotoContents(eContents, refresh, false, true);
        return;
    }
    const WitchsData& witchs = *WitchsData::Instance();
    if (witchs.IsMaxWitchStep(witchs.CurrentWitch()->WitchStep + 1))
        KZUtils::Tell("WITCH_STEPUP_IS_MAX");
    else
        ShortcutManager::GotoStepupDungeon(refresh);
}

void UIBattleContents::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefUIContentsItems", RefUIContentsItems);
}
void UIBattleContents::Awake() {
    // Open at midnight, it shows the tickets of the new day.
    GameManager::Instance()->dailyForceRefresh.Add(*this, &UIBattleContents::Initialize);
    // The road goes on below, and opens others.
    if (UIGame* game = UIGame::Present()) game->CheckLockerOpenCB.Add(*this, &UIBattleContents::Initialize);
}
void UIBattleContents::Initialize() {
    for (const auto& item : RefUIContentsItems)
        if (item) item->Initialize();
}

}  // namespace Kazven::UI
