#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/framework/Reward.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "progress/events/kzIngameEvent.h"

namespace Kazven::UI {

class ButtonColor;
class kzUITotalEvent;

// What the hub shows of an event: the component on the root of a page's template. Events whose rows name the
// same template share one page.
class kzUIEventPage : public engine::Component {
public:
    engine::Ref<kzUITotalEvent> _parent;
    std::shared_ptr<Data::kzIngameEvent> _info;

    virtual void OnShow() = 0;   // for `_info`
    virtual void Refresh() = 0;  // after a change
    virtual void OnHide() {}
    void SetSetter();  // fills the parts that pages have in common

protected:
    // The event as the kind that the page shows; nothing for another.
    template <class Event>
    Event* As() const {
        return dynamic_cast<Event*>(_info.get());
    }
    void RefreshNoti() const;  // the red dot of the event's tab
    // Shows what came, if anything did, and the page as it is now.
    void ShowGain(const std::vector<Data::Reward>& rewards);
    // Pale while nothing is to be had.
    static void ShowClaim(const engine::Ref<ButtonColor>& button, bool canClaim);
};

// A part of a page that looks the same for every event; on the page's own object.
class kzUIEventPage_Setter : public engine::Component {
public:
    virtual void SetData(const kzUIEventPage& page) = 0;
};

class kzUIEventPage_Setter_Banner final : public kzUIEventPage_Setter {
public:
    engine::Ref<engine::Image> imgBanner;
    void SetData(const kzUIEventPage& page) override;
    void Describe(engine::Fields& f) override;
};

class kzUIEventPage_Setter_Desc final : public kzUIEventPage_Setter {
public:
    engine::Ref<engine::Text> tmpDesc1, tmpDesc2, tmpDesc3;
    void SetData(const kzUIEventPage& page) override;
    void Describe(engine::Fields& f) override;
};

// The time left, every second; hidden for an event without an end.
class kzUIEventPage_Setter_Timer final : public kzUIEventPage_Setter {
public:
    engine::Ref<engine::Text> tmpTimer;
    engine::Ref<engine::SceneObject> objTimer;
    void SetData(const kzUIEventPage& page) override;
    void StopRemainTime() { _c_refreshRemainTime.Stop(); }
    void OnDisable() override { StopRemainTime(); }
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> RefreshRemainTime(engine::DateTime end);
    engine::Routine _c_refreshRemainTime;
};

}  // namespace Kazven::UI
