#include "screens/growth/pets/UICollection.h"

#include <algorithm>

#include "engine/data/Format.h"
#include "engine/input/InputGates.h"
#include "engine/motion/Animator.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/KZComparer.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/collection/CollectionData.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/UIGame.h"
#include "screens/growth/GlobalBuffRows.h"
#include "screens/growth/stats/kzUICharacterStatDetail.h"
#include "stats/pets/PetsData.h"
#include "stats/skills/SkillsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/Arrival.h"
#include "ui/widgets/CurrencyCost.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

ENGINE_COMPONENT(CollectionBuffItem);
ENGINE_COMPONENT(CollectionConditionPetItem);
ENGINE_COMPONENT(CollectionItem);
ENGINE_COMPONENT(UICollection);

using Data::CollectionData;

// --- what they give

void CollectionBuffItem::Describe(engine::Fields& f) {
    f("TextTitle", TextTitle)("ObjDetailItem", ObjDetailItem)("TfDetailList", TfDetailList);
}
void CollectionBuffItem::SetData(const CollectionDesc& info) {
    Write(TextTitle, KZLocalization::GetConstString("APPLY_TYPE_" + engine::EnumName(info.type)));
    auto stats = info.stat.GetValueTypePairList();
    for (size_t i = 0; i < std::max(stats.size(), details_.size()); ++i) {
        if (i == details_.size())
            details_.emplace_back(engine::Instantiate(*ObjDetailItem, TfDetailList.get())
                                      .GetComponent<kzUICharacterStatDetail_Item_Sub>());
        Show(details_[i], i < stats.size());
        if (i < stats.size())
            details_[i]->SetData(stats[i].first,
                                 KZUtils::ConvertStatToDisplay(stats[i].first, stats[i].second));
    }
}

// --- a collection

void CollectionConditionPetItem::Describe(engine::Fields& f) {
    f("ImgFrame", ImgFrame)("ImgIcon", ImgIcon)("ObjLock", ObjLock)("ObjStars", ObjStars)("ObjStarsOn",
                                                                                          ObjStarsOn);
}
bool CollectionConditionPetItem::SetInfo(int petId, int goal, ECollectionType type) {
    const Data::PetsData& pets = *Data::PetsData::Instance();
    const Data::PetInfo* info = pets.FindDragonInfoById(petId);
    auto owned = pets.FindDragonDataById(petId);
    if (info) {
        Picture(ImgIcon, UIManager::GetPetIconSprite(info->code));
        Picture(ImgFrame, UIManager::GetCharFrameRank(info->rank));
    }
    ShowOwned({ImgFrame, ImgIcon}, owned != nullptr);
    Show(ObjLock, !owned);
    for (size_t i = 0; i < ObjStars.size(); ++i) Show(ObjStars[i], static_cast<int>(i) < goal);
    for (size_t i = 0; i < ObjStarsOn.size(); ++i)
        Show(ObjStarsOn[i], owned && owned->Elite > static_cast<int>(i));
    return owned && (type != ECollectionType::Awakening || owned->Elite >= goal);
}

void CollectionItem::Describe(engine::Fields& f) {
    f("Raised", Raised)("TextName", TextName)("TextLevel", TextLevel);
    f("TextCondition", TextCondition)("RefBuff", RefBuff)("RefPets", RefPets)("BtnLevelup", BtnLevelup)(
        "RefReward", RefReward);
    f.Operation("BtnCollectionLevelUp", &CollectionItem::BtnCollectionLevelUp);
}
void CollectionItem::Initialize(const Data::CollectionInfo* info) {
    mCollectionInfo = info;
    const CollectionData& collections = *CollectionData::Instance();
    const int level = info ? collections.GetCollectionLevel(info->id) : 0;
    const bool isMax = info && level >= info->LevelCount();
    const Data::CollectionConditionInfo* condition =
        info ? collections.GetConditionInfo(info->condition_id_start + level - (isMax ? 1 : 0)) : nullptr;
    Owner().SetActive(condition != nullptr);
    if (!condition) return;

    Write(TextName, info->Name());
    Write(TextLevel, engine::Format("Lv.{0} / {1}", level, info->LevelCount()));
    const Data::GlobalBuffInfo* buff = Data::SkillsData::Instance()->FindGlobalBuffInfo(info->buff_id);
    if (buff && RefBuff) RefBuff->SetData(*buff, level, !isMax);
    bool availableLevelup = !isMax;
    for (size_t i = 0; i < RefPets.size(); ++i) {
        bool isAsked = static_cast<int>(i) < condition->pet_count;
        Show(RefPets[i], isAsked);
        if (isAsked)
            availableLevelup &=
                RefPets[i]->SetInfo(condition->pet_id_arr[i], condition->goal, condition->eType);
    }
    if (RefReward) RefReward->SetItemCount(condition->reward.id, condition->reward.count);
    if (BtnLevelup) {
        isMax ? BtnLevelup->SetDone() : availableLevelup ? BtnLevelup->SetNormal() : BtnLevelup->SetLock();
        BtnLevelup->SetText(isMax ? KZLocalization::GetConstString("MAX_LEVEL")
                                  : KZLocalization::Get("Screen/LevelUp"));
    }
    if (condition->eType == ECollectionType::Awakening)
        Write(TextCondition,
              condition->goal > 0
                  ? KZLocalization::ConstFormat("COLLECTION_CONDITION_AWAKENING", condition->goal)
                  : KZLocalization::GetConstString("COLLECTION_CONDITION_TOGETHER"));
}
void CollectionItem::BtnCollectionLevelUp() {
    if (!mCollectionInfo) return;
    auto reward = CollectionData::Instance()->Raise(mCollectionInfo->id);
    if (!reward) return;
    if (UIGame* screen = UIGame::Present()) screen->PointingCheck(EContents::Collection);
    if (Raised) Raised->Play("Raise");
    refreshCb(*reward);
}

// --- the screen

void UICollection::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefTab", RefTab)("ObjBuffItem", ObjBuffItem)("TfBuffList", TfBuffList)("ObjNoBuff", ObjNoBuff);
    f("ObjNoti", ObjNoti)("mListView_collection", mListView_collection);
}
void UICollection::Initialize(int /*select*/) {
    if (std::exchange(bInit, true)) return;
    InitBuffDic();
    RefreshNoti();
    if (RefTab) {
        RefTab->AddListener(0, [this] { RefreshCollectionList(ECollectionType::Awakening); });
        RefTab->SetLock(0, false);
        RefTab->Initialize(0);
    } else {
        RefreshCollectionList(ECollectionType::Awakening);
    }
    if (mListView_collection) ArriveRows(*mListView_collection, {40, 0}, 0.04f);
}
void UICollection::RefreshCollectionList(ECollectionType type) {
    if (auto* list = CollectionData::Instance()->collectionInfoListDic.Find(type)) mCollectionInfoList = list;
    if (mCollectionInfoList) InitCollection();
}
void UICollection::InitCollection() {
    std::ranges::stable_sort(*mCollectionInfoList, [](const auto& a, const auto& b) {
        return KZComparer::CompareCollection(a.get(), b.get()) < 0;
    });
    if (!mListView_collection) return;
    mListView_collection->Show(
        static_cast<int>(mCollectionInfoList->size()), [this](engine::SceneObject& row, int index) {
            auto* item = row.GetComponent<CollectionItem>();
            if (!item) return;
            item->refreshCb = [this](const Data::Reward& reward) { StartRoutine(Celebrate(reward)); };
            item->Initialize((*mCollectionInfoList)[static_cast<size_t>(index)].get());
        });
}
// The row shines first. Meanwhile nothing rises unseen.
engine::Task<> UICollection::Celebrate(Data::Reward reward) {
    engine::GateGuard touches(engine::Gate::Touches), back(engine::Gate::Back);
    co_await engine::Seconds(0.45);
    touches.Release();
    back.Release();
    UIManager::OpenUIAcquision({reward});
    Refresh();
}
void UICollection::Refresh() {
    RefreshNoti();
    InitCollection();
    InitBuffDic();
}
void UICollection::RefreshNoti() {
    Show(ObjNoti, ShortcutManager::CheckConditionOnly(EContents::Collection) &&
                      CollectionData::Instance()->CheckCollection());
}

void UICollection::InitBuffDic() {
    std::vector<CollectionDesc> receivers;
    for (const auto& [id, saved] : CollectionData::Instance()->collectionSaveDataDic) {
        const Data::CollectionInfo* info = CollectionData::Instance()->GetCollectionInfo(id);
        const Data::GlobalBuffInfo* buff =
            info ? Data::SkillsData::Instance()->FindGlobalBuffInfo(info->buff_id) : nullptr;
        if (!buff) continue;
        auto receiver = std::ranges::find(receivers, buff->ApplyType, &CollectionDesc::type);
        if (receiver == receivers.end()) receiver = receivers.insert(receiver, {buff->ApplyType, {}});
        receiver->stat.AddStat(buff->StatType, buff->GetBuffValue(saved->level));
    }
    std::ranges::sort(receivers, {}, &CollectionDesc::type);
    Show(ObjNoBuff, receivers.empty());
    for (size_t i = 0; i < std::max(receivers.size(), collectionBuffList.size()); ++i) {
        if (i == collectionBuffList.size())
            collectionBuffList.emplace_back(
                engine::Instantiate(*ObjBuffItem, TfBuffList.get()).GetComponent<CollectionBuffItem>());
        Show(collectionBuffList[i], i < receivers.size());
        if (i < receivers.size()) collectionBuffList[i]->SetData(receivers[i]);
    }
}

}  // namespace Kazven::UI
