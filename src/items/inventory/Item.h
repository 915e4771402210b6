#pragma once

#include <functional>

#include "data/framework/BaseServerData.h"
#include "engine/routines/Event.h"
#include "foundation/enums/EItemType.h"
#include "foundation/enums/eItemLogResult.h"

namespace Kazven::Data {

struct ItemInfo;

// What the player holds of one item. Pets, the witch and equipment are items, too, with more to them.
class Item : public BaseServerData {
public:
    using ITEM_REFRESH_CB = std::function<void(Item&)>;
    engine::Event<Item&> Refresh_CB;  // after every change of the count or the cap

    int Id = 0;
    double Cnt = 0;
    EItemType IType = EItemType::None;
    int ExpandLv = 0;           // of the cap
    double limitCnt = 0;        // the table's cap
    double expandLimitCnt = 0;  // what research and expansion add to it
    bool bLimitCnt = false;     // there is a cap
    bool bDailyLimit = false;   // it counts gains of a day instead of what is held

    Item() = default;
    explicit Item(int id) : Id(id), Cnt(1) {}
    // Makes the record of a gained item; the item manager marks it for saving.
    Item(int id, double count, double limit_count, bool bDaily, EItemType type);

    std::string UID() const override { return std::to_string(Id); }
    EDataType DataType() const override { return EDataType::Item; }

    double LIMIT_COUNT() const { return limitCnt + expandLimitCnt; }
    void SetLimit(double limit_count, bool bDaily);
    void CalcExpandLimitCount();

    void Append(double count, eItemLogResult log, bool useLog, bool stageReward);
    // False, and nothing changes, when fewer are held or the count is not a number from 0 up.
    bool Use(double count, eItemLogResult log, bool useLog);

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;

private:
    void Changed();
};

// What was gained today of an item with a daily cap.
class ItemLimit : public BaseServerData {
public:
    int Id = 0;
    double Cnt = 0;
    int64_t todayTick = 0;

    ItemLimit() = default;
    ItemLimit(int itemId, double cnt);

    std::string UID() const override { return std::to_string(Id); }
    EDataType DataType() const override { return EDataType::ItemLimit; }
    // Starts again on another day; true when it did.
    bool CheckReset();

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

}  // namespace Kazven::Data
