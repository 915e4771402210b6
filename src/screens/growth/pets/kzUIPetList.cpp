#include "screens/growth/pets/kzUIPetList.h"

#include <algorithm>
#include <tuple>

#include "engine/ui/RecyclingList.h"
#include "foundation/EnumHelper.h"
#include "screens/ShortcutManager.h"
#include "screens/growth/pets/kzUIPetManagement.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetCare.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/widgets/Buttons.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIPetListSorter);
ENGINE_COMPONENT(kzUIPetList);
ENGINE_COMPONENT(kzUIPetList_Deck);

using Data::PetsData;

namespace {

const Data::Deck& DeckOf(int type) {
    return *(*Data::DeckData::Instance())[static_cast<Data::EDeckType>(type)];
}

}  // namespace

// --- the order

void kzUIPetListSorter::Describe(engine::Fields& f) {
    f("BtnSorter", BtnSorter)("ObjSorters", ObjSorters)("ObjCompares", ObjCompares);
    f.Operation("OnClickSorter", &kzUIPetListSorter::OnClickSorter);
}
void kzUIPetListSorter::Initialize(std::function<void()> callback) {
    bool isWired = CB_SelectSorter != nullptr;
    CB_SelectSorter = std::move(callback);
    _sortType = ESortType::Power;
    _compareType = ECompareType::Greater;
    if (BtnSorter) {
        if (!isWired)
            BtnSorter->OnToggle.Add(*this, [this](const std::string& value) { OnClickSortType(value); });
        BtnSorter->RegisterToggleEvent();
        BtnSorter->InitialSelect("Power_Greater");
        BtnSorter->Owner().SetActive(false);
    }
    SetSorterAndCompareObject();
}
void kzUIPetListSorter::OnClickSorter() {
    if (BtnSorter) BtnSorter->Owner().SetActive(!BtnSorter->Owner().ActiveSelf());
}
void kzUIPetListSorter::OnClickSortType(const std::string& value) {
    size_t at = value.find('_');
    if (at == std::string::npos) return;
    std::string key = value.substr(0, at);
    _sortType = key == "Grade" ? ESortType::Grade : key == "Lv" ? ESortType::Lv : ESortType::Power;
    _compareType = value.substr(at + 1) == "Less" ? ECompareType::Less : ECompareType::Greater;
    SetSorterAndCompareObject();
    OnClickSorter();
    CB_SelectSorter();
}
void kzUIPetListSorter::SetSorterAndCompareObject() {
    for (size_t i = 0; i < ObjSorters.size(); ++i) Show(ObjSorters[i], i == static_cast<size_t>(_sortType));
    for (size_t i = 0; i < ObjCompares.size(); ++i)
        Show(ObjCompares[i], i == static_cast<size_t>(_compareType));
}

void kzUIPetListSorter::Sort(std::vector<PetPtr>& pets, const Data::Deck& deck) const {
    auto key = [this](const Data::Pet& pet) -> std::pair<float, float> {
        float sign = _compareType == ECompareType::Greater ? -1.0f : 1.0f;
        switch (_sortType) {
            case ESortType::Grade: return {sign * static_cast<float>(pet.Rank), 0.0f};
            case ESortType::Lv: return {sign * static_cast<float>(pet.Lv), 0.0f};
            default: return {sign * pet.PowerAtk(), sign * pet.PowerDef()};
        }
    };
    std::ranges::sort(pets, {}, [&](const PetPtr& pet) {
        int place = deck.GetPetSlotIdx(pet->Uid);
        return std::tuple(!PetCare::IsOwned(*pet), place < 0, place, key(*pet), -static_cast<int>(pet->Rank),
                          pet->Id);
    });
}

// --- all pets

void kzUIPetList::Describe(engine::Fields& f) {
    f("RefListView", RefListView)("RefSorter", RefSorter)("TextCount", TextCount);
    f.Operation("OnClickPetSummon", &kzUIPetList::OnClickPetSummon);
}

void kzUIPetList::SetData(kzUIPetManagement& parent, int type, std::function<void(const PetPtr&)> callback,
                          const PetPtr& initSelect) {
    _parents = &parent;
    _deckType = type;
    CB_ClickPet = std::move(callback);
    if (RefSorter) RefSorter->Initialize([this] { RefreshListView(true); });
    CopyPetList();
    RefreshListView(true);
    if (_petList.empty()) return;
    Select(initSelect ? IndexOf(*initSelect) : 0);
    if (initSelect && RefListView) RefListView->MoveTo(_curClickIndex);
}

void kzUIPetList::CopyPetList() {
    _petList.clear();
    for (const auto& [id, info] : PetsData::Instance()->PetInfoDic) _petList.push_back(OwnedOrShown(info));
    Write(TextCount, std::to_string(PetsData::Instance()->PetObjectDic.Size()) + " / " +
                         std::to_string(_petList.size()));
}
int kzUIPetList::IndexOf(const Data::Pet& pet) const {
    auto found = std::ranges::find(_petList, pet.Id, [](const PetPtr& one) { return one->Id; });
    return found == _petList.end() ? 0 : static_cast<int>(found - _petList.begin());
}

void kzUIPetList::Select(int index) {
    int before = std::exchange(_curClickIndex, index);
    _curClickPet = _petList[static_cast<size_t>(index)];
    CB_ClickPet(_curClickPet);
    if (!RefListView || !RefListView->IsFilled()) return;
    RefListView->Refresh(before);
    RefListView->Refresh(index);
}

void kzUIPetList::RefreshListView(bool sort) {
    if (sort) {
        if (RefSorter) RefSorter->Sort(_petList, DeckOf(_deckType));
        if (_curClickPet) {
            _curClickIndex = IndexOf(*_curClickPet);
            _curClickPet = _petList[static_cast<size_t>(_curClickIndex)];
        }
    }
    if (RefListView)
        RefListView->Show(static_cast<int>(_petList.size()),
                          [this](engine::SceneObject& row, int index) { FillCell(row, index); });
}
void kzUIPetList::FillCell(engine::SceneObject& row, int index) {
    auto* cell = row.GetComponent<kzUIPetListItem>();
    if (!cell) return;
    const PetPtr& pet = _petList[static_cast<size_t>(index)];
    cell->SetInfoWithDeck(pet, _deckType);
    cell->SetNoti(ShortcutManager::CheckConditionOnly(EContents::PetElite) && pet->AvaliableEliteUp(false));
    cell->SetSelect(index == _curClickIndex);
    cell->CB_Click = [this, index] { Select(index); };
}

void kzUIPetList::OnClickPetSummon() {
    engine::Ref<kzUIPetList> self = this;
    ShortcutManager::GotoContents(
        EContents::SummonPet,
        [self] {
            if (!self || !self->IsActive()) return;  // both pages may close at once
            self->CopyPetList();
            self->RefreshListView(true);
            if (self->_curClickPet) self->Select(self->_curClickIndex);
            if (self->RefListView) self->RefListView->MoveTo(self->_curClickIndex);
        },
        false, true);
}

// --- the player's

void kzUIPetList_Deck::Describe(engine::Fields& f) { f("RefListView", RefListView)("RefSorter", RefSorter); }
void kzUIPetList_Deck::Initialize() {
    if (RefSorter) RefSorter->Initialize([this] { RefreshListView(); });
}
void kzUIPetList_Deck::SetData(int type, std::function<void(const PetPtr&)> callback, bool useCB) {
    CB_ClickPet = std::move(callback);
    _deckType = type;
    _petList.clear();
    for (const auto& [id, pet] : PetsData::Instance()->PetObjectDic) _petList.push_back(pet);
    RefreshListView();
    if (useCB && !_petList.empty()) CB_ClickPet(_petList.front());
}
void kzUIPetList_Deck::RefreshListView() {
    if (RefSorter) RefSorter->Sort(_petList, DeckOf(_deckType));
    if (!RefListView) return;
    RefListView->Show(static_cast<int>(_petList.size()), [this](engine::SceneObject& row, int index) {
        auto* cell = row.GetComponent<kzUIPetListItem_Deck>();
        if (!cell) return;
        PetPtr pet = _petList[static_cast<size_t>(index)];
        cell->SetInfoWithDeck(pet, _deckType);
        cell->CB_Click = [this, pet, index] {
            CB_ClickPet(pet);
            RefListView->Refresh(index);
        };
    });
}

}  // namespace Kazven::UI
