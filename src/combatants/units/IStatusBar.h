#pragma once

#include <memory>
#include <string>

namespace Kazven::Ingame {

class _Buff;

// The bar over a unit, as the unit tells it what happens.
class IStatusBar {
public:
    virtual ~IStatusBar() = default;
    virtual void InitializeHpBar(float maxHp) = 0;
    virtual void RefreshBuffIcon(const std::shared_ptr<_Buff>& buff) = 0;
    virtual void RemoveBuffIcon(const std::shared_ptr<_Buff>& buff) = 0;
    virtual void StartDialogue(const std::string& text) = 0;
    virtual void ReturnToPool() = 0;  // it serves another unit from then on
};

}  // namespace Kazven::Ingame
