// The host's numerals for the levels of soldiers.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"

namespace CCCommonUtilsForLua {

inline NodePtr getRomanSprite(int number) {
    return HostRef::named("CCCommonUtilsForLua").call<NodePtr>("getRomanSprite", number);
}

}  // namespace CCCommonUtilsForLua
