// Buffs that a whole server has for a time.
#pragma once

namespace TimeLimitBuffManager {

/// True while any of them works.
bool checkEnableState();

}  // namespace TimeLimitBuffManager
