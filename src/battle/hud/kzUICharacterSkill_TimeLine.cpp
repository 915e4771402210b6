#include "battle/hud/kzUICharacterSkill_TimeLine.h"

#include <algorithm>
#include <cmath>

#include "battle/core/GameManager.h"
#include "battle/units/CharacterProducer.h"
#include "combatants/units/CharacterBehaviour.h"
#include "data/framework/ResHelper.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "foundation/IngameUtil.h"
#include "stats/pets/Pet.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUICharacterSkill_TimeLine);

void kzUICharacterSkill_TimeLine::Describe(engine::Fields& f) {
    f("backSprites", backSprites)("anim", anim)("imgPet", imgPet)("imgBack", imgBack)("particles", particles);
    f("textPet", textPet)("textSkill", textSkill)("Places", Places);
    f.Operation("EndAnim", &kzUICharacterSkill_TimeLine::EndAnim);
}

void kzUICharacterSkill_TimeLine::SetData(std::shared_ptr<Data::Pet> pet) {
    if (playing_) {
        if (std::ranges::find(_petQueue, pet) == _petQueue.end()) _petQueue.push_back(std::move(pet));
        return;
    }
    playing_ = pet;
    Load(this, std::move(pet), ++turn_).Detach();
}
engine::Task<> kzUICharacterSkill_TimeLine::Load(engine::Ref<kzUICharacterSkill_TimeLine> self,
                                                 std::shared_ptr<Data::Pet> pet, int turn) {
    engine::Sprite illustration = co_await Data::AssetCatalogManager::GetSpriteAsync("Illust_" + pet->Code());
    if (self && self->turn_ == turn) self->Play(*pet, illustration);
}

void kzUICharacterSkill_TimeLine::Play(const Data::Pet& pet, const engine::Sprite& illustration) {
    auto attribute = static_cast<size_t>(pet.Attr());
    Owner().SetActive(true);
    MakeWay();
    if (imgPet) {
        imgPet->Picture = illustration;
        imgPet->SetNativeSize();
        imgPet->GetTransform().SetLocalPosition(pet.TableInfo->illustPos);
        imgPet->GetTransform().SetLocalScale(engine::Vec3(1, 1, 1) * pet.TableInfo->illustScale);
    }
    if (imgBack && attribute < backSprites.size()) imgBack->Picture = backSprites[attribute];
    if (textPet) textPet->SetText(pet.Name());
    if (textSkill) textSkill->SetText(pet.SkBucket->Skills.front()->Title());
    for (size_t i = 0; i < particles.size(); ++i) particles[i]->Owner().SetActive(i == attribute);
    if (anim) anim->Play("Play");
}
void kzUICharacterSkill_TimeLine::MakeWay() {
    Ingame::CharacterProducer* party = GameManager::Instance()->RefCharacterProducer.get();
    engine::Camera* camera = IngameUtil::sMainCamera.get();
    if (!party || !camera) return;
    float most = 0;
    for (const auto& place : Places) {
        engine::Rect area = place->GetRect()->WorldRect();
        float room = 1;  // share of the area's half height
        for (const auto& unit : party->CharacterBhList) {
            engine::Vec2 middle = camera->WorldToScreen(unit->GetTransform().Position().XY());
            if (area.Contains(middle))
                room = std::min(room, std::abs(middle.y - area.Center().y) / area.size.y * 2);
        }
        if (room <= most) continue;
        most = room;
        engine::Vec3 position = GetTransform().Position();
        GetTransform().SetPosition({position.x, area.Center().y, position.z});
    }
}
void kzUICharacterSkill_TimeLine::EndAnim() {
    playing_ = nullptr;
    if (_petQueue.empty()) return Owner().SetActive(false);
    auto next = _petQueue.front();
    _petQueue.pop_front();
    SetData(next);
}
void kzUICharacterSkill_TimeLine::Clear() {
    ++turn_;
    playing_ = nullptr;
    _petQueue.clear();
    Owner().SetActive(false);
}

}  // namespace Kazven::UI
