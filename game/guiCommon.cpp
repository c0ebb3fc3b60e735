/*
 * Starts the feature layer and passes the host's events on. Each event is looked up by its id in
 * the event table, and one without a handler is dropped silently. The hook, if there is one, is
 * called afterwards with the same data, so it sees what the handler wrote.
 */
#include "game/guiCommon.h"

#include <ctime>
#include <string>

#include "CommonLib/ContentPackage.h"
#include "CommonLib/Events.h"
#include "CommonLib/Random.h"
#include "CommonLib/debug.h"
#include "engine/Log.h"
#include "game/debugSign.h"
#include "game/initLib.h"

namespace {
// Null means no hook. Each call of `takeDynamicEventHook` replaces it, also with null.
DynamicEventHook* dynamicEventHook = nullptr;
}

void startFeatureLayer() {
    logging::line("LUA_DEBUG = ? " + std::to_string(LUA_DEBUG));
    readDebugSign();
    initLib();
    MyPrint("requireing");
    randomness::seed(randomness::seedFromTime(std::time(nullptr)));
}

void onFireEvent2(std::string_view eventID, const Value& data, std::string_view newKey) {
    if (const EventHandler handle = EventTable::events().find(eventID)) handle(data, newKey);
}

void onFireEvent(std::string_view eventID, const Value& data, std::string_view newKey) {
    onFireEvent2(eventID, data, newKey);
    if (dynamicEventHook) dynamicEventHook(eventID, data);
}

bool takeDynamicEventHook(std::string_view package) {
    dynamicEventHook = contentPackage::function<DynamicEventHook>(package, "dynamicEvent", "onFireDynamicEvent");
    return dynamicEventHook != nullptr;
}
