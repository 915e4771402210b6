#include "screens/menus/UIPost.h"

#include "data/profile/PostData.h"
#include "engine/data/Format.h"
#include "engine/routines/Waits.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/OtherExtension.h"
#include "items/inventory/ItemsData.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/gameserver/VirtualServerManager.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/Arrival.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIPostItem);
ENGINE_COMPONENT(UIPost);

using Data::PostData;

namespace {

bool IsBought(const Data::Post& post) {
    return post.RewardType == Data::ePostRewardType::Shop ||
           post.RewardType == Data::ePostRewardType::PurchaseReward;
}

}  // namespace

void UIPostItem::Describe(engine::Fields& f) {
    f("mTitleLabel", mTitleLabel)("mDescLabel", mDescLabel)("mRestDateLabel", mRestDateLabel);
    f("objRestDate", objRestDate)("imgRestDate", imgRestDate)("ColorRest", ColorRest)("ColorLastDay",
                                                                                      ColorLastDay);
    f("RefRewardItem", RefRewardItem);
    f.Operation("OnClickRecv", &UIPostItem::OnClickRecv);
}
void UIPostItem::SetPost(std::shared_ptr<Data::Post> post) {
    mPostInstance = std::move(post);
    auto words = [this](const std::string& text) {
        return mPostInstance->isLocalize ? KZLocalization::Get(text) : text;
    };
    Write(mTitleLabel, words(mPostInstance->Title));
    Write(mDescLabel, words(mPostInstance->Desc));
    Show(RefRewardItem, Data::ItemsData::Instance()->FindItemInfo(mPostInstance->Content().id) != nullptr);
    if (RefRewardItem) {
        RefRewardItem->SetItem(mPostInstance->Content());
        if (IsBought(*mPostInstance)) RefRewardItem->SetCountText("");
    }
    engine::DateTime end{mPostInstance->DateToDelete};
    Show(objRestDate, end < engine::DateTime::MaxValue());
    counting_.Stop();
    if (end < engine::DateTime::MaxValue()) counting_ = StartRoutine(CountDown(end));
}
engine::Task<> UIPostItem::CountDown(engine::DateTime end) {
    for (; VirtualServerManager::NOW() < end; co_await engine::RealSeconds(1)) {
        engine::TimeSpan left = end - VirtualServerManager::NOW();
        engine::Color color = left.ticks < engine::TimeSpan::TicksPerDay ? ColorLastDay : ColorRest;
        if (mRestDateLabel) mRestDateLabel->Color = color;
        if (imgRestDate) imgRestDate->Color = color;
        Write(mRestDateLabel, OtherExtension::ToLocalString(left));
    }
    Write(mRestDateLabel, "--");
}
void UIPostItem::OnClickRecv() {
    if (mPostInstance) ClickItemCB(mPostInstance);
}

void UIPost::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("mListView", mListView)("mPostRemainCount", mPostRemainCount)("mPostObject", mPostObject);
    f("mEmptyObject", mEmptyObject)("AllRecvBtn", AllRecvBtn);
    f.Operation("OnClickAllRecv", &UIPost::OnClickAllRecv);
}
void UIPost::OnStart() {
    ForceRefresh();
    KazvenFirebase::Instance()->_PostForceRefresh = [self = engine::Ref(this)] {
        if (self) self->ForceRefresh();
    };
}
void UIPost::OnDisable() { KazvenFirebase::Instance()->_PostForceRefresh = nullptr; }

void UIPost::ForceRefresh() {
    RefreshNoChangePos();
    if (mListView) mListView->MoveTo(0);
}
void UIPost::RefreshNoChangePos() {
    auto before = std::exchange(mlistPost, PostData::Instance()->GetListPostBox());
    Show(mPostObject, !mlistPost.empty());
    Show(AllRecvBtn, !mlistPost.empty());
    Show(mEmptyObject, mlistPost.empty());
    Write(mPostRemainCount,
          engine::Format("<color=#1B9A76>{0}</color> / 100", static_cast<int>(mlistPost.size())));
    if (!mListView) return;
    mListView->Show(static_cast<int>(mlistPost.size()), [this](engine::SceneObject& row, int idx) {
        auto* item = row.GetComponent<UIPostItem>();
        if (!item) return;
        item->ClickItemCB = [this](const auto& post) { OnClickRecv(post); };
        item->SetPost(mlistPost[static_cast<size_t>(idx)]);
    });
    if (!before.empty()) GlideRows(*mListView, before, mlistPost);
}

void UIPost::OnClickRecv(const std::shared_ptr<Data::Post>& post) {
    std::vector<Data::Reward> goods = PostData::Instance()->Claim(*post);
    RefreshNoChangePos();
    if (!goods.empty()) UIManager::OpenUIAcquision(goods);
}
void UIPost::OnClickAllRecv() {
    std::vector<Data::Reward> goods = PostData::Instance()->ClaimAll();
    if (goods.empty()) return KZUtils::Tell("POST_ONE_BY_ONE");
    RefreshNoChangePos();
    UIManager::OpenUIAcquision(goods);
}

}  // namespace Kazven::UI
