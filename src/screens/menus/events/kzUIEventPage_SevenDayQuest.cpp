#include "screens/menus/events/kzUIEventPage_SevenDayQuest.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/ui/RectTransform.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "progress/events/EventCare.h"
#include "screens/menus/QuestShortcut.h"
#include "ui/Parts.h"
#include "ui/widgets/Arrival.h"
#include "ui/widgets/Buttons.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIEventPage_SevenDayQuest);
ENGINE_COMPONENT(kzUIEventPage_SevenDayQuest_ClearReward);
ENGINE_COMPONENT(kzUIEventPage_SevenDayQuest_QuestItem);

using Data::EventQuest_SevenDayQuest;
using Data::kzEventSevenDayQuestRewardInfo;

// --- cells

void kzUIEventPage_SevenDayQuest_ClearReward::Describe(engine::Fields& f) {
    f("objCountBack_On", objCountBack_On)("objComplete", objComplete)("tmpCount", tmpCount)("refItem",
                                                                                            refItem);
}
void kzUIEventPage_SevenDayQuest_ClearReward::SetData(const Data::kzIngameEvent_SevenDayQuest& event,
                                                      const kzEventSevenDayQuestRewardInfo& reward) {
    Show(objCountBack_On, event.HaveReward(reward));
    Show(objComplete, event.isGetReward(reward.index));
    Write(tmpCount, std::to_string(reward.cnt));
    if (refItem) refItem->SetItem(reward.reward);
}

void kzUIEventPage_SevenDayQuest_QuestItem::Describe(engine::Fields& f) {
    f("refItem", refItem)("tmpQuestDesc", tmpQuestDesc)("tmpQuestProgress", tmpQuestProgress);
    f("sliderQuestProgress", sliderQuestProgress)("btnReceive", btnReceive);
    f("objReady", objReady)("objClear", objClear)("objOpen", objOpen);
    f.Operation("OnClickReceive", &kzUIEventPage_SevenDayQuest_QuestItem::OnClickReceive);
}
void kzUIEventPage_SevenDayQuest_QuestItem::SetData(const EventQuest_SevenDayQuest& quest) {
    if (refItem && !quest.RewardArray().empty()) refItem->SetItem(quest.RewardArray().front());
    Write(tmpQuestDesc, quest.Desc());
    Write(tmpQuestProgress, quest.ProgressText());
    if (sliderQuestProgress) sliderQuestProgress->SetValueSilently(quest.Progress());
    Show(objReady, quest.HaveReward());
    Show(objClear, quest.Lock());
    bool isOpen = !quest.Lock() && !quest.HaveReward();
    bool hasWay = kzQuestUtil::IsShortCutQuest(quest.Info().type);
    Show(objOpen, isOpen && !hasWay);
    Show(btnReceive, !isOpen || hasWay);
    if (!btnReceive) return;
    quest.Lock() ? btnReceive->SetDone() : isOpen ? btnReceive->SetSecondary() : btnReceive->SetNormal();
    btnReceive->SetText(quest.Lock()
                            ? KZLocalization::Get("Screen/Claimed")
                            : KZLocalization::GetConstString(isOpen ? "Quest_ShortCut_Move" : "Get_Reward"));
}
void kzUIEventPage_SevenDayQuest_QuestItem::OnClickReceive() { CB_RECEIVE(); }

// --- the page

void kzUIEventPage_SevenDayQuest::Describe(engine::Fields& f) {
    f("tmpClearCount", tmpClearCount)("tmpTotalCount", tmpTotalCount)("sliderClearReward", sliderClearReward);
    f("refClearRewardItems", refClearRewardItems)("RefDayTab", RefDayTab)("tmpDayTabTexts", tmpDayTabTexts);
    f("imgDayTabLocks", imgDayTabLocks)("RefQuestListView", RefQuestListView);
    f("btnAllQuest", btnAllQuest)("btnClearReward", btnClearReward);
    f.Operation("OnClickReceiveAllQuest", &kzUIEventPage_SevenDayQuest::OnClickReceiveAllQuest)
        .Operation("OnClickReceiveClearReward", &kzUIEventPage_SevenDayQuest::OnClickReceiveClearReward);
}

void kzUIEventPage_SevenDayQuest::Start() {
    if (RefDayTab) RefDayTab->OnToggle.Add(*this, [this](const std::string& day) { OnClickDayTab(day); });
}

const std::vector<kzEventSevenDayQuestRewardInfo>& kzUIEventPage_SevenDayQuest::Goals() const {
    static const std::vector<kzEventSevenDayQuestRewardInfo> none;
    auto row = Data::TotalEventsData::Instance()->GetSevenDayQuestInfo(_info->info->tableId);
    return row ? row->clearRewards : none;
}

void kzUIEventPage_SevenDayQuest::OnShow() {
    const auto* event = As<Event>();
    if (!event) return;
    // Two events can share the page: nothing of the first may stay.
    for (size_t i = 0; i < tmpDayTabTexts.size(); ++i)  // two for each tab: chosen, and not
        Write(tmpDayTabTexts[i],
              KZLocalization::ConstFormat("EVENT_GET_REWARD_DAY", static_cast<int>(i / 2) + 1));
    for (size_t i = 0; i < imgDayTabLocks.size(); ++i)
        Show(imgDayTabLocks[i], event->loginDay < static_cast<int>(i) + 1);

    int most = 0;
    for (const auto& goal : Goals()) most = std::max(most, goal.cnt);
    if (sliderClearReward) sliderClearReward->Max = std::max(most, 1);
    Write(tmpTotalCount, "/ " + std::to_string(most));
    // The last goal has the last cell; those left over at the front stay hidden.
    size_t spare = refClearRewardItems.size() - std::min(refClearRewardItems.size(), Goals().size());
    for (size_t i = 0; i < refClearRewardItems.size(); ++i) {
        Show(refClearRewardItems[i], i >= spare);
        if (i < spare || !refClearRewardItems[i]) continue;
        engine::RectTransform& rect = *refClearRewardItems[i]->GetRect();
        float share = static_cast<float>(Goals()[i - spare].cnt) / static_cast<float>(std::max(most, 1));
        rect.SetAnchors({share, rect.AnchorMin().y}, {share, rect.AnchorMax().y});
        rect.SetAnchoredPosition({0, 0});
    }
    ShowDay(GetRewardDay(1));
}
void kzUIEventPage_SevenDayQuest::ShowDay(int day) {
    if (RefDayTab) RefDayTab->InitialSelect(std::to_string(day));
    OnClickDayTab(std::to_string(day));
}

int kzUIEventPage_SevenDayQuest::GetRewardDay(int otherwise) const {
    for (const auto& [day, quests] :
         Data::TotalEventsData::Instance()->GetEventQuest_SevenDayQuestDicByDay(*_info))
        if (day <= As<Event>()->loginDay &&
            std::ranges::any_of(quests, [](const auto& quest) { return quest->HaveReward(); }))
            return day;
    return otherwise;
}

void kzUIEventPage_SevenDayQuest::OnClickDayTab(const std::string& value) {
    int day = KZUtils::GetIntFromObject(value);
    float side = day < std::exchange(day_, day) ? -60 : 60;  // where its tab lies
    _curEventQuestList =
        Data::TotalEventsData::Instance()->GetEventQuest_SevenDayQuestDicByDay(*_info).Get(day);
    Refresh();
    if (!RefQuestListView) return;
    RefQuestListView->MoveTo(0);
    ArriveRows(*RefQuestListView, {side, 0}, 0);
}

void kzUIEventPage_SevenDayQuest::Refresh() {
    if (RefQuestListView)
        RefQuestListView->Show(static_cast<int>(_curEventQuestList.size()),
                               [this](engine::SceneObject& row, int index) {
                                   auto* cell = row.GetComponent<kzUIEventPage_SevenDayQuest_QuestItem>();
                                   if (!cell || index >= std::ssize(_curEventQuestList)) return;
                                   auto quest = _curEventQuestList[static_cast<size_t>(index)];
                                   cell->CB_RECEIVE = [this, quest] { Receive(*quest); };
                                   cell->SetData(*quest);
                               });
    ShowGoals();
    const auto* event = As<Event>();
    ShowClaim(btnAllQuest, event && std::ranges::any_of(_curEventQuestList, [event](const auto& quest) {
                               return event->HasCome(*quest) && quest->HaveReward();
                           }));
    ShowClaim(btnClearReward, event && std::ranges::any_of(Goals(), [event](const auto& goal) {
                                  return event->HaveReward(goal);
                              }));
    RefreshNoti();
}
void kzUIEventPage_SevenDayQuest::ShowGoals() {
    const auto* event = As<Event>();
    if (!event) return;
    int count = event->totalClearCnt();
    std::string text = std::to_string(count);
    if (tmpClearCount && !tmpClearCount->GetText().empty() && tmpClearCount->GetText() != text)
        engine::Tween::PunchScale(tmpClearCount->Owner(), {0.2f, 0.2f}, 0.25f);
    Write(tmpClearCount, text);
    if (sliderClearReward) sliderClearReward->SetValueSilently(count);
    size_t cells = refClearRewardItems.size(), goals = Goals().size();
    for (size_t i = 0; i < std::min(cells, goals); ++i)
        if (auto& cell = refClearRewardItems[cells - 1 - i]) cell->SetData(*event, Goals()[goals - 1 - i]);
}

void kzUIEventPage_SevenDayQuest::Receive(EventQuest_SevenDayQuest& quest) {
    const auto* event = As<Event>();
    if (!event) return;
    if (!event->isValid()) return KZUtils::Tell("Not_Valid_Event_Time");
    if (quest.Lock()) return KZUtils::Tell("BINGO_RECEIVED");
    if (!quest.HaveReward()) {
        EBehaviour goal = quest.Info().type;
        if (kzQuestUtil::IsShortCutQuest(goal)) kzQuestUtil::QuestShortcut(goal);
        return;
    }
    if (!event->HasCome(quest)) return KZUtils::Tell("Not_Enough_Login_Day");
    quest.ReceiveReward();
    Refresh();
}

void kzUIEventPage_SevenDayQuest::OnClickReceiveAllQuest() {
    const auto* event = As<Event>();
    if (!event) return;
    std::vector<Data::Reward> gain = EventCare::ClaimQuests(*event, _curEventQuestList);
    if (gain.empty()) return;  // a toast tells why, of the day that shows
    ShowGain(gain);
    if (int day = GetRewardDay(day_); day != day_) ShowDay(day);
}
void kzUIEventPage_SevenDayQuest::OnClickReceiveClearReward() {
    if (auto* event = As<Event>()) ShowGain(EventCare::ClaimGoals(*event));
}

}  // namespace Kazven::UI
