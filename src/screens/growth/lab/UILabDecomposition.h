#pragma once

#include <memory>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/routines/Callback.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/lab/LabsData.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::Data {
class Pet;
}

namespace Kazven::UI {

class ButtonColor;
class CurrencyCost;

// A pet that has copies to spare.
class UILabDecomposition_PetItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgFrame, ImgIcon, ImgActive, ImgLock;
    engine::Ref<engine::Text> TextCnt;
    engine::Callback<void(const std::shared_ptr<Data::Pet>&, int)> OnClick_CB;

    void SetItem(std::shared_ptr<Data::Pet> pet, int idx, bool isSelected);
    void OnClickItem();
    void Describe(engine::Fields& f) override;

private:
    std::shared_ptr<Data::Pet> mPetData;
    int mIdx = 0;
};

// How many copies of a chosen pet go home. A lock keeps all of them here.
class UILabDecomposition_SellItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgFrame, ImgIcon, ImgLockBtn, ImgLock;
    std::vector<engine::Sprite> SpritesLockBtn, SpritesLock;  // open, locked
    engine::Ref<engine::Text> TextCnt;
    engine::Ref<engine::Slider> SliderCnt;
    engine::Callback<void()> Refresh_CB, RefreshLock_CB;

    void SetItem(Data::LabDecompositionItem& data);
    void OnSliderCntValueChanges(double value);
    void OnClickPlus() { Change(1); }
    void OnClickMinus() { Change(-1); }
    void OnClickLockChange();
    void Describe(engine::Fields& f) override;

private:
    void Change(int by);
    void SetCount(int count);
    void ShowLock();

    Data::LabDecompositionItem* mSellItem =
        nullptr;  // of the panel, which fills the rows whenever its list changes
    std::shared_ptr<Data::Pet> mPetData;
};

// Copies of pets go home, and leave soul stones.
class UILabDecomposition final : public engine::Component {
public:
    engine::Ref<engine::RecyclingList> RefPetGridView, RefSellListView;
    engine::Ref<engine::Text> TextPetListEmpty, TextSellListEmpty;
    engine::Ref<CurrencyCost> RefSoulstoneCost;
    engine::Ref<ButtonColor> BtnSend;
    std::vector<engine::Ref<engine::Text>> TextGetCntInfos;  // for a copy of rank R, U, E, L
    engine::Ref<engine::SceneObject> ObjGetCntInfo;

    void Initialize();
    void ShowDecomposition();

    void OnClickSell();
    void OnClickConfirmAll();
    void OnClickCancelAll();
    void OnClickInfo();
    void OnClickGotoShop();

    void Describe(engine::Fields& f) override;

private:
    void GetPetObjectList();
    void Refresh();
    void RefreshPetGrid();
    void RefreshSellList();
    void RefreshSoulstone();
    void OnClickPetItem(const std::shared_ptr<Data::Pet>& pet, int idx);
    void ConfirmSell();
    engine::Task<> WaveGoodbye();
    bool IsChosen(int petId) const;

    std::vector<std::shared_ptr<Data::Pet>> mPetObjectList;
    std::vector<Data::LabDecompositionItem> mSellItemList;
};

}  // namespace Kazven::UI
