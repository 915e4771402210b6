#pragma once

#include <memory>
#include <stdexcept>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/motion/Tween.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Fields.h"

namespace Kazven::Core {

// The scene objects below which pooled objects lie; found by these names.
ENGINE_ENUM(EPoolParent, PoolingObject, CommonBulletPool, BossBulletPool, DragonBulletPool, VFXPool,
            CharacterUIPool, DamageTextPool, CurrencyPool, TutoDropPool, DropEventPool, RaidStageBulletPool,
            DropItemPool, GimmickDamagerPool, GimmickBulletPool, UIEventRollingPool)

// What every pooled entry can do, whatever its pool is.
class PoolObjectBase {
public:
    virtual ~PoolObjectBase() = default;
    virtual void ReturnToPool() = 0;
};

// One scene object made from a pool's template. It is asleep in the pool or awake in use. The pool and who
// uses it share the entry; one whose pool is gone, or has forgotten it, goes nowhere when it is returned.
//
// An entry that is woken with a value, such as the place where it appears, names the value's type as `TInfo`.
template <class TPool, class TObject, class TInfo = void>
class PoolObject;

template <class TPool, class TObject>
class PoolObject<TPool, TObject, void> : public PoolObjectBase, public std::enable_shared_from_this<TObject> {
public:
    bool inPool = false;
    engine::Ref<engine::SceneObject> instance;
    engine::Ref<TPool> objectPool;

    void SetReferences(TPool& pool) {
        objectPool = pool;
        SetReferences();
    }
    virtual void WakeUp() {}
    virtual void Sleep() {}
    void ReturnToPool() override {
        if (objectPool) objectPool->Push(this->shared_from_this());
    }

protected:
    // Looks up the components of `instance` once.
    virtual void SetReferences() {}
};

template <class TPool, class TObject, class TInfo>
class PoolObject : public PoolObject<TPool, TObject> {
public:
    using PoolObject<TPool, TObject>::WakeUp;
    virtual void WakeUp(const TInfo&) {}
};

// An entry whose object appears at a place, and is switched off while it is not needed.
template <class TPool, class TObject>
class PlacedPoolObject : public PoolObject<TPool, TObject, engine::Vec3> {
public:
    using PoolObject<TPool, TObject, engine::Vec3>::WakeUp;
    void WakeUp(const engine::Vec3& place) override {
        this->instance->GetTransform().SetPosition(place);
        this->instance->SetActive(true);
    }
    void Sleep() override { this->instance->SetActive(false); }
};

// Objects made from one template that are put to sleep and reused instead of destroyed. The oldest free entry
// goes first.
template <class TPool, class TObject, class TInfo = void>
class ObjectPool;

template <class TPool, class TObject>
class ObjectPool<TPool, TObject, void> : public engine::Component {
public:
    using Entry = std::shared_ptr<TObject>;

    engine::Ref<engine::SceneObject> prefab;
    int initialPoolCount = 0;
    EPoolParent PoolParent = EPoolParent::PoolingObject;
    std::vector<Entry> pool;

    void Describe(engine::Fields& f) override {
        f("prefab", prefab)("initialPoolCount", initialPoolCount)("PoolParent", PoolParent);
    }

    engine::SceneObject* Parent() const { return parent_.get(); }
    void SetParent(engine::SceneObject* parent) { parent_ = parent; }

    // Makes `initialPoolCount` sleeping entries ahead of use, once.
    void Initialize() {
        if (mInit) return;
        for (int i = 0; i < initialPoolCount; ++i) pool.push_back(CreateNewPoolObject());
        mInit = true;
    }
    virtual Entry Pop() {
        Entry entry = TakeFree();
        Base(*entry).WakeUp();
        return entry;
    }
    // Motions of the last user must not go on with the next one.
    virtual void Push(const Entry& poolObject) {
        poolObject->inPool = true;
        if (!poolObject->instance) return;
        engine::Tween::StopAllBelow(*poolObject->instance);
        poolObject->Sleep();
    }
    void ReturnToPoolAll() {
        for (const Entry& entry : std::vector(pool)) entry->ReturnToPool();
    }
    // Destroys all objects and forgets the entries, those in use included.
    void ClearPool() {
        for (const Entry& entry : pool) {
            engine::Destroy(entry->instance);
            entry->objectPool = nullptr;
        }
        pool.clear();
        mInit = false;
    }

protected:
    virtual void SetPoolObjectData(TObject&) {}

    // Entries override one of the two `WakeUp`, which hides the other one in them.
    static PoolObject<TPool, TObject>& Base(TObject& entry) { return entry; }

    Entry TakeFree() {
        // Entries whose object ended with its parent are of no use any more.
        std::erase_if(pool, [](const Entry& entry) { return !entry->instance; });
        for (const Entry& entry : pool)
            if (entry->inPool) {
                entry->inPool = false;
                return entry;
            }
        Entry made = CreateNewPoolObject();
        pool.push_back(made);
        made->inPool = false;
        return made;
    }

    Entry CreateNewPoolObject() {
        if (!parent_) parent_ = engine::FindObject(engine::EnumName(PoolParent));
        if (!parent_) throw std::runtime_error("there is no object " + engine::EnumName(PoolParent));
        if (!prefab) throw std::runtime_error("the pool " + Owner().Name + " has no template");
        auto entry = std::make_shared<TObject>();
        entry->instance = engine::Instantiate(*prefab, parent_.get());
        entry->inPool = true;
        Base(*entry).SetReferences(static_cast<TPool&>(*this));
        entry->Sleep();
        SetPoolObjectData(*entry);
        return entry;
    }

private:
    engine::Ref<engine::SceneObject> parent_;
    bool mInit = false;
};

template <class TPool, class TObject, class TInfo>
class ObjectPool : public ObjectPool<TPool, TObject> {
public:
    using ObjectPool<TPool, TObject>::Pop;
    virtual std::shared_ptr<TObject> Pop(const TInfo& info) {
        std::shared_ptr<TObject> entry = this->TakeFree();
        static_cast<PoolObject<TPool, TObject, TInfo>&>(*entry).WakeUp(info);
        return entry;
    }
};

}  // namespace Kazven::Core
