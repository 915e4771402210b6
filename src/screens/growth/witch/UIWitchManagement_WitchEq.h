#pragma once

#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kazven::Data {
class Equipment;
}

namespace Kazven::UI {

// What the witch wears in one place.
class UIWitchManagement_WitchEq final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgEquipIcon, ImgRank, ImgSelectFrame;
    std::vector<engine::Ref<engine::Image>> ImgStar;
    engine::Ref<engine::SceneObject> ObjNoti;
    engine::Ref<engine::Text> TextLv;

    void SetInfo(const Data::Equipment* equipment);  // hides while there is none
    void SetSelectFrame(bool active);
    void SetNoti(bool b);
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
