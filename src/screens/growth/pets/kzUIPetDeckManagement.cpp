#include "screens/growth/pets/kzUIPetDeckManagement.h"

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "data/stages/StagesData.h"
#include "engine/motion/Tween.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/RectTransform.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "screens/growth/pets/kzUIDeckInfo.h"
#include "screens/growth/pets/kzUIPetList.h"
#include "stats/decks/DeckData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIPetDeckManagement);

using Data::DeckData;
using Data::EDeckType;

void kzUIPetDeckManagement::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefTab", RefTab)("ObjTabBtn", ObjTabBtn)("TransformTabBtn", TransformTabBtn)("ObjSelect", ObjSelect);
    f("RefPetList", RefPetList)("RefDeckInfo", RefDeckInfo)("RefBtnSave", RefBtnSave);
    f.Operation("OnClickSelectPreset", &kzUIPetDeckManagement::OnClickSelectPreset);
}

void kzUIPetDeckManagement::OnGotoContents(EContents) {
    Initialize(static_cast<EDeckType>(DeckData::Instance()->CurrDeck()->UseIdx),
               Data::StagesData::Instance()->mStage, true, {});
}
void kzUIPetDeckManagement::Initialize(EDeckType select, std::shared_ptr<Data::I_PresetData> presetData,
                                       bool showChangePopup, std::vector<int> saveDatas) {
    _startDecktype = _curDeckType = select;
    _presetSaver = std::move(presetData);
    _showChangePopup = showChangePopup;
    _saveDatas = std::move(saveDatas);
    if (RefDeckInfo) RefDeckInfo->Initialize(*this);
    if (RefPetList) RefPetList->Initialize();
    MakeTabs();
    MarkInUse(0);
}

void kzUIPetDeckManagement::MakeTabs() {
    if (!RefTab || !ObjTabBtn) return;
    RefTab->tabList.clear();
    const int count = static_cast<int>(DeckData::Instance()->DeckList.size()) - 1;
    for (int i = 1; i <= count; ++i) {
        auto* button = engine::Instantiate(*ObjTabBtn, TransformTabBtn.get()).GetComponent<BtnTab_2>();
        button->SetText(KZLocalization::GetConstString("DECK_NAME_PRESET_" + std::to_string(i)));
        RefTab->tabList.emplace_back().BtnTabEntry = button;
        RefTab->AddListener(i - 1, [this, i] { OnClickTab(static_cast<EDeckType>(i)); });
    }
    const int chosen = static_cast<int>(_startDecktype) - 1;
    RefTab->Initialize(chosen >= 0 && chosen < count ? chosen : 0);
}
void kzUIPetDeckManagement::MarkInUse(float seconds) {
    BtnTab_2* tab = RefTab ? RefTab->Button(static_cast<int>(_startDecktype) - 1) : nullptr;
    if (!tab || !ObjSelect) return;
    engine::RectTransform& mark = *ObjSelect->GetRect();
    engine::Vec2 place = mark.AnchoredPosition();  // the same on every tab
    ObjSelect->SetParent(&tab->Owner(), true);
    engine::Tween::SlideTo(mark, place, seconds);
}

void kzUIPetDeckManagement::RefreshList() {
    if (RefPetList) RefPetList->RefreshListView();
}
void kzUIPetDeckManagement::OnClickTab(EDeckType deckType) {
    _curDeckType = deckType;
    if (RefPetList)
        RefPetList->SetData(
            static_cast<int>(deckType), [this](const PetPtr& pet) { OnClickPet(pet); }, false);
    if (RefDeckInfo) RefDeckInfo->SetData(deckType);
    RefreshSelectBtn();
}
void kzUIPetDeckManagement::RefreshSelectBtn() {
    if (!RefBtnSave) return;
    bool isUsed = _curDeckType == _startDecktype;
    isUsed ? RefBtnSave->SetDone() : RefBtnSave->SetNormal();
    RefBtnSave->SetText(KZLocalization::GetConstString(isUsed ? "NOW_USING" : "SELECT_PRESET"));
}
void kzUIPetDeckManagement::OnClickPet(const PetPtr& pet) {
    if (RefDeckInfo) RefDeckInfo->OnClickPet(pet);
}

// --- the choice

void kzUIPetDeckManagement::OnClickSelectPreset() {
    if (_curDeckType == _startDecktype) return UIManager::ShowToast(KZLocalization::Get("Screen/TeamInUse"));
    DeckData::Instance()->SaveDeck(_curDeckType);
    if (_showChangePopup) {
        if (!GameManager::Instance()->CheckStartStage()) return KZUtils::Tell("WAIT_STAGE_LOADING");
        engine::Ref<kzUIPetDeckManagement> self = this;
        UIManager::ShowPopupMessage(
            KZLocalization::GetConstString("DECK_PRESET_CHANGE_RESTART_STAGE"),
            [self] {
                if (self) self->Restart();
            },
            [] {});
        return;
    }
    KZUtils::Tell("DECK_PRESET_CHANGE");
    if (_presetSaver) _presetSaver->SavePreset(_curDeckType, _saveDatas);
    _startDecktype = _curDeckType;
    MarkInUse(0.25f);
    RefreshSelectBtn();
}
void kzUIPetDeckManagement::Restart() {
    // The fight behind the question may have gone on to the next stage.
    if (!GameManager::Instance()->CheckStartStage()) return KZUtils::Tell("WAIT_STAGE_LOADING");
    if (_presetSaver) _presetSaver->SavePreset(_curDeckType, _saveDatas);
    DeckData::Instance()->LoadDeck(_curDeckType);
    UIManager::CloseAll();
    GameManager::Instance()->StartStage(EStageType::Main, {});
}

}  // namespace Kazven::UI
