#include "data/profile/User.h"

#include <algorithm>

#include "data/framework/SavedFields.h"
#include "data/profile/UserData.h"
#include "engine/device/Device.h"
#include "foundation/enums/ECurrency.h"

namespace Kazven::Data {

TicketWallet::TicketWallet() {
    MasterTicket.Count = MasterTicket.Max = 1;
    MasterTicket.ChargeDuration = engine::TimeSpan::Of(1, 0, 0, 0);
}

engine::ValueMap TicketWallet::ToDictionary() const {
    return {{"MasterTicket", MasterTicket.ToDictionary()}};
}

void TicketWallet::Parse(const engine::ValueMap& dicData) {
    if (const engine::Value* ticket = dicData.Find("MasterTicket")) MasterTicket.Parse(ticket->GetMap());
}

const SummonLevel* Statistics::FindSummonLevel(EUserSummonLevelType type) const {
    for (const SummonLevel* level :
         {&SummonLv_Equip_Staff, &SummonLv_Equip_Book, &SummonLv_Gem, &SummonLv_Rune})
        if (level->Type() == type) return level;
    return nullptr;
}

void Statistics::AddPlayTime(int64_t playTimeticks) {
    TotalPlayTime += playTimeticks;
    UserData::Instance()->SaveData();
}

engine::ValueMap Statistics::ToDictionary() const {
    return {{"CreateDate", CreateDate},
            {"BestStage", std::to_string(HighestStage)},
            {"TotalPlayTime", TotalPlayTime},
            {"SummonLv_Equip_Staff", SummonLv_Equip_Staff.ToDictionary()},
            {"SummonLv_Equip_Book", SummonLv_Equip_Book.ToDictionary()},
            {"SummonLv_Gem", SummonLv_Gem.ToDictionary()},
            {"SummonLv_Rune", SummonLv_Rune.ToDictionary()}};
}

void Statistics::Parse(const engine::ValueMap& dicData) {
    NeedSaved(dicData, "CreateDate", CreateDate);
    ReadSaved(dicData, "BestStage", HighestStage);
    NeedSaved(dicData, "TotalPlayTime", TotalPlayTime);
    auto readLevel = [&](const char* key, SummonLevel& level) {
        level = SummonLevel(level.Type());
        if (const engine::Value* saved = dicData.Find(key)) level.Parse(saved->GetMap());
    };
    readLevel("SummonLv_Equip_Staff", SummonLv_Equip_Staff);
    readLevel("SummonLv_Equip_Book", SummonLv_Equip_Book);
    readLevel("SummonLv_Gem", SummonLv_Gem);
    readLevel("SummonLv_Rune", SummonLv_Rune);
}

engine::ValueMap User::ToDictionary() const {
    return {{"Uid", Uid},
            {"UserUid", UserUid},
            {"DB_INDEX", DB_INDEX},
            {"Name", Name},
            {"ChangeNickNameCount", ChangeNickNameCount},
            {"UserTicketWallet", UserTicketWallet.ToDictionary()},
            {"PortraitID", PortraitID},
            {"PortraitFrameID", PortraitFrameID},
            {"PortraitTitleID", PortraitTitleID},
            {"LastLoginDay", LastLoginDay},
            {"LastActiveTime", LastActiveTime},
            {"LastCloudSaveTime", LastCloudSaveTime},
            {"AlreadyInstalled", AlreadyInstalled},
            {"UserStat", UserStat.ToDictionary()},
            {"ReturnTime", ReturnTime},
            {"IsReturnUser", IsReturnUser ? "1" : "0"},
            {"FirstSummon", FirstSummon},
            {"IsShowReview", IsShowReview},
            {"FirstPurchase", FirstPurchase}};
}

void User::Parse(const engine::ValueMap& dicData) {
    NeedSaved(dicData, "Uid", Uid);
    NeedSaved(dicData, "UserUid", UserUid);
    NeedSaved(dicData, "Name", Name);
    NeedSaved(dicData, "ChangeNickNameCount", ChangeNickNameCount);
    if (const engine::Value* wallet = dicData.Find("UserTicketWallet")) {
        UserTicketWallet = {};
        if (wallet->IsMap()) UserTicketWallet.Parse(wallet->GetMap());
    }
    ReadSaved(dicData, "PortraitID", PortraitID);
    ReadSaved(dicData, "PortraitFrameID", PortraitFrameID);
    ReadSaved(dicData, "PortraitTitleID", PortraitTitleID);
    ReadSaved(dicData, "LastLoginDay", LastLoginDay);
    NeedSaved(dicData, "LastActiveTime", LastActiveTime);
    NeedSaved(dicData, "LastCloudSaveTime", LastCloudSaveTime);
    NeedSaved(dicData, "AlreadyInstalled", AlreadyInstalled);
    if (const engine::Value* statistics = dicData.Find("UserStat")) {
        UserStat = {};
        UserStat.Parse(statistics->GetMap());
    }
    ReadSaved(dicData, "DB_INDEX", DB_INDEX);
    ReadSaved(dicData, "ReturnTime", ReturnTime);
    ReadSaved(dicData, "FirstPurchase", FirstPurchase);
    ReadSaved(dicData, "FirstSummon", FirstSummon);
    // Asking for a review once too often does no harm: an unreadable flag stops nobody.
    if (const engine::Value* shown = dicData.Find("IsShowReview"))
        IsShowReview = SavedBool(*shown).value_or(false);
}

engine::ValueMap DeviceInfo::ToDetails() const {
    const auto& device = engine::Get<engine::Device>();
    engine::ValueMap details;
    if (const UserData* data = UserData::Existing(); data && data->ThisUser) {
        details.Set("UserNickName", data->ThisUser->Name);
        details.Set("UserUid", data->ThisUser->UserUid);
    }
    details.Set("DeviceID", DeviceID);
    details.Set("DeviceModel", device.Model);
    std::string system = device.System;
    std::ranges::replace(system, '/', '_');
    details.Set("DeviceOS", system);
    details.Set("UID", device.BuildGuid);
    details.Set("IP", IP);
    return details;
}

double Wallet::Get(int itemId) const {
    switch (static_cast<ECurrency>(itemId)) {
        case ECurrency::Gold: return Gold;
        case ECurrency::Diamond: return Diamond;
        case ECurrency::Cash: return 999999;
        default: return 0;
    }
}

void Wallet::Set(int itemId, double count) {
    if (itemId == static_cast<int>(ECurrency::Gold)) Gold = count;
    if (itemId == static_cast<int>(ECurrency::Diamond)) Diamond = count;
}

engine::ValueMap Wallet::ToDictionary() const {
    return {{"Gold", engine::Value(Gold).AsText()}, {"Diamond", engine::Value(Diamond).AsText()}};
}

void Wallet::Parse(const engine::ValueMap& dicData) {
    Gold = Diamond = 0;
    ReadSaved(dicData, "Gold", Gold);
    ReadSaved(dicData, "Diamond", Diamond);
}

}  // namespace Kazven::Data
