#pragma once

#include <vector>

#include "engine/core/App.h"
#include "engine/objects/Scenes.h"

namespace Kazven {

// The scene objects of all living MonoSingletons, in the order in which they woke. A restart of the game
// destroys them together.
std::vector<engine::Ref<engine::SceneObject>>& SingletonObjects();

// A component of which one instance lives at a time. It stands in a scene or is made at the first look, and
// survives changes of the scene.
template <class T>
class MonoSingleton : public engine::Component {
public:
    // The living instance, found or made. Once the game quits nothing is made any more: destroy hooks may get
    // nothing and have to test it.
    static T* Instance() {
        if (T* living = instance.get()) return living;
        instance = engine::FindComponent<T>();
        if (!instance && !engine::App::IsQuitting()) return Create();
        return instance.get();
    }
    // The living instance without looking for one or making one.
    static T* Existing() { return instance.get(); }

    bool IsDontDestroyOnLoad = true;

    void Awake() final {
        if (T* living = Instance(); living != this) {
            engine::Destroy(Owner());
            return;
        }
        if (IsDontDestroyOnLoad) Owner().KeepAcrossScenes();
        SingletonObjects().push_back(Owner());
        OnAwake();
    }
    void Describe(engine::Fields& f) override;

protected:
    // Start of the one instance.
    virtual void OnAwake() {}

    static T* Create() {
        engine::SceneObject& object = engine::CreateObject("@" + engine::ClassOf<T>().FullName());
        instance = object.AddComponent<T>();
        return instance.get();
    }

private:
    inline static engine::Ref<T> instance;
};

namespace Details {
void DescribeSingleton(engine::Fields& f, bool& isDontDestroyOnLoad);
}

template <class T>
void MonoSingleton<T>::Describe(engine::Fields& f) {
    Details::DescribeSingleton(f, IsDontDestroyOnLoad);
}

}  // namespace Kazven
