#include "screens/growth/summon/UISummon_All.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "engine/data/Format.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "engine/ui/Text.h"
#include "foundation/Const.h"
#include "foundation/KZLocalization.h"
#include "items/inventory/ItemsData.h"
#include "stats/pets/Pet.h"
#include "stats/pets/PetsData.h"
#include "ui/UIManager.h"
#include "ui/widgets/CurrencyCost.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UIPetItem.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UISummon_All);
ENGINE_COMPONENT(UISummonResultPet);

using Data::ItemsData;
using Data::PetsData;

void UISummon_All::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefBtnOne", RefBtnOne)("RefBtnTen", RefBtnTen)("TextFixCnt", TextFixCnt)("ObjNotiOne", ObjNotiOne);
    f("ObjNotiTen", ObjNotiTen)("Tickets", Tickets)("Diamonds", Diamonds);
    f.Operation("OnClickSummonOne", &UISummon_All::OnClickSummonOne)
        .Operation("OnClickSummonTen", &UISummon_All::OnClickSummonTen);
}
void UISummon_All::OnStart() { Refresh(); }

void UISummon_All::Refresh() {
    const ItemsData& items = *ItemsData::Instance();
    auto show = [&items](const engine::Ref<PayableButton>& button,
                         const engine::Ref<engine::SceneObject>& noti, int count) {
        bool hasTickets = items.UseableItem(ItemsData::ITEM_ID_SUMMON_TICKET, count);
        double diamonds = PetsData::SummonDiamonds * count;
        if (button && hasTickets) button->SetCost(ItemsData::ITEM_ID_SUMMON_TICKET, count, false);
        if (button && !hasTickets) button->SetCost(ItemsData::ITEM_ID_DIAMOND, diamonds, false);
        if (noti) noti->SetActive(hasTickets || items.UseableItem(ItemsData::ITEM_ID_DIAMOND, diamonds));
    };
    show(RefBtnOne, ObjNotiOne, 1);
    show(RefBtnTen, ObjNotiTen, 10);
    int left =
        Const::SUMMON_FIX_COUNT - static_cast<int>(items.GetItemCount(ItemsData::ITEM_ID_SUMMON_MILEAGE));
    if (TextFixCnt)
        TextFixCnt->SetText(
            engine::Format("{0} {1}", KZLocalization::GetConstString("SUMMON_FIX_COUNT"), left));
    auto hold = [&items](const engine::Ref<CurrencyCost>& counter, int id) {
        if (counter) counter->SetItemCount(id, items.GetItemCount(id));
    };
    hold(Tickets, ItemsData::ITEM_ID_SUMMON_TICKET);
    hold(Diamonds, ItemsData::ITEM_ID_DIAMOND);
}

void UISummon_All::Summon(int count) {
    std::vector<std::shared_ptr<Data::Pet>> pets = PetsData::Instance()->Summon(count);
    if (pets.empty()) return;
    GameManager::ForceSave();
    Refresh();
    if (auto* result = UIManager::Open<UISummonResultPet>("UISummonResultPet", EUIOpenType::UNDER_TOPBAR))
        result->ShowResult(std::move(pets));
}

// --- the result

void UISummonResultPet::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("TfCards", TfCards)("ObjCard", ObjCard);
}
void UISummonResultPet::ShowResult(std::vector<std::shared_ptr<Data::Pet>> pets) {
    StartRoutine(Reveal(std::move(pets)));
}
engine::Task<> UISummonResultPet::Reveal(std::vector<std::shared_ptr<Data::Pet>> pets) {
    std::vector<int> newcomers = PetsData::Instance()->NewGachaList;
    for (const auto& pet : pets) {
        co_await engine::Seconds(0.12);
        auto* card = engine::Instantiate(*ObjCard, TfCards.get()).GetComponent<UIPetItem>();
        card->SetDragonInfo(pet);
        // Only the first of two that come together is new.
        card->SetNew(std::erase(newcomers, pet->Id) > 0);
    }
}

}  // namespace Kazven::UI
