/*
 * Fills an icon and a text with an item and its amount. The SetItemCount overloads end in
 * SetCountText, which also switches the icon on; the text's colour is set separately.
 */
#include "ui/widgets/CurrencyCost.h"

#include "engine/data/Format.h"
#include "foundation/KZUtils.h"
#include "stats/pets/PetsData.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(CurrencyCost);

void CurrencyCost::Describe(engine::Fields& f) {
    f("ImgIcon", ImgIcon)("TextCost", TextCost)("ColorEnableText", ColorEnableText)("ColorDisableText",
                                                                                    ColorDisableText);
}

void CurrencyCost::SetItemCount(int itemId, const std::string& text) {
    if (ImgIcon) ImgIcon->Picture = UIManager::GetItemSprite(itemId);
    SetCountText(text, true);
}
void CurrencyCost::SetItemCount(int itemId, double count) {
    SetItemCount(itemId, KZUtils::ConvertItemCountToDisplay(itemId, count));
}
// With false only the icon goes; the text is written either way.
void CurrencyCost::SetCountText(const std::string& text, bool isCurrencyEnable) {
    if (ImgIcon) ImgIcon->SetEnabled(isCurrencyEnable);
    if (TextCost) TextCost->SetText(text);
}
void CurrencyCost::SetColor(bool bEnough) {
    if (TextCost) TextCost->Color = bEnough ? ColorEnableText : ColorDisableText;
}
void CurrencyCost::SetDragonCount(int dragondId, int count) {
    // The id serves directly as the sprite name, without a search in the item table.
    if (ImgIcon) ImgIcon->Picture = UIManager::GetItemSprite(std::to_string(dragondId));
    int owned = Data::PetsData::Instance()->GetDragonStack(dragondId);
    // Owning 1 of 3 gives a red 1 and a black /3; owning 3 of 3 is black throughout.
    const char* form = owned < count ? "<color=#FF0000>{0}<color=#000000>/{1}" : "<color=#000000>{0}/{1}";
    SetCountText(engine::Format(form, owned, count), true);
}

}  // namespace Kazven::UI
