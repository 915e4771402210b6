#include "screens/menus/events/kzUIEventPage.h"

#include "engine/routines/Waits.h"
#include "foundation/OtherExtension.h"
#include "online/gameserver/VirtualServerManager.h"
#include "screens/menus/events/kzUITotalEvent.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIEventPage_Setter_Banner);
ENGINE_COMPONENT(kzUIEventPage_Setter_Desc);
ENGINE_COMPONENT(kzUIEventPage_Setter_Timer);

void kzUIEventPage::SetSetter() {
    if (!_info || !_parent) return;
    for (engine::Component* part : Owner().GetComponents<engine::Component>())
        if (auto* setter = dynamic_cast<kzUIEventPage_Setter*>(part)) setter->SetData(*this);
}
void kzUIEventPage::RefreshNoti() const {
    if (_parent && _info) _parent->RefreshNoti(_info->key);
}
void kzUIEventPage::ShowGain(const std::vector<Data::Reward>& rewards) {
    if (rewards.empty()) return;
    UIManager::OpenUIAcquision(rewards);
    Refresh();
}
void kzUIEventPage::ShowClaim(const engine::Ref<ButtonColor>& button, bool canClaim) {
    if (button) canClaim ? button->SetNormal() : button->SetDisable();
}

void kzUIEventPage_Setter_Banner::Describe(engine::Fields& f) { f("imgBanner", imgBanner); }
void kzUIEventPage_Setter_Banner::SetData(const kzUIEventPage& page) {
    if (imgBanner) page._parent->GetBanner(*imgBanner, page._info->info->banner);
}

void kzUIEventPage_Setter_Desc::Describe(engine::Fields& f) {
    f("tmpDesc1", tmpDesc1)("tmpDesc2", tmpDesc2)("tmpDesc3", tmpDesc3);
}
void kzUIEventPage_Setter_Desc::SetData(const kzUIEventPage& page) {
    const Data::kzIngameEventInfo& event = *page._info->info;
    Write(tmpDesc1, event.desc_1());
    Write(tmpDesc2, event.desc_2());
    Write(tmpDesc3, event.desc_3());
}

void kzUIEventPage_Setter_Timer::Describe(engine::Fields& f) {
    f("tmpTimer", tmpTimer)("objTimer", objTimer);
}
void kzUIEventPage_Setter_Timer::SetData(const kzUIEventPage& page) {
    const Data::kzIngameEvent& event = *page._info;
    engine::DateTime end = event.info->is_custom ? engine::DateTime{event.expireTick} : event.info->endTime;
    bool hasEnd = end != engine::DateTime::MaxValue();
    Show(objTimer, hasEnd);
    StopRemainTime();
    if (hasEnd) _c_refreshRemainTime = StartRoutine(RefreshRemainTime(end));
}
engine::Task<> kzUIEventPage_Setter_Timer::RefreshRemainTime(engine::DateTime end) {
    for (;;) {
        Write(tmpTimer, OtherExtension::TOLocalStringSpendTimeShort(end - VirtualServerManager::NOW()));
        co_await engine::Seconds(1);
    }
}

}  // namespace Kazven::UI
