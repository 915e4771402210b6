#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/Button.h"
#include "foundation/enums/EContents.h"

namespace Kazven::UI {

// Guards the way to a content: a panel lies over the button until the player may enter.
class Locker : public engine::Component {
public:
    EContents Contents = EContents::None;
    // The button itself: it hides until then.
    engine::Ref<engine::SceneObject> PanelLock;
    engine::Ref<engine::Button> btn;  // opens the content; some screens wire their own

    void HandleLocker();
    void Lock();
    void UnLock();
    void CheckLock();
    // Shows a red dot when there is something to do behind it.
    bool RefreshNotify();

    void Awake() override;
    void Describe(engine::Fields& f) override;
};

// Opens a content.
class Shortcut final : public engine::Component {
public:
    EContents Contents = EContents::None;
    void GotoContents();
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
