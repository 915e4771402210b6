#include <gtest/gtest.h>

#include <set>
#include <vector>

#include "data/goals/MiscellaneousData.h"
#include "data/profile/UserData.h"
#include "engine/data/Numbers.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Text.h"
#include "foundation/KZUtils.h"
#include "items/collection/CollectionData.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "screens/ShortcutManager.h"
#include "screens/growth/pets/kzUIPetInfoGroup.h"
#include "screens/growth/pets/kzUIPetManagement.h"
#include "screens/growth/stats/kzUICharacterStatDetail.h"
#include "screens/growth/witch/UIWitchManagement_StatGroup.h"
#include "stats/GlobalBuffManager.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"
#include "support/Player.h"
#include "support/Taps.h"
#include "ui/ItemPopups.h"
#include "ui/UIManager.h"
#include "ui/UIMenu.h"

namespace Kazven::UI {

namespace {

using Data::ItemsData;
using Data::PetsData;

void MakeRich() {
    ItemsData& items = *ItemsData::Instance();
    for (const auto& [id, info] : items.ItemInfoDic)
        if (info->itemType != EItemType::Pet && info->itemType != EItemType::Equipment &&
            info->itemType != EItemType::WitchSkin)
            items.AddItem(id, 1e6, eItemLogResult::UNKNOWN, false);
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
TEST(GrowthScreens, EveryButtonCanBeTapped) {
    using enum EContents;
    struct Screen {
        const char* address;
        std::vector<EContents> tabs;
    };
    const Screen Screens[] = {
        {"UIWitchManagement",
         {WitchManagement, WitchEquipment_Staff, WitchEquipment_Book, WitchStepup, WitchSkin}},
        {"UIDragonManagement", {PetManagement, PetLevelup, PetElite, PetGrowthParts, PetPotential}},
        {"UIPetDeckManagement", {PetDeckManagement}},
        {"UICollection", {Collection}},
        {"UISummonAll", {SummonBook, SummonStaff, SummonPet, SummonPickup}},
        {"UILabMain", {Lab, LabAlchemy}},
        {"UILabDecompositionShop", {LabDecompositionShop}},
        {"UIExpedition", {Expedition}},
        {"UIPetSelectPopup", {None}}};
    auto open = [](const char* address, EContents contents) {
        if (contents == None) return OpenChoice();
        KazvenUI* screen = ShortcutManager::Screen{address}();
        screen->OnGotoContents(contents);
        return screen;
    };
    for (bool isRich : {false, true}) {
        Player player{{}, "build/content"};
        Data::UserData::Instance()->SetHighestStage(200);
        PetsData::Instance()->InitilizePickupSummon();
        if (isRich) MakeRich();
        for (const auto& [address, tabs] : Screens)
            for (EContents contents : tabs) {
                SCOPED_TRACE(engine::EnumName(contents) + (isRich ? ", rich" : ", new"));
                TapEverything(player, [&] { return open(address, contents); });
            }
    }
}

TEST(GrowthScreens, QuickTapsRaiseACollectionOnce) {
    Player player{{}, "build/content"};
    MakeRich();
    double before = ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_DIAMOND);
    ShortcutManager::GotoCollection();
    player.Run(1);
    for (int tap = 0; tap < 3; ++tap) player.Tap("UICollection/Raise");
    player.Run(1);
    const auto& raised = Data::CollectionData::Instance()->collectionSaveDataDic;
    ASSERT_EQ(raised.Size(), 1u);
    EXPECT_EQ(raised.begin()->second->level, 1);
    EXPECT_EQ(ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_DIAMOND), before + 50);
    EXPECT_TRUE(UIManager::IsExistUI("UIAcquisition"));
}

TEST(GrowthScreens, HaveOnTopWhatTheirTabsArePaidWith) {
    using enum EContents;
    using Items = ItemsData;
    Player player{{}, "build/content"};
    EAttr attribute = PetsData::Instance()->FindDragonDataById(PetsData::StartDragon_1)->Attr();
    struct Tab {
        const char* address;
        EContents contents;
        std::vector<int> currencies;  // beside gold and diamonds
    };
    const Tab Tabs[] = {{"UIWitchManagement", WitchManagement, {}},
                        {"UIWitchManagement",
                         WitchEquipment_Book,
                         {Items::ITEM_ID_BOOK_LEVELUP_STONE, Items::ITEM_ID_ARCANE_STONE}},
                        {"UIWitchManagement",
                         WitchEquipment_Staff,
                         {Items::ITEM_ID_STAFF_LEVELUP_STONE, Items::ITEM_ID_ARCANE_STONE}},
                        {"UIWitchManagement", WitchStepup, {Items::ITEM_ID_ARCANE_STONE}},
                        {"UIWitchManagement", WitchSkin, {}},
                        {"UIDragonManagement", PetManagement, {}},
                        {"UIDragonManagement", PetLevelup, {Items::ITEM_ID_PET_EXP_POTION}},
                        {"UIDragonManagement", PetElite, {Items::ITEM_ID_ARCANE_STONE}},
                        {"UIDragonManagement", PetGrowthParts, {Items::MakeAttrStoneId(attribute)}},
                        {"UIDragonManagement", PetPotential, {Items::ITEM_ID_DICE}},
                        {"UISummonAll", SummonBook, {Items::ITEM_ID_SUMMON_BOOK_TICKET}},
                        {"UISummonAll", SummonStaff, {Items::ITEM_ID_SUMMON_STAFF_TICKET}},
                        {"UISummonAll", SummonPet, {Items::ITEM_ID_SUMMON_TICKET}},
                        {"UISummonAll", SummonPickup, {Items::ITEM_ID_PICKUP_SUMMON_TICKET}},
                        {"UILabMain", Lab, {Items::ITEM_ID_RESEARCH_COIN}},
                        {"UILabMain", LabAlchemy, {Items::ITEM_ID_OBSIDIAN}},
                        {"UIExpedition", Expedition, {}},
                        {"UICollection", Collection, {}}};
    Data::MiscellaneousData::Instance()->ContentsLockInfoDic.Clear();
    PetsData::Instance()->InitilizePickupSummon();
    const auto& menu = *engine::Instantiate(*engine::Templates::Find("UIMenu")).GetComponent<UIMenu>();
    player.Frame();
    for (const auto& [address, contents, currencies] : Tabs) {
        SCOPED_TRACE(engine::EnumName(contents));
        ShortcutManager::Screen{address}()->OnGotoContents(contents);
        player.Run(0.3);
        std::vector<int> onTop = menu.UI_CurrencyIds;
        std::erase(onTop, 0);
        EXPECT_EQ(onTop, currencies);
        UIManager::Close();
        player.Run(0.3);
        EXPECT_FALSE(UIManager::ExistStackUI());
    }
}

// To the digits that it shows; and each source has a name of its own.
TEST(GrowthScreens, WhereStatsComeFromMultipliesToTheStat) {
    // Of a line like "15.1b", "x1.7", or "+16% +5%", which add up.
    auto factor = [](std::string text) {
        double bonus = 1;
        for (const std::string& share : engine::Split(text, ' ')) bonus += std::atof(share.c_str()) / 100;
        if (text.starts_with('+')) return bonus;
        std::erase_if(text, [](char sign) { return sign == 'x' || sign == '%'; });
        return KZUtils::ConvertStringToDouble(text);
    };
    auto sourcesOf = [](const engine::Component& stat) {
        auto lines = stat.Owner().GetComponentsInChildren<kzUICharacterStatDetail_Item_Sub>();
        std::set<std::string> names;
        for (auto* line : lines) names.insert(line->TMPType->GetText());
        EXPECT_EQ(names.size(), lines.size());
        return lines;
    };
    auto expectProducts = [&](const std::string& who) {
        auto stats = engine::FindComponents<kzUICharacterStatDetail_Item>();
        EXPECT_EQ(stats.size(), 6u);
        for (auto* stat : stats) {
            SCOPED_TRACE(who + ", " + stat->TMPType->GetText());
            auto lines = sourcesOf(*stat);
            double product = lines.empty() ? 0 : 1;
            for (auto* line : lines) product *= factor(line->TMPValue->GetText());
            double shown = factor(stat->TMPValue->GetText()), lastDigits = 0.005 * (lines.size() + 1.0);
            EXPECT_NEAR(product, shown, shown * lastDigits);
        }
        UIManager::Close();
    };
    for (bool isRich : {false, true}) {
        Player player{{}, "build/content"};
        if (isRich) {
            MakeRich();
            Data::Witch& witch = *Data::WitchsData::Instance()->CurrentWitch();
            for (int step = 0; step < 7; ++step) witch.StepupWitch();
            for (Data::WitchStat& stat : witch.WitchStatList) stat.Levelup(100, true);
            for (const auto& [id, research] : Data::LabsData::Instance()->LabResearchInfoDic)
                Data::GlobalBuffManager::Instance()->ComputeLabBuff(research->buff_id, 10, 0, id);
        }
        auto* witches = UIManager::Open<UIWitchManagement2>("UIWitchManagement", EUIOpenType::UNDER_MENU);
        player.Frame();
        for (auto* stat : engine::FindComponents<UIWitchManagement_StatTitleItem>()) {
            stat->OnClickInfo();
            sourcesOf(*stat);
        }
        witches->RefWitchGroup->OnClickShowDetail();
        expectProducts("witch");
        auto& pets = *ShortcutManager::GotoPetManagement()->Owner().GetComponent<kzUIPetManagement>();
        for (const auto& [id, pet] : PetsData::Instance()->PetObjectDic) {
            pets.OnClickPetList(pet);
            dynamic_cast<kzUIPetInfo_Stat&>(*pets.RefPetInfo->RefStat).OnClickDetail();
            expectProducts(pet->Name());
        }
    }
}

}  // namespace Kazven::UI
