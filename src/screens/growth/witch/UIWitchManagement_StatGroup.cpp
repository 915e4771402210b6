#include "screens/growth/witch/UIWitchManagement_StatGroup.h"

#include <algorithm>

#include "combatants/damage/HitRules.h"
#include "data/profile/PlayerIds.h"
#include "engine/data/Format.h"
#include "engine/objects/Scenes.h"
#include "engine/settings/StoredSettings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "stats/GlobalBuffManager.h"
#include "stats/characters/CharacterExtension.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"
#include "ui/Parts.h"
#include "ui/widgets/Buttons.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/StatWidgets.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIWitchManagement_StatGroup);
ENGINE_COMPONENT(UIWitchManagement_StatPointItem);
ENGINE_COMPONENT(UIWitchManagement_StatTitleItem);

namespace {

// For the whole run, however often the screen opens.
class LevelsPerPress : public Singleton<LevelsPerPress> {
public:
    int value = 1;
};
std::string AvailableOnlyKey() { return PlayerIds::Instance()->UserUid + "_ShowAvailableStatPoint"; }

}  // namespace

// --- a stat

void UIWitchManagement_StatPointItem::Describe(engine::Fields& f) {
    f("ImgStat", ImgStat)("TextName", TextName)("TextLv", TextLv)("TextLock", TextLock)("RefStat", RefStat);
    f("RefBtn", RefBtn)("Btn", Btn)("HoldBtn", HoldBtn)("ObjLock", ObjLock);
}
void UIWitchManagement_StatPointItem::Awake() {
    if (Btn) Btn->OnClick.Add(*this, [this] { OnClickLevelup(true); });
    if (!HoldBtn) return;
    HoldBtn->OnPress.Add(*this, [this] { OnClickLevelup(false); });
    HoldBtn->OnFinishPress.Add(*this, [this] { OnFinishLevelup(); });
}

void UIWitchManagement_StatPointItem::CreateItem(Data::WitchStat& stat, int levelupValue) {
    mStat = &stat;
    Refresh(levelupValue);
}
bool UIWitchManagement_StatPointItem::Available() const { return mStat && mStat->Condition(); }
void UIWitchManagement_StatPointItem::CheckLevelupValue() {
    _addValue = std::min(_addValue, mStat->TableInfo->maxLv - mStat->Lv);
}

void UIWitchManagement_StatPointItem::Refresh(int levelupValue) {
    if (!mStat) return;
    bool isMax = mStat->IsMaxLv();
    _addValue = levelupValue;
    CheckLevelupValue();
    Picture(ImgStat, GetStatIcon(mStat->TableInfo->StatType));
    Write(TextName, mStat->TableInfo->StatName());
    Write(TextLv, isMax ? "Max" : engine::Format("Lv.{0}", mStat->Lv));
    if (RefStat)
        RefStat->SetValue(mStat->TableInfo->StatType, static_cast<double>(mStat->Value()),
                          static_cast<double>(mStat->ValueNext(_addValue)), !isMax);
    if (RefBtn && isMax) RefBtn->SetMax(KZLocalization::GetConstString("MAX_LEVEL"));
    if (RefBtn && !isMax) RefBtn->SetCost(ECurrency::Gold, mStat->GetCost(_addValue), true);
    ShowLock(!Available());
}

void UIWitchManagement_StatPointItem::ShowLock(bool isLocked) {
    Show(ObjLock, isLocked);
    Show(TextLv, !isLocked);
    Show(RefStat, !isLocked);
    Show(RefBtn, !isLocked);
    if (ImgStat) {
        ImgStat->Grey = isLocked ? 1 : 0;
        ImgStat->Color.a = isLocked ? 0.5f : 1;
    }
    if (isLocked) Write(TextLock, mStat->ConditionStr());
}

void UIWitchManagement_StatPointItem::OnClickLevelup(bool calcPet) {
    if (mStat && mStat->Train(_addValue, calcPet)) REFRESH_CB();
}
void UIWitchManagement_StatPointItem::OnFinishLevelup() { Data::PetsData::Instance()->CalculateStatusAll(); }

// --- all of them

void UIWitchManagement_StatGroup::Describe(engine::Fields& f) {
    f("TfStatPointContents", TfStatPointContents)("ObjStatPointItem", ObjStatPointItem);
    f("ObjStatPointCheck", ObjStatPointCheck)("TextTotalStatLevel", TextTotalStatLevel);
    f("BtnLevelupValue", BtnLevelupValue)("TfStatInfoListView", TfStatInfoListView);
    f("ObjStatTitleItem", ObjStatTitleItem);
    f.Operation("OnClickShowAvailableStatPoint", &UIWitchManagement_StatGroup::OnClickShowAvailableStatPoint);
}
void UIWitchManagement_StatGroup::Initialize(UIWitchManagement2& parent,
                                             std::shared_ptr<Data::Witch> witchData) {
    UIWitchManagement_GroupBase::Initialize(parent, std::move(witchData));
    if (BtnLevelupValue) {
        BtnLevelupValue->OnToggle.Add(*this,
                                      [this](const std::string& value) { OnClickLevelupValue(value); });
        BtnLevelupValue->InitialSelect(std::to_string(LevelsPerPress::Instance()->value));
    }
    if (!engine::StoredSettings::Has(AvailableOnlyKey()))
        engine::StoredSettings::SetInt(AvailableOnlyKey(), 0);
    mShowAvailableStatPoint = engine::StoredSettings::GetInt(AvailableOnlyKey()) == 1;
    if (ObjStatPointCheck) ObjStatPointCheck->SetActive(mShowAvailableStatPoint);
    CreateStatPointList();
    InitStatInfoList();
}

void UIWitchManagement_StatGroup::CreateStatPointList() {
    if (!mWitchData || !ObjStatPointItem) return;
    for (Data::WitchStat& stat : mWitchData->WitchStatList) {
        auto* row = engine::Instantiate(*ObjStatPointItem, TfStatPointContents.get())
                        .GetComponent<UIWitchManagement_StatPointItem>();
        row->CreateItem(stat, LevelsPerPress::Instance()->value);
        row->REFRESH_CB = [this] {
            mRefParent->RefreshStat();
            mRefParent->PlayVfxLevelup();
            RefreshStatPoint();
            InitStatInfoList();
        };
        mStatPointList.emplace_back(row);
    }
    RefreshStatPoint();
}
void UIWitchManagement_StatGroup::RefreshStatPoint() {
    if (TextTotalStatLevel)
        TextTotalStatLevel->SetText(std::to_string(Data::WitchsData::Instance()->GetWitchTotalStatLv()));
    for (const auto& row : mStatPointList) {
        row->Refresh(LevelsPerPress::Instance()->value);
        row->Owner().SetActive(!mShowAvailableStatPoint || row->Available());
    }
}

void UIWitchManagement_StatGroup::OnClickShowAvailableStatPoint() {
    mShowAvailableStatPoint = !mShowAvailableStatPoint;
    if (ObjStatPointCheck) ObjStatPointCheck->SetActive(mShowAvailableStatPoint);
    RefreshStatPoint();
    engine::StoredSettings::SetInt(AvailableOnlyKey(), mShowAvailableStatPoint ? 1 : 0);
}
void UIWitchManagement_StatGroup::OnClickLevelupValue(const std::string& value) {
    LevelsPerPress::Instance()->value = std::max(KZUtils::GetIntFromString(value), 1);
    RefreshStatPoint();
}

// What she has with all bonuses of the account.
void UIWitchManagement_StatGroup::InitStatInfoList() {
    if (!mWitchData) return;
    Data::StatusClass stats = mWitchData->StatBase;
    CharacterExtension::CalcCharacterBaseStat(stats);
    Data::Status basic(stats);
    std::vector<std::string> names = basic.GetValueTypeStrListAll(), values = basic.GetValueStrListAll();
    _detailList.Show(ObjStatTitleItem, TfStatInfoListView, engine::EnumMembers<EStat>(),
                     [&](UIWitchManagement_StatTitleItem& row, EStat stat) {
                         auto at = static_cast<size_t>(stat);
                         std::string name = names.at(at);
                         // Its number alone tells nothing: it is far higher than that of attack.
                         if (stat == EStat::Def)
                             name = KZLocalization::Format("Screen/DefenceBlocks", name,
                                                           1 - Ingame::PassesDefence(mWitchData->Stat.Def));
                         if (stat == EStat::Cri)
                             name = KZLocalization::Format("Screen/CriticalHits",
                                                           Ingame::CriticalBase + mWitchData->Stat.CriDmg);
                         row.SetData(name, values.at(at), stat, *mWitchData);
                     });
}

// --- a basic stat

void UIWitchManagement_StatTitleItem::Describe(engine::Fields& f) {
    f("imgStat", imgStat)("txtType", txtType)("txtValue", txtValue)("objDetailItem", objDetailItem);
    f("rtDetailList", rtDetailList)("objArrow", objArrow)
        .Operation("OnClickInfo", &UIWitchManagement_StatTitleItem::OnClickInfo);
}
void UIWitchManagement_StatTitleItem::SetData(const std::string& title, const std::string& value, EStat stat,
                                              const Data::Witch& owner) {
    Picture(imgStat, GetStatIcon(EnumHelper::ToStatType(stat)));
    Write(txtType, title);
    Write(txtValue, value);
    type = stat;
    witch = &owner;
    ShowDetailList();
}
void UIWitchManagement_StatTitleItem::OnClickInfo() {
    isShow = !isShow;
    ShowDetailList();
}
void UIWitchManagement_StatTitleItem::ShowDetailList() {
    Show(rtDetailList, isShow);
    if (objArrow) objArrow->GetTransform().SetLocalRotation(isShow ? 180.0f : 0.0f);
    if (!isShow || !objDetailItem || !rtDetailList) return;
    size_t count = 0;
    auto add = [&](auto source, const Data::StatusClass& stats) {
        for (const std::string& text : stats.GetValueStrList(type))
            if (auto* line = detailItemList.At(count++, *objDetailItem, *rtDetailList))
                line->SetData(source, text);
    };
    const Data::GlobalBuffManager& bonuses = *Data::GlobalBuffManager::Instance();
    Data::StatusClass basic;
    basic.CopyFrom(Data::Status(witch->StatBase));
    add(EGlobalBuff_Status_Dic_Type::Base_Stat, basic);
    // The percentage that she is trained in has the name that it has there.
    add(EnumHelper::ConvertStringToEnum<EStatType>(engine::EnumName(type) + "Per"), witch->StatBase - basic);
    add(EGlobalBuff_Status_Dic_Type::Pet_Potential, bonuses.PotentialStatus);
    for (const auto& [source, pools] : bonuses.GlobalStatusDicForUI)
        if (const Data::StatusClass* stats = pools.Find(EApplyType::Base)) add(source, *stats);
    detailItemList.HideFrom(count);
}

}  // namespace Kazven::UI
