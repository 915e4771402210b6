#include "battle/hud/kzUITowerClearCondition.h"

#include <algorithm>

#include "battle/directors/kzGameDirector_Tower.h"
#include "data/stages/StageInfo.h"
#include "engine/data/Format.h"
#include "engine/templates/Fields.h"
#include "foundation/KZLocalization.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUITowerClearCondition);

void kzUITowerClearCondition::Describe(engine::Fields& f) {
    f("textCondition", textCondition)("textValue", textValue)("sliderValue", sliderValue);
}

void kzUITowerClearCondition::SetData(const Ingame::kzGameDirector_Tower& director) {
    _director = &director;
    bool isCount = director.Info().eClearType == ETowerClearType::Count_Kill;
    if (textCondition)
        textCondition->SetText(
            KZLocalization::GetConstString(isCount ? "TOWER_COUNT_KILL_TITLE" : "TOWER_TIME_SURVIVAL_TITLE"));
    if (textValue) textValue->Owner().SetActive(isCount);
    if (sliderValue) {
        sliderValue->Owner().SetActive(isCount);
        sliderValue->Max = static_cast<float>(std::max(director.Info().target_kill_count, 1));
    }
    Refresh();
}

void kzUITowerClearCondition::Refresh() {
    int target = _director->Info().target_kill_count;
    int remaining = std::max(target - _director->totalKill(), 0);
    if (textValue) textValue->SetText(engine::Format("{0}/{1}", remaining, target));
    if (sliderValue) sliderValue->SetValueSilently(static_cast<float>(remaining));
}

}  // namespace Kazven::UI
