#pragma once

#include <vector>

#include "data/framework/KazvenData.h"

namespace Kazven {

// The data root: the object with all data components. It has them load one after the other.
class DataManager : public MonoSingleton<DataManager> {
public:
    // Makes the root with every component, in the order of loading: each finds there what it reads while it
    // loads.
    static DataManager& MakeRoot();
    // Ends the present managers with all they hold, for a start-up that begins anew.
    static void DestroyRoot();

    // False when a component could not load; those after it did not try then.
    engine::Task<bool> LoadDataTableAllAsync();
    bool HasLoaded() const { return max > 0; }  // or has begun to
    float Amount() const { return max == 0 ? 0 : static_cast<float>(current) / static_cast<float>(max); }

private:
    int current = 0, max = 0;
};

}  // namespace Kazven
