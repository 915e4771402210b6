#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "foundation/enums/EContents.h"
#include "ui/KazvenUI.h"

namespace Kazven::UI {

class UIItemCommon;

// The way into one content: what can be won there, whether it is open, and whether something can be done now.
class UIContentsItem final : public engine::Component {
public:
    struct kzUIContentsRewardItem {
        int id = 0;
        engine::Ref<UIItemCommon> refItem;
        void Describe(engine::Fields& f);
    };
    engine::Ref<engine::SceneObject> objOpenBtn, objLock, iconRedDot;
    engine::Ref<engine::Text> textLock, textTicket;
    std::vector<kzUIContentsRewardItem> refRewardInfoList;
    EContents eContents = EContents::None;

    void Initialize();
    void BtnOpenContents();
    void Describe(engine::Fields& f) override;
};

// All battles besides the main road.
class UIBattleContents final : public KazvenUI {
public:
    std::vector<engine::Ref<UIContentsItem>> RefUIContentsItems;

    void Initialize();
    void Awake() override;
    void OnStart() override { Initialize(); }
    void OnShow() override { Initialize(); }
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
