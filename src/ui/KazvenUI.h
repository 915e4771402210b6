#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Fields.h"
#include "foundation/enums/EContents.h"

namespace Kazven::UI {

// Which layer a screen lies on: all popups are above all other screens.
ENGINE_ENUM(EUIOpenType, UNDER_UI_STACK, UNDER_MENU, UNDER_TOPBAR, POPUP)

// Base of every screen. On the stack it hears when another one covers it and when it is on top again.
class KazvenUI : public engine::Component {
public:
    EUIOpenType OpenType = EUIOpenType::POPUP;
    bool OnStack = false;
    bool Active = false;            // the top of the stack
    std::vector<int> Currency_Ids;  // shown in the top bar while this screen is on top
    std::function<void()> OnClose;  // when it has ended, but not when the program quits

    // Closes the screen; on the stack, the top one.
    void Close();

    virtual void OnPreStart() {}
    virtual void OnStart() {}
    virtual void OnHide() {}
    virtual void OnPop();  // ends the screen
    virtual void OnPush() {}
    virtual void OnShow() {}
    // Opened as that content, which may be one of its tabs.
    virtual void OnGotoContents(EContents) {}

    void Start() final;
    void OnDestroy() override;
    void Describe(engine::Fields& f) override;
};

// For templates that need no class of their own.
class UICommon : public KazvenUI {};

// The screens that lie on each other; the back key closes the top one.
class UIStack {
public:
    int Count() const { return static_cast<int>(m_stack.size()); }
    KazvenUI* Peek() const { return m_stack.empty() ? nullptr : m_stack.back().get(); }
    void Push(KazvenUI& panel);
    void Pop();
    void CloseAll();
    // By the name of its template.
    engine::SceneObject* GetUI(std::string_view name) const;
    bool Exist(std::string_view name) const { return GetUI(name) != nullptr; }

private:
    void DropGone();

    std::vector<engine::Ref<KazvenUI>> m_stack;
};

}  // namespace Kazven::UI
