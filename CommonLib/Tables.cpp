#include "CommonLib/Tables.h"

#include <algorithm>
#include <cmath>

#include "engine/Log.h"

namespace {

/// A number in an array; dictionaries hold doubles.
Value arrayNumber(const Value& value) {
    if (value.kind() == Value::Kind::Integer) return value;
    const double number = value.number();
    if (std::floor(number) == number && std::isfinite(number)) return value.integer64();
    return static_cast<float>(number);
}

/// Nothing for what the host can't hold.
Value converted(const Value& value) {
    if (value.isDictionary()) return luaToDict(value.dictionary());
    if (value.isArray()) return luaToArray(value.array());
    if (value.kind() != Value::Kind::Object && value.kind() != Value::Kind::Function) return value;
    logging::line(" their is something wrong [" + value.text(value.object() ? "object" : "function") + "]");
    return {};
}

struct Key {
    bool isNumber;
    double number;
    std::string_view text;

    explicit Key(std::string_view text) : isNumber(false), number(0), text(text) {
        isNumber = spellsNumber(text, number);
    }
    bool operator<(const Key& other) const {
        if (isNumber != other.isNumber) return isNumber;
        return isNumber && number != other.number ? number < other.number : text < other.text;
    }
};

}  // namespace

Value luaToDict(const Dictionary& record) {
    if (record.empty()) return {};
    Dictionary result;
    for (const auto& [key, value] : record) {
        const Value entry = value.isNumber() ? Value(value.number()) : converted(value);
        if (entry) result.set(key, entry);
    }
    return result;
}

Value luaToArray(const Array& list) {
    if (list.empty()) return {};
    Array result;
    for (const Value& value : list) {
        const Value element = value.isNumber() ? arrayNumber(value) : converted(value);
        if (element) result.add(element);
    }
    return result;
}

std::vector<Dictionary::Entry> ipairs4ScatteredT(const Dictionary& record) {
    std::vector<Dictionary::Entry> entries(record.begin(), record.end());
    std::sort(entries.begin(), entries.end(), [](const auto& a, const auto& b) { return Key(a.first) < Key(b.first); });
    return entries;
}

std::vector<std::string> splitString(std::string_view text, std::string_view delimiter) {
    std::vector<std::string> pieces;
    for (std::size_t end; !delimiter.empty() && (end = text.find(delimiter)) != std::string_view::npos;) {
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + delimiter.size());
    }
    if (!text.empty() || pieces.empty()) pieces.emplace_back(text);
    return pieces;
}
