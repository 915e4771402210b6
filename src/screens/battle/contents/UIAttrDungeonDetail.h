#pragma once

#include "foundation/enums/EAttr.h"
#include "screens/battle/contents/DungeonScreen.h"

namespace Kazven::Data {
struct AttrDungeonInfo;
}

namespace Kazven::UI {

class RadioButton;

// A reward that is doubled today says so.
class UIItemDoubleReward final : public UIItemCommon {
public:
    engine::Ref<engine::SceneObject> objDoubleText;
    void DoubleTextActiveSet(bool b);
    void Describe(engine::Fields& f) override;
};

// The bosses of the five attributes. Each weekday has an attribute of its own, and some pay double.
class UIAttrDungeonDetail final : public TicketDungeonScreen {
public:
    engine::Ref<RadioButton> RefTab;  // its values are the names of the attributes
    engine::Ref<engine::Text> textTip;
    std::vector<engine::Ref<engine::SceneObject>> ObjDoubles;  // by attribute
    engine::Ref<engine::SceneObject> ObjDoubleToday;

    void OnClickTab(const std::string& str);
    void OnClickSweep();
    void OnClickStart();

    void OnStart() override;
    void Describe(engine::Fields& f) override;

protected:
    std::shared_ptr<Data::kzTicketDungeonSaveData> Record() const override;
    bool CanSweep() const override { return Best() != 0; }
    bool IsStepOpen() const override;

private:
    void OnClickInfo(const Data::StageInfo& info) override;
    void BeginDay() override;
    void ConfirmStart();
    int Best() const;  // the highest step won in the chosen attribute

    EAttr _selectAttr = EAttr::Water;
    std::vector<const Data::AttrDungeonInfo*> _infoList;
    const Data::AttrDungeonInfo* _selectInfo = nullptr;
    CellRow<UIItemDoubleReward> cells_;
};

}  // namespace Kazven::UI
