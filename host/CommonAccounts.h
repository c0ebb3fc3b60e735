// The player's accounts as the host knows them: those of the game on this device, and the outside ones that he signs in
// with.
#pragma once

#include <string_view>

#include "host/HostObject.h"
#include "host/Notification.h"

/// The account service hears by it which game account the player has chosen: its id.
constexpr Notification MSG_SELECT_VANTOR_ACCOUNT{"msg_select_vantor_account"};
/// The game accounts of this device have arrived, as a list of records.
constexpr Notification MSG_DEVICE_USERLIST{"device_userlist"};

namespace CCCommonUtilsForLua {

/// Asks for the game accounts of this device.
inline void requestDeviceAccount() { HostRef::named("CCCommonUtilsForLua").call("requestDeviceAccount"); }
/// Logs in with one of them, given as its whole record.
inline void changeDeviceUser(const Dictionary& account) {
    HostRef::named("CCCommonUtilsForLua").call("changeDeviceUser", account);
}
/// The place of a platform in the player's table of bindings, by the platform's code.
inline int getBindType(std::string_view platform) {
    return HostRef::named("CCCommonUtilsForLua").call("getBindType", platform).integer(-1);
}

}  // namespace CCCommonUtilsForLua
