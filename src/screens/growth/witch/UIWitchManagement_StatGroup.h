#pragma once

#include <functional>
#include <vector>

#include "engine/draw/Sprite.h"
#include "screens/growth/witch/UIWitchManagement2.h"

namespace engine {
class Button;
class Image;
}  // namespace engine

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
    engine::Ref<engine::Text> TextName, TextLv, TextLock;
    engine::Ref<kzUIStatWithNext> RefStat;
    engine::Ref<PayableButton> RefBtn;
    engine::Ref<engine::Button> Btn;
    engine::Ref<KazvenButton> HoldBtn;
    engine::Ref<engine::SceneObject> ObjLock;
    std::function<void()> REFRESH_CB;  // it has been trained

    void CreateItem(Data::WitchStat& stat, int levelupValue);
    void Refresh(int levelupValue);
    bool Available() const;
    void OnClickLevelup(bool calcPet);
    void OnFinishLevelup();

    void Awake() override;
    void Describe(engine::Fields& f) override;

private:
    void CheckLevelupValue();

    Data::WitchStat* mStat = nullptr;  // of the witch, who outlives the screen
    int _addValue = 0;                 // levels that a press buys
    uint64_t letGoAt_ = 0;             // frame in which a hold has ended
};

// What the witch can be trained in, and what that makes of her.
class UIWitchManagement_StatGroup final : public UIWitchManagement_GroupBase {
public:
    engine::Ref<engine::SceneObject> TfStatPointContents, ObjStatPointItem, ObjStatPointCheck;
    engine::Ref<engine::Text> TextTotalStatLevel;
    engine::Ref<RadioButton> BtnLevelupValue;  // levels for each press
    std::vector<engine::Ref<engine::Text>> TextStatNames, TextStatValues;  // the six basic stats

    void Initialize(UIWitchManagement2& parent, std::shared_ptr<Data::Witch> witchData) override;
    void RefreshStatPoint();
    void InitStatInfoList();
    void OnClickShowAvailableStatPoint();

    void Describe(engine::Fields& f) override;

private:
    void CreateStatPointList();
    void OnClickLevelupValue(const std::string& value);

    std::vector<engine::Ref<UIWitchManagement_StatPointItem>> mStatPointList;
    bool mShowAvailableStatPoint = false;
};

}  // namespace Kazven::UI
