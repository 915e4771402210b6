#include "ui/TextStyleController.h"

#include "engine/data/Texts.h"
#include "engine/templates/Fields.h"

namespace Kazven::Manager {

ENGINE_COMPONENT(TextStyleController);

void TextStyleOption::Describe(engine::Fields& f) {
    f("FontScale", FontScale)("Character", Character)("Word", Word)("Line", Line)("Paragraph", Paragraph);
}
void TextStyleController::Describe(engine::Fields& f) {
    MonoSingleton::Describe(f);
    f("Korean", Korean)("English", English)("Japanese", Japanese)("TraditionalChinese", TraditionalChinese);
}

const TextStyleOption& TextStyleController::CurrOption() {
    if (std::exchange(mInit, true)) return mCurrOption;
    const std::string& language = engine::Texts::Language();
    mCurrOption = language == "ENG"     ? English
                  : language == "JA"    ? Japanese
                  : language == "ZH_TW" ? TraditionalChinese
                                        : Korean;
    return mCurrOption;
}

}  // namespace Kazven::Manager

namespace Kazven::UI {

ENGINE_COMPONENT(KazvenText);

void KazvenText::Describe(engine::Fields& f) { f("Label", Label); }
void KazvenText::Start() {
    if (!Label) return;
    const Manager::TextStyleOption& style = Manager::TextStyleController::Instance()->CurrOption();
    if (style.FontScale.x != 0 || style.FontScale.y != 0)
        Label->Owner().GetTransform().SetLocalScale({style.FontScale.x, style.FontScale.y, 0});
    Label->LetterSpacing = style.Character;
    Label->WordSpacing = style.Word;
    Label->LineSpacing += style.Line;
    Label->ParagraphSpacing = style.Paragraph;
}

}  // namespace Kazven::UI
