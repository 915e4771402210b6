#pragma once

#include <string>
#include <utility>
#include <vector>

#include "screens/growth/pets/kzUIPetItem.h"
#include "stats/decks/Deck.h"

namespace Kazven::UI {

class kzUICharacterPower;
class kzUIDeckInfo;
class kzUIPetDeckManagement;

// A place in the team.
class kzUIDeckSlotItem final : public engine::Component {
public:
    engine::Ref<UIPetItem> Card;
    engine::Ref<kzUICharacterPower> RefPower;
    engine::Ref<engine::Text> TextCondition;
    engine::Ref<engine::SceneObject> ObjInfo, ObjLock, ObjArrow;  // its pet; closed; may be replaced

    void SetData(int index, bool isEdit, const Data::Deck::Entry& deckPet, kzUIDeckInfo& parent);
    void OnClickRemove();
    void OnClickEdit();
    void RefreshParent();
    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    void ShowPower();

    engine::Ref<kzUIDeckInfo> _parent;
    PetPtr _pet;
    std::pair<float, float> _power;  // as shown
    bool _isEdit = false;
};

// The places of one preset. When all are taken, a further pet waits until the player says whose place it gets.
class kzUIDeckInfo final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> ObjDeckItem;
    std::vector<engine::Ref<engine::SceneObject>> TfList;  // where the places lie

    void Initialize(kzUIPetDeckManagement& parent);
    void SetData(Data::EDeckType deckType);
    void Refresh() { RefreshSlots(); }
    void RefreshAll();
    void OnClickPet(const PetPtr& pet);
    void OnRemovePet(const std::string& uid);
    void RemoveAndAddPet(const std::string& uid);
    void OnClickReset();
    void OnClickRecomend();  // the strongest

    void Describe(engine::Fields& f) override;

private:
    Data::Deck& CurDeck() const;
    void RefreshSlots();
    void EndEdit();
    void Changed();

    engine::Ref<kzUIPetDeckManagement> _parent;
    std::vector<engine::Ref<kzUIDeckSlotItem>> _deckSlot;
    Data::EDeckType _deckType{};
    int _openSlot = 0;
    bool _isEdit = false;
    PetPtr _waitEdit;
};

}  // namespace Kazven::UI
