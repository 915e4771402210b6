#pragma once

#include "engine/core/App.h"

namespace Kazven {

// A plain object that is made at the first look and stays for the rest of the run, through restarts of the
// game too.
template <class T>
class Singleton {
public:
    static T* Instance() { return &engine::Get<Holder>().value; }

protected:
    Singleton() = default;

private:
    struct Holder final : engine::Service {
        T value;
    };
};

}  // namespace Kazven
