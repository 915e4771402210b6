#pragma once

#include <algorithm>
#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "foundation/enums/EAttr.h"
#include "foundation/enums/EItemRank.h"
#include "foundation/enums/EItemType.h"
#include "foundation/enums/ERank.h"
#include "foundation/enums/ERankBoxRewardType.h"

namespace Kazven::Data {

class Row;

// The whole part of a count as a 32-bit number, held at the type's limits.
constexpr int ToCount(double count) {
    using Limits = std::numeric_limits<int>;
    return count >= Limits::max()  ? Limits::max()
           : count > Limits::min() ? static_cast<int>(count)
                                   : Limits::min();
}

// A research that raises the cap of an item by `cnt` for each of its levels.
struct ItemExpandLimit_Research {
    int research_id = 0, cnt = 0;
};

// What kind of item an id is, and how much of it may be held. Base of the rows of everything that can be
// held.
struct ItemInfo {
    int id = 0;
    std::string locName, desc, get_desc;  // keys: name, description, where it is obtained
    EItemType itemType = EItemType::Common;
    EItemRank itemRank = EItemRank::D;
    std::optional<ItemExpandLimit_Research> expandLimitResearch;
    int expandCrystalCnt = 0;
    double limit_count = 0;  // cap; 0: none
    bool bDailylimit = false;

    explicit ItemInfo(const Row& row);
    virtual ~ItemInfo() = default;
    virtual std::string Name() const;
    virtual std::string Desc() const;
};

struct CommonItemInfo : ItemInfo {
    using ItemInfo::ItemInfo;
};

// A box that yields one of its entries.
struct ItemBundleInfo : ItemInfo {
    struct Bundle {
        int itemId = 0, min = 0, max = 0;
        float weight = 0;
    };
    std::vector<Bundle> bundleList;
    std::vector<float> weightArray;
    float weightSum = 0;
    std::string strIcon;
    explicit ItemBundleInfo(const Row& row);
};

// A box that draws a rank, then something of that rank.
struct ItemRankBoxInfo : ItemInfo {
    ERankBoxRewardType boxType = ERankBoxRewardType::Pet;
    EAttr attr = EAttr::None;
    std::vector<EItemRank> itemRankList;
    std::vector<ERank> charRankList;
    std::vector<float> weightArray;
    std::string strIcon;
    explicit ItemRankBoxInfo(const Row& row);
    // The player chooses what comes out of it; it can't be opened like the others.
    bool IsChoice() const { return boxType == ERankBoxRewardType::SelectPet; }
};

// A box of gold worth a span of time away.
struct ItemTimeGoldInfo : ItemInfo {
    int time = 0;  // minutes
    std::string strIcon;
    explicit ItemTimeGoldInfo(const Row& row);
};

}  // namespace Kazven::Data
