#pragma once

#include <memory>
#include <vector>

#include "engine/routines/Callback.h"
#include "engine/ui/Button.h"
#include "ui/UIWithAction.h"
#include "ui/widgets/InfinityScrollView.h"

namespace Kazven::Data {
class Quest;
struct QuestTabInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

class ButtonColor;
class SkeletonForUI;
class UIItemCommon;
class UITab_2;

// A quest: how far it is, what it pays, and the way to where it is advanced.
class UIQuestItem final : public engine::Component {
public:
    engine::Ref<engine::Text> TMPDesc, TMPProgress;
    engine::Ref<engine::Text> TMPReady;  // in place of both when there is something to take
    engine::Ref<engine::Slider> Progress;
    engine::Ref<UIItemCommon> RefRewardItem;
    engine::Ref<engine::SceneObject> ObjProgress, BtnShortcut, BtnReceive, PanelBlock, ObjReady;
    engine::Ref<engine::SceneObject> ObjOpen;  // goes on, but there is no place to go to
    engine::Callback<void()> ClickItemCB;      // it has been claimed

    void UpdateScrollViewItem(const std::shared_ptr<Data::Quest>& quest);
    void RunBar();  // to its length
    void HandleBtnReceive();
    void OnClickShortcut();
    void Describe(engine::Fields& f) override;

private:
    std::shared_ptr<Data::Quest> ItemData;
};

// Quests of the day and the week, those for life, and those that only stay for a season.
class UIQuest final : public UIWithAction {
public:
    engine::Ref<UITab_2> RefTab;  // daily, weekly, achievements; seasons follow
    engine::Ref<engine::SceneObject> TfTabContents, ObjTabItem, objSeason;
    engine::Ref<engine::Text> TMPRemainTime, TMPTimeLimitDesc;
    engine::Ref<ButtonColor> BtnAllRecv;
    engine::Ref<engine::RecyclingList> RefList, RefSeasonList;  // the second lies below the season's words
    engine::Ref<SkeletonForUI> RefFriend;                       // keeps every tab company
    std::vector<std::string> Friends;  // a pet for each tab; the last one for all seasons

    void OnClickAllRecvBtn();

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    static constexpr size_t FixedTabs = 3;

    void AddSeasonTabs();
    void ShowTab(size_t tab);
    void Refresh();    // order and marks
    void ShowMarks();  // red dots, the claim button
    engine::Task<> Follow();
    void MoveClaimed();
    engine::Task<> CountSeason(const Data::QuestTabInfo* season);

    std::vector<const Data::QuestTabInfo*> mQuestTabList;
    std::vector<std::shared_ptr<Data::Quest>> quests_;
    InfinityScrollView<std::shared_ptr<Data::Quest>, UIQuestItem> mScrollView;
    size_t selectTab = 0;
    engine::Routine counting_, following_;
};

}  // namespace Kazven::UI
