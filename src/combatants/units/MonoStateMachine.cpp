#include "combatants/units/MonoStateMachine.h"

namespace Kazven::Ingame {

void MonoStateMachine::AddState(const std::string& state, std::unique_ptr<ICharacterState> characterState) {
    mStateDic.emplace(state, std::move(characterState));
}

void MonoStateMachine::ChangeState(const std::string& state) {
    auto next = mStateDic.find(state);
    if (state == mCurrState || next == mStateDic.end()) return;
    if (!mCurrState.empty()) mStateDic.at(mCurrState)->OnExitState();
    mCurrState = state;
    next->second->OnEnterState();
}

}  // namespace Kazven::Ingame
