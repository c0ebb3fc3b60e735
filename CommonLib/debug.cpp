#include "CommonLib/debug.h"

#include <string>

#include "engine/Log.h"
#include "host/Json.h"
#include "host/Secrets.h"

int LUA_DEBUG = 0;

namespace {

/// Data may hold itself: what lies deeper than this is left out.
constexpr int kDeepest = 16;

Value withoutSecrets(const Value& value, int depth = 0) {
    if (depth == kDeepest) return "...";
    if (value.isDictionary()) {
        Dictionary clean;
        for (const auto& [key, entry] : value.dictionary()) {
            clean.set(key, namesSecret(key) ? Value("***") : withoutSecrets(entry, depth + 1));
        }
        return clean;
    }
    if (value.isArray()) {
        Array clean;
        for (const Value& entry : value.array()) clean.add(withoutSecrets(entry, depth + 1));
        return clean;
    }
    return value;
}

}  // namespace

void debug::print(std::initializer_list<Value> values) {
    std::string line;
    for (const Value& value : values) {
        if (!line.empty()) line += '\t';
        line += value.isDictionary() || value.isArray() ? json::write(withoutSecrets(value)) : value.text("nil");
    }
    logging::line(line);
}

void debug::dump(const Value& value, std::string_view title) {
    logging::line(std::string(title) + (title.empty() ? "" : " ") + json::write(withoutSecrets(value)));
}
