#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/enums/EApplyType.h"
#include "foundation/enums/EStat.h"
#include "foundation/enums/EStatType.h"
#include "stats/GlobalBuffManager.h"
#include "ui/KazvenUI.h"

namespace Kazven::UI {

// What a character has apart from the bonuses of the account, by source.
using SpecialStats = std::vector<std::pair<EGlobalBuff_Status_Dic_Type, Data::StatusClass>>;

// One contribution to a stat, or one stat of a bonus.
class kzUICharacterStatDetail_Item_Sub final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgStat;
    engine::Ref<engine::Text> TMPType, TMPValue;

    void SetData(EGlobalBuff_Status_Dic_Type source, const std::string& value);
    void SetData(EStatType stat, const std::string& value);
    void SetData(const std::string& source, const std::string& value);
    void Describe(engine::Fields& f) override;
};

// A stat and all that adds to it.
class kzUICharacterStatDetail_Item final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgStat;
    engine::Ref<engine::Text> TMPType, TMPValue;
    engine::Ref<engine::SceneObject> objDetailItem, rtDetailList;

    void SetData(const std::string& title, const std::string& value, EStat type,
                 const std::vector<EApplyType>& applyList, const SpecialStats& specialStats);
    void Describe(engine::Fields& f) override;

private:
    void CreateItems(const std::string& source, const std::vector<std::string>& texts, size_t& count);

    std::vector<engine::Ref<kzUICharacterStatDetail_Item_Sub>> detailItemList;
};

// Where the stats of the witch or of a pet come from.
class kzUICharacterStatDetail final : public KazvenUI {
public:
    engine::Ref<engine::SceneObject> ObjListItem, TfListView;

    // `applyList`: whose bonuses reach the character.
    void Initialize(const Data::Status& status, const std::vector<EApplyType>& applyList,
                    const SpecialStats& specialStats);
    void Describe(engine::Fields& f) override;

private:
    std::vector<engine::Ref<kzUICharacterStatDetail_Item>> uiList;
};

}  // namespace Kazven::UI
