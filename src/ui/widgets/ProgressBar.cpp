#include "ui/widgets/ProgressBar.h"

#include "engine/data/Format.h"
#include "engine/templates/Fields.h"
#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(ProgressBar);

void ProgressBar::Describe(engine::Fields& f) {
    f("GroupFull", GroupFull)("GroupMax", GroupMax)("slider", slider)("textFree", textFree);
    f("textValue", textValue)("textMax", textMax)("barImg", barImg)("FullColor", FullColor);
    f("DefaultColor", DefaultColor);
}
void ProgressBar::ShowTexts(bool isFree) {
    Show(textFree, isFree);
    Show(textValue, !isFree);
    Show(textMax, !isFree);
}
void ProgressBar::SetText(const std::string& text) {
    ShowTexts(true);
    Write(textFree, text);
}
void ProgressBar::SetValue(float value, float maxValue) {
    ShowTexts(false);
    Write(textValue, engine::Format("{0}", value));
    Write(textMax, engine::Format("/{0}", maxValue));
    SetFull(maxValue <= value);
    if (!slider) return;
    slider->Max = maxValue;
    slider->SetValueSilently(value);
}
void ProgressBar::SetFull(bool b) {
    Show(GroupFull, b);
    if (textValue) textValue->Color = b ? FullColor : DefaultColor;
}
void ProgressBar::SetMax(bool b) { Show(GroupMax, b); }
void ProgressBar::SetColor(bool bchangeColor) {
    if (barImg) barImg->Color = bchangeColor ? FullColor : DefaultColor;
}

}  // namespace Kazven::UI
