/*
 * Adds up a configured list by effect number, so an effect listed twice counts in full.
 */
#include "local/Effects.h"

#include "host/Value.h"
#include "local/Tables.h"

Effects::Values effectsIn(const std::string& list) {
    Effects::Values values;
    for (const auto& [effect, value] : pairsIn(list)) values[Value(effect).integer()] += value;
    return values;
}
