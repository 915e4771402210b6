#include <gtest/gtest.h>

#include "data/profile/UserData.h"
#include "engine/input/InputGates.h"
#include "engine/ui/Button.h"
#include "items/inventory/ItemsData.h"
#include "stats/pets/PetsData.h"
#include "support/Player.h"
#include "ui/ItemPopups.h"
#include "ui/ShortcutManager.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

namespace {

using Data::ItemsData;
using Data::PetsData;

void MakeRich() {
    ItemsData& items = *ItemsData::Instance();
    for (const auto& [id, info] : items.ItemInfoDic)
        if (info->itemType != EItemType::Pet && info->itemType != EItemType::Equipment &&
            info->itemType != EItemType::WitchSkin)
            items.AddItem(id, 1e6, eItemLogResult::UNKNOWN, false, true, false);
    for (const auto& [id, info] : PetsData::Instance()->PetInfoDic) {
        auto pet = PetsData::Instance()->AddPetObj(id, 100, eItemLogResult::UNKNOWN, false, true);
        pet->EliteUp();
        pet->ForceLevelup(100);
    }
}

KazvenUI* OpenChoice() {
    auto* popup = UIManager::Open<PetChoicePopup>("UIPetSelectPopup", EUIOpenType::POPUP);
    popup->Initialize(*ItemsData::Instance()->ItemRankBoxInfoDic.At(ItemsData::ITEM_ID_SELECT_PET_R));
    return popup;
}

}  // namespace

// Whatever is tapped, in whatever order the screen has it: nothing is missing, and the player can go on.
TEST(PetScreens, EveryButtonCanBeTapped) {
    struct Screen {
        const char* name;
        std::function<KazvenUI*()> open;
    };
    auto shortcut = [](KazvenUI* (*open)(), EContents contents) {
        return [open, contents] {
            KazvenUI* screen = open();
            screen->OnGotoContents(contents);
            return screen;
        };
    };
    auto pets = [] { return ShortcutManager::GotoPetManagement(); };
    for (bool isRich : {false, true}) {
        Player player{{}, "build/content"};
        Data::UserData::Instance()->SetHighestStage(200);
        if (isRich) MakeRich();
        for (const Screen& each :
             {Screen{"pets", shortcut(pets, EContents::PetManagement)},
              Screen{"levels", shortcut(pets, EContents::PetLevelup)},
              Screen{"promotion", shortcut(pets, EContents::PetElite)},
              Screen{"growth", shortcut(pets, EContents::PetGrowthParts)},
              Screen{"potentials", shortcut(pets, EContents::PetPotential)},
              Screen{"team",
                     shortcut([] { return ShortcutManager::GotoPetDeckManagement(); }, EContents::PetDeckManagement)},
              Screen{"collections", shortcut([] { return ShortcutManager::GotoCollection(); }, EContents::Collection)},
              Screen{"choice", OpenChoice}}) {
            SCOPED_TRACE(std::string(each.name) + (isRich ? ", rich" : ", new"));
            engine::Ref<KazvenUI> screen = each.open();
            ASSERT_TRUE(screen);
            player.Run(0.3);
            for (size_t i = 0;; ++i) {
                if (!screen) {
                    screen = each.open();
                    player.Run(0.3);
                }
                auto buttons = screen->Owner().GetComponentsInChildren<engine::Button>();
                if (i >= buttons.size()) break;
                buttons[i]->Click();
                player.Run(0.1);
                while (UIManager::ExistStackUI() && UIManager::Instance()->Stack.Peek() != screen.get()) {
                    UIManager::CloseAnyway();
                    player.Run(0.05);
                }
                EXPECT_TRUE(engine::Get<engine::InputGates>().IsOpen(engine::Gate::Touches)) << i;
            }
            UIManager::CloseAll();
            player.Run(0.1);
        }
    }
}

}  // namespace Kazven::UI
