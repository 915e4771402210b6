#pragma once

#include <functional>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace Kazven::Data {
class Pet;
}

namespace Kazven::UI {

// A pet in its frame or on its card: picture, rank, attribute, level, grade, name. Any part may be missing.
class UIPetItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgFrame, ImgIcon, ImgAttr, ImgRank;
    std::vector<engine::Sprite> FrameByRank, RankByRank;  // R, U, E, L
    engine::Sprite FrameEmpty;
    std::vector<engine::Ref<engine::SceneObject>> ImgStars;
    engine::Ref<engine::Text> TextLv, TextName;
    engine::Ref<engine::SceneObject> ObjInUse, ObjSelect, ObjLock, ObjNew;
    engine::Ref<engine::Button> Btn;
    std::function<void()> OnClick;

    void SetPet(const Data::Pet& pet);
    void SetEmpty(bool isLocked);
    void SetInUse(bool isInUse);
    void SetSelect(bool isSelected);
    void SetNew(bool isNew);

    void Awake() override;
    void Describe(engine::Fields& f) override;

private:
    void ShowPet(bool shown);
};

}  // namespace Kazven::UI
