// The table of screens: how an event, a session or a test opens a screen without knowing its class.
#pragma once

#include <functional>
#include <memory>
#include <source_location>
#include <span>
#include <string>
#include <string_view>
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

/// Registers a feature's screens: `const ScreenRow screens[] = {...}; const ScreenRows rows(screens);`
struct ScreenRows {
    explicit ScreenRows(std::span<const ScreenRow> rows, const std::source_location& where = std::source_location::current()) {
        Screens::getInstance().add(rows, where.file_name());
    }
};
