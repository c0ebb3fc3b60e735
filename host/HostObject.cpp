/*
 * Resolves names to host objects and carries calls to them. HostRef::named asks the one Host,
 * whose `find` logs a miss, and wraps the answer, so an unknown name yields an empty handle. Plain
 * dictionaries become RecordObjects, which answer a call by look-ups in their own entries.
 */
#include "host/HostObject.h"

#include "engine/Log.h"

Value HostObject::comFunc(std::string_view operation, const Dictionary& arguments) {
    Values values;
    for (const auto& [key, value] : arguments) {
        double position = 0;
        // The limit of 64 keeps a stray key from growing the list. Keys "1" and "3" give three
        // values, the second of no kind.
        if (!spellsNumber(key, position) || position < 1 || position > 64) continue;
        const auto index = static_cast<std::size_t>(position);
        if (values.size() < index) values.resize(index);
        values[index - 1] = value;
    }
    return call(operation, values);
}

HostRef::HostRef(const Value& value) {
    if (value.isDictionary()) {
        object_ = std::make_shared<RecordObject>(value.dictionary());
    } else {
        object_ = value.as<HostObject>();
    }
}

HostRef HostRef::named(std::string_view name) { return HostRef(Host::getInstance().find(name)); }

Value RecordObject::call(std::string_view operation, std::span<const Value> arguments) {
    Value found = data[operation];
    // Each argument leads one dictionary deeper. A function found on the way ends the descent and
    // gets all the arguments, those already used as keys included.
    for (const Value& argument : arguments) {
        if (!found.isDictionary()) break;
        found = Value(found.dictionary()[argument.text()]);
    }
    return found.kind() == Value::Kind::Function ? found(Values(arguments.begin(), arguments.end())) : found;
}

Value RecordObject::getProperty(std::string_view name) { return data[name]; }
void RecordObject::setProperty(std::string_view name, Value value) { data.set(name, std::move(value)); }

Host& Host::getInstance() {
    static Host host;
    return host;
}

void Host::add(std::string name, std::shared_ptr<HostObject> object) {
    objects_.insert_or_assign(std::move(name), std::move(object));
}

std::shared_ptr<HostObject> Host::get(std::string_view name) const { return valueIn(objects_, name); }

std::shared_ptr<HostObject> Host::find(std::string_view name) const {
    auto object = get(name);
    if (!object) logging::warn("the host offers no object " + std::string(name));
    return object;
}

void Host::clear() { objects_.clear(); }
