#pragma once

#include <memory>
#include <string>

#include "data/framework/KazvenData.h"
#include "foundation/enums/EUserResetType.h"

namespace Kazven::Data {

class Row;

// A row of UserResetTable: something that may be done so many times in a period.
struct UserResetInfo {
    std::string Key;
    EUserResetType ResetType = EUserResetType::Time;
    int Gap = 0;  // length of the period in hours, days, weeks or months
    int MaxCount = 0;
    bool isWaitUse = false;
    int waitGap = 0;  // minutes between two uses, when there is a wait
    int defaultLv = 0, maxLv = 0;

    explicit UserResetInfo(const Row& row);
};

// How often the player did it in this period.
class UserReset : public BaseServerData {
public:
    std::string Key;
    int64_t NextResetTick = 0;  // end of the period
    int64_t NextUseTick = 0;    // end of the wait; 0: none
    int CurrentCount = 0;

    explicit UserReset(const UserResetInfo& info);

    std::string UID() const override { return Key; }
    EDataType DataType() const override { return EDataType::UserReset; }
    EUserResetType ResetType() const { return tableInfo->ResetType; }
    int MaxCount() const { return tableInfo->MaxCount; }

    bool AvailableUse() const;
    bool IsUseAll() const { return CurrentCount >= MaxCount(); }
    void Use();  // does nothing when it may not be used
    // Starts a new period when this one is over; true when it did.
    bool CheckReset();

    int Lv() const;
    void Levelup();

    std::string CountMaxStr() const;  // uses left of all
    // Time left of the period and of the wait, in words.
    std::string RemainStr() const;
    std::string RemainStrShort() const;
    std::string RemainUseStr() const;
    std::string RemainUseStrShort() const;

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;

private:
    int64_t EndOfPeriod() const;  // that began now

    int CurrentLv = 0;
    const UserResetInfo* tableInfo;
};

// Counters of limited uses, one for each row. A key without a counter allows nothing.
class UserResetData : public KazvenData<UserResetData> {
public:
    static constexpr std::string_view STAFF_AD_SUMMON = "STAFF_AD_SUMMON";
    static constexpr std::string_view BOOK_AD_SUMMON = "BOOK_AD_SUMMON";

    engine::OrderedMap<std::string, std::unique_ptr<const UserResetInfo>> UserResetInfoDic;
    engine::OrderedMap<std::string, std::shared_ptr<UserReset>> UserResetInstanceDic;

    std::vector<EDataType> dataType_Normal() const override { return {EDataType::UserReset}; }
    engine::Task<> InitializeAsync() override;
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;

    // Starts new periods of that kind where one is over; true when any did.
    bool CheckUserReset(EUserResetType type);

    UserReset* GetUserResetInstance(std::string_view key) const;
    bool IsAvailableUse(std::string_view key) const;
    void UseUserReset(std::string_view key);
    int GetRemainCount(std::string_view key) const;
    int GetMaxCount(std::string_view key) const;
    std::string CountMaxStr(std::string_view key) const;
    std::string GetRemainTimeStr(std::string_view key) const;
};

}  // namespace Kazven::Data
