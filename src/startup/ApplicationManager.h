#pragma once

#include "engine/data/Enum.h"
#include "engine/routines/Task.h"
#include "foundation/MonoSingleton.h"

namespace Kazven::Enums {

// Shapes of screens, by width to height.
ENGINE_ENUM(EReslotuion, _16_9, _18_9, _185_9, _19_9, _195_9, _20_9, _205_9, _21_9, _215_9, _22_9, _4_3, _3_2,
            _16_10)

}  // namespace Kazven::Enums

namespace Kazven {

using Enums::EReslotuion;

// Which device has signed the player in last.
enum class AccountHolder { Unknown, ThisDevice, Nobody, OtherDevice };

// The game as a program among others: the player leaves and comes back, presses the back key, quits. Whatever
// door closes, the last state is saved first.
class ApplicationManager : public MonoSingleton<ApplicationManager> {
public:
    static void QuitApp();
    // Ends everything that outlives scenes; the first scene makes it anew.
    static void RestartApp();
    static EReslotuion CurrReslotuion();
    // `Unknown` when the cloud does not answer for some seconds.
    static engine::Task<AccountHolder> AskAccountHolder();

    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;
    void Update() override;

protected:
    void OnAwake() override;

private:
    void OnKeyDownEscape();
    engine::Task<> _CheckDublicate();

    engine::Routine _duplicatecheck;
};

}  // namespace Kazven
