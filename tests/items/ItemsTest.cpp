#include <gtest/gtest.h>

#include <algorithm>
#include <array>

#include "data/profile/PostData.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/core/Random.h"
#include "engine/input/InputGates.h"
#include "engine/ui/Text.h"
#include "foundation/OuterServices.h"
#include "foundation/ServerClock.h"
#include "items/collection/CollectionData.h"
#include "items/equipment/EquipmentsData.h"
#include "items/expedition/Expedition.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "local/attribution/LocalAttribution.h"
#include "progress/events/EventCare.h"
#include "stats/pets/PetCare.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchCare.h"
#include "stats/witch/WitchsData.h"
#include "support/Holdings.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

namespace {

constexpr auto Reason = eItemLogResult::UNKNOWN;

bool MayTouch() {
    const auto& gates = engine::Get<engine::InputGates>();
    return gates.IsOpen(engine::Gate::Touches) && gates.IsOpen(engine::Gate::Back);
}

}  // namespace

TEST(Items, GainsStopAtTheirCap) {
    struct Gain {
        const char* when;
        int id;
        double count;
        Caps caps;
        double held;
    };
    constexpr int Capped = 1, Daily = 2;
    constexpr Gain Gains[] = {
        {"2026-12-22 10:00:00", Capped, 12, Caps::Apply, 10},
        {"2026-12-22 10:00:00", Capped, 5, Caps::Ignore, 15},
        {"2026-12-22 10:00:00", Capped, 5, Caps::Apply, 15},
        {"2026-12-22 10:00:00", Daily, 4, Caps::Apply, 4},
        {"2026-12-22 23:59:59", Daily, 4, Caps::Apply, 6},
        {"2026-12-22 23:59:59", Daily, 1, Caps::Apply, 6},
        {"2026-12-23 00:00:00", Daily, 4, Caps::Apply, 10},
        {"2026-12-23 00:00:00", Daily, 9, Caps::Ignore, 19},
    };
    Player player;
    for (int id : {Capped, Daily}) {
        auto row = std::make_shared<ItemInfo>(*Items().FindItemInfo(ItemsData::ITEM_ID_DICE));
        row->id = id;
        row->limit_count = id == Capped ? 10 : 6;
        row->bDailylimit = id == Daily;
        Items().ItemInfoDic.Add(id, row);
    }
    for (const Gain& gain : Gains) {
        Player::SetClock(gain.when);
        Items().CheckItemLimitReset();
        Items().AddItem(gain.id, gain.count, Reason, false, gain.caps);
        EXPECT_EQ(Items().GetItemCount(gain.id), gain.held)
            << gain.when << " " << gain.id << " +" << gain.count;
    }
}

TEST(Items, WhatWasPaidForComesWholeWhenTheBagIsFull) {
    Player player;
    constexpr int Diamond = ItemsData::ITEM_ID_DIAMOND, Ticket = ItemsData::ITEM_ID_GOLD_DG_TICKET;
    PostData& posts = *PostData::Instance();
    StagesData& stages = *StagesData::Instance();
    auto post = [&] {
        posts.PushPostBox("", "", ePostRewardType::Present, std::to_string(Diamond), 5, false);
        return posts.GetListPostBox().front();
    };
    TimeAttackShopInfo goods = *stages.GetTimeAttackShopInfoList().front();
    goods.reward = {Diamond, 5};
    Have(goods.cost.id, goods.cost.count);
    DungeonSweep sweep;
    sweep.ticketId = Ticket;
    sweep.rewards = {{Diamond, 5}};
    struct Way {
        const char* what;
        int brings;
        double count;
        std::function<void()> get;
    };
    const Way Ways[] = {
        {"a post", Diamond, 5, [&] { posts.Claim(*post()); }},
        {"all posts", Diamond, 5, [&] { post(), posts.ClaimAll(); }},
        {"the season's shop", Diamond, 5, [&] { stages.PurchaseTimeAttackShop(goods); }},
        {"an advert's ticket", Ticket, 1, [&] { stages.GoldDungeonInstance->AcquireAdTicket(); }},
        {"an advert over the fight", Diamond, 5, [] { Items().AcquireIngameAdReward(5); }},
        {"a sweep stops at the cap", Diamond, 0, [&] { sweep.Run(1); }},
    };
    for (int id : {Diamond, Ticket}) {
        Have(id, 3);
        Items().FindItemInstance(id)->SetLimit(3, false);
    }
    for (const Way& way : Ways) {
        double held = Count(way.brings);
        way.get();
        EXPECT_EQ(Count(way.brings), held + way.count) << way.what;
    }
}

TEST(Items, SpendingNeverSpoilsABalance) {
    Player player;
    Have(ItemsData::ITEM_ID_GOLD, 100);
    for (double cost : {-5.0, std::nan(""), 100.5})
        EXPECT_FALSE(Items().UseItem(ItemsData::ITEM_ID_GOLD, cost, Reason, false)) << cost;
    EXPECT_EQ(Items().GetItemCount(ItemsData::ITEM_ID_GOLD), 100);
}

TEST(Items, WhoeverWatchesOneHearsOfItToTheirEnd) {
    Player player;
    engine::SceneObject& screen = engine::CreateObject("Screen");
    auto& label = screen.AddComponent<engine::Text>();
    double heard = 0;
    auto gold =
        Items().RegisterItemCB(ItemsData::ITEM_ID_GOLD, label, [&heard](Item& item) { heard = item.Cnt; });
    Have(ItemsData::ITEM_ID_GOLD, 7);
    EXPECT_EQ(heard, 7);
    engine::Destroy(screen);
    Have(ItemsData::ITEM_ID_GOLD, 8);
    EXPECT_EQ(heard, 7);
    player.Restart();
    EXPECT_EQ(gold->Cnt, 8) << "the record lives as long as somebody holds it";
}

// Whatever is bought: one coin too few changes nothing, enough brings the goods, also for the extreme draws.
TEST(Buying, PaysIfAndOnlyIfItDelivers) {
    struct Way {
        const char* what;
        int paidWith;
        double price;
        std::function<double()> held;  // of what it brings
        double brings;
        std::function<void()> buy;
    };
    Player player(Tables{{"EquipmentLevelupTable", "lv,gold_0\n1,4\n2,5"},
                         {"LabAlchemyTable", "id,pool_0,pool_rate_0\n1,600010;1,1"},
                         {"AttrDungeonTable", "stage_id,attribute,reward_0\n201,2,600003;2"}});
    UserData::Instance()->ThisUser->FirstSummon = true;
    auto product = [](int id, int diamonds, const Reward& goods) {
        ItemShopProductInfo row = *Items().GetItemShopProduct(id);
        row.priceCost = diamonds;
        row.rewardArray = {goods};
        return row;
    };
    const ItemShopProductInfo milk = product(810008, 100, {ItemsData::ITEM_ID_PET_EXP_POTION, 8000});
    const ItemShopProductInfo dice = product(810009, 60, {ItemsData::ITEM_ID_DICE, 10});
    TimeAttackShopInfo straw = *StagesData::Instance()->GetTimeAttackShopInfoList().front();
    straw.reward = {ItemsData::ITEM_ID_SUMMON_TICKET, 3};
    straw.cost = {ItemsData::ITEM_ID_TIMEATTACK_TOKEN, 40};

    EquipmentsData& equipments = *EquipmentsData::Instance();
    Equipment& staff = *equipments.GetEquipmentObjectById(EquipmentsData::mDefaultStaff);
    Equipment& book = *equipments.GetEquipmentObjectById(EquipmentsData::mDefaultBook);
    constexpr int StaffBox = 640002, WaterStone = 621001;
    Witch& witch = *WitchsData::Instance()->CurrentWitch();
    WitchStat& training = witch.WitchStatList.front();
    for (int needed : WitchsData::Instance()->GetWitchStepInfo(1)->Conditions)
        if (needed != 0) equipments.AddEquipment(needed, 1, Reason, false);
    LabsData& laboratory = *LabsData::Instance();
    const Lab_ResearchInfo& research = *laboratory.LabResearchInfoDic.begin()->second;

    Expedition& expedition = *ExpeditionData::Instance()->ExpeditionInstance;
    expedition.AddExp(expedition.TableInfo->NeedExp);
    ExpeditionItem& away = expedition.ExpeditionItemList[0];
    ExpeditionItem& idle = expedition.ExpeditionItemList[1];
    auto changeAll = [&](int free) {
        expedition.FreeChangeCnt = free;
        expedition.ChangeIdle();
    };

    PetsData& pets = *PetsData::Instance();
    pets.InitilizePickupSummon();
    Pet& pet = *pets.AddPetObj(110401, 2, Reason, false, false);
    Pet& veteran = *pets.AddPetObj(110402, 1, Reason, false, false);
    while (!veteran.IsMaxElite()) veteran.EliteUp();
    veteran.ForceLevelup(veteran.limitLv);

    auto goods = [](int id) { return [id] { return Count(id); }; };
    auto copies = [&] {
        double sum = 0;
        for (const auto& [id, owned] : pets.PetObjectDic) sum += pets.GetDragonStack(id);
        return sum;
    };
    auto pieces = [&](EEquipmentType type) {
        return [&equipments, type] {
            double sum = 0;
            for (const auto& [id, equipment] : equipments.EquipmentObjectDic.At(type))
                sum += equipment->Stack;
            return sum;
        };
    };
    // Those below are made worthless before each purchase.
    auto newErrands = [&] { return (away.RewardCnt > 0) + (idle.RewardCnt > 0); };
    auto potentials = [&] {
        return static_cast<double>(
            std::ranges::count_if(*pets.GetPetPotentialList(&veteran), &PetPotential::Id));
    };
    const Way Ways[] = {
        {"one for diamonds", ItemsData::ITEM_ID_DIAMOND, 100, goods(ItemsData::ITEM_ID_PET_EXP_POTION), 8000,
         [&] { Items().Purchase(milk, {}, false, 0); }},
        {"seven for diamonds", ItemsData::ITEM_ID_DIAMOND, 420, goods(ItemsData::ITEM_ID_DICE), 70,
         [&] { Items().Purchase(dice, {}, true, 7); }},
        {"a staff level", ItemsData::ITEM_ID_STAFF_LEVELUP_STONE, 4, [&] { return staff.Lv; }, 1,
         [&] { staff.Levelup(); }},
        {"a book level", ItemsData::ITEM_ID_BOOK_LEVELUP_STONE, 4, [&] { return book.Lv; }, 1,
         [&] { book.Levelup(); }},
        {"three boxes of staffs", StaffBox, 3, pieces(EEquipmentType::Staff), 3,
         [] { Items().OpenBoxes(*Items().FindItemInfo(StaffBox), 3); }},
        {"ten staffs for tickets", ItemsData::ITEM_ID_SUMMON_STAFF_TICKET, 10, pieces(EEquipmentType::Staff),
         10, [&] { equipments.Summon(EEquipmentType::Staff, 10, true); }},
        {"two books for diamonds", ItemsData::ITEM_ID_DIAMOND, 200, pieces(EEquipmentType::Book), 2,
         [&] { equipments.Summon(EEquipmentType::Book, 2, true); }},
        {"ten runs of alchemy", ItemsData::ITEM_ID_OBSIDIAN, 10000, goods(ItemsData::ITEM_ID_DICE), 10,
         [&] { laboratory.DoAlchemy(10); }},
        {"a research", ItemsData::ITEM_ID_RESEARCH_COIN, 1, [&] { return laboratory.GetTotalResearchLv(); },
         1, [&] { laboratory.Research(research); }},
        {"another errand", ItemsData::ITEM_ID_DIAMOND, 50, newErrands, 1, [&] { idle.Change(); }},
        {"two other errands", ItemsData::ITEM_ID_DIAMOND, 100, newErrands, 2, [&] { changeAll(0); }},
        {"two, one of them free", ItemsData::ITEM_ID_DIAMOND, 50, newErrands, 2, [&] { changeAll(1); }},
        {"the end of an expedition", ItemsData::ITEM_ID_DIAMOND, 200, goods(ItemsData::ITEM_ID_DICE), 7,
         [&] {
             away.Start();
             away.RewardId = ItemsData::ITEM_ID_DICE;
             away.RewardCnt = 7;
             away.EndTimeTick = ServerClock::CURRENT_TICKS() + engine::TimeSpan::TicksPerHour;
             if (!away.ClaimNow()) away.Cancel();
         }},
        {"ten pets for tickets", ItemsData::ITEM_ID_SUMMON_TICKET, 10, copies, 10, [&] { pets.Summon(10); }},
        {"two pets for diamonds", ItemsData::ITEM_ID_DIAMOND, 600, copies, 2, [&] { pets.Summon(2); }},
        {"the witch's training", ItemsData::ITEM_ID_GOLD, 8, [&] { return training.Lv; }, 1,
         [&] { training.Train(1, true); }},
        {"the witch's next step", ItemsData::ITEM_ID_ARCANE_STONE, 6, [&] { return witch.WitchStep; }, 1,
         [&] { WitchCare::Stepup(witch); }},
        {"a skin", ItemsData::ITEM_ID_DIAMOND, 3000,
         [] { return WitchsData::Instance()->GetWitchSkinCount(); }, 1, [] { WitchCare::BuySkin(960002); }},
        {"ten levels of a pet", ItemsData::ITEM_ID_PET_EXP_POTION, 21250, [&] { return pet.Lv; }, 10,
         [&] { PetCare::Train(pet, 10); }},
        {"a grade of a pet", ItemsData::ITEM_ID_ARCANE_STONE, 20, [&] { return pet.Elite; }, 1,
         [&] { PetCare::Promote(pet); }},
        {"a growth part", WaterStone, 20, [&] { return pet.GrowthPartsLvArray[2]; }, 1,
         [&] { PetCare::Grow(pet, EGrowthBuffType::Hp); }},
        {"new potentials", ItemsData::ITEM_ID_DICE, 5, potentials, 5, [&] { PetCare::Reroll(veteran); }},
        {"ten pets of a pickup for tickets", ItemsData::ITEM_ID_PICKUP_SUMMON_TICKET, 10, copies, 10,
         [] { PetCare::PickupSummon(10); }},
        {"two pets of a pickup for diamonds", ItemsData::ITEM_ID_DIAMOND, 1000, copies, 2,
         [] { PetCare::PickupSummon(2); }},
        {"two copies of a chosen pet", ItemsData::ITEM_ID_SELECT_PET_R, 2, copies, 2,
         [&] {
             PetCare::SummonChosen(*Items().ItemRankBoxInfoDic.At(ItemsData::ITEM_ID_SELECT_PET_R),
                                   pets.FindPetInfoListByRank(ERank::R).front()->id, 2);
         }},
        {"three sweeps on a day that pays double", ItemsData::ITEM_ID_ATTR_DG_TICKET, 3,
         goods(ItemsData::ITEM_ID_DIAMOND), 12,
         [&] {
             auto& dungeon = *StagesData::Instance()->attrDungeonSaveData;
             dungeon.AttrDungeonStepDic.Set(EAttr::Fire, 1);
             dungeon.Sweep(EAttr::Fire)->Run(3);
         }},
        {"goods of the season's shop", ItemsData::ITEM_ID_TIMEATTACK_TOKEN, 40,
         goods(ItemsData::ITEM_ID_SUMMON_TICKET), 3,
         [&] { StagesData::Instance()->PurchaseTimeAttackShop(straw); }},
    };
    for (const Way& way : Ways)
        for (double draw : {0.0, 1.0}) {
            SCOPED_TRACE(way.what);
            staff.Lv = book.Lv = pet.Lv = 1;
            training.Lv = witch.WitchStep = pet.Elite = 0;
            pet.GrowthPartsLvArray = {};
            pet.SetStack(1);
            veteran.InitPotential();
            WitchsData::Instance()->WitchSkinSaveDic.Clear();
            laboratory.LabResearchDic.Clear();
            expedition.FreeChangeCnt = 0;
            away.RewardCnt = idle.RewardCnt = 0;
            Have(way.paidWith, way.price - 1);
            double before = way.held();
            way.buy();
            EXPECT_EQ(way.held(), before);
            EXPECT_EQ(Count(way.paidWith), way.price - 1);

            Have(way.paidWith, way.price);
            engine::Random::Script({draw});
            way.buy();
            EXPECT_EQ(way.held(), before + way.brings);
            EXPECT_EQ(Count(way.paidWith), 0);
        }
    EXPECT_EQ(Items().CountPurchaseCnt(ETermType::Daily, dice.id), 14);
}

TEST(Buying, NothingIsPaidForWhatCannotBeHad) {
    Player player;
    PetsData& pets = *PetsData::Instance();
    Pet shown(pets.PetInfoDic.At(110402));
    Pet& pet = *pets.AddPetObj(110401, 2, Reason, false, false);
    Witch& witch = *WitchsData::Instance()->CurrentWitch();
    auto later =
        std::ranges::find_if(witch.WitchStatList, [](const auto& stat) { return !stat.Condition(); });
    ASSERT_NE(later, witch.WitchStatList.end());
    LabsData& laboratory = *LabsData::Instance();
    Lab_ResearchInfo research = *laboratory.FindResearchInfoById(1);
    StagesData& stages = *StagesData::Instance();
    TimeAttackShopInfo straw = *stages.GetTimeAttackShopInfoList().front();
    TotalEventsData::Instance()->CreateEventInstance();
    auto& stall = dynamic_cast<kzIngameEvent_Shop&>(*TotalEventsData::Instance()->GetEvent("festival_shop"));
    kzEventShopInfo sweets = stall.shopList().front();
    research.maxLv = straw.limit = sweets.limit = 1;
    for (int item :
         {ItemsData::ITEM_ID_PET_EXP_POTION, ItemsData::ITEM_ID_DIAMOND, ItemsData::ITEM_ID_GOLD,
          ItemsData::ITEM_ID_ARCANE_STONE, ItemsData::ITEM_ID_RESEARCH_COIN, straw.cost.id, sweets.cost.id})
        Have(item, 1e6);
    // Each of these can be had once.
    EXPECT_TRUE(PetCare::Promote(pet));
    EXPECT_TRUE(laboratory.Research(research));
    EXPECT_FALSE(stages.PurchaseTimeAttackShop(straw).empty());
    EXPECT_FALSE(EventCare::Buy(stall, sweets).empty());
    player.TakeMarks();
    EXPECT_FALSE(PetCare::Promote(pet)) << "its copy is spent";
    EXPECT_FALSE(laboratory.Research(research));
    EXPECT_TRUE(stages.PurchaseTimeAttackShop(straw).empty());
    EXPECT_TRUE(EventCare::Buy(stall, sweets).empty());
    EXPECT_FALSE(later->Train(1, true)) << "the witch is not that far";
    EXPECT_FALSE(PetCare::Train(shown, 1));
    PetCare::ChoosePotentials(shown, EPetPotentialPreset::SECOND);
    PetCare::LockPotential(shown, 0, true);
    Player::SetClock("2027-06-01 00:00:00");
    EXPECT_TRUE(PetCare::PickupSummon(1).empty());
    EXPECT_TRUE(player.TakeMarks().empty()) << "it would be loaded as owned";
}

TEST(Buying, DrawsAlwaysYieldSomething) {
    Player player;
    for (double draw : {0.0, 1.0}) {
        engine::Random::Script({draw});
        EXPECT_TRUE(EquipmentsData::Instance()->NewGacha(EEquipmentType::Staff)) << draw;
        for (int box : {630001, 640001, 640002, 650001}) {
            engine::Random::Script({draw, draw, draw});
            auto goods = Items().AcquireBoxItem(*Items().FindItemInfo(box), 1, true);
            ASSERT_FALSE(goods.empty()) << box;
            EXPECT_GT(goods.front().count, 0) << box;
        }
        engine::Random::Script({draw, draw});
        EXPECT_NE(LabsData::Instance()->LabAlchemyInfoList.front().Gacha().id, 0);
    }
}

TEST(Boxes, FromWhichThePlayerChoosesStayClosed) {
    Player player;
    constexpr int Choice = ItemsData::ITEM_ID_SELECT_PET_R;
    Have(Choice, 2);
    EXPECT_TRUE(Items().OpenBoxes(*Items().FindItemInfo(Choice), 1).empty());
    EXPECT_EQ(Items().GetItemCount(Choice), 2);
    auto handedOn = Items().AcquireBoxItem({Reward(Choice, 3), Reward(ItemsData::ITEM_ID_DICE, 1)}, true);
    ASSERT_EQ(handedOn.size(), 2u);
    EXPECT_EQ(handedOn.back().count, 3);
}

TEST(StorePurchase, BringsItsOwnGoodsOnce) {
    Player player;
    auto posts = [] {
        std::vector<std::string> keys;
        for (const auto& post : PostData::Instance()->GetListPostBox()) keys.push_back(post->RewardKey);
        return keys;
    };
    const auto& told = engine::Get<LocalAttribution>().Events;
    const ItemShopProductInfo& small = *Items().GetItemShopProduct(810001);
    const ItemShopProductInfo& large = *Items().GetItemShopProduct(810004);

    // While the player waits for the large one, the store reports a small one that was paid earlier.
    Outer().StartStorePurchase = [](const ItemShopProductInfo&) {};
    Items().Purchase(large, {}, false, 0);
    Items().purchaseresult(small, "T1", {});
    EXPECT_EQ(posts(), std::vector<std::string>{"810001"});
    EXPECT_FALSE(MayTouch());
    Items().PurchaseFailed(EPurchaseEnd::Cancelled);
    EXPECT_TRUE(MayTouch());
    // The store keeps reporting until the goods are saved, after a restart too.
    player.Restart();
    Items().purchaseresult(*Items().GetItemShopProduct(810001), "T1", {});
    EXPECT_EQ(posts(), std::vector<std::string>{"810001"});
    Items().purchaseresult(*Items().GetItemShopProduct(810001), "T2", {});
    EXPECT_EQ(posts().size(), 2u);
    EXPECT_EQ(Items().CountPurchaseCnt(ETermType::None, 810001), 2);
    EXPECT_EQ(told.size(), 1u) << "the first purchase";

    // A promotion is redeemed in the store; one that was begun here lets the player go on, too.
    ItemShopProductInfo promotion = *Items().GetItemShopProduct(810004);
    promotion.productType = EProductType::GooglePlayPoint;
    Outer().StartStorePurchase = [](const ItemShopProductInfo&) {};
    Items().Purchase(promotion, {}, false, 0);
    Items().purchaseresult(promotion, "T3", {});
    EXPECT_EQ(posts().size(), 3u);
    EXPECT_TRUE(MayTouch());
}

TEST(Midnight, StartsEverythingAnewOnce) {
    Player player;
    Have(ItemsData::ITEM_ID_DIAMOND, 1000);
    Items().Purchase(*Items().GetItemShopProduct(810008), {}, false, 0);
    LabsData::Instance()->CheckDecompositionShopReset();
    StagesData::Instance()->CheckContentsTicketReset();
    UserData::Instance()->CheckFreeSummon();
    double tickets = Items().GetItemCount(ItemsData::ITEM_ID_GOLD_DG_TICKET);
    Expedition& expedition = *ExpeditionData::Instance()->ExpeditionInstance;
    expedition.FreeChange();
    StagesData::Instance()->GoldDungeonInstance->ShowAd();
    Items().ItemLimitDic.Add(1, std::make_shared<ItemLimit>(1, 5));

    auto dayChanges = [&] {
        int resets = Items().CheckItemLimitReset();
        resets += Items().CheckPurchaseRecordReset();
        resets += LabsData::Instance()->CheckDecompositionShopReset();
        resets += StagesData::Instance()->CheckContentsTicketReset();
        resets += expedition.CheckReset();
        resets += UserData::Instance()->CheckFreeSummon();
        return resets;
    };
    EXPECT_EQ(dayChanges(), 0);
    Player::SetClock("2026-12-23 00:00:00");
    EXPECT_EQ(dayChanges(), 6);
    dayChanges();
    EXPECT_EQ(Items().GetItemCount(ItemsData::ITEM_ID_GOLD_DG_TICKET), tickets + 2);
    EXPECT_EQ(StagesData::Instance()->GoldDungeonInstance->adCount, 0);
    EXPECT_EQ(Items().CountPurchaseCnt(ETermType::Daily, 810008), 0);
    EXPECT_EQ(expedition.FreeChangeCnt, Expedition::FreeChanges);

    // One day with a clock that is ahead shuts nothing until that date.
    Player::SetClock("2028-01-01 12:00:00");
    dayChanges();
    Items().Purchase(*Items().GetItemShopProduct(810008), {}, false, 0);
    expedition.FreeChange();
    Player::SetClock("2026-12-23 12:00:00");
    EXPECT_EQ(dayChanges(), 6);
    EXPECT_EQ(expedition.FreeChangeCnt, Expedition::FreeChanges);
}

TEST(Records, ItemsAndProgressComeBackAsTheyWere) {
    Player player;
    Have(ItemsData::ITEM_ID_GOLD, 123456789012345.0);
    Have(ItemsData::ITEM_ID_DIAMOND, 5000);
    Items().Purchase(*Items().GetItemShopProduct(810009), {}, true, 2);
    LabsData::Instance()->EndLabResearch(*LabsData::Instance()->FindResearchInfoById(1));
    LabsData::Instance()->LabDecompositionShopData->CheckReset();
    StagesData& stages = *StagesData::Instance();
    stages.SetCurrStage(17);
    stages.attrDungeonSaveData->AttrDungeonStepDic[EAttr::Fire] = 4;
    stages.attrDungeonSaveData->SaveData();
    stages.GoldDungeonInstance->ClearGoldDungeon(0, 61);
    stages.GoldDungeonInstance->SavePreset(EDeckType::PRESET_7, {});
    EquipmentsData::Instance()->AddEquipment(731005, 3, Reason, false);
    ExpeditionData::Instance()->ExpeditionInstance->ExpeditionItemList.front().Start();
    stages.towerSaveData->TowerBuffStackUp();
    stages.ExpDungeonSaveInst->Clear(*stages.GetExpDungeonInfo(3));
    stages.SetTimeAttackSeason(4);
    stages.BuyTimeAttackShopItem("straw_dice");
    CollectionData::Instance()->CollectionLevelUp(2);
    Items().TestAddShopLimitProductAll();
    Items().ItemLimitDic.Add(600010, std::make_shared<ItemLimit>(600010, 2.5));
    Items().SaveData(Items().ItemLimitDic.At(600010));

    auto everything = [] {
        std::vector<std::string> records;
        auto add = [&records](const BaseServerData& record) {
            records.push_back(engine::EnumName(record.DataType()) + engine::WriteJson(record.ToDictionary()));
        };
        for (const auto& [id, item] : Items().OwnedItemDic) add(*item);
        for (const auto& [id, record] : Items().PurchaseRecordDic) add(*record);
        for (const auto& [id, limit] : Items().ItemLimitDic) add(*limit);
        for (const auto& [id, product] : Items().shopLimitProductDic) add(*product);
        for (const auto& [id, collection] : CollectionData::Instance()->collectionSaveDataDic)
            add(*collection);
        for (const auto& [type, owned] : EquipmentsData::Instance()->EquipmentObjectDic)
            for (const auto& [id, equipment] : owned) add(*equipment);
        for (const auto& [id, research] : LabsData::Instance()->LabResearchDic) add(*research);
        const StagesData& saved = *StagesData::Instance();
        add(*LabsData::Instance()->LabDecompositionShopData);
        add(*saved.mStage);
        add(*saved.towerSaveData);
        add(*saved.ExpDungeonSaveInst);
        add(*saved.timeAttackSaveData);
        add(*saved.attrDungeonSaveData);
        add(*saved.GoldDungeonInstance);
        add(*ExpeditionData::Instance()->ExpeditionInstance);
        std::ranges::sort(records);
        return records;
    };
    auto saved = everything();
    player.Restart();
    EXPECT_EQ(everything(), saved);
    player.Restart();
    EXPECT_EQ(everything(), saved) << "a second load changes nothing";
}
