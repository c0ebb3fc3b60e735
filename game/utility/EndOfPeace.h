// The question before a march that ends the player's peace.
#pragma once

#include <functional>

#include "host/ToolController.h"
#include "host/YesNoDialog.h"

/// Marches at once when there is nothing to end. The screen that asks may be gone at the "yes": tie nothing to it.
inline void afterWarning(const std::function<void()>& march) {
    const std::string warning = ToolController::getProtectWarning();
    if (warning.empty()) march();
    else YesNoDialog::show(warning, march);
}
