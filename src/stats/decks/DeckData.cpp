#include "stats/decks/DeckData.h"

#include "data/goals/BehaviourTracker.h"
#include "data/stages/StagesData.h"
#include "foundation/KZUtils.h"
#include "stats/pets/PetsData.h"

namespace Kazven::Data {

ENGINE_COMPONENT(DeckData);

const engine::Vec3 DeckData::mNewPetPos[9] = {{-4, 4},  {-4, -2}, {-4, -8},  {-9, 4},  {-9, -2},
                                              {-9, -8}, {-18, 4}, {-18, -2}, {-18, -8}};

engine::Task<> DeckData::InitializeAsync() {
    DeckList.clear();
    for (int i = 0; i < static_cast<int>(EDeckType::DECK_END); ++i) {
        DeckList.push_back(std::make_shared<Deck>(i));
        SaveData(DeckList.back());
    }
    CurrDeck()->UseIdx = 1;
    InstanceDataManager::Instance()->TryAddManager(*this, std::string(SaveKey()));
    co_return;
}

void DeckData::LoadDataFromServer(EDataType type, const std::string&, const Value& record) {
    const Value& idx = record["Idx"];
    if (type != EDataType::Deck || idx.IsNothing()) return;
    if (Deck* deck = Find(static_cast<EDeckType>(KZUtils::GetIntFromObject(idx, -1))))
        deck->Parse(record.GetMap());
}

Deck* DeckData::Find(EDeckType deck) const {
    auto index = static_cast<size_t>(deck);
    return index < DeckList.size() ? DeckList[index].get() : nullptr;
}

Deck::Entry DeckData::AddPet(EDeckType deck, const std::string& uid, int idx) {
    Deck* edited = Find(deck);
    if (!edited || idx < 0 || idx >= edited->Length()) return nullptr;
    Deck::Entry& slot = (*edited)[idx];
    if (slot && slot->Did == uid) return nullptr;
    return slot = std::make_shared<DeckPet>(DeckPet{uid, mNewPetPos[idx]});
}

Deck::Entry DeckData::AddPet(EDeckType deck, const std::string& uid) {
    Deck* edited = Find(deck);
    int free = edited ? edited->GetPetEmptySlotIdx() : -1;
    return free < 0 ? nullptr : AddPet(deck, uid, free);
}

void DeckData::UpdateSelectDeckDragon(EDeckType deck, const std::string& uid, engine::Vec3 position) {
    Deck* edited = Find(deck);
    Deck::Entry entry = edited ? (*edited)[uid] : nullptr;
    if (!entry) return;
    entry->Pos = position;
    SaveData(*edited);
}

bool DeckData::ContainDragon(EDeckType deck, const std::string& uid) const {
    const Deck* asked = Find(deck);
    return asked && asked->ContainsKey(uid);
}
int DeckData::RemoveDragon(EDeckType deck, const std::string& uid) {
    Deck* edited = Find(deck);
    return edited ? edited->Remove(uid) : -1;
}

void DeckData::ValidateDecks() {
    for (size_t i = 1; i < DeckList.size(); ++i) {
        bool changed = false;
        for (Deck::Entry& entry : DeckList[i]->DeckPets) {
            if (!entry || entry->Empty() || PetsData::Instance()->FindDragonDataByUid(entry->Did)) continue;
            entry = nullptr;
            changed = true;
        }
        if (changed) SaveData(DeckList[i]);
    }
}

bool DeckData::SaveDeck(EDeckType deckType) {
    if (Deck* deck = Find(deckType)) SaveData(*deck);
    return true;
}

bool DeckData::LoadDeck(EDeckType eDeckType) {
    // What the later presets put on the field is not kept as the deck that the player comes back to.
    constexpr auto LastKept = EDeckType::PRESET_3;
    const Deck* preset = Find(eDeckType);
    if (!preset) return true;
    CurrDeck() = preset->Clone(CurrDeck()->Idx);
    if (eDeckType <= LastKept) SaveData(CurrDeck());
    BehaviourTracker::Append(EBehaviour::pet_deck_count, 1, 0);
    return true;
}

int DeckData::LoadMainStageDeck() {
    auto chosen = static_cast<EDeckType>(StagesData::Instance()->GetMainStageDeck());
    if (chosen == EDeckType::DECK_END) chosen = EDeckType::PRESET_1;
    LoadDeck(chosen);
    return static_cast<int>(chosen);
}

}  // namespace Kazven::Data
