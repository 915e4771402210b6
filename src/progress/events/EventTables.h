#pragma once

#include <string>
#include <vector>

#include "data/framework/Reward.h"
#include "engine/data/DateTime.h"
#include "foundation/enums/EBehaviour.h"
#include "foundation/enums/ETermType.h"
#include "foundation/enums/ETotalEventType.h"

namespace Kazven::Data {

class Row;

// An event of the hub: a row of TotalEventTable.
struct kzIngameEventInfo {
    std::string key;
    ETotalEventType type = ETotalEventType::None;
    ETermType reset_type = ETermType::None;  // Complete: a login calendar starts over after its last day
    std::string tableId;                     // names its rows in the tables below; a pass goes by its key
    std::string prefab;                      // address of its page
    std::string banner, tabIcon, nameKey;
    std::vector<int> currencyIds;  // on the top bar while its page is open
    int sortPriority = 0;
    bool is_limit = false;                // runs from `startTime` until just before `endTime`
    engine::DateTime startTime, endTime;  // else all of time
    bool is_custom = false;  // runs `customDay` days for each player, from the day it reaches them
    int customDay = 0;
    std::string descKey_1, descKey_2, descKey_3;

    explicit kzIngameEventInfo(const Row& row);
    bool IsValid() const;  // by the calendar
    std::string name() const;
    std::string desc_1() const;
    std::string desc_2() const;
    std::string desc_3() const;
};

// What a login event pays on one of its days.
struct kzEventLoginInfo {
    std::string id;
    int day = 0;
    Reward reward;

    explicit kzEventLoginInfo(const Row& row);
};

struct kzEventSevenDayQuestRewardInfo {
    int index = 0;
    int cnt = 0;  // quests of the event that must be claimed
    Reward reward;
};
// What a seven-day event pays for the number of its quests that are done.
struct kzEventSevenDayQuestInfo {
    std::string id, eventId;
    std::vector<kzEventSevenDayQuestRewardInfo> clearRewards;
    int maxQuestCnt = 0;  // of the last one

    explicit kzEventSevenDayQuestInfo(const Row& row);
};

struct kzEventPassStepInfo {
    int index = 0;
    int productId = 0;  // opens the paid track of the step
};
// What a pass counts, and its steps. It has the key of its event.
struct kzEventPassGroupInfo {
    std::string id;
    EBehaviour questType = EBehaviour::none;
    int questKeyId = 0;
    std::string questDescKey;
    std::vector<kzEventPassStepInfo> stepInfo;

    explicit kzEventPassGroupInfo(const Row& row);
};
struct kzEventPassRewardInfo {
    int id = 0;
    int index = 0;  // inside its step
    std::string groupId;
    int groupIndex = 0;  // its step
    int questValue = 0;  // progress that it asks for
    Reward rewardNormal, rewardSpecial;

    explicit kzEventPassRewardInfo(const Row& row);
};

struct kzEventQuestInfo {
    std::string id;
    EBehaviour questType = EBehaviour::none;
    int questKeyId = 0;
    std::string desc_key;

    explicit kzEventQuestInfo(const Row& row);
    std::string GetDesc(int value) const;
};
struct kzEventQuestRewardInfo {
    std::string id;
    int step = 0;
    int goal = 0;
    Reward reward;

    explicit kzEventQuestRewardInfo(const Row& row);
};

// The slots of a wheel, all of equal chance, and the price of a spin.
struct kzEventRouletteRewardInfo {
    std::string id;
    int costId = 0, cost = 0;
    std::vector<Reward> rewardList;

    explicit kzEventRouletteRewardInfo(const Row& row);
};

// Something that an event's shop sells.
struct kzEventShopInfo {
    std::string id;
    int index = 0;
    std::string name_key;
    Reward cost, reward;
    bool isLimit = false;
    int limit = 0;  // in each term
    ETermType resetTerm = ETermType::None;

    explicit kzEventShopInfo(const Row& row);
    std::string name() const;
    std::string dicKey() const;  // under which purchases are counted
};

}  // namespace Kazven::Data
