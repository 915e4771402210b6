#pragma once

#include <memory>
#include <vector>

#include "battle/directors/StageOutcome.h"
#include "battle/directors/kzGameDirector.h"
#include "engine/draw/Sprite.h"
#include "progress/hints/GrowthAdvice.h"
#include "ui/UIWithAction.h"

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

namespace Kazven::UI {

class ButtonColor;
class CurrencyCost;
class Locker;

// What shows a stage's end and gives the player's choice back to the director, once. Where it counts the seconds it
// closes by itself. It stays until the next stage covers it.
class StageOutcomeScreen : public UIWithAction, public Ingame::IStageOutcomeScreen {
public:
    engine::Ref<engine::Slider> sliderTimer;
    engine::Ref<engine::Text> textRemainClose, textErrorDesc;

    void SetData(std::shared_ptr<Ingame::kzGameDirector> director, const Ingame::StageOutcome& outcome) final;
    void OnClickOK();

    void Describe(engine::Fields& f) override;

protected:
    virtual void _SetData(const Ingame::StageOutcome& outcome) = 0;
    virtual void Answer(Ingame::kzGameDirector& director) = 0;
    bool IsAnswered() const { return !refGameDirector; }

private:
    std::shared_ptr<Ingame::kzGameDirector> refGameDirector;  // outlives the stage that follows
};

// --- won

// What a stage has brought.
class kzUIContentsResult_Base : public StageOutcomeScreen {
public:
    engine::Ref<engine::SceneObject> tfRewardContents, objItem;  // where the cells lie, and their template

    void Describe(engine::Fields& f) override;

protected:
    void _SetData(const Ingame::StageOutcome& outcome) override;
    void Answer(Ingame::kzGameDirector& director) override { director.EndStage_Win(_endType); }
    void Leave(Ingame::EStageEndType type);

private:
    Ingame::EStageEndType _endType = Ingame::EStageEndType::None;
};

class kzUIContentsResult_MainStage final : public kzUIContentsResult_Base {};

class kzUIContentsResult_Tower final : public kzUIContentsResult_Base {
public:
    void OnClickNext();
    void Describe(engine::Fields& f) override;
};

// With a ticket the step can be played again, and the next one begun.
class TicketResult : public kzUIContentsResult_Base {
public:
    engine::Ref<CurrencyCost> ticket;
    engine::Ref<ButtonColor> btnRetry, btnNext;

    void OnClickRetry();
    void OnClickNext();
    void Describe(engine::Fields& f) override;

protected:
    void _SetData(const Ingame::StageOutcome& outcome) override;
    virtual int TicketId() const = 0;
    virtual const char* WhyNoRetry() const { return nullptr; }
    virtual const char* WhyNoNext() const = 0;

private:
    bool HasTicket() const;
};

class kzUIContentsResult_Attr final : public TicketResult {
    int TicketId() const override;
    const char* WhyNoNext() const override;
};

class kzUIContentsResult_ExpDungeon final : public TicketResult {
    int TicketId() const override;
    const char* WhyNoNext() const override;
};

class kzUIContentsResult_GoldDungeon final : public TicketResult {
public:
    engine::Ref<engine::Image> imgRank;
    std::vector<engine::Ref<engine::Image>> imgCount;  // from the first digit
    std::vector<engine::Sprite> numbers;               // 0 to 9
    void Describe(engine::Fields& f) override;

private:
    void _SetData(const Ingame::StageOutcome& outcome) override;
    int TicketId() const override;
    const char* WhyNoNext() const override;
};

class kzUIContentsResult_TimeAttack final : public TicketResult {
public:
    engine::Ref<engine::Text> textScore;
    void Describe(engine::Fields& f) override;

private:
    void _SetData(const Ingame::StageOutcome& outcome) override;
    int TicketId() const override;
    const char* WhyNoRetry() const override;
    const char* WhyNoNext() const override { return "MAX_STAGE"; }
};

// The witch has passed a trial.
class UIContentsResult final : public kzUIContentsResult_Base {};

// --- lost

// A way to grow; it stands out when something can be raised there now.
class kzUIContentsFail_Way final : public engine::Component {
public:
    engine::Ref<UI::Locker> Locker;
    engine::Ref<engine::SceneObject> ObjCanGrow;

    void Refresh(const GrowthAdvice& advice);
    void OnClick();
    void Describe(engine::Fields& f) override;
};

// Shows ways to grow, and says which one helps most now.
class kzUIContentsFail : public StageOutcomeScreen {
public:
    engine::Ref<engine::Text> textAdvice;

    void OnClickGoto(EContents contents);
    void Describe(engine::Fields& f) override;

protected:
    void _SetData(const Ingame::StageOutcome&) override;
    void Answer(Ingame::kzGameDirector& director) override { director.EndStage_Fail(); }

private:
    GrowthAdvice advice_;
};

// A run that does not count, and why.
class kzUIContentsFail_TimeAttackError final : public kzUIContentsFail {};

}  // namespace Kazven::UI
