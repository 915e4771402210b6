#pragma once

#include <functional>

#include "engine/routines/Event.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/enums/EAttr.h"
#include "ui/widgets/CellRow.h"

namespace Kazven::UI {

// What the present run has brought, as long as it is looked at.
class UIStageClearItemList final : public engine::Component {
public:
    engine::Ref<engine::Text> TextStageClearCount, TextTime;
    engine::Ref<engine::SceneObject> TfContents, ObjListItem, ObjNotiEmpty;

    void RefreshList();
    void RefreshTime();
    void RefreshClearCount();
    void OnClickHide() { Owner().SetActive(false); }
    void OnClickClearList();

    void OnEnable() override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    RewardRow mRewardItemList;
};

// Tells its attribute when it is pressed.
class UIStageAttrSeletBtn final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgAttr;

    void Init(std::function<void(EAttr)> func, EAttr attr);
    void BtnHandleSelectAttr();
    void Describe(engine::Fields& f) override;

private:
    engine::Event<EAttr> AttrCb;
    EAttr eAttr = EAttr::None;
};

}  // namespace Kazven::UI
