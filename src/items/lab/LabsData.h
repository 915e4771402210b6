#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/framework/KazvenData.h"
#include "data/framework/Reward.h"
#include "foundation/Const.h"

namespace Kazven::Data {

class Row;

// A research. Its level costs as many coins as it will be.
struct Lab_ResearchInfo {
    int id = 0;
    std::string icon_key;
    int buff_id = 0;
    int maxLv = 0;
    std::vector<int> conditionKeyList;           // what it opens at its top level
    engine::OrderedMap<int, int> conditionList;  // what must have reached which level for it
    int group = 0;
    bool isInfinity = false;
    int pos_Y = 0;

    explicit Lab_ResearchInfo(const Row& row);
    Reward cost() const;
    bool CheckCondition(bool showTooltip) const;
    bool CheckStart() const;  // the cost is there
    bool UseCost() const;
    void GetCost() const;
};

struct Lab_ResearchInfoGroup {
    int group = 0;
    std::vector<const Lab_ResearchInfo*> infoList;

    bool IsAvailable() const { return GetAvailableInfo() != nullptr; }
    const Lab_ResearchInfo* GetAvailableInfo() const;
    const Lab_ResearchInfo* GetInfo(int id) const;
};

class LabResearch : public BaseServerData {
public:
    int id = 0, lv = 0;

    std::string UID() const override { return std::to_string(id); }
    EDataType DataType() const override { return EDataType::Lab_Research; }
    void CompleteLabReserch();

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

// Turns obsidian into one thing of a pool.
struct Lab_AlchemyInfo {
    int Id = 0;
    std::vector<Reward> PoolRewardArray;
    std::vector<float> PoolRateArray;

    explicit Lab_AlchemyInfo(const Row& row);
    Reward Gacha() const;
};

// Pets for soul stones; a new offer each day.
class Lab_DecompositionShop : public BaseServerData {
public:
    static constexpr int maxRollCnt = 3;

    int64_t todayTick = 0;
    int rollCnt = 0;
    std::vector<int> petList, buyList;

    std::string UID() const override { return "Lab_DecompositionShop"; }
    EDataType DataType() const override { return EDataType::LabDecompositionShop; }

    bool CheckReset();
    void RollPetList(bool addCnt);
    bool AvailableBuy(int id) const;
    void BuyPet(int id);
    int GetRerollCost() const { return 10 + 5 * rollCnt; }  // soul stones

    // What the player does there: pays and gets it, or is told why not.
    bool Reroll();
    bool Purchase(int id);

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

// Copies of a pet that are to go home for soul stones.
struct LabDecompositionItem {
    int Id = 0;
    int Cnt = 0;      // copies to choose from
    int SellCnt = 0;  // chosen
};

// What copies bring when they go home.
struct DecompositionYield {
    int SoulStones = 0, Copies = 0;
    bool IsDear = false;  // a legend is among them, or what promotions of a team wait for
};

// The laboratory: research, alchemy and the decomposition shop.
class LabsData : public KazvenData<LabsData> {
public:
    engine::OrderedMap<int, std::shared_ptr<Lab_ResearchInfo>> LabResearchInfoDic;
    std::vector<Lab_AlchemyInfo> LabAlchemyInfoList;
    engine::OrderedMap<int, std::shared_ptr<LabResearch>> LabResearchDic;
    std::shared_ptr<Lab_DecompositionShop> LabDecompositionShopData =
        std::make_shared<Lab_DecompositionShop>();

    std::string_view SaveKey() const override { return Const::SAVEKEY_LAB; }
    std::vector<EDataType> dataType_AfterLoad() const override {
        return {EDataType::Lab_Research, EDataType::LabDecompositionShop};
    }
    engine::Task<> InitializeAsync() override;
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;
    void Initialize();  // once the player's state is loaded

    // Finds the researches that can be started now; the red dot asks only these.
    void GetCachedVaildResearchInfo();
    std::vector<const Lab_ResearchInfo*> GetVaildResearchInfos();
    int GetResearchLv(int id) const;
    int GetTotalResearchLv() const;
    const Lab_ResearchInfo* FindResearchInfoById(int id) const;
    const std::vector<Lab_ResearchInfoGroup>& GetResearchInfosGroup();
    bool AvailableLabResearch() const;
    bool AvailableLabAlchemy() const;
    bool AvailableLab() const;
    // Raises a research by one level for its coins, or tells why not.
    bool Research(const Lab_ResearchInfo& info);
    // Pays the obsidian for so many runs and grants what they yield, one entry an item. Nothing when there is
    // too little.
    std::vector<Reward> DoAlchemy(int runs);
    // Only copies that are still there count; locked pets stay.
    static DecompositionYield CountDecomposition(const std::vector<LabDecompositionItem>& chosen);
    // Sends them home and grants the soul stones. False when there is nobody to go.
    bool Decompose(const std::vector<LabDecompositionItem>& chosen);
    bool CheckDecompositionShopReset() { return LabDecompositionShopData->CheckReset(); }

    // Raises a research by one level with all that follows. Checking and paying are the caller's business.
    void EndLabResearch(const Lab_ResearchInfo& info);
    void AddResearchLv(const Lab_ResearchInfo& info);

private:
    std::vector<Lab_ResearchInfoGroup> LabResearchInfoGroupList;
    std::vector<const Lab_ResearchInfo*> mCachedVaildResearchInfo;
};

}  // namespace Kazven::Data
