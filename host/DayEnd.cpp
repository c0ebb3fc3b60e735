/*
 * Carries the host's daily reset forward by whole days and tells pages when it moves.
 */
#include "host/DayEnd.h"

#include <cmath>
#include <utility>

#include "engine/Node.h"
#include "host/GameClock.h"

double GlobalData::endOfDay() {
    const double reset = tomorrowTime(), now = getTimeStamp();
    // At 1.5 days past the reset, floor gives 1, so the result is reset + 2 days.
    return now < reset ? reset : reset + (std::floor((now - reset) / SEC_OF_DAY) + 1) * SEC_OF_DAY;
}

void GlobalData::moveResetOn() {
    if (tomorrowTime() <= getTimeStamp()) object().set("tomorrow_time", endOfDay());
}

void followDay(Node* page, std::function<void()> renew) {
    page->scheduleInScene(
        [day = GlobalData::endOfDay(), renew = std::move(renew)](float) mutable {
            const double next = GlobalData::endOfDay();
            // The new reset is stored before the call, so renew runs once per change.
            if (std::exchange(day, next) != next) renew();
        },
        1);
}
