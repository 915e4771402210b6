#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/Transform.h"

namespace engine {

class LayoutController;

// The place of a widget: a rectangle hung into its parent's rectangle. y points up.
//
// `AnchorMin` and `AnchorMax` are points of the parent (0..1). With equal anchors `SizeDelta` is the size;
// with an anchor span the rectangle grows along, and `SizeDelta` is what it is larger than the span.
// `AnchoredPosition` is where the pivot lies, measured from the anchor point that the pivot chooses inside
// the span.
class RectTransform : public Transform {
public:
    // Stands where the plain object stood.
    explicit RectTransform(const Transform& plain);

    Vec2 AnchorMin() const { return anchorMin_; }
    Vec2 AnchorMax() const { return anchorMax_; }
    Vec2 Pivot() const { return pivot_; }
    Vec2 AnchoredPosition() const;
    Vec2 SizeDelta() const;

    void SetAnchors(Vec2 min, Vec2 max);
    void SetPivot(Vec2 pivot);
    void SetAnchoredPosition(Vec2 position);
    void SetSizeDelta(Vec2 size);
    // Distances of the lower left corner from `AnchorMin` and of the upper right one from `AnchorMax`.
    Vec2 OffsetMin() const { return AnchoredPosition() - SizeDelta() * pivot_; }
    Vec2 OffsetMax() const { return AnchoredPosition() + SizeDelta() * (Vec2{1, 1} - pivot_); }
    void SetOffsets(Vec2 min, Vec2 max);
    // Sets the size whatever the anchors are.
    void SetSize(Vec2 size);
    void SetWidth(float width) { SetSize({width, Size().y}); }
    void SetHeight(float height) { SetSize({Size().x, height}); }
    // Fills the parent.
    void Stretch();

    Vec2 Size() const;
    // The rectangle around the pivot, in own coordinates.
    Rect LocalRect() const {
        Vec2 size = Size();
        return {-(pivot_ * size), size};
    }
    // The rectangle in the world (of an unturned widget).
    Rect WorldRect() const;

    Vec3 LocalPosition() const override;
    void SetLocalPosition(Vec3 position) override;
    void CopyFrom(const Transform& other) override;

    // What sizes this rectangle or places its children, while it is active.
    void AddController(LayoutController& controller);
    void RemoveController(LayoutController& controller);
    // For controllers: sets place and size; others settle anew only when the size changes.
    void Place(Vec2 anchoredPosition, Vec2 size);

private:
    Vec2 ParentSize() const;
    Vec2 AnchorSpan() const { return anchorMax_ - anchorMin_; }
    // Layouts may place this rectangle; they do so before any value is read.
    void Settle() const;

    Vec2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f};
    Vec2 anchoredPosition_, sizeDelta_{100, 100};
    float z_ = 0;
    mutable Vec2 size_;  // as it was at that layout version
    mutable uint64_t sizeVersion_ = 0;
    std::vector<LayoutController*> controllers_;
};

// What places the children of a widget, or sizes the widget by its content. The rectangles that it governs
// ask it to settle before they answer, so that sizes and places are right the moment after any change.
class LayoutController {
public:
    virtual ~LayoutController() = default;
    virtual void SettleLayout() = 0;
};

// Counts up whenever something changes that layouts may depend on: a size, a text, what is active, the order
// of children. A layout that has settled since then need not do it again. Changes of plain fields which sizes
// depend on (the spacing of a layout, the size of letters, a picture) count once a frame, before it is drawn;
// who asks for the new sizes earlier calls LayoutChanged itself.
uint64_t LayoutVersion();
void LayoutChanged();

}  // namespace engine
