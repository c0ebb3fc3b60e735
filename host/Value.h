// What crosses the boundary with the host: values of one kind each, dictionaries and arrays that both sides share.
#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/Object.h"

class Array;
class Dictionary;
class HostObject;
class Value;
using Values = std::vector<Value>;
using Function = std::function<Value(const Values&)>;

/// A named collection of values. Copies are the same dictionary: what one side writes, the other reads.
/// Keeps the order in which its keys came.
class Dictionary {
public:
    using Entry = std::pair<std::string, Value>;

    Dictionary();
    Dictionary(std::initializer_list<Entry> entries);

    bool has(std::string_view key) const { return find(key) != nullptr; }
    /// The value, or one of no kind.
    const Value& operator[](std::string_view key) const;
    const Value* find(std::string_view key) const;
    void set(std::string_view key, Value value);
    void remove(std::string_view key);
    void clear();
    std::size_t size() const;
    bool empty() const { return size() == 0; }

    // Reading never fails: a missing key or another kind gives the fallback.
    std::string text(std::string_view key, std::string_view fallback = {}) const;
    int integer(std::string_view key, int fallback = 0) const;
    std::int64_t integer64(std::string_view key, std::int64_t fallback = 0) const;
    double number(std::string_view key, double fallback = 0) const;
    bool boolean(std::string_view key, bool fallback = false) const;
    /// An empty one of its own when there is none.
    Dictionary dictionary(std::string_view key) const;
    Array array(std::string_view key) const;

    const Entry* begin() const;
    const Entry* end() const;
    /// Its values as dictionaries, with their names: `for (const auto& [id, row] : group.records())`.
    std::vector<std::pair<std::string, Dictionary>> records() const;
    /// A dictionary of its own with the same values; nested ones are copied too.
    Dictionary copy() const;
    /// Hears every key that is looked up, in any dictionary: how a test learns what a handler reads.
    static void setKeyListener(void (*listener)(std::string_view key));
    /// True for the very same dictionary.
    bool is(const Dictionary& other) const { return data_ == other.data_; }

private:
    struct Data;
    std::shared_ptr<Data> data_;
};

/// An ordered list of values. Copies are the same array.
class Array {
public:
    Array();
    Array(std::initializer_list<Value> values);
    explicit Array(Values values);

    std::size_t size() const;
    bool empty() const { return size() == 0; }
    /// The value, or one of no kind beyond the end.
    const Value& operator[](std::size_t index) const;
    void add(Value value);
    void set(std::size_t index, Value value);
    void clear();
    const Value* begin() const;
    const Value* end() const;
    /// Its values as dictionaries: `for (const Dictionary& hero : reply.array("heroes").records())`.
    std::vector<Dictionary> records() const;
    bool is(const Array& other) const { return data_ == other.data_; }

private:
    std::shared_ptr<Values> data_;
};

class Value {
public:
    enum class Kind : std::uint8_t { None, Text, Integer, Float, Double, Boolean, Dictionary, Array, Object, Function };

    Value() noexcept : integer_(0) {}
    Value(std::nullptr_t) noexcept : Value() {}
    Value(const char* text);
    Value(std::string text);
    Value(std::string_view text);
    Value(bool flag) noexcept : kind_(Kind::Boolean), boolean_(flag) {}
    template <class T,
              std::enable_if_t<(std::is_integral_v<T> && !std::is_same_v<T, bool>) || std::is_enum_v<T>, int> = 0>
    Value(T number) noexcept : kind_(Kind::Integer), integer_(static_cast<std::int64_t>(number)) {}
    Value(float number) noexcept : kind_(Kind::Float), float_(number) {}
    Value(double number) noexcept : kind_(Kind::Double), double_(number) {}
    /// An argument that may be left out.
    template <class T>
    Value(const std::optional<T>& optional) : Value(optional ? Value(*optional) : Value()) {}
    Value(Dictionary dictionary);
    Value(Array array);
    Value(Function function);
    template <class T, std::enable_if_t<std::is_base_of_v<Object, T>, int> = 0>
    Value(std::shared_ptr<T> object) : Value(std::shared_ptr<Object>(std::move(object))) {}
    Value(std::shared_ptr<Object> object);

    Value(const Value& other) : integer_(0) { copyFrom(other); }
    Value(Value&& other) noexcept : integer_(0) { takeFrom(other); }
    Value& operator=(const Value& other);
    Value& operator=(Value&& other) noexcept;
    ~Value() {
        if (isHeld()) release();
    }

    Kind kind() const { return kind_; }
    explicit operator bool() const { return kind() != Kind::None; }
    bool isText() const { return kind() == Kind::Text; }
    bool isNumber() const { return kind() == Kind::Integer || kind() == Kind::Float || kind() == Kind::Double; }
    bool isDictionary() const { return kind() == Kind::Dictionary; }
    bool isArray() const { return kind() == Kind::Array; }

    /// The text form: whole numbers without a point, others with at most 14 significant digits, true and false.
    std::string text(std::string_view fallback = {}) const;
    /// A number, or the number that the whole of a text spells; limited to what an int holds.
    int integer(int fallback = 0) const;
    std::int64_t integer64(std::int64_t fallback = 0) const;
    double number(double fallback = 0) const;
    /// A boolean; a number other than 0; the texts "1" and "true".
    bool boolean(bool fallback = false) const;
    Dictionary dictionary() const;
    Array array() const;
    std::shared_ptr<Object> object() const;
    /// The object when it is of that class: `value.as<Node>()`.
    template <class T>
    std::shared_ptr<T> as() const {
        return std::dynamic_pointer_cast<T>(object());
    }
    /// Calls the function held, if any.
    Value operator()(const Values& arguments = {}) const;

    /// The same kind and content; dictionaries and arrays are compared by what they hold.
    bool operator==(const Value& other) const;

private:
    bool isHeld() const { return kind_ == Kind::Text || kind_ >= Kind::Dictionary; }
    void copyFrom(const Value& other);
    void takeFrom(Value& other) noexcept;
    void release() noexcept;

    // Told apart by the kind. Handled in Value.cpp alone, so that the many files that use values compile fast.
    Kind kind_ = Kind::None;
    union {
        std::int64_t integer_;
        float float_;
        double double_;
        bool boolean_;
        std::string text_;
        Dictionary dictionary_;
        Array array_;
        std::shared_ptr<Object> object_;
        std::shared_ptr<Function> function_;
    };
};

/// The text form of a number: the shortest with at most 14 significant digits.
std::string numberText(double number);
/// The number that the whole of a text spells: decimal with sign, fraction and exponent, or hexadecimal with 0x.
bool spellsNumber(std::string_view text, double& number);

/// What a map holds by this key, or null.
template <class Map, class Key = typename Map::key_type>
auto findIn(Map& map, const Key& key) -> decltype(&map.find(key)->second) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}
/// A copy of it, or the fallback.
template <class Map, class Key = typename Map::key_type>
typename Map::mapped_type valueIn(const Map& map, const Key& key, typename Map::mapped_type fallback = {}) {
    const auto* found = findIn(map, key);
    return found ? *found : fallback;
}
