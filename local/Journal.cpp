#include "local/Journal.h"

#include <algorithm>
#include <cctype>
#include <iterator>
#include <string>

namespace {

/// Login keys and payment data are sent, never shown.
Value withoutSecrets(const Dictionary& params) {
    constexpr std::string_view kSecrets[] = {"token", "password", "passwd", "receipt", "signature", "secret"};
    Dictionary result;
    for (const auto& [key, value] : params) {
        std::string lower = key;
        for (char& letter : lower) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
        const bool secret = std::any_of(std::begin(kSecrets), std::end(kSecrets),
                                        [&](std::string_view word) { return lower.find(word) != std::string::npos; });
        result.set(key, secret ? Value("***") : value.isDictionary() ? withoutSecrets(value.dictionary()) : value);
    }
    return result;
}

}  // namespace

Journal& Journal::getInstance() {
    static Journal journal;
    return journal;
}

void Journal::flush() {
    const auto pending = std::move(pending_);
    pending_.clear();
    for (const auto& line : pending) line();
}

void Journal::write(const Dictionary& line) {
    flush();
    if (!listener_) return;
    const Listener listener = listener_;
    listener(line);
}

void Journal::command(std::string_view name, const Dictionary& params) {
    write({{"command", name}, {"params", withoutSecrets(params)}});
}

void Journal::call(std::string_view object, std::string_view operation, std::span<const Value> arguments) {
    // What was left out at the end says nothing.
    while (!arguments.empty() && !arguments.back()) arguments = arguments.first(arguments.size() - 1);
    write({{"call", std::string(object) + "." + std::string(operation)},
           {"args", Array(Values(arguments.begin(), arguments.end()))}});
}

void Journal::notify(std::string_view name, const Value& object) {
    Dictionary line{{"notify", name}};
    if (object) line.set("object", object);
    write(line);
}

void Journal::open(std::string_view screen, std::string_view as) { write({{"open", screen}, {"as", as}}); }
void Journal::close(std::string_view screen) { write({{"close", screen}}); }
void Journal::hint(std::string_view text) { write({{"hint", text}}); }
void Journal::dialog(std::string_view text, int buttons) { write({{"dialog", text}, {"buttons", buttons}}); }
void Journal::answer(const Dictionary& written) { write({{"answer", written}}); }
void Journal::callback(const Values& answers) { write({{"callback", Array(answers)}}); }
void Journal::error(std::string_view text) { write({{"error", text}}); }
