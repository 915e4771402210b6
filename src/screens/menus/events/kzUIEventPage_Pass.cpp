#include "screens/menus/events/kzUIEventPage_Pass.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "engine/motion/Animator.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "progress/events/EventCare.h"
#include "screens/menus/shop/ProductPurchase.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/Buttons.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIEventPage_Pass);
ENGINE_COMPONENT(kzUIEventPage_Pass_Reward);

using Data::kzEventPassRewardInfo;

namespace {

constexpr float BeforeThanks = 0.4f;   // seconds
constexpr float BetweenLocks = 0.05f;  // seconds from one that springs open to the next

}  // namespace

// --- a goal

void PassTrack::Describe(engine::Fields& f) {
    f("refItem", refItem)("objClear", objClear)("objLock", objLock)("objSelect", objSelect);
}
void kzUIEventPage_Pass_Reward::Describe(engine::Fields& f) {
    f("tmpQuestDesc", tmpQuestDesc)("tmpNumber", tmpNumber)("ColorDisable", ColorDisable);
    f("BackOn", BackOn)("BackOff", BackOff)("objWayIn", objWayIn)("objWayInOn", objWayInOn);
    f("objWayOut", objWayOut)("objWayOutOn", objWayOutOn)("normal", normal)("special", special)("Unlocking",
                                                                                                Unlocking);
}

void kzUIEventPage_Pass_Reward::SetData(const Data::kzIngameEvent_Pass& pass,
                                        const kzEventPassRewardInfo& info,
                                        const kzEventPassRewardInfo* next) {
    bool isReached = pass.Clear(info);
    for (auto& label : {tmpQuestDesc, tmpNumber})
        if (label) label->Color = isReached ? engine::Color{1, 1, 1} : ColorDisable;
    Write(tmpQuestDesc, pass.GetQuestDesc(info.questValue));
    Write(tmpNumber, std::to_string(info.index));
    Show(BackOn, isReached);
    Show(BackOff, !isReached);
    Show(objWayIn, info.index > 1);
    Show(objWayInOn, info.index > 1 && isReached);
    Show(objWayOut, next != nullptr);
    Show(objWayOutOn, next && pass.Clear(*next));
    auto show = [](const PassTrack& track, const Data::Reward& reward, bool isTaken, bool isOpen,
                   bool isLocked) {
        if (track.refItem) track.refItem->SetItem(reward);
        Show(track.objClear, isTaken);
        Show(track.objSelect, isOpen);
        Show(track.objLock, isLocked);
    };
    show(normal, info.rewardNormal, pass.IsGetReward_Normal(info), pass.HaveReward_Normal(info), false);
    show(special, info.rewardSpecial, pass.IsGetReward_Special(info), pass.HaveReward_Special(info),
         !pass.IsBuySpecial(info));
}

// --- the page

void kzUIEventPage_Pass::Describe(engine::Fields& f) {
    f("objTab", objTab)("refTab", refTab)("tmpTitle", tmpTitle)("tmpProductName", tmpProductName);
    f("btnPurchase", btnPurchase)("btnReceive", btnReceive)("refRewardListView", refRewardListView);
    f("objSliderProgressMaxDeco", objSliderProgressMaxDeco);
    f.Operation("OnClickReceiveReward", &kzUIEventPage_Pass::OnClickReceiveReward)
        .Operation("OnClickPurchase", &kzUIEventPage_Pass::OnClickPurchase);
}

void kzUIEventPage_Pass::Start() {
    if (refTab) refTab->OnToggle.Add(*this, [this](const std::string& step) { OnClickTab(step); });
}

void kzUIEventPage_Pass::OnShow() {
    const auto* pass = As<Pass>();
    if (!pass || !pass->passInfo) return;
    _passRewardInfoDic =
        Data::TotalEventsData::Instance()->GetEventPassRewardInfoDicByGroupId(pass->passInfo->id);
    CreateTabBtns();
    std::string start = std::to_string(GetStartIndex());
    if (refTab) refTab->InitialSelect(start);
    OnClickTab(start);
}

int kzUIEventPage_Pass::GetStartIndex() const {
    int start = 1;
    for (const auto& [step, rewards] : _passRewardInfoDic)
        if (std::ranges::any_of(rewards, [this](const auto& reward) { return As<Pass>()->Clear(*reward); }))
            start = std::max(start, step);
    return start;
}

std::string kzUIEventPage_Pass::NameOf(int step) const {
    return engine::Format("{0} {1}", As<Pass>()->info->name(), step);
}

void kzUIEventPage_Pass::CreateTabBtns() {
    if (!refTab || !objTab) return;
    for (auto& tab : tabs_)
        if (tab) engine::Destroy(*tab);
    tabs_.clear();
    refTab->Radios.clear();
    for (const Data::kzEventPassStepInfo& step : As<Pass>()->passInfo->stepInfo) {
        engine::SceneObject& tab = engine::Instantiate(*objTab, &refTab->Owner());
        std::string name = NameOf(step.index);
        for (const char* label : {"Off/Label", "On/Label"})
            if (auto* part = tab.Find(label)) part->GetComponent<engine::Text>()->SetText(name);
        auto* toggle = tab.GetComponent<engine::Toggle>();
        toggle->Group = refTab->RefToggleGroup;
        refTab->Radios.push_back({std::to_string(step.index), *toggle});
        tabs_.emplace_back(tab);
    }
    refTab->RegisterToggleEvent();
}

void kzUIEventPage_Pass::OnClickTab(const std::string& value) {
    const auto* pass = As<Pass>();
    if (!pass || !pass->passInfo) return;
    int index = KZUtils::GetIntFromObject(value);
    auto step = std::ranges::find(pass->passInfo->stepInfo, index, &Data::kzEventPassStepInfo::index);
    if (step == pass->passInfo->stepInfo.end()) return;
    _stepInfo = *step;
    Write(tmpTitle, NameOf(index));
    _curRewardList = _passRewardInfoDic.Get(index);
    ShowPurchase();
    Refresh();
    auto isReached = [pass](const auto& reward) { return pass->Clear(*reward); };
    auto reached = static_cast<int>(std::ranges::count_if(_curRewardList, isReached));
    Show(objSliderProgressMaxDeco, !_curRewardList.empty() && isReached(_curRewardList.back()));
    if (refRewardListView) refRewardListView->MoveTo(std::max(reached - 1, 0), 100, 0.3f);
}

void kzUIEventPage_Pass::ShowPurchase() {
    const auto* product = Data::ItemsData::Instance()->GetItemShopProduct(_stepInfo.productId);
    if (!btnPurchase || !product) return;
    Write(tmpProductName, product->Name());
    if (As<Pass>()->IsBuySpecial(_stepInfo.index))
        btnPurchase->SetMax(KZLocalization::GetConstString("Purchase_Done"));
    else
        btnPurchase->SetPurchase(ProductPurchase::PriceText(*product));
}

void kzUIEventPage_Pass::Refresh() {
    if (refRewardListView)
        refRewardListView->Show(
            static_cast<int>(_curRewardList.size()), [this](engine::SceneObject& row, int index) {
                auto* cell = row.GetComponent<kzUIEventPage_Pass_Reward>();
                const auto* pass = As<Pass>();
                auto at = static_cast<size_t>(index);
                if (!cell || !pass || at >= _curRewardList.size()) return;
                bool isLast = at + 1 == _curRewardList.size();
                cell->SetData(*pass, *_curRewardList[at], isLast ? nullptr : _curRewardList[at + 1].get());
            });
    const auto* pass = As<Pass>();
    ShowClaim(btnReceive, pass && std::ranges::any_of(_curRewardList, [pass](const auto& reward) {
                              return pass->HaveReward(*reward);
                          }));
    RefreshTabNoti();
    RefreshNoti();
}
void kzUIEventPage_Pass::RefreshTabNoti() {
    const auto* pass = As<Pass>();
    for (size_t i = 0; pass && i < tabs_.size(); ++i) {
        engine::SceneObject* badge = tabs_[i] ? tabs_[i]->Find("Badge") : nullptr;
        const Rewards* rewards = _passRewardInfoDic.Find(static_cast<int>(i) + 1);
        if (badge)
            badge->SetActive(rewards && std::ranges::any_of(*rewards, [pass](const auto& reward) {
                                 return pass->HaveReward(*reward);
                             }));
    }
}

void kzUIEventPage_Pass::OnClickReceiveReward() {
    if (auto* pass = As<Pass>()) ShowGain(EventCare::ClaimPass(*pass, _curRewardList));
}

void kzUIEventPage_Pass::OnClickPurchase() {
    const auto* product = Data::ItemsData::Instance()->GetItemShopProduct(_stepInfo.productId);
    // The popup can outlive the page.
    if (product)
        ProductPurchase::Open(*product, [self = engine::Ref(this)] {
            if (self) self->PurchaseComplete();
        });
}
void kzUIEventPage_Pass::PurchaseComplete() {
    GameManager::ForceSave();
    ShowPurchase();
    StartRoutine(OpenLocks());
}
engine::Task<> kzUIEventPage_Pass::OpenLocks() {
    // The store's thanks come a moment later, over the page.
    co_await engine::Seconds(BeforeThanks);
    const auto* screen = Owner().GetComponentInParent<KazvenUI>();
    co_await engine::Until([screen] { return UIManager::Instance()->Stack.Peek() == screen; });
    for (int i = 0; refRewardListView && i < refRewardListView->Count(); ++i) {
        engine::SceneObject* row = refRewardListView->RowOf(i);
        auto* goal = row ? row->GetComponent<kzUIEventPage_Pass_Reward>() : nullptr;
        if (!goal || !goal->Unlocking) continue;
        Show(goal->special.objLock, false);
        goal->Unlocking->Play("Unlock");
        co_await engine::Seconds(BetweenLocks);
    }
    Refresh();
}

}  // namespace Kazven::UI
