#pragma once

#include <functional>

// Runs `work` in a process of its own and kills that at a random place soon after so many steps. The work
// never ends by itself and tells each step that is done. To be called while no World exists.
void KillAfterSteps(int steps, const std::function<void(const std::function<void()>& stepDone)>& work);
