#pragma once

#include <map>
#include <vector>

#include "engine/objects/Scenes.h"

namespace Kazven::Ingame {

// All pools of one kind in the running program, in the order of their making.
template <class Pool>
struct PoolList {
    std::vector<engine::Ref<Pool>> sPoolList;
    std::map<const engine::SceneObject*, engine::Ref<Pool>> s_PoolInstances;  // the first of each template

    void Add(Pool& pool) {
        sPoolList.emplace_back(pool);
        if (pool.prefab) s_PoolInstances.try_emplace(pool.prefab.get(), pool);
    }
    void Remove(const Pool& pool) {
        std::erase_if(sPoolList, [&pool](const auto& known) { return !known || known == &pool; });
        std::erase_if(s_PoolInstances,
                      [&pool](const auto& known) { return !known.second || known.second == &pool; });
    }
    // The pool of a template; made at the first look.
    Pool& GetObjectPool(engine::SceneObject& prefab, int initialPoolCount) {
        if (auto& known = s_PoolInstances[&prefab]) return *known;
        auto& pool = engine::CreateObject(prefab.Name + "_Pool").template AddComponent<Pool>();
        pool.prefab = prefab;
        pool.initialPoolCount = initialPoolCount;
        s_PoolInstances[&prefab] = pool;
        return pool;
    }

    // Of those in use, whatever the action does to pools.
    template <class Action>
    void ForAwake(Action action) {
        for (size_t i = 0; i < sPoolList.size(); ++i)
            for (size_t k = 0; sPoolList[i] && k < sPoolList[i]->pool.size(); ++k)
                if (auto entry = sPoolList[i]->pool[k]; !entry->inPool && entry->instance) action(*entry);
    }
    // Those in use go home.
    void ReturnAll() {
        ForAwake([](auto& entry) { entry.ReturnToPool(); });
    }
};

}  // namespace Kazven::Ingame
