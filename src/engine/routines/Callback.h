#pragma once

#include <concepts>
#include <cstddef>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

namespace engine {

template <class Signature>
class Callback;

// What one other object wants to be told: a list by its cells, a field by its units. The function that runs stays
// whole until it returns, whoever replaces it or destroys its owner meanwhile. An empty callback does nothing.
template <class... Args>
class Callback<void(Args...)> {
public:
    using Function = std::function<void(Args...)>;

    Callback() = default;
    template <class F>
        requires(!std::same_as<std::remove_cvref_t<F>, Callback> && std::constructible_from<Function, F>)
    Callback(F&& function) {
        if (Function made(std::forward<F>(function)); made)
            function_ = std::make_shared<const Function>(std::move(made));
    }

    void operator()(Args... args) const {
        if (auto running = function_) (*running)(std::forward<Args>(args)...);
    }
    explicit operator bool() const { return function_ != nullptr; }
    bool operator==(std::nullptr_t) const { return !function_; }

private:
    std::shared_ptr<const Function> function_;
};

}  // namespace engine
