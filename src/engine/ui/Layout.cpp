#include "engine/ui/Layout.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "engine/templates/Fields.h"

namespace engine {

ENGINE_COMPONENT(LayoutItem);
ENGINE_COMPONENT(HorizontalLayout);
ENGINE_COMPONENT(VerticalLayout);
ENGINE_COMPONENT(GridLayout);
ENGINE_COMPONENT(SizeFitter);

Vec2 PreferredSize(const SceneObject& widget, float width) {
    Vec2 wanted{-1, -1};
    for (const auto& component : widget.Components())
        if (auto* content = dynamic_cast<const LayoutContent*>(component.get());
            content && component->Enabled()) {
            Vec2 size = content->PreferredSize(width);
            wanted = {std::max(wanted.x, size.x), std::max(wanted.y, size.y)};
        }
    if (const auto* item = widget.GetComponent<LayoutItem>()) {
        if (item->Preferred.x >= 0) wanted.x = item->Preferred.x;
        if (item->Preferred.y >= 0) wanted.y = item->Preferred.y;
    }
    if (wanted.x >= 0 && wanted.y >= 0) return wanted;
    Vec2 has = widget.GetRect() ? widget.GetRect()->Size() : Vec2();
    return {wanted.x >= 0 ? wanted.x : has.x, wanted.y >= 0 ? wanted.y : has.y};
}

void LayoutItem::Describe(Fields& f) { f("Preferred", Preferred)("Flexible", Flexible)("Ignored", Ignored); }

void LayoutGroup::OnEnable() { Owner().MakeRect().AddController(*this); }
void LayoutGroup::OnDisable() { GetRect()->RemoveController(*this); }
void LayoutGroup::Describe(Fields& f) {
    f("Left", Left)("Top", Top)("Right", Right)("Bottom", Bottom)("Align", Align);
}

std::vector<LayoutGroup::Item> LayoutGroup::Measure(Vec2) const {
    std::vector<Item> items;
    for (size_t i = 0; i < Owner().ChildCount(); ++i) {
        SceneObject& child = Owner().Child(i);
        const auto* item = child.GetComponent<LayoutItem>();
        if (!child.ActiveSelf() || !child.GetRect() || (item && item->Ignored)) continue;
        items.push_back({child.GetRect(), {}, item ? item->Flexible : 0});
    }
    return items;
}

Vec2 LayoutGroup::PreferredSize(float width) const {
    Vec2 padding{Left + Right, Top + Bottom};
    Vec2 room{std::max(width - padding.x, 0.0f), 0};
    auto items = Measure(room);
    std::vector<Vec2> places(items.size());
    return Arrange(items, places, room) + padding;
}

void LayoutGroup::SettleLayout() {
    if (settling_ || settled_ == LayoutVersion()) return;
    settling_ = true;
    // An item that gets another width may want another height then.
    constexpr int MostRounds = 4;
    for (int round = 0; round < MostRounds; ++round) {
        uint64_t before = LayoutVersion();
        PlaceItems();
        if (LayoutVersion() == before) break;
    }
    settled_ = LayoutVersion();
    settling_ = false;
}

void LayoutGroup::PlaceItems() {
    Vec2 room = GetRect()->Size() - Vec2{Left + Right, Top + Bottom};
    auto items = Measure(room);
    std::vector<Vec2> places(items.size());
    Vec2 block = Arrange(items, places, room);
    auto share = [](int third) { return static_cast<float>(third) / 2; };
    int align = static_cast<int>(Align);
    Vec2 start = Vec2{Left, Top} + (room - block) * Vec2{share(align % 3), share(align / 3)};
    for (size_t i = 0; i < items.size(); ++i) {
        RectTransform& rect = *items[i].rect;
        rect.SetAnchors({0, 1}, {0, 1});
        Vec2 corner = start + places[i], size = items[i].size;  // upper left, y down
        rect.Place({corner.x + size.x * rect.Pivot().x, -(corner.y + size.y * (1 - rect.Pivot().y))}, size);
    }
}

void LineLayout::Describe(Fields& f) {
    LayoutGroup::Describe(f);
    f("Spacing", Spacing)("FitItems", FitItems)("Stretch", Stretch);
}

std::vector<LayoutGroup::Item> LineLayout::Measure(Vec2 room) const {
    auto items = LayoutGroup::Measure(room);
    float width = down_ && Stretch ? room.x : 0;
    for (Item& item : items)
        item.size = FitItems ? engine::PreferredSize(item.rect->Owner(), width) : item.rect->Size();
    return items;
}

Vec2 LineLayout::Arrange(std::vector<Item>& items, std::vector<Vec2>& places, Vec2 room) const {
    auto along = [this](Vec2& v) -> float& { return down_ ? v.y : v.x; };
    auto across = [this](Vec2& v) -> float& { return down_ ? v.x : v.y; };
    Vec2 block;
    float flexible = 0;
    for (Item& item : items) {
        along(block) += along(item.size);
        across(block) = std::max(across(block), across(item.size));
        flexible += item.flexible;
    }
    if (!items.empty()) along(block) += Spacing * static_cast<float>(items.size() - 1);
    float rest = along(room) - along(block);
    if (flexible > 0 && rest > 0) {
        for (Item& item : items) along(item.size) += rest * item.flexible / flexible;
        along(block) = along(room);
    }
    if (Stretch) across(block) = std::max(across(block), across(room));
    float pen = 0;
    int align = static_cast<int>(Align);
    float sideways = static_cast<float>(down_ ? align % 3 : align / 3) / 2;
    for (size_t i = 0; i < items.size(); ++i) {
        if (Stretch) across(items[i].size) = across(block);
        along(places[i]) = pen;
        across(places[i]) = (across(block) - across(items[i].size)) * sideways;
        pen += along(items[i].size) + Spacing;
    }
    return block;
}

void GridLayout::Describe(Fields& f) {
    LayoutGroup::Describe(f);
    f("CellSize", CellSize)("Spacing", Spacing)("Columns", Columns);
}

Vec2 GridLayout::Arrange(std::vector<Item>& items, std::vector<Vec2>& places, Vec2 room) const {
    Vec2 step = CellSize + Spacing;
    int fitting = step.x > 0 ? static_cast<int>((room.x + Spacing.x + 0.01f) / step.x) : 1;
    int columns = std::max(Columns > 0 ? Columns : fitting, 1);
    int count = static_cast<int>(items.size());
    for (int i = 0; i < count; ++i) {
        items[static_cast<size_t>(i)].size = CellSize;
        places[static_cast<size_t>(i)] =
            Vec2{static_cast<float>(i % columns), static_cast<float>(i / columns)} * step;
    }
    int rows = (count + columns - 1) / columns;
    return count == 0 ? Vec2{}
                      : Vec2{static_cast<float>(std::min(count, columns)), static_cast<float>(rows)} * step -
                            Spacing;
}

void SizeFitter::OnEnable() { Owner().MakeRect().AddController(*this); }
void SizeFitter::OnDisable() { GetRect()->RemoveController(*this); }
void SizeFitter::Describe(Fields& f) { f("Width", Width)("Height", Height)("Least", Least); }

void SizeFitter::SettleLayout() {
    if (settling_ || settled_ == LayoutVersion()) return;
    settling_ = true;
    RectTransform& rect = *GetRect();
    Vec2 has = rect.Size(), wanted = PreferredSize(Owner(), Width ? 0 : has.x);
    rect.Place(rect.AnchoredPosition(),
               {Width ? std::max(wanted.x, Least.x) : has.x, Height ? std::max(wanted.y, Least.y) : has.y});
    settled_ = LayoutVersion();
    settling_ = false;
}

}  // namespace engine
