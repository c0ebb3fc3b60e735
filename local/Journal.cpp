/*
 * Builds one dictionary for each thing told and hands it to a single listener. The named methods
 * end in `write`, which first runs the lines put off with `later`, so that these keep their place,
 * and then hides secrets. Without a listener the line is dropped, though the put-off ones have run
 * by then.
 */
#include "local/Journal.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "host/Secrets.h"

namespace {

/// A value that is stored under its name: `setValueForKey("account_uuid", ...)`.
bool storesSecret(std::string_view operation, std::span<const Value> arguments) {
    return arguments.size() > 1 && (operation == "setValueForKey" || secrets::isNamedBy(arguments[0].text()));
}

}  // namespace

Journal& Journal::getInstance() {
    static Journal journal;
    return journal;
}

void Journal::flush() {
    // Taken out before running: an entry that calls `write` flushes again, and that inner call
    // must find the list empty.
    const auto pending = std::move(pending_);
    pending_.clear();
    for (const auto& line : pending) line();
}

void Journal::write(const Dictionary& line) {
    flush();
    if (!listener_) return;
    // A copy keeps the function alive if it calls `setListener` while it runs.
    const Listener listener = listener_;
    listener(secrets::hidden(line).dictionary());
}

void Journal::command(std::string_view name, const Dictionary& params) {
    write({{"command", name}, {"params", params}});
}

void Journal::call(std::string_view object, std::string_view operation, std::span<const Value> arguments) {
    // What was left out at the end says nothing.
    while (!arguments.empty() && !arguments.back()) arguments = arguments.first(arguments.size() - 1);
    Values told(arguments.begin(), arguments.end());
    // The name stays readable and the rest becomes stars. More than one argument is sure here, so
    // `std::next` stays in range.
    if (storesSecret(operation, arguments)) std::fill(std::next(told.begin()), told.end(), Value(secrets::kStars));
    write({{"call", std::string(object) + "." + std::string(operation)}, {"args", Array(told)}});
}

void Journal::notify(std::string_view name, const Value& object) {
    Dictionary line{{"notify", name}};
    if (object) line.set("object", object);
    write(line);
}

void Journal::open(std::string_view screen, std::string_view as) { write({{"open", screen}, {"as", as}}); }
void Journal::close(std::string_view screen) { write({{"close", screen}}); }
void Journal::hint(std::string_view text) { write({{"hint", text}}); }

void Journal::dialog(std::string_view text, int buttons, int price) {
    Dictionary line{{"dialog", text}, {"buttons", buttons}};
    if (price > 0) line.set("price", price);
    write(line);
}

void Journal::answer(const Dictionary& written) { write({{"answer", written}}); }
void Journal::callback(const Values& answers) { write({{"callback", Array(answers)}}); }
void Journal::error(std::string_view text) { write({{"error", text}}); }
