#include "screens/growth/lab/UILabResearch_TotalList.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/data/Format.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/KZLocalization.h"
#include "items/lab/LabsData.h"
#include "stats/skills/GlobalBuffInfo.h"
#include "stats/skills/SkillsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UILabResearch_TotalItem);
ENGINE_COMPONENT(UILabResearch_TotalList);

using Data::Lab_ResearchInfo;
using Data::LabsData;

namespace {

constexpr float BeforeRun = 0.3f, RunSeconds = 0.3f;  // honey along the lines to what a research opens
constexpr float SelectedOffset = 500;  // from the left edge of the view to the column of the chosen research

}  // namespace

// --- a column

void UILabResearch_TotalItem::Slot::Describe(engine::Fields& f) {
    f("ObjItem", ObjItem)("ImgSelect", ImgSelect)("ImgBack", ImgBack)("ImgIcon", ImgIcon)("ImgIconCool",
                                                                                          ImgIconCool);
    f("BtnItem", BtnItem)("TextLv", TextLv)("Done", Done);
}
void UILabResearch_TotalItem::Describe(engine::Fields& f) {
    f("ObjItems", ObjItems)("ColorComplete", ColorComplete)("ColorDisable", ColorDisable);
}

const UILabResearch_TotalItem::Slot* UILabResearch_TotalItem::At(int i) const {
    return i >= 0 && i < std::ssize(ObjItems) ? &ObjItems[static_cast<size_t>(i)] : nullptr;
}

void UILabResearch_TotalItem::SetItem(UILabResearch_TotalList& tree,
                                      const Data::Lab_ResearchInfoGroup& group) {
    parent = &tree;
    group_ = &group;
    SetEmpty();
    RefreshSelf();
}
void UILabResearch_TotalItem::RefreshSelf() {
    if (!group_) return;
    ClearArrow();
    for (const Lab_ResearchInfo* info : group_->infoList) SetPosItem(info->pos_Y, *info);
}
void UILabResearch_TotalItem::SetEmpty() {
    for (const Slot& slot : ObjItems) Show(slot.ObjItem, false);
}

void UILabResearch_TotalItem::SetPosItem(int i, const Lab_ResearchInfo& info) {
    const Slot* slot = At(i);
    if (!slot) return;
    bool isOpen = info.CheckCondition(false);
    int lv = LabsData::Instance()->GetResearchLv(info.id);
    Show(slot->ObjItem, true);
    engine::Sprite icon = UIManager::GetSkillSprite(info.icon_key);
    Picture(slot->ImgIcon, icon);
    Picture(slot->ImgIconCool, icon);
    SetIconImgAmount(i, isOpen ? 1 : 0);
    if (slot->BtnItem) {
        slot->BtnItem->OnClick.RemoveAll();
        slot->BtnItem->OnClick.Add(*this, [this, i, &info] {
            if (parent) parent->OnClickItem(info, *this);
            SetItemSelect(i);
        });
    }
    if (slot->ImgBack)
        slot->ImgBack->Color = lv >= info.maxLv ? ColorComplete
                               : isOpen         ? engine::Color{1, 1, 1, 1}
                                                : ColorDisable;
    Write(slot->TextLv, info.isInfinity   ? KZLocalization::GetConstString("LOOP_RESEARCH")
                        : lv < info.maxLv ? engine::Format("{0}/{1}", lv, info.maxLv)
                                          : "Max");
    for (const auto& [id, needed] : info.conditionList)
        if (const Lab_ResearchInfo* from = LabsData::Instance()->FindResearchInfoById(id))
            MakeArrow(*slot, *from, needed);
}

// From its right end in the middle of the slot back to the one before, in the column on the left.
void UILabResearch_TotalItem::MakeArrow(const Slot& to, const Lab_ResearchInfo& from, int needed) {
    const Slot* before = At(from.pos_Y);
    engine::Ref<engine::Image> arrow = parent && before ? parent->MakeArrow() : nullptr;
    if (!arrow) return;
    bool isOpen = LabsData::Instance()->GetResearchLv(from.id) >= needed;
    arrow->Color = isOpen ? parent->ColorArrowEnable : parent->ColorArrowDisable;
    if (parent->HasJustOpened(from, needed)) {
        arrow->FillAmount = 0;
        engine::Tween::To(*arrow, arrow->FillAmount, 1, RunSeconds)
            .Delay(BeforeRun)
            .Ease(engine::Ease::Linear);
    }
    const engine::Transform& layer = parent->RtArrowLayout->GetTransform();
    engine::Vec2 end = layer.LocalPoint(to.ObjItem->GetTransform().Position().XY());
    engine::Vec2 begin = layer.LocalPoint(before->ObjItem->GetTransform().Position().XY());
    engine::Vec2 way{GetRect()->Size().x, end.y - begin.y};
    engine::RectTransform& rect = *arrow->GetRect();
    rect.SetLocalPosition({end, 0});
    rect.SetWidth(way.Length());
    rect.SetLocalRotation(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
    arrows_.push_back(arrow);
}
void UILabResearch_TotalItem::ClearArrow() {
    for (const auto& arrow : std::exchange(arrows_, {}))
        if (parent && arrow) parent->ReturnArrow(arrow);
}

void UILabResearch_TotalItem::SetItemSelect(int idx) {
    for (int i = 0; i < std::ssize(ObjItems); ++i) Show(At(i)->ImgSelect, i == idx);
}
void UILabResearch_TotalItem::SetIconImgAmount(int idx, float amount) {
    if (const Slot* slot = At(idx); slot && slot->ImgIcon) slot->ImgIcon->FillAmount = amount;
}
engine::RectTransform* UILabResearch_TotalItem::GetItemRt(int i) const {
    const Slot* slot = At(i);
    return slot && slot->ObjItem ? slot->ObjItem->GetRect() : nullptr;
}
void UILabResearch_TotalItem::Celebrate(int idx) {
    if (const Slot* slot = At(idx); slot && slot->Done) slot->Done->Play("Done");
}

// --- the tree

void UILabResearch_TotalList::Describe(engine::Fields& f) {
    f("ImgIcon", ImgIcon)("TextLv_Current", TextLv_Current)("TextLv_Next", TextLv_Next);
    f("TextEffect_Current", TextEffect_Current)("TextEffect_Next", TextEffect_Next);
    f("ObjNext", ObjNext)("RefBtnStart", RefBtnStart)("refListView", refListView);
    f("RtArrowLayout", RtArrowLayout)("ObjArrow", ObjArrow);
    f("ColorArrowEnable", ColorArrowEnable)("ColorArrowDisable", ColorArrowDisable);
    f.Operation("OnClickStart", &UILabResearch_TotalList::OnClickStart);
}

void UILabResearch_TotalList::Initialize() {
    _researchGroupList = &LabsData::Instance()->GetResearchInfosGroup();
}

void UILabResearch_TotalList::Show() {
    mSelectInfo = GetAvailableGroup();
    RefreshList();
    if (refListView && mSelectInfo) refListView->MoveTo(mSelectInfo->group, SelectedOffset);
    RefreshInfo();
}
const Lab_ResearchInfo* UILabResearch_TotalList::GetAvailableGroup() const {
    if (!_researchGroupList || _researchGroupList->empty()) return nullptr;
    // What the red dot promises comes first.
    auto open = LabsData::Instance()->GetVaildResearchInfos();
    auto payable = std::ranges::find_if(open, &Lab_ResearchInfo::CheckStart);
    if (payable != open.end()) return *payable;
    for (const Data::Lab_ResearchInfoGroup& group : *_researchGroupList)
        if (const Lab_ResearchInfo* info = group.GetAvailableInfo()) return info;
    return _researchGroupList->back().infoList.back();
}

void UILabResearch_TotalList::RefreshList() {
    if (!refListView || !_researchGroupList) return;
    if (refListView->IsFilled()) return refListView->Refresh();
    refListView->Show(static_cast<int>(_researchGroupList->size()),
                      [this](engine::SceneObject& row, int idx) { OnGetListItem(row, idx); });
}
void UILabResearch_TotalList::OnGetListItem(engine::SceneObject& row, int idx) {
    auto* column = row.GetComponent<UILabResearch_TotalItem>();
    if (!column) return;
    const Data::Lab_ResearchInfoGroup& group = (*_researchGroupList)[static_cast<size_t>(idx)];
    column->SetItem(*this, group);
    bool isChosen = mSelectInfo && group.GetInfo(mSelectInfo->id);
    if (isChosen) mSelectItem = column;
    column->SetItemSelect(isChosen ? mSelectInfo->pos_Y : -1);
}

void UILabResearch_TotalList::OnClickItem(const Lab_ResearchInfo& info, UILabResearch_TotalItem& item) {
    if (mSelectItem) mSelectItem->SetSelectEmpty();
    mSelectInfo = &info;
    mSelectItem = &item;
    RefreshInfo();
}

void UILabResearch_TotalList::RefreshInfo() {
    if (!mSelectInfo) return;
    int lv = LabsData::Instance()->GetResearchLv(mSelectInfo->id);
    bool isAtMax = !mSelectInfo->isInfinity && lv >= mSelectInfo->maxLv;
    Picture(ImgIcon, UIManager::GetSkillSprite(mSelectInfo->icon_key));
    Write(TextLv_Current, engine::Format("Lv.{0}", lv));
    Write(TextLv_Next, engine::Format("Lv.{0}", lv + 1));
    if (const auto* buff = Data::SkillsData::Instance()->FindGlobalBuffInfo(mSelectInfo->buff_id)) {
        Write(TextEffect_Current, buff->Desc(lv));
        Write(TextEffect_Next, buff->Desc(lv + 1));
    }
    UI::Show(ObjNext, !isAtMax);
    if (!RefBtnStart) return;
    if (isAtMax) return RefBtnStart->SetMax(KZLocalization::GetConstString("MAX_LEVEL"));
    RefBtnStart->SetCost(mSelectInfo->cost().id, mSelectInfo->cost().count, true);
    if (!mSelectInfo->CheckCondition(false)) RefBtnStart->SetLock();
}

void UILabResearch_TotalList::OnClickStart() {
    if (!mSelectInfo || !LabsData::Instance()->Research(*mSelectInfo)) return;
    risen_ = mSelectInfo;
    RefreshList();
    risen_ = nullptr;
    RefreshInfo();
    if (mSelectItem) mSelectItem->Celebrate(mSelectInfo->pos_Y);
    REFRESHNOTI_CB();
}

engine::Ref<engine::Image> UILabResearch_TotalList::MakeArrow() {
    if (!RtArrowLayout || !ObjArrow) return nullptr;
    if (_arrowQueue.empty())
        _arrowQueue.push(engine::Instantiate(*ObjArrow, RtArrowLayout.get()).GetComponent<engine::Image>());
    engine::Ref<engine::Image> arrow = _arrowQueue.front();
    _arrowQueue.pop();
    UI::Show(arrow, true);
    return arrow;
}
bool UILabResearch_TotalList::HasJustOpened(const Lab_ResearchInfo& from, int needed) const {
    return &from == risen_ && LabsData::Instance()->GetResearchLv(from.id) == needed;
}
void UILabResearch_TotalList::ReturnArrow(engine::Ref<engine::Image> img) {
    engine::Tween::StopAll(img->Owner());
    img->FillAmount = 1;
    UI::Show(img, false);
    _arrowQueue.push(std::move(img));
}

}  // namespace Kazven::UI
