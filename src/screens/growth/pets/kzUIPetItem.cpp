#include "screens/growth/pets/kzUIPetItem.h"

#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/widgets/UIPetItem.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIPetItem);
ENGINE_COMPONENT(kzUIPetListItem);
ENGINE_COMPONENT(kzUIPetListItem_Deck);

PetPtr OwnedOrShown(const std::shared_ptr<const Data::PetInfo>& info) {
    PetPtr owned = Data::PetsData::Instance()->FindDragonDataById(info->id);
    if (owned) return owned;
    auto shown = std::make_shared<Data::Pet>(info);
    shown->CalculateStat();
    return shown;
}

void kzUIPetItem::Describe(engine::Fields& f) { f("Card", Card); }
void kzUIPetItem::SetInfo(const PetPtr& pet) { SetInfo(pet, pet->Elite); }
void kzUIPetItem::SetInfo(const PetPtr& pet, int Elite) {
    if (!Card) return;
    Card->SetDragonInfo(pet);
    for (size_t i = 0; i < Card->ImgStars.size(); ++i) Show(Card->ImgStars[i], static_cast<int>(i) < Elite);
}

void kzUIPetListItem::Describe(engine::Fields& f) {
    kzUIPetItem::Describe(f);
    f("ObjEquipInfo", ObjEquipInfo)("ObjNoti", ObjNoti)("TmpDeckIndex", TmpDeckIndex);
}
void kzUIPetListItem::Awake() {
    if (Card) Card->OnClick = [this] { OnClick(); };
}
void kzUIPetListItem::OnClick() { CB_Click(); }
void kzUIPetListItem::SetInfoWithDeck(const PetPtr& pet, int deckType) {
    SetInfo(pet);
    int place =
        (*Data::DeckData::Instance())[static_cast<Data::EDeckType>(deckType)]->GetPetSlotIdx(pet->Uid);
    Show(ObjEquipInfo, place >= 0);
    if (Card) Card->SetInUse(place >= 0);
    if (place >= 0) Write(TmpDeckIndex, std::to_string(place + 1));
}
void kzUIPetListItem::SetSelect(bool b) {
    if (Card) Card->SetSelectItem(b);
}
void kzUIPetListItem::SetNoti(bool b) { Show(ObjNoti, b); }

}  // namespace Kazven::UI
