// Measures that are told in points of each device's window.
#pragma once

#include "engine/LayoutSchema.h"
#include "host/CommonDevice.h"

/// In points of a page, which a tablet shows larger.
inline float sized(float phone, float tablet) {
    return CCCommonUtilsForLua::isIosAndroidPad() ? tablet / layout::kTabletScale : phone;
}
