#include "battle/presentation/VFXController.h"

#include <algorithm>
#include <map>
#include <set>

#include "battle/core/GameManager.h"
#include "battle/presentation/VFXObject_ReleaseManager.h"
#include "combatants/bullets/Launchers.h"
#include "combatants/units/CharacterBehaviour.h"
#include "combatants/units/WitchBehaviour.h"
#include "data/framework/ResHelper.h"
#include "engine/core/Time.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "engine/sound/AudioSource.h"
#include "foundation/ObjectPool.h"
#include "foundation/PriorityQueue.h"
#include "stats/skills/SkillsData.h"
#include "ui/AudioController.h"
#include "ui/ScreenFader.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(VFXController);

namespace {

constexpr int ReadyInstances = 2;  // of each effect

class VFXObject;
class VFXInstancePool final : public Core::ObjectPool<VFXInstancePool, VFXObject> {};

// One effect that plays, or waits in its pool.
class VFXObject final : public Core::PoolObject<VFXInstancePool, VFXObject> {
public:
    double expires = 0;  // seconds since the start

    void WakeUp() override {
        instance->SetActive(true);
        for (const auto& particles : particleSystems_) {
            particles->Clear();
            particles->Play();
        }
        if (animation_) animation_->Play(animation_->StateName());
        // It rings out when the effect has gone home.
        if (audio_ && audio_->Clip) AudioController::PlayInBattle(audio_->Clip.Address());
    }
    void Sleep() override {
        if (auto manager = std::exchange(holder_, nullptr)) manager->Remove(*this);
        instance->SetParent(objectPool->Parent());
        instance->SetActive(false);
    }
    // The effect moves with the object, and goes home before the object ends.
    void Follow(engine::SceneObject& parent) {
        auto* manager = parent.GetComponent<VFXObject_ReleaseManager>();
        holder_ = manager ? *manager : parent.AddComponent<VFXObject_ReleaseManager>();
        holder_->Add(shared_from_this());
        instance->SetParent(&parent, true);
    }

protected:
    void SetReferences() override {
        for (auto* particles : instance->GetComponentsInChildren<engine::ParticleSystem>(true))
            particleSystems_.emplace_back(particles);
        animation_ = instance->GetComponentInChildren<engine::Animator>(true);
        audio_ = instance->GetComponentInChildren<engine::AudioSource>(true);
    }

private:
    std::vector<engine::Ref<engine::ParticleSystem>> particleSystems_;
    engine::Ref<engine::Animator> animation_;
    engine::Ref<engine::AudioSource> audio_;
    engine::Ref<VFXObject_ReleaseManager> holder_;
};

struct VFX {
    engine::Ref<VFXInstancePool> pool;
    float lifetime = 1;                           // seconds
    std::set<const engine::Object::Life*> users;  // units; the common effects are used by nobody and stay
};

struct RunningVFX {
    std::shared_ptr<VFXObject> vfx;
    double expires;  // one that came home early may play again, until later
    bool operator<(const RunningVFX& other) const { return expires < other.expires; }
};
struct PendingVFX {
    int32_t hash;
    engine::Vec3 position;
    double startAt;
    bool flip;
    engine::Ref<engine::SceneObject> parent;
    bool hasParent;
    bool operator<(const PendingVFX& other) const { return startAt < other.startAt; }
};

std::vector<std::string> EffectsOf(const CharacterBehaviour& unit) {
    std::vector<std::string> names{unit.VFXSkill, unit.VFXSkillCast};
    auto add = [&names](const ILauncherInfo* launcher) {
        if (launcher) std::ranges::move(launcher->AllEffectNames(), std::back_inserter(names));
    };
    if (auto* witch = dynamic_cast<const WitchBehaviour*>(&unit)) add(witch->WitchBulletLauncher.get());
    for (const auto& launcher : unit.SkillLauncherArray) add(launcher.get());
    for (const auto& launcher : unit.LauncherArray) add(launcher.get());
    return names;
}

}  // namespace

struct VFXController::Book {
    std::map<int32_t, VFX> effects;
    Utils::PriorityQueue<RunningVFX> running;
    Utils::PriorityQueue<PendingVFX> pending;
};

VFXController::VFXController() : book_(std::make_unique<Book>()) {}
VFXController::~VFXController() = default;

void VFXController::Describe(engine::Fields& f) {
    MonoSingleton::Describe(f);
    f("CommonEffectArray", CommonEffectArray);
}

// --- playing

void VFXController::Trigger(int32_t hash, engine::Vec3 position, float startDelay, bool flip,
                            engine::SceneObject* parent) {
    if (GameManager::IsAsleep() || !book_->effects.contains(hash)) return;
    if (startDelay > 0) {
        double startAt = engine::Time::SinceStart() + static_cast<double>(startDelay);
        book_->pending.Push({hash, position, startAt, flip, parent, parent != nullptr});
    } else {
        Play(hash, position, flip, parent);
    }
}

void VFXController::Play(int32_t hash, engine::Vec3 position, bool flip, engine::SceneObject* parent) {
    auto found = book_->effects.find(hash);
    if (found == book_->effects.end()) return;
    const VFX& effect = found->second;
    std::shared_ptr<VFXObject> played = effect.pool->Pop();
    engine::Transform& place = played->instance->GetTransform();
    engine::Vec3 scale = effect.pool->prefab->GetTransform().LocalScale();
    place.SetLocalScale({flip ? -scale.x : scale.x, scale.y, scale.z});
    place.SetPosition(position);
    if (parent) played->Follow(*parent);
    played->expires = engine::Time::SinceStart() + static_cast<double>(effect.lifetime);
    book_->running.Push({played, played->expires});
}

void VFXController::UpdateController() {
    double now = engine::Time::SinceStart();
    while (!book_->running.Empty() && book_->running.First().expires <= now) {
        RunningVFX over = book_->running.Pop();
        if (!over.vfx->inPool && over.vfx->expires == over.expires) over.vfx->ReturnToPool();
    }
    while (!book_->pending.Empty() && book_->pending.First().startAt <= now) {
        PendingVFX due = book_->pending.Pop();
        if (due.parent || !due.hasParent) Play(due.hash, due.position, due.flip, due.parent.get());
    }
}

void VFXController::ClearFXQueue() {
    while (!book_->running.Empty()) {
        RunningVFX playing = book_->running.Pop();
        if (!playing.vfx->inPool) playing.vfx->ReturnToPool();
    }
    book_->pending.Clear();
}
void VFXController::ClearForMemory() {
    ClearFXQueue();
    for (auto& [hash, effect] : book_->effects) {
        effect.pool->ClearPool();
        effect.pool->Initialize();
    }
}

// --- loading

engine::Task<bool> VFXController::AddVFX(std::string vfxName) {
    int32_t hash = StringToHash(vfxName);
    if (hash == 0 || book_->effects.contains(hash)) co_return hash != 0;
    engine::SceneObject* prefab = co_await Data::ResHelper::GetVFXPrefabAsync(vfxName);
    if (!prefab) co_return false;  // told by the loader
    if (book_->effects.contains(hash)) co_return true;
    auto& pool = Owner().AddComponent<VFXInstancePool>();
    pool.prefab = prefab;
    pool.PoolParent = Core::EPoolParent::VFXPool;
    pool.initialPoolCount = ReadyInstances;
    pool.Initialize();
    auto* particles = prefab->GetComponent<engine::ParticleSystem>();
    book_->effects[hash] = {pool, particles ? particles->Duration : 1, {}};
    co_return true;
}

engine::Task<> VFXController::LoadCommonVFXList() {
    for (size_t i = 0; i < CommonEffectArray.size(); ++i) {
        co_await AddVFX(CommonEffectArray[i]);
        ScreenFader::SetLoadingSlider(static_cast<float>(i + 1) /
                                      static_cast<float>(CommonEffectArray.size()));
    }
    for (const auto& [id, buff] : Data::SkillsData::Instance()->mBuffTable) {
        if (buff->vfxName.empty()) continue;
        buff->vfxHash = StringToHash(buff->vfxName);
        co_await AddVFX(buff->vfxName);
    }
    for (const auto& [id, skill] : Data::SkillsData::Instance()->SkillInfoDic)
        if (!skill->vfx.empty()) co_await AddVFX(skill->vfx);
    LoadDone = true;
}

void VFXController::PoolingCharacterVFX(CharacterBehaviour& unit) {
    StartRoutine(PoolFor(unit, EffectsOf(unit)));
}
void VFXController::PoolingCharacterVFX(CharacterBehaviour& unit, const std::string& vfxName) {
    if (!vfxName.empty()) StartRoutine(PoolFor(unit, {vfxName}));
}
engine::Task<> VFXController::PoolFor(engine::Ref<CharacterBehaviour> unit, std::vector<std::string> names) {
    for (const std::string& name : names) {
        int32_t hash = StringToHash(name);
        bool isCommon = book_->effects.contains(hash) && book_->effects[hash].users.empty();
        if (isCommon) continue;
        bool isThere = co_await AddVFX(name);
        if (!unit) co_return;
        if (!isThere) continue;
        book_->effects[hash].users.insert(unit.life().get());
    }
}

void VFXController::ClearCharacterVFX(CharacterBehaviour& unit) {
    for (auto entry = book_->effects.begin(); entry != book_->effects.end();) {
        VFX& effect = entry->second;
        if (effect.users.erase(unit.GetLife().get()) == 0 || !effect.users.empty()) {
            ++entry;
            continue;
        }
        effect.pool->ClearPool();
        engine::Destroy(effect.pool);
        entry = book_->effects.erase(entry);
    }
}

}  // namespace Kazven::Ingame
