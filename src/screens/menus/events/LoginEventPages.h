#pragma once

#include <vector>

#include "engine/ui/RecyclingList.h"
#include "progress/events/EventKinds.h"
#include "screens/menus/events/EventCells.h"
#include "screens/menus/events/kzUIEventPage.h"

namespace Kazven::UI {

// A calendar of gifts. A tap, wherever it goes, takes today's.
class LoginEventPage : public kzUIEventPage {
public:
    engine::Ref<ButtonColor> btnReward;  // pale once today's is taken

    void OnShow() override { Refresh(); }
    void Refresh() override;
    virtual void RefreshRewardList() = 0;
    void OnClickReward();
    void Describe(engine::Fields& f) override;

protected:
    const std::vector<Data::kzEventLoginInfo>& Days() const;
    // `text` has a place for the number of the day.
    void ShowDay(kzUIEventPage_Reward& cell, const Data::kzEventLoginInfo& day, const char* text) const;
    virtual eItemLogResult Reason() const = 0;
};

// A cell for each day, placed in the template.
class kzUIEventPage_LoginEvent_7 final : public LoginEventPage {
public:
    std::vector<engine::Ref<kzUIEventPage_Reward>> refRewards;
    void RefreshRewardList() override;
    void Describe(engine::Fields& f) override;

protected:
    eItemLogResult Reason() const override { return eItemLogResult::I_EVENT_LOGIN_7; }
};

// The same for a month, with what waits at its end.
class kzUIEventPage_LoginEvent_28 final : public LoginEventPage {
public:
    std::vector<engine::Ref<kzUIEventPage_Reward>> refRewards;
    engine::Ref<UIItemCommon> refFinalReward;
    void OnShow() override;
    void RefreshRewardList() override;
    void Describe(engine::Fields& f) override;

protected:
    eItemLogResult Reason() const override { return eItemLogResult::I_EVENT_LOGIN_28; }
};

// As many days as there are, in a grid that scrolls.
class kzUIEventPage_LoginEvent_List final : public LoginEventPage {
public:
    engine::Ref<engine::RecyclingList> refGridView;
    void OnShow() override;
    void RefreshRewardList() override;
    void Describe(engine::Fields& f) override;

protected:
    eItemLogResult Reason() const override { return eItemLogResult::I_EVENT_LOGIN_LIST; }
};

}  // namespace Kazven::UI
