#include "screens/menus/UIQuest.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "data/profile/UserData.h"
#include "engine/motion/Tween.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "progress/quests/QuestsData.h"
#include "screens/menus/QuestShortcut.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/Arrival.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/SkeletonForUI.h"
#include "ui/widgets/UIItemCommon.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIQuestItem);
ENGINE_COMPONENT(UIQuest);

using namespace Data;

void UIQuestItem::Describe(engine::Fields& f) {
    f("TMPDesc", TMPDesc)("TMPProgress", TMPProgress)("Progress", Progress)("RefRewardItem", RefRewardItem);
    f("ObjProgress", ObjProgress)("BtnShortcut", BtnShortcut)("BtnReceive", BtnReceive)("PanelBlock",
                                                                                        PanelBlock);
    f("ObjReady", ObjReady)("TMPReady", TMPReady)("ObjOpen", ObjOpen);
    f.Operation("HandleBtnReceive", &UIQuestItem::HandleBtnReceive)
        .Operation("OnClickShortcut", &UIQuestItem::OnClickShortcut);
}
void UIQuestItem::UpdateScrollViewItem(const std::shared_ptr<Quest>& quest) {
    ItemData = quest;
    bool canClaim = quest->HaveReward();
    Write(TMPDesc, quest->Desc());
    Write(TMPReady, quest->Desc());
    Write(TMPProgress, quest->ProgressText());
    if (Progress) {
        engine::Tween::StopAll(Progress->Owner());
        Progress->SetValueSilently(quest->Progress());
    }
    if (RefRewardItem && !quest->RewardArray().empty()) RefRewardItem->SetItem(quest->RewardArray().front());
    Show(BtnReceive, canClaim);
    Show(ObjReady, canClaim);
    Show(ObjProgress, !canClaim);
    bool isOpen = !canClaim && !quest->Lock();
    bool hasWay = kzQuestUtil::IsShortCutQuest(quest->Info().type);
    Show(BtnShortcut, isOpen && hasWay);
    Show(ObjOpen, isOpen && !hasWay);
    Show(PanelBlock, quest->Lock());
}
void UIQuestItem::RunBar() {
    if (Progress)
        engine::Tween::Count(*Progress, 0, Progress->Value(), 0.3f,
                             [this](double value) { Progress->SetValueSilently(value); });
}
void UIQuestItem::HandleBtnReceive() {
    if (!ItemData || !ItemData->HaveReward()) return;
    ItemData->ReceiveReward();
    ClickItemCB();
}
void UIQuestItem::OnClickShortcut() {
    if (ItemData) kzQuestUtil::QuestShortcut(ItemData->Info().type);
}

void UIQuest::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("RefTab", RefTab)("TfTabContents", TfTabContents)("ObjTabItem", ObjTabItem)("objSeason", objSeason);
    f("TMPRemainTime", TMPRemainTime)("TMPTimeLimitDesc", TMPTimeLimitDesc)("BtnAllRecv", BtnAllRecv);
    f("RefList", RefList)("RefSeasonList", RefSeasonList)("RefFriend", RefFriend)("Friends", Friends);
    f.Operation("OnClickAllRecvBtn", &UIQuest::OnClickAllRecvBtn);
}

void UIQuest::OnStart() {
    if (!RefTab) return;
    mScrollView.Prepare = [this](UIQuestItem& item) { item.ClickItemCB = [this] { MoveClaimed(); }; };
    mQuestTabList = QuestsData::Instance()->GetVaildQuestTabList();
    AddSeasonTabs();
    for (size_t tab = 0; tab < RefTab->tabList.size(); ++tab)
        RefTab->AddListener(static_cast<int>(tab), [this, tab] { ShowTab(tab); });
    RefTab->Initialize(0);
    // Open at midnight, it shows the quests of the new day.
    GameManager::Instance()->dailyForceRefresh.Add(*this, [this] { ShowTab(selectTab); });
}
void UIQuest::AddSeasonTabs() {
    if (!ObjTabItem || !TfTabContents) return;
    for (const QuestTabInfo* season : mQuestTabList) {
        engine::SceneObject& made = engine::Instantiate(*ObjTabItem, TfTabContents.get());
        made.SetActive(true);
        auto* button = made.GetComponent<BtnTab_2>();
        if (!button) continue;
        button->SetText(season->Name());
        button->SetIcon(season->iconName);
        RefTab->tabList.push_back({season->key, button, nullptr, ""});
    }
}

void UIQuest::ShowTab(size_t tab) {
    selectTab = tab;
    counting_.Stop();
    following_.Stop();
    const QuestsData& data = *QuestsData::Instance();
    auto take = [this](const auto& records) {
        quests_.clear();
        for (const auto& [id, quest] : records) quests_.push_back(quest);
    };
    const QuestTabInfo* season = tab < FixedTabs ? nullptr : mQuestTabList[tab - FixedTabs];
    if (season)
        quests_ = data.GetTimeLimitQuest(season->key);
    else if (tab == 0)
        take(data.DailyQuestDic);
    else if (tab == 1)
        take(data.WeeklyQuestDic);
    else
        take(data.AchievementDic);
    Show(objSeason, season != nullptr);
    if (RefList) Show(engine::Ref(RefList->Owner().Parent()), !season);
    if (RefSeasonList) Show(engine::Ref(RefSeasonList->Owner().Parent()), season != nullptr);
    if (season) {
        Write(TMPTimeLimitDesc, season->Desc());
        counting_ = StartRoutine(CountSeason(season));
    }
    mScrollView.List = season ? RefSeasonList : RefList;
    mScrollView.Create(quests_);
    if (mScrollView.List) mScrollView.List->MoveTo(0);
    if (RefFriend && !Friends.empty())
        RefFriend->ChangeDragonSkeletonAssetAni(Friends[std::min(tab, Friends.size() - 1)], "Idle");
    Refresh();
    for (int i = 0; mScrollView.List && i < mScrollView.List->Count(); ++i)
        if (engine::SceneObject* row = mScrollView.List->RowOf(i)) row->GetComponent<UIQuestItem>()->RunBar();
    following_ = StartRoutine(Follow());
}
// The fight goes on below, and reaches goals. What is ready then stays in its place.
engine::Task<> UIQuest::Follow() {
    for (;;) {
        co_await engine::RealSeconds(1);
        ShowMarks();
        mScrollView.Refresh();
    }
}
engine::Task<> UIQuest::CountSeason(const QuestTabInfo* season) {
    for (; season->IsVaild(); co_await engine::RealSeconds(1))
        Write(TMPRemainTime, KZLocalization::ConstFormat("REMAIN_QUEST_END", season->RemainTimeStr()));
}

void UIQuest::Refresh() {
    ShowMarks();
    mScrollView.Sort(
        [](const auto& a, const auto& b) { return KZComparer::CompareQuest(a.get(), b.get()) < 0; });
}
void UIQuest::ShowMarks() {
    const QuestsData& data = *QuestsData::Instance();
    const bool hasReward[FixedTabs] = {data.HaveRewardQuest(), data.HaveRewardWeeklyQuest(),
                                       data.HaveRewardAchievement()};
    for (size_t tab = 0; tab < FixedTabs; ++tab) RefTab->SetNoti(static_cast<int>(tab), hasReward[tab]);
    for (size_t i = 0; i < mQuestTabList.size(); ++i)
        RefTab->SetNoti(static_cast<int>(FixedTabs + i),
                        data.HaveRewardTimeLimitQuest(mQuestTabList[i]->key));
    Show(BtnAllRecv, selectTab < FixedTabs);
    if (BtnAllRecv && selectTab < FixedTabs)
        hasReward[selectTab] ? BtnAllRecv->SetNormal() : BtnAllRecv->SetDisable();
}

// What is done glides to its new place.
void UIQuest::MoveClaimed() {
    auto before = quests_;
    Refresh();
    if (mScrollView.List) GlideRows(*mScrollView.List, before, quests_);
}

void UIQuest::OnClickAllRecvBtn() {
    std::vector<Reward> goods;
    for (const auto& quest : std::vector(quests_))
        if (quest->HaveReward()) quest->AllReveiveReward(&goods);
    if (goods.empty()) return KZUtils::Tell("NO_PASS_REWARD");
    UserData::Instance()->SaveData();
    GameManager::ForceSave();
    MoveClaimed();
    UIManager::OpenUIAcquision(ItemsData::Instance()->ArrangeReward(goods));
}

}  // namespace Kazven::UI
