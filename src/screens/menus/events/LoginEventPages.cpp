#include "screens/menus/events/LoginEventPages.h"

#include <algorithm>

#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "progress/events/EventCare.h"
#include "progress/events/TotalEventsData.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIEventPage_LoginEvent_7);
ENGINE_COMPONENT(kzUIEventPage_LoginEvent_28);
ENGINE_COMPONENT(kzUIEventPage_LoginEvent_List);

using Data::kzEventLoginInfo;
using Data::kzIngameEvent_Login;

void LoginEventPage::Describe(engine::Fields& f) {
    f("btnReward", btnReward).Operation("OnClickReward", &LoginEventPage::OnClickReward);
}
void LoginEventPage::Refresh() {
    RefreshRewardList();
    const auto* event = As<kzIngameEvent_Login>();
    bool isTaken = event && event->isGetReward;
    ShowClaim(btnReward, event != nullptr);
    if (btnReward && isTaken) btnReward->SetDone();
    if (btnReward) btnReward->SetText(KZLocalization::Get(isTaken ? "Screen/Claimed" : "Screen/Claim"));
    RefreshNoti();
}
const std::vector<kzEventLoginInfo>& LoginEventPage::Days() const {
    return Data::TotalEventsData::Instance()->GetEventLoginInfo(_info->info->tableId);
}

void LoginEventPage::ShowDay(kzUIEventPage_Reward& cell, const kzEventLoginInfo& day,
                             const char* text) const {
    const auto* event = As<kzIngameEvent_Login>();
    if (!event) return;
    using enum kzUIEventPage_Reward::State;
    auto state = day.day < event->loginDay   ? Past
                 : day.day > event->loginDay ? ToCome
                 : event->isGetReward        ? Taken
                                             : Open;
    cell.SetData(KZLocalization::ConstFormat(text, day.day), day.reward, state);
}

void LoginEventPage::OnClickReward() {
    auto* event = As<kzIngameEvent_Login>();
    if (!event) return;
    if (event->isGetReward) return KZUtils::Tell("ALREADY_GET_TODAY_REWARD");
    ShowGain(EventCare::ClaimToday(*event, Reason()));
}

void kzUIEventPage_LoginEvent_7::Describe(engine::Fields& f) {
    LoginEventPage::Describe(f);
    f("refRewards", refRewards);
}
void kzUIEventPage_LoginEvent_7::RefreshRewardList() {
    for (size_t i = 0; i < std::min(refRewards.size(), Days().size()); ++i)
        if (refRewards[i]) ShowDay(*refRewards[i], Days()[i], "EVENT_GET_REWARD_DAY");
}

void kzUIEventPage_LoginEvent_28::Describe(engine::Fields& f) {
    LoginEventPage::Describe(f);
    f("refRewards", refRewards)("refFinalReward", refFinalReward);
}
void kzUIEventPage_LoginEvent_28::OnShow() {
    if (refFinalReward && !Days().empty()) refFinalReward->SetItem(Days().back().reward);
    Refresh();
}
void kzUIEventPage_LoginEvent_28::RefreshRewardList() {
    for (size_t i = 0; i < std::min(refRewards.size(), Days().size()); ++i)
        if (refRewards[i]) ShowDay(*refRewards[i], Days()[i], "ATTEND_DAY_TOOLTIP");
}

void kzUIEventPage_LoginEvent_List::Describe(engine::Fields& f) {
    LoginEventPage::Describe(f);
    f("refGridView", refGridView);
}
void kzUIEventPage_LoginEvent_List::OnShow() {
    Refresh();
    const auto* event = As<kzIngameEvent_Login>();
    if (refGridView && event) refGridView->MoveTo(event->loginDay - 1);
}
void kzUIEventPage_LoginEvent_List::RefreshRewardList() {
    if (!refGridView) return;
    refGridView->Show(static_cast<int>(Days().size()), [this](engine::SceneObject& row, int index) {
        if (auto* cell = row.GetComponent<kzUIEventPage_Reward>())
            ShowDay(*cell, Days()[static_cast<size_t>(index)], "ATTEND_DAY_TOOLTIP");
    });
}

}  // namespace Kazven::UI
