#pragma once

#include <cstdint>
#include <string>

#include "engine/data/Enum.h"

namespace Kazven::Data {

ENGINE_ENUM(EEventSystemDataType, DEFAULT = 0, REWARD_ITEM, SHOP_ITEM = 3, RELIC_RANKBOX)

// An event that an operator has pushed. When it is due it becomes a post.
struct Push {
    std::string Key;
    EEventSystemDataType Event_Type = EEventSystemDataType::DEFAULT;
    bool Have_Date = false;  // both dates were given; else it has times of day only
    int64_t lStartTicks = 0, lEndTicks = 0;
    std::string Item_TKey;  // id of the item or product
    double Item_count = 0;
    std::string PostBox_Title, PostBox_Desc;  // keys of the post's texts
};

}  // namespace Kazven::Data
