#pragma once

#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kazven::UI {

// A bar with "value / maximum" or a text, and marks for a full bar and a thing that is complete.
class ProgressBar final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> GroupFull, GroupMax;
    engine::Ref<engine::Slider> slider;
    engine::Ref<engine::Text> textFree, textValue, textMax;
    engine::Ref<engine::Image> barImg;
    engine::Color FullColor, DefaultColor;

    void SetText(const std::string& text);
    void SetValue(float value, float maxValue);
    void SetFull(bool b);
    void SetMax(bool b);
    void SetColor(bool bchangeColor);
    void Describe(engine::Fields& f) override;

private:
    void ShowTexts(bool isFree);
};

}  // namespace Kazven::UI
