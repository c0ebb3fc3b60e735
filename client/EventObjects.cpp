/*
 * Puts live host objects into event data that was written as plain values. withHostObjects() first
 * deals with events whose data as a whole stands for an object, then goes through the keys of a
 * dictionary and replaces plain ids by the records they name. The two tables say which events and
 * keys are concerned; data that fits none of the cases passes through as it came.
 */
#include "client/EventObjects.h"

#include <array>

#include "CommonLib/Events.h"
#include "client/MainScreen.h"
#include "host/HostObject.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"

namespace {

Value objectNamed(std::string_view name) { return LocalHost::getInstance().object(name); }

// Only a text or a number is taken for an id; anything else under a record's key is left as it is.
bool isPlain(const Value& value) { return value.isText() || value.isNumber(); }

Value activity(const Value& id) { return HostRef(objectNamed("ActivityController")).call("getActObj", id.text()); }

/// The entry of a table of `GlobalData`, as the object that the host would hand over.
Value recordOf(std::initializer_list<std::string_view> tables, const Value& id) {
    const HostRef global(objectNamed("GlobalData"));
    // The order of the tables decides: with "armyList" before "fortList", an id that is in both
    // gives the army. An id in none gives an empty value.
    for (const std::string_view table : tables) {
        const HostRef record(global.get<Dictionary>(table)[id.text()]);
        if (record) return record;
    }
    return {};
}

/// Events whose data is one of the host's objects itself.
struct WholeObject {
    std::string_view event;
    std::string_view object;
};
constexpr std::array kWholeObjects{
    WholeObject{"imperialScene_init", "ImperialScene"},
    WholeObject{"int_UIComponent_in_lua", "UIComponent"},
};

/// Keys under which an event carries a record.
struct RecordKey {
    std::string_view key;
    // A plain function pointer, so the lambdas in the table below can't capture anything.
    Value (*find)(const Value& id);
};
const std::array kRecordKeys{
    RecordKey{"obj", activity},
    RecordKey{"m_info",
              [](const Value& id) {
                  return recordOf({"armyList", "fortList"}, id);
              }},
    RecordKey{"info", [](const Value& id) { return recordOf({"generals"}, id); }},
};

}  // namespace

Value withHostObjects(std::string_view event, const Value& data) {
    for (const WholeObject& whole : kWholeObjects) {
        // Data that the caller did supply wins over the host's object.
        if (whole.event == event && !data) return objectNamed(whole.object);
    }
    if (event == "objForLua_requestActivityDetail" && isPlain(data)) return activity(data);
    if (event == "uI_monster_pro_touched" && !data) return HostRef(objectNamed("UIComponent")).get("m_monsterProNode");
    if (!data.isDictionary()) return data;

    Dictionary filled = data.dictionary();
    // Type 1 is the event that hands over the main screen's nodes; other types go on without them.
    // A key that is already set keeps its value.
    if (event == "push_ComponentEvent" && filled.integer("type") == 1) {
        for (const auto& [key, node] : MainScreen::getInstance().hostNodes()) {
            if (!filled.has(key)) filled.set(key, node);
        }
    }
    for (const RecordKey& record : kRecordKeys) {
        if (!isPlain(filled[record.key])) continue;
        // An id without a record stays in the data as the plain id.
        if (const Value found = record.find(filled[record.key])) filled.set(record.key, found);
    }
    return filled;
}

bool isHandled(std::string_view event) { return EventTable::events().find(event); }
