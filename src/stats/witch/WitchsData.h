#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/framework/KazvenData.h"
#include "data/framework/Owned.h"
#include "engine/objects/Object.h"
#include "foundation/Const.h"
#include "stats/witch/Witch.h"

namespace Kazven::Data {

// The witches, their tables and their skins. One witch is in play.
class WitchsData : public KazvenData<WitchsData> {
public:
    static constexpr int DEFAULT_SKIN_COSTUME_ID = 960001, DEFAULT_SKIN_STAFF_ID = 961001,
                         DEFAULT_SKIN_BOOK_ID = 962001;

    engine::OrderedMap<int, std::shared_ptr<const WitchInfo>> WitchInfoDic;
    std::vector<WitchStatInfo> WitchStatInfoList;
    std::vector<WitchStepInfo> WitchStepInfoList;  // by step
    engine::OrderedMap<int, std::shared_ptr<WitchSkin>> WitchSkinInfoDic;
    engine::OrderedMap<int, std::shared_ptr<Witch>> WitchDic;
    engine::OrderedMap<int, std::shared_ptr<WitchSkinSaveData>> WitchSkinSaveDic;  // owned skins

    std::string_view SaveKey() const override { return Const::SAVEKEY_WITCH; }
    std::vector<EDataType> dataType_AfterLoad() const override {
        return {EDataType::Witch, EDataType::WitchSkin};
    }
    engine::Task<> InitializeAsync() override;
    void BeforeDataLoad(EDataType type) override;
    // Throws for a witch without a table row.
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;
    void InitializeWitch();
    void AddLord(const std::shared_ptr<const WitchInfo>& lordInfo);
    void CalculateStatusAll();

    bool ExistLord(int dlid) const { return WitchDic.Contains(dlid); }
    std::shared_ptr<Witch> FindLord(int dlid) const { return WitchDic.Get(dlid); }
    std::shared_ptr<Witch> FindLordByUid(const std::string& dluid) const;
    int CountOverLv(int lv) const;

    // --- the witch in play

    Owned<Witch> CurrentWitch() const;
    const WitchStepInfo* CurrWitchStep() const;         // nothing when she is beyond the last row
    const WitchStepInfo* WitchStepThatApplies() const;  // the last row then
    const WitchStepInfo* WitchStepThatApplies(int reached) const;
    int OpenPetSlots() const;
    void UpdateLordPos(engine::Vec3 pos);
    int GetWitchTotalStatLv() const;
    int GetWitchStatLv(int id) const;
    const WitchStatInfo* FindWitchStatInfo(int id) const;
    bool AvailableLevelup() const;  // some stat can be trained and paid
    bool AvailableStepUp() const;   // without regard to the price

    // --- steps

    const WitchStepInfo* GetWitchStepInfo(int step) const;
    bool IsMaxWitchStep(int step) const { return step >= static_cast<int>(WitchStepInfoList.size()); }
    static std::string GetStepupName(int step);
    int GetStepupInfoBySlot(int slotCnt) const;  // the step that opens so many pet slots

    // --- skins

    const WitchSkin* GetWitchSkinInfo(int id) const;
    std::vector<const WitchSkin*> GetWitchSkinInfoList(EWitchSkinType type) const;
    std::string GetWitchSkinName(int id) const;
    bool CheckVaildSkinID(int id) const { return WitchSkinInfoDic.Contains(id); }
    bool CheckBuyWitchSkin(int id) const { return WitchSkinSaveDic.Contains(id); }
    int GetWitchSkinCount() const { return static_cast<int>(WitchSkinSaveDic.Size()); }
    bool CheckConditionSkin(int id) const;
    void AddWitchSkin(int id, eItemLogResult log, bool useLog);
};

}  // namespace Kazven::Data
