#pragma once

#include <concepts>
#include <memory>
#include <type_traits>
#include <typeinfo>

namespace engine {

// Base of what can be destroyed while others still know it: scene objects and components.
class Object {
public:
    // Shared with every reference to the object; tells them when it is gone.
    struct Life {
        bool gone = false;
    };

    Object() : life_(std::make_shared<Life>()) {}
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() { life_->gone = true; }

    // True from Destroy() on.
    bool IsGone() const { return life_->gone; }
    const std::shared_ptr<Life>& GetLife() const { return life_; }

protected:
    void MarkGone() { life_->gone = true; }

private:
    std::shared_ptr<Life> life_;
};

template <class From, class To>
concept PointsTo = std::convertible_to<From*, To*>;

[[noreturn]] void ThrowEmptyRef(const std::type_info& pointer);

// The only way to keep hold of an object, a component or an interface of one. It reads as empty from the
// moment the thing is destroyed. Raw pointers and references are for parameters and locals, never for
// members.
//
// `->` and `*` of an empty one throw: the hook or routine that did it ends with a line in the log, and the game
// goes on.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object_(object), life_(LifeOf(object)) {}
    Ref(T& object) : Ref(&object) {}
    template <PointsTo<T> U>
    Ref(const Ref<U>& other) : object_(other.get()), life_(object_ ? other.life() : nullptr) {}

    T* get() const { return life_ && !life_->gone ? object_ : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* object = get()) return *object;
        ThrowEmptyRef(typeid(std::remove_const_t<T>*));
    }
    explicit operator bool() const { return get() != nullptr; }
    const std::shared_ptr<Object::Life>& life() const { return life_; }

    friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return a.get() == nullptr; }

private:
    static std::shared_ptr<Object::Life> LifeOf(T* object) {
        if (!object) return nullptr;
        if constexpr (std::is_base_of_v<Object, T>)
            return object->GetLife();
        else
            return dynamic_cast<const Object&>(*object).GetLife();
    }

    T* object_ = nullptr;
    std::shared_ptr<Object::Life> life_;
};

}  // namespace engine
