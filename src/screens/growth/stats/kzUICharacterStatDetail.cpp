#include "screens/growth/stats/kzUICharacterStatDetail.h"

#include "engine/objects/Scenes.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZLocalization.h"
#include "stats/characters/CharacterExtension.h"
#include "stats/witch/WitchsData.h"
#include "ui/Parts.h"
#include "ui/widgets/StatWidgets.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUICharacterStatDetail_Item_Sub);
ENGINE_COMPONENT(kzUICharacterStatDetail_Item);
ENGINE_COMPONENT(kzUICharacterStatDetail);

namespace {

std::string NameOf(EGlobalBuff_Status_Dic_Type source) {
    return KZLocalization::GetConstString("DIC_TYPE_" + engine::EnumName(source));
}

// The list of her training calls "Attack" what she has before her staff and book multiply it.
std::string FinalName(EStat stat) {
    return KZLocalization::GetConstString("STAT_TYPE_" + engine::EnumName(stat) +
                                          (stat <= EStat::Recovery ? "Multy" : ""));
}

// What a source multiplies a stat by: "+20%" stands for x1.2.
std::vector<std::string> Factors(const Data::StatusClass& source, EStat stat) {
    std::vector<std::string> texts = source.GetValueStrList(stat);
    for (std::string& text : texts)
        if (text.ends_with('%')) text.insert(0, "+");
    return texts;
}

}  // namespace

void kzUICharacterStatDetail_Item_Sub::Describe(engine::Fields& f) {
    f("ImgStat", ImgStat)("TMPType", TMPType)("TMPValue", TMPValue);
}
void kzUICharacterStatDetail_Item_Sub::SetData(EGlobalBuff_Status_Dic_Type source, const std::string& value) {
    SetData(NameOf(source), value);
}
void kzUICharacterStatDetail_Item_Sub::SetData(const std::string& source, const std::string& value) {
    Write(TMPType, source);
    Write(TMPValue, value);
}
void kzUICharacterStatDetail_Item_Sub::SetData(EStatType stat, const std::string& value) {
    Picture(ImgStat, GetStatIcon(stat));
    Write(TMPType, KZLocalization::GetConstString("STAT_TYPE_" + engine::EnumName(stat)));
    Write(TMPValue, value);
}

void kzUICharacterStatDetail_Item::Describe(engine::Fields& f) {
    f("ImgStat", ImgStat)("TMPType", TMPType)("TMPValue", TMPValue)("objDetailItem", objDetailItem);
    f("rtDetailList", rtDetailList);
}
void kzUICharacterStatDetail_Item::SetData(const std::string& title, const std::string& value, EStat type,
                                           const std::vector<EApplyType>& applyList,
                                           const SpecialStats& specialStats) {
    Picture(ImgStat, GetStatIcon(EnumHelper::ToStatType(type)));
    Write(TMPType, title);
    Write(TMPValue, value);
    size_t count = 0;
    // A pet's line begins with the witch's, too. Her own percentages are in it by now.
    Data::StatusClass base = Data::WitchsData::Instance()->CurrentWitch()->StatBase;
    CharacterExtension::CalcCharacterBaseStat(base);
    base.CopyFrom(Data::Status(base));
    CreateItems(KZLocalization::GetConstString("APPLY_TYPE_Witch"), base.GetValueStrList(type), count);
    for (const auto& [source, stats] : specialStats) CreateItems(NameOf(source), Factors(stats, type), count);
    // These add up to one factor, so they stand in one line.
    std::string sources, bonuses;
    for (const auto& [source, pools] : Data::GlobalBuffManager::Instance()->GlobalStatusDicForUI)
        for (EApplyType receiver : applyList)
            for (const std::string& text : Factors(pools.At(receiver), type)) {
                sources += (sources.empty() ? "" : ", ") + NameOf(source);
                bonuses += (bonuses.empty() ? "" : " ") + text;
            }
    if (!bonuses.empty()) CreateItems(sources, {bonuses}, count);
    for (size_t i = count; i < detailItemList.size(); ++i) Show(detailItemList[i], false);
}
void kzUICharacterStatDetail_Item::CreateItems(const std::string& source,
                                               const std::vector<std::string>& texts, size_t& count) {
    for (const std::string& text : texts) {
        if (count == detailItemList.size())
            detailItemList.emplace_back(engine::Instantiate(*objDetailItem, rtDetailList.get())
                                            .GetComponent<kzUICharacterStatDetail_Item_Sub>());
        Show(detailItemList[count], true);
        detailItemList[count++]->SetData(source, text);
    }
}

void kzUICharacterStatDetail::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("ObjListItem", ObjListItem)("TfListView", TfListView);
}
void kzUICharacterStatDetail::Initialize(const Data::Status& status, const std::vector<EApplyType>& applyList,
                                         const SpecialStats& specialStats) {
    std::vector<std::string> values = status.GetValueStrListAll();
    for (EStat stat : engine::EnumMembers<EStat>()) {
        auto at = static_cast<size_t>(stat);
        if (at == uiList.size())
            uiList.emplace_back(engine::Instantiate(*ObjListItem, TfListView.get())
                                    .GetComponent<kzUICharacterStatDetail_Item>());
        uiList[at]->SetData(FinalName(stat), values.at(at), stat, applyList, specialStats);
    }
}

}  // namespace Kazven::UI
