#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/routines/Callback.h"
#include "screens/growth/pets/kzUIPetItem.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::Data {
class Deck;
}

namespace Kazven::UI {

class RadioButton;
class kzUIPetManagement;

// Orders pets: owned ones first, of these the team in its order; then as the player has chosen.
class kzUIPetListSorter final : public engine::Component {
public:
    enum class ESortType { Power, Grade, Lv };
    enum class ECompareType { Greater, Less };

    engine::Ref<RadioButton> BtnSorter;                         // the choice; hidden until it is asked for
    std::vector<engine::Ref<engine::SceneObject>> ObjSorters;   // shown for the chosen ESortType
    std::vector<engine::Ref<engine::SceneObject>> ObjCompares;  // and ECompareType

    void Initialize(std::function<void()> callback);
    void Sort(std::vector<PetPtr>& pets, const Data::Deck& deck) const;
    void OnClickSorter();
    void OnClickSortType(const std::string& value);  // such as "Lv_Less"

    void Describe(engine::Fields& f) override;

private:
    void SetSorterAndCompareObject();

    ESortType _sortType = ESortType::Power;
    ECompareType _compareType = ECompareType::Greater;
    engine::Callback<void()> CB_SelectSorter;
};

// Every pet there is. One is selected and stays so in every order.
class kzUIPetList final : public engine::Component {
public:
    engine::Ref<engine::RecyclingList> RefListView;  // of kzUIPetListItem
    engine::Ref<kzUIPetListSorter> RefSorter;
    engine::Ref<engine::Text> TextCount;  // owned of all
    engine::Callback<void(const PetPtr&)> CB_ClickPet;

    void SetData(kzUIPetManagement& parent, int type, std::function<void(const PetPtr&)> callback,
                 const PetPtr& initSelect);
    void RefreshListView(bool sort);
    void OnClickPetSummon();

    void Describe(engine::Fields& f) override;

private:
    void CopyPetList();
    int IndexOf(const Data::Pet& pet) const;
    void Select(int index);
    void FillCell(engine::SceneObject& row, int index);

    int _deckType = 0;
    std::vector<PetPtr> _petList;
    int _curClickIndex = 0;
    PetPtr _curClickPet;
    engine::Ref<kzUIPetManagement> _parents;
};

// The player's pets in the team editor.
class kzUIPetList_Deck final : public engine::Component {
public:
    engine::Ref<engine::RecyclingList> RefListView;  // of kzUIPetListItem_Deck
    engine::Ref<kzUIPetListSorter> RefSorter;
    engine::Callback<void(const PetPtr&)> CB_ClickPet;

    void Initialize();
    void SetData(int type, std::function<void(const PetPtr&)> callback, bool useCB);
    void RefreshListView();
    const std::vector<PetPtr>& petList() const { return _petList; }

    void Describe(engine::Fields& f) override;

private:
    int _deckType = 0;
    std::vector<PetPtr> _petList;
};

}  // namespace Kazven::UI
