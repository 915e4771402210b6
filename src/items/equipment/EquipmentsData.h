#pragma once

#include <functional>
#include <memory>
#include <span>
#include <unordered_set>
#include <vector>

#include "data/framework/KazvenData.h"
#include "data/framework/Reward.h"
#include "foundation/Const.h"
#include "items/equipment/Equipment.h"

namespace Kazven::Data {

class SummonLevel;
class UserReset;

// What a summon may bring, and how likely.
struct EquipmentOdds {
    const EquipmentInfo* Info;
    double Share;  // of 1
};

// The witch's staffs, books and gems: what there is, what the player owns, summons and merges.
class EquipmentsData : public KazvenData<EquipmentsData> {
public:
    // Owned and worn by everybody.
    static constexpr int mDefaultStaff = 731001;
    static constexpr int mDefaultBook = 732001;

    engine::OrderedMap<int, std::shared_ptr<const EquipmentInfo>> EquipmentInfoDic;
    engine::OrderedMap<int, EquipmentLevelupInfo> EquipmentLevelDic;
    std::unordered_set<int> NewAddedEquipmentList;
    engine::OrderedMap<EEquipmentType, engine::OrderedMap<int, std::shared_ptr<Equipment>>>
        EquipmentObjectDic;
    engine::OrderedMap<EEquipmentType, std::shared_ptr<Equipment>> HighEquipmentDic;  // the best of each kind

    std::string_view SaveKey() const override { return Const::SAVEKEY_EQUIP; }
    std::vector<EDataType> dataType_Normal() const override { return {EDataType::Equipment}; }
    engine::Task<> InitializeAsync() override;
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;

    void AddEquipment(int equipmentId, int count, eItemLogResult log, bool useLog);
    void AddEquipment(const std::shared_ptr<const EquipmentInfo>& info, int count, eItemLogResult log,
                      bool useLog);
    void AddAllEquipment(int /*cnt*/) {}
    void LevelupAllEquipment() {}

    // Offers an equipment as the best of its kind.
    void CheckHighEquipment(const std::shared_ptr<Equipment>& data);
    std::shared_ptr<Equipment> GetHighEquipment(EEquipmentType type) const;

    const EquipmentInfo* GetEquipmentInfoById(int id) const;
    const EquipmentInfo* GetEquipmentInfoByTypeGrade(EEquipmentType type, int grade) const;
    std::vector<const EquipmentInfo*> GetEquipmentInfoListByType(EEquipmentType type) const;
    std::shared_ptr<Equipment> GetEquipmentObjectById(int id) const;
    bool HaveEquipment(int id) const { return GetEquipmentObjectById(id) != nullptr; }
    double GetEquipmenttack(int id) const;
    std::shared_ptr<Equipment> GetMaxGradeEquipment(EEquipmentType type) const;
    std::shared_ptr<Equipment> MakeEquipment(int equipmentId) const;
    double GetEquipmentLevelupCost(int lv, int grade) const;
    const double* FindLevelupCost(int lv, int grade) const;  // nothing when the level has no price

    bool CheckRefine(int value) const;
    bool CheckBestGrade(int value) const;
    bool CheckBestGrade_Staff(int value) const { return CheckBestGrade(EEquipmentType::Staff, value); }
    bool CheckBestGrade_Book(int value) const { return CheckBestGrade(EEquipmentType::Book, value); }
    std::string GetEquipmentRankStr(int value) const;

    // --- growth

    bool AvailableEquipLevelup() const;
    bool AvailableAllLevelup() const { return AvailableEquipLevelup(); }
    bool AvailableAllMerge(EEquipmentType type) const;
    bool AvailableAllMerge() const;
    // Merges everything of a kind once, in table order; tells the merges into each id and the stones they
    // earn.
    engine::OrderedMap<int, int> MergeAll(EEquipmentType type, int& rewardCnt);
    Reward GiveMergeReward(EEquipmentType type, int mergeCount);

    // --- summons and boxes

    // Pays for so many draws with tickets, with diamonds when there are too few, and draws. Nothing when
    // neither suffices.
    std::vector<std::shared_ptr<Equipment>> Summon(EEquipmentType type, int count, bool checkCost);
    // Ten draws for an advert that was watched to its end. Its counter tells how many are left today.
    std::vector<std::shared_ptr<Equipment>> SummonByAdvert(EEquipmentType type);
    static UserReset* AdvertsOf(EEquipmentType type);
    // How often the player has summoned of that kind; nothing for kinds that are not summoned.
    static SummonLevel* SummonLevelOf(EEquipmentType type);
    // What a draw of that summon level may bring, the best first.
    std::vector<EquipmentOdds> GetSummonOdds(EEquipmentType type, int level) const;
    // Grants the reward for a summon level once, when it has been reached; otherwise tells why not.
    bool ClaimSummonLevel(EEquipmentType type, int level);
    // One draw by the player's summon level. Gives what was drawn, at level 1; the copy is granted.
    std::shared_ptr<Equipment> NewGacha(EEquipmentType type);
    int GetRankBoxItemId(EItemRank rank) const;  // anything but gems
    int GetRankBoxItemId(EItemRank rank, EEquipmentType type) const;
    void ArrangeBoxPool();
    // Draws by rank, then by grade.
    std::shared_ptr<Equipment> Gacha(EEquipmentType type);
    std::shared_ptr<Equipment> Gacha_Gold(EEquipmentType type);
    void ArrangeGachaPool();

private:
    bool AnyOwned(const std::function<bool(const Equipment&)>& matches) const;
    bool CheckBestGrade(EEquipmentType type, int value) const;
    std::shared_ptr<Equipment> DrawByRank(EEquipmentType type, std::span<const float> rankWeights,
                                          std::span<const float> gradeWeights);

    using RankPool = engine::OrderedMap<EItemRank, std::vector<const EquipmentInfo*>>;
    RankPool m_totalBoxPool;                                   // everything but gems
    engine::OrderedMap<EEquipmentType, RankPool> m_boxPool;    // in table order
    engine::OrderedMap<EEquipmentType, RankPool> m_gachaPool;  // staffs and books, lowest grade first
    bool mTableInit = false;
};

}  // namespace Kazven::Data
