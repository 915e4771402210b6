#include "screens/menus/UIStatistics.h"

#include <algorithm>
#include <tuple>

#include "battle/core/GameManager.h"
#include "data/profile/Nickname.h"
#include "data/profile/PortraitsData.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/motion/Tween.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/OtherExtension.h"
#include "screens/battle/UITopBar.h"
#include "screens/growth/GlobalBuffRows.h"
#include "screens/menus/social/PopupMessageChangeNickName.h"
#include "stats/skills/SkillsData.h"
#include "stats/witch/WitchsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/Arrival.h"
#include "ui/widgets/Buttons.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/SkeletonForUI.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIStatistics_UserInfo);
ENGINE_COMPONENT(kzUIStatistics_PortraitGridItem);
ENGINE_COMPONENT(kzUIStatistics_PortraitInfo);
ENGINE_COMPONENT(kzUIStatistics_PortraitTitleListItem);
ENGINE_COMPONENT(kzUIStatistics_PortraitTitle);
ENGINE_COMPONENT(UIStatistics);

using namespace Data;

namespace {

User& Profile() { return *UserData::Instance()->ThisUser; }

// Wears it from now on.
void Equip(int User::* place, int id) {
    Profile().*place = id;
    UserData::Instance()->SaveData();
    GameManager::ForceSave();
    UITopBar::RefreshProfile();
    KZUtils::Tell("Change_Success");
}
ERank RankOf(const std::string& value) { return EnumHelper::ConvertStringToEnum<ERank>(value); }

}  // namespace

void kzUIStatistics_UserInfo::Describe(engine::Fields& f) {
    f("TMPUserNickname", TMPUserNickname)("TMPPlayTime", TMPPlayTime)("TMPPortraitTitle", TMPPortraitTitle);
    f("TMPUserNicknameToolTip", TMPUserNicknameToolTip)("TMPMaxStage", TMPMaxStage)("ImgPortrait",
                                                                                    ImgPortrait);
    f("ImgPortraitFrame", ImgPortraitFrame)("ImgPortraitTitle", ImgPortraitTitle)("ChangeNickName",
                                                                                  ChangeNickName);
    f("SkeletonWitch", SkeletonWitch);
    f.Operation("OnCilckChangeNickName", &kzUIStatistics_UserInfo::OnCilckChangeNickName);
}
void kzUIStatistics_UserInfo::DisplayUserInfo() {
    bChangeNickName = Nickname::CanPay();
    if (ChangeNickName) bChangeNickName ? ChangeNickName->SetNormal() : ChangeNickName->SetShortage();
    std::string cost = KZLocalization::GetConstString(Nickname::Cost() == 0 ? "NickName_Change_Tooltip"
                                                                            : "NickName_Change_Cost");
    Write(TMPUserNicknameToolTip, bChangeNickName ? cost : "<color=#FFB3B3>" + cost + "</color>");
    RefreshPortrait();
    RefreshStageInfo();
    Write(TMPPlayTime, OtherExtension::ToLocalString(engine::TimeSpan{Profile().UserStat.TotalPlayTime}));
    Write(TMPUserNickname, Profile().Name);
    if (auto witch = WitchsData::Instance()->CurrentWitch(); witch && SkeletonWitch)
        SkeletonWitch->ChangeCommonSkeletonAssetWithSkin(witch->Code(), witch->Skin_Key(), "Idle");
}
void kzUIStatistics_UserInfo::RefreshPortrait() {
    const User& user = Profile();
    Picture(ImgPortrait, UIManager::GetPortraitSprite(user.PortraitID));
    Picture(ImgPortraitFrame, UIManager::GetPortraitFrameSprite(user.PortraitFrameID));
    const PortraitsData& portraits = *PortraitsData::Instance();
    std::string title = portraits.GetPortraitTitleName(user.PortraitTitleID);
    Write(TMPPortraitTitle,
          title.empty() ? KZLocalization::GetConstString("NO_EQUIPO_PORTRAIT_TITLE") : title);
    if (TMPPortraitTitle) TMPPortraitTitle->Color = portraits.GetPortraitTitleTextColor(user.PortraitTitleID);
    if (ImgPortraitTitle) ImgPortraitTitle->Color = portraits.GetPortraitTitleBackColor(user.PortraitTitleID);
}
void kzUIStatistics_UserInfo::RefreshStageInfo() {
    const StageInfo* stage = StagesData::Instance()->GetMainStageInfo(UserData::Instance()->HighestStage());
    Write(TMPMaxStage, stage ? stage->Name() : "-");
}
void kzUIStatistics_UserInfo::OnCilckChangeNickName() {
    if (!bChangeNickName) {
        if (!Nickname::CanPay()) KZUtils::Tell("NOT_ENOUGH_DIAMOND");
        return;
    }
    auto* popup = UIManager::Open<PopupMessageChangeNickName>("UIChangeNickNamePopup", EUIOpenType::POPUP);
    if (!popup) return;
    popup->SetPopup(
        KZLocalization::GetConstString("NickName_Change"),
        [self = engine::Ref(this)] {
            if (self) self->DisplayUserInfo();
        },
        [] {});
}

void PortraitDetails::Describe(engine::Fields& f) {
    f("TmpName", TmpName)("TmpCondition", TmpCondition)("RefBuffItem", RefBuffItem)("ObjNoneEffect",
                                                                                    ObjNoneEffect);
    f("BtnEquip", BtnEquip)("BtnReward", BtnReward);
}
void PortraitDetails::Display(const Portrait& data) const {
    const PortraitInfo& info = *data.tableInfo;
    Write(TmpName, info.Name());
    Show(TmpCondition, info.questType != EBehaviour::none);
    Write(TmpCondition, info.condition());
    const GlobalBuffInfo* buff = SkillsData::Instance()->FindGlobalBuffInfo(data.buffId());
    Show(RefBuffItem, buff != nullptr);
    Show(ObjNoneEffect, buff == nullptr);
    if (buff && RefBuffItem) RefBuffItem->SetData(*buff, data.buffLv());

    Show(BtnReward, data.IsAvailableReward());
    bool isWorn = data.IsEquiped();
    Show(BtnEquip, !data.IsAvailableReward() && (data.IsAvailableEquip() || isWorn));
    if (!BtnEquip) return;
    isWorn ? BtnEquip->SetDone() : BtnEquip->SetNormal();
    BtnEquip->SetText(KZLocalization::GetConstString(isWorn ? "In_Equip" : "Equip"));
}

void kzUIStatistics_PortraitGridItem::Describe(engine::Fields& f) {
    f("ObjSelect", ObjSelect)("ObjEquip", ObjEquip)("ObjAvailable", ObjAvailable)("ObjLock", ObjLock);
    f("ImgIcon", ImgIcon)("ImgFrame", ImgFrame)("ImgGround", ImgGround);
    f.Operation("OnClick", &kzUIStatistics_PortraitGridItem::OnClick);
}
void kzUIStatistics_PortraitGridItem::SetDate(const Portrait& data, bool isSelect) {
    const User& user = Profile();
    const std::string& picture = data.tableInfo->img_name;
    bool isFrame = data.tableInfo->type == EPortraitType::Frame;
    Picture(ImgIcon,
            isFrame ? UIManager::GetPortraitSprite(user.PortraitID) : UIManager::GetPortraitSprite(picture));
    Picture(ImgFrame, isFrame ? UIManager::GetPortraitFrameSprite(picture)
                              : UIManager::GetPortraitFrameSprite(user.PortraitFrameID));
    Show(ObjSelect, isSelect);
    Show(ObjEquip, data.Id == (isFrame ? user.PortraitFrameID : user.PortraitID));
    Show(ObjAvailable, data.IsAvailableReward());
    bool isReached = data.IsReward || data.IsAvailableReward();
    Show(ObjLock, !isReached);
    ShowOwned({ImgIcon, ImgFrame, ImgGround}, isReached);
}
void kzUIStatistics_PortraitGridItem::OnClick() { CB_Click(); }

void kzUIStatistics_PortraitInfo::Describe(engine::Fields& f) {
    f("RefTab", RefTab)("ImgFrame", ImgFrame)("ImgIcon", ImgIcon)("TmpCount", TmpCount)("SliderCount",
                                                                                        SliderCount);
    f("RefGridView", RefGridView);
    Details.Describe(f);
    f.Operation("OnClickReward", &kzUIStatistics_PortraitInfo::OnClickReward);
    f.Operation("OnClickEquip", &kzUIStatistics_PortraitInfo::OnClickEquip);
}
void kzUIStatistics_PortraitInfo::Init() {
    if (RefTab) RefTab->OnToggle.Add(*this, [this](const std::string& value) { OnClickTab(value); });
}
void kzUIStatistics_PortraitInfo::SetData(EPortraitType shown) {
    type = shown;
    const User& user = Profile();
    if (type == EPortraitType::Frame)
        Picture(ImgIcon, UIManager::GetPortraitSprite(user.PortraitID));
    else
        Picture(ImgFrame, UIManager::GetPortraitFrameSprite(user.PortraitFrameID));
    if (RefTab) RefTab->InitialSelect(engine::EnumName(ERank::R));
    OnClickTab(engine::EnumName(ERank::R));
    auto worn = std::ranges::find_if(infoList, &Portrait::IsEquiped,
                                     [](const auto& entry) -> const Portrait& { return *entry; });
    if (worn != infoList.end()) Choose(static_cast<size_t>(worn - infoList.begin()));
}
void kzUIStatistics_PortraitInfo::OnClickTab(const std::string& value) {
    infoList = PortraitsData::Instance()->GetPortraitList(type, RankOf(value));
    selectIdx = 0;
    curInfo = infoList.empty() ? nullptr : infoList.front();
    RefreshInfo();
    RefreshGrid();
    if (RefGridView) RefGridView->MoveTo(0);
}
void kzUIStatistics_PortraitInfo::Choose(size_t idx) {
    size_t before = std::exchange(selectIdx, idx);
    curInfo = infoList[idx];
    RefreshInfo();
    if (!RefGridView) return;
    RefGridView->Refresh(static_cast<int>(before));
    RefGridView->Refresh(static_cast<int>(idx));
}
void kzUIStatistics_PortraitInfo::RefreshInfo() {
    if (!curInfo) return;
    const PortraitInfo& info = *curInfo->tableInfo;
    if (type == EPortraitType::Frame)
        Picture(ImgFrame, UIManager::GetPortraitFrameSprite(curInfo->Id));
    else
        Picture(ImgIcon, UIManager::GetPortraitSprite(curInfo->Id));
    Details.Display(*curInfo);
    Show(SliderCount,
         info.questType != EBehaviour::none && !curInfo->IsEquiped() && !curInfo->IsAvailableEquip());
    if (SliderCount) {
        SliderCount->Max = info.questValue;
        SliderCount->SetValueSilently(curInfo->value);
    }
    Write(TmpCount, engine::Format("{0}/{1}", std::min(curInfo->value, info.questValue), info.questValue));
}
void kzUIStatistics_PortraitInfo::RefreshGrid() {
    if (!RefGridView) return;
    RefGridView->Show(static_cast<int>(infoList.size()), [this](engine::SceneObject& row, int idx) {
        auto* cell = row.GetComponent<kzUIStatistics_PortraitGridItem>();
        if (!cell) return;
        auto at = static_cast<size_t>(idx);
        cell->SetDate(*infoList[at], at == selectIdx);
        cell->CB_Click = [this, at] { Choose(at); };
    });
}
void kzUIStatistics_PortraitInfo::OnClickReward() {
    PortraitsData::Instance()->RewardAll(type);
    RefreshInfo();
    RefreshGrid();
}
void kzUIStatistics_PortraitInfo::OnClickEquip() {
    if (!curInfo) return;
    if (!curInfo->IsAvailableEquip()) return KZUtils::Tell("ALREADY_EQUIPED");
    Equip(type == EPortraitType::Frame ? &User::PortraitFrameID : &User::PortraitID, curInfo->Id);
    if (ImgFrame) engine::Tween::PunchScale(*ImgFrame->Owner().Parent(), {0.1f, 0.1f}, 0.3f);
    RefreshInfo();
    RefreshGrid();
}

void kzUIStatistics_PortraitTitleListItem::Describe(engine::Fields& f) {
    f("ImgTitle", ImgTitle);
    Details.Describe(f);
    f.Operation("OnClickEquip", &kzUIStatistics_PortraitTitleListItem::OnClickEquip);
    f.Operation("OnClickReward", &kzUIStatistics_PortraitTitleListItem::OnClickReward);
}
void kzUIStatistics_PortraitTitleListItem::SetData(std::shared_ptr<Portrait> entry) {
    data = std::move(entry);
    Details.Display(*data);
    const PortraitsData& portraits = *PortraitsData::Instance();
    if (Details.TmpName) Details.TmpName->Color = portraits.GetPortraitTitleTextColor(data->Id);
    if (ImgTitle) ImgTitle->Color = portraits.GetPortraitTitleBackColor(data->Id);
}
void kzUIStatistics_PortraitTitleListItem::OnClickEquip() {
    if (!data) return;
    if (!data->IsAvailableEquip()) return KZUtils::Tell("ALREADY_EQUIPED");
    Equip(&User::PortraitTitleID, data->Id);
    CB_REFRESH();
}
void kzUIStatistics_PortraitTitleListItem::OnClickReward() {
    PortraitsData::Instance()->RewardAll(EPortraitType::Title);
    CB_REFRESH();
}

void kzUIStatistics_PortraitTitle::Describe(engine::Fields& f) {
    f("RefTab", RefTab)("RefListView", RefListView);
}
void kzUIStatistics_PortraitTitle::Init() {
    if (RefTab) RefTab->OnToggle.Add(*this, [this](const std::string& value) { OnClickTab(value); });
}
void kzUIStatistics_PortraitTitle::SetData() {
    if (RefTab) RefTab->InitialSelect(engine::EnumName(ERank::R));
    OnClickTab(engine::EnumName(ERank::R));
}
void kzUIStatistics_PortraitTitle::OnClickTab(const std::string& value) {
    infoList = PortraitsData::Instance()->GetPortraitList(EPortraitType::Title, RankOf(value));
    RefreshList();
    if (RefListView) RefListView->MoveTo(0);
}
void kzUIStatistics_PortraitTitle::RefreshList() {
    auto before = infoList;
    std::ranges::sort(infoList, {}, [](const auto& title) {
        return std::tuple(!title->IsEquiped(), !title->IsAvailableReward(), !title->IsAvailableEquip(),
                          title->Id);
    });
    if (!RefListView) return;
    RefListView->Show(static_cast<int>(infoList.size()), [this](engine::SceneObject& row, int idx) {
        auto* item = row.GetComponent<kzUIStatistics_PortraitTitleListItem>();
        if (!item) return;
        item->CB_REFRESH = [this] { RefreshList(); };
        item->SetData(infoList[static_cast<size_t>(idx)]);
    });
    GlideRows(*RefListView, before, infoList);
}

void UIStatistics::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("RefTab", RefTab)("RefUserInfo", RefUserInfo)("RefPortraitInfo", RefPortraitInfo);
    f("RefPortraitTitle", RefPortraitTitle);
}
void UIStatistics::OnStart() {
    if (RefPortraitInfo) RefPortraitInfo->Init();
    if (RefPortraitTitle) RefPortraitTitle->Init();
    if (!RefTab) return;
    auto open = [this](int tab, auto fill) {
        RefTab->AddListener(tab, [this, tab, fill] {
            Show(RefUserInfo, tab == 0);
            Show(RefPortraitInfo, tab == 1 || tab == 2);
            Show(RefPortraitTitle, tab == 3);
            fill();
        });
    };
    open(0, [this] {
        if (RefUserInfo) RefUserInfo->Refresh();
    });
    open(1, [this] {
        if (RefPortraitInfo) RefPortraitInfo->SetData(EPortraitType::Icon);
    });
    open(2, [this] {
        if (RefPortraitInfo) RefPortraitInfo->SetData(EPortraitType::Frame);
    });
    open(3, [this] {
        if (RefPortraitTitle) RefPortraitTitle->SetData();
    });
    RefTab->Initialize(0);
}

}  // namespace Kazven::UI
