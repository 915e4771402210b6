#pragma once

#include <string>

#include "engine/data/OrderedMap.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/KazvenUI.h"

namespace Kazven::UI {

class kzUIEventPage;
class UITab_2;

// The hub of all events: a tab for each that runs, and its page, which is loaded when it is first chosen.
class kzUITotalEvent final : public KazvenUI {
public:
    std::string Atlas;  // of the banners
    engine::Ref<engine::Text> tmpTitle;
    engine::Ref<UITab_2> RefTab;
    engine::Ref<engine::SceneObject> UITabButtonPrefab, TransformTabBtn;  // a tab, and where tabs stand
    engine::Ref<engine::SceneObject> tfContents;                          // where pages lie

    // Makes the tabs and chooses that event, or the first one.
    void Initialize(const std::string& initSelect);
    void OnClickTab(const std::string& key);
    void RefreshNoti(const std::string& key);
    void GetBanner(engine::Image& img, const std::string& banner) const;

    void OnGotoContents(EContents) override { Initialize(""); }
    void OnStart() override;
    void OnPop() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> ShowPage(std::string key);

    engine::OrderedMap<std::string, engine::Ref<kzUIEventPage>> _pageDic;  // by address
    engine::OrderedMap<std::string, int> _tabNotiDic;                      // tabs by event
    engine::Ref<kzUIEventPage> _curPage;
    std::string chosen_;  // the event of the tab that was touched last
};

}  // namespace Kazven::UI
