/*
 * Lets widgets fly or glide to their place by shifting only how they are drawn. Begin sets an
 * offset and a countdown, Update runs it down, and Adjust applies the share of the offset that is
 * left. ArriveRows and GlideRows work out offsets for the rows of a list and hand them to Begin.
 */
#include "ui/widgets/Arrival.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/math/Ease.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"

namespace Kazven::UI {

ENGINE_COMPONENT(Arrival);

namespace {

constexpr float RowSeconds = 0.2f, GlideSeconds = 0.25f, FlightSeconds = 0.2f;
constexpr int FarthestGlide = 6;  // rows; what comes from further away has not been seen there

}  // namespace

void Arrival::Begin(engine::SceneObject& widget, engine::Vec2 from, float seconds, float delay, bool fades) {
    auto* arrival = widget.GetComponent<Arrival>();
    // A widget keeps its one Arrival, so a new flight overwrites one that is still under way.
    if (!arrival) arrival = &widget.AddComponent<Arrival>();
    arrival->from_ = from;
    arrival->seconds_ = seconds;
    arrival->left_ = delay + seconds;
    arrival->fades_ = fades;
}
void Arrival::FlyFromFinger(engine::SceneObject& widget) {
    const auto& touches = engine::Get<engine::Input>().Touches();
    if (!touches.empty())
        Begin(widget, touches.front().position - widget.GetTransform().Position().XY(), FlightSeconds, 0,
              false);
}
void Arrival::Update() { left_ = std::max(left_ - engine::Time::Delta(), 0.0f); }
float Arrival::Share() const {
    // During the delay left_ exceeds seconds_, and the clamp keeps the widget at its full
    // distance. Halfway through, OutCubic gives 0.875, so 10 of 80 pixels are left.
    float done = 1 - std::clamp(left_ / seconds_, 0.0f, 1.0f);
    return 1 - engine::Eased(engine::Ease::OutCubic, done);
}
void Arrival::Adjust(engine::Affine& place, engine::Color& tint) const {
    if (left_ <= 0) return;
    place = place * engine::Affine::Of(from_ * Share(), 0, {1, 1});
    if (fades_) tint.a *= 1 - Share();
}

// Rows that RowOf does not return use up no delay: with a gap of 0.05 those found start at 0,
// 0.05, 0.1.
void ArriveRows(engine::RecyclingList& list, engine::Vec2 from, float gap) {
    float delay = 0;
    for (int i = 0; i < list.Count(); ++i)
        if (engine::SceneObject* row = list.RowOf(i))
            Arrival::Begin(*row, from, RowSeconds, std::exchange(delay, delay + gap));
}

void GlideRows(engine::RecyclingList& list, const std::vector<int>& from) {
    if (!list.Row || !list.Row->GetRect()) return;
    int columns = std::max(list.Columns, 1);
    engine::Vec2 step = list.Row->GetRect()->Size() + list.Spacing;
    for (int i = 0; i < std::ssize(from); ++i) {
        engine::SceneObject* row = list.RowOf(i);
        int before = from[static_cast<size_t>(i)];
        if (!row || before == i) continue;
        if (before < 0) {
            Arrival::Begin(*row, {0, step.y}, GlideSeconds);
            continue;
        }
        // With 3 columns, an element that moves from 7 to 2 was in row 2, column 1 and is now in
        // row 0, column 2. down is 2 and right is -1, so it sets out two steps below and one to
        // the left; y points up, hence the minus.
        int down = std::clamp(before / columns - i / columns, -FarthestGlide, FarthestGlide);
        int right = before % columns - i % columns;
        Arrival::Begin(*row, {static_cast<float>(right) * step.x, static_cast<float>(-down) * step.y},
                       GlideSeconds, 0, false);
    }
}

}  // namespace Kazven::UI
