#pragma once

#include <string>
#include <vector>

#include "engine/routines/Callback.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/enums/EAttr.h"

namespace Kazven::UI {

// Title, subtitle and description above a row of buttons. The button that opened it closes it again.
class UITextBox final : public engine::Component {
public:
    engine::Ref<engine::Text> textTitle, textSubTitle, textDesc;
    std::vector<engine::Ref<engine::SceneObject>> objBtnSelectFrameArray;  // one for each button

    void SetText(const std::string& titleStr, const std::string& subTitleStr, const std::string& descStr);
    void SetTitleText(const std::string& str);
    void SetSubTitleText(const std::string& str);
    void SetDescText(const std::string& str);
    // Whether the button was the last one touched, too.
    bool CheckOverlapClick(int idx);
    void ShowTextBox(int idx);
    void HideTextBox();
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::SceneObject> mObjCurrBtnSelectFrame;
    int mSelectIdx = -1;
};

// A button of that row.
class BtnTextBox final : public engine::Component {
public:
    engine::Ref<engine::Image> imgIcon;
    engine::Ref<engine::SceneObject> objLock;
    engine::Ref<UITextBox> refTextBox;
    engine::Callback<void(int idx)> funcCb;  // fills the texts; without it the box stays hidden
    float addPosY = 20;                      // between button and box

    void SetSkillIcon(int iconId);
    void SetLauncherIcon(const std::string& iconStr);
    void SetActiveLock(bool b);
    void BtnClickTextBox(int idx);
    void Describe(engine::Fields& f) override;
};

// Fades out and in for ever.
class UIBlinkImage final : public engine::Component {
public:
    engine::Ref<engine::Image> Image;
    float Speed = 1;  // of the opacity, a second

    void Start() override;
    void FixedUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    float t = 1;  // 1: fades out, -1: in
};

// An attribute to choose.
class UIAttr final : public engine::Component {
public:
    engine::Ref<engine::Image> imgAttr, imgSelect;
    EAttr Attr = EAttr::None;
    engine::Callback<void(UIAttr&)> ClickItemCB;

    void SetAttr(EAttr attr);
    void SetSelectItem(bool b);
    void ClickItem();
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
