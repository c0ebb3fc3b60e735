/*
 * Stores and converts the dynamically typed data that is shared with the host. Dictionaries and
 * arrays are handles to common storage, so copying one, or a value that holds one, leaves both
 * looking at the same content. The typed readers of a dictionary go through one lookup and then
 * through the conversions of the value found, where a missing or unsuitable value ends in the
 * caller's fallback. A value is a union managed by hand: copying, moving and releasing must keep
 * its kind and its live member in agreement.
 */
#include "host/Value.h"

#include <charconv>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <limits>
#include <new>
#include <unordered_map>

namespace {

// One listener for the whole program, not one for each dictionary; null while nobody listens.
void (*keyListener)(std::string_view key) = nullptr;

// Lookups that fail return a reference to this, so the reference does not depend on the life of
// the container that was asked.
const Value kNone;

// Drops the fraction, so -2.7 gives -2. Casting a double that does not fit would be undefined,
// hence the limits: they lie a little inside the true range of about 9.22e18, and whatever reaches
// them becomes the extreme value.
std::int64_t whole(double number, std::int64_t fallback) {
    if (std::isnan(number)) return fallback;
    constexpr double kLimit = 9.2e18;
    if (number >= kLimit) return std::numeric_limits<std::int64_t>::max();
    if (number <= -kLimit) return std::numeric_limits<std::int64_t>::min();
    return static_cast<std::int64_t>(number);
}

}  // namespace

// A small dictionary is searched in order; a large one keeps an index beside its entries.
struct Dictionary::Data {
    // The index exists exactly while there are at least this many entries. The lookup relies on
    // that and does not test the pointer, so whatever changes the number of entries must keep the
    // rule.
    static constexpr std::size_t kIndexFrom = 12;

    // In order of arrival, each key once.
    std::vector<Entry> entries;
    std::unique_ptr<std::unordered_map<std::string_view, std::size_t>> index;

    // Gives the number of entries when the key is missing; callers test for that before they use
    // the result.
    std::size_t position(std::string_view key) const {
        if (entries.size() < kIndexFrom) {
            for (std::size_t i = 0; i < entries.size(); ++i) {
                if (entries[i].first == key) return i;
            }
            return entries.size();
        }
        const auto found = index->find(key);
        return found == index->end() ? entries.size() : found->second;
    }

    // Keys are viewed where they stand, so the index is rebuilt whenever the entries may have moved.
    void reindex() {
        index.reset();
        if (entries.size() < kIndexFrom) return;
        // Sized for the full capacity, so that entries can be added up to the next reallocation
        // without the index growing too.
        index = std::make_unique<std::unordered_map<std::string_view, std::size_t>>(entries.capacity());
        for (std::size_t i = 0; i < entries.size(); ++i) index->emplace(entries[i].first, i);
    }
};

Dictionary::Dictionary() : data_(std::make_shared<Data>()) {}

Dictionary::Dictionary(std::initializer_list<Entry> entries) : Dictionary() {
    // Goes through `set`, so a key given twice keeps its first place and takes its last value.
    for (const Entry& entry : entries) set(entry.first, entry.second);
}

void Dictionary::setKeyListener(void (*listener)(std::string_view key)) { keyListener = listener; }

const Value* Dictionary::find(std::string_view key) const {
    // Told before the search, so keys that turn out to be missing are heard as well. `set` and
    // `remove` search without coming here and stay unheard.
    if (keyListener) keyListener(key);
    const std::size_t i = data_->position(key);
    // Points into the entries: adding or removing a key can make it invalid.
    return i < data_->entries.size() ? &data_->entries[i].second : nullptr;
}

// Never adds the key, unlike the operator of a standard map.
const Value& Dictionary::operator[](std::string_view key) const {
    const Value* value = find(key);
    return value ? *value : kNone;
}

void Dictionary::set(std::string_view key, Value value) {
    const std::size_t i = data_->position(key);
    if (i < data_->entries.size()) {
        // A known key keeps its place in the order, and no text moves, so the index stays right.
        data_->entries[i].second = std::move(value);
        return;
    }
    constexpr std::size_t kUsual = 4;
    if (data_->entries.empty()) data_->entries.reserve(kUsual);
    // Must be asked before the entry is added, for afterwards the capacity is already the new one.
    const bool moves = data_->entries.size() == data_->entries.capacity();
    data_->entries.emplace_back(std::string(key), std::move(value));
    // Two occasions need a full rebuild: the entries have moved, and with them the characters of
    // short keys, or the twelfth entry has just made an index necessary. Otherwise one more index
    // entry is enough.
    if (moves || data_->entries.size() == Data::kIndexFrom) {
        data_->reindex();
    } else if (data_->entries.size() > Data::kIndexFrom) {
        // Views the stored key and not the argument, whose characters may be gone after the call.
        data_->index->emplace(data_->entries.back().first, data_->entries.size() - 1);
    }
}

void Dictionary::remove(std::string_view key) {
    const std::size_t i = data_->position(key);
    if (i >= data_->entries.size()) return;
    data_->entries.erase(data_->entries.begin() + static_cast<std::ptrdiff_t>(i));
    // Later entries have moved up by one, so their positions in the index are wrong. Going from 12
    // entries to 11 also drops the index here.
    data_->reindex();
}

// Empties it for everyone who shares this dictionary.
void Dictionary::clear() {
    data_->index.reset();
    data_->entries.clear();
}

std::size_t Dictionary::size() const { return data_->entries.size(); }
// Plain pointers into the storage: do not add or remove keys while looping over them.
const Dictionary::Entry* Dictionary::begin() const { return data_->entries.data(); }
const Dictionary::Entry* Dictionary::end() const { return data_->entries.data() + data_->entries.size(); }
std::vector<std::pair<std::string, Dictionary>> Dictionary::records() const {
    std::vector<std::pair<std::string, Dictionary>> records;
    records.reserve(size());
    // A value of another kind is not skipped but appears as an empty dictionary. Real ones are
    // shared, so writing to a record changes the original.
    for (const auto& [name, value] : *this) records.emplace_back(name, value.dictionary());
    return records;
}

std::string Dictionary::text(std::string_view key, std::string_view fallback) const {
    return (*this)[key].text(fallback);
}
int Dictionary::integer(std::string_view key, int fallback) const { return (*this)[key].integer(fallback); }
std::int64_t Dictionary::integer64(std::string_view key, std::int64_t fallback) const {
    return (*this)[key].integer64(fallback);
}
double Dictionary::number(std::string_view key, double fallback) const { return (*this)[key].number(fallback); }
bool Dictionary::boolean(std::string_view key, bool fallback) const { return (*this)[key].boolean(fallback); }
// With nothing found, the result is new and not attached: what is written to it does not reach
// this dictionary.
Dictionary Dictionary::dictionary(std::string_view key) const { return (*this)[key].dictionary(); }
Array Dictionary::array(std::string_view key) const { return (*this)[key].array(); }

// Calls itself for nested dictionaries, so a dictionary must not contain itself, directly or
// further down.
Dictionary Dictionary::copy() const {
    Dictionary result;
    for (const Entry& entry : *this) {
        if (entry.second.isDictionary()) {
            result.set(entry.first, entry.second.dictionary().copy());
        } else if (entry.second.isArray()) {
            Array list;
            for (const Value& value : entry.second.array()) {
                // Only dictionaries that stand directly in the list are copied; its other values,
                // such as objects and functions, stay shared.
                list.add(value.isDictionary() ? Value(value.dictionary().copy()) : value);
            }
            result.set(entry.first, list);
        } else {
            result.set(entry.first, entry.second);
        }
    }
    return result;
}

Array::Array() : data_(std::make_shared<Values>()) {}
Array::Array(std::initializer_list<Value> values) : data_(std::make_shared<Values>(values)) {}
Array::Array(Values values) : data_(std::make_shared<Values>(std::move(values))) {}
std::size_t Array::size() const { return data_->size(); }
// A negative number turned into an index is huge and so also ends at the value of no kind.
const Value& Array::operator[](std::size_t index) const { return index < data_->size() ? (*data_)[index] : kNone; }
void Array::add(Value value) { data_->push_back(std::move(value)); }
// Replaces only; an index at or beyond the end is ignored and the array does not grow.
void Array::set(std::size_t index, Value value) {
    if (index < data_->size()) (*data_)[index] = std::move(value);
}
void Array::clear() { data_->clear(); }
const Value* Array::begin() const { return data_->data(); }
const Value* Array::end() const { return data_->data() + data_->size(); }
std::vector<Dictionary> Array::records() const {
    std::vector<Dictionary> records;
    records.reserve(size());
    // Other kinds become empty dictionaries, so positions match those of the array.
    for (const Value& value : *this) records.push_back(value.dictionary());
    return records;
}

// A null pointer becomes an empty text, which still counts as a value, and not one of no kind.
Value::Value(const char* text) : Value(std::string(text ? text : "")) {}
Value::Value(std::string text) : kind_(Kind::Text), text_(std::move(text)) {}
Value::Value(std::string_view text) : kind_(Kind::Text), text_(text) {}
Value::Value(Dictionary dictionary) : kind_(Kind::Dictionary), dictionary_(std::move(dictionary)) {}
Value::Value(Array array) : kind_(Kind::Array), array_(std::move(array)) {}
// Copies of the value share this one function object, and comparison goes by that identity.
Value::Value(Function function) : kind_(Kind::Function), function_(std::make_shared<Function>(std::move(function))) {}

// Starts as a value of no kind and stays one for a null object, so a value of kind Object never
// starts out with a null pointer.
Value::Value(std::shared_ptr<Object> object) : integer_(0) {
    if (!object) return;
    new (&object_) std::shared_ptr<Object>(std::move(object));
    kind_ = Kind::Object;
}

Value& Value::operator=(const Value& other) {
    // The copy is complete before anything here changes, so `other` may lie inside what this value
    // holds, and a failed copy leaves this value as it was.
    if (this != &other) *this = Value(other);
    return *this;
}

Value& Value::operator=(Value&& other) noexcept {
    if (this == &other) return *this;
    // What is replaced may hold `other`, so it goes last.
    Value old(std::move(*this));
    // Builds in place without destroying anything first; that is right because `old` has just
    // taken over whatever needed destroying.
    takeFrom(other);
    return *this;
}

// Must find nothing here that needs destroying. Texts are duplicated; dictionaries, arrays,
// objects and functions are shared with the source.
void Value::copyFrom(const Value& other) {
    switch (other.kind_) {
        case Kind::Text: new (&text_) std::string(other.text_); break;
        case Kind::Dictionary: new (&dictionary_) Dictionary(other.dictionary_); break;
        case Kind::Array: new (&array_) Array(other.array_); break;
        case Kind::Object: new (&object_) std::shared_ptr<Object>(other.object_); break;
        case Kind::Function: new (&function_) std::shared_ptr<Function>(other.function_); break;
        case Kind::Float: float_ = other.float_; break;
        case Kind::Double: double_ = other.double_; break;
        case Kind::Boolean: boolean_ = other.boolean_; break;
        default: integer_ = other.integer_;
    }
    kind_ = other.kind_;
}

void Value::takeFrom(Value& other) noexcept {
    switch (other.kind_) {
        case Kind::Text: new (&text_) std::string(std::move(other.text_)); break;
        case Kind::Dictionary: new (&dictionary_) Dictionary(std::move(other.dictionary_)); break;
        case Kind::Array: new (&array_) Array(std::move(other.array_)); break;
        case Kind::Object: new (&object_) std::shared_ptr<Object>(std::move(other.object_)); break;
        case Kind::Function: new (&function_) std::shared_ptr<Function>(std::move(other.function_)); break;
        // Reached only by the plain kinds, whose copying cannot throw, as the promise of this
        // method demands.
        default: copyFrom(other);
    }
    kind_ = other.kind_;
    // A moved-from dictionary or array has no storage behind it and would crash on use, so the
    // source becomes a value of no kind. This also resets its kind and therefore comes after the
    // kind was taken.
    if (other.isHeld()) other.release();
}

// Ends the life of the live member and leaves a value of no kind, ready to be filled again.
// Callers ask `isHeld` first, which depends on the order of the kinds: a new kind with a
// destructor belongs after Dictionary, a plain one before it.
void Value::release() noexcept {
    switch (kind_) {
        case Kind::Text: text_.~basic_string(); break;
        case Kind::Dictionary: dictionary_.~Dictionary(); break;
        case Kind::Array: array_.~Array(); break;
        case Kind::Object: object_.~shared_ptr(); break;
        case Kind::Function: function_.~shared_ptr(); break;
        default: break;
    }
    kind_ = Kind::None;
    integer_ = 0;
}

std::string Value::text(std::string_view fallback) const {
    switch (kind()) {
        case Kind::Text: return text_;
        case Kind::Integer: return std::to_string(integer_);
        case Kind::Float: {
            // A float shows the digits that it was written with, not those of its nearest double.
            char buffer[32];
            // 0.1f gives "0.1" here; with 14 digits it would read "0.10000000149012".
            std::snprintf(buffer, sizeof buffer, "%.7g", static_cast<double>(float_));
            return buffer;
        }
        case Kind::Double: return numberText(double_);
        case Kind::Boolean: return boolean_ ? "true" : "false";
        default: return std::string(fallback);
    }
}

std::int64_t Value::integer64(std::int64_t fallback) const {
    if (kind() == Kind::Integer) return integer_;
    if (kind() == Kind::Text) {
        const std::string& text = text_;
        std::int64_t result = 0;
        // Tried before the way through a double, which is exact only up to 2^53:
        // "9007199254740993" keeps its last digit this way. Texts like "3.9", "+5" or "0x10" are
        // not used up completely and go on below, giving 3, 5 and 16.
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), result);
        if (error == std::errc() && end == text.data() + text.size()) return result;
    }
    // Not-a-number stands for "no number here", so the fallback is returned as it is, without a
    // detour through a double that could round it.
    return whole(number(std::numeric_limits<double>::quiet_NaN()), fallback);
}

int Value::integer(int fallback) const {
    // Narrowed by limiting and not by cutting off bits: 5000000000 becomes 2147483647.
    const std::int64_t wide = integer64(fallback);
    if (wide > std::numeric_limits<int>::max()) return std::numeric_limits<int>::max();
    if (wide < std::numeric_limits<int>::min()) return std::numeric_limits<int>::min();
    return static_cast<int>(wide);
}

double Value::number(double fallback) const {
    switch (kind()) {
        case Kind::Integer: return static_cast<double>(integer_);
        case Kind::Float: return float_;
        case Kind::Double: return double_;
        case Kind::Boolean: return boolean_ ? 1 : 0;
        case Kind::Text: {
            double result = 0;
            return spellsNumber(text_, result) ? result : fallback;
        }
        default: return fallback;
    }
}

bool Value::boolean(bool fallback) const {
    switch (kind()) {
        case Kind::Boolean: return boolean_;
        case Kind::Integer: return integer_ != 0;
        case Kind::Float: return float_ != 0;
        case Kind::Double: return double_ != 0;
        // Any other text is false, even "2" or "TRUE"; the fallback is for kinds that have no
        // truth value.
        case Kind::Text: return text_ == "1" || text_ == "true";
        default: return fallback;
    }
}

Dictionary Value::dictionary() const { return isDictionary() ? dictionary_ : Dictionary(); }

Array Value::array() const { return isArray() ? array_ : Array(); }

std::shared_ptr<Object> Value::object() const { return kind_ == Kind::Object ? object_ : nullptr; }

Value Value::operator()(const Values& arguments) const {
    // An empty function counts as none; calling it would throw.
    if (kind_ != Kind::Function || !*function_) return {};
    // The function may replace or destroy this very value while it runs; the extra owner keeps it
    // alive until it returns.
    const std::shared_ptr<Function> kept = function_;
    return (*kept)(arguments);
}

bool Value::operator==(const Value& other) const {
    // Numbers of different kinds differ, so the integer 1 is not equal to the double 1.0.
    if (kind() != other.kind()) return false;
    if (isDictionary()) {
        const Dictionary theirs = other.dictionary();
        // Keys are unique, so with equal sizes it is enough to find each of ours in the other. The
        // order of the keys does not matter, while in arrays it does.
        if (dictionary_.size() != theirs.size()) return false;
        for (const auto& [key, value] : dictionary_) {
            const Value* match = theirs.find(key);
            if (!match || !(*match == value)) return false;
        }
        return true;
    }
    if (isArray()) {
        const Array theirs = other.array();
        if (array_.size() != theirs.size()) return false;
        for (std::size_t i = 0; i < array_.size(); ++i) {
            if (!(array_[i] == theirs[i])) return false;
        }
        return true;
    }
    switch (kind()) {
        case Kind::Text: return text_ == other.text_;
        case Kind::Integer: return integer_ == other.integer_;
        case Kind::Float: return float_ == other.float_;
        case Kind::Double: return double_ == other.double_;
        case Kind::Boolean: return boolean_ == other.boolean_;
        case Kind::Object: return object() == other.object();
        case Kind::Function: return function_ == other.function_;
        default: return true;
    }
}

std::string numberText(double number) {
    char buffer[32];
    // Whole numbers lose their point: 3.0 gives "3", and 0.1 + 0.2 gives "0.3". From 1e14 on the
    // exponent form appears, as "1e+14".
    std::snprintf(buffer, sizeof buffer, "%.14g", number);
    return std::string_view(buffer) == "-0" ? "0" : buffer;
}

// Writes `number` only on success. Blanks, sign and the prefix 0x are taken off here because
// `std::from_chars` accepts no leading blanks, plus sign or prefix.
bool spellsNumber(std::string_view text, double& number) {
    constexpr std::string_view kBlanks = " \t\r\n\f\v";
    const std::size_t first = text.find_first_not_of(kBlanks);
    if (first == std::string_view::npos) return false;
    text = text.substr(first, text.find_last_not_of(kBlanks) - first + 1);

    bool negative = false;
    if (text.front() == '+' || text.front() == '-') {
        negative = text.front() == '-';
        text.remove_prefix(1);
    }
    if (text.empty()) return false;
    // A bare "0x" is too short to count, is read as a decimal and fails at the x.
    const bool hexadecimal = text.size() > 2 && text[0] == '0' && (text[1] == 'x' || text[1] == 'X');
    if (hexadecimal) text.remove_prefix(2);
    // Words such as "inf" and "nan" are no numbers of ours.
    const char lead = text.front();
    // Also stops a second sign: "--5" has become "-5" by now, which would otherwise be read as a
    // number.
    if (!hexadecimal && lead != '.' && (lead < '0' || lead > '9')) return false;

    double result = 0;
    const auto format = hexadecimal ? std::chars_format::hex : std::chars_format::general;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), result, format);
    // The end must be reached, so "12abc" is no number.
    if (error == std::errc::invalid_argument || end != text.data() + text.size()) return false;
    if (error == std::errc::result_out_of_range) {
        // The error does not tell too large from too small, and it leaves the result untouched.
        // The second reading does: "1e999" becomes infinite and is refused, "1e-999" becomes 0 and
        // is accepted.
        result = std::strtod(std::string(text).c_str(), nullptr);
        if (!std::isfinite(result)) return false;
    }
    number = negative ? -result : result;
    return true;
}
