#include "ui/widgets/UITab_2.h"

#include <algorithm>
#include <utility>

#include "engine/core/Time.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(BtnTab_2);
ENGINE_COMPONENT(UITab_2);

// --- a tab

void BtnTab_2::Describe(engine::Fields& f) {
    f("atlasTab", atlasTab)("imgIcon", imgIcon)("imgBack", imgBack)("textName", textName);
    f("objLock", objLock)("objNoti", objNoti)("Btn", Btn);
    f("color_Enable", color_Enable)("color_Disable", color_Disable)("backOn", backOn)("backOff", backOff);
}

void BtnTab_2::Init() {
    SetDisable();
    ShowMarks();
}
void BtnTab_2::Show(bool isChosen) {
    engine::Color color = isChosen ? color_Enable : color_Disable;
    if (imgIcon) imgIcon->Color = color;
    if (textName) textName->Color = color;
    if (const engine::Sprite& back = isChosen ? backOn : backOff; imgBack && back) imgBack->Picture = back;
}
void BtnTab_2::ShowMarks() {
    if (objLock) objLock->SetActive(isLock_);
    if (imgIcon) imgIcon->Owner().SetActive(!isLock_);
    if (objNoti) objNoti->SetActive(isNoti_ && !isLock_);
}
void BtnTab_2::SetLock(bool isLock) {
    isLock_ = isLock;
    ShowMarks();
}
void BtnTab_2::SetNoti(bool active) {
    isNoti_ = active;
    ShowMarks();
}
void BtnTab_2::SetText(const std::string& text) {
    if (textName) textName->SetText(text);
}
void BtnTab_2::SetIcon(const std::string& name) {
    if (imgIcon && !atlasTab.empty()) imgIcon->Picture = engine::Sprite::Find(atlasTab + "/" + name);
}

// --- the strip

void Tab_2::Describe(engine::Fields& f) {
    f("name", name)("BtnTabEntry", BtnTabEntry)("TabContent", TabContent)("lockMessage", lockMessage);
}
void UITab_2::Describe(engine::Fields& f) {
    f("tabList", tabList)("tfSelect", tfSelect)("tfSelectParents", tfSelectParents)("rtContents", rtContents);
    f("moveTime", moveTime)("topOffset", topOffset)("space", space)("KeepPlaces", KeepPlaces);
}

BtnTab_2* UITab_2::Button(int idx) const {
    bool exists = idx >= 0 && idx < static_cast<int>(tabList.size());
    return exists ? tabList[static_cast<size_t>(idx)].BtnTabEntry.get() : nullptr;
}

void UITab_2::Initialize(int initSelect) {
    CalcTabList();
    RegisterBtn();
    ForceSelect(initSelect);
    ActiveTab(initSelect);
}

// Tabs that the template hides take no room.
void UITab_2::CalcTabList() {
    if (KeepPlaces) return;
    float y = topOffset;
    for (const Tab_2& tab : tabList) {
        if (!tab.BtnTabEntry || !tab.BtnTabEntry->Owner().ActiveSelf() || !tab.BtnTabEntry->GetRect())
            continue;
        engine::RectTransform& rect = *tab.BtnTabEntry->GetRect();
        engine::Vec2 size = rect.Size();
        rect.SetAnchors({0.5f, 1}, {0.5f, 1});
        rect.SetPivot({0.5f, 1});
        rect.SetSizeDelta(size);
        rect.SetAnchoredPosition({0, -y});
        y += size.y + space;
    }
    if (rtContents && rtContents->GetRect()) rtContents->GetRect()->SetHeight(y);
}

void UITab_2::RegisterBtn() {
    for (int i = 0; i < static_cast<int>(tabList.size()); ++i) {
        BtnTab_2* tab = Button(i);
        if (!tab) continue;
        tab->Init();
        if (!std::exchange(tabList[static_cast<size_t>(i)].isWired, true) && tab->Btn)
            tab->Btn->OnClick.Add(*this, [this, i] { HandleBtnTabEntry(i); });
    }
}
void UITab_2::AddListener(int idx, std::function<void()> cb) {
    BtnTab_2* tab = Button(idx);
    if (!tab || !tab->Btn) return;
    tab->Btn->OnClick.Add(*this, [tab, cb = std::move(cb)] {
        if (!tab->IsLock()) cb();
    });
}
// Also on a tab that cannot be touched: the chosen one, or one of a strip that does not show yet.
void UITab_2::ActiveTab(int idx) {
    if (BtnTab_2* tab = Button(idx); tab && tab->Btn) tab->Btn->OnClick();
}

void UITab_2::SetLock(int idx, bool isLock, const std::string& lockMessage) {
    BtnTab_2* tab = Button(idx);
    if (!tab) return;
    tab->SetLock(isLock);
    tabList[static_cast<size_t>(idx)].lockMessage = lockMessage;
}
void UITab_2::SetNoti(int idx, bool active) {
    if (BtnTab_2* tab = Button(idx)) tab->SetNoti(active);
}

void UITab_2::HandleBtnTabEntry(int selectIdx) {
    const Tab_2& chosen = tabList[static_cast<size_t>(selectIdx)];
    if (chosen.BtnTabEntry->IsLock()) {
        if (!chosen.lockMessage.empty()) UIManager::ShowToast(chosen.lockMessage);
        return;
    }
    _index = selectIdx;
    DeselectAll();
    MoveSelect();
    chosen.BtnTabEntry->Btn->Interactable = false;
    chosen.BtnTabEntry->SetEnable();
    if (chosen.TabContent) chosen.TabContent->SetActive(true);
}
void UITab_2::DeselectAll() {
    _c_MoveSelect.Stop();
    for (const Tab_2& tab : tabList) {
        if (tab.TabContent) tab.TabContent->SetActive(false);
        if (!tab.BtnTabEntry) continue;
        tab.BtnTabEntry->SetDisable();
        if (tab.BtnTabEntry->Btn) tab.BtnTabEntry->Btn->Interactable = true;
    }
}

// --- the marker

engine::Vec3 UITab_2::PlaceOf(int idx) const {
    BtnTab_2* tab = Button(idx);
    if (!tab || !tab->GetRect()) return {};
    engine::Rect box = tab->GetRect()->WorldRect();
    return {box.Center(), 0};
}
void UITab_2::ForceSelect(int idx) {
    if (!tfSelect || !Button(idx)) return;
    if (tfSelectParents) tfSelect->SetParent(tfSelectParents.get(), true);
    tfSelect->SetAsFirstSibling();
    tfSelect->GetTransform().SetPosition(PlaceOf(idx));
}
void UITab_2::MoveSelect() {
    if (!tfSelect) return;
    if (Owner().IsActive())
        _c_MoveSelect = StartRoutine(Glide());
    else
        ForceSelect(_index);
}
engine::Task<> UITab_2::Glide() {
    co_await engine::NextFrame();
    engine::Vec3 from = tfSelect->GetTransform().Position(), to = PlaceOf(_index);
    for (float passed = engine::Time::Delta(); passed <= moveTime; passed += engine::Time::Delta()) {
        tfSelect->GetTransform().SetPosition(from + (to - from) * (passed / moveTime));
        co_await engine::NextFrame();
    }
    tfSelect->GetTransform().SetPosition(to);
}

}  // namespace Kazven::UI
