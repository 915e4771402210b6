#include "ui/MiniLoading.h"

#include "engine/input/InputGates.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

struct MiniLoading::Turning {
    engine::GateGuard back{engine::Gate::Back};
    engine::Ref<engine::SceneObject> picture;

    explicit Turning(engine::Ref<engine::SceneObject> shown) : picture(std::move(shown)) {
        if (picture) picture->SetActive(true);
    }
    ~Turning() {
        if (picture) picture->SetActive(false);
    }
};

MiniLoading::Guard MiniLoading::ShowMiniLoading() {
    MiniLoading& loading = *Instance();
    if (Guard shown = loading.shown_.lock()) return shown;
    if (!loading.picture_)
        if (const engine::SceneObject* prototype = engine::Templates::Find("MiniLoading"))
            loading.picture_ = engine::Instantiate(*prototype, &UIManager::Layer(ELayer::Loading));
    Guard shown = std::make_shared<Turning>(loading.picture_);
    loading.shown_ = shown;
    return shown;
}

MiniLoading::Guard MiniLoading::BlockInput() {
    struct Blocking {
        engine::GateGuard input{engine::Gate::All};
        Guard loading = ShowMiniLoading();
    };
    return std::make_shared<Blocking>();
}

}  // namespace Kazven::UI
