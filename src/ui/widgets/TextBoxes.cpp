#include "ui/widgets/TextBoxes.h"

#include <utility>

#include "engine/core/Time.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UITextBox);
ENGINE_COMPONENT(BtnTextBox);
ENGINE_COMPONENT(UIBlinkImage);
ENGINE_COMPONENT(UIAttr);

void UITextBox::Describe(engine::Fields& f) {
    f("textTitle", textTitle)("textSubTitle", textSubTitle)("textDesc", textDesc);
    f("objBtnSelectFrameArray", objBtnSelectFrameArray);
    f.Operation("HideTextBox", &UITextBox::HideTextBox);
}
void UITextBox::SetText(const std::string& titleStr, const std::string& subTitleStr,
                        const std::string& descStr) {
    SetTitleText(titleStr);
    SetSubTitleText(subTitleStr);
    SetDescText(descStr);
}
void UITextBox::SetTitleText(const std::string& str) { Write(textTitle, str); }
void UITextBox::SetSubTitleText(const std::string& str) { Write(textSubTitle, str); }
void UITextBox::SetDescText(const std::string& str) { Write(textDesc, str); }
bool UITextBox::CheckOverlapClick(int idx) {
    bool isSame = idx == mSelectIdx;
    mSelectIdx = isSame ? -1 : idx;
    return isSame;
}
void UITextBox::ShowTextBox(int idx) {
    HideTextBox();
    if (idx >= 0 && idx < std::ssize(objBtnSelectFrameArray))
        mObjCurrBtnSelectFrame = objBtnSelectFrameArray[static_cast<size_t>(idx)];
    Show(mObjCurrBtnSelectFrame, true);
    Owner().SetActive(true);
}
void UITextBox::HideTextBox() {
    Show(std::exchange(mObjCurrBtnSelectFrame, nullptr), false);
    Owner().SetActive(false);
}

void BtnTextBox::Describe(engine::Fields& f) {
    f("imgIcon", imgIcon)("objLock", objLock)("refTextBox", refTextBox)("addPosY", addPosY);
    f.Operation("BtnClickTextBox", &BtnTextBox::BtnClickTextBox);
}
void BtnTextBox::SetSkillIcon(int iconId) { Picture(imgIcon, UIManager::GetSkillSprite(iconId)); }
void BtnTextBox::SetLauncherIcon(const std::string& iconStr) {
    Picture(imgIcon, UIManager::GetPetLauncherIcon(iconStr));
}
void BtnTextBox::SetActiveLock(bool b) { Show(objLock, b); }
void BtnTextBox::BtnClickTextBox(int idx) {
    if (!refTextBox || !funcCb) return;
    if (refTextBox->CheckOverlapClick(idx)) return refTextBox->HideTextBox();
    if (engine::RectTransform* box = refTextBox->GetRect(), *own = GetRect(); box && own)
        box->SetAnchoredPosition(own->AnchoredPosition() + engine::Vec2{0, own->Size().y + addPosY});
    funcCb(idx);
    refTextBox->ShowTextBox(idx);
}

void UIBlinkImage::Describe(engine::Fields& f) { f("Image", Image)("Speed", Speed); }
void UIBlinkImage::Start() {
    if (!Image) Image = Owner().GetComponent<engine::Image>();
    if (!Image) SetEnabled(false);
}
void UIBlinkImage::FixedUpdate() {
    float& alpha = Image->Color.a;
    alpha -= engine::Time::FixedStep() * Speed * t;
    if (alpha <= 0) t = -1;
    if (alpha >= 1) t = 1;
}

void UIAttr::Describe(engine::Fields& f) {
    f("imgAttr", imgAttr)("imgSelect", imgSelect)("Attr", Attr).Operation("ClickItem", &UIAttr::ClickItem);
}
void UIAttr::SetAttr(EAttr attr) {
    Attr = attr;
    Picture(imgAttr, UIManager::GetAttrIcon(attr));
}
void UIAttr::SetSelectItem(bool b) {
    if (imgSelect) imgSelect->SetEnabled(b);
}
void UIAttr::ClickItem() { ClickItemCB(*this); }

}  // namespace Kazven::UI
