#pragma once

#include <memory>
#include <vector>

#include "data/framework/KazvenData.h"
#include "foundation/Const.h"
#include "stats/decks/Deck.h"

namespace Kazven::Data {

// The deck that fights and the ten presets it is loaded from. After a change, save it with SaveDeck.
class DeckData : public KazvenData<DeckData> {
public:
    static const engine::Vec3 mNewPetPos[9];  // where pets stand at first, by slot

    std::vector<std::shared_ptr<Deck>> DeckList;

    std::string_view SaveKey() const override { return Const::SAVEKEY_DECK; }
    std::vector<EDataType> dataType_Normal() const override { return {EDataType::Deck}; }
    engine::Task<> InitializeAsync() override;
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;

    std::shared_ptr<Deck>& CurrDeck() { return DeckList.front(); }
    std::shared_ptr<Deck>& operator[](EDeckType eDeckType) {
        return DeckList.at(static_cast<size_t>(eDeckType));
    }

    // Into that slot, whatever it held; nothing when the slot does not exist or holds the pet already.
    Deck::Entry AddPet(EDeckType deck, const std::string& uid, int idx);
    Deck::Entry AddPet(EDeckType deck, const std::string& uid);  // into the first free slot
    void AddPet(const std::string& uid) { AddPet(EDeckType(), uid); }
    void UpdateSelectDeckDragon(EDeckType deck, const std::string& uid, engine::Vec3 position);
    void UpdateDragon(const std::string& uid, engine::Vec3 position) {
        UpdateSelectDeckDragon(EDeckType(), uid, position);
    }
    bool ContainDragon(EDeckType deck, const std::string& uid) const;
    bool ContainPet(const std::string& uid) const { return ContainDragon(EDeckType(), uid); }
    int RemoveDragon(EDeckType deck, const std::string& uid);
    int RemoveDragon(const std::string& uid) { return RemoveDragon(EDeckType(), uid); }
    void RemoveDeck() { CurrDeck()->Clear(); }
    int GetPetSlotIdx(const std::string& uid) { return CurrDeck()->GetPetSlotIdx(uid); }
    void ValidateDecks();  // takes out pets that are not owned any more

    bool SaveDeck(EDeckType deckType);
    // Makes a preset the deck that fights.
    bool LoadDeck(EDeckType eDeckType);
    int LoadMainStageDeck();
    // No attribute has a preset of its own: its dungeon is played with the deck that fights.
    static constexpr EDeckType GetAttrDungeonDeckEnum(EAttr /*eAttr*/) { return EDeckType(); }

    void SetSelectDeckType(EDeckType eDeckType) { eSelectDeckType = eDeckType; }
    EDeckType BATTLE_CONTENTS_DECK_TYPE() const { return eSelectDeckType; }

private:
    Deck* Find(EDeckType deck) const;

    EDeckType eSelectDeckType = EDeckType();
};

}  // namespace Kazven::Data
