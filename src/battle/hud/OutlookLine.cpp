#include "battle/hud/OutlookLine.h"

#include "combatants/damage/Outlook.h"
#include "data/stages/StagesData.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "stats/decks/DeckData.h"
#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(OutlookLine);

void OutlookLine::Describe(engine::Fields& f) { f("ObjOutlooks", ObjOutlooks)("IsOfRoad", IsOfRoad); }

void OutlookLine::OnEnable() {
    if (!IsOfRoad) return;
    StartRoutine([](OutlookLine& line) -> engine::Task<> {
        for (;; co_await engine::Seconds(1))
            if (const Data::StageInfo* stage = Data::StagesData::Instance()->CurrStageInfo;
                stage && stage->stageType == EStageType::Main)
                line.Tell(*stage, *Data::DeckData::Instance()->CurrDeck());
    }(*this));
}

void OutlookLine::Tell(const Data::StageInfo& stage, const Data::Deck& team) {
    auto outlook = static_cast<size_t>(Ingame::OutlookOf(stage, team));
    for (size_t i = 0; i < ObjOutlooks.size(); ++i) Show(ObjOutlooks[i], i == outlook);
}

}  // namespace Kazven::UI
