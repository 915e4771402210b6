#include "ui/KazvenUI.h"

#include <algorithm>

#include "engine/core/App.h"
#include "engine/objects/Scenes.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UICommon);
ENGINE_COMPONENT(UICallback);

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
void KazvenUI::SetCurrency(const std::vector<int>& ids) {
    Currency_Ids = ids.empty() ? _orgCurrency : ids;
    UIManager::ShowCurrencies(Currency_Ids);
}

void UICallback::OnPop() {
    PopCallback();
    KazvenUI::OnPop();
}

const std::vector<engine::Ref<KazvenUI>>& UIStack::Screens() const {
    std::erase_if(m_stack, [](const auto& screen) { return !screen; });
    return m_stack;
}
void UIStack::Push(KazvenUI& panel) {
    if (KazvenUI* top = Peek()) {
        top->Active = false;
        top->OnHide();
    }
    m_stack.emplace_back(panel);
    panel.Active = true;
    panel.OnPush();
}
void UIStack::Pop() {
    engine::Ref<KazvenUI> top = Peek();
    if (!top) return;
    m_stack.pop_back();
    top->Active = false;
    top->OnPop();
    // One that has just been opened over the rest is active already.
    if (KazvenUI* next = Peek(); next && !next->Active) {
        next->Active = true;
        next->OnShow();
    }
}
void UIStack::CloseAll() {
    const auto stacked = Screens();
    auto isLeft = [this](const auto& screen) { return screen && Contains(*screen); };
    while (std::ranges::any_of(stacked, isLeft)) {
        const KazvenUI* top = Peek();
        UIManager::Close();
        if (Peek() == top) return;  // closing is blocked
    }
}
bool UIStack::Contains(const KazvenUI& panel) const {
    return std::ranges::any_of(m_stack, [&](const auto& screen) { return screen == &panel; });
}
engine::SceneObject* UIStack::GetUI(std::string_view name) const {
    for (size_t i = Screens().size(); i-- > 0;)
        if (m_stack[i]->Owner().OriginalName() == name) return &m_stack[i]->Owner();
    return nullptr;
}

}  // namespace Kazven::UI
