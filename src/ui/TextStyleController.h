#pragma once

#include "engine/ui/Text.h"
#include "foundation/MonoSingleton.h"

namespace Kazven::Manager {

// How texts of one language are set: shares of the size, on top of what the label has.
struct TextStyleOption {
    engine::Vec2 FontScale;  // 0: as the label has it
    float Character = 0, Word = 0, Line = 0, Paragraph = 0;
    void Describe(engine::Fields& f);
};

class TextStyleController final : public MonoSingleton<TextStyleController> {
public:
    TextStyleOption Korean, English, Japanese, TraditionalChinese;

    // Of the language that was chosen when it was first asked for; ResetInit looks again.
    const TextStyleOption& CurrOption();
    void ResetInit() { mInit = false; }
    void ClearCurrentOption() { mCurrOption = {}; }

    void Describe(engine::Fields& f) override;

private:
    TextStyleOption mCurrOption;
    bool mInit = false;
};

}  // namespace Kazven::Manager

namespace Kazven::UI {

// Sets a label in the style of the language.
class KazvenText final : public engine::Component {
public:
    engine::Ref<engine::Text> Label;
    void Start() override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
