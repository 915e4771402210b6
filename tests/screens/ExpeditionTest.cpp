#include <gtest/gtest.h>

#include "engine/ui/Text.h"
#include "items/expedition/Expedition.h"
#include "items/inventory/ItemsData.h"
#include "online/gameserver/VirtualServerManager.h"
#include "stats/pets/PetsData.h"
#include "support/Player.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

TEST(ExpeditionScreen, SendsPetsAndWelcomesThemBack) {
    Player player{{}, "build/content"};
    Data::PetsData& pets = *Data::PetsData::Instance();
    for (const auto& [id, info] : pets.PetInfoDic)
        pets.AddPetObj(id, 1, eItemLogResult::UNKNOWN, false, false)->Lv = 30;
    Data::ExpeditionItem& slot =
        Data::ExpeditionData::Instance()->ExpeditionInstance->ExpeditionItemList.front();
    double held = Data::ItemsData::Instance()->GetItemCount(slot.RewardId);
    Data::Reward promised(slot.RewardId, slot.RewardCnt);

    UIManager::Open("UIExpedition", EUIOpenType::UNDER_MENU);
    player.Run(0.5);
    constexpr const char* Card = "UIExpedition/Body/Errands/ExpeditionCard/ObjFull/";
    auto touch = [&](const std::string& path) {
        player.Tap(path);
        player.Run(0.5);
    };
    touch(std::string(Card) + "ObjBtnSetPet");
    touch("UIExpedition_SetPopup/Frame/Content/BtnStart");
    EXPECT_TRUE(slot.IsIdle()) << "nobody is chosen";
    touch("UIExpedition_SetPopup/Frame/Content/Choose");
    touch("UIExpedition_SetPopup/Frame/Content/Team/Places/Place1/Pet");  // out again
    touch("UIExpedition_SetPopup/Frame/Content/Choose");
    touch("UIExpedition_SetPopup/Frame/Content/BtnStart");
    ASSERT_TRUE(slot.IsRunning());
    EXPECT_EQ(slot.PetIdList.size(), slot.TableInfo->ConditionTypeArray.size());

    slot.EndTimeTick = VirtualServerManager::CURRENT_TICKS();
    player.Run(1.1);
    touch(std::string(Card) + "ObjBtnGetReward");
    EXPECT_TRUE(slot.IsIdle());
    EXPECT_EQ(Data::ItemsData::Instance()->GetItemCount(promised.id), held + promised.count);
    // A player who has the pass need not watch the video.
    Data::ItemsData::Instance()->AddItem(Data::ItemsData::ITEM_ID_AD_PASS, 1, eItemLogResult::UNKNOWN, false);
    touch("UIExpedition_RewardPopup/Frame/Content/Video");
    EXPECT_EQ(Data::ItemsData::Instance()->GetItemCount(promised.id), held + promised.count + 1);
}

}  // namespace Kazven::UI
