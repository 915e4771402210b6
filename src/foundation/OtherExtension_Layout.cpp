#include "engine/ui/Layout.h"
#include "foundation/Debug.h"
#include "foundation/OtherExtension.h"

namespace Kazven::OtherExtension {

void SetLayout(engine::LineLayout& layoutGroup, engine::RectTransform& rectTransform) {
    layoutGroup.SetEnabled(true);
    rectTransform.Size();  // what sizes the rectangle comes first
    layoutGroup.SettleLayout();
    layoutGroup.SetEnabled(false);
}

void Log(engine::TimeSpan stopwatch, std::string_view category) {
    DEBUG_ONLY(Debug::LogFormat("{0}: {1:F3} s", category, stopwatch.TotalSeconds()));
}

}  // namespace Kazven::OtherExtension
