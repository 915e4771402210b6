#include "ui/widgets/UITab.h"

#include <utility>

#include "engine/templates/Fields.h"
#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UITab);
ENGINE_COMPONENT(TabBtnText);

void Tab::Describe(engine::Fields& f) {
    f("name", name)("BtnTabEntry", BtnTabEntry)("TabContent", TabContent);
}
void UITab::Describe(engine::Fields& f) {
    f("TabArray", TabArray)("InitialActiveIdx", InitialActiveIdx)("bForceSetting", bForceSetting);
}

void UITab::Start() {
    if (!bForceSetting) ForceSettingStart();
}
void UITab::ForceSettingStart() {
    RegisterBtn();
    int forced = std::exchange(ForceSelect, 0);
    if (forced != 0 && forced < std::ssize(TabArray)) return ActiveTab(forced);
    if (InitialActiveIdx >= 0) ActiveTab(InitialActiveIdx);
}
void UITab::RegisterBtn() {
    for (size_t i = 0; i < TabArray.size(); ++i)
        AddListener(static_cast<int>(i), [this, i] { HandleBtnTabEntry(i); });
}
void UITab::AddListener(int idx, std::function<void()> cb) {
    if (idx >= 0 && idx < std::ssize(TabArray) && TabArray[static_cast<size_t>(idx)].BtnTabEntry)
        TabArray[static_cast<size_t>(idx)].BtnTabEntry->OnClick.Add(*this, std::move(cb));
}
void UITab::ActiveTab(int idx) {
    if (idx >= 0 && idx < std::ssize(TabArray) && TabArray[static_cast<size_t>(idx)].BtnTabEntry)
        TabArray[static_cast<size_t>(idx)].BtnTabEntry->OnClick();
}
void UITab::HandleBtnTabEntry(size_t idx) {
    CurrentIdx = static_cast<int>(idx);
    DeselectAll();
    TabArray[idx].BtnTabEntry->Interactable = false;
    Show(TabArray[idx].TabContent, true);
}
void UITab::DeselectAll() {
    for (const Tab& tab : TabArray) {
        if (tab.BtnTabEntry) tab.BtnTabEntry->Interactable = true;
        Show(tab.TabContent, false);
    }
}

void TabBtnText::Describe(engine::Fields& f) {
    f("TextBtnName", TextBtnName)("TabBtn", TabBtn)("RedPoint", RedPoint);
    f.Operation("OnClickAction", &TabBtnText::OnClickAction);
}
void TabBtnText::SetTabBtnName(const std::string& strName) { Write(TextBtnName, strName); }
void TabBtnText::SetRedPoint(bool bActive) { Show(RedPoint, bActive); }
void TabBtnText::OnClickAction() { OnAction(*this); }

}  // namespace Kazven::UI
