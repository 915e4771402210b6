#include "screens/growth/pets/kzUIPetManagement.h"

#include "screens/growth/pets/kzUIPetInfoGroup.h"
#include "screens/growth/pets/kzUIPetList.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIPetManagement);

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
    Initialize(Data::PetsData::Instance()->FindPetFor(contents, *Data::DeckData::Instance()->CurrDeck()),
               GetTabType(contents));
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
