#include "screens/battle/contents/UIAttrDungeonDetail.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "data/stages/StagesData.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "online/gameserver/VirtualServerManager.h"
#include "screens/battle/contents/kzUIDungeonStepInfo.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/Buttons.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIItemDoubleReward);
ENGINE_COMPONENT(UIAttrDungeonDetail);

using namespace Data;

namespace {

int Today() { return VirtualServerManager::NOW().DayOfWeek(); }
bool IsDouble(EAttr attr) { return StagesData::AttrDungoenRewardDoubleDay(attr, Today()); }
AttrDungeonSaveData& AttrRecord() { return *StagesData::Instance()->attrDungeonSaveData; }

}  // namespace

void UIItemDoubleReward::Describe(engine::Fields& f) {
    UIItemCommon::Describe(f);
    f("objDoubleText", objDoubleText);
}
void UIItemDoubleReward::DoubleTextActiveSet(bool b) { Show(objDoubleText, b); }

void UIAttrDungeonDetail::Describe(engine::Fields& f) {
    TicketDungeonScreen::Describe(f);
    f("RefTab", RefTab)("textTip", textTip)("ObjDoubles", ObjDoubles)("ObjDoubleToday", ObjDoubleToday);
    f.Operation("OnClickTab", &UIAttrDungeonDetail::OnClickTab)
        .Operation("OnClickSweep", &UIAttrDungeonDetail::OnClickSweep)
        .Operation("OnClickStart", &UIAttrDungeonDetail::OnClickStart);
}
std::shared_ptr<kzTicketDungeonSaveData> UIAttrDungeonDetail::Record() const {
    return StagesData::Instance()->attrDungeonSaveData;
}
bool UIAttrDungeonDetail::IsStepOpen() const { return _selectInfo && Best() + 1 >= _selectInfo->stageIdx; }
int UIAttrDungeonDetail::Best() const { return AttrRecord().GetAttrStep(_selectAttr); }

void UIAttrDungeonDetail::OnStart() {
    if (RefStepList) RefStepList->OnClickInfo = [this](const StageInfo& info) { OnClickInfo(info); };
    std::string attr = engine::EnumName(StagesData::AttrDgDayofAttr(Today()));
    if (RefTab) {
        RefTab->OnToggle.Add(*this, [this](const std::string& value) { OnClickTab(value); });
        RefTab->InitialSelect(attr);
    }
    OnClickTab(attr);
}

void UIAttrDungeonDetail::OnClickTab(const std::string& str) {
    _selectAttr = engine::EnumValue(str, EAttr::Water);
    _infoList = StagesData::Instance()->GetAttrDungeonInfoList(_selectAttr);
    if (_infoList.empty()) return;
    size_t select = std::min(static_cast<size_t>(Best()), _infoList.size() - 1);
    if (RefStepList) RefStepList->SetData({_infoList.begin(), _infoList.end()}, static_cast<int>(select));
    Write(textTip, KZLocalization::GetConstString("BATTLE_TIP_ATTRDG_" + engine::EnumName(_selectAttr)));
    OnClickInfo(*_infoList[select]);
}

void UIAttrDungeonDetail::OnClickInfo(const StageInfo& info) {
    _selectInfo = dynamic_cast<const AttrDungeonInfo*>(&info);
    if (!_selectInfo) return;
    for (size_t attr = 0; attr < ObjDoubles.size(); ++attr)
        Show(ObjDoubles[attr], IsDouble(static_cast<EAttr>(attr)));
    bool isDouble = IsDouble(_selectInfo->attribute);
    ShowBoss(KZLocalization::ConstFormat("WITCH_STEP_NAME_N", info.stageIdx), info.boss, info.bossLv);
    cells_.Show(ObjReward, TfRewardContents, info.ClearRewardArray,
                [isDouble](UIItemDoubleReward& cell, const Reward& reward) {
                    cell.UIItemCommon::SetItem(reward.id, reward.count * (isDouble ? 2 : 1));
                    cell.DoubleTextActiveSet(isDouble);
                });
    Show(ObjDoubleToday, isDouble);
    RefreshBtns();
}

// Other elements pay double.
void UIAttrDungeonDetail::BeginDay() {
    if (_selectInfo) OnClickInfo(*_selectInfo);
}

void UIAttrDungeonDetail::OnClickSweep() {
    if (!_selectInfo || !HasTicket()) return;
    if (auto sweep = AttrRecord().Sweep(_selectAttr)) OpenSweep(*sweep);
}

void UIAttrDungeonDetail::OnClickStart() {
    if (!_selectInfo) return;
    if (!IsStepOpen()) return KZUtils::Tell("NEED_CLEAR_PREV_STAGE");
    if (!CanStart() || !HasTicket()) return;
    AskForEmptyDeck(AttrRecord().selectDeckTypeArray.at(static_cast<size_t>(_selectInfo->attribute)),
                    [self = engine::Ref(this)] {
                        if (self) self->ConfirmStart();
                    });
}
void UIAttrDungeonDetail::ConfirmStart() {
    if (!HasTicket() || !CanStart()) return;
    AttrRecord().isRewardDouble = IsDouble(_selectInfo->attribute);
    AttrRecord().currAttrDungeonInfo = _selectInfo;
    if (GameManager::Instance()->StartStage(EStageType::AttrDungeon, {.stage = _selectInfo->stageId}))
        UIManager::CloseAll();
}

}  // namespace Kazven::UI
