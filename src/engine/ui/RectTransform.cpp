/*
 * Works out the size and place of a rectangle from its anchors, pivot and offsets and from its
 * parent's rectangle. Reading the size or the anchored position settles layouts first, as these
 * may write the very fields that are about to be read. Changes of size, anchors or pivot count up
 * one shared version, and Size keeps its result until that number moves on.
 */
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/SceneObject.h"

namespace engine {

namespace {

// Starts above the 0 in a new rectangle's sizeVersion_, so that its first Size is worked out.
uint64_t layoutVersion = 1;

// The point inside the anchor span that the pivot chooses, measured from the parent's pivot.
Vec2 AnchorPoint(const RectTransform& rect, Vec2 parentSize, Vec2 parentPivot) {
    // With anchors 0.2 and 0.6, pivot 0.5 and a parent 200 wide with pivot 0.5, this gives 0.4
    // inside and -20 from the parent's pivot.
    Vec2 inside = rect.AnchorMin() + (rect.AnchorMax() - rect.AnchorMin()) * rect.Pivot();
    return (inside - parentPivot) * parentSize;
}

}  // namespace

uint64_t LayoutVersion() { return layoutVersion; }
void LayoutChanged() { ++layoutVersion; }

RectTransform::RectTransform(const Transform& plain)
    : Transform(plain.Owner()), anchoredPosition_(plain.LocalPosition().XY()), z_(plain.LocalPosition().z) {
    // Named in full because the override casts its argument to RectTransform, which a plain one is
    // not.
    Transform::CopyFrom(plain);
}

void RectTransform::AddController(LayoutController& controller) {
    if (std::ranges::find(controllers_, &controller) == controllers_.end())
        controllers_.push_back(&controller);
    LayoutChanged();
}
void RectTransform::RemoveController(LayoutController& controller) {
    std::erase(controllers_, &controller);
    LayoutChanged();
}

void RectTransform::Settle() const {
    // Own content may size this rectangle, and the parent's layout may place it.
    for (LayoutController* own : controllers_) own->SettleLayout();
    SceneObject* parent = Owner().Parent();
    if (parent && parent->GetRect())
        for (LayoutController* layout : parent->GetRect()->controllers_) layout->SettleLayout();
}

void RectTransform::Place(Vec2 anchoredPosition, Vec2 size) {
    anchoredPosition_ = anchoredPosition;
    SetSize(size);
}

Vec2 RectTransform::ParentSize() const {
    SceneObject* parent = Owner().Parent();
    return parent && parent->GetRect() ? parent->GetRect()->Size() : Vec2{};
}

Vec2 RectTransform::AnchoredPosition() const {
    Settle();
    return anchoredPosition_;
}

Vec2 RectTransform::SizeDelta() const {
    Settle();
    return sizeDelta_;
}

void RectTransform::SetAnchors(Vec2 min, Vec2 max) {
    if (anchorMin_ == min && anchorMax_ == max) return;
    anchorMin_ = min;
    anchorMax_ = max;
    LayoutChanged();
}
void RectTransform::SetPivot(Vec2 pivot) {
    if (pivot_ == pivot) return;
    pivot_ = pivot;
    LayoutChanged();
}
// Counts no layout change, since sizes do not depend on the place.
void RectTransform::SetAnchoredPosition(Vec2 position) { anchoredPosition_ = position; }
void RectTransform::SetSizeDelta(Vec2 size) {
    if (sizeDelta_ == size) return;
    sizeDelta_ = size;
    LayoutChanged();
}

void RectTransform::SetOffsets(Vec2 min, Vec2 max) {
    // Offsets 10 and -30 make a SizeDelta of -40; with pivot 0.5 the position becomes 10 - 20 =
    // -10.
    SetSizeDelta(max - min);
    anchoredPosition_ = min + sizeDelta_ * pivot_;
}

void RectTransform::SetSize(Vec2 size) { SetSizeDelta(size - AnchorSpan() * ParentSize()); }

void RectTransform::Stretch() {
    SetAnchors({0, 0}, {1, 1});
    SetOffsets({0, 0}, {0, 0});
}

Vec2 RectTransform::Size() const {
    if (sizeVersion_ == layoutVersion) return size_;
    // Taken before SizeDelta, which may settle layouts and so count the version up; the size is
    // then not kept, and the next call works it out again.
    uint64_t version = layoutVersion;
    size_ = SizeDelta();
    if (anchorMin_ != anchorMax_) size_ += AnchorSpan() * ParentSize();
    // While layouts are settling this may not be the last word.
    if (version == layoutVersion) sizeVersion_ = version;
    return size_;
}

Rect RectTransform::WorldRect() const { return ToWorld().Around(LocalRect()); }

Vec3 RectTransform::LocalPosition() const {
    Vec2 position = AnchoredPosition();
    SceneObject* parent = Owner().Parent();
    if (!parent || !parent->GetRect()) return {position, z_};
    return {AnchorPoint(*this, ParentSize(), parent->GetRect()->Pivot()) + position, z_};
}

// Takes away the anchor point that LocalPosition adds.
void RectTransform::SetLocalPosition(Vec3 position) {
    z_ = position.z;
    anchoredPosition_ = position.XY();
    SceneObject* parent = Owner().Parent();
    if (parent && parent->GetRect())
        anchoredPosition_ -= AnchorPoint(*this, ParentSize(), parent->GetRect()->Pivot());
}

void RectTransform::CopyFrom(const Transform& other) {
    Transform::CopyFrom(other);
    // The argument must be a RectTransform, as this cast does not check. Controllers are not
    // copied, and the cached size is outdated by LayoutChanged.
    const auto& rect = static_cast<const RectTransform&>(other);
    anchorMin_ = rect.anchorMin_;
    anchorMax_ = rect.anchorMax_;
    pivot_ = rect.pivot_;
    anchoredPosition_ = rect.anchoredPosition_;
    sizeDelta_ = rect.sizeDelta_;
    z_ = rect.z_;
    LayoutChanged();
}

}  // namespace engine
