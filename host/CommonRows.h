// Configuration rows beyond a single field.
#pragma once

#include "host/HostObject.h"
#include "host/ItemId.h"

namespace CCCommonUtilsForLua {

/// The row is switched on for this player.
inline bool isPropOnById(const ItemId& rowId) {
    return HostRef::named("CCCommonUtilsForLua").call<bool>("isPropOnById", rowId);
}
}  // namespace CCCommonUtilsForLua
