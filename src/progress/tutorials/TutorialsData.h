#pragma once

#include <functional>

#include "foundation/Singleton.h"
#include "foundation/enums/EBehaviour.h"

namespace Kazven::Data {

// The guided tours of the game's contents.
class TutorialsData : public Singleton<TutorialsData> {
public:
    // Starts the tours that wait for this behaviour and whose condition the player meets.
    static void CheckContentsTuto(EBehaviour checkType) {
        if (const auto& start = Instance()->StartTours) start(checkType);
    }
    std::function<void(EBehaviour checkType)> StartTours;
};

}  // namespace Kazven::Data
