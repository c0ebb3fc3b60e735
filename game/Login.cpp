/*
 * Keeps one table of functions indexed by login step: add() fills it, and run() calls those
 * between one moment and the next. Moments only bound a stretch and hold no function themselves. A
 * step has to be added before the run that should reach it.
 */
#include "game/Login.h"

#include <array>
#include <string>

#include "engine/Log.h"

namespace {

using Run = void (*)(const Dictionary&);

std::array<Run, static_cast<std::size_t>(LoginStep::End)>& steps() {
    // Built on first use, so rows added by static objects find it whatever the order of
    // initialisation.
    static std::array<Run, static_cast<std::size_t>(LoginStep::End)> steps{};
    return steps;
}

bool isMoment(std::size_t step) {
    switch (static_cast<LoginStep>(step)) {
        case LoginStep::BeforeGame:
        case LoginStep::LoginData:
        case LoginStep::ConfigData:
        case LoginStep::DataEnd: return true;
        default: return false;
    }
}

}  // namespace

void login::add(std::initializer_list<LoginRow> rows) {
    for (const LoginRow& row : rows) {
        const auto place = static_cast<std::size_t>(row.step);
        if (place >= steps().size() || isMoment(place) || steps()[place]) {
            logging::warn("the place " + std::to_string(place) + " of a login is not free for a step");
            continue;
        }
        steps()[place] = row.run;
    }
}

void login::run(LoginStep moment, const Dictionary& data) {
    for (std::size_t i = static_cast<std::size_t>(moment) + 1; i < steps().size() && !isMoment(i); ++i) {
        if (steps()[i]) steps()[i](data);
    }
}
