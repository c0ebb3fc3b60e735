// A host object in memory: data first, code for what changes something or follows from other state.
#pragma once

#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>

#include "host/HostObject.h"

/// Answers an operation from its own code when there is some, else from its data: the entry of the operation's
/// name, and with arguments the entry under them, or under "*" for any other. What neither answers is reported as
/// unknown. An entry "orders" names the operations that only have to be told to the journal.
class LocalObject : public HostObject {
public:
    using Operation = std::function<Value(std::span<const Value>)>;

    explicit LocalObject(std::string name) : name_(std::move(name)) {}

    Value call(std::string_view operation, std::span<const Value> arguments) override;
    Value getProperty(std::string_view name) override;
    void setProperty(std::string_view name, Value value) override;

    const std::string& name() const { return name_; }

    /// Merges the object's file into its data; without its values only the names of orders are taken.
    void load(const Dictionary& file, bool withValues);
    /// What a session says an operation or property answers; it counts before any code. "playerInfo.gold" reaches
    /// into a record.
    virtual void tell(std::string_view path, const Value& value);

    /// Goes on with what others have said to the object that stood in for this one; it counts before this one's own.
    /// Who still holds the stand-in speaks to the same data.
    void takeOver(std::shared_ptr<LocalObject> standIn);

    /// Offers a member or a function of its plain C++ arguments: `offer("getToolInfoForLua", &LocalBag::toolInfo)`.
    /// Missing arguments arrive as fallbacks, or as values of no kind.
    template <class F>
    void offer(std::string operation, F function) {
        add(std::move(operation), Kind::LookUp, plain(std::function(bound(std::move(function)))));
    }
    /// The same for an operation that does something: the journal tells it.
    template <class F>
    void order(std::string operation, F function) {
        add(std::move(operation), Kind::Order, plain(std::function(bound(std::move(function)))));
    }

    /// What properties and look-ups answer.
    Dictionary data;

protected:
    /// Who needs to hear of a call: a tracer alone, or every reader of the journal.
    enum class Kind : std::uint8_t { LookUp, Order };

    void add(std::string operation, Kind kind, Operation code) {
        operations_[std::move(operation)] = {kind, std::move(code)};
    }
    /// What the data says to a look-up with these arguments.
    Value answer(std::string_view operation, std::span<const Value> arguments) const;

private:
    template <class R, class Self, class... Args>
    auto bound(R (Self::*member)(Args...)) {
        Self* self = static_cast<Self*>(this);
        return [self, member](Args... args) -> R { return (self->*member)(std::forward<Args>(args)...); };
    }
    template <class R, class Self, class... Args>
    auto bound(R (Self::*member)(Args...) const) {
        const Self* self = static_cast<const Self*>(this);
        return [self, member](Args... args) -> R { return (self->*member)(std::forward<Args>(args)...); };
    }
    template <class F>
    requires(!std::is_member_function_pointer_v<F>) F bound(F function) { return function; }

    template <class R, class... Args>
    static Operation plain(std::function<R(Args...)> function) {
        return [function = std::move(function)](std::span<const Value> arguments) {
            return invoke<R, Args...>(function, arguments, std::index_sequence_for<Args...>());
        };
    }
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
    struct Entry {
        Kind kind;
        Operation code;
    };

    std::string name_;
    std::shared_ptr<LocalObject> standIn_;
    std::unordered_map<std::string, Entry, Hash, std::equal_to<>> operations_;
    std::set<std::string, std::less<>> orders_;
    std::set<std::string, std::less<>> told_;
};

/// Adds what `from` holds: dictionaries are merged, lists are joined, anything else is replaced.
void merge(Dictionary into, const Dictionary& from);
/// The same, but "*" stands for every entry that is there, null takes one out, and the records of a list go by their ids.
void change(Dictionary data, const Dictionary& changes);
