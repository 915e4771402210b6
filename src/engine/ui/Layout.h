#pragma once

#include <vector>

#include "engine/data/Enum.h"
#include "engine/objects/Component.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// A component whose content has a size of its own: texts, pictures, layouts.
class LayoutContent {
public:
    virtual ~LayoutContent() = default;
    // `width`: the room for lines that break; 0: none breaks.
    virtual Vec2 PreferredSize(float width) const = 0;
};

// What a widget wants to be: its LayoutItem's size, else the largest of its contents, else the size it has.
Vec2 PreferredSize(const SceneObject& widget, float width = 0);

// Tells layouts what they should know of a widget.
class LayoutItem final : public Component {
public:
    Vec2 Preferred{-1, -1};  // -1: by the content
    float Flexible = 0;      // share of the room that is left over
    bool Ignored = false;    // the layout passes it over

    void Describe(Fields& f) override;
};

ENGINE_ENUM(LayoutAlign, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
            LowerCenter, LowerRight);

// Places the active children of a widget. Places are right whenever they are asked for.
class LayoutGroup : public Component, public LayoutController, public LayoutContent {
public:
    float Left = 0, Top = 0, Right = 0, Bottom = 0;  // padding
    LayoutAlign Align = LayoutAlign::UpperLeft;

    void SettleLayout() final;
    Vec2 PreferredSize(float width) const final;
    void OnEnable() override;
    void OnDisable() override;
    void Describe(Fields& f) override;

protected:
    struct Item {
        RectTransform* rect;
        Vec2 size;
        float flexible = 0;
    };
    virtual std::vector<Item> Measure(Vec2 room) const;
    // Places items in a block that begins at (0, 0), x to the right, y down; tells how large it is.
    virtual Vec2 Arrange(std::vector<Item>& items, std::vector<Vec2>& places, Vec2 room) const = 0;

private:
    void PlaceItems();

    uint64_t settled_ = 0;
    bool settling_ = false;
};

// One after the other, to the right or down.
class LineLayout : public LayoutGroup {
public:
    float Spacing = 0;
    bool FitItems = false;  // items get the size they want instead of the one they have
    bool Stretch = false;   // across the line they fill the room
    void Describe(Fields& f) override;

protected:
    explicit LineLayout(bool down) : down_(down) {}
    std::vector<Item> Measure(Vec2 room) const override;
    Vec2 Arrange(std::vector<Item>& items, std::vector<Vec2>& places, Vec2 room) const override;

private:
    bool down_;
};
class HorizontalLayout final : public LineLayout {
public:
    HorizontalLayout() : LineLayout(false) {}
};
class VerticalLayout final : public LineLayout {
public:
    VerticalLayout() : LineLayout(true) {}
};

class GridLayout final : public LayoutGroup {
public:
    Vec2 CellSize{100, 100};
    Vec2 Spacing;
    int Columns = 0;  // 0: as many as fit
    void Describe(Fields& f) override;

protected:
    Vec2 Arrange(std::vector<Item>& items, std::vector<Vec2>& places, Vec2 room) const override;
};

// Gives a widget the size that its content wants.
class SizeFitter final : public Component, public LayoutController {
public:
    bool Width = true, Height = true;
    Vec2 Least;  // never smaller

    void SettleLayout() override;
    void OnEnable() override;
    void OnDisable() override;
    void Describe(Fields& f) override;

private:
    bool settling_ = false;
    uint64_t settled_ = 0;
};

}  // namespace engine
