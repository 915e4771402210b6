#pragma once

#include "combatants/units/PartyBehaviour.h"

namespace Kazven::Data {
class Witch;
}

namespace Kazven::Ingame {

class IWitchLauncher;

// The player's witch. She has a weapon of her own and a barrier before her hit points; her death ends the
// stage.
class WitchBehaviour final : public PartyBehaviour {
public:
    inline static engine::Ref<WitchBehaviour> OnField;  // the last one that came

    engine::Ref<IWitchLauncher> WitchBulletLauncher;
    int NormalAttackCount = 0;

    std::shared_ptr<Data::Witch> WitchData() const;
    float Barrier() const override;

    void InitState() override;
    void InitData(const std::shared_ptr<Data::Character>& data) override;
    // False when there is no skeleton, or the unit was removed meanwhile.
    engine::Task<bool> InitSkeleton();
    void SetFiring(bool isFire) override;
    void OnDie(Damageable& damageable) override;
    void Revive() override;
    void ReviveBarrier();

    void LoadWitchSkinCostume();
    void LoadWitchWeapon();  // shows staff and book as they are worn
    void ClearWitchBulletPool();

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::Ingame
