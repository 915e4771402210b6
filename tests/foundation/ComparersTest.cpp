#include <gmock/gmock.h>

#include "foundation/KZComparer.h"
#include "items/inventory/ItemsData.h"
#include "support/Player.h"

using namespace Kazven;
using Data::Item;

TEST(KZComparer, BetterItemsOfAKindStandFirst) {
    Player player;
    struct Thing {
        int id;
        EItemType type;
        EItemRank rank;
    };
    std::vector<std::shared_ptr<Item>> bag;
    for (const Thing& thing :
         {Thing{4, EItemType::Material, EItemRank::EX}, Thing{3, EItemType::Ticket, EItemRank::C},
          Thing{2, EItemType::Ticket, EItemRank::EX}, Thing{1, EItemType::Ticket, EItemRank::C}}) {
        Data::ItemsData& items = *Data::ItemsData::Instance();
        auto row = std::make_shared<Data::ItemInfo>(*items.FindItemInfo(Data::ItemsData::ITEM_ID_GOLD));
        row->itemRank = thing.rank;
        items.ItemInfoDic.Add(thing.id, row);
        bag.push_back(std::make_shared<Item>(thing.id));
        bag.back()->IType = thing.type;
    }
    bag.push_back(nullptr);
    std::ranges::sort(bag, KZComparer::By<KZComparer::CompareItem>());
    std::vector<int> ids;
    for (const auto& item : bag) ids.push_back(item ? item->Id : 0);
    EXPECT_THAT(ids, testing::ElementsAre(0, 2, 1, 3, 4));
}
