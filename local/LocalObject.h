// A host object in memory: data first, code for what changes something or follows from other state.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>

#include "host/HostObject.h"

/// Answers an operation from its own code when there is some, else from its data: the entry of the operation's
/// name, and with arguments the entry under them. What neither answers is reported as unknown.
class LocalObject : public HostObject {
public:
    using Operation = std::function<Value(std::span<const Value>)>;

    explicit LocalObject(std::string name) : name_(std::move(name)) {}

    Value call(std::string_view operation, std::span<const Value> arguments) override;
    Value getProperty(std::string_view name) override;
    void setProperty(std::string_view name, Value value) override;

    const std::string& name() const { return name_; }

    /// What properties and look-ups answer. A session's `set` and `data/host/` write here.
    Dictionary data;

protected:
    /// Offers a member or a function of its plain C++ arguments: `offer("getToolInfoForLua", &LocalBag::toolInfo)`.
    /// Missing arguments arrive as fallbacks, or as values of no kind.
    template <class Self, class R, class... Args>
    void offer(std::string operation, R (Self::*member)(Args...)) {
        Self* self = static_cast<Self*>(this);
        offer(std::move(operation), std::function<R(Args...)>([self, member](Args... args) -> R {
            return (self->*member)(std::forward<Args>(args)...);
        }));
    }
    template <class R, class... Args>
    void offer(std::string operation, std::function<R(Args...)> function) {
        add(std::move(operation), [function = std::move(function)](std::span<const Value> arguments) {
            return invoke<R, Args...>(function, arguments, std::index_sequence_for<Args...>());
        });
    }
    template <class F>
    void offer(std::string operation, F function) {
        offer(std::move(operation), std::function(std::move(function)));
    }
    void add(std::string operation, Operation code) { operations_[std::move(operation)] = std::move(code); }

private:
    template <class R, class... Args, std::size_t... I>
    static Value invoke(const std::function<R(Args...)>& function, std::span<const Value> arguments,
                        std::index_sequence<I...>) {
        if constexpr (std::is_void_v<R>) {
            function(valueTo<std::decay_t<Args>>(I < arguments.size() ? arguments[I] : Value())...);
            return {};
        } else {
            return Value(function(valueTo<std::decay_t<Args>>(I < arguments.size() ? arguments[I] : Value())...));
        }
    }

    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };

    std::string name_;
    std::unordered_map<std::string, Operation, Hash, std::equal_to<>> operations_;
};
