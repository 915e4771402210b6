#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Task.h"
#include "foundation/ConstIngame.h"
#include "foundation/MonoSingleton.h"

namespace Kazven::Ingame {

class CharacterBehaviour;

// Plays the effects of the fight: hits, explosions, deaths, buffs. Each has a pool of its own and goes home by
// itself. They keep their own pace, whatever the game's speed.
class VFXController final : public MonoSingleton<VFXController> {
public:
    std::vector<std::string> CommonEffectArray;  // loaded before play begins
    bool LoadDone = false;

    VFXController();
    ~VFXController() override;

    static int32_t StringToHash(std::string_view name) { return StringHash(name); }

    // An effect that is not loaded plays nothing.
    void Trigger(int32_t hash, engine::Vec3 position, float startDelay = 0, bool flip = false,
                 engine::SceneObject* parent = nullptr);
    void Trigger(std::string_view name, engine::Vec3 position, float startDelay = 0, bool flip = false,
                 engine::SceneObject* parent = nullptr) {
        Trigger(StringToHash(name), position, startDelay, flip, parent);
    }
    void UpdateController();  // once a frame

    engine::Task<> LoadCommonVFXList();
    // The effects of the unit's skill and launchers, or one more; until they are loaded they play nothing.
    void PoolingCharacterVFX(CharacterBehaviour& unit);
    void PoolingCharacterVFX(CharacterBehaviour& unit, const std::string& vfxName);
    // Frees what nobody else uses.
    void ClearCharacterVFX(CharacterBehaviour& unit);

    void ClearFXQueue();
    void ClearForMemory();

    void Describe(engine::Fields& f) override;

private:
    void Play(int32_t hash, engine::Vec3 position, bool flip, engine::SceneObject* parent);
    engine::Task<bool> AddVFX(std::string vfxName);
    engine::Task<> PoolFor(engine::Ref<CharacterBehaviour> unit, std::vector<std::string> names);

    struct Book;  // all effects and what plays of them
    std::unique_ptr<Book> book_;
};

}  // namespace Kazven::Ingame
