#include "host/DayEnd.h"

#include <cmath>

#include "host/GameClock.h"

double GlobalData::endOfDay() {
    const double reset = tomorrowTime(), now = getTimeStamp();
    return now < reset ? reset : reset + (std::floor((now - reset) / SEC_OF_DAY) + 1) * SEC_OF_DAY;
}
