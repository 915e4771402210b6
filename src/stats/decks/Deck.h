#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/framework/BaseServerData.h"
#include "engine/math/Vec.h"
#include "foundation/Const.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/ERace.h"

namespace Kazven::Data {

class Pet;

// Places in the list of decks. 0 is the one that fights.
enum class EDeckType : int {
    PRESET_1 = 1,
    PRESET_2,
    PRESET_3,
    PRESET_4,
    PRESET_5,
    PRESET_6,
    PRESET_7,
    PRESET_8,
    PRESET_9,
    PRESET_10,
    DECK_END,
};

// A mode of play that remembers with which preset it is played.
class I_PresetData {
public:
    virtual ~I_PresetData() = default;
    virtual void SavePreset(EDeckType eDeckType, const std::vector<int>& datas) = 0;
};

// A saved choice of a preset; what is none gives the first.
int ReadDeckChoice(const Value& saved);

// A pet in a deck and where it stands on the battlefield.
struct DeckPet {
    std::string Did;  // its Uid; empty: free
    engine::Vec3 Pos;
    bool Empty() const { return Did.empty(); }
};

class Deck : public BaseServerData {
public:
    static constexpr int Slots = Const::MAX_PET;
    using Entry = std::shared_ptr<DeckPet>;

    std::vector<Entry> DeckPets;  // free slots hold nothing or an entry without a pet
    int UseIdx = 0;               // the preset that it holds
    int Idx = 0;                  // its own place

    Deck() { Resize(Slots); }
    explicit Deck(int i) : Deck() { UseIdx = Idx = i; }

    std::string UID() const override { return std::to_string(Idx); }
    EDataType DataType() const override { return EDataType::Deck; }

    void Resize(int size) { DeckPets.assign(static_cast<size_t>(size), nullptr); }
    Entry& operator[](int i) { return DeckPets.at(static_cast<size_t>(i)); }
    Entry operator[](const std::string& key) const;
    void Replace(const std::string& key, Entry entry);  // the slot that holds the pet
    bool ContainsKey(const std::string& key) const { return GetPetSlotIdx(key) >= 0; }
    bool Add(Entry deckDragon);          // into the first free slot
    int Remove(const std::string& key);  // the slot that is free now; -1: none
    int Length() const { return static_cast<int>(DeckPets.size()); }
    int Count() const;
    bool IsEmpty() const { return Count() == 0; }
    int CountByRace(ERace race) const;
    int CountByAttr(EAttr attr) const;
    void Clear();
    void ClearDontSave() { Resize(Length()); }
    // The entries are shared: a pet that is moved in one deck stands there in the other, too.
    std::shared_ptr<Deck> Clone(int cloneIdx) const;

    std::vector<int> GetUsedPetIDList() const;
    std::vector<std::shared_ptr<Pet>> GetUsedPetList() const;  // those that are owned
    int GetPetSlotIdx(const std::string& key) const;
    int GetPetEmptySlotIdx() const;
    void GetDeckPowerStr(std::string& atk, std::string& def) const;  // of its strongest pets

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

}  // namespace Kazven::Data
