#pragma once

#include <memory>
#include <vector>

#include "data/framework/Reward.h"
#include "engine/routines/Callback.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/enums/EApplyType.h"
#include "foundation/enums/ECollectionType.h"
#include "stats/Status.h"
#include "ui/KazvenUI.h"

namespace engine {
class Animator;
class RecyclingList;
}  // namespace engine

namespace Kazven::Data {
struct CollectionConditionInfo;
struct CollectionInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

class ButtonColor;
class CurrencyCost;
class UITab_2;
class kzUICharacterStatDetail_Item_Sub;
class kzUIGlobalBuffItem_Next;

// What all collections give to one receiver.
struct CollectionDesc {
    EApplyType type = EApplyType::None;
    Data::StatusClass stat;
};

class CollectionBuffItem final : public engine::Component {
public:
    engine::Ref<engine::Text> TextTitle;
    engine::Ref<engine::SceneObject> ObjDetailItem, TfDetailList;

    void SetData(const CollectionDesc& info);
    void Describe(engine::Fields& f) override;

private:
    std::vector<engine::Ref<kzUICharacterStatDetail_Item_Sub>> details_;
};

// A pet that a collection asks for.
class CollectionConditionPetItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgFrame, ImgIcon;
    std::vector<engine::Ref<engine::SceneObject>> ObjStars, ObjStarsOn;  // asked for; reached
    engine::Ref<engine::SceneObject> ObjLock;

    // Whether it is far enough.
    bool SetInfo(int petId, int goal, ECollectionType type);
    void Describe(engine::Fields& f) override;
};

class CollectionItem final : public engine::Component {
public:
    engine::Ref<engine::Animator> Raised;  // its state "Raise" celebrates a new level
    engine::Ref<engine::Text> TextName, TextLevel, TextCondition;
    engine::Ref<kzUIGlobalBuffItem_Next> RefBuff;
    std::vector<engine::Ref<CollectionConditionPetItem>> RefPets;
    engine::Ref<ButtonColor> BtnLevelup;
    engine::Ref<CurrencyCost> RefReward;
    engine::Callback<void(const Data::Reward&)> refreshCb;  // it has risen, and brings that

    void Initialize(const Data::CollectionInfo* info);
    void BtnCollectionLevelUp();
    void Describe(engine::Fields& f) override;

private:
    const Data::CollectionInfo* mCollectionInfo = nullptr;
};

// Sets of pets. One rises when all of its pets have reached an elite grade, and then gives more to all.
class UICollection final : public KazvenUI {
public:
    engine::Ref<UITab_2> RefTab;
    engine::Ref<engine::SceneObject> ObjBuffItem, TfBuffList, ObjNoBuff, ObjNoti;
    engine::Ref<engine::RecyclingList> mListView_collection;

    void Initialize(int select);
    void RefreshCollectionList(ECollectionType type);

    void OnStart() override { Initialize(0); }
    void Describe(engine::Fields& f) override;

private:
    void InitCollection();
    void InitBuffDic();
    engine::Task<> Celebrate(Data::Reward reward);
    void Refresh();
    void RefreshNoti();

    std::vector<std::shared_ptr<const Data::CollectionInfo>>* mCollectionInfoList = nullptr;
    std::vector<engine::Ref<CollectionBuffItem>> collectionBuffList;
    bool bInit = false;
};

}  // namespace Kazven::UI
