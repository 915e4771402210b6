#include "battle/hud/GoldDungeonManager.h"

#include <string>

#include "data/stages/StagesData.h"
#include "engine/templates/Fields.h"
#include "foundation/enums/EItemRank.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(GoldDungeonManager);

void GoldDungeonManager::Describe(engine::Fields& f) {
    f("imgRank", imgRank)("imgCount", imgCount)("numbers", numbers)("animator", animator);
}

void ShowDigits(int number, const std::vector<engine::Ref<engine::Image>>& places,
                const std::vector<engine::Sprite>& digits) {
    std::string text = number > 0 ? std::to_string(number) : "";
    for (size_t i = 0; i < places.size(); ++i) {
        if (!places[i]) continue;
        places[i]->Owner().SetActive(i < text.size());
        if (i < text.size()) places[i]->Picture = digits.at(static_cast<size_t>(text[i] - '0'));
    }
}

void GoldDungeonManager::SetCount(int totalKill) {
    const Data::GoldDungeonRankInfo* rank = Data::StagesData::Instance()->GetGoldDungeonRankRate(totalKill);
    if (imgRank && rank)
        imgRank->Picture = engine::Sprite::Find("AtlasCharacterCard/IconGrade_" +
                                                engine::EnumName(static_cast<EItemRank>(rank->rank)));
    ShowDigits(totalKill, imgCount, numbers);
    if (animator) animator->Play("Impact");
}

}  // namespace Kazven::Ingame
