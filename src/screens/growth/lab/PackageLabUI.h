#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

namespace Kazven::UI {

// An entry of a menu that is on or off.
class PackageLabUI final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> OnImgObject, OffImgObject, ObjNoti;
    std::vector<engine::Ref<engine::SceneObject>> ObjOnItems;

    void SetImgOnOff(bool isOn);
    void SetOnItems(int idx, bool isOn);
    void SetNoti(bool b);
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
