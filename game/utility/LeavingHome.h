// The question before the player leaves for another land: his marches come home first.
#pragma once

#include <functional>

#include "CommonLib/Lang.h"
#include "host/WorldController.h"
#include "host/YesNoDialog.h"

/// Goes at once when no march is out. The screen that asks may be gone at the "yes": tie nothing to it.
inline void afterRecall(const std::function<void()>& go) {
    if (WorldController::getCurrentMarchCount() == 0) go();
    else YesNoDialog::show(getLang("marches_come_home"), go);
}
