#include "screens/growth/lab/UILabMain.h"

#include "items/inventory/ItemsData.h"
#include "progress/hints/kzNotifyManager.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/UIGame.h"
#include "screens/growth/lab/UILabAlchemy.h"
#include "screens/growth/lab/UILabDecomposition.h"
#include "screens/growth/lab/UILabResearch_TotalList.h"
#include "ui/Parts.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UILabMain);
ENGINE_COMPONENT(UILabResearch);

using Data::ItemsData;

namespace {

enum Tabs { Research, Alchemy, Decomposition };

}  // namespace

void UILabResearch::Describe(engine::Fields& f) { f("RefTotalList", RefTotalList); }
void UILabResearch::Initialize() {
    if (!RefTotalList) return;
    RefTotalList->Initialize();
    RefTotalList->REFRESHNOTI_CB = REFRESHNOTI_CB;
}
void UILabResearch::ShowLabResearch() {
    if (RefTotalList) RefTotalList->Show();
}

void UILabMain::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("RefTab", RefTab)("RefReserch", RefReserch)("RefAlchemy", RefAlchemy)("RefDecomposition",
                                                                            RefDecomposition);
}

void UILabMain::OnGotoContents(EContents contents) {
    bForceInit = true;
    ForceSelect = GetTab(contents);
    Initialize();
}
void UILabMain::OnStart() {
    if (!bForceInit) Initialize();
}

void UILabMain::Initialize() {
    if (RefReserch) {
        RefReserch->REFRESHNOTI_CB = [this] { RefreshNoti(); };
        RefReserch->Initialize();
    }
    if (RefAlchemy) {
        RefAlchemy->REFRESHNOTI_CB = [this] { RefreshNoti(); };
        RefAlchemy->Initialize();
    }
    if (RefDecomposition) RefDecomposition->Initialize();
    if (RefTab) {
        RefTab->AddListener(Research, [this] { ShowLabResearch(); });
        RefTab->AddListener(Alchemy, [this] { ShowLabAlchemy(); });
        RefTab->AddListener(Decomposition, [this] { ShowDecomposition(); });
        CheckLockOpen();
        // Behind a lock there is nothing to begin with.
        const BtnTab_2* wanted = RefTab->Button(ForceSelect);
        RefTab->Initialize(wanted && !wanted->IsLock() ? ForceSelect : Research);
    }
    if (UIGame* game = UIGame::Present()) game->CheckLockerOpenCB.Add(*this, &UILabMain::CheckLockOpen);
    RefreshNoti();
}

void UILabMain::RefreshNoti() {
    if (!RefTab) return;
    RefTab->SetNoti(Research, kzNotifyManager::CheckNotifyResearch());
    RefTab->SetNoti(Alchemy, kzNotifyManager::CheckNotifyAlchemy());
}
void UILabMain::CheckLockOpen() {
    if (!RefTab) return;
    for (auto [tab, contents] :
         {std::pair(Alchemy, EContents::LabAlchemy), std::pair(Decomposition, EContents::LabDecomposition)}) {
        std::string reason;
        bool isOpen = ShortcutManager::CheckConditionGetReason(contents, reason);
        RefTab->SetLock(tab, !isOpen, reason);
    }
}

void UILabMain::ShowPanel(int tab) {
    Show(RefReserch, tab == Research);
    Show(RefAlchemy, tab == Alchemy);
    Show(RefDecomposition, tab == Decomposition);
}
void UILabMain::ShowLabResearch() {
    ShowPanel(Research);
    if (RefReserch) RefReserch->ShowLabResearch();
    SetCurrency({ItemsData::ITEM_ID_RESEARCH_COIN});
}
void UILabMain::ShowLabAlchemy() {
    if (!ShortcutManager::CheckCondition(EContents::LabAlchemy, true)) return;
    ShowPanel(Alchemy);
    if (RefAlchemy) RefAlchemy->ShowAlchemy();
    SetCurrency({ItemsData::ITEM_ID_OBSIDIAN});
}
void UILabMain::ShowDecomposition() {
    ShowPanel(Decomposition);
    if (RefDecomposition) RefDecomposition->ShowDecomposition();
    SetCurrency({ItemsData::ITEM_ID_SOUL_STONE});
}

}  // namespace Kazven::UI
