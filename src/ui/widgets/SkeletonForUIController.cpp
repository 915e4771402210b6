#include "ui/widgets/SkeletonForUIController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "ui/widgets/SkeletonForUI.h"

namespace Kazven::UI {

ENGINE_COMPONENT(SkeletonForUIController);

namespace {

constexpr float Near = 10;           // reference pixels: it has arrived
constexpr float LongestStep = 0.1f;  // seconds; after a pause it goes on from where it was

engine::Vec3 SomePlace() {
    return {static_cast<float>(engine::Random::Range(-500, 500)),
            static_cast<float>(engine::Random::Range(-170, 220)), 0};
}

}  // namespace

void SkeletonForUIController::Describe(engine::Fields& f) {
    f("skeleton", skeleton)("fMoveSpeed", fMoveSpeed).Operation("StartAI", &SkeletonForUIController::StartAI);
}
void SkeletonForUIController::StartAI() {
    living_.Stop();
    living_ = StartRoutine(Live());
}
void SkeletonForUIController::AddNextAI(eAIStateType nextStatetype, engine::Vec3 position, bool bForceMove) {
    m_listNextAI.push_back({nextStatetype, position, bForceMove});
}

engine::Task<> SkeletonForUIController::Live() {
    while (skeleton) {
        if (!m_listNextAI.empty()) {
            stNextAI next = m_listNextAI.front();
            m_listNextAI.pop_front();
            Enter(next);
        }
        switch (m_CurrentAIState) {
            case eAIStateType::idle: co_await Idle(); break;
            case eAIStateType::fly_fast: co_await Move(); break;
            case eAIStateType::attack:
            case eAIStateType::pose: co_await UntilShown(); break;
            default: AddNextAI(eAIStateType::idle, {}, false); break;
        }
        co_await engine::NextFrame();
    }
}

void SkeletonForUIController::Enter(const stNextAI& next) {
    m_MovePosition = next.m_Position;
    m_bForceMove = next.m_ForceMove;
    m_CurrentAIState = next.m_StateType;
    switch (next.m_StateType) {
        case eAIStateType::idle: skeleton->ChangeAni("Idle", true); break;
        case eAIStateType::fly_fast: skeleton->ChangeAni("fly_fast", true); break;
        case eAIStateType::attack: skeleton->ChangeAni("Attack", false); break;
        case eAIStateType::pose: skeleton->ChangeAni("Pose", false); break;
        default: break;
    }
}

engine::Task<> SkeletonForUIController::Idle() {
    float wait = engine::Random::Range(1.0f, 2.0f);
    for (float elapsed = 0; elapsed <= wait && !m_bForceMove; elapsed += engine::Time::Delta())
        co_await engine::NextFrame();
    int choice = m_bForceMove ? 0 : engine::Random::Range(0, 3);
    if (choice == 0) AddNextAI(eAIStateType::fly_fast, SomePlace(), false);
    if (choice == 1) AddNextAI(eAIStateType::pose, {}, false);
    if (choice == 2) AddNextAI(eAIStateType::idle, {}, false);
}
engine::Task<> SkeletonForUIController::Move() {
    engine::Transform& place = Owner().GetTransform();
    while (m_CurrentAIState == eAIStateType::fly_fast) {
        engine::Vec3 from = place.LocalPosition(), way = m_MovePosition - from;
        float step = std::min(engine::Time::Delta(), LongestStep) * fMoveSpeed, length = way.Length();
        place.SetLocalPosition(length <= step ? m_MovePosition : from + way * (step / length));
        Face(m_MovePosition.x < place.LocalPosition().x);
        if (length < Near) {
            Face(place.LocalPosition().x >= 0);
            AddNextAI(eAIStateType::attack, {}, false);
            co_return;
        }
        co_await engine::NextFrame();
    }
}
engine::Task<> SkeletonForUIController::UntilShown() {
    while (skeleton && skeleton->IsShowingOff()) co_await engine::NextFrame();
    AddNextAI(eAIStateType::idle, {}, false);
}

void SkeletonForUIController::Face(bool toTheLeft) {
    engine::Vec3 scale = Owner().GetTransform().LocalScale();
    scale.x = toTheLeft ? -std::fabs(scale.x) : std::fabs(scale.x);
    Owner().GetTransform().SetLocalScale(scale);
}

}  // namespace Kazven::UI
