#pragma once

#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/routines/Callback.h"
#include "screens/growth/stats/kzUICharacterStatDetail.h"
#include "screens/growth/witch/UIWitchManagement2.h"
#include "ui/widgets/CellRow.h"

namespace engine {
class Button;
}

namespace Kazven::Data {
class WitchStat;
}

namespace Kazven::UI {

class kzUIStatWithNext;
class KazvenButton;
class PayableButton;
class RadioButton;

// One stat that can be trained. Its button trains once, or goes on while it is held.
class UIWitchManagement_StatPointItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgStat;
    engine::Ref<engine::Text> TextName, TextLv, TextLock;
    engine::Ref<kzUIStatWithNext> RefStat;
    engine::Ref<PayableButton> RefBtn;
    engine::Ref<engine::Button> Btn;
    engine::Ref<KazvenButton> HoldBtn;
    engine::Ref<engine::SceneObject> ObjLock;
    engine::Callback<void()> REFRESH_CB;  // it has been trained

    void CreateItem(Data::WitchStat& stat, int levelupValue);
    void Refresh(int levelupValue);
    bool Available() const;
    void OnClickLevelup(bool calcPet);
    void OnFinishLevelup();

    void Awake() override;
    void Describe(engine::Fields& f) override;

private:
    void CheckLevelupValue();
    void ShowLock(bool isLocked);

    Data::WitchStat* mStat = nullptr;  // of the witch, who outlives the screen
    int _addValue = 0;                 // levels that a press buys
};

// A basic stat. A tap unfolds what it is made of.
class UIWitchManagement_StatTitleItem final : public engine::Component {
public:
    engine::Ref<engine::Image> imgStat;
    engine::Ref<engine::Text> txtType, txtValue;
    engine::Ref<engine::SceneObject> objDetailItem, rtDetailList, objArrow;

    void SetData(const std::string& title, const std::string& value, EStat type, const Data::Witch& witch);
    void OnClickInfo();
    void Describe(engine::Fields& f) override;

private:
    void ShowDetailList();

    CellRow<kzUICharacterStatDetail_Item_Sub> detailItemList;
    bool isShow = false;
    EStat type = EStat::Atk;
    const Data::Witch* witch = nullptr;  // outlives the screen
};

// What the witch can be trained in, and what that makes of her.
class UIWitchManagement_StatGroup final : public UIWitchManagement_GroupBase {
public:
    engine::Ref<engine::SceneObject> TfStatPointContents, ObjStatPointItem, ObjStatPointCheck;
    engine::Ref<engine::Text> TextTotalStatLevel;
    engine::Ref<RadioButton> BtnLevelupValue;                               // levels for each press
    engine::Ref<engine::SceneObject> TfStatInfoListView, ObjStatTitleItem;  // the six basic stats

    void Initialize(UIWitchManagement2& parent, std::shared_ptr<Data::Witch> witchData) override;
    void RefreshStatPoint();
    void InitStatInfoList();
    void OnClickShowAvailableStatPoint();

    void Describe(engine::Fields& f) override;

private:
    void CreateStatPointList();
    void OnClickLevelupValue(const std::string& value);

    std::vector<engine::Ref<UIWitchManagement_StatPointItem>> mStatPointList;
    CellRow<UIWitchManagement_StatTitleItem> _detailList;
    bool mShowAvailableStatPoint = false;
};

}  // namespace Kazven::UI
