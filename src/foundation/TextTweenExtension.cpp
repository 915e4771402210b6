/*
 * Lets a label count from the number it shows to a new value, frame by frame. Each public function
 * reads the start back from the label's text in its own format, then Count hands it to a
 * LabelCount component on the label's object. That component keeps the final text from the
 * beginning, so a count that is cut short by hiding still ends on the right number.
 */
#include "foundation/TextTweenExtension.h"

#include <cmath>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Waits.h"
#include "engine/ui/Text.h"
#include "foundation/KZMath.h"
#include "foundation/KZUtils.h"

namespace Kazven::TextTweenExtension {

namespace {

std::string Shown(double value, eShowType showType) {
    switch (showType) {
        case eShowType::NORMAL: return engine::Format("{0:#}", value);
        case eShowType::NORMAL_COMMA: return engine::Format("{0:#,#0}", value);
        case eShowType::PERCENT: return engine::Format("{0:P2}", value);
        case eShowType::CONVERT_STRING: return KZUtils::ConvertDoubleToDisplay(value, 2, 2);
    }
    return "";
}

std::string ShownAtEnd(double target, eShowType showType) {
    // Only the last number is rounded down here: 1999.9 ends as 1,999.
    return Shown(showType == eShowType::NORMAL_COMMA ? std::floor(target) : target, showType);
}

// Counts on the label beside it. Nothing counts while it is hidden: the label would show an old number later.
class LabelCount final : public engine::Component {
public:
    void Begin(double start, double target, float duration, eShowType showType) {
        StopAllRoutines();
        end_ = target == 0 ? "0" : ShownAtEnd(target, showType);
        // Also keeps TweenValue from dividing by a duration of 0.
        if (target == 0 || duration <= 0 || !Owner().IsActive()) return Arrive();
        StartRoutine(TweenValue(start, target, duration, showType));
    }
    void OnDisable() override { Arrive(); }

private:
    engine::Task<> TweenValue(double current, double target, float duration, eShowType showType) {
        float t = 0;
        // The step comes before the first text, so the start is not shown again. From 100 to 200
        // in 1 second with frames of 0.25 seconds, the label shows 125, 150, 175 and then the
        // final text.
        while ((t += engine::Time::Delta() / duration) < 1) {
            Label().SetText(Shown(KZMath::Lerp(current, target, t), showType));
            co_await engine::NextFrame();
        }
        Arrive();
    }
    void Arrive() {
        // Taking the text out makes a second call do nothing, so hiding the label after the count
        // leaves its text alone.
        if (auto end = std::exchange(end_, {})) Label().SetText(*end);
    }
    engine::Text& Label() const { return *GetComponent<engine::Text>(); }

    std::optional<std::string> end_;  // what the label shows once it has counted
};

void Count(engine::Text& text, double start, float value, float duration, eShowType showType) {
    // One component per label is reused, so that Begin can stop the count before it.
    auto* count = text.GetComponent<LabelCount>();
    if (!count) count = &text.Owner().AddComponent<LabelCount>();
    count->Begin(start, value, duration, showType);
}

double ShownNumber(std::string_view text) { return KZUtils::ParseDouble(text).value_or(0); }

}  // namespace

void SetTween(engine::Text& text, float value, float duration) {
    Count(text, ShownNumber(text.GetText()), value, duration, eShowType::NORMAL);
}
void SetTweenComma(engine::Text& text, float value, float duration) {
    Count(text, ShownNumber(text.GetText()), value, duration, eShowType::NORMAL_COMMA);
}
void SetTweenPercent(engine::Text& text, float value, float duration) {
    std::string_view shown = text.GetText();
    if (!shown.empty()) shown.remove_suffix(1);  // the percent sign
    // Percent labels show a hundred times the value: 12.50% gives 12.5 and starts at 0.125.
    Count(text, ShownNumber(shown) / 100, value, duration, eShowType::PERCENT);
}
void SetTweenConvert(engine::Text& text, float value, float duration) {
    double start = 0;
    try {
        start = KZUtils::ConvertStringToDouble(text.GetText());
    } catch (const std::invalid_argument&) {
        // It shows no number yet.
    }
    Count(text, start, value, duration, eShowType::CONVERT_STRING);
}

}  // namespace Kazven::TextTweenExtension
