#pragma once

#include "engine/routines/Callback.h"
#include "ui/UIWithAction.h"
#include "ui/widgets/CellRow.h"
#include "ui/widgets/ItemCells.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::Data {
struct StageInfo;
}

namespace Kazven::UI {

class ButtonColor;
class kzUIDungeonStepInfo;
class SkeletonForUI;

// An episode by its number.
class kzUISelectStage_EpiListItem final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> ObjSelect;
    engine::Ref<engine::Text> textEpi, textEpiSelect;
    engine::Callback<void()> CB_Click;

    void SetData(int epi, bool isSelect);
    void OnClick();
    void Describe(engine::Fields& f) override;
};

// Who comes in a stage and what it brings.
class kzUISelectStage_Info final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> ObjMonsterItem, TfMonsterList, ObjItemReward, TfKillReward,
        TfClearReward, TfOfflineReward;
    engine::Ref<engine::Text> textStage;
    engine::Ref<SkeletonForUI> RefBoss;

    void SetData(const Data::StageInfo& info);
    void Describe(engine::Fields& f) override;

private:
    engine::Vec2 MonsterCellSize(size_t count) const;  // smaller where a crowd shares the row

    CellRow<UIItemMonsterInfo> _monsterList;
    RewardRow _killRewardList, _clearRewardList, _offlineRewardList;
};

// A reward in a line, with how it is obtained and how likely it is.
class UISelectStage_RewardItem final : public engine::Component {
public:
    engine::Ref<UIItemCommon> RefUIItemCommon;
    engine::Ref<engine::Text> textGetType, textRate;

    void SetReward(const Data::Reward& item);
    void SetRewardCountText(const std::string& text);
    void SetGetType(const std::string& text);
    void SetRate(const std::string& text);
    void Describe(engine::Fields& f) override;
};

// Main stages that have been reached can be played again; the next one waits behind them.
class UISelectStage final : public UIWithAction {
public:
    engine::Ref<engine::Text> textEpiTitle;
    engine::Ref<ButtonColor> BtnPrevEpi, BtnNextEpi, RefBtnStart;
    engine::Ref<engine::RecyclingList> RefEpiListView;
    engine::Ref<kzUIDungeonStepInfo> RefStageStepInfo;
    engine::Ref<kzUISelectStage_Info> RefInfo;

    void OnClickNextEpi();
    void OnClickPrevEpi();
    void OnClickCurrentHighestStage();
    void OnClickStartStage();

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    void ChangeEpi(int change);
    void Choose(const Data::StageInfo& info);
    void RefreshAll();
    void RefreshStart();
    void RefreshInfo();

    int mCurEpi = 1;
    const Data::StageInfo* mCurrStageInfo = nullptr;
};

}  // namespace Kazven::UI
