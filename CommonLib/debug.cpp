#include "CommonLib/debug.h"

#include <string>

#include "engine/Log.h"
#include "host/Json.h"
#include "host/Secrets.h"

int LUA_DEBUG = 0;

void debug::print(std::initializer_list<Value> values) {
    std::string line;
    for (const Value& value : values) {
        if (!line.empty()) line += '\t';
        line += value.isDictionary() || value.isArray() ? json::write(secrets::hidden(value)) : value.text("nil");
    }
    logging::line(line);
}

void debug::dump(const Value& value, std::string_view title) {
    logging::line(std::string(title) + (title.empty() ? "" : " ") + json::write(secrets::hidden(value)));
}
