#include "ui/widgets/ToolTipItem.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/draw/Window.h"
#include "engine/input/Input.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "foundation/KZLocalization.h"
#include "items/inventory/ItemInfo.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(ToolTipItem);

namespace {

// In reference pixels.
constexpr float Edge = 20;   // that the box keeps from the edge of the screen
constexpr float Arrow = 16;  // height of the arrow that points at what was touched

const engine::SceneObject* TopmostOn(const engine::SceneObject& widget) {
    return engine::Canvas::TopmostAt(widget.GetRect()->WorldRect().Center());
}

}  // namespace

void ToolTipItem::Describe(engine::Fields& f) {
    MonoSingleton::Describe(f);
    f("TfTooltip", TfTooltip)("RTArrow", RTArrow);
    f("textTitle", textTitle)("textDesc", textDesc)("textGet", textGet);
}

void ToolTipItem::HideTooltip() {
    if (TfTooltip) TfTooltip->SetActive(false);
}
void ToolTipItem::Update() {
    if (!TfTooltip || !TfTooltip->ActiveSelf() || engine::Time::FrameCount() == shownAt_) return;
    const auto& input = engine::Get<engine::Input>();
    auto isNew = [](const engine::Touch& touch) { return touch.phase == engine::TouchPhase::Began; };
    if (!beside_ || !beside_->IsActive() || topmost_ != TopmostOn(*beside_) ||
        over_ != UIManager::Instance()->Stack.Peek() || input.Wheel() != 0 ||
        std::ranges::any_of(input.Touches(), isNew))
        HideTooltip();
}

void ToolTipItem::ShowTooltip(const std::string& title, const std::string& desc, const std::string& get,
                              engine::Vec2 position, float reach) {
    if (!TfTooltip || !TfTooltip->GetRect()) return;
    shownAt_ = engine::Time::FrameCount();
    over_ = UIManager::Instance()->Stack.Peek();
    TfTooltip->SetActive(true);
    auto write = [](const engine::Ref<engine::Text>& label, const std::string& text) {
        if (!label) return;
        label->SetText(text);
        label->Owner().SetActive(!text.empty());
    };
    write(textTitle, title);
    write(textDesc, desc);
    write(textGet, desc.empty() ? "" : get);

    engine::RectTransform& box = *TfTooltip->GetRect();
    engine::Vec2 half = engine::Get<engine::Window>().ScreenSize() * 0.5f;
    engine::Vec2 place{std::clamp(position.x, -half.x + Edge, half.x - Edge),
                       std::clamp(position.y, -half.y + Edge, half.y - Edge)};
    engine::Vec2 size = box.Size();
    bool fitsRight = place.x + size.x < half.x;
    float below = std::max(0.2f, reach / size.y), above = std::max(0.1f, reach / size.y);
    bool roomBelow = place.y - (1 + below) * size.y > -half.y;
    // The box moves along until all of it is on the screen, and its arrow stays.
    float left = std::min(place.x - (fitsRight ? 0.1f : 0.9f) * size.x, half.x - Edge - size.x);
    float across = (place.x - std::max(left, -half.x + Edge)) / size.x;
    box.SetPivot({across, roomBelow ? 1 + below : -above});
    box.SetPosition({place.x, place.y, 0});

    if (!RTArrow || !RTArrow->GetRect()) return;
    engine::RectTransform& arrow = *RTArrow->GetRect();
    engine::Vec2 anchor{std::clamp(across, 0.1f, 0.9f), roomBelow ? 1.0f : 0.0f};
    arrow.SetAnchors(anchor, anchor);
    arrow.SetPivot({0.5f, 0.9f});
    arrow.SetAnchoredPosition({0, 0});
    arrow.SetLocalScale({1, roomBelow ? -1.0f : 1.0f, 1});  // its picture points down
}

void ToolTipItem::Show(const std::string& title, const std::string& desc, const std::string& get,
                       const engine::SceneObject& beside) {
    ToolTipItem* tooltip = Existing();
    if (!tooltip) return;
    tooltip->beside_ = beside;
    tooltip->topmost_ = TopmostOn(beside);
    engine::Rect rect = beside.GetRect()->WorldRect();
    tooltip->ShowTooltip(title, desc, get, rect.Center(), rect.size.y / 2 + Arrow);
}
void ToolTipItem::ShowItem(const Data::ItemInfo& item, const engine::SceneObject& beside) {
    Show(item.Name(), item.Desc(), item.get_desc.empty() ? "" : KZLocalization::Get(item.get_desc), beside);
}

}  // namespace Kazven::UI
