#include "host/Secrets.h"

#include <algorithm>
#include <cctype>
#include <string>

bool namesSecret(std::string_view key) {
    constexpr std::string_view kParts[] = {"token",     "password",     "passwd",      "pwd",   "receipt", "session",
                                           "signature", "transfercode", "phonenumber", "email", "secret"};
    // Whole names: "errorCode" and "mails" say nothing that others may not know.
    constexpr std::string_view kNames[] = {"pass",         "code", "verifcode", "inputcode",       "buildcode",
                                           "account_uuid", "mail", "phone",     "associationphone"};
    std::string lower(key);
    std::ranges::transform(lower, lower.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return std::ranges::find(kNames, lower) != std::end(kNames) ||
           std::ranges::any_of(kParts, [&](std::string_view word) { return lower.find(word) != std::string::npos; });
}
