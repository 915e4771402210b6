#pragma once

#include <memory>
#include <vector>

#include "data/framework/Owned.h"
#include "data/framework/Reward.h"
#include "engine/routines/Callback.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIWithAction.h"

namespace engine {
class Animator;
}

namespace Kazven::Data {
class Expedition;
class ExpeditionItem;
struct ExpeditionInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

class CurrencyCost;
class UIExpeditionPetItem;
class UIExpedition_ConditionItem;
class UIExpedition_RateInfo;
class UIExpedition_RateItem;
class UIItemCommon;

// The card of a slot: closed, waiting for pets, under way, or back home.
class UIExpedition_Item final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgStarFrame;  // the scene of the rank
    engine::Ref<engine::Image> ImgErrand;
    std::vector<engine::Ref<engine::SceneObject>> ObjStars;
    engine::Ref<engine::Text> TextName, TextExp, TextTime, TextLock;
    engine::Ref<engine::Slider> SliderTime;
    engine::Ref<engine::SceneObject> ObjCondition, ObjPetList, ObjFull, ObjLock;
    engine::Ref<CurrencyCost> ForceCost;    // of an early end
    engine::Ref<engine::SceneObject> Glow;  // behind the card of pets that are back home
    std::vector<engine::Ref<UIExpedition_ConditionItem>> RefConditionItems;
    std::vector<engine::Ref<UIExpeditionPetItem>> RefPetitems;
    engine::Ref<UIItemCommon> RefReward;
    engine::Ref<engine::SceneObject> ObjBtnGetReward, ObjBtnSetPet, ObjBtnCancel, ObjBtnForceReward,
        ObjBtnChange;

    std::vector<engine::Ref<engine::Image>> Walkers;  // pets that cross the scene as they set out
    engine::Ref<engine::Animator> Walk;               // with its state "SetOut"

    engine::Callback<void(Data::ExpeditionItem&)> SET_CB;
    engine::Callback<void(const Data::Reward&)> GET_CB;
    engine::Callback<void()> CANCEL_CB, REFERSHINFO_CB;

    void SetItem(Data::ExpeditionItem& item);
    void Refresh();
    void RefreshTime();  // each second

    void OnClickSet();
    void OnClickGetReward();
    void OnClickCancel();
    void OnClickForceReward();
    void OnClickChage();

    void Describe(engine::Fields& f) override;

private:
    void ShowOffer();
    void ShowState();
    void ShowForceCost();
    void ShowPets();
    void Change();
    void SetOut();

    Data::ExpeditionItem* mItem = nullptr;            // of the player's record
    bool wasIdle_ = false;                            // when it was last shown
    const Data::ExpeditionInfo* mLockinfo = nullptr;  // the level that opens the slot
};

// Sends pets away for hours, and welcomes them back.
class UIExpedition final : public UIWithAction {
public:
    engine::Ref<engine::Text> TextName, TextLv, TextExp, TextRemainChange;
    std::vector<engine::Ref<UIExpedition_RateItem>> RefRateItems;  // of the present level, by rank
    std::vector<engine::Ref<UIExpedition_RateInfo>> RefRateInfos;  // by level
    engine::Ref<engine::Slider> SliderExp;
    engine::Ref<engine::SceneObject> ObjRateInfos;  // the table of all levels
    engine::Ref<engine::SceneObject> TfItemContents, ObjListItem;
    std::vector<engine::Ref<UIExpedition_Item>> mListItem;  // by slot

    void OnClickChangeAll();
    void OnClickRateInfos();
    void OnClickSet(Data::ExpeditionItem& item);
    void OnClickGetReward(const Data::Reward& reward);
    void RefreshAllExpeditionItem();
    void RefreshInfo();

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    void ShowLevels();
    engine::Task<> RefreshTime();

    Data::Owned<Data::Expedition> mInstance;
};

}  // namespace Kazven::UI
