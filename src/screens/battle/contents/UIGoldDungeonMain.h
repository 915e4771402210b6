#pragma once

#include "engine/routines/Callback.h"
#include "screens/battle/contents/DungeonScreen.h"

namespace Kazven::Data {
struct GoldDungeonInfo;
struct GoldDungeonRankInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

// A run is graded by what it slays; the grade says how much gold it brings and opens the next step.
class UIGoldDungeonMain final : public TicketDungeonScreen {
public:
    engine::Ref<engine::Image> ImgRank;
    engine::Ref<engine::Text> textSlainCount;

    void OnClickRankInfo();
    void OnClickSweep();
    void OnClickStart();

    void OnStart() override;
    void Describe(engine::Fields& f) override;

protected:
    std::shared_ptr<Data::kzTicketDungeonSaveData> Record() const override;
    bool CanSweep() const override { return true; }  // a locked button tells what is missing
    bool IsStepOpen() const override;
    void RefreshBtns() override;
    void OnClickInfo(const Data::StageInfo& info) override;

private:
    void ConfirmStart();

    const Data::GoldDungeonInfo* _selectInfo = nullptr;
};

// All grades, and what they ask for.
class kzUIGoldDungeonRankInfoPopup final : public KazvenUI {
public:
    engine::Ref<engine::SceneObject> TfRankInfoList, ObjRankInfoItem;
    void OnStart() override;
    void Describe(engine::Fields& f) override;
};

class UIGoldDungeon_RankInfoItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgRank;
    engine::Ref<engine::Text> textRange, textRate;
    void SetItem(const Data::GoldDungeonRankInfo& info);
    void Describe(engine::Fields& f) override;
};

// A step as a cell of its own.
class UIGoldDungeon_SelectStageItem final : public engine::Component {
public:
    engine::Ref<engine::Text> textTitle, textClearGold, textLock;
    engine::Ref<engine::Image> ImgClearRank, ImgSelectFrame;
    engine::Ref<engine::SceneObject> ObjNoRank, ObjLock;
    engine::Callback<void(const Data::GoldDungeonInfo&)> ONCLICK_CB;

    void SetItem(const Data::GoldDungeonInfo& info, bool isSelect);
    void OnClickItem();
    void Describe(engine::Fields& f) override;

private:
    const Data::GoldDungeonInfo* mInfo = nullptr;
};

}  // namespace Kazven::UI
