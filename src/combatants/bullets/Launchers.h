#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/routines/Callback.h"
#include "foundation/enums/EAttr.h"

namespace Kazven::Data {
class CharacterSkill;
}

namespace Kazven::Ingame {

class BulletPool;
class CharacterBehaviour;
class WitchBehaviour;

// What all launchers tell about the effects and the damage of their hits.
class ILauncherInfo {
public:
    virtual ~ILauncherInfo() = default;
    virtual std::string GetFireEffectName() const = 0;
    virtual std::string GetHitEffectName() const = 0;
    virtual std::string GetExplosionEffectName() const = 0;
    // Of what a launcher puts up besides.
    virtual std::vector<std::string> GetOtherEffectNames() const { return {}; }
    std::vector<std::string> AllEffectNames() const {
        std::vector<std::string> names = GetOtherEffectNames();
        names.insert(names.end(), {GetHitEffectName(), GetFireEffectName(), GetExplosionEffectName()});
        return names;
    }
    virtual float GetDamage() const = 0;
};

// The attacks of pets and monsters: fires for itself while it is switched on.
class ILauncher : public ILauncherInfo {
public:
    virtual void SetFireState(bool b) = 0;
    virtual void SetOwner(CharacterBehaviour& ownerBh) = 0;
    virtual void SetFacingLeft(bool b) = 0;
    virtual void SetCollisionTag(const std::string& tag) = 0;
    virtual void SetCollisionTag_Shield(const std::string& tag) = 0;
    virtual BulletPool* GetLauncherBulletPool() const = 0;
    virtual void SetLauncherBulletPool(BulletPool* pool) = 0;
    virtual void ImportVfxHash() = 0;
    virtual void ClearBulletPool() = 0;

    bool InValidFire = false;         // nobody can switch it
    engine::Callback<void()> FireCb;  // after each burst
    float FiringSpeed = 0;            // added to the interval of pets
};

// The witch's weapon.
class IWitchLauncher : public ILauncherInfo {
public:
    virtual void SetFireState(bool b) = 0;
    virtual void SetOwner(WitchBehaviour& ownerBh) = 0;
    virtual void ClearBulletPool() = 0;

    bool InValidFire = false;
    EAttr BulletAttr = EAttr::None;
};

// Fires a skill once whenever the unit casts it: bullets, a laser or shields.
class ISkillLauncher : public ILauncherInfo {
public:
    virtual void StartFire() = 0;
    virtual void SetOwner(CharacterBehaviour& ownerBh) = 0;
    virtual void SetFacingLeft(bool b) = 0;
    virtual void SetCollisionTag(const std::string& tag) = 0;
    virtual void SetCollisionTag_Shield(const std::string& tag) = 0;
    virtual void SetLauncherTag(const std::string& /*tag*/) {}
    virtual void ClearPool() = 0;
    virtual void ImportVfxHash() = 0;
    virtual void SetSkillPreview(bool b) = 0;  // where it will hit

    std::shared_ptr<Data::CharacterSkill> RefSkillInfo;  // the skill that is cast
};

}  // namespace Kazven::Ingame
