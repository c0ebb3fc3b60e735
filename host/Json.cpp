/*
 * Turns JSON text into Values and back, and names the class of an object. For reading, `parse`
 * lets the library's reader send its events to a Builder, which keeps a stack of the containers
 * still open. For writing, `write` walks the value recursively and hands each part to the
 * library's writer. Both directions bound the nesting: reading fails beyond 200 open containers,
 * while writing puts null below depth 64.
 */
#include "host/Json.h"

#include <cxxabi.h>
#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <cmath>
#include <cstdlib>
#include <typeinfo>
#include <variant>

namespace {

/// Builds the values while the text is read, without a tree of the library's own between.
class Builder : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Builder> {
public:
    bool Null() { return put({}); }
    bool Bool(bool flag) { return put(flag); }
    bool Int(int number) { return put(number); }
    bool Uint(unsigned number) { return put(number); }
    bool Int64(std::int64_t number) { return put(number); }
    // The reader sends non-negative integers that need more than 32 bits here, so 5000000000
    // becomes a double; whole numbers stay exact up to 2^53.
    bool Uint64(std::uint64_t number) { return put(static_cast<double>(number)); }
    bool Double(double number) { return put(number); }
    // The length counts, not a terminator: an escaped zero character leaves a zero byte inside the
    // text.
    bool String(const char* text, rapidjson::SizeType length, bool) { return put(std::string(text, length)); }
    bool Key(const char* text, rapidjson::SizeType length, bool) {
        open_.back().key.assign(text, length);
        return true;
    }
    bool StartObject() { return start(Dictionary()); }
    bool EndObject(rapidjson::SizeType) { return finish(); }
    bool StartArray() { return start(Array()); }
    bool EndArray(rapidjson::SizeType) { return finish(); }

    Value result;

private:
    // A container whose end has not been read yet. `key` is the last one read in it and waits
    // there for its value, even while a nested container is being filled.
    struct Open {
        std::variant<Dictionary, Array> container;
        std::string key = {};
    };

    // Gives a finished value its place: the result when nothing is open, else the innermost
    // container. Returning true tells the reader to go on.
    bool put(Value value) {
        if (open_.empty()) {
            result = std::move(value);
        } else if (Array* const array = std::get_if<Array>(&open_.back().container)) {
            array->add(std::move(value));
        } else {
            std::get<Dictionary>(open_.back().container).set(open_.back().key, std::move(value));
        }
        return true;
    }

    template <class Container>
    bool start(Container container) {
        // What is nested deeper could not be written, compared or dropped without using up the stack.
        constexpr std::size_t kDeepest = 200;
        // Returning false stops the reader, so the 201st nested container makes the whole `parse`
        // fail.
        if (open_.size() == kDeepest) return false;
        // The parent gets its copy while the container is still empty, so this relies on copies of
        // Dictionary and Array sharing their entries. It must come before the push, or the
        // container would be put into itself.
        put(container);
        open_.push_back({std::move(container)});
        return true;
    }

    bool finish() {
        open_.pop_back();
        return true;
    }

    std::vector<Open> open_;
};

using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

void writeText(Writer& writer, const std::string& text) {
    writer.String(text.data(), static_cast<rapidjson::SizeType>(text.size()));
}

void writeValue(Writer& writer, const Value& value, int depth) {
    constexpr int kDeepest = 64;
    // The outermost value has depth 0, so depth 64 is still written and what lies below becomes
    // null. This also ends the walk through a container that holds itself.
    if (depth > kDeepest) {
        writer.Null();
        return;
    }
    switch (value.kind()) {
        case Value::Kind::Text: writeText(writer, value.text()); break;
        case Value::Kind::Integer: writer.Int64(value.integer64()); break;
        case Value::Kind::Float:
        case Value::Kind::Double: {
            const double number = value.number();
            // JSON has no spelling for infinity or NaN.
            if (!std::isfinite(number)) {
                writer.Null();
            } else if (number == std::floor(number) && std::fabs(number) < 1e15) {
                writer.Int64(static_cast<std::int64_t>(number));
            } else {
                const std::string text = value.text();
                // The writer takes raw text unchecked, so what `text` gives for a number has to be
                // valid JSON.
                writer.RawValue(text.data(), text.size(), rapidjson::kNumberType);
            }
            break;
        }
        case Value::Kind::Boolean: writer.Bool(value.boolean()); break;
        case Value::Kind::Dictionary: {
            writer.StartObject();
            for (const auto& [key, entry] : value.dictionary()) {
                writer.Key(key.data(), static_cast<rapidjson::SizeType>(key.size()));
                writeValue(writer, entry, depth + 1);
            }
            writer.EndObject();
            break;
        }
        case Value::Kind::Array: {
            writer.StartArray();
            for (const Value& entry : value.array()) writeValue(writer, entry, depth + 1);
            writer.EndArray();
            break;
        }
        // Objects and functions leave only a label, which reads back as plain text.
        case Value::Kind::Object: writeText(writer, "<" + className(*value.object()) + ">"); break;
        case Value::Kind::Function: writeText(writer, "<function>"); break;
        case Value::Kind::None: writer.Null(); break;
    }
}

}  // namespace

// The class name without its namespaces: `a::B` gives `B`. When demangling fails, the raw type
// name is used instead.
std::string className(const Object& object) {
    int status = 0;
    char* demangled = abi::__cxa_demangle(typeid(object).name(), nullptr, nullptr, &status);
    const std::string full = demangled ? demangled : typeid(object).name();
    // The demangled name was allocated with malloc and belongs to the caller; `full` already holds
    // a copy. Freeing null does nothing.
    std::free(demangled);
    const std::size_t colon = full.rfind(':');
    return colon == std::string::npos ? full : full.substr(colon + 1);
}

namespace json {

// Nothing means that the text was no valid JSON, empty text included; the text `null` succeeds
// with a value of no kind. `error` is written only on failure.
std::optional<Value> parse(std::string_view text, std::string* error) {
    Builder builder;
    rapidjson::Reader reader;
    rapidjson::MemoryStream stream(text.data(), text.size());
    // Iterative, so that deep nesting from outside can't use up the stack.
    const auto parsed =
        reader.Parse<rapidjson::kParseIterativeFlag | rapidjson::kParseFullPrecisionFlag>(stream, builder);
    if (!parsed.IsError()) return std::move(builder.result);
    if (error) {
        *error = std::string(rapidjson::GetParseError_En(parsed.Code())) + " at " + std::to_string(parsed.Offset());
    }
    return std::nullopt;
}

std::string write(const Value& value) {
    rapidjson::StringBuffer buffer;
    Writer writer(buffer);
    writeValue(writer, value, 0);
    return {buffer.GetString(), buffer.GetSize()};
}

}  // namespace json
