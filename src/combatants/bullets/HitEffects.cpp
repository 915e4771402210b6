#include "combatants/bullets/HitEffects.h"

#include "battle/presentation/VFXController.h"
#include "data/profile/SettingData.h"

namespace Kazven::Ingame {

void PlayHitEffect(int32_t hash, engine::Vec3 place, engine::SceneObject* parent) {
    VFXController* effects = VFXController::Existing();
    if (hash != -1 && effects && Data::SettingData::UseHitVFX())
        effects->Trigger(hash, place, 0, false, parent);
}

}  // namespace Kazven::Ingame
