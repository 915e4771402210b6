#include "screens/battle/contents/PartyPose.h"

#include "engine/templates/Fields.h"
#include "screens/growth/witch/WitchPuppet.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/Pet.h"
#include "stats/witch/WitchsData.h"
#include "ui/Parts.h"
#include "ui/widgets/SkeletonForUI.h"

namespace Kazven::UI {

ENGINE_COMPONENT(PartyPose);

void PartyPose::Describe(engine::Fields& f) { f("Witch", Witch)("Pets", Pets); }

void PartyPose::OnEnable() {
    if (Witch) WitchPuppet::Dress(*Witch, *Data::WitchsData::Instance()->CurrentWitch());
    const auto& deck = Data::DeckData::Instance()->CurrDeck();
    auto team = deck ? deck->GetUsedPetList() : std::vector<std::shared_ptr<Data::Pet>>();
    for (size_t i = 0; i < Pets.size(); ++i) {
        Show(Pets[i], i < team.size());
        if (Pets[i] && i < team.size()) Pets[i]->ChangeDragonSkeletonAssetAni(team[i]->Code(), "Idle");
    }
}

}  // namespace Kazven::UI
