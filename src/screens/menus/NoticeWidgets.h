#pragma once

#include <string>

#include "data/framework/ResHelper.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/ERace.h"

namespace Kazven::Data {
class StatusClass;
}
namespace Kazven::UI {

// A line of bonuses: of an attribute, a race, or for everybody.
class UIStatisticsBuffInfoItem final : public engine::Component {
public:
    Data::SpriteAtlas AtlasForUI;
    engine::Ref<engine::Image> IconCategory, BackGround, IconBackGround;
    engine::Ref<engine::Text> TextCategory, TextAtk, TextDef, TextHp, TMPName, TMPDesc;

    void SetBuffInfo(EAttr attr, const Data::StatusClass& status);
    void SetBuffInfo(ERace race, const Data::StatusClass& status);
    void SetBuffInfo(const Data::StatusClass& status);
    void SetGlobalInfo(const std::string& name, const std::string& value);
    void TMPSetGlobalInfo(const std::string& name, const std::string& value);
    void SetBuffDetailInfo(int buffId);
    void SetBackGround(bool isShown);
    void SetIconBackGround(bool isShown);
    void Describe(engine::Fields& f) override;

private:
    void SetBuffInfo(const std::string& icon, const std::string& category, const Data::StatusClass& status);
};

// Whether a bought bonus works.
class PackageBuffUI final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> OnImgObject, OffImgObject, ObjNoti;

    void SetSelfActive(bool b) { Owner().SetActive(b); }
    void SetOnActvice(bool b);
    bool IsSelfActive() const { return Owner().ActiveSelf(); }
    bool IsOnActive() const { return OnImgObject && OnImgObject->ActiveSelf(); }
    void SetNoti(bool b);
    void Describe(engine::Fields& f) override;
};

// Reminds of saving into the cloud when that is a day ago.
class ToastTipCloudSave final : public engine::Component {
public:
    engine::Ref<engine::Text> TMPNotice;
    void CheckLastCloudSaveTime();
    void HandleBtnRegression();
    void Describe(engine::Fields& f) override;
};

// The device's clock.
class DeviceInfo final : public engine::Component {
public:
    engine::Ref<engine::Text> TMPTime;
    void Start() override { StartRoutine(ShowTime()); }
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> ShowTime();
};

}  // namespace Kazven::UI
