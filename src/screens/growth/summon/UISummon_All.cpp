#include "screens/growth/summon/UISummon_All.h"

#include "battle/core/GameManager.h"
#include "engine/motion/Animator.h"
#include "screens/tutorials/TutorialsData.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/UIFunctions.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UISummon_All);

// --- a page

void UISummon_Base::Describe(engine::Fields& f) {
    f("Type", Type)("RefBtnOne", RefBtnOne)("RefBtnTen", RefBtnTen)("ObjNotiOne", ObjNotiOne);
    f("ObjNotiTen", ObjNotiTen)("AnimTen", AnimTen).Operation("OnClickSummon", &UISummon_Base::OnClickSummon);
}
void UISummon_Base::Refresh() {
    ShowCost(RefBtnOne, Type, 1);
    ShowCost(RefBtnTen, Type, 10);
    Show(ObjNotiOne, CostOf(Type, 1).IsEnough);
    SummonCost ten = CostOf(Type, 10);
    Show(ObjNotiTen, ten.IsEnough);
    if (AnimTen) AnimTen->SetBool("Ready", ten.Item == KindOf(Type).Ticket);
}
void UISummon_Base::OnClickSummon(int cnt) {
    if (_parents) Pull(*_parents, Type, cnt, [this](Summoned drawn) { ShowResult(std::move(drawn)); });
}
void UISummon_Base::ShowResult(Summoned drawn) {
    Refresh();
    KazvenUI* screen = UIManager::Open(KindOf(Type).Result, EUIOpenType::UNDER_TOPBAR);
    if (!screen) return;
    if (auto* result = dynamic_cast<SummonResult*>(screen)) result->ShowResult(Type, std::move(drawn));
    screen->OnClose = [self = engine::Ref(this), seen = KindOf(Type).Seen] {
        if (self && self->_parents) {
            self->Refresh();
            self->_parents->RefreshNoti();
        }
        Data::TutorialsData::CheckContentsTuto(seen);
    };
}

// --- the screen

void UISummon_All::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("RefTab", RefTab)("m_listSummonHandler", m_listSummonHandler)("Art", Art);
}
void UISummon_All::OnStart() {
    if (Art) CoverWideScreen(Art->Owner());
    if (mCurrentTab < 0) InitPage(0);
    GameManager::Instance()->dailyForceRefresh.Add(*this, [this] { InitPage(mCurrentTab); });
}

int UISummon_All::GetTab(EContents type) {
    switch (type) {
        case EContents::SummonPet: return static_cast<int>(ESummonType::Pet);
        case EContents::SummonStaff: return static_cast<int>(ESummonType::Staff);
        case EContents::SummonPickup: return static_cast<int>(ESummonType::Pickup);
        default: return static_cast<int>(ESummonType::Book);
    }
}

void UISummon_All::InitPage(int selectTab) {
    if (!RefTab) return;
    int first = -1;
    for (int i = 0; i < std::ssize(RefTab->tabList); ++i) {
        bool isOpen = IsOpen(static_cast<ESummonType>(i));
        Show(RefTab->tabList[static_cast<size_t>(i)].BtnTabEntry, isOpen);
        if (isOpen && first < 0) first = i;
        if (mCurrentTab < 0) RefTab->AddListener(i, [this, i] { ShowTab(i); });
    }
    auto isShown = [this](int tab) {
        const BtnTab_2* entry = RefTab->Button(tab);
        return entry && entry->Owner().ActiveSelf();
    };
    constexpr int Pets = static_cast<int>(ESummonType::Pet), Pickup = static_cast<int>(ESummonType::Pickup);
    if (selectTab == Pickup && !isShown(Pickup)) selectTab = Pets;
    if (const Data::PetInfo* star = Data::PetsData::Instance()->GetPickupPetInfo();
        star && RefTab->Button(Pickup))
        Picture(RefTab->Button(Pickup)->imgIcon, UIManager::GetPetIconSprite(star->code));
    RefreshNoti();
    RefTab->Initialize(isShown(selectTab) ? selectTab : std::max(first, 0));
}

void UISummon_All::ShowTab(int type) {
    mCurrentTab = type;
    if (!_CheckListCountValid(type)) return;
    UISummon_Base& page = *m_listSummonHandler[static_cast<size_t>(type)];
    page.Init(*this);
    page.Refresh();
    SetCurrency({KindOf(page.Type).Ticket});
}
bool UISummon_All::_CheckListCountValid(int index) const { return index < std::ssize(m_listSummonHandler); }

void UISummon_All::RefreshNoti() {
    for (int i = 0; RefTab && i < std::ssize(RefTab->tabList); ++i)
        RefTab->SetNoti(i, KindOf(static_cast<ESummonType>(i)).HasNews());
}

}  // namespace Kazven::UI
