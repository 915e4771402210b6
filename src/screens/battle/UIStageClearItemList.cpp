#include "screens/battle/UIStageClearItemList.h"

#include "data/stages/StagesData.h"
#include "engine/data/Format.h"
#include "foundation/KZLocalization.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIStageClearItemList);
ENGINE_COMPONENT(UIStageAttrSeletBtn);

using Data::StagesData;

void UIStageClearItemList::Describe(engine::Fields& f) {
    f("TextStageClearCount", TextStageClearCount)("TextTime", TextTime)("TfContents", TfContents);
    f("ObjListItem", ObjListItem)("ObjNotiEmpty", ObjNotiEmpty);
    f.Operation("OnClickHide", &UIStageClearItemList::OnClickHide)
        .Operation("OnClickClearList", &UIStageClearItemList::OnClickClearList);
}

void UIStageClearItemList::OnEnable() {
    StagesData& stages = *StagesData::Instance();
    auto refresh = [this](void (UIStageClearItemList::*operation)()) {
        return [self = engine::Ref(this), operation] {
            if (self) (self.get()->*operation)();
        };
    };
    stages.CB_RefreshStageRewardUI_Reward = refresh(&UIStageClearItemList::RefreshList);
    stages.CB_RefreshStageRewardUI_Time = refresh(&UIStageClearItemList::RefreshTime);
    stages.CB_RefreshStageRewardUI_ClearCount = refresh(&UIStageClearItemList::RefreshClearCount);
    RefreshList();
    RefreshTime();
    RefreshClearCount();
}
void UIStageClearItemList::OnDisable() {
    StagesData& stages = *StagesData::Instance();
    stages.CB_RefreshStageRewardUI_Reward = nullptr;
    stages.CB_RefreshStageRewardUI_Time = nullptr;
    stages.CB_RefreshStageRewardUI_ClearCount = nullptr;
}

void UIStageClearItemList::RefreshList() {
    const auto& tally = StagesData::Instance()->StageRewardForUIDic;
    mRewardItemList.Show(ObjListItem, TfContents, tally, [](UIItemCommon& cell, const auto& gained) {
        cell.SetItem(gained.first, gained.second);
    });
    Show(ObjNotiEmpty, tally.Size() == 0);
}
void UIStageClearItemList::RefreshTime() {
    int seconds = static_cast<int>(StagesData::Instance()->StageTimeForUI);
    Write(TextTime, engine::Format("{0:00}:{1:00}", seconds / 60, seconds % 60));
}
void UIStageClearItemList::RefreshClearCount() {
    Write(TextStageClearCount,
          engine::Format("{0} : {1:N0}", KZLocalization::GetConstString("Slain_Monster_Count"),
                         StagesData::Instance()->SlainMonsterForUI));
}
void UIStageClearItemList::OnClickClearList() { StagesData::Instance()->ClearStageClearDic(); }

void UIStageAttrSeletBtn::Describe(engine::Fields& f) {
    f("ImgAttr", ImgAttr).Operation("BtnHandleSelectAttr", &UIStageAttrSeletBtn::BtnHandleSelectAttr);
}
void UIStageAttrSeletBtn::Init(std::function<void(EAttr)> func, EAttr attr) {
    AttrCb.Add(std::move(func));
    eAttr = attr;
    Picture(ImgAttr, UIManager::GetAttrIcon(attr));
}
void UIStageAttrSeletBtn::BtnHandleSelectAttr() {
    if (eAttr == EAttr::None) return;
    AttrCb(eAttr);
}

}  // namespace Kazven::UI
