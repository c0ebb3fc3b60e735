// Texts taken apart by their letters, whatever script they are in.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"

namespace CCCommonUtilsForLua {

/// So many letters from one on, counted from 0.
inline std::string subStrByUtf8(std::string_view text, int from, int count) {
    return HostRef::named("CCCommonUtilsForLua").call<std::string>("subStrByUtf8", text, from, count);
}

}  // namespace CCCommonUtilsForLua
