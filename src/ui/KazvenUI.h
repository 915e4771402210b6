#pragma once

#include <string_view>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Callback.h"
#include "engine/templates/Fields.h"
#include "foundation/enums/EContents.h"

namespace Kazven::UI {

// Which layer a screen lies on: all popups are above all other screens. Those under the menu and under the top
// bar keep the latter in sight.
ENGINE_ENUM(EUIOpenType, UNDER_UI_STACK, UNDER_MENU, UNDER_TOPBAR, POPUP)

// Base of every screen and popup: the component on the root of its template. UIManager::Open makes it:
//
//     OnPush                  inside Open, on the stack only
//     what the opener fills   right after Open
//     OnPreStart, OnStart     before its first frame
//     OnHide, OnShow          when another screen covers it, and when it is on top again
//     OnPop                   when it is closed; its object ends here
//     OnClose                 after that, whatever has ended it
//
// Overrides of OnPop and OnDestroy call the base first. A screen off the stack hears neither OnPush, OnHide,
// OnShow nor OnPop.
class KazvenUI : public engine::Component {
public:
    EUIOpenType OpenType = EUIOpenType::POPUP;
    bool OnStack = false;
    bool Active = false;               // the top of the stack
    std::vector<int> Currency_Ids;     // items shown in the top bar while this screen is on top
    engine::Callback<void()> OnClose;  // when it has ended, but not when the program quits

    // Closes the screen; on the stack, the top one.
    void Close();

    // Shows other currencies, as a tab of the screen may want to; none: those of the template again.
    void SetCurrency(const std::vector<int>& ids);
    void ResetCurrency() { SetCurrency({}); }

    virtual void OnPreStart() {}
    virtual void OnStart() {}
    virtual void OnHide() {}
    virtual void OnPop();
    virtual void OnPush() {}
    virtual void OnShow() {}
    // A shortcut has opened the screen for that content: choose its tab, fill it. Runs right after Open.
    virtual void OnGotoContents(EContents) {}

    void Start() final;
    void OnDestroy() override;
    void Describe(engine::Fields& f) override;

private:
    friend class UIManager;

    std::vector<int> _orgCurrency;  // of the template
};

// For templates that need no class of their own.
class UICommon : public KazvenUI {};

// Something that the back key ends as if it were a screen.
class UICallback : public KazvenUI {
public:
    engine::Callback<void()> PopCallback;
    void OnPop() override;
};

// The screens that lie on each other; the back key closes the top one. UIManager drives it.
class UIStack {
public:
    int Count() const { return static_cast<int>(Screens().size()); }
    // The top one, or nothing.
    KazvenUI* Peek() const { return Screens().empty() ? nullptr : m_stack.back().get(); }
    void Push(KazvenUI& panel);
    // Ends the top one.
    void Pop();
    // Closes all that lie here now, from the top. What one of them opens as it ends stays.
    void CloseAll();
    bool Contains(const KazvenUI& panel) const;
    // By the name of its template.
    engine::SceneObject* GetUI(std::string_view name) const;
    bool Exist(std::string_view name) const { return GetUI(name) != nullptr; }

    // From the lowest to the top one. Those that ended without being closed are not among them.
    const std::vector<engine::Ref<KazvenUI>>& Screens() const;

private:
    mutable std::vector<engine::Ref<KazvenUI>> m_stack;
};

}  // namespace Kazven::UI
