#include "screens/menus/NotiIconHelper.h"

#include "data/framework/ResHelper.h"
#include "engine/objects/Scenes.h"
#include "screens/tutorials/TutorialManager.h"

namespace Kazven {

namespace {

constexpr const char* Address = "NotiIcon";

engine::SceneObject* BadgeOf(const engine::SceneObject& widget) {
    for (engine::SceneObject* child : widget.Children())
        if (child->OriginalName() == Address) return child;
    return nullptr;
}

}  // namespace

engine::Task<> NotiIconHelper::Initialize() {
    Instance()->badge_ = co_await Data::AssetCatalogManager::GetTemplateAsync(Address);
}

bool NotiIconHelper::PointingExist(const engine::SceneObject& widget) { return BadgeOf(widget) != nullptr; }
void NotiIconHelper::Pointing(engine::SceneObject& widget, bool checkTutorial) {
    const NotiIconHelper& self = *Instance();
    if (!self.badge_ || PointingExist(widget) ||
        (checkTutorial && !TutorialManager::IsViewRedPointCondition()))
        return;
    engine::Instantiate(*self.badge_, &widget);
}
void NotiIconHelper::Release(engine::SceneObject& widget) { engine::Destroy(BadgeOf(widget)); }

}  // namespace Kazven
