// The host's objects, each answering named operations. Only the wrappers of this folder write those names.
#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>

#include "host/EnumNumber.h"
#include "host/Value.h"

/// One object of the host, as the host offers it.
class HostObject : public Object {
public:
    /// Plain arguments by position; one that is left out is a value of no kind.
    virtual Value call(std::string_view operation, std::span<const Value> arguments) = 0;
    /// The dictionary form: arguments under "1" to "n". The usual object takes both forms alike.
    virtual Value comFunc(std::string_view operation, const Dictionary& arguments);
    virtual Value getProperty(std::string_view name) = 0;
    virtual void setProperty(std::string_view name, Value value) = 0;
};

/// Turns what an operation answers into the type that its wrapper promises: a shared pointer gives the object when it
/// is of that class. Give a class of your own a constructor that takes a `const Value&`, and it can be asked for too.
template <class T>
T valueTo(const Value& value) {
    if constexpr (std::is_same_v<T, Value>) return value;
    else if constexpr (requires { typename T::element_type; }) return value.as<typename T::element_type>();
    else if constexpr (std::is_same_v<T, bool>) return value.boolean();
    else if constexpr (std::is_same_v<T, std::string>) return value.text();
    else if constexpr (std::is_enum_v<T>) return static_cast<T>(enumNumber(value));
    else if constexpr (std::is_same_v<T, std::int64_t>) return value.integer64();
    else if constexpr (std::is_integral_v<T>) return static_cast<T>(value.integer());
    else if constexpr (std::is_floating_point_v<T>) return static_cast<T>(value.number());
    else if constexpr (std::is_same_v<T, Dictionary>) return value.dictionary();
    else if constexpr (std::is_same_v<T, Array>) return value.array();
    else return T(value);
}

/// A call-back of plain arguments as the host takes it; an empty one is a value of no kind.
template <class... Args>
Value callback(std::function<void(Args...)> function) {
    if (!function) return {};
    return Function([function = std::move(function)](const Values& answers) -> Value {
        [&]<std::size_t... I>(std::index_sequence<I...>) {
            function(valueTo<std::decay_t<Args>>(I < answers.size() ? answers[I] : Value())...);
        }
        (std::index_sequence_for<Args...>());
        return {};
    });
}

/// A typed handle on a host object or on a record that the host handed over; the base of every wrapper.
/// It may be empty: then every question gives the fallback and every order is dropped.
class HostRef {
public:
    HostRef() = default;
    explicit HostRef(std::shared_ptr<HostObject> object) : object_(std::move(object)) {}
    /// A dictionary counts as a record: its entries are its properties and its look-ups.
    explicit HostRef(const Value& value);
    /// One of the host's objects by its name.
    static HostRef named(std::string_view name);

    explicit operator bool() const { return object_ != nullptr; }
    const std::shared_ptr<HostObject>& object() const { return object_; }
    operator Value() const { return object_; }

    template <class T = Value, class... Args>
    T call(std::string_view operation, const Args&... arguments) const {
        if (!object_) return valueTo<T>(Value());
        if constexpr (sizeof...(arguments) == 0) {
            return valueTo<T>(object_->call(operation, {}));
        } else {
            const Value values[] = {Value(arguments)...};
            // What is left out at the end is no argument.
            std::size_t count = sizeof...(arguments);
            while (count > 0 && !values[count - 1]) --count;
            return valueTo<T>(object_->call(operation, {values, count}));
        }
    }

    template <class T = Value>
    T get(std::string_view property) const {
        return valueTo<T>(object_ ? object_->getProperty(property) : Value());
    }
    void set(std::string_view property, Value value) const {
        if (object_) object_->setProperty(property, std::move(value));
    }

protected:
    std::shared_ptr<HostObject> object_;
};

/// A dictionary that answers as an object does: how the host's plain records reach the feature layer.
class RecordObject : public HostObject {
public:
    explicit RecordObject(Dictionary data) : data(std::move(data)) {}

    Value call(std::string_view operation, std::span<const Value> arguments) override;
    Value getProperty(std::string_view name) override;
    void setProperty(std::string_view name, Value value) override;

    Dictionary data;
};

/// The host's objects by name. Whoever runs the feature layer puts them in first.
class Host {
public:
    static Host& getInstance();

    void add(std::string name, std::shared_ptr<HostObject> object);
    /// Nothing, and one log line, for a name that the host does not offer.
    std::shared_ptr<HostObject> find(std::string_view name) const;
    /// The same without the log line.
    std::shared_ptr<HostObject> get(std::string_view name) const;
    void clear();

private:
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view name) const { return std::hash<std::string_view>()(name); }
    };
    std::unordered_map<std::string, std::shared_ptr<HostObject>, Hash, std::equal_to<>> objects_;
};
