#include "screens/battle/contents/kzUIDungeonStepInfo.h"

#include <algorithm>

#include "battle/hud/OutlookLine.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/KZLocalization.h"
#include "screens/ShortcutManager.h"
#include "screens/growth/pets/kzUIPetDeckManagement.h"
#include "stats/decks/DeckData.h"
#include "stats/monsters/MonsterInfo.h"
#include "stats/monsters/MonstersData.h"
#include "stats/witch/WitchsData.h"
#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIDungeonStepItem);

using namespace Data;

int ShownMonster(const StageInfo& info) {
    if (info.boss != 0) return info.boss;
    const StageGroupInfo* group = StagesData::Instance()->GetStageGroupInfo(info.group_id);
    if (!group || group->monsterIds.empty()) return 0;
    return group->monsterIds[static_cast<size_t>(info.stageIdx) % group->monsterIds.size()];
}

// --- a row

void kzUIDungeonStepItem::Describe(engine::Fields& f) {
    f("textStepName", textStepName)("textAtk", textAtk)("textDef", textDef)("ObjComplete", ObjComplete);
    f("ObjBlock", ObjBlock)("ObjOpen", ObjOpen)("ObjSelect", ObjSelect);
    f("ColorText", ColorText)("ColorSelect", ColorSelect)("ColorBlock", ColorBlock);
    f.Operation("OnClick", &kzUIDungeonStepItem::OnClick);
}
void kzUIDungeonStepItem::SetData(const std::string& stepName, int step, bool isSelect, int bossId,
                                  const StageInfo& stage, int currentStep) {
    Write(textStepName, stepName);
    if (bossId != 0) {
        Monster boss(MonstersData::Instance()->FindTableInfo(bossId), stage);
        Write(textAtk, boss.StrPowerAtk());
        Write(textDef, boss.StrPowerDef());
    }
    bool isBlocked = currentStep + 1 < step;
    Show(ObjComplete, currentStep >= step);
    Show(ObjOpen, currentStep + 1 == step);
    Show(ObjBlock, isBlocked);
    Show(ObjSelect, isSelect);
    for (const auto& label : {textStepName, textAtk, textDef})
        if (label) label->Color = isSelect ? ColorSelect : isBlocked ? ColorBlock : ColorText;
}
void kzUIDungeonStepItem::OnClick() { CB_Click(); }

// --- the list

void kzUIDungeonStepInfo::Describe(engine::Fields& f) {
    f("textAtk", textAtk)("textDef", textDef)("textPreset", textPreset)("RefListView", RefListView);
    f("RefOutlook", RefOutlook);
    f.Operation("OnClickPreset", &kzUIDungeonStepInfo::OnClickPreset);
}
std::string kzUIDungeonStepInfo::StepName(int step) {
    return KZLocalization::ConstFormat("WITCH_STEP_NAME_N", step);
}

void kzUIDungeonStepInfo::SetData(List infoList, int initSelect) {
    _infoList = std::move(infoList);
    _selectIdx = initSelect;
    RefreshList();
    RefreshDeckPower();
    if (RefListView) RefListView->MoveTo(initSelect);
}
void kzUIDungeonStepInfo::RefreshList() {
    if (RefListView)
        RefListView->Show(static_cast<int>(_infoList.size()),
                          [this](engine::SceneObject& row, int idx) { FillRow(row, idx); });
}
void kzUIDungeonStepInfo::FillRow(engine::SceneObject& row, int idx) {
    auto* item = row.GetComponent<kzUIDungeonStepItem>();
    if (!item) return;
    const StageInfo& info = *_infoList[static_cast<size_t>(idx)];
    Step step = StepOf(info);
    int monster = step.boss != 0 ? step.boss : ShownMonster(info);
    item->SetData(step.name, step.number, idx == _selectIdx, monster, info, step.won);
    item->CB_Click = [this, idx] {
        int before = std::exchange(_selectIdx, idx);
        RefListView->Refresh(before);
        RefListView->Refresh(idx);
        RefreshOutlook();
        OnClickInfo(*_infoList[static_cast<size_t>(idx)]);
    };
}

void kzUIDungeonStepInfo::RefreshDeckPower() {
    Preset preset = UsedPreset();
    std::string atk, def;
    Team().GetDeckPowerStr(atk, def);
    Write(textAtk, atk);
    Write(textDef, def);
    if (preset.owner)
        Write(textPreset, KZLocalization::ConstFormat(
                              "USING_PRESET", KZLocalization::GetConstString("DECK_NAME_PRESET_" +
                                                                             std::to_string(preset.deck))));
    RefreshOutlook();
}
const Deck& kzUIDungeonStepInfo::Team() const {
    return *(*DeckData::Instance())[static_cast<EDeckType>(UsedPreset().deck)];
}
void kzUIDungeonStepInfo::RefreshOutlook() {
    if (RefOutlook && !_infoList.empty())
        RefOutlook->Tell(*_infoList[static_cast<size_t>(_selectIdx)], Team());
}
void kzUIDungeonStepInfo::OnClickPreset() {
    Preset preset = UsedPreset();
    if (!preset.owner) return;
    engine::Ref<kzUIDungeonStepInfo> self = this;
    KazvenUI* screen = ShortcutManager::GotoPetDeckManagement([self] {
        if (!self) return;
        self->RefreshList();
        self->RefreshDeckPower();
    });
    if (auto* editor = dynamic_cast<kzUIPetDeckManagement*>(screen))
        editor->Initialize(static_cast<EDeckType>(preset.deck), preset.owner, false, preset.datas);
}

// --- what each content knows of its steps

class kzUIDungeonStepInfo_MainStage final : public kzUIDungeonStepInfo {
protected:
    Step StepOf(const StageInfo& info) const override {
        return {info.Name(), info.stageIdx, info.boss, UserData::Instance()->HighestStage()};
    }
    Preset UsedPreset() const override {
        return {StagesData::Instance()->mStage->selectDeckType, nullptr, {}};
    }
};
ENGINE_COMPONENT(kzUIDungeonStepInfo_MainStage);

class kzUIDungeonStepInfo_AttrDungeon final : public kzUIDungeonStepInfo {
protected:
    Step StepOf(const StageInfo& info) const override {
        auto attr = static_cast<const AttrDungeonInfo&>(info).attribute;
        return {StepName(info.stageIdx), info.stageIdx, info.boss,
                StagesData::Instance()->attrDungeonSaveData->GetAttrStep(attr)};
    }
    Preset UsedPreset() const override {
        const auto& record = StagesData::Instance()->attrDungeonSaveData;
        int attr = _infoList.empty()
                       ? 0
                       : static_cast<int>(static_cast<const AttrDungeonInfo*>(_infoList[0])->attribute);
        return {record->selectDeckTypeArray.at(static_cast<size_t>(attr)), record, {attr}};
    }
};
ENGINE_COMPONENT(kzUIDungeonStepInfo_AttrDungeon);

class kzUIDungeonStepInfo_GoldDungeon final : public kzUIDungeonStepInfo {
protected:
    Step StepOf(const StageInfo& info) const override {
        const StagesData& stages = *StagesData::Instance();
        const GoldDungeonSaveData& record = *stages.GoldDungeonInstance;
        const GoldDungeonRankInfo* rank = stages.GetGoldDungeonRankRate(record.BestSlainCount);
        int won = std::max(record.BestStep, 0) + (rank && rank->isOpenNext ? 1 : 0);
        return {StepName(info.stageIdx + 1), info.stageIdx + 1,
                static_cast<const GoldDungeonInfo&>(info).boss_for_ui, won};
    }
    Preset UsedPreset() const override {
        const auto& record = StagesData::Instance()->GoldDungeonInstance;
        return {record->selectDeckType, record, {}};
    }
};
ENGINE_COMPONENT(kzUIDungeonStepInfo_GoldDungeon);

class kzUIDungeonStepInfo_ExpDungeon final : public kzUIDungeonStepInfo {
protected:
    Step StepOf(const StageInfo& info) const override {
        return {StepName(info.stageIdx + 1), info.stageIdx + 1, info.boss,
                StagesData::Instance()->ExpDungeonSaveInst->currStage + 1};
    }
    Preset UsedPreset() const override {
        const auto& record = StagesData::Instance()->ExpDungeonSaveInst;
        return {record->selectDeckType, record, {}};
    }
};
ENGINE_COMPONENT(kzUIDungeonStepInfo_ExpDungeon);

// Trials are named after the step that they lead to, as on the page where stones do the same.
class kzUIDungeonStepInfo_Stepup final : public kzUIDungeonStepInfo {
protected:
    Step StepOf(const StageInfo& info) const override {
        return {StepName(info.stageIdx + 2), info.stageIdx + 1, info.boss,
                WitchsData::Instance()->CurrentWitch()->WitchStep};
    }
    Preset UsedPreset() const override {
        auto witch = WitchsData::Instance()->CurrentWitch();
        return {witch->SelectDeckType, witch, {}};
    }
};
ENGINE_COMPONENT(kzUIDungeonStepInfo_Stepup);

class kzUIDungeonStepInfo_Tower final : public kzUIDungeonStepInfo {
protected:
    Step StepOf(const StageInfo& info) const override {
        return {KZLocalization::Format("Screen/Floor", info.stageIdx), info.stageIdx, info.boss,
                StagesData::Instance()->towerSaveData->totalClear};
    }
    Preset UsedPreset() const override {
        const auto& record = StagesData::Instance()->towerSaveData;
        return {record->selectDeckType, record, {}};
    }
};
ENGINE_COMPONENT(kzUIDungeonStepInfo_Tower);

}  // namespace Kazven::UI
