#include "screens/growth/pets/kzUIPetManagement.h"

#include <algorithm>

#include "screens/growth/pets/kzUIPetInfoGroup.h"
#include "screens/growth/pets/kzUIPetList.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/Pet.h"
#include "stats/pets/PetsData.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIPetManagement);

namespace {

// Whom to raise or to promote: the lowest of the team, or one who can be promoted, if need be from outside of it.
PetPtr FindReady(EContents contents) {
    const Data::PetsData& pets = *Data::PetsData::Instance();
    const Data::Deck& team = *Data::DeckData::Instance()->CurrDeck();
    if (contents == EContents::PetLevelup) {
        auto ready = pets.GetGrowthAvailablePetList(EPetContentsType::LevelUp, team);
        auto lowest = std::ranges::min_element(ready, {}, &Data::Pet::Lv);
        return lowest == ready.end() ? nullptr : *lowest;
    }
    if (contents != EContents::PetElite) return nullptr;
    auto ready = pets.GetGrowthAvailablePetList(EPetContentsType::Elite, team);
    if (!ready.empty()) return ready.front();
    for (const auto& [id, pet] : pets.PetObjectDic)
        if (pet->AvaliableEliteUp(false)) return pet;
    return nullptr;
}

}  // namespace

void kzUIPetManagement::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefPetList", RefPetList)("RefPetInfo", RefPetInfo)
        .Operation("RefreshInfo", &kzUIPetManagement::RefreshInfo);
}
void kzUIPetManagement::Initialize(const PetPtr& initSelect, int initSelectTab) {
    if (RefPetList)
        RefPetList->SetData(
            *this, Data::DeckData::Instance()->CurrDeck()->UseIdx,
            [this](const PetPtr& pet) { OnClickPetList(pet); }, initSelect);
    if (RefPetInfo) RefPetInfo->Init(*this, initSelectTab);
}
int kzUIPetManagement::GetTabType(EContents contents) {
    using enum kzUIPetInfoGroup::ETabType;
    switch (contents) {
        case EContents::PetLevelup: return Levelup;
        case EContents::PetElite: return Elite;
        case EContents::PetPotential: return Potential;
        case EContents::PetGrowthParts: return Growth;
        default: return Info;
    }
}
void kzUIPetManagement::OnGotoContents(EContents contents) {
    Initialize(FindReady(contents), GetTabType(contents));
}
void kzUIPetManagement::OnClickPetList(const PetPtr& pet) {
    if (RefPetInfo) RefPetInfo->SetPetInfo(pet);
}
void kzUIPetManagement::RefreshList() {
    if (RefPetList) RefPetList->RefreshListView(true);
}
void kzUIPetManagement::RefreshInfo() {
    if (RefPetInfo) RefPetInfo->RefreshJustInfo();
}

}  // namespace Kazven::UI
