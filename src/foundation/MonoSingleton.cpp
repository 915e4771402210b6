#include "foundation/MonoSingleton.h"

#include "engine/templates/Fields.h"

namespace Kazven {

std::vector<engine::Ref<engine::SceneObject>>& SingletonObjects() {
    static std::vector<engine::Ref<engine::SceneObject>> objects;
    std::erase_if(objects, [](const auto& object) { return !object; });
    return objects;
}

void Details::DescribeSingleton(engine::Fields& f, bool& isDontDestroyOnLoad) {
    f("IsDontDestroyOnLoad", isDontDestroyOnLoad);
}

}  // namespace Kazven
