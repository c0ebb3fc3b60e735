// The table of screens: how an event, a session or a test opens a screen without knowing its class.
#pragma once

#include <algorithm>
#include <functional>
#include <initializer_list>
#include <memory>
#include <source_location>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/Node.h"
#include "host/Value.h"

/// The arguments of a screen's `create`, by position. Functions are not counted: a session leaves them out.
class Args {
public:
    Args() = default;
    Args(Values values) : values_(std::move(values)) {}
    Args(std::initializer_list<Value> values) : values_(values) {}

    bool has(std::size_t i) const { return i < values_.size() && static_cast<bool>(values_[i]); }
    Value value(std::size_t i) const { return i < values_.size() ? values_[i] : Value(); }
    int integer(std::size_t i, int fallback = 0) const { return value(i).integer(fallback); }
    double number(std::size_t i, double fallback = 0) const { return value(i).number(fallback); }
    bool boolean(std::size_t i, bool fallback = false) const { return value(i).boolean(fallback); }
    std::string text(std::size_t i, std::string_view fallback = {}) const { return value(i).text(fallback); }
    Dictionary dictionary(std::size_t i) const { return value(i).dictionary(); }
    Array array(std::size_t i) const { return value(i).array(); }
    /// A width and a height: two numbers, or a dictionary with these names.
    Size extent(std::size_t i) const;
    std::size_t size() const { return values_.size(); }

    /// A call-back for the screen: whoever opened it by name sees what the screen answers.
    template <class... T>
    std::function<void(T...)> function() const {
        return [](T... answers) { report({Value(answers)...}); };
    }

    /// Where the answers of such call-backs go.
    static void setListener(std::function<void(const Values&)> listener);

private:
    static void report(Values answers);

    Values values_;
};

/// How a screen comes to the window.
enum class Shown : std::uint8_t {
    Dialog,  ///< over the current screen
    Full,    ///< in its place
    Self,    ///< the creator shows it
    Node,    ///< a part of other screens: a test puts it into an empty one
};

struct ScreenRow {
    std::string_view name;
    std::function<std::shared_ptr<Node>(const Args&)> create;
    /// Arguments with which the screen opens filled, from the sample data.
    Values sample = {};
    Shown shown = Shown::Dialog;
    /// What the sleepless players (`--players`) find here and is right all the same, with the reason:
    /// "m_musicBtn: only a sound changes".
    std::string_view excuses = {};
    /// The folder of the feature that it belongs to; known from where the row stands.
    std::string_view feature = {};
};

class Screens {
public:
    static Screens& getInstance();

    void add(std::span<const ScreenRow> rows, std::string_view file = {});
    const ScreenRow* find(std::string_view name) const;
    /// By name, in alphabetical order.
    std::vector<const ScreenRow*> all() const;
    /// The screen, or nothing when it can't be built. A name without a row says so in the log.
    std::shared_ptr<Node> create(std::string_view name, const Args& arguments = {}) const;

private:
    std::vector<ScreenRow> rows_;
};

/// One argument as the type that a `create` asks for.
template <class T>
struct ArgumentAs {
    static constexpr bool isCounted = true;
    static T from(const Args& args, std::size_t i) {
        if constexpr (std::is_same_v<T, bool>) {
            return args.boolean(i);
        } else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>) {
            return static_cast<T>(args.integer(i));
        } else if constexpr (std::is_floating_point_v<T>) {
            return static_cast<T>(args.number(i));
        } else if constexpr (std::is_same_v<T, std::string>) {
            return args.text(i);
        } else if constexpr (std::is_same_v<T, Dictionary>) {
            return args.dictionary(i);
        } else if constexpr (std::is_same_v<T, Array>) {
            return args.array(i);
        } else if constexpr (std::is_same_v<T, Size>) {
            return args.extent(i);
        } else {
            return T(args.value(i));
        }
    }
};
template <class T>
struct ArgumentAs<std::shared_ptr<T>> {
    static constexpr bool isCounted = true;
    static std::shared_ptr<T> from(const Args& args, std::size_t i) { return args.value(i).template as<T>(); }
};
template <class... T>
struct ArgumentAs<std::function<void(T...)>> {
    static constexpr bool isCounted = false;
    static std::function<void(T...)> from(const Args& args, std::size_t) {
        return args.function<std::remove_cvref_t<T>...>();
    }
};

template <class Screen, class... T, std::size_t... I>
std::shared_ptr<Node> createFrom(std::shared_ptr<Screen> (*create)(T...), [[maybe_unused]] const Args& args,
                                 std::index_sequence<I...>) {
    constexpr bool isCounted[] = {ArgumentAs<std::remove_cvref_t<T>>::isCounted..., true};
    [[maybe_unused]] const auto place = [&](std::size_t parameter) {
        return static_cast<std::size_t>(std::count(isCounted, isCounted + parameter, true));
    };
    return create(ArgumentAs<std::remove_cvref_t<T>>::from(args, place(I))...);
}
template <class Screen, class... T>
std::shared_ptr<Node> createFrom(std::shared_ptr<Screen> (*create)(T...), const Args& args) {
    return createFrom(create, args, std::index_sequence_for<T...>());
}

/// A row's creator that takes the arguments as `create` declares them: `{"BlogView", creates<&BlogView::create>}`.
/// What is left out is 0, empty or false, whatever defaults `create` has.
template <auto create>
std::shared_ptr<Node> creates(const Args& args) {
    return createFrom(create, args);
}

/// Registers a feature's screens: `const ScreenRows screens{{"BlogView", creates<&BlogView::create>}};`
struct ScreenRows {
    ScreenRows(std::initializer_list<ScreenRow> rows,
               const std::source_location& where = std::source_location::current()) {
        Screens::getInstance().add(rows, where.file_name());
    }
    explicit ScreenRows(std::span<const ScreenRow> rows,
                        const std::source_location& where = std::source_location::current()) {
        Screens::getInstance().add(rows, where.file_name());
    }
};
