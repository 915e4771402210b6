#pragma once

#include <cstdint>
#include <string>

#include "data/profile/Ticket.h"
#include "stats/summons/SummonLevel.h"

namespace Kazven::Data {

// The account's tickets.
struct TicketWallet {
    Ticket MasterTicket;  // one a day

    TicketWallet();
    void CalculateTickets() { MasterTicket.Calculate(); }

    engine::ValueMap ToDictionary() const;
    void Parse(const engine::ValueMap& dicData);
};

// What the account has reached over its whole life.
struct Statistics {
    int64_t CreateDate = 0;  // ticks
    int HighestStage = 0;    // the highest main stage that was cleared
    SummonLevel SummonLv_Equip_Staff{EUserSummonLevelType::Equip_Summon_Staff};
    SummonLevel SummonLv_Equip_Book{EUserSummonLevelType::Equip_Summon_Book};
    SummonLevel SummonLv_Gem{EUserSummonLevelType::Gem_Summon};
    SummonLevel SummonLv_Rune{EUserSummonLevelType::Rune_Summon};
    int64_t TotalPlayTime = 0;  // ticks

    const SummonLevel* FindSummonLevel(EUserSummonLevelType type) const;
    void AddPlayTime(int64_t playTimeticks);

    engine::ValueMap ToDictionary() const;
    void Parse(const engine::ValueMap& dicData);
};

// The account record: who the player is. It is saved as one object. Times are ticks of the game's clock.
struct User {
    std::string Uid;      // of the cloud's sign-in
    std::string UserUid;  // the game's own; names the player's records
    int DB_INDEX = -1;
    std::string Name;
    int ChangeNickNameCount = 0;  // 0: never chose a name
    TicketWallet UserTicketWallet;
    int PortraitID = 0, PortraitFrameID = 0, PortraitTitleID = 0;
    int64_t LastLoginDay = 0;    // midnight of the last day that was counted
    int64_t LastActiveTime = 0;  // from here on time away is rewarded
    int64_t LastCloudSaveTime = 0;
    bool AlreadyInstalled = false;
    bool FirstSummon = false;   // the first pet was summoned
    bool IsShowReview = false;  // the store's review was asked for
    int FirstPurchase = 0;      // 1 after the first purchase for money
    Statistics UserStat;
    bool IsReturnUser = false;  // written, never read back
    int64_t ReturnTime = 0;     // midnight of the day on which a lost player came back; 0 for others

    engine::ValueMap ToDictionary() const;
    // Throws when a field is missing that every account has.
    void Parse(const engine::ValueMap& dicData);
};

// The device that holds the account.
struct DeviceInfo {
    std::string DeviceID;
    std::string IP;

    // As it is kept for the rule that one device plays at a time.
    engine::ValueMap ToDictionary() const { return {{"DeviceID", DeviceID}, {"IP", IP}}; }
    // The same with the player, the machine and the build, for who looks into a player's trouble.
    engine::ValueMap ToDetails() const;
};

// Money in one value.
struct Wallet {
    double Gold = 0;
    double Diamond = 0;

    double Get(int itemId) const;
    void Set(int itemId, double count);  // of gold and diamonds

    engine::ValueMap ToDictionary() const;
    void Parse(const engine::ValueMap& dicData);
};

}  // namespace Kazven::Data
