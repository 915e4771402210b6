#pragma once

#include <memory>
#include <vector>

#include "engine/routines/Task.h"
#include "ui/KazvenUI.h"

namespace engine {
class Text;
}

namespace Kazven::Data {
class Pet;
}

namespace Kazven::UI {

class CurrencyCost;
class PayableButton;

// Where pets are summoned, for tickets or diamonds.
class UISummon_All final : public KazvenUI {
public:
    engine::Ref<PayableButton> RefBtnOne, RefBtnTen;
    engine::Ref<engine::Text> TextFixCnt;  // summons until a legend is sure to come
    engine::Ref<engine::SceneObject> ObjNotiOne, ObjNotiTen;
    engine::Ref<CurrencyCost> Tickets, Diamonds;

    void OnClickSummonOne() { Summon(1); }
    void OnClickSummonTen() { Summon(10); }
    void Refresh();

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    void Summon(int count);
};

// Who has come: a card after the other.
class UISummonResultPet final : public KazvenUI {
public:
    engine::Ref<engine::SceneObject> TfCards, ObjCard;

    void ShowResult(std::vector<std::shared_ptr<Data::Pet>> pets);
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> Reveal(std::vector<std::shared_ptr<Data::Pet>> pets);
};

}  // namespace Kazven::UI
