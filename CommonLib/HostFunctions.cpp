/*
 * Answers calls that the host makes by name. Rows that features register are gathered in one table
 * of functions, which is asked first; a name that isn't there is taken for an event handler and
 * looked up among the event rows. A function gets all arguments, a handler only the first as its
 * data and the second as text.
 */
#include "CommonLib/HostFunctions.h"

#include <cctype>
#include <string>
#include <unordered_map>

#include "CommonLib/Events.h"
#include "engine/Log.h"

namespace {

using Table = std::unordered_map<std::string_view, Value (*)(const Args&)>;

// Built at the first call, because rows register from global objects, whose order of construction
// across source files isn't fixed. Keys are views, so a row's name must outlive the table, as a
// literal does.
Table& table() {
    static Table functions;
    return functions;
}

/// Handlers whose own names aren't made from their events'.
constexpr std::pair<std::string_view, std::string_view> kOwnNames[] = {
    {"openChapterAni", "open_LuaChapterAni"},
    {"onOpenReportNickName", "open_Report_NickName"},
    {"showEnterView", "newActivityShowEnterView"},
    {"openAllStoreView", "open_AllStoreView"},
};

/// Handlers of events can be called too, by the event's name or by their own: `onOpen_HeroSkillView`.
EventHandler handlerNamed(std::string_view name) {
    const EventTable& events = EventTable::events();
    for (const auto& [own, event] : kOwnNames) {
        // A name from the list is decided here: if its event has no row, the search ends with
        // nothing.
        if (own == name) return events.find(event);
    }
    const EventHandler handle = events.find(name);
    if (handle || !name.starts_with("on")) return handle;
    // "onOpen_HeroSkillView" loses two characters and its capital and becomes
    // "open_HeroSkillView"; "on_" loses three.
    std::string event(name.substr(name.starts_with("on_") ? 3 : 2));
    if (!event.empty()) event[0] = static_cast<char>(std::tolower(static_cast<unsigned char>(event[0])));
    return events.find(event);
}

}  // namespace

HostFunctionRows::HostFunctionRows(std::initializer_list<HostFunctionRow> rows) {
    for (const HostFunctionRow& row : rows) {
        // On a repeated name the first row stays and the later one is dropped.
        if (!table().emplace(row.name, row.call).second) logging::warn("two functions named " + std::string(row.name));
    }
}

Value callHostFunction(std::string_view name, const Values& arguments) {
    if (const auto* found = findIn(table(), name)) return (*found)(Args(arguments));
    const EventHandler handle = handlerNamed(name);
    if (!handle) {
        logging::warn("the host asks for " + std::string(name) + ", which nobody answers");
        return {};
    }
    const Value data = arguments.empty() ? Value() : arguments.front();
    handle(data, arguments.size() > 1 ? arguments[1].text() : std::string());
    return data;
}

bool isHostFunction(std::string_view name) { return table().contains(name) || handlerNamed(name); }
