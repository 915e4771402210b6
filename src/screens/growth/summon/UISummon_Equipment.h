#pragma once

#include "screens/growth/summon/UISummon_All.h"

namespace engine {
class Image;
class Slider;
}  // namespace engine

namespace Kazven::Data {
class SummonLevel;
}

namespace Kazven::UI {

class ButtonColor;

// Summons of equipment: the more there have been, the better is what comes. Adverts pay for some each day.
class UISummon_Equipment : public UISummon_Base {
public:
    engine::Ref<engine::Text> TextExp, TextLv, TextAd;
    engine::Ref<engine::Slider> ExpSlider;
    engine::Ref<engine::SceneObject> ObjRewardNoti;
    engine::Ref<ButtonColor> BtnAd;
    std::vector<engine::Ref<engine::Image>> Prizes;  // the best that this level may bring

    void Refresh() override;
    void RefreshSummonLv();
    void OnClickSummonAD();
    void OnClickShowRate();
    void OnClickShowRewardPopup();
    void Describe(engine::Fields& f) override;
};

class UISummon_Book final : public UISummon_Equipment {
public:
    UISummon_Book() { Type = ESummonType::Book; }
};
class UISummon_Staff final : public UISummon_Equipment {
public:
    UISummon_Staff() { Type = ESummonType::Staff; }
};

}  // namespace Kazven::UI
