#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace Kazven::Ingame {

// Marks where a skill will hit.
class SkillPreview final : public engine::Component {
public:
    void SetActive(bool b);
    void UpdatePreview(engine::Vec3 pos);
    void SetRotate(engine::Vec3 rotate);  // degrees
    void SetScale(engine::Vec3 scale);
};

// How a skill launcher shows its marker.
struct SkillPreviewSettings {
    engine::Ref<engine::SceneObject> PreviewTemplate;
    engine::Vec3 PreviewOffset, PreviewRotate, PreviewScale{1, 1, 1};
    engine::Ref<SkillPreview> mSkillPreview;

    // Made once, hidden, below the launcher.
    void MakePreview(engine::SceneObject& launcher);
    void ShowPreview(bool b);
    void DescribePreview(engine::Fields& f);
};

}  // namespace Kazven::Ingame
