/*
 * Turns dynamic records and lists into the kinds of value that the host takes, and offers sorting,
 * swapping, reversing and splitting for such data. The two conversions call each other through
 * `converted`, so nested tables are rebuilt down to the last level. The results are new
 * containers, while swapping changes the table that it is given. Some of the helpers are also
 * registered by name as host functions.
 */
#include "CommonLib/Tables.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/HostFunctions.h"
#include "engine/Log.h"

namespace {

/// A number in an array; dictionaries hold doubles.
Value arrayNumber(const Value& value) {
    // Integers pass as they are, without the detour through a double, which is exact only up to 2
    // to the power of 53.
    if (value.kind() == Value::Kind::Integer) return value;
    const double number = value.number();
    // 3.0 becomes the integer 3 and 2.5 a float. Infinity equals its own floor, so it has to be
    // kept from the integer conversion separately.
    if (std::floor(number) == number && std::isfinite(number)) return value.integer64();
    return static_cast<float>(number);
}

/// Nothing for what the host can't hold.
Value converted(const Value& value) {
    // An empty table comes back as nothing, so the caller leaves it out of the table around it.
    if (value.isDictionary()) return luaToDict(value.dictionary());
    if (value.isArray()) return luaToArray(value.array());
    if (value.kind() != Value::Kind::Object && value.kind() != Value::Kind::Function) return value;
    logging::line(" their is something wrong [" + value.text(value.object() ? "object" : "function") + "]");
    return {};
}

// A sort key for a record's texts: those that spell a number come first, by value, then the others
// as text. "10", "b", "2" and "a" are sorted as "2", "10", "a", "b". It only views the text, so
// the entry must outlive it.
struct Key {
    bool isNumber;
    double number;
    std::string_view text;

    explicit Key(std::string_view text) : isNumber(false), number(0), text(text) {
        isNumber = spellsNumber(text, number);
    }
    bool operator<(const Key& other) const {
        if (isNumber != other.isNumber) return isNumber;
        // Equal numbers are told apart by their spelling, as with "1" and "01", so different keys
        // never count as equal and their order is fixed.
        return isNumber && number != other.number ? number < other.number : text < other.text;
    }
};

std::size_t sizeOf(const Value& table) { return table.isArray() ? table.array().size() : table.dictionary().size(); }

void put(Dictionary record, const std::string& key, const Value& value) {
    if (value) record.set(key, value);
    else record.remove(key);
}

/// An absent value of a record moves like any other. The places of a list count from 1.
Value swapTableKey(const Args& args) {
    if (args.value(0).isArray()) {
        Array list = args.array(0);
        // Place 0 or a negative one wraps round to a huge unsigned number, so the single check
        // against the size catches it too and nothing is swapped.
        const auto one = static_cast<std::size_t>(args.integer(1) - 1),
                   other = static_cast<std::size_t>(args.integer(2) - 1);
        if (one >= list.size() || other >= list.size()) return {};
        const Value first = list[one], second = list[other];
        list.set(one, second);
        list.set(other, first);
    } else {
        const Dictionary record = args.dictionary(0);
        // Both values are read before either is written, or the first write would overwrite the
        // second value.
        const Value first = record[args.text(1)], second = record[args.text(2)];
        put(record, args.text(1), second);
        put(record, args.text(2), first);
    }
    return {};
}

Array tableReverse(const Array& list) {
    // The range is walked backwards into a new array; the given list keeps its order.
    return Array(Values(std::reverse_iterator(list.end()), std::reverse_iterator(list.begin())));
}

/// For the host and for downloaded content; here the containers do it.
const HostFunctionRows functions{
    {"table_is_empty", [](const Args& args) { return Value(sizeOf(args.value(0)) == 0); }},
    {"sizen", [](const Args& args) { return Value(static_cast<int>(sizeOf(args.value(0)))); }},
    {"swapTableKey", swapTableKey},
    {"tableReverse", answers<&tableReverse>},
};

}  // namespace

Value luaToDict(const Dictionary& record) {
    if (record.empty()) return {};
    Dictionary result;
    for (const auto& [key, value] : record) {
        // An integer becomes a double here, unlike in a list, where `arrayNumber` keeps whole
        // numbers as integers.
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
        // An element without a counterpart is skipped, so later ones move up: after a function in
        // second place, the third element becomes the second.
        if (element) result.add(element);
    }
    return result;
}

std::vector<Dictionary::Entry> ipairs4ScatteredT(const Dictionary& record) {
    std::vector<Dictionary::Entry> entries(record.begin(), record.end());
    // The entries are copied first, so sorting them leaves the record alone.
    std::sort(entries.begin(), entries.end(), [](const auto& a, const auto& b) { return Key(a.first) < Key(b.first); });
    return entries;
}

// The text is shortened from the front after each find. An empty delimiter finds nothing and
// leaves the text whole.
std::vector<std::string> splitString(std::string_view text, std::string_view delimiter) {
    std::vector<std::string> pieces;
    for (std::size_t end; !delimiter.empty() && (end = text.find(delimiter)) != std::string_view::npos;) {
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + delimiter.size());
    }
    // The rest counts only if something is left, so "a|b|" gives "a" and "b", while "a||b" keeps
    // its empty middle. An empty text still gives one empty piece, so the result is never empty.
    if (!text.empty() || pieces.empty()) pieces.emplace_back(text);
    return pieces;
}

std::vector<std::vector<std::string>> splitRows(std::string_view text, std::string_view between,
                                                std::string_view within) {
    std::vector<std::vector<std::string>> rows;
    // The rule about the end holds on both levels: "a;1|b;|" gives the rows "a", "1" and "b". An
    // empty text gives one row with one empty piece.
    for (const std::string& row : splitString(text, between)) rows.push_back(splitString(row, within));
    return rows;
}
