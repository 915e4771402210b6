#include "screens/growth/pets/kzUIPetDeckManagement.h"

#include <algorithm>
#include <tuple>

#include "battle/core/CharacterProducer.h"
#include "battle/core/GameManager.h"
#include "combatants/units/PetBehaviour.h"
#include "data/profile/WitchsData.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Text.h"
#include "foundation/KZLocalization.h"
#include "screens/battle/hud/CharacterSkillPlate.h"
#include "screens/battle/hud/UIGame.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/Pet.h"
#include "stats/pets/PetsData.h"
#include "ui/widgets/UIPetItem.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIPetDeckManagement);

using Data::DeckData;
using Data::PetsData;

namespace {
Data::EDeckType InUse() { return static_cast<Data::EDeckType>(DeckData::Instance()->CurrDeck()->UseIdx); }
}  // namespace

void kzUIPetDeckManagement::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("Slots", Slots)("TextConditions", TextConditions)("TfPets", TfPets)("ObjPetItem", ObjPetItem);
    f.Operation("OnClickRecomend", &kzUIPetDeckManagement::OnClickRecomend);
}

void kzUIPetDeckManagement::Initialize(Data::EDeckType select, std::shared_ptr<Data::I_PresetData>, bool,
                                       std::vector<int>) {
    _curDeckType = select;
}
void kzUIPetDeckManagement::OnStart() {
    if (_curDeckType == Data::EDeckType()) _curDeckType = InUse();
    for (const auto& [id, pet] : PetsData::Instance()->PetObjectDic) pets_.push_back(pet);
    std::ranges::stable_sort(pets_, std::ranges::greater(),
                             [](const PetPtr& pet) { return std::tuple(pet->PowerAtk(), pet->PowerDef()); });
    for (const PetPtr& pet : pets_) {
        auto* cell = engine::Instantiate(*ObjPetItem, TfPets.get()).GetComponent<UIPetItem>();
        cell->SetDragonInfo(pet);
        cell->OnClick = [this, pet] { OnClickPet(pet); };
        cells_.emplace_back(cell);
    }
    for (size_t i = 0; i < Slots.size(); ++i) Slots[i]->OnClick = [this, i] { OnClickSlot(i); };
    Refresh();
}

size_t kzUIPetDeckManagement::OpenSlots() const {
    const Data::WitchsData& witch = *Data::WitchsData::Instance();
    const Data::WitchStepInfo* step = witch.CurrWitchStep();
    return static_cast<size_t>(step ? step->Slot : witch.WitchStepInfoList.back().Slot);
}
Data::Deck& kzUIPetDeckManagement::TheDeck() const { return *(*DeckData::Instance())[_curDeckType]; }

void kzUIPetDeckManagement::Refresh() {
    Data::Deck& deck = TheDeck();
    for (size_t i = 0; i < Slots.size(); ++i) {
        bool isOpen = i < OpenSlots();
        const Data::Deck::Entry& entry = deck[static_cast<int>(i)];
        PetPtr pet =
            entry && !entry->Empty() ? PetsData::Instance()->FindDragonDataByUid(entry->Did) : nullptr;
        if (pet)
            Slots[i]->SetDragonInfo(pet);
        else
            Slots[i]->SetEmpty(!isOpen);
        Slots[i]->SetSelectItem(_waitEdit && isOpen);
        if (i < TextConditions.size())
            TextConditions[i]->SetText(
                isOpen ? ""
                       : KZLocalization::ConstFormat(
                             "OPEN_BY_WITCH_STEPUP",
                             Data::WitchsData::Instance()->GetStepupInfoBySlot(static_cast<int>(i) + 1)));
    }
    for (size_t i = 0; i < cells_.size(); ++i) {
        cells_[i]->SetInUse(deck.ContainsKey(pets_[i]->Uid));
        cells_[i]->SetSelectItem(pets_[i] == _waitEdit);
    }
}

// --- changes

void kzUIPetDeckManagement::OnClickPet(const PetPtr& pet) {
    DeckData& decks = *DeckData::Instance();
    _waitEdit = nullptr;
    if (decks.ContainDragon(_curDeckType, pet->Uid)) {
        decks.RemoveDragon(_curDeckType, pet->Uid);
    } else if (static_cast<size_t>(TheDeck().Count()) < OpenSlots()) {
        decks.AddPet(_curDeckType, pet->Uid);
    } else {
        _waitEdit = pet;
        return Refresh();
    }
    Change();
}
void kzUIPetDeckManagement::OnClickSlot(size_t idx) {
    if (idx >= OpenSlots()) return;
    Data::Deck::Entry entry = TheDeck()[static_cast<int>(idx)];
    if (PetPtr pet = std::exchange(_waitEdit, nullptr))
        DeckData::Instance()->AddPet(_curDeckType, pet->Uid, static_cast<int>(idx));
    else if (entry && !entry->Empty())
        DeckData::Instance()->RemoveDragon(_curDeckType, entry->Did);
    Change();
}
void kzUIPetDeckManagement::OnClickRecomend() {
    TheDeck().ClearDontSave();
    for (size_t i = 0; i < std::min(OpenSlots(), pets_.size()); ++i)
        DeckData::Instance()->AddPet(_curDeckType, pets_[i]->Uid, static_cast<int>(i));
    _waitEdit = nullptr;
    Change();
}
void kzUIPetDeckManagement::Change() {
    DeckData::Instance()->SaveDeck(_curDeckType);
    Refresh();
    if (_curDeckType == InUse()) UpdateField().Detach();
}

// --- the battlefield

engine::Task<> kzUIPetDeckManagement::UpdateField() {
    DeckData& decks = *DeckData::Instance();
    decks.LoadDeck(InUse());
    GameManager* game = GameManager::Instance();
    engine::Ref<Ingame::CharacterProducer> party = game->RefCharacterProducer;
    // A stage that is loading takes the new team by itself.
    if (party && game->CheckStartStage()) {
        for (const auto& unit : std::vector(party->CharacterBhList))
            if (auto* pet = dynamic_cast<Ingame::PetBehaviour*>(unit.get());
                pet && !decks.ContainPet(pet->CharData->Uid))
                party->RemoveDragon(pet);
        for (const Data::Deck::Entry& entry : std::vector(decks.CurrDeck()->DeckPets)) {
            if (!entry || entry->Empty() || party->ExistPet(entry->Did)) continue;
            auto record = PetsData::Instance()->FindDragonDataByUid(entry->Did);
            Ingame::PetBehaviour* pet = co_await party->MakePet(record, entry->Pos);
            if (!party) co_return;
            if (!pet || !game->CheckStartStage()) continue;
            pet->OnStartStage();
            pet->OnStartWave();
            pet->ChangeState(Ingame::EDragonState::Attack);
        }
    }
    PetsData::Instance()->CalculateStatAll();
    Data::WitchsData::Instance()->CalculateStatusAll();
    UIGame* screen = game->RefUIGame.get();
    if (screen && screen->RefCharacterSkillPlate) screen->RefCharacterSkillPlate->Initialize();
}

}  // namespace Kazven::UI
