#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/objects/Component.h"
#include "foundation/enums/EBehaviour.h"
#include "foundation/enums/EContents.h"
#include "foundation/enums/EEquipmentType.h"

namespace engine {
class SkeletonGraphic;
class Text;
}  // namespace engine

namespace Kazven::Data {
class Equipment;
class Pet;
}  // namespace Kazven::Data

namespace Kazven::UI {

class PayableButton;

// What can be summoned, in the order of the tabs.
ENGINE_ENUM(ESummonType, Book, Staff, Pet, Pickup, NONE)

// What sets one kind apart from the others.
struct SummonKind {
    int Ticket;          // pays for a pull
    double Diamonds;     // pay for a pull when there are too few tickets for all of them
    EContents Contents;  // opens it
    const char* Result;  // the screen that shows what has come
    EBehaviour Seen;     // what tours wait for, once that has closed
    bool (*HasNews)();   // its red dot
};
const SummonKind& KindOf(ESummonType type);
EEquipmentType EquipmentOf(ESummonType type);  // of books and staffs
bool IsOpen(ESummonType type);                 // a pickup only while it runs

// What pulls have brought: pets, or equipment.
struct Summoned {
    std::vector<std::shared_ptr<Data::Pet>> Pets;
    std::vector<std::shared_ptr<Data::Equipment>> Equipments;
};
using ShowSummoned = std::function<void(Summoned)>;

// Pays, draws, waits until that is saved, and shows it, unless `on` is gone by then. Nothing can be touched
// meanwhile. A player who cannot pay is told so.
void Pull(engine::Component& on, ESummonType type, int count, ShowSummoned show);
void ShowWhenSaved(engine::Component& on, Summoned drawn, ShowSummoned show);

// A screen that shows it.
class SummonResult {
public:
    virtual ~SummonResult() = default;
    virtual void ShowResult(ESummonType type, Summoned drawn) = 0;
};

// --- what several screens show

struct SummonCost {
    int Item;
    double Count;
    bool IsEnough;  // the player has it
};
SummonCost CostOf(ESummonType type, int count);

// Number and price of the pulls. Equipment tells in place of the number that the player cannot pay.
void ShowCost(const engine::Ref<PayableButton>& button, ESummonType type, int count);
// Pulls left until a legend is sure to come.
int PullsToLegend(ESummonType type);
void ShowPullsToLegend(const engine::Ref<engine::Text>& label, ESummonType type);

}  // namespace Kazven::UI
