#include "screens/battle/contents/UISelectStage.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/data/Format.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "screens/battle/contents/kzUIDungeonStepInfo.h"
#include "stats/monsters/MonsterInfo.h"
#include "stats/monsters/MonstersData.h"
#include "ui/Parts.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/SkeletonForUI.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUISelectStage_EpiListItem);
ENGINE_COMPONENT(kzUISelectStage_Info);
ENGINE_COMPONENT(UISelectStage_RewardItem);
ENGINE_COMPONENT(UISelectStage);

using namespace Data;

namespace {

StagesData& Stages() { return *StagesData::Instance(); }
int FurthestStage() { return UserData::Instance()->HighestStage() + 1; }

}  // namespace

void kzUISelectStage_EpiListItem::Describe(engine::Fields& f) {
    f("ObjSelect", ObjSelect)("textEpi", textEpi)("textEpiSelect", textEpiSelect);
    f.Operation("OnClick", &kzUISelectStage_EpiListItem::OnClick);
}
void kzUISelectStage_EpiListItem::SetData(int epi, bool isSelect) {
    Write(textEpi, std::to_string(epi));
    Write(textEpiSelect, std::to_string(epi));
    Show(ObjSelect, isSelect);
}
void kzUISelectStage_EpiListItem::OnClick() { CB_Click(); }

// --- the chosen stage

void kzUISelectStage_Info::Describe(engine::Fields& f) {
    f("ObjMonsterItem", ObjMonsterItem)("TfMonsterList", TfMonsterList)("ObjItemReward", ObjItemReward);
    f("TfKillReward", TfKillReward)("TfClearReward", TfClearReward)("TfOfflineReward", TfOfflineReward);
    f("textStage", textStage)("RefBoss", RefBoss);
}
void kzUISelectStage_Info::SetData(const StageInfo& info) {
    Write(textStage, info.Name());
    std::vector<int> monsters;
    if (const StageGroupInfo* group = Stages().GetStageGroupInfo(info.group_id)) monsters = group->monsterIds;
    monsters.push_back(info.boss);
    engine::Vec2 cellSize = MonsterCellSize(monsters.size());
    _monsterList.Show(ObjMonsterItem, TfMonsterList, monsters, [cellSize](UIItemMonsterInfo& cell, int id) {
        cell.SetItem(MonstersData::Instance()->FindTableInfo(id));
        cell.GetRect()->SetSize(cellSize);
    });
    if (RefBoss) {
        const MonsterInfo& boss = MonstersData::Instance()->FindTableInfo(info.boss);
        RefBoss->ChangeCommonSkeletonAssetWithSkin(boss.skeleton, boss.useSkin ? boss.attrStr : "default",
                                                   "Idle");
    }
    // Gold comes from each, an obsidian from one in so many.
    const Reward killRewards[] = {{ItemsData::ITEM_ID_GOLD, info.goldMonster},
                                  {ItemsData::ITEM_ID_OBSIDIAN, 1}};
    _killRewardList.Show(ObjItemReward, TfKillReward, killRewards,
                         [&info](UIItemCommon& cell, const Reward& reward) {
                             cell.SetItem(reward);
                             if (reward.id == ItemsData::ITEM_ID_OBSIDIAN)
                                 cell.SetCountText(engine::Format("{0:0%}", info.monsterKillRewardRate));
                         });
    _clearRewardList.ShowRewards(ObjItemReward, TfClearReward, info.ClearRewardArray);
    _offlineRewardList.ShowRewards(ObjItemReward, TfOfflineReward, info.OfflineRewardArray);
}

engine::Vec2 kzUISelectStage_Info::MonsterCellSize(size_t count) const {
    auto* row = TfMonsterList ? TfMonsterList->GetComponent<engine::HorizontalLayout>() : nullptr;
    if (!row || !ObjMonsterItem) return {};
    float share = (row->GetRect()->Size().x + row->Spacing) / static_cast<float>(count) - row->Spacing;
    float side = std::min(ObjMonsterItem->GetRect()->Size().x, share);
    return {side, side};
}

void UISelectStage_RewardItem::Describe(engine::Fields& f) {
    f("RefUIItemCommon", RefUIItemCommon)("textGetType", textGetType)("textRate", textRate);
}
void UISelectStage_RewardItem::SetReward(const Reward& item) {
    if (RefUIItemCommon) RefUIItemCommon->SetItem(item);
}
void UISelectStage_RewardItem::SetRewardCountText(const std::string& text) {
    if (RefUIItemCommon) RefUIItemCommon->SetCountText(text);
}
void UISelectStage_RewardItem::SetGetType(const std::string& text) { Write(textGetType, text); }
void UISelectStage_RewardItem::SetRate(const std::string& text) { Write(textRate, text); }

// --- the screen

void UISelectStage::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("textEpiTitle", textEpiTitle)("BtnPrevEpi", BtnPrevEpi)("BtnNextEpi", BtnNextEpi)("RefBtnStart",
                                                                                        RefBtnStart);
    f("RefEpiListView", RefEpiListView)("RefStageStepInfo", RefStageStepInfo)("RefInfo", RefInfo);
    f.Operation("OnClickNextEpi", &UISelectStage::OnClickNextEpi)
        .Operation("OnClickPrevEpi", &UISelectStage::OnClickPrevEpi)
        .Operation("OnClickCurrentHighestStage", &UISelectStage::OnClickCurrentHighestStage)
        .Operation("OnClickStartStage", &UISelectStage::OnClickStartStage);
}

void UISelectStage::OnStart() {
    if (RefStageStepInfo)
        RefStageStepInfo->OnClickInfo = [this](const StageInfo& info) {
            mCurrStageInfo = &info;
            RefreshStart();
            RefreshInfo();
        };
    const StageInfo* current = Stages().GetMainStageInfo(Stages().CurrStage());
    if (current) Choose(*current);
}
void UISelectStage::Choose(const StageInfo& info) {
    mCurEpi = info.episodeId;
    mCurrStageInfo = &info;
    RefreshAll();
}

void UISelectStage::RefreshAll() {
    Write(textEpiTitle, KZLocalization::ConstFormat("EPISODE_N", mCurEpi));
    RefreshStart();
    const auto& episodes = Stages().GetStageinfoByEpi();
    if (RefEpiListView) {
        RefEpiListView->Show(static_cast<int>(episodes.Size()), [this](engine::SceneObject& row, int idx) {
            auto* item = row.GetComponent<kzUISelectStage_EpiListItem>();
            if (!item) return;
            item->SetData(idx + 1, idx + 1 == mCurEpi);
            item->CB_Click = [this, idx] { ChangeEpi(idx + 1); };
        });
        RefEpiListView->MoveTo(mCurEpi - 1);
    }
    if (const auto* stages = episodes.Find(mCurEpi); stages && RefStageStepInfo)
        RefStageStepInfo->SetData({stages->begin(), stages->end()}, mCurrStageInfo->episodStageId - 1);
    RefreshInfo();
}
void UISelectStage::RefreshStart() {
    if (!RefBtnStart) return;
    bool isBlocked = mCurrStageInfo->stageIdx > FurthestStage();
    isBlocked ? RefBtnStart->SetLock() : RefBtnStart->SetNormal();
    RefBtnStart->SetText(KZLocalization::GetConstString(isBlocked ? "STAGE_BLOCK" : "STAGE_START"));
}
void UISelectStage::RefreshInfo() {
    if (RefInfo) RefInfo->SetData(*mCurrStageInfo);
}

// A later episode begins with its first stage, an earlier one with its last.
void UISelectStage::ChangeEpi(int change) {
    const auto* stages = Stages().GetStageinfoByEpi().Find(change);
    if (!stages || change == mCurEpi) return;
    Choose(change > mCurEpi ? *stages->front() : *stages->back());
}
void UISelectStage::OnClickNextEpi() {
    if (Stages().GetStageinfoByEpi().Contains(mCurEpi + 1))
        ChangeEpi(mCurEpi + 1);
    else
        KZUtils::Tell("EPI_SELECT_MAX");
}
void UISelectStage::OnClickPrevEpi() {
    if (mCurEpi > 1)
        ChangeEpi(mCurEpi - 1);
    else
        KZUtils::Tell("EPI_SELECT_MIN");
}
void UISelectStage::OnClickCurrentHighestStage() {
    const StageInfo* furthest = Stages().GetMainStageInfo(FurthestStage());
    Choose(furthest ? *furthest : *Stages().GetMaxStageInfo());
}

void UISelectStage::OnClickStartStage() {
    if (!mCurrStageInfo) return;
    if (mCurrStageInfo->stageIdx > FurthestStage()) return KZUtils::Tell("NOT_ENOUGH_STAGE_CLEAR");
    if (!GameManager::Instance()->CheckStartStage()) return KZUtils::Tell("WAIT_STAGE_LOADING");
    Stages().SetCurrStage(mCurrStageInfo->stageIdx);
    Stages().SetMainStageInfo();
    Stages().ChallengeStage = false;
    GameManager::Instance()->StartStage(EStageType::Main, {.reload = false});
    Close();
}

}  // namespace Kazven::UI
