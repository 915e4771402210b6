#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/framework/BaseServerData.h"
#include "data/framework/Reward.h"
#include "engine/routines/Callback.h"
#include "foundation/enums/EBehaviour.h"
#include "foundation/enums/EQuestType.h"

namespace Kazven::Data {

class Row;

// What a quest of any kind asks for, and what it pays; also a row of QuestTable.
struct QuestInfo {
    int id = 0;
    std::string descKey;
    EQuestType questType = EQuestType::Daily_Quest;
    EBehaviour type = EBehaviour::none;  // what is counted
    int keyId = 0;                       // what it must concern; 0 for what is counted as a whole
    int goal = 1;
    std::vector<Reward> rewardArray;  // one

    explicit QuestInfo(const Row& row);
    std::string Desc(int value) const;  // with `value` as the goal
};

// Something to do that pays. Reports fill it up; at its goal the reward can be claimed. Mark a new quest
// for saving; from then on it marks its changes itself.
class Quest : public BaseServerData {
public:
    int Id = 0;
    int Curr = 0;                         // progress
    engine::Callback<void()> FloatingCB;  // redraws the goal button that follows this quest

    std::string UID() const override { return std::to_string(Id); }
    virtual const QuestInfo& Info() const = 0;

    bool Clear() const { return Curr >= Goal(); }
    bool HaveReward() const { return Clear() && !Lock(); }  // can be claimed now
    virtual bool Lock() const = 0;                          // nothing more to gain

    virtual std::string Desc() const;
    virtual float Progress() const;  // share of the goal; passes 1
    virtual std::string ProgressText() const;
    const std::vector<Reward>& RewardArray() const { return Info().rewardArray; }

    virtual void Append(int cnt);  // counted progress
    virtual void Set(int cnt);     // progress of a state, which can also fall
    // Starts over when the time for that has come; true when it did.
    virtual bool CheckReset() { return false; }

    // One claim, with its popup.
    void ReceiveReward();
    // One of several claims: pays without a popup, everything that can be had, and tells what.
    virtual void AllReveiveReward(std::vector<Reward>* TotalReward);

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;

    virtual int64_t Goal() const { return Info().goal; }
    virtual bool TakesCounts() const;
    // Notes that the present goal has been paid.
    virtual void MarkClaimed() = 0;
    virtual eItemLogResult ClaimReason() const = 0;
    virtual EBehaviour ClaimBehaviour() const { return EBehaviour::none; }  // counts its claims
    virtual void Save();
    // The goal button offers what can be claimed.
    virtual void ShowOnButton(bool hadReward);

    void Grant(const std::vector<Reward>& rewards, std::vector<Reward>* total) const;
};

}  // namespace Kazven::Data

namespace Kazven::KZComparer {
// Open ones first, of these the ones with a reward to claim; then by id.
int CompareQuest(const Data::Quest* target1, const Data::Quest* target2);
}  // namespace Kazven::KZComparer
