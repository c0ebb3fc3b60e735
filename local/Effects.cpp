#include "local/Effects.h"

#include "host/Value.h"
#include "local/Tables.h"

Effects::Values effectsIn(const std::string& list) {
    Effects::Values values;
    for (const std::string& entry : split(list, '|')) {
        const auto parts = split(entry, ';');
        if (parts.size() == 2) values[Value(parts[0]).integer()] += Value(parts[1]).number();
    }
    return values;
}
