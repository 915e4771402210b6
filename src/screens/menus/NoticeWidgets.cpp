#include "screens/menus/NoticeWidgets.h"

#include <array>
#include <ctime>

#include "data/framework/UIHelper.h"
#include "data/profile/UserData.h"
#include "engine/data/Format.h"
#include "engine/device/Device.h"
#include "engine/routines/Waits.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZLocalization.h"
#include "screens/ShortcutManager.h"
#include "stats/Status.h"
#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIStatisticsBuffInfoItem);
ENGINE_COMPONENT(PackageBuffUI);
ENGINE_COMPONENT(ToastTipCloudSave);
ENGINE_COMPONENT(DeviceInfo);

void UIStatisticsBuffInfoItem::Describe(engine::Fields& f) {
    f("IconCategory", IconCategory)("BackGround", BackGround)("IconBackGround", IconBackGround);
    f("TextCategory", TextCategory)("TextAtk", TextAtk)("TextDef", TextDef)("TextHp", TextHp);
    f("TMPName", TMPName)("TMPDesc", TMPDesc);
}
void UIStatisticsBuffInfoItem::SetBuffInfo(const std::string& icon, const std::string& category,
                                           const Data::StatusClass& status) {
    engine::Sprite picture = AtlasForUI.GetSprite(icon);
    Picture(IconCategory, picture);
    Show(IconCategory, static_cast<bool>(picture));
    Write(TextCategory, category);
    Write(TextAtk, engine::Format("{0:P2}", status[EStatType::Atk]));
    Write(TextDef, engine::Format("{0:P2}", status[EStatType::Def]));
    Write(TextHp, engine::Format("{0:P2}", status[EStatType::Hp]));
}
void UIStatisticsBuffInfoItem::SetBuffInfo(EAttr attr, const Data::StatusClass& status) {
    SetBuffInfo(UIHelper::GetAttrIconName(attr, true), EnumHelper::ToLoc(attr), status);
}
void UIStatisticsBuffInfoItem::SetBuffInfo(ERace race, const Data::StatusClass& status) {
    SetBuffInfo(UIHelper::GetRaceIconName(race, true), EnumHelper::ToLoc(race), status);
}
void UIStatisticsBuffInfoItem::SetBuffInfo(const Data::StatusClass& status) {
    SetBuffInfo("IconLord", KZLocalization::GetConstString("Common"), status);
}
void UIStatisticsBuffInfoItem::SetGlobalInfo(const std::string& name, const std::string& value) {
    Write(TextCategory, name);
    Write(TextHp, value);
}
void UIStatisticsBuffInfoItem::TMPSetGlobalInfo(const std::string& name, const std::string& value) {
    Write(TMPName, name);
    Write(TMPDesc, value);
}
void UIStatisticsBuffInfoItem::SetBuffDetailInfo(int buffId) {
    if (AtlasForUI) Picture(IconCategory, AtlasForUI.GetSprite(std::to_string(buffId)));
}
void UIStatisticsBuffInfoItem::SetBackGround(bool isShown) { Show(BackGround, isShown); }
void UIStatisticsBuffInfoItem::SetIconBackGround(bool isShown) { Show(IconBackGround, isShown); }

void PackageBuffUI::Describe(engine::Fields& f) {
    f("OnImgObject", OnImgObject)("OffImgObject", OffImgObject)("ObjNoti", ObjNoti);
}
void PackageBuffUI::SetOnActvice(bool b) {
    Show(OnImgObject, b);
    Show(OffImgObject, !b);
}
void PackageBuffUI::SetNoti(bool b) { Show(ObjNoti, b); }

void ToastTipCloudSave::Describe(engine::Fields& f) {
    f("TMPNotice", TMPNotice).Operation("HandleBtnRegression", &ToastTipCloudSave::HandleBtnRegression);
}
void ToastTipCloudSave::CheckLastCloudSaveTime() {
    int days = Data::UserData::Instance()->DaysFromLastCloudSave();
    if (days < 1) return;
    Owner().SetActive(true);
    Write(TMPNotice, KZLocalization::ConstFormat("RECOMMEND_CLOUD_SAVE", days));
}
void ToastTipCloudSave::HandleBtnRegression() {
    ShortcutManager::GotoSetting();
    Owner().SetActive(false);
}

void DeviceInfo::Describe(engine::Fields& f) { f("TMPTime", TMPTime); }
engine::Task<> DeviceInfo::ShowTime() {
    for (;;) {
        co_await engine::NextFrame();
        std::tm now = engine::Device::LocalTime();
        std::array<char, 16> text{};
        std::strftime(text.data(), text.size(), "%-I:%M %p", &now);
        Write(TMPTime, text.data());
        co_await engine::NextFrame();
    }
}

}  // namespace Kazven::UI
