#pragma once

#include "engine/data/Enum.h"

namespace engine {
class Text;
}

// Labels that count from the number they show to another one.
namespace Kazven::TextTweenExtension {

ENGINE_ENUM(eShowType, NORMAL, NORMAL_COMMA, PERCENT, CONVERT_STRING)

// `duration` in seconds. 0 as the value shows at once. A new count ends the one that still runs on the label.
void SetTween(engine::Text& text, float value, float duration);         // 1235
void SetTweenComma(engine::Text& text, float value, float duration);    // 1,235
void SetTweenPercent(engine::Text& text, float value, float duration);  // 0.125 shows as 12.50%
void SetTweenConvert(engine::Text& text, float value, float duration);  // 1.23a

}  // namespace Kazven::TextTweenExtension
