// What the feature layer did, a line at a time: what a played session prints and a test reads.
#pragma once

#include <functional>
#include <span>
#include <string_view>
#include <vector>

#include "host/Value.h"

/// Hands every line, a dictionary such as {"command": NAME, "params": {...}}, to one listener.
class Journal {
public:
    using Listener = std::function<void(const Dictionary& line)>;

    static Journal& getInstance();

    void setListener(Listener listener) { listener_ = std::move(listener); }
    /// Look-ups are told as well.
    void setTracing(bool tracing) { tracing_ = tracing; }
    bool isTracing() const { return tracing_; }

    void command(std::string_view name, const Dictionary& params);
    /// A host operation: "OBJECT.OPERATION" with its arguments by position.
    void call(std::string_view object, std::string_view operation, std::span<const Value> arguments);
    void notify(std::string_view name, const Value& object);
    /// `as` is "dialog" or "full".
    void open(std::string_view screen, std::string_view as);
    void close(std::string_view screen);
    void hint(std::string_view text);
    void dialog(std::string_view text, int buttons, int price);
    void answer(const Dictionary& written);
    void callback(const Values& answers);
    void error(std::string_view text);
    void write(const Dictionary& line);
    /// A line that is known only once the caller has finished: written before the next one, or by `flush`.
    void later(std::function<void()> line) { pending_.push_back(std::move(line)); }
    /// Writes what is still due. Call it before looking at the lines.
    void flush();

private:
    Listener listener_;
    std::vector<std::function<void()>> pending_;
    bool tracing_ = false;
};
