#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "data/stages/DungeonSweep.h"
#include "ui/KazvenUI.h"
#include "ui/widgets/CellRow.h"

namespace Kazven::Data {
struct StageInfo;
class kzTicketDungeonSaveData;
}  // namespace Kazven::Data

namespace Kazven::UI {

class ButtonColor;
class kzUIDungeonStepInfo;
class SkeletonForUI;

// In the place of the start button while there is no ticket: a video brings one.
class kzUIDungeonAdBtn final : public engine::Component {
public:
    engine::Ref<ButtonColor> btnBack;
    engine::Ref<engine::Image> itemIcon;
    engine::Ref<engine::Text> textRemain;

    void SetActive(bool b) { Owner().SetActive(b); }
    void SetData(int itemId, int remain, int max);
    void SetEnable();
    void SetDiable();
    void Describe(engine::Fields& f) override;
};

// What all ways into a dungeon share: its steps, who waits there, what a clear brings, and the start.
class DungeonScreen : public KazvenUI {
public:
    engine::Ref<kzUIDungeonStepInfo> RefStepList;
    engine::Ref<SkeletonForUI> RefSkeleton;  // who waits
    engine::Ref<engine::Text> textStep, textBossName, textBossAtk, textBossDef;
    engine::Ref<engine::Image> imgBossAttr, imgBossRace;
    engine::Ref<engine::SceneObject> ObjReward, TfRewardContents;
    engine::Ref<ButtonColor> BtnStart;

    void Describe(engine::Fields& f) override;

protected:
    void ShowBoss(const std::string& step, int monsterId, int level);
    // A stage loads: a toast says so.
    static bool CanStart();
    // Asks first when the team is empty.
    static void AskForEmptyDeck(int deck, std::function<void()> start);

    RewardRow _rewardList;
};

// The same for those that take a ticket.
class TicketDungeonScreen : public DungeonScreen {
public:
    engine::Ref<engine::Text> textTicketCount;
    engine::Ref<ButtonColor> BtnSweep;
    engine::Ref<kzUIDungeonAdBtn> BtnAd;

    void OnClickAd();
    void Awake() override;
    void Describe(engine::Fields& f) override;

protected:
    virtual std::shared_ptr<Data::kzTicketDungeonSaveData> Record() const = 0;
    virtual bool CanSweep() const = 0;                // something has been won
    virtual bool IsStepOpen() const { return true; }  // the chosen one may be fought
    virtual void RefreshBtns();
    virtual void BeginDay() { RefreshBtns(); }           // open at midnight, it shows the new tickets
    virtual void OnClickInfo(const Data::StageInfo&) {}  // another step is chosen
    template <class Row>
    void ShowSteps(const std::vector<Row>& rows, int select) {
        std::vector<const Data::StageInfo*> steps;
        for (const Row& row : rows) steps.push_back(row.get());
        ShowSteps(std::move(steps), select);
    }
    double Tickets() const;
    // Without one a toast tells.
    bool HasTicket() const;
    void OpenSweep(Data::DungeonSweep sweep);

private:
    void ShowSteps(std::vector<const Data::StageInfo*> steps, int select);
};

}  // namespace Kazven::UI
