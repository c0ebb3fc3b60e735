/*
 * Reads the sample data for events once, hands it out by name and fires events with it. samples()
 * merges the files of one folder through readTogether(); sampleOf() and sampleNames() draw on
 * that, and fireWithSample() adds the host objects before it fires. The names of events that open
 * a screen come from the handler table instead.
 */
#include "client/SampleEvents.h"

#include <set>

#include "CommonLib/Events.h"
#include "client/EventObjects.h"
#include "engine/Files.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Tables.h"

namespace {

// Read at the first call and then kept, so times count from the world clock of that moment.
const Dictionary& samples() {
    static const Dictionary samples = readTogether("events");
    return samples;
}

bool namesAScreen(std::string_view event) {
    return event.find("open") != std::string_view::npos || event.find("Open") != std::string_view::npos ||
           event.ends_with("View") || event.ends_with("View_New");
}

}  // namespace

Dictionary readTogether(const std::string& folder) {
    Dictionary all;
    const Dictionary files = readFolder(files::dataPath() + "/" + folder, LocalHost::getInstance().worldTime());
    for (const auto& [name, content] : files.records()) merge(all, content);
    return all;
}

Value sampleOf(std::string_view event) {
    const Value& sample = samples()[event];
    // A copy, so that a handler writing into it leaves the kept sample as it was.
    return sample.isDictionary() ? Value(sample.dictionary().copy()) : sample;
}

std::vector<std::string> sampleNames() {
    std::vector<std::string> names;
    for (const auto& [name, data] : samples()) names.push_back(name);
    return names;
}

std::vector<std::string> eventsThatOpen() {
    std::set<std::string> events;
    for (const auto& [event, handler] : EventTable::events().rows()) {
        if (namesAScreen(event)) events.emplace(event);
    }
    return {events.begin(), events.end()};
}

void fireWithSample(const std::string& event) {
    LocalHost::getInstance().fireEvent(event, withHostObjects(event, sampleOf(event)));
}
