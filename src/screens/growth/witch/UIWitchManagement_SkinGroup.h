#pragma once

#include <string>
#include <vector>

#include "engine/routines/Callback.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "foundation/enums/EWitchSkinType.h"
#include "screens/growth/witch/UIWitchManagement2.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::Data {
struct WitchSkin;
}

namespace Kazven::UI {

class ButtonColor;
class PayableButton;
class RadioButton;

class UIWitchManagement_SkinGroup_InfoItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgFrame, ImgIcon;
    engine::Ref<engine::SceneObject> ObjSelect, ObjEquip, ObjLock;
    engine::Ref<engine::Button> BtnSelf;
    engine::Callback<void()> CB_OnClick;

    void SetData(const Data::WitchSkin& data, bool isSelect);
    void OnClickItem();
    void Describe(engine::Fields& f) override;
};

// What the witch can wear: robes, and looks for her staff and her book.
class UIWitchManagement_SkinGroup final : public UIWitchManagement_GroupBase {
public:
    engine::Ref<RadioButton> BtnTab;  // by the names of EWitchSkinType
    engine::Ref<engine::ParticleSystem> Particle;
    engine::Ref<engine::SkeletonGraphic> SkeletonWitch;  // shows robes
    engine::Ref<engine::Image> ImgIllust;                // shows the others
    engine::Ref<engine::RecyclingList> RefGridView;
    engine::Ref<engine::Text> TextEffect, TextCondition;
    engine::Ref<ButtonColor> BtnEquip;
    engine::Ref<PayableButton> BtnBuy;
    engine::Ref<engine::SceneObject> ObjLock;  // a quest brings it

    void Initialize(UIWitchManagement2& parent, std::shared_ptr<Data::Witch> witchData) override;
    void OnShow();
    void OnClickTab(const std::string& value);
    void OnClickEquip();
    void OnClickBuy();
    void Describe(engine::Fields& f) override;

private:
    void Refresh(EWitchSkinType type);
    void SortSkinList();  // the chosen one stays chosen
    void RefreshView();
    engine::Task<> SetWitchIllust(std::string address);
    void RefreshGridAll();
    void RefreshEffect();
    void RefreshButtonAndCondition();
    void RefreshAll();  // something about the chosen one has changed
    bool IsWorn(const Data::WitchSkin& skin) const;

    void OnClickBuyDia();
    void OnClickBuyProduct();

    std::vector<const Data::WitchSkin*> _skinList;
    const Data::WitchSkin* _select = nullptr;  // nothing while there is none of the kind
    engine::Routine illustrating_;
};

}  // namespace Kazven::UI
