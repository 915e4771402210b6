#include "combatants/bullets/SkillPreview.h"

#include "engine/objects/Scenes.h"
#include "engine/templates/Fields.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(SkillPreview);

void SkillPreview::SetActive(bool b) { Owner().SetActive(b); }
void SkillPreview::UpdatePreview(engine::Vec3 pos) { GetTransform().SetLocalPosition(pos); }
void SkillPreview::SetRotate(engine::Vec3 rotate) { GetTransform().SetRotation(rotate.z); }
void SkillPreview::SetScale(engine::Vec3 scale) { GetTransform().SetLocalScale(scale); }

void SkillPreviewSettings::DescribePreview(engine::Fields& f) {
    f("PreviewTemplate", PreviewTemplate)("PreviewOffset", PreviewOffset)("PreviewRotate", PreviewRotate);
    f("PreviewScale", PreviewScale);
}
void SkillPreviewSettings::MakePreview(engine::SceneObject& launcher) {
    if (!PreviewTemplate || mSkillPreview) return;
    mSkillPreview = engine::Instantiate(*PreviewTemplate, &launcher).GetComponent<SkillPreview>();
    if (!mSkillPreview) return;
    mSkillPreview->SetActive(false);
    mSkillPreview->UpdatePreview(PreviewOffset);
    mSkillPreview->SetRotate(PreviewRotate);
    mSkillPreview->SetScale(PreviewScale);
}
void SkillPreviewSettings::ShowPreview(bool b) {
    if (mSkillPreview) mSkillPreview->SetActive(b);
}

}  // namespace Kazven::Ingame
