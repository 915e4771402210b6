#pragma once

#include <memory>
#include <vector>

#include "engine/routines/Callback.h"
#include "engine/ui/Button.h"
#include "engine/ui/RecyclingList.h"
#include "progress/events/TotalEventsData.h"
#include "screens/menus/events/kzUIEventPage.h"

namespace Kazven::UI {

class RadioButton;
class UIItemCommon;

// A reward for the number of quests done. It stands on the bar, where that number is reached.
class kzUIEventPage_SevenDayQuest_ClearReward final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> objCountBack_On, objComplete;  // can be taken, was taken
    engine::Ref<engine::Text> tmpCount;
    engine::Ref<UIItemCommon> refItem;

    void SetData(const Data::kzIngameEvent_SevenDayQuest& event,
                 const Data::kzEventSevenDayQuestRewardInfo& reward);
    void Describe(engine::Fields& f) override;
};

class kzUIEventPage_SevenDayQuest_QuestItem final : public engine::Component {
public:
    engine::Ref<UIItemCommon> refItem;
    engine::Ref<engine::Text> tmpQuestDesc, tmpQuestProgress;
    engine::Ref<engine::Slider> sliderQuestProgress;
    engine::Ref<ButtonColor> btnReceive;
    engine::Ref<engine::SceneObject> objOpen;             // in its place while there is nothing to press
    engine::Ref<engine::SceneObject> objReady, objClear;  // can be taken, was taken
    engine::Callback<void()> CB_RECEIVE;                  // a tap on the button

    void SetData(const Data::EventQuest_SevenDayQuest& quest);
    void OnClickReceive();
    void Describe(engine::Fields& f) override;
};

// Quests of seven days, and what is paid for the number of those that are done.
class kzUIEventPage_SevenDayQuest final : public kzUIEventPage {
public:
    engine::Ref<engine::Text> tmpClearCount, tmpTotalCount;
    engine::Ref<engine::Slider> sliderClearReward;
    std::vector<engine::Ref<kzUIEventPage_SevenDayQuest_ClearReward>> refClearRewardItems;
    engine::Ref<RadioButton> RefDayTab;  // its values are the numbers of the days
    std::vector<engine::Ref<engine::Text>> tmpDayTabTexts;
    std::vector<engine::Ref<engine::SceneObject>> imgDayTabLocks;
    engine::Ref<engine::RecyclingList> RefQuestListView;
    engine::Ref<ButtonColor> btnAllQuest, btnClearReward;

    void Start() override;
    void OnShow() override;
    void Refresh() override;
    void OnClickDayTab(const std::string& day);
    void OnClickReceiveAllQuest();     // of the day that shows
    void OnClickReceiveClearReward();  // all that are reached
    void Describe(engine::Fields& f) override;

private:
    using Event = Data::kzIngameEvent_SevenDayQuest;
    const std::vector<Data::kzEventSevenDayQuestRewardInfo>& Goals() const;
    void ShowDay(int day);
    int GetRewardDay(int otherwise) const;  // the first one with something to take
    void ShowGoals();
    void Receive(Data::EventQuest_SevenDayQuest& quest);

    Data::TotalEventsData::Quests _curEventQuestList;
    int day_ = 0;  // that shows
};

}  // namespace Kazven::UI
