// The player's skins.
#pragma once

#include "host/HostObject.h"

class AvatarController {
public:
    /// A skin has been activated.
    static void handleActiveAvatar(const Dictionary& avatar) {
        HostRef::named("AvatarController").call("handleActiveAvatar", avatar);
    }
};
