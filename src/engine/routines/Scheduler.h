#pragma once

#include <vector>

#include "engine/core/App.h"
#include "engine/routines/Waits.h"

namespace engine::routines {

// Knows what every routine waits for and resumes those that are due, in the order in which they began to
// wait.
class Scheduler final : public Service {
public:
    ~Scheduler() override;

    void Add(Wait& wait);
    void Remove(Wait& wait);
    void Run(bool afterDrawing);
    void Keep(std::shared_ptr<State> state) { kept_.push_back(std::move(state)); }

private:
    std::vector<Wait*> waits_;  // places of waits that ended are empty until the next sweep
    std::vector<std::shared_ptr<State>> kept_;
    uint64_t pass_ = 0;
};

}  // namespace engine::routines
