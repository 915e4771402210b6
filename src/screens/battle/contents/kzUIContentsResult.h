#pragma once

#include <memory>

#include "battle/directors/StageOutcome.h"
#include "battle/directors/kzGameDirector.h"
#include "ui/UIWithAction.h"

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace Kazven::UI {

class UIItemCommon;

// What shows a stage's end: closes by itself after some seconds, once, and gives the player's choice back to the
// director.
class StageOutcomeScreen : public UIWithAction, public Ingame::IStageOutcomeScreen {
public:
    engine::Ref<engine::Slider> sliderTimer;
    engine::Ref<engine::Text> textRemainClose;

    void SetData(std::shared_ptr<Ingame::kzGameDirector> director, const Ingame::StageOutcome& outcome) final;
    void OnClickOK();

    void Describe(engine::Fields& f) override;

protected:
    virtual void _SetData(const Ingame::StageOutcome& outcome) = 0;
    virtual void Answer(Ingame::kzGameDirector& director) = 0;

private:
    std::shared_ptr<Ingame::kzGameDirector> refGameDirector;  // outlives the stage that follows
    engine::Routine c_Timer;
};

// A stage was won: what it has brought.
class kzUIContentsResult_Base : public StageOutcomeScreen {
public:
    engine::Ref<engine::SceneObject> tfRewardContents, objItem;  // where the cells lie, and their template

    void Describe(engine::Fields& f) override;

protected:
    void _SetData(const Ingame::StageOutcome& outcome) override;
    void Answer(Ingame::kzGameDirector& director) override { director.EndStage_Win(_endType); }

    Ingame::EStageEndType _endType = Ingame::EStageEndType::None;
};

class kzUIContentsResult_MainStage final : public kzUIContentsResult_Base {};

// A stage was lost.
class kzUIContentsFail final : public StageOutcomeScreen {
protected:
    void _SetData(const Ingame::StageOutcome&) override {}
    void Answer(Ingame::kzGameDirector& director) override { director.EndStage_Fail(); }
};

}  // namespace Kazven::UI
