// Downloaded art packs.
#pragma once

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
    /// The same for a dragon's pack.
    static void initDragonResource(std::string_view pack, std::string_view md5) {
        host().call("initDragonResource", pack, md5);
    }
    /// Moves a pack to the front of those that are being fetched.
    static void bringFront(std::string_view pack) { host().call("bringFront", pack); }

    // What the host says of its packages.
    /// An event's art is there and matches its digest.
    static bool checkValidActivity(std::string_view id, std::string_view md5) {
        return HostRef::named("LuaController").call<bool>("checkValidActivity", id, md5);
    }
    /// The packages that come with every client are complete.
    static bool isLuaFilesValid() { return HostRef::named("LuaController").call<bool>("isLuaFilesValid"); }
    /// Fetches a package.
    static void luaUpdateNewResource(std::string_view name, std::string_view md5, int kind) {
        HostRef::named("LuaController").call("luaUpdateNewResource", name, md5, kind);
    }

private:
    static HostRef host() { return HostRef::named("DynamicResourceController2"); }
};
