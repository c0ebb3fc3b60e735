#include "host/Value.h"

#include <charconv>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <limits>
#include <unordered_map>

namespace {

void (*keyListener)(std::string_view key) = nullptr;

const Value kNone;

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
    static constexpr std::size_t kIndexFrom = 12;

    std::vector<Entry> entries;
    std::unordered_map<std::string_view, std::size_t> index;

    std::size_t position(std::string_view key) const {
        if (entries.size() < kIndexFrom) {
            for (std::size_t i = 0; i < entries.size(); ++i) {
                if (entries[i].first == key) return i;
            }
            return entries.size();
        }
        const auto found = index.find(key);
        return found == index.end() ? entries.size() : found->second;
    }

    // Keys are viewed where they stand, so the index is rebuilt whenever the entries may have moved.
    void reindex() {
        index.clear();
        if (entries.size() < kIndexFrom) return;
        index.reserve(entries.capacity());
        for (std::size_t i = 0; i < entries.size(); ++i) index.emplace(entries[i].first, i);
    }
};

Dictionary::Dictionary() : data_(std::make_shared<Data>()) {}

Dictionary::Dictionary(std::initializer_list<Entry> entries) : Dictionary() {
    for (const Entry& entry : entries) set(entry.first, entry.second);
}

void Dictionary::setKeyListener(void (*listener)(std::string_view key)) { keyListener = listener; }

const Value* Dictionary::find(std::string_view key) const {
    if (keyListener) keyListener(key);
    const std::size_t i = data_->position(key);
    return i < data_->entries.size() ? &data_->entries[i].second : nullptr;
}

const Value& Dictionary::operator[](std::string_view key) const {
    const Value* value = find(key);
    return value ? *value : kNone;
}

void Dictionary::set(std::string_view key, Value value) {
    const std::size_t i = data_->position(key);
    if (i < data_->entries.size()) {
        data_->entries[i].second = std::move(value);
        return;
    }
    const bool moves = data_->entries.size() == data_->entries.capacity();
    data_->entries.emplace_back(std::string(key), std::move(value));
    if (moves || data_->entries.size() == Data::kIndexFrom) {
        data_->reindex();
    } else if (data_->entries.size() > Data::kIndexFrom) {
        data_->index.emplace(data_->entries.back().first, data_->entries.size() - 1);
    }
}

void Dictionary::remove(std::string_view key) {
    const std::size_t i = data_->position(key);
    if (i >= data_->entries.size()) return;
    data_->entries.erase(data_->entries.begin() + static_cast<std::ptrdiff_t>(i));
    data_->reindex();
}

void Dictionary::clear() {
    data_->index.clear();
    data_->entries.clear();
}

std::size_t Dictionary::size() const { return data_->entries.size(); }
const Dictionary::Entry* Dictionary::begin() const { return data_->entries.data(); }
const Dictionary::Entry* Dictionary::end() const { return data_->entries.data() + data_->entries.size(); }

std::string Dictionary::text(std::string_view key, std::string_view fallback) const {
    return (*this)[key].text(fallback);
}
int Dictionary::integer(std::string_view key, int fallback) const { return (*this)[key].integer(fallback); }
std::int64_t Dictionary::integer64(std::string_view key, std::int64_t fallback) const {
    return (*this)[key].integer64(fallback);
}
double Dictionary::number(std::string_view key, double fallback) const { return (*this)[key].number(fallback); }
bool Dictionary::boolean(std::string_view key, bool fallback) const { return (*this)[key].boolean(fallback); }
Dictionary Dictionary::dictionary(std::string_view key) const { return (*this)[key].dictionary(); }
Array Dictionary::array(std::string_view key) const { return (*this)[key].array(); }

Dictionary Dictionary::copy() const {
    Dictionary result;
    for (const Entry& entry : *this) {
        if (entry.second.isDictionary()) {
            result.set(entry.first, entry.second.dictionary().copy());
        } else if (entry.second.isArray()) {
            Array list;
            for (const Value& value : entry.second.array()) {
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
const Value& Array::operator[](std::size_t index) const { return index < data_->size() ? (*data_)[index] : kNone; }
void Array::add(Value value) { data_->push_back(std::move(value)); }
void Array::set(std::size_t index, Value value) {
    if (index < data_->size()) (*data_)[index] = std::move(value);
}
void Array::clear() { data_->clear(); }
const Value* Array::begin() const { return data_->data(); }
const Value* Array::end() const { return data_->data() + data_->size(); }

std::string Value::text(std::string_view fallback) const {
    switch (kind()) {
        case Kind::Text: return std::get<std::string>(data_);
        case Kind::Integer: return std::to_string(std::get<std::int64_t>(data_));
        case Kind::Float: {
            // A float shows the digits that it was written with, not those of its nearest double.
            char buffer[32];
            std::snprintf(buffer, sizeof buffer, "%.7g", static_cast<double>(std::get<float>(data_)));
            return buffer;
        }
        case Kind::Double: return numberText(std::get<double>(data_));
        case Kind::Boolean: return std::get<bool>(data_) ? "true" : "false";
        default: return std::string(fallback);
    }
}

std::int64_t Value::integer64(std::int64_t fallback) const {
    if (kind() == Kind::Integer) return std::get<std::int64_t>(data_);
    if (kind() == Kind::Text) {
        const std::string& text = std::get<std::string>(data_);
        std::int64_t result = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), result);
        if (error == std::errc() && end == text.data() + text.size()) return result;
    }
    return whole(number(std::numeric_limits<double>::quiet_NaN()), fallback);
}

int Value::integer(int fallback) const {
    const std::int64_t wide = integer64(fallback);
    if (wide > std::numeric_limits<int>::max()) return std::numeric_limits<int>::max();
    if (wide < std::numeric_limits<int>::min()) return std::numeric_limits<int>::min();
    return static_cast<int>(wide);
}

double Value::number(double fallback) const {
    switch (kind()) {
        case Kind::Integer: return static_cast<double>(std::get<std::int64_t>(data_));
        case Kind::Float: return std::get<float>(data_);
        case Kind::Double: return std::get<double>(data_);
        case Kind::Boolean: return std::get<bool>(data_) ? 1 : 0;
        case Kind::Text: {
            double result = 0;
            return spellsNumber(std::get<std::string>(data_), result) ? result : fallback;
        }
        default: return fallback;
    }
}

bool Value::boolean(bool fallback) const {
    switch (kind()) {
        case Kind::Boolean: return std::get<bool>(data_);
        case Kind::Integer: return std::get<std::int64_t>(data_) != 0;
        case Kind::Float: return std::get<float>(data_) != 0;
        case Kind::Double: return std::get<double>(data_) != 0;
        case Kind::Text: return std::get<std::string>(data_) == "1" || std::get<std::string>(data_) == "true";
        default: return fallback;
    }
}

Dictionary Value::dictionary() const {
    const Dictionary* held = std::get_if<Dictionary>(&data_);
    return held ? *held : Dictionary();
}

Array Value::array() const {
    const Array* held = std::get_if<Array>(&data_);
    return held ? *held : Array();
}

std::shared_ptr<Object> Value::object() const {
    const auto* held = std::get_if<std::shared_ptr<Object>>(&data_);
    return held ? *held : nullptr;
}

Value Value::operator()(const Values& arguments) const {
    const auto* held = std::get_if<std::shared_ptr<Function>>(&data_);
    if (!held || !**held) return {};
    const std::shared_ptr<Function> kept = *held;
    return (*kept)(arguments);
}

bool Value::operator==(const Value& other) const {
    if (kind() != other.kind()) return false;
    if (const Dictionary* mine = std::get_if<Dictionary>(&data_)) {
        const Dictionary theirs = other.dictionary();
        if (mine->size() != theirs.size()) return false;
        for (const auto& [key, value] : *mine) {
            const Value* match = theirs.find(key);
            if (!match || !(*match == value)) return false;
        }
        return true;
    }
    if (const Array* mine = std::get_if<Array>(&data_)) {
        const Array theirs = other.array();
        if (mine->size() != theirs.size()) return false;
        for (std::size_t i = 0; i < mine->size(); ++i) {
            if (!((*mine)[i] == theirs[i])) return false;
        }
        return true;
    }
    switch (kind()) {
        case Kind::Text: return std::get<std::string>(data_) == std::get<std::string>(other.data_);
        case Kind::Integer: return std::get<std::int64_t>(data_) == std::get<std::int64_t>(other.data_);
        case Kind::Float: return std::get<float>(data_) == std::get<float>(other.data_);
        case Kind::Double: return std::get<double>(data_) == std::get<double>(other.data_);
        case Kind::Boolean: return std::get<bool>(data_) == std::get<bool>(other.data_);
        case Kind::Object: return object() == other.object();
        case Kind::Function:
            return std::get<std::shared_ptr<Function>>(data_) == std::get<std::shared_ptr<Function>>(other.data_);
        default: return true;
    }
}

std::string numberText(double number) {
    char buffer[32];
    std::snprintf(buffer, sizeof buffer, "%.14g", number);
    return std::string_view(buffer) == "-0" ? "0" : buffer;
}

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
    const bool hexadecimal = text.size() > 2 && text[0] == '0' && (text[1] == 'x' || text[1] == 'X');
    if (hexadecimal) text.remove_prefix(2);
    // Words such as "inf" and "nan" are no numbers of ours.
    const char lead = text.front();
    if (!hexadecimal && lead != '.' && (lead < '0' || lead > '9')) return false;

    double result = 0;
    const auto format = hexadecimal ? std::chars_format::hex : std::chars_format::general;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), result, format);
    if (error == std::errc::invalid_argument || end != text.data() + text.size()) return false;
    if (error == std::errc::result_out_of_range) {
        result = std::strtod(std::string(text).c_str(), nullptr);
        if (!std::isfinite(result)) return false;
    }
    number = negative ? -result : result;
    return true;
}
