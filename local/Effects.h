// What strengthens the player. Every source, such as a title or worn equipment, says what it gives now, and the city, the
// marches and the works read the sum with `getEffectValueByNum`.
#pragma once

#include <map>
#include <string>
#include <utility>

#include "host/Value.h"

class Effects {
public:
    /// By the number of the effect.
    using Values = std::map<int, double>;

    /// In place of what the source gave before.
    void give(const std::string& source, Values values) { given_[source] = std::move(values); }
    double of(int effect) const {
        double sum = 0;
        for (const auto& [source, values] : given_) sum += valueIn(values, effect);
        return sum;
    }

private:
    std::map<std::string, Values> given_;
};

/// "effect;value|effect;value", as configuration lists them.
Effects::Values effectsIn(const std::string& list);
