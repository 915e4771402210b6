#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/objects/Component.h"

namespace Kazven::Ingame {

// One state of a unit: what changes when it begins and when it ends.
class ICharacterState {
public:
    virtual ~ICharacterState() = default;
    virtual void OnEnterState() = 0;
    virtual void OnExitState() {}
};

// States by their names, one of them at a time.
class MonoStateMachine : public engine::Component {
public:
    virtual void InitState() = 0;
    void AddState(const std::string& state, std::unique_ptr<ICharacterState> characterState);
    // At once. To the present state, or to one that was never added, nothing changes.
    void ChangeState(const std::string& state);
    const std::string& GetCurrState() const { return mCurrState; }

private:
    std::map<std::string, std::unique_ptr<ICharacterState>> mStateDic;
    std::string mCurrState;
};

}  // namespace Kazven::Ingame
