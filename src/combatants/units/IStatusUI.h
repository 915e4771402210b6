#pragma once

#include <string>

#include "foundation/enums/EAttr.h"
#include "foundation/enums/ERace.h"

namespace Kazven::Ingame {

class Damageable;

// What the bar over a unit or a shield shows of it.
class IStatusUI {
public:
    virtual ~IStatusUI() = default;
    virtual Damageable* GetDamageable() const = 0;
    virtual EAttr Attr() const = 0;
    virtual ERace Race() const = 0;
    virtual std::string Name() const = 0;
    virtual int Lv() const = 0;
    virtual int ShowLv() const = 0;  // what players see
    virtual bool IsMonsterSide() const = 0;
    virtual bool IsEmptyBuff() const = 0;
    virtual bool IsDead() const = 0;
};

}  // namespace Kazven::Ingame
