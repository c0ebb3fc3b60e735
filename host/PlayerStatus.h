// What is in force for the player, by the numbers of his statuses.
#pragma once

#include <string>

#include "host/GlobalDataObject.h"

namespace GlobalData {

inline bool hasStatus(int status) { return object().get<Dictionary>("statusMap").has(std::to_string(status)); }

}  // namespace GlobalData
