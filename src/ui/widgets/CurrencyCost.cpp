#include "ui/widgets/CurrencyCost.h"

#include "engine/data/Format.h"
#include "engine/templates/Fields.h"
#include "foundation/KZUtils.h"
#include "stats/pets/PetsData.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(CurrencyCost);

void CurrencyCost::Describe(engine::Fields& f) {
    f("imgIcon", imgIcon)("textCost", textCost);
    f("ColorEnableText", ColorEnableText)("ColorDisableText", ColorDisableText);
}

void CurrencyCost::SetItemCount(int itemId, const std::string& text) {
    if (imgIcon) imgIcon->Picture = UIManager::GetItemSprite(itemId);
    SetCountText(text, true);
}
void CurrencyCost::SetItemCount(int itemId, double count) {
    SetItemCount(itemId, KZUtils::ConvertItemCountToDisplay(itemId, count));
}
void CurrencyCost::SetCountText(const std::string& text, bool isCurrencyEnable) {
    if (imgIcon) imgIcon->Owner().SetActive(isCurrencyEnable);
    if (textCost) textCost->SetText(text);
}
void CurrencyCost::SetColor(bool bEnough) {
    if (textCost) textCost->Color = bEnough ? ColorEnableText : ColorDisableText;
}

void CurrencyCost::SetDragonCount(int dragondId, int count) {
    int owned = Data::PetsData::Instance()->GetDragonStack(dragondId);
    if (imgIcon) {
        imgIcon->Picture = UIManager::GetItemSprite(std::to_string(dragondId));
        imgIcon->Owner().SetActive(true);
    }
    SetColor(true);
    if (textCost)
        textCost->SetText(owned < count ? engine::Format("<color=#FF0000>{0}</color>/{1}", owned, count)
                                        : engine::Format("{0}/{1}", owned, count));
}

}  // namespace Kazven::UI
