#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "data/framework/KazvenData.h"
#include "engine/math/Color.h"
#include "foundation/enums/EBehaviour.h"
#include "foundation/enums/EPortraitType.h"
#include "foundation/enums/ERank.h"

namespace Kazven::Data {

class Row;

// A row of PortraitTable.
struct PortraitInfo {
    int id = 0;
    EPortraitType type = EPortraitType::Icon;
    ERank rank = ERank::R;
    std::string name, loc_condition, img_name;
    EBehaviour questType = EBehaviour::none;  // none: free
    int questKeyId = 0, questValue = 0;
    int buffId = 0, buffLv = 0;  // for the account, while it is claimed
    bool isHide = false;

    explicit PortraitInfo(const Row& row);
    std::string Name() const;
    std::string condition() const;
};

// An icon, a frame or a title: locked, claimable or claimed. Which one the player wears is part of the
// profile.
class Portrait : public BaseServerData {
public:
    int Id = 0;
    bool IsReward = false;            // claimed
    int value = 0;                    // progress
    bool IsActiveGlobalBuff = false;  // its bonus is counted
    std::shared_ptr<const PortraitInfo> tableInfo;

    Portrait() = default;  // to be loaded
    explicit Portrait(std::shared_ptr<const PortraitInfo> info);

    std::string UID() const override { return std::to_string(Id); }
    EDataType DataType() const override;
    int buffId() const { return tableInfo->buffId; }
    int buffLv() const { return tableInfo->buffLv; }

    bool IsAvailableReward() const;  // can be claimed
    bool IsEquiped() const;
    bool IsAvailableEquip() const { return IsReward && !IsEquiped(); }

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    // Throws when what it says about the claim is neither true nor false.
    void Parse_Child(const ValueMap& dicData) override;
};

// The decorations of the profile: each is free, or unlocked by something the player does and then claimed.
class PortraitsData : public KazvenData<PortraitsData> {
public:
    // Worn by a profile that names none.
    static constexpr int CONST_DEFAULT_PORTRAIT_ID = 200001, CONST_DEFAULT_PORTRAIT_FRAME_ID = 210001,
                         CONST_DEFAULT_PORTRAIT_TITLE_ID = 220001;

    using Rows = engine::OrderedMap<int, std::shared_ptr<const PortraitInfo>>;
    using Records = engine::OrderedMap<int, std::shared_ptr<Portrait>>;

    std::string_view SaveKey() const override { return "Portrait"; }
    std::vector<EDataType> dataType_Normal() const override {
        return {EDataType::PortraitIcon, EDataType::PortraitFrame, EDataType::PortraitTitle};
    }
    engine::Task<> InitializeAsync() override;
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;

    const PortraitInfo* GetPortraitInfo(EPortraitType type, int id) const;
    const PortraitInfo* GetPortraitFrameInfo(int id) const {
        return GetPortraitInfo(EPortraitType::Frame, id);
    }
    std::string GetPortraitImageName(int id) const;
    std::string GetPortraitFrameImageName(int id) const;
    std::string GetPortraitTitleName(int id) const;
    engine::Color GetPortraitTitleTextColor(int id) const;
    engine::Color GetPortraitTitleBackColor(int id) const;
    std::vector<const PortraitInfo*> GetPortraitInfoList(EPortraitType type) const;
    std::vector<std::shared_ptr<Portrait>> GetPortraitList(EPortraitType type, ERank rank) const;
    // Claimed ones with a bonus for the account.
    std::vector<std::shared_ptr<Portrait>> GetPortraitGetRewardListAll() const;

    void RewardAll(EPortraitType type);  // claims what can be claimed
    void Append(EBehaviour key, int value, int id);
    // Asks for the present state of everything that can be asked for; some may be lost again.
    void SyncQuest();

private:
    static constexpr size_t Kinds = 3;

    std::array<Rows, Kinds> rows_;
    std::array<Records, Kinds> records_;
};

}  // namespace Kazven::Data
