#include <gtest/gtest.h>

#include "data/profile/PortraitsData.h"
#include "items/inventory/ItemsData.h"
#include "stats/monsters/MonstersData.h"
#include "stats/pets/PetsData.h"
#include "stats/skills/SkillsData.h"
#include "support/Player.h"
#include "ui/UIManager.h"

using namespace Kazven;
using namespace Kazven::Data;

// Asked for as the screens do.
TEST(Pictures, StandBehindEveryRow) {
    Player player({}, "build/content");
    player.Await(UIManager::LoadSpriteAtlas());
    auto expect = [](const engine::Sprite& picture, const std::string& of) { EXPECT_TRUE(picture) << of; };
    for (const auto& [id, item] : ItemsData::Instance()->ItemInfoDic) {
        expect(UIManager::GetItemSprite(*item), "item " + std::to_string(id));
        expect(UIManager::GetItemFrameRank(item->itemRank), "the frame of item " + std::to_string(id));
    }
    for (const auto& [id, pet] : PetsData::Instance()->PetInfoDic) {
        expect(UIManager::GetPetIconSprite(pet->code), pet->code);
        expect(UIManager::GetSoulStoneSprite(pet->code), "the stone of " + pet->code);
        expect(UIManager::GetCharFrameRank(pet->rank), "the frame of " + pet->code);
        expect(UIManager::GetAttrIcon(pet->attr), "the attribute of " + pet->code);
    }
    for (EPortraitType type : {EPortraitType::Icon, EPortraitType::Frame})
        for (const auto* portrait : PortraitsData::Instance()->GetPortraitInfoList(type))
            expect(type == EPortraitType::Icon ? UIManager::GetPortraitSprite(portrait->id)
                                               : UIManager::GetPortraitFrameSprite(portrait->id),
                   "portrait " + std::to_string(portrait->id));
    for (const auto& [id, skill] : SkillsData::Instance()->SkillInfoDic)
        if (!skill->IconName.empty())
            expect(UIManager::GetSkillSprite(skill->IconName), "skill " + std::to_string(id));
    for (const auto& [id, buff] : SkillsData::Instance()->mBuffTable)
        expect(UIManager::GetSkillSprite("Buff_" + engine::EnumName(buff->buffEffectType)),
               "buff " + std::to_string(id));
}
