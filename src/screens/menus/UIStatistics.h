#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/routines/Callback.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/enums/EPortraitType.h"
#include "foundation/enums/ERank.h"
#include "ui/UIWithAction.h"

namespace engine {
class RecyclingList;
class Slider;
}  // namespace engine

namespace Kazven::Data {
class Portrait;
}

namespace Kazven::UI {

class ButtonBasic;
class ButtonColor;
class kzUIGlobalBuffItem;
class RadioButton;
class SkeletonForUI;
class UITab_2;

// The player as others see him: name, title, best stage, time played.
class kzUIStatistics_UserInfo final : public engine::Component {
public:
    engine::Ref<engine::Text> TMPUserNickname, TMPPlayTime, TMPPortraitTitle, TMPUserNicknameToolTip,
        TMPMaxStage;
    engine::Ref<engine::Image> ImgPortrait, ImgPortraitFrame, ImgPortraitTitle;
    engine::Ref<ButtonColor> ChangeNickName;
    engine::Ref<SkeletonForUI> SkeletonWitch;

    void Refresh() { DisplayUserInfo(); }
    void DisplayUserInfo();
    void OnCilckChangeNickName();
    void Describe(engine::Fields& f) override;

private:
    void RefreshPortrait();
    void RefreshStageInfo();
    bool bChangeNickName = false;  // free, or paid for with what the player has
};

// What a portrait, a frame or a title says of itself, and what can be done with it.
struct PortraitDetails {
    engine::Ref<engine::Text> TmpName, TmpCondition;
    engine::Ref<kzUIGlobalBuffItem> RefBuffItem;
    engine::Ref<engine::SceneObject> ObjNoneEffect;
    engine::Ref<ButtonColor> BtnEquip;
    engine::Ref<ButtonBasic> BtnReward;

    void Display(const Data::Portrait& data) const;
    void Describe(engine::Fields& f);
};

class kzUIStatistics_PortraitGridItem final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> ObjSelect, ObjEquip, ObjAvailable, ObjLock;
    engine::Ref<engine::Image> ImgIcon, ImgFrame, ImgGround;
    engine::Callback<void()> CB_Click;

    void SetDate(const Data::Portrait& data, bool isSelect);
    void OnClick();
    void Describe(engine::Fields& f) override;
};

// The portraits or the frames of a rank, and the chosen one in large.
class kzUIStatistics_PortraitInfo final : public engine::Component {
public:
    engine::Ref<RadioButton> RefTab;  // by rank
    engine::Ref<engine::Image> ImgFrame, ImgIcon;
    engine::Ref<engine::Text> TmpCount;
    engine::Ref<engine::Slider> SliderCount;
    engine::Ref<engine::RecyclingList> RefGridView;
    PortraitDetails Details;

    void Init();
    void SetData(EPortraitType type);
    void OnClickTab(const std::string& value);
    void OnClickReward();
    void OnClickEquip();
    void Describe(engine::Fields& f) override;

private:
    void Choose(size_t idx);
    void RefreshInfo();
    void RefreshGrid();

    std::vector<std::shared_ptr<Data::Portrait>> infoList;
    size_t selectIdx = 0;
    std::shared_ptr<Data::Portrait> curInfo;  // nothing while a rank is empty
    EPortraitType type = EPortraitType::Icon;
};

class kzUIStatistics_PortraitTitleListItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgTitle;
    PortraitDetails Details;
    engine::Callback<void()> CB_REFRESH;

    void SetData(std::shared_ptr<Data::Portrait> data);
    void OnClickEquip();
    void OnClickReward();
    void Describe(engine::Fields& f) override;

private:
    std::shared_ptr<Data::Portrait> data;
};

// The titles of a rank.
class kzUIStatistics_PortraitTitle final : public engine::Component {
public:
    engine::Ref<RadioButton> RefTab;
    engine::Ref<engine::RecyclingList> RefListView;

    void Init();
    void SetData();
    void OnClickTab(const std::string& value);
    void Describe(engine::Fields& f) override;

private:
    void RefreshList();
    std::vector<std::shared_ptr<Data::Portrait>> infoList;
};

// The player's profile.
class UIStatistics final : public UIWithAction {
public:
    engine::Ref<UITab_2> RefTab;  // the player, portraits, frames, titles
    engine::Ref<kzUIStatistics_UserInfo> RefUserInfo;
    engine::Ref<kzUIStatistics_PortraitInfo> RefPortraitInfo;  // shows portraits and frames
    engine::Ref<kzUIStatistics_PortraitTitle> RefPortraitTitle;

    void OnStart() override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
