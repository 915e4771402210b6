#pragma once

#include <memory>

#include "engine/objects/Component.h"
#include "engine/ui/Image.h"

namespace Kazven::Ingame {
class _Buff;
}

namespace Kazven::UI {

// The icon of one buff, with the share of its time that has passed.
class BuffIcon final : public engine::Component {
public:
    engine::Ref<engine::Image> IconImg, TimeImg;

    void SetBuff(const std::shared_ptr<Ingame::_Buff>& buff);
    void ResetBuff();  // behind those that show
    bool Shows(const Ingame::_Buff& buff) const { return shown_.get() == &buff; }

    void Describe(engine::Fields& f) override;

private:
    std::shared_ptr<Ingame::_Buff> shown_;
};

// A row of at most ten icons.
namespace BuffIcons {

// Sets the icon of that buff anew, or puts one up.
void Refresh(engine::SceneObject* area, engine::SceneObject* iconTemplate,
             const std::shared_ptr<Ingame::_Buff>& buff);
void Remove(engine::SceneObject* area, const Ingame::_Buff& buff);

}  // namespace BuffIcons

}  // namespace Kazven::UI
