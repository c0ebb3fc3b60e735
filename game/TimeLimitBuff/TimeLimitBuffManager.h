// Buffs that a whole server has for a time.
#pragma once

#include <vector>

#include "host/Value.h"

namespace TimeLimitBuffManager {

/// True while any of them works.
bool checkEnableState();
/// The rows of those that work now, by their ids.
std::vector<Dictionary> getBuffData();

}  // namespace TimeLimitBuffManager

namespace TimeLimitBuffController {
using TimeLimitBuffManager::checkEnableState;
}
