// Messages to the chats of the kingdom and of the alliance. `arguments` come back when somebody taps the message.
#pragma once

#include <string_view>

#include "host/HostObject.h"

namespace CCCommonUtilsForLua {

inline void shareInKindom(std::string_view text, const Array& arguments) {
    HostRef::named("CCCommonUtilsForLua").call("shareInKindom", text, arguments);
}
inline void shareInAlliance(std::string_view text, const Array& arguments) {
    HostRef::named("CCCommonUtilsForLua").call("shareInAlliance", text, arguments);
}

}  // namespace CCCommonUtilsForLua
