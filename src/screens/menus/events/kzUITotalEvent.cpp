#include "screens/menus/events/kzUITotalEvent.h"

#include "battle/core/GameManager.h"
#include "data/framework/ResHelper.h"
#include "data/profile/UserData.h"
#include "progress/events/TotalEventsData.h"
#include "screens/menus/events/kzUIEventPage.h"
#include "ui/Parts.h"
#include "ui/widgets/Arrival.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUITotalEvent);

using Data::TotalEventsData;

void kzUITotalEvent::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("Atlas", Atlas)("tmpTitle", tmpTitle)("RefTab", RefTab)("UITabButtonPrefab", UITabButtonPrefab);
    f("TransformTabBtn", TransformTabBtn)("tfContents", tfContents);
}

// Open at midnight, it shows the new day.
void kzUITotalEvent::OnStart() {
    GameManager::Instance()->dailyForceRefresh.Add(*this, [this] {
        for (const auto& [key, tab] : _tabNotiDic) RefreshNoti(key);
        if (_curPage) _curPage->OnShow();
    });
}

void kzUITotalEvent::Initialize(const std::string& initSelect) {
    _tabNotiDic.Clear();
    if (!RefTab || !UITabButtonPrefab) return;
    RefTab->tabList.clear();
    int selected = 0;
    for (const auto& event : TotalEventsData::Instance()->GetValidEventList()) {
        int tab = static_cast<int>(RefTab->tabList.size());
        auto* button =
            engine::Instantiate(*UITabButtonPrefab, TransformTabBtn.get()).GetComponent<BtnTab_2>();
        if (button) {
            button->SetText(event->info->name());
            button->SetIcon(event->info->tabIcon);
        }
        RefTab->tabList.emplace_back().BtnTabEntry = button;
        RefTab->AddListener(tab, [this, key = event->key] { OnClickTab(key); });
        RefTab->SetNoti(tab, event->CheckAvailable());
        _tabNotiDic.Add(event->key, tab);
        if (event->key == initSelect) selected = tab;
    }
    RefTab->Initialize(selected);
}

void kzUITotalEvent::OnClickTab(const std::string& key) {
    ResetCurrency();
    auto event = TotalEventsData::Instance()->GetEvent(key);
    if (!event) return;
    chosen_ = key;
    Write(tmpTitle, event->info->name());
    StartRoutine(ShowPage(key));
}

// Each page is loaded once. One that comes late waits until its tab is chosen again.
engine::Task<> kzUITotalEvent::ShowPage(std::string key) {
    auto event = TotalEventsData::Instance()->GetEvent(key);
    const std::string& address = event->info->prefab;
    if (!_pageDic.Contains(address)) {
        engine::SceneObject* made = co_await Data::AssetCatalogManager::InstantiateAsync(address, tfContents);
        auto* page = made ? made->GetComponent<kzUIEventPage>() : nullptr;
        if (!page) co_return;
        made->SetActive(false);
        if (_pageDic.Contains(address)) {
            engine::Destroy(*made);
        } else {
            page->_parent = *this;
            _pageDic.Add(address, *page);
        }
    }
    if (chosen_ != key) co_return;
    kzUIEventPage& page = *_pageDic.At(address);
    if (_curPage) {
        _curPage->OnHide();
        _curPage->Owner().SetActive(false);
    }
    _curPage = page;
    page.Owner().SetActive(true);
    page._info = event;
    page.SetSetter();
    page.OnShow();
    Arrival::Begin(page.Owner(), {40, 0}, 0.18f);
    SetCurrency(event->info->currencyIds);
}

void kzUITotalEvent::RefreshNoti(const std::string& key) {
    auto event = TotalEventsData::Instance()->GetEvent(key);
    const int* tab = _tabNotiDic.Find(key);
    if (event && tab) RefTab->SetNoti(*tab, event->CheckAvailable());
}
void kzUITotalEvent::GetBanner(engine::Image& img, const std::string& banner) const {
    if (!banner.empty()) img.Picture = engine::Sprite::Find(Atlas + "/" + banner);
}

// At the start of play the hub comes first, and then what time away has brought.
void kzUITotalEvent::OnPop() {
    KazvenUI::OnPop();
    if (Data::UserData::Instance()->OfflineCheckDue) GameManager::AddReserveUI(EContents::OfflineReward);
}

}  // namespace Kazven::UI
