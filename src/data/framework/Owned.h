#pragma once

#include <memory>
#include <stdexcept>

namespace Kazven::Data {

// What every player has from the first tables on. A look at it before that fails, and tells what is missing.
template <class T>
class Owned : public std::shared_ptr<T> {
public:
    Owned() = default;
    Owned(std::shared_ptr<T> record) : std::shared_ptr<T>(std::move(record)) {}

    T& operator*() const {
        if (!*this)
            throw std::logic_error("nobody is signed in: begin the script like tests/scripts/new-player.txt");
        return *this->get();
    }
    T* operator->() const { return &**this; }
};

}  // namespace Kazven::Data
