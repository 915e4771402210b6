#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Task.h"

namespace engine {
class Animator;
class Image;
class ParticleSystem;
class Text;
}  // namespace engine

namespace Kazven::Data {
class Pet;
}

namespace Kazven::UI {

// The banner that slides in when a pet uses its skill; others wait for their turn, each once.
class kzUICharacterSkill_TimeLine final : public engine::Component {
public:
    std::vector<engine::Sprite> backSprites;  // by attribute
    engine::Ref<engine::Animator> anim;       // its state "Play" ends with EndAnim
    engine::Ref<engine::Image> imgPet, imgBack;
    engine::Ref<engine::Text> textPet, textSkill;
    std::vector<engine::Ref<engine::ParticleSystem>> particles;  // by attribute
    // It comes at the height of the first of these areas in which no fighter has his middle, or else of the one
    // with the most room around its own.
    std::vector<engine::Ref<engine::SceneObject>> Places;

    void SetData(std::shared_ptr<Data::Pet> pet);
    void EndAnim();
    void DropQueue() { _petQueue.clear(); }  // the one that plays is the last
    void Clear();

    void Describe(engine::Fields& f) override;

private:
    // Not a routine of the banner, which is hidden meanwhile.
    static engine::Task<> Load(engine::Ref<kzUICharacterSkill_TimeLine> self, std::shared_ptr<Data::Pet> pet,
                               int turn);
    void Play(const Data::Pet& pet, const engine::Sprite& illustration);
    void MakeWay();

    std::deque<std::shared_ptr<Data::Pet>> _petQueue;
    std::shared_ptr<Data::Pet> playing_;
    int turn_ = 0;  // an illustration that arrives later than its turn shows nothing
};

}  // namespace Kazven::UI
