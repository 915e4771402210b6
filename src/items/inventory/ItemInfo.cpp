#include "items/inventory/ItemInfo.h"

#include "data/framework/CsvReader.h"
#include "engine/data/Format.h"
#include "engine/data/Numbers.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"

namespace Kazven::Data {

namespace {

constexpr int MostEntries = 11;  // of a box: columns 0 to 10

std::optional<ItemExpandLimit_Research> ReadExpansion(const Row& row) {
    std::string text = row.Text("expand_limit_count_research");
    if (text.empty()) return std::nullopt;
    auto parts = engine::Split(text, ';');
    if (parts.size() < 2) row.Fail("expand_limit_count_research", "needs a research and a count");
    return ItemExpandLimit_Research{KZUtils::GetIntFromString(parts[0]), KZUtils::GetIntFromString(parts[1])};
}

}  // namespace

ItemInfo::ItemInfo(const Row& row)
    : id(row.NeedInt("id")),
      locName(row.Text("loc_name")),
      desc(row.Text("loc_desc")),
      get_desc(row.Text("loc_get")),
      itemType(row.Has("type") ? row.NeedEnum<EItemType>("type") : EItemType()),
      itemRank(row.Enum<EItemRank>("item_rank")),
      expandLimitResearch(ReadExpansion(row)),
      expandCrystalCnt(row.Int("expand_limit_count_crystal")),
      limit_count(row.Double("limit_count")),
      bDailylimit(row.Int("daily_limit") == 1) {}

std::string ItemInfo::Name() const { return KZLocalization::Get(locName); }
std::string ItemInfo::Desc() const { return KZLocalization::Get(desc); }

ItemBundleInfo::ItemBundleInfo(const Row& row) : ItemInfo(row), strIcon(row.Text("icon")) {
    itemType = EItemType::Bundle;
    for (int n = 0; n < MostEntries; ++n) {
        auto column = [n](const char* name) { return std::string(name) + engine::Format("_{0:D2}", n); };
        if (!row.Has(column("item"))) break;
        int itemId = row.Int(column("item"));
        if (itemId == 0) continue;
        row.Need({column("min"), column("max"), column("weight")});
        Bundle entry{itemId, row.Int(column("min")), row.Int(column("max")), row.Float(column("weight"))};
        bundleList.push_back(entry);
        weightArray.push_back(entry.weight);
        weightSum += entry.weight;
    }
}

ItemRankBoxInfo::ItemRankBoxInfo(const Row& row) : ItemInfo(row), strIcon(row.Text("icon")) {
    itemType = EItemType::RankBox;
    boxType = row.NeedEnum<ERankBoxRewardType>("item_type");
    if (row.Has("attr")) attr = row.Attr("attr");
    bool yieldsPets = boxType == ERankBoxRewardType::Pet || boxType == ERankBoxRewardType::SelectPet;
    for (int n = 0; n < MostEntries; ++n) {
        std::string number = std::to_string(n), rank = "rank_" + number;
        float weight = row.Float("weight_" + number);
        if (weight == 0) break;
        weightArray.push_back(weight);
        if (!row.Has(rank)) continue;
        if (yieldsPets)
            charRankList.push_back(row.Enum<ERank>(rank));
        else
            itemRankList.push_back(row.Enum<EItemRank>(rank));
    }
}

ItemTimeGoldInfo::ItemTimeGoldInfo(const Row& row)
    : ItemInfo(row), time(row.Int("time")), strIcon(row.Text("icon")) {
    itemType = EItemType::TimeGold;
}

}  // namespace Kazven::Data
