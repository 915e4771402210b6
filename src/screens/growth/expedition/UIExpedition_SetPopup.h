#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "data/framework/Reward.h"
#include "engine/routines/Callback.h"
#include "engine/ui/Text.h"
#include "items/expedition/ExpeditionTeam.h"
#include "ui/KazvenUI.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::Data {
class ExpeditionItem;
}

namespace Kazven::UI {

class ButtonColor;
class UIExpeditionPetItem;
class UIExpedition_ConditionItem;
class UIItemCommon;

// A place for a pet that goes. A touch takes it out again.
class UIExpedition_PetItem final : public engine::Component {
public:
    engine::Ref<UIExpeditionPetItem> RefPetItem;
    engine::Callback<void(int)> CLICK_CB;

    void SetItem(const Data::Pet& pet, int index);
    void SetEmpty();
    void OnClickItem();
    void Describe(engine::Fields& f) override;

private:
    int mIdx = -1;  // -1: nobody is here
};

// Chooses the pets for an expedition.
class UIExpedition_SetPopup final : public KazvenUI {
public:
    engine::Ref<engine::Text> TextName, TextTime;
    std::vector<engine::Ref<UIExpedition_PetItem>> PetItems;
    std::vector<engine::Ref<UIExpedition_ConditionItem>> Conditions;
    engine::Ref<engine::RecyclingList> RefPetList;
    engine::Ref<ButtonColor> BtnStart;

    // `startCallback` hears that they have set out.
    void SetPopup(Data::ExpeditionItem& item, std::function<void()> startCallback);
    void OnClickAutoSet();
    void OnClickStart();
    void Describe(engine::Fields& f) override;

private:
    void Refresh();
    void RefreshPetList();
    void RefreshCondition();
    void RefreshPetSet();

    Data::ExpeditionItem* mItem = nullptr;
    std::optional<Data::ExpeditionTeam> mTeam;
    std::vector<std::shared_ptr<Data::Pet>> mPetList;  // who could go, the most useful first
    engine::Callback<void()> START_CB;
};

// What an expedition has brought, and one more for watching a video.
class UIExpedition_RewardPopup final : public KazvenUI {
public:
    engine::Ref<UIItemCommon> RefItemNormal, RefItemAdReward;

    void SetPopup(const Data::Reward& reward);
    void OnClickOk();
    void OnClickShowAd();
    void Describe(engine::Fields& f) override;

private:
    Data::Reward mReward;
};

}  // namespace Kazven::UI
