#include "host/DayEnd.h"

#include <cmath>

#include "host/GameClock.h"

double GlobalData::endOfDay() {
    constexpr double kDay = 24 * 60 * 60;
    const double reset = tomorrowTime(), now = getTimeStamp();
    return now < reset ? reset : reset + (std::floor((now - reset) / kDay) + 1) * kDay;
}
