#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kazven::UI {

// One tab of a strip. A locked one shows the lock in place of its icon, and no red dot.
class BtnTab_2 : public engine::Component {
public:
    std::string atlasTab;  // where SetIcon looks
    engine::Ref<engine::Image> imgIcon, imgBack;
    engine::Ref<engine::Text> textName;
    engine::Ref<engine::SceneObject> objLock, objNoti;
    engine::Ref<engine::Button> Btn;
    engine::Color color_Enable, color_Disable;  // of icon and name
    engine::Sprite backOn, backOff;

    bool IsLock() const { return isLock_; }
    bool IsNoti() const { return isNoti_; }

    void Init();
    void SetEnable() { Show(true); }
    void SetDisable() { Show(false); }
    void SetLock(bool isLock);
    void SetNoti(bool active);
    void SetText(const std::string& text);
    void SetIcon(const std::string& name);

    void Describe(engine::Fields& f) override;

private:
    void Show(bool isChosen);
    void ShowMarks();

    bool isLock_ = false, isNoti_ = false;
};

struct Tab_2 {
    std::string name;
    engine::Ref<BtnTab_2> BtnTabEntry;
    engine::Ref<engine::SceneObject> TabContent;  // shows while the tab is chosen
    std::string lockMessage;
    bool isWired = false;  // a tap chooses it

    void Describe(engine::Fields& f);
};

// A column of tabs, or a strip. One is chosen; a marker glides to it.
class UITab_2 final : public engine::Component {
public:
    std::vector<Tab_2> tabList;
    engine::Ref<engine::SceneObject> tfSelect, tfSelectParents, rtContents;
    float moveTime = 0.5f;             // seconds
    float topOffset = 10, space = 10;  // of the column
    bool KeepPlaces = false;           // a strip: tabs lie where the template has them

    int Index() const { return _index; }
    // Listeners, locks and red dots are set before. Once more after tabs have come or gone.
    void Initialize(int initSelect);
    // Runs before the tab is chosen, unless it is locked.
    void AddListener(int idx, std::function<void()> cb);
    void ActiveTab(int idx);
    void SetLock(int idx, bool isLock, const std::string& lockMessage = "");
    void SetNoti(int idx, bool active);
    void DeselectAll();
    BtnTab_2* Button(int idx) const;

    void Describe(engine::Fields& f) override;

private:
    void CalcTabList();
    void RegisterBtn();
    void HandleBtnTabEntry(int selectIdx);
    engine::Vec3 PlaceOf(int idx) const;
    void ForceSelect(int idx);
    void MoveSelect();
    engine::Task<> Glide();

    int _index = 0;
    engine::Routine _c_MoveSelect;
};

}  // namespace Kazven::UI
