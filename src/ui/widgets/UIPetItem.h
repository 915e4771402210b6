#pragma once

#include <memory>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Callback.h"

namespace engine {
class Button;
class Image;
class Slider;
class Text;
}  // namespace engine

namespace Kazven::Data {
class Pet;
}

namespace Kazven::UI {

// A pet in its frame or on its card: picture, rank, attribute, level, grade, name, and how many copies its next
// grade takes. Pets that nobody owns are locked. Any part may be missing.
class UIPetItem : public engine::Component {
public:
    engine::Ref<engine::Image> ImgFrame, ImgIcon, ImgAttr, ImgRank;
    std::vector<engine::Sprite> FrameByRank, RankByRank;  // R, U, E, L
    engine::Sprite FrameEmpty;
    std::vector<engine::Ref<engine::SceneObject>> ImgStars;
    engine::Ref<engine::Text> TextLv, TextName, TextStack;
    engine::Ref<engine::Slider> SliderStack;
    engine::Ref<engine::SceneObject> ObjInUse, ObjSelect, ObjLock, ObjNew;
    engine::Ref<engine::Button> Btn;
    engine::Callback<void()> OnClick;

    // What the cell shows; not owned by it.
    std::shared_ptr<Data::Pet> CharacterData;

    virtual void SetDragonInfo(const std::shared_ptr<Data::Pet>& character);
    void SetOwned(bool isOwned);  // for choices that are open to every pet
    void SetEmpty(bool isLocked);
    void SetInUse(bool isInUse);
    virtual void SetSelectItem(bool b);
    void SetNew(bool isNew);

    void Awake() override;
    void Describe(engine::Fields& f) override;

protected:
    virtual void OnSetPetInfo() {}

private:
    void ShowPet(bool shown);
};

// Copies of a pet that something takes.
class UIPetStackItem final : public UIPetItem {
public:
    engine::Ref<engine::Text> TextStackCount;
    engine::Callback<void()> ClickCB;

    void SetCost(int cost);  // 0: how many there are
    void HandleClick();
    void Describe(engine::Fields& f) override;
};

// A pet's picture, or an empty place.
class UISimplePetItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgFrame, ImgIcon;
    engine::Ref<engine::SceneObject> objEmpty;

    void Initialize(const Data::Pet* pet);
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
