#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/enums/EApplyType.h"
#include "foundation/enums/EStatType.h"

namespace Kazven::Data {
struct GlobalBuffInfo;
}

namespace Kazven::UI {

class kzUIStatWithNext;

// Who gets a bonus, and of what.
std::string GlobalBuffName(EApplyType applyType, EStatType statType);

// A bonus for the whole account.
class kzUIGlobalBuffItem final : public engine::Component {
public:
    engine::Ref<engine::Text> TextName, TextValue;

    void SetData(const Data::GlobalBuffInfo& info, int buffLv);
    void SetData(EApplyType applyType, EStatType statType, float value);
    void Describe(engine::Fields& f) override;
};

// The same with what it will be at the next level.
class kzUIGlobalBuffItem_Next final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgStat;
    engine::Ref<engine::Text> TextName;
    engine::Ref<kzUIStatWithNext> RefStat;

    void SetData(const Data::GlobalBuffInfo& info, int buffLv, bool isNext);
    void SetData(EApplyType applyType, EStatType statType, float value, float next, bool isNext);
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
