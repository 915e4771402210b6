#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kazven::UI {

// Who is playing: portrait, frame and name, and how strong the witch is. A tap opens the profile.
class kzUIUserProfile final : public engine::Component {
public:
    engine::Ref<engine::Image> imgFrame, imgIcon;
    engine::Ref<engine::Text> tmpNick, textPower, textLevel;

    void SetAllInfo();
    void SetIconInfo();
    void SetNickInfo();
    void SetPowerInfo();
    void OnCickOpenProfile();
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
