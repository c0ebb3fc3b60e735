// How long the lucky day of the advanced research lasts, for the screens on which it lowers prices.
#pragma once

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "game/controller/LuckyDays.h"
#include "host/CLuckdayController.h"

inline void showLuckyDay(Label& label) {
    label.setString(isInHighTechLuckyDay() ? getLang("9200126", format_time(CLuckdayController::getRemainTimes()))
                                           : "");
}
