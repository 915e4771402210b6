#include "ui/KazvenUI.h"

#include <algorithm>

#include "engine/core/App.h"
#include "engine/objects/Scenes.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UICommon);

void KazvenUI::Describe(engine::Fields& f) {
    f("Currency_Ids", Currency_Ids).Operation("Close", &KazvenUI::Close);
}

void KazvenUI::Start() {
    OnPreStart();
    OnStart();
}
void KazvenUI::Close() {
    if (OnStack)
        UIManager::Close();
    else
        engine::Destroy(Owner());
}
void KazvenUI::OnPop() { engine::Destroy(Owner()); }
void KazvenUI::OnDestroy() {
    if (OnClose && !engine::App::IsQuitting()) OnClose();
}

void UIStack::DropGone() {
    std::erase_if(m_stack, [](const auto& screen) { return !screen; });
}
void UIStack::Push(KazvenUI& panel) {
    DropGone();
    if (KazvenUI* top = Peek()) {
        top->Active = false;
        top->OnHide();
    }
    m_stack.emplace_back(panel);
    panel.Active = true;
    panel.OnPush();
}
void UIStack::Pop() {
    DropGone();
    if (m_stack.empty()) return;
    engine::Ref<KazvenUI> top = m_stack.back();
    m_stack.pop_back();
    top->Active = false;
    top->OnPop();
    DropGone();
    if (KazvenUI* next = Peek()) {
        next->Active = true;
        next->OnShow();
    }
}
void UIStack::CloseAll() {
    for (size_t left = m_stack.size(); left > 0; --left) Pop();
}
engine::SceneObject* UIStack::GetUI(std::string_view name) const {
    for (size_t i = m_stack.size(); i-- > 0;)
        if (m_stack[i] && m_stack[i]->Owner().OriginalName() == name) return &m_stack[i]->Owner();
    return nullptr;
}

}  // namespace Kazven::UI
