#pragma once

#include <memory>
#include <vector>

#include "screens/growth/pets/kzUIPetItem.h"
#include "stats/decks/Deck.h"
#include "ui/KazvenUI.h"

namespace Kazven::UI {

class ButtonColor;
class UITab_2;
class kzUIDeckInfo;
class kzUIPetList_Deck;

// Which pets fight: ten teams, of which every kind of battle uses one. A tap takes a pet into the team or sends it
// home. What is changed in the team that fights changes on the battlefield at once.
class kzUIPetDeckManagement final : public KazvenUI {
public:
    engine::Ref<UITab_2> RefTab;
    engine::Ref<engine::SceneObject> ObjTabBtn, TransformTabBtn;  // a tab, and where the tabs lie
    engine::Ref<engine::SceneObject> ObjSelect;                   // marks the tab of the preset in use
    engine::Ref<kzUIPetList_Deck> RefPetList;
    engine::Ref<kzUIDeckInfo> RefDeckInfo;
    engine::Ref<ButtonColor> RefBtnSave;

    // `select`: the preset in use; `presetData` keeps the choice of another one, with `saveDatas`.
    // `showChangePopup`: choosing begins the main stage anew, and the player is asked.
    void Initialize(Data::EDeckType select, std::shared_ptr<Data::I_PresetData> presetData,
                    bool showChangePopup, std::vector<int> saveDatas);
    void RefreshList();
    void OnClickTab(Data::EDeckType deckType);
    void OnClickPet(const PetPtr& pet);
    void OnClickSelectPreset();

    void OnGotoContents(EContents contents) override;
    void Describe(engine::Fields& f) override;

private:
    void MakeTabs();
    void MarkInUse(float seconds);  // its mark glides there
    void RefreshSelectBtn();
    void Restart();

    Data::EDeckType _startDecktype = Data::EDeckType::PRESET_1, _curDeckType = Data::EDeckType::PRESET_1;
    std::shared_ptr<Data::I_PresetData> _presetSaver;
    std::vector<int> _saveDatas;
    bool _showChangePopup = false;
};

}  // namespace Kazven::UI
