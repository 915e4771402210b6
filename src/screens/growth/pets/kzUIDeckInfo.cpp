#include "screens/growth/pets/kzUIDeckInfo.h"

#include <algorithm>
#include <tuple>

#include "battle/units/FieldTeam.h"
#include "engine/objects/Scenes.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "screens/growth/pets/kzUIPetDeckManagement.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetCare.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/WitchsData.h"
#include "ui/AudioController.h"
#include "ui/Parts.h"
#include "ui/widgets/Arrival.h"
#include "ui/widgets/StatWidgets.h"
#include "ui/widgets/UIPetItem.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIDeckSlotItem);
ENGINE_COMPONENT(kzUIDeckInfo);

using Data::DeckData;
using Data::PetsData;

// --- a place

void kzUIDeckSlotItem::Describe(engine::Fields& f) {
    f("Card", Card)("RefPower", RefPower)("TextCondition", TextCondition)("ObjInfo", ObjInfo)("ObjLock",
                                                                                              ObjLock);
    f("ObjArrow", ObjArrow).Operation("OnClickRemove", &kzUIDeckSlotItem::OnClickRemove);
    f.Operation("OnClickEdit", &kzUIDeckSlotItem::OnClickEdit);
}
void kzUIDeckSlotItem::SetData(int index, bool isEdit, const Data::Deck::Entry& deckPet,
                               kzUIDeckInfo& parent) {
    _parent = &parent;
    const bool isOpen = index < Data::WitchsData::Instance()->OpenPetSlots();
    _pet = deckPet && !deckPet->Empty() ? PetsData::Instance()->FindDragonDataByUid(deckPet->Did) : nullptr;
    _isEdit = isEdit && isOpen;
    Show(ObjInfo, _pet != nullptr);
    Show(ObjLock, !isOpen);
    Show(ObjArrow, _isEdit);
    if (!isOpen)
        Write(TextCondition,
              KZLocalization::ConstFormat("OPEN_BY_WITCH_STEPUP",
                                          Data::WitchsData::Instance()->GetStepupInfoBySlot(index + 1) + 1));
    if (_pet && Card) Card->SetDragonInfo(_pet);
    ShowPower();
}
void kzUIDeckSlotItem::ShowPower() {
    _power = _pet ? std::pair(_pet->PowerAtk(), _pet->PowerDef()) : std::pair(0.0f, 0.0f);
    if (RefPower) RefPower->SetStatus_ConvertString(_power.first, _power.second);
}
// What pets give each other comes when the battlefield has followed the team.
void kzUIDeckSlotItem::Update() {
    if (_pet && _power != std::pair(_pet->PowerAtk(), _pet->PowerDef())) ShowPower();
}
void kzUIDeckSlotItem::OnClickRemove() {
    if (_pet) _parent->OnRemovePet(_pet->Uid);
}
void kzUIDeckSlotItem::OnClickEdit() {
    if (_isEdit && _pet) _parent->RemoveAndAddPet(_pet->Uid);
}
void kzUIDeckSlotItem::RefreshParent() { _parent->RefreshAll(); }

// --- all places

void kzUIDeckInfo::Describe(engine::Fields& f) {
    f("ObjDeckItem", ObjDeckItem)("TfList", TfList).Operation("OnClickReset", &kzUIDeckInfo::OnClickReset);
    f.Operation("OnClickRecomend", &kzUIDeckInfo::OnClickRecomend);
}
void kzUIDeckInfo::Initialize(kzUIPetDeckManagement& parent) { _parent = &parent; }
Data::Deck& kzUIDeckInfo::CurDeck() const { return *(*DeckData::Instance())[_deckType]; }

void kzUIDeckInfo::SetData(Data::EDeckType deckType) {
    _deckType = deckType;
    _openSlot = Data::WitchsData::Instance()->OpenPetSlots();
    EndEdit();
    RefreshSlots();
}
void kzUIDeckInfo::EndEdit() {
    _isEdit = false;
    _waitEdit = nullptr;
}
void kzUIDeckInfo::RefreshSlots() {
    Data::Deck& deck = CurDeck();
    for (size_t i = 0; i < std::min(TfList.size(), deck.DeckPets.size()); ++i) {
        if (i == _deckSlot.size())
            _deckSlot.emplace_back(
                engine::Instantiate(*ObjDeckItem, TfList[i].get()).GetComponent<kzUIDeckSlotItem>());
        _deckSlot[i]->SetData(static_cast<int>(i), _isEdit, deck.DeckPets[i], *this);
    }
}
void kzUIDeckInfo::RefreshAll() {
    RefreshSlots();
    _parent->RefreshList();
}
void kzUIDeckInfo::Changed() {
    EndEdit();
    DeckData::Instance()->SaveDeck(_deckType);
    RefreshAll();
    Ingame::FieldTeam::Follow(_deckType);
}

void kzUIDeckInfo::OnClickPet(const PetPtr& pet) {
    if (!PetCare::IsOwned(*pet)) return KZUtils::Tell("NOT_HAVE_DRAGON");
    if (CurDeck().ContainsKey(pet->Uid)) return OnRemovePet(pet->Uid);
    if (CurDeck().Count() < _openSlot) {
        DeckData::Instance()->AddPet(_deckType, pet->Uid);
        AudioController::PlaySound(ESFXSound::deckin);
        Changed();
        const auto& place = _deckSlot[static_cast<size_t>(CurDeck().GetPetSlotIdx(pet->Uid))];
        if (place->Card) Arrival::FlyFromFinger(place->Card->Owner());
        return;
    }
    _waitEdit = pet;
    _isEdit = true;
    RefreshAll();
}
void kzUIDeckInfo::OnRemovePet(const std::string& uid) {
    DeckData::Instance()->RemoveDragon(_deckType, uid);
    AudioController::PlaySound(ESFXSound::deckout);
    Changed();
}
void kzUIDeckInfo::RemoveAndAddPet(const std::string& uid) {
    if (_waitEdit) DeckData::Instance()->AddPet(_deckType, _waitEdit->Uid, CurDeck().GetPetSlotIdx(uid));
    AudioController::PlaySound(ESFXSound::deckin);
    Changed();
}
void kzUIDeckInfo::OnClickReset() {
    CurDeck().ClearDontSave();
    AudioController::PlaySound(ESFXSound::deckout);
    Changed();
}
void kzUIDeckInfo::OnClickRecomend() {
    std::vector<PetPtr> pets;
    for (const auto& [id, pet] : PetsData::Instance()->PetObjectDic) pets.push_back(pet);
    if (pets.empty()) return;
    std::ranges::stable_sort(pets, std::ranges::greater(),
                             [](const PetPtr& pet) { return std::tuple(pet->PowerAtk(), pet->PowerDef()); });
    // Emptied first: with fewer pets than places one might stand in two.
    CurDeck().ClearDontSave();
    for (int i = 0; i < std::min(_openSlot, static_cast<int>(pets.size())); ++i)
        DeckData::Instance()->AddPet(_deckType, pets[static_cast<size_t>(i)]->Uid, i);
    AudioController::PlaySound(ESFXSound::deckin);
    Changed();
}

}  // namespace Kazven::UI
