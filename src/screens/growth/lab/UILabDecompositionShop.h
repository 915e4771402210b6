#pragma once

#include <vector>

#include "engine/routines/Callback.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/UIWithAction.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::Data {
struct PetInfo;
}

namespace Kazven::UI {

class ButtonColor;
class CurrencyCost;
class PayableButton;

// A pet of today's offer.
class UILabDecompositionShop_GridItem final : public engine::Component {
public:
    engine::Ref<engine::Text> tmpName;
    engine::Ref<engine::Image> imgFrame, imgIcon;
    engine::Ref<PayableButton> btnBuy;
    engine::Ref<engine::SceneObject> objSoldOut;
    engine::Callback<void()> BuyCB;  // it has been bought

    void SetData(int petId);
    void OnClickBuy();
    void Describe(engine::Fields& f) override;

private:
    const Data::PetInfo* petInfo = nullptr;
};

// Pets for soul stones: eight a day, and others for a few stones more.
class UILabDecompositionShop final : public UIWithAction {
public:
    engine::Ref<engine::RecyclingList> refGridView;
    engine::Ref<CurrencyCost> refCostReset;
    engine::Ref<ButtonColor> btnReset;
    engine::Ref<engine::Text> tmpResetTime;

    void Initialize();
    void RefreshAll();
    void OnClicKReroll();

    void OnGotoContents(EContents) override { Initialize(); }
    void Describe(engine::Fields& f) override;

private:
    void RefreshList();
    void RefreshRerollBtn();
    void StartRefreshTime();
    engine::Task<> C_RefreshTime();

    std::vector<int> petList;  // as it is shown
    engine::Routine refreshTime_;
};

}  // namespace Kazven::UI
