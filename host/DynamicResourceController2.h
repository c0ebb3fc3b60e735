// Downloaded art packs.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"

class DynamicResourceController2 {
public:
    /// True when the pack is present.
    static bool checkDynamicResource(std::string_view pack) { return host().call<bool>("checkDynamicResource", pack); }
    /// Has a pack prepared whose content must match the digest.
    static void initAvatarResource(std::string_view pack, std::string_view md5) {
        host().call("initAvatarResource", pack, md5);
    }

    /// The very bytes of a pack's file that the check has read, or nothing when the pack is not what was announced.
    static std::string checkedFile(std::string_view pack, std::string_view file) {
        return host().call<std::string>("checkedFile", pack, file);
    }

private:
    static HostRef host() { return HostRef::named("DynamicResourceController2"); }
};
