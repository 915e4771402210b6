#include "screens/growth/lab/UILabDecompositionShop.h"

#include "battle/core/GameManager.h"
#include "engine/data/Format.h"
#include "engine/routines/Waits.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/KZLocalization.h"
#include "foundation/OtherExtension.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "online/gameserver/VirtualServerManager.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/CurrencyCost.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UILabDecompositionShop);
ENGINE_COMPONENT(UILabDecompositionShop_GridItem);

using Data::ItemsData;
using Data::PetsData;

namespace {

Data::Lab_DecompositionShop& Shop() { return *Data::LabsData::Instance()->LabDecompositionShopData; }

}  // namespace

// --- a pet

void UILabDecompositionShop_GridItem::Describe(engine::Fields& f) {
    f("tmpName", tmpName)("imgFrame", imgFrame)("imgIcon", imgIcon)("btnBuy", btnBuy)("objSoldOut",
                                                                                      objSoldOut);
    f.Operation("OnClickBuy", &UILabDecompositionShop_GridItem::OnClickBuy);
}
void UILabDecompositionShop_GridItem::SetData(int petId) {
    petInfo = PetsData::Instance()->FindDragonInfoById(petId);
    if (!petInfo) return;
    Write(tmpName, petInfo->Name());
    Picture(imgFrame, UIManager::GetCharFrameRank(petInfo->rank));
    Picture(imgIcon, UIManager::GetItemSprite(petId));
    if (btnBuy)
        btnBuy->SetCost(ItemsData::ITEM_ID_SOUL_STONE, PetsData::GetBuySoulstoneCnt(petInfo->rank), true);
    Show(objSoldOut, !Shop().AvailableBuy(petId));
}
void UILabDecompositionShop_GridItem::OnClickBuy() {
    if (!petInfo || !Shop().Purchase(petInfo->id)) return;
    UIManager::OpenUIAcquision({Data::Reward(petInfo->id, 1)});
    BuyCB();
}

// --- the shop

void UILabDecompositionShop::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("refGridView", refGridView)("refCostReset", refCostReset)("btnReset", btnReset)("tmpResetTime",
                                                                                      tmpResetTime);
    f.Operation("OnClicKReroll", &UILabDecompositionShop::OnClicKReroll);
}

void UILabDecompositionShop::Initialize() {
    RefreshAll();
    StartRefreshTime();
    GameManager::Instance()->dailyForceRefresh.Add(*this, [this] {
        RefreshAll();
        StartRefreshTime();
    });
}
void UILabDecompositionShop::RefreshAll() {
    RefreshList();
    RefreshRerollBtn();
}

void UILabDecompositionShop::RefreshList() {
    petList = Shop().petList;
    if (!refGridView) return;
    refGridView->Show(static_cast<int>(petList.size()), [this](engine::SceneObject& row, int idx) {
        auto* cell = row.GetComponent<UILabDecompositionShop_GridItem>();
        if (!cell) return;
        cell->BuyCB = [this] { RefreshAll(); };
        cell->SetData(petList[static_cast<size_t>(idx)]);
    });
}
void UILabDecompositionShop::RefreshRerollBtn() {
    int left = Data::Lab_DecompositionShop::maxRollCnt - Shop().rollCnt;
    double price = Shop().GetRerollCost();
    bool isEnough = ItemsData::Instance()->UseableItem(ItemsData::ITEM_ID_SOUL_STONE, price);
    if (refCostReset) {
        refCostReset->SetItemCount(ItemsData::ITEM_ID_SOUL_STONE, price);
        refCostReset->SetColor(isEnough);
    }
    if (!btnReset) return;
    if (left <= 0)
        btnReset->SetLock();
    else
        isEnough ? btnReset->SetNormal() : btnReset->SetShortage();
    btnReset->SetText(engine::Format("{0} ({1}/{2})", KZLocalization::GetConstString("SHOP_RESET"), left,
                                     Data::Lab_DecompositionShop::maxRollCnt));
}
void UILabDecompositionShop::OnClicKReroll() {
    if (Shop().Reroll()) RefreshAll();
}

void UILabDecompositionShop::StartRefreshTime() {
    refreshTime_.Stop();
    refreshTime_ = StartRoutine(C_RefreshTime());
}
engine::Task<> UILabDecompositionShop::C_RefreshTime() {
    int64_t end = VirtualServerManager::TODAY_DATE_TICKS() + engine::TimeSpan::TicksPerDay;
    for (;;) {
        engine::TimeSpan left{std::max<int64_t>(0, end - VirtualServerManager::CURRENT_TICKS())};
        Write(tmpResetTime, ": " + OtherExtension::TOLocalStringSpendTimeShort(left));
        co_await engine::NextFrame();
    }
}

}  // namespace Kazven::UI
