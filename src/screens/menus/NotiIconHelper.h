#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/routines/Task.h"
#include "foundation/Singleton.h"

namespace Kazven {

// Puts a red dot on a widget, at most one, and takes it off again. A newcomer is led by the guide and sees
// none yet.
class NotiIconHelper : public Singleton<NotiIconHelper> {
public:
    static engine::Task<> Initialize();

    static void Pointing(engine::SceneObject& widget, bool checkTutorial = true);
    static void Release(engine::SceneObject& widget);
    static void Pointing(const engine::Component& widget) { Pointing(widget.Owner()); }
    static void Release(const engine::Component& widget) { Release(widget.Owner()); }
    static bool PointingExist(const engine::SceneObject& widget);

private:
    engine::SceneObject* badge_ = nullptr;  // prototype
};

}  // namespace Kazven
