// Screens that nobody gets past: a lock, a consent that has to be given.
#pragma once

#include <functional>

#include "host/PopupBaseView.h"

/// However `screen` is closed or covered, `show` brings it up anew as long as it `isNeeded`. Say it before it is shown.
void comesBack(PopupBaseView& screen, std::function<bool()> isNeeded, std::function<void()> show);
