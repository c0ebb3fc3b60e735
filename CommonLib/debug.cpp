/*
 * Writes values to the log for C++ callers and, through a table of named functions, for the host.
 * The host's log calls check the LUA_DEBUG switch first, while debug::print and debug::dump write
 * without asking, so that their callers decide. Dictionaries and arrays go through secrets::hidden
 * before they become JSON.
 */
#include "CommonLib/debug.h"

#include <string>

#include "CommonLib/HostFunctions.h"
#include "engine/Log.h"
#include "host/Json.h"
#include "host/Secrets.h"

int LUA_DEBUG = 0;

namespace {

Value write(const Args& args) {
    Values values;
    for (std::size_t i = 0; i < args.size(); ++i) values.push_back(args.value(i));
    if (debug::isOn()) debug::print(values);
    return {};
}

/// For the host and for downloaded content.
const HostFunctionRows functions{
    {"MyPrint", write},
    {"Dprint", write},
    {"MyDump", [](const Args& args) { return MyDump(args.value(0), args.text(1)), Value(); }},
    {"MyDumpDictionary", [](const Args& args) { return MyDump(args.value(0), "dumpDictionary"), Value(); }},
    {"MyDumpArray", [](const Args& args) { return MyDump(args.value(0), "dumpArray"), Value(); }},
    {"startdebug", [](const Args&) { return LUA_DEBUG = 1, Value(); }},
    {"Nothing", [](const Args&) { return Value(); }},
};

}  // namespace

void debug::print(const Values& values) {
    std::string line;
    for (const Value& value : values) {
        // The tab goes between values, not after the last one: "a" and "b" make one line with a
        // single tab.
        if (!line.empty()) line += '\t';
        line += value.isDictionary() || value.isArray() ? json::write(secrets::hidden(value)) : value.text("nil");
    }
    logging::line(line);
}

void debug::dump(const Value& value, std::string_view title) {
    logging::line(std::string(title) + (title.empty() ? "" : " ") + json::write(secrets::hidden(value)));
}
