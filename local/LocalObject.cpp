#include "local/LocalObject.h"

#include <array>

#include "local/Journal.h"
#include "local/LocalHost.h"

namespace {

/// How features reach an object that there is one of.
bool asksForItself(std::string_view operation) {
    constexpr std::array names = {"getInstance", "shared", "instance"};
    return std::find(names.begin(), names.end(), operation) != names.end();
}

}  // namespace

void merge(Dictionary into, const Dictionary& from) {
    for (const auto& [key, value] : from) {
        const Value known = into[key];
        if (known.isDictionary() && value.isDictionary()) {
            merge(known.dictionary(), value.dictionary());
        } else if (known.isArray() && value.isArray()) {
            Array list = known.array();
            for (const Value& entry : value.array()) list.add(entry);
        } else {
            into.set(key, value);
        }
    }
}

void change(Dictionary data, const Dictionary& changes) {
    for (const auto& [name, value] : changes) {
        // With "*" the loop runs over a copy, because the body removes and sets entries of data
        // itself. {"*": null} thus empties the dictionary.
        for (const auto& [key, held] : name == "*" ? data.copy() : Dictionary{{name, data[name]}}) {
            if (!value) {
                data.remove(key);
            } else if (held.isDictionary() && value.isDictionary()) {
                change(data.dictionary(key), value.dictionary());
            } else if (held.isArray() && value.isDictionary()) {
                // Rows are changed in place, and an id that no row has changes nothing, so rows
                // are not added this way.
                for (const Dictionary& row : held.array().records())
                    change(row, value.dictionary().dictionary(row.text("id")));
            } else {
                data.set(key, value);
            }
        }
    }
}

Value LocalObject::call(std::string_view operation, std::span<const Value> arguments) {
    // The operation may end the host, and this object with it.
    const auto alive = ref(this);
    const auto* found = findIn(operations_, operation);
    // The kind given with the code decides before the list of orders does.
    const bool isOrder = found ? found->kind == Kind::Order : orders_.contains(operation);
    if (isOrder || Journal::getInstance().isTracing()) Journal::getInstance().call(name_, operation, arguments);
    // A refusal is used up by the call that meets it: the journal has the order already, but its
    // code is skipped this once.
    if (isOrder && LocalHost::getInstance().manner.refused.erase(name_ + "." + std::string(operation))) return {};

    if (found && !told_.contains(operation)) {
        // A copy, since the operation may replace or drop its own entry while it runs.
        const Operation code = found->code;
        return code(arguments);
    }
    if (data.has(operation)) return answer(operation, arguments);
    if (isOrder) return {};
    if (asksForItself(operation)) return alive;
    if (operation == "toTable" && !arguments.empty())
        return Dictionary{{arguments[0].text(), data[arguments[0].text()]}};
    LocalHost::getInstance().reportUnknown(name_, operation);
    return {};
}

Value LocalObject::answer(std::string_view operation, std::span<const Value> arguments) const {
    Value found = data[operation];
    for (const Value& argument : arguments) {
        if (!found.isDictionary()) break;
        const Dictionary entries = found.dictionary();
        const std::string key = argument.text();
        // With {"7": {"*": 5}} the arguments 7 and 3 lead to 5. Arguments left over once a plain
        // value is reached are ignored.
        found = entries.has(key) ? Value(entries[key]) : Value(entries["*"]);
    }
    return found.kind() == Value::Kind::Function ? found(Values(arguments.begin(), arguments.end())) : found;
}

Value LocalObject::getProperty(std::string_view name) {
    if (const Value* value = data.find(name)) return *value;
    if (!told_.contains(name)) LocalHost::getInstance().reportUnknown(name_, name);
    return {};
}

void LocalObject::setProperty(std::string_view name, Value value) { data.set(name, std::move(value)); }

void LocalObject::load(const Dictionary& file, bool withValues) {
    for (const Value& name : file.array("orders")) orders_.insert(name.text());
    if (!withValues) return;
    merge(data, file);
    data.remove("orders");
}

void LocalObject::takeOver(std::shared_ptr<LocalObject> standIn) {
    merge(data, standIn->data);
    standIn->data = data;
    for (const auto& [name, entry] : standIn->operations_) operations_[name] = entry;
    orders_.insert(standIn->orders_.begin(), standIn->orders_.end());
    told_.insert(standIn->told_.begin(), standIn->told_.end());
    // Kept alive because members that it offered hold a bare pointer to it.
    standIn_ = std::move(standIn);
}

void LocalObject::tell(std::string_view path, const Value& value) {
    told_.emplace(path.substr(0, path.find('.')));
    Dictionary record = data;
    for (std::size_t dot = path.find('.'); dot != std::string_view::npos; dot = path.find('.')) {
        const std::string_view key = path.substr(0, dot);
        // A plain value in the way gives place to a record: telling "a.b" 1 where a was 5 leaves a
        // as {"b": 1}.
        if (!record[key].isDictionary()) record.set(key, Dictionary());
        record = record[key].dictionary();
        path.remove_prefix(dot + 1);
    }
    record.set(path, value);
}
