#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/routines/Callback.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Kazven::UI {

struct Tab {
    std::string name;
    engine::Ref<engine::Button> BtnTabEntry;
    engine::Ref<engine::SceneObject> TabContent;  // shows while the tab is chosen
    void Describe(engine::Fields& f);
};

// A strip of plain buttons of which one is chosen. UITab_2 has locks, red dots and a marker.
class UITab final : public engine::Component {
public:
    std::vector<Tab> TabArray;
    int InitialActiveIdx = 0;  // negative: none
    int CurrentIdx = 0;
    bool bForceSetting = false;  // the owner begins by ForceSettingStart

    void ForceSettingStart();
    // Chosen at the start in place of the initial one; 0: none.
    void SetForceSelect(int nForceSelect) { ForceSelect = nForceSelect; }
    void ActiveTab(int idx);
    void AddListener(int idx, std::function<void()> cb);
    void DeselectAll();

    void Start() override;
    void Describe(engine::Fields& f) override;

private:
    void RegisterBtn();
    void HandleBtnTabEntry(size_t idx);

    int ForceSelect = 0;
};

// A tab that stands alone.
class TabBtnText final : public engine::Component {
public:
    engine::Ref<engine::Text> TextBtnName;
    engine::Ref<engine::Button> TabBtn;
    engine::Ref<engine::SceneObject> RedPoint;
    engine::Callback<void(TabBtnText&)> OnAction;

    void SetTabBtnName(const std::string& strName);
    void SetRedPoint(bool bActive);
    void OnClickAction();
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
