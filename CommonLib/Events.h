// The tables of host events and server pushes, composed from rows that stand beside the features they serve.
#pragma once

#include <initializer_list>
#include <string_view>
#include <unordered_map>

#include "host/Value.h"

/// `data` is what the host passed, of any kind; an answer goes into it. `key` selects a sub-event, or is empty.
using EventHandler = void (*)(const Value& data, std::string_view key);

struct EventRow {
    std::string_view event;
    EventHandler handle;
};

class EventTable {
public:
    static EventTable& events();
    static EventTable& pushes();

    void add(std::initializer_list<EventRow> rows);
    EventHandler find(std::string_view event) const { return valueIn(rows_, event); }
    const std::unordered_map<std::string_view, EventHandler>& rows() const { return rows_; }

private:
    std::unordered_map<std::string_view, EventHandler> rows_;
};

/// Register a feature's rows: `const EventRows events{{"open_BlogView", opensFull<"BlogView">}};`
template <EventTable& (*table)()>
struct RowsOf {
    RowsOf(std::initializer_list<EventRow> rows) { table().add(rows); }
};
using EventRows = RowsOf<&EventTable::events>;
using PushRows = RowsOf<&EventTable::pushes>;

/// For rows that read the event's data: does nothing when the event carries no dictionary.
/// `{"open_UseResToolView", withData<[](const Dictionary& data) { ... }>}`
template <auto handle>
void withData(const Value& data, std::string_view) {
    if (data.isDictionary()) handle(data.dictionary());
}

/// For rows that need neither data nor key.
template <auto handle>
void ignoringData(const Value&, std::string_view) {
    handle();
}
