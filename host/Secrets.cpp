#include "host/Secrets.h"

#include <algorithm>
#include <cctype>
#include <string>

namespace {

/// What follows the "?" of a web address may be signed for this player.
Value shownText(const Value& value) {
    const std::string text = value.text();
    const std::size_t query = text.starts_with("http") ? text.find('?') : std::string::npos;
    return query == std::string::npos ? value : Value(text.substr(0, query + 1) + std::string(secrets::kStars));
}

Value shown(const Value& value, int depth) {
    constexpr int kDeepest = 16;
    if (depth > kDeepest) return {};
    if (value.isDictionary()) {
        Dictionary result;
        for (const auto& [key, entry] : value.dictionary()) {
            // Beside a build code it is an account's login key, elsewhere the name of a thing.
            const bool isLoginKey = key == "uuid" && value.dictionary().has("buildcode");
            result.set(key, isLoginKey || secrets::isNamedBy(key) ? Value(secrets::kStars) : shown(entry, depth + 1));
        }
        return result;
    }
    if (value.isArray()) {
        Array result;
        for (const Value& entry : value.array()) result.add(shown(entry, depth + 1));
        return result;
    }
    return value.isText() ? shownText(value) : value;
}

}  // namespace

bool secrets::isNamedBy(std::string_view key) {
    constexpr std::string_view kParts[] = {"token",     "password", "passwd",  "receipt",
                                           "signature", "secret",   "session", "account_uuid"};
    // Whole names: "errorCode" and "mails" say nothing that others may not know.
    constexpr std::string_view kNames =
        " pass pwd code verifcode inputcode transfercode buildcode mail email emailaddr associationemail "
        "phone phonenumber associationphone sig ";
    std::string name(key);
    for (char& letter : name) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return kNames.find(" " + name + " ") != std::string_view::npos ||
           std::ranges::any_of(kParts, [&](std::string_view word) { return name.find(word) != std::string::npos; });
}

Value secrets::hidden(const Value& value) { return shown(value, 0); }
