// The common base of everything that is handed about by reference: nodes and host objects.
#pragma once

#include <memory>
#include <type_traits>
#include <utility>

class Object : public std::enable_shared_from_this<Object> {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() = default;

    /// The shared pointer to this object as its own type; empty while it is being constructed.
    template <class Self>
    std::shared_ptr<Self> refTo(Self*) {
        return std::static_pointer_cast<Self>(weak_from_this().lock());
    }
};

/// A shared pointer to an object that is already owned by one.
template <class T>
std::shared_ptr<T> ref(T* object) {
    return object ? object->refTo(object) : nullptr;
}

/// `function` for as long as `owner` lives, then nothing: for a call-back that somebody else keeps. The owner must
/// already be owned, so not in its constructor.
template <class F>
auto tied(const Object* owner, F function) {
    return [life = owner->weak_from_this(), function = std::move(function)](auto&&... arguments) mutable {
        const auto alive = life.lock();
        using Result = decltype(function(std::forward<decltype(arguments)>(arguments)...));
        if constexpr (std::is_void_v<Result>) {
            if (alive) function(std::forward<decltype(arguments)>(arguments)...);
        } else {
            return alive ? function(std::forward<decltype(arguments)>(arguments)...) : Result();
        }
    };
}
