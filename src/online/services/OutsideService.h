#pragma once

namespace Kazven {

// Base of the interfaces behind which services of other companies stand. The newest one is in use.
template <class Interface>
class OutsideService {
public:
    virtual ~OutsideService() {
        if (current == this) current = nullptr;
    }
    OutsideService(const OutsideService&) = delete;
    OutsideService& operator=(const OutsideService&) = delete;

    // Nothing where there is none.
    static Interface* Current() { return static_cast<Interface*>(current); }

protected:
    OutsideService() { current = this; }

private:
    inline static OutsideService* current = nullptr;
};

}  // namespace Kazven
