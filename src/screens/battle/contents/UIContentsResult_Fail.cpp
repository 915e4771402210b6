#include "screens/battle/contents/UIContentsResult_Fail.h"

#include <algorithm>
#include <array>

#include "battle/core/GameManager.h"
#include "engine/ui/Button.h"
#include "foundation/KZLocalization.h"
#include "items/equipment/EquipmentsData.h"
#include "screens/ShortcutManager.h"
#include "screens/growth/pets/kzUIPetManagement.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/Pet.h"
#include "stats/witch/WitchsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIContentsResult_Fali_PetItem);
ENGINE_COMPONENT(UIContentsResult_Fail);

using namespace Data;

void UIContentsResult_Fali_PetItem::Describe(engine::Fields& f) {
    f("iconPet", iconPet)("imgPetFrame", imgPetFrame)("objRedDot", objRedDot);
    f.Operation("BtnGrowthShortcut", &UIContentsResult_Fali_PetItem::BtnGrowthShortcut);
}
void UIContentsResult_Fali_PetItem::SetData(const Pet& pet, bool canGrow) {
    Picture(imgPetFrame, UIManager::GetCharFrameRank(pet.Rank));
    Picture(iconPet, UIManager::GetPetIconSprite(pet.Code()));
    Show(objRedDot, canGrow);
    Owner().SetActive(true);
}
void UIContentsResult_Fali_PetItem::BtnGrowthShortcut() { openPopupCb(); }

void UIContentsResult_Fail::Describe(engine::Fields& f) {
    StageOutcomeScreen::Describe(f);
    f("btnGrowthWitch", btnGrowthWitch)("objRedDotArray_Witch", objRedDotArray_Witch);
    f("RefGrowthPets", RefGrowthPets);
}
void UIContentsResult_Fail::Goto(EContents contents, std::function<void()> open) {
    if (IsAnswered() || !ShortcutManager::CheckCondition(contents, true)) return;
    GameManager::AddReserveUI(contents, std::move(open));
    OnClickOK();
}

void UIContentsResult_Fail::_SetData(const Ingame::StageOutcome&) {
    const std::array witchWays{
        std::pair(EContents::WitchManagement, WitchsData::Instance()->AvailableLevelup()),
        std::pair(EContents::WitchEquipment_Book, EquipmentsData::Instance()->AvailableEquipLevelup())};
    for (size_t i = 0; i < std::min(witchWays.size(), btnGrowthWitch.size()); ++i) {
        auto [contents, canGrow] = witchWays[i];
        if (!btnGrowthWitch[i]) continue;
        btnGrowthWitch[i]->Interactable = canGrow;
        btnGrowthWitch[i]->OnClick.Add(*this, [this, contents = contents] { Goto(contents); });
        btnGrowthWitch[i]->OnClickDisabled.Add(
            *this, [] { UIManager::ShowToast(KZLocalization::Get("Screen/NothingToStrengthen")); });
        if (i < objRedDotArray_Witch.size()) Show(objRedDotArray_Witch[i], canGrow);
    }

    const auto& deck = DeckData::Instance()->CurrDeck();
    if (!deck) return;
    auto team = deck->GetUsedPetList();
    const std::array petWays{std::pair(EPetContentsType::LevelUp, EContents::PetLevelup),
                             std::pair(EPetContentsType::Elite, EContents::PetElite),
                             std::pair(EPetContentsType::GrowthParts, EContents::PetGrowthParts)};
    for (size_t i = 0; i < std::min(petWays.size(), RefGrowthPets.size()); ++i) {
        auto [type, contents] = petWays[i];
        auto growing = PetsData::Instance()->GetGrowthAvailablePetList(type, *deck);
        const auto& cells = RefGrowthPets[i].RefPetItems;
        for (size_t j = 0; j < cells.size(); ++j) {
            Show(cells[j], j < team.size());
            if (!cells[j] || j >= team.size()) continue;
            cells[j]->openPopupCb = [this, contents = contents, pet = team[j]] {
                Goto(contents, [contents, pet] {
                    if (auto* page = dynamic_cast<kzUIPetManagement*>(ShortcutManager::GotoPetManagement()))
                        page->Initialize(pet, kzUIPetManagement::GetTabType(contents));
                });
            };
            cells[j]->SetData(*team[j], std::ranges::find(growing, team[j]) != growing.end());
        }
    }
}

}  // namespace Kazven::UI
