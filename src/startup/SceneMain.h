#pragma once

#include <functional>
#include <string>

#include "engine/objects/Component.h"
#include "engine/routines/Task.h"
#include "online/cloud/KazvenFirebase.h"

namespace Kazven {

// The way from the title to the game: settings, content, sign-in, the player's shard, tables, state,
// services. A step that fails tells why and can be tried again; nothing goes past it.
class SceneMain : public engine::Component {
public:
    void Awake() override;
    void Start() override { StartRoutine(Road()); }

private:
    using Step = std::function<engine::Task<CloudStep>()>;

    engine::Task<> Road();
    engine::Task<CloudStep> UpdateCatalogs();
    engine::Task<> ShowNotice();
    engine::Task<> AgreeToPolicies();
    engine::Task<> SignIn();
    // Until it succeeds; false when the operator has ended the game.
    engine::Task<bool> Repeat(Step step);
    engine::Task<CloudStep> LoadGame();
    engine::Task<> StartServices();

    void OpenLogin(void (SceneMain::*choose)(ELoginType));
    void SelectLoginType(ELoginType type);
    // A sign-in failed: asks again while the road waits for one that succeeds.
    void ShowLogin();
    engine::Task<> C_ShowLogin();
    void SelectAndLogin(ELoginType type);

    ELoginType loginType_ = ELoginType::None;
    bool bPolicyAgree = false;
};

}  // namespace Kazven
