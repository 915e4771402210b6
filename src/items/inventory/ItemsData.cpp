#include "items/inventory/ItemsData.h"

#include <algorithm>

#include "data/framework/LoadRows.h"
#include "data/stages/StagesData.h"
#include "foundation/KZUtils.h"
#include "foundation/LogManager.h"
#include "foundation/OuterServices.h"
#include "foundation/enums/ECurrency.h"
#include "items/equipment/EquipmentsData.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::Data {

ENGINE_COMPONENT(ItemsData);

namespace {

template <class Info>
void AddAll(ItemsData::Rows<ItemInfo>& all, const engine::OrderedMap<int, std::shared_ptr<Info>>& rows) {
    for (const auto& [id, info] : rows)
        if (!all.Add(id, info))
            throw TableError("the item id " + std::to_string(id) + " stands in two tables");
}

}  // namespace

engine::Task<> ItemsData::InitializeAsync() {
    co_await LoadRows(ItemBundleInfoDic, "ItemBundleTable");
    co_await LoadRows(ItemRankBoxInfoDic, "ItemRankBoxTable");
    co_await LoadRows(ItemShopProductInfoDic, "ItemShopProductTable");
    IndexProducts();
    co_await LoadRows(shopLimitProductInfoDic, "ShopLimitProductTable");
    co_await LoadRows(ItemTimeGoldDic, "ItemTimeGoldTable");

    Rows<CommonItemInfo> common;
    co_await LoadRows(common, "ItemTable");
    ItemInfoDic.Clear();
    AddAll(ItemInfoDic, common);
    AddAll(ItemInfoDic, ItemBundleInfoDic);
    AddAll(ItemInfoDic, ItemRankBoxInfoDic);
    AddAll(ItemInfoDic, ItemShopProductInfoDic);
    AddAll(ItemInfoDic, ItemTimeGoldDic);
    AddAll(ItemInfoDic, PetsData::Instance()->PetInfoDic);
    AddAll(ItemInfoDic, EquipmentsData::Instance()->EquipmentInfoDic);
    AddAll(ItemInfoDic, WitchsData::Instance()->WitchSkinInfoDic);
    CurrencyList.clear();
    for (ECurrency currency : engine::EnumMembers<ECurrency>())
        CurrencyList.push_back(static_cast<int>(currency));

    co_await LoadRows(ShopListTemplateDic, "ShopListTable");

    ResetToStart();
    PurchaseRecordDic.Clear();
    ItemLimitDic.Clear();
    shopLimitProductDic.Clear();
    InstanceDataManager::Instance()->TryAddManager(*this, std::string(SaveKey()));
}

// Gold and diamonds always have a record.
void ItemsData::ResetToStart() {
    OwnedItemDic.Clear();
    for (int id : {ITEM_ID_GOLD, ITEM_ID_DIAMOND}) {
        auto item = std::make_shared<Item>(id, 0, 0, false, EItemType::Currency);
        OwnedItemDic.Add(id, item);
        SaveData(item);
    }
}

void ItemsData::BeforeDataLoad(EDataType type) {
    KazvenData::BeforeDataLoad(type);
    // Loaded counts are added to what is held.
    if (type == EDataType::Item) ResetToStart();
}

void ItemsData::LoadDataFromServer(EDataType type, const std::string&, const Value& record) {
    switch (type) {
        case EDataType::Item: {
            auto item = std::make_shared<Item>();
            item->Parse(record.GetMap());
            if (const ItemInfo* info = FindItemInfo(item->Id))
                item->SetLimit(info->limit_count, info->bDailylimit);
            AddItem(item, eItemLogResult::UNKNOWN, false, false);
            break;
        }
        case EDataType::PurchaseRecord: {
            auto purchase = std::make_shared<PurchaseRecord>();
            purchase->Parse(record.GetMap());
            if (PurchaseRecordDic.Add(purchase->Id, purchase)) purchase->CheckReset();
            break;
        }
        case EDataType::ItemLimit: {
            auto limit = std::make_shared<ItemLimit>();
            limit->Parse(record.GetMap());
            if (ItemLimitDic.Add(limit->Id, limit)) limit->CheckReset();
            break;
        }
        case EDataType::ShopLimitProduct: {
            auto product = std::make_shared<ShopLimitProduct>();
            product->Parse(record.GetMap());
            if (const auto* info = shopLimitProductInfoDic.Find(product->id)) {
                product->info = *info;
                shopLimitProductDic.Add(product->id, product);
            }
            break;
        }
        default: break;
    }
}

void ItemsData::AddItem(const std::shared_ptr<Item>& item, eItemLogResult log, bool useLog,
                        bool stageReward) {
    if (auto held = FindItemInstance(item->Id)) return held->Append(item->Cnt, log, useLog, stageReward);
    OwnedItemDic.Add(item->Id, item);
    if (useLog) LogManager::AddLog(item->Id, item->Cnt, 0, item->Cnt, log);
}

void ItemsData::AddItem(int itemId, double itemCount, eItemLogResult log, bool useLog, Caps caps,
                        bool bStageReward) {
    if (auto held = FindItemInstance(itemId))
        AddToHeld(*held, itemCount, log, useLog, caps, bStageReward);
    else if (const ItemInfo* info = FindItemInfo(itemId))
        AddFirst(*info, itemCount, log, useLog, caps, bStageReward);
}

void ItemsData::AddToHeld(Item& held, double count, eItemLogResult log, bool useLog, Caps caps,
                          bool bStageReward) {
    double cap = held.LIMIT_COUNT();
    if (!held.bDailyLimit) {
        if (held.bLimitCnt && caps == Caps::Apply && held.Cnt + count > cap) {
            // What is above the cap already is never lowered by a gain.
            count = cap - held.Cnt;
            if (count <= 0) return;
        }
        return held.Append(count, log, useLog, bStageReward);
    }
    if (caps == Caps::Apply) {
        if (auto* today = ItemLimitDic.Find(held.Id)) {
            count = std::min(count, cap - (*today)->Cnt);
            if (count > 0) (*today)->Cnt += count;
        } else {
            count = std::min(count, cap);
            ItemLimitDic.Add(held.Id, std::make_shared<ItemLimit>(held.Id, count));
        }
        if (count > 0) SaveData(ItemLimitDic.At(held.Id));
    }
    if (count > 0) held.Append(count, log, useLog, bStageReward);
}

void ItemsData::AddFirst(const ItemInfo& info, double count, eItemLogResult log, bool useLog, Caps caps,
                         bool bStageReward) {
    if (caps == Caps::Apply && (info.bDailylimit || info.limit_count > 0))
        count = std::min(count, info.limit_count);
    if (caps == Caps::Apply && info.bDailylimit && !ItemLimitDic.Contains(info.id)) {
        auto today = std::make_shared<ItemLimit>(info.id, count);
        ItemLimitDic.Add(info.id, today);
        SaveData(today);
    }
    auto item = std::make_shared<Item>(info.id, count, info.limit_count, info.bDailylimit, info.itemType);
    OwnedItemDic.Add(info.id, item);
    if (useLog) LogManager::AddLog(info.id, count, 0, count, log);
    if (bStageReward) StagesData::Instance()->AppendStageClearReward(info.id, count);
    SaveData(item);
    CreateInventoryItem(item);
}

bool ItemsData::UseItem(int itemId, double useCount, eItemLogResult log, bool useLog) {
    auto held = FindItemInstance(itemId);
    return held && held->Use(useCount, log, useLog);
}
bool ItemsData::Pay(int itemId, double price, eItemLogResult log) {
    bool paid = UseItem(itemId, price, log, true);
    if (!paid) Outer().ShowToastNotEnoughItem(itemId);
    return paid;
}

double ItemsData::GetItemCount(int id) const {
    auto held = FindItemInstance(id);
    return held ? held->Cnt : 0;
}

const ItemInfo* ItemsData::FindItemInfo(int itemId) const { return ItemInfoDic.FindPointee(itemId); }

std::shared_ptr<Item> ItemsData::RegisterItemCB(int itemId, const engine::Component& owner,
                                                Item::ITEM_REFRESH_CB callback) {
    std::shared_ptr<Item> held = FindItemInstance(itemId);
    if (held) held->Refresh_CB.Add(owner, std::move(callback));
    return held;
}

std::string ItemsData::GetItemName(int id) const {
    const ItemInfo* info = FindItemInfo(id);
    return info ? info->Name() : "";
}

std::string ItemsData::GetItemCountStr(int id) const {
    auto held = FindItemInstance(id);
    return held ? KZUtils::ConvertDoubleToDisplay(held->Cnt) : "0";
}

bool ItemsData::AvailableUseItemBox() const {
    return std::ranges::any_of(OwnedItemDic, [](const auto& entry) {
        EItemType type = entry.second->IType;
        bool isBox = type == EItemType::Bundle || type == EItemType::RankBox || type == EItemType::TimeGold;
        return isBox && entry.second->Cnt > 0;
    });
}

std::vector<const ItemInfo*> ItemsData::GetItemMaterialList() const {
    std::vector<const ItemInfo*> materials;
    for (const auto& [id, info] : ItemInfoDic)
        if (info->itemType == EItemType::Material) materials.push_back(info.get());
    return materials;
}

void ItemsData::AllItemCalcExpandLimitCount() {
    for (const auto& [id, item] : OwnedItemDic)
        if (item->bLimitCnt) item->CalcExpandLimitCount();
}

bool ItemsData::CheckItemLimitReset() {
    bool reset = false;
    for (const auto& [id, limit] : ItemLimitDic) reset |= limit->CheckReset();
    return reset;
}

}  // namespace Kazven::Data
