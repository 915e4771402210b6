#pragma once

#include <deque>

#include "engine/data/Enum.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace Kazven::UI {

class SkeletonForUI;

ENGINE_ENUM(eAIStateType, None = 0, idle, fly_fast, attack, pose, Count)

// Lets a character wander over the screen: it stands, flies to some place, attacks there or poses.
class SkeletonForUIController final : public engine::Component {
public:
    engine::Ref<SkeletonForUI> skeleton;
    float fMoveSpeed = 50;  // reference pixels a second

    void StartAI();
    void AddNextAI(eAIStateType nextStatetype, engine::Vec3 position, bool bForceMove);
    eAIStateType CURRENT_AI_STATE() const { return m_CurrentAIState; }
    void Describe(engine::Fields& f) override;

private:
    struct stNextAI {
        eAIStateType m_StateType;
        engine::Vec3 m_Position;
        bool m_ForceMove;
    };
    engine::Task<> Live();
    engine::Task<> Idle();
    engine::Task<> Move();
    engine::Task<> UntilShown();
    void Enter(const stNextAI& next);
    void Face(bool toTheLeft);

    std::deque<stNextAI> m_listNextAI;
    eAIStateType m_CurrentAIState = eAIStateType::None;
    engine::Vec3 m_MovePosition;
    bool m_bForceMove = false;
    engine::Routine living_;
};

}  // namespace Kazven::UI
