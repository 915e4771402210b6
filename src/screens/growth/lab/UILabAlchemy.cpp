#include "screens/growth/lab/UILabAlchemy.h"

#include <numeric>

#include "engine/data/Format.h"
#include "engine/input/InputGates.h"
#include "engine/motion/Animator.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "foundation/Const.h"
#include "foundation/KZLocalization.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "screens/growth/lab/kzUILabAlchemyResultPopup.h"
#include "ui/AudioController.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/ToolTipItem.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UILabAlchemy);
ENGINE_COMPONENT(UILabAlchemy_RateItem);
ENGINE_COMPONENT(UILabAlchemyRatePopup);

using Data::ItemsData;
using Data::LabsData;

void UILabAlchemy::Describe(engine::Fields& f) {
    f("BtnAlchemy_1", BtnAlchemy_1)("BtnAlchemy_10", BtnAlchemy_10)("BtnAlchemy_30", BtnAlchemy_30);
    f("Cauldron", Cauldron);
    f.Operation("OnClickAlchemy", &UILabAlchemy::OnClickAlchemy)
        .Operation("OnClickRatePopup", &UILabAlchemy::OnClickRatePopup);
}

void UILabAlchemy::Refresh() {
    SetBtn(BtnAlchemy_1, 1);
    SetBtn(BtnAlchemy_10, 10);
    SetBtn(BtnAlchemy_30, 30);
    REFRESHNOTI_CB();
}
void UILabAlchemy::SetBtn(const engine::Ref<PayableButton>& btn, int cnt) {
    if (!btn) return;
    btn->SetCost(ItemsData::ITEM_ID_OBSIDIAN, static_cast<double>(Const::LAB_ALCHEMY_COST) * cnt, true);
    btn->SetBuyText(engine::Format(KZLocalization::GetConstString("ALCHEMY_N"), cnt));
}

void UILabAlchemy::OnClickAlchemy(int cnt) {
    std::vector<Data::Reward> rewards = LabsData::Instance()->DoAlchemy(cnt);
    if (rewards.empty()) return;
    Refresh();
    StartRoutine(ShowResult(std::move(rewards)));
}
engine::Task<> UILabAlchemy::ShowResult(std::vector<Data::Reward> rewards) {
    if (Cauldron) {
        engine::GateGuard touches(engine::Gate::Touches), back(engine::Gate::Back);
        Cauldron->Play("Brew");
        AudioController::Play("Sfx/brew");
        co_await engine::Seconds(Cauldron->StateLength());
    }
    auto* popup = UIManager::Open<kzUILabAlchemyResultPopup>("UIAlchemyResult", EUIOpenType::UNDER_TOPBAR);
    if (!popup) co_return;
    popup->ShowResult(std::move(rewards));
    popup->OnClose = [self = engine::Ref(this)] {
        if (self) self->Refresh();
    };
}
void UILabAlchemy::OnClickRatePopup() { UIManager::Open("UIAlchemyRatePopup", EUIOpenType::POPUP); }

// --- the odds

void UILabAlchemy_RateItem::Describe(engine::Fields& f) {
    f("ImgIcon", ImgIcon)("TextItemName", TextItemName)("TextRate", TextRate);
    f.Operation("OnClickItem", &UILabAlchemy_RateItem::OnClickItem);
}
void UILabAlchemy_RateItem::SetItem(const Data::Reward& reward, double rate) {
    mItemInfo = ItemsData::Instance()->FindItemInfo(reward.id);
    Picture(ImgIcon, UIManager::GetItemSprite(reward.id));
    bool isRange = reward.min_max_type == Data::ERewardMinMaxType::USE_MIN_MAX;
    std::string count = isRange ? engine::Format("{0} ~ {1}", reward.min_count, reward.max_count)
                                : engine::Format("{0}", reward.count);
    if (mItemInfo) Write(TextItemName, engine::Format("{0} x{1}", mItemInfo->Name(), count));
    Write(TextRate, engine::Format("{0:P2}", rate));
}
void UILabAlchemy_RateItem::OnClickItem() {
    if (mItemInfo) ToolTipItem::ShowItem(*mItemInfo, Owner());
}

void UILabAlchemyRatePopup::Describe(engine::Fields& f) {
    f("TfRateContents", TfRateContents)("ObjRateItem", ObjRateItem);
}
void UILabAlchemyRatePopup::Start() {
    const auto& pools = LabsData::Instance()->LabAlchemyInfoList;
    if (pools.empty() || !ObjRateItem) return;
    const Data::Lab_AlchemyInfo& pool = pools.front();
    double sum = std::accumulate(pool.PoolRateArray.begin(), pool.PoolRateArray.end(), 0.0);
    for (size_t i = 0; i < pool.PoolRewardArray.size(); ++i) {
        auto* row =
            engine::Instantiate(*ObjRateItem, TfRateContents.get()).GetComponent<UILabAlchemy_RateItem>();
        if (!row) return;
        row->SetActive(true);
        row->SetItem(pool.PoolRewardArray[i], pool.PoolRateArray[i] / sum);
    }
}

}  // namespace Kazven::UI
