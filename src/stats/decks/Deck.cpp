#include "stats/decks/Deck.h"

#include <algorithm>

#include "data/framework/JsonHelper.h"
#include "data/framework/SavedFields.h"
#include "foundation/KZUtils.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"

namespace Kazven::Data {

namespace {

bool IsFree(const Deck::Entry& entry) { return !entry || entry->Empty(); }

}  // namespace

int ReadDeckChoice(const Value& saved) {
    int choice = KZUtils::GetIntFromObject(saved);
    bool isPreset =
        choice >= static_cast<int>(EDeckType::PRESET_1) && choice < static_cast<int>(EDeckType::DECK_END);
    return isPreset ? choice : static_cast<int>(EDeckType::PRESET_1);
}

Deck::Entry Deck::operator[](const std::string& key) const {
    int slot = GetPetSlotIdx(key);
    return slot < 0 ? nullptr : DeckPets[static_cast<size_t>(slot)];
}
void Deck::Replace(const std::string& key, Entry entry) {
    if (int slot = GetPetSlotIdx(key); slot >= 0) (*this)[slot] = std::move(entry);
}

bool Deck::Add(Entry deckDragon) {
    auto free = std::ranges::find_if(DeckPets, IsFree);
    if (free == DeckPets.end()) return false;
    *free = std::move(deckDragon);
    return true;
}
int Deck::Remove(const std::string& key) {
    int slot = GetPetSlotIdx(key);
    if (slot >= 0) (*this)[slot] = nullptr;
    return slot;
}
int Deck::Count() const { return Length() - static_cast<int>(std::ranges::count_if(DeckPets, IsFree)); }
int Deck::CountByRace(ERace race) const {
    return static_cast<int>(
        std::ranges::count_if(GetUsedPetList(), [race](const auto& pet) { return pet->Race() == race; }));
}
int Deck::CountByAttr(EAttr attr) const {
    return static_cast<int>(
        std::ranges::count_if(GetUsedPetList(), [attr](const auto& pet) { return pet->Attr() == attr; }));
}
void Deck::Clear() {
    ClearDontSave();
    DeckData::Instance()->SaveData(*this);
}
std::shared_ptr<Deck> Deck::Clone(int cloneIdx) const {
    auto copy = std::make_shared<Deck>(cloneIdx);
    copy->DeckPets = DeckPets;
    copy->UseIdx = UseIdx;
    return copy;
}

std::vector<std::shared_ptr<Pet>> Deck::GetUsedPetList() const {
    std::vector<std::shared_ptr<Pet>> pets;
    for (const Entry& entry : DeckPets)
        if (!IsFree(entry))
            if (auto pet = PetsData::Instance()->FindDragonDataByUid(entry->Did)) pets.push_back(pet);
    return pets;
}
std::vector<int> Deck::GetUsedPetIDList() const {
    std::vector<int> ids;
    for (const auto& pet : GetUsedPetList()) ids.push_back(pet->Id);
    return ids;
}
int Deck::GetPetSlotIdx(const std::string& key) const {
    auto holds = std::ranges::find_if(
        DeckPets, [&key](const Entry& entry) { return !IsFree(entry) && entry->Did == key; });
    return holds == DeckPets.end() ? -1 : static_cast<int>(holds - DeckPets.begin());
}
int Deck::GetPetEmptySlotIdx() const {
    auto free = std::ranges::find_if(DeckPets, IsFree);
    return free == DeckPets.end() ? -1 : static_cast<int>(free - DeckPets.begin());
}

void Deck::GetDeckPowerStr(std::string& atk, std::string& def) const {
    float attack = 0, defence = 0;
    for (const auto& pet : GetUsedPetList()) {
        attack = std::max(attack, pet->PowerAtk());
        defence = std::max(defence, pet->PowerDef());
    }
    atk = KZUtils::ConvertStatToDisplay(EStatType::Atk, attack);
    def = KZUtils::ConvertStatToDisplay(EStatType::Def, defence);
}

void Deck::ToDictionary_Child(ValueMap& dicData) const {
    ValueList slots;
    for (const Entry& entry : DeckPets)
        slots.push_back(entry ? engine::WriteJson(ValueMap{{"Did", entry->Did},
                                                           {"Pos", JsonHelper::FromVector(entry->Pos)}})
                              : std::string());
    dicData.Set("Deck", slots);
    dicData.Set("UseIdx", UseIdx);
    dicData.Set("Idx", Idx);
}

void Deck::Parse_Child(const ValueMap& dicData) {
    if (const Value* saved = dicData.Find("Deck")) {
        ValueList slots = SavedList(*saved);
        for (size_t i = 0; i < std::min(slots.size(), DeckPets.size()); ++i) {
            auto slot = engine::ParseJson(slots[i].AsText());
            DeckPets[i] = slot && slot->IsMap()
                              ? std::make_shared<DeckPet>(
                                    DeckPet{(*slot)["Did"].AsText(), JsonHelper::ToVector((*slot)["Pos"])})
                              : nullptr;
        }
    }
    if (const Value* value = dicData.Find("UseIdx")) UseIdx = ReadDeckChoice(*value);
    ReadSaved(dicData, "Idx", Idx);
}

}  // namespace Kazven::Data
