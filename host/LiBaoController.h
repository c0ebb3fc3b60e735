// Gift packs as the host fetches them.
#pragma once

#include "host/HostObject.h"

namespace host {

/// Features use the class of this name in game/controller, which keeps the packs.
class LiBaoController {
public:
    /// Fetches the packs of one place, or all of them; they arrive as host events.
    static void getGroupExchangeData(int showType) { object().call("getGroupExchangeData", showType); }
    static void getExchangeData() { object().call("getExchangeData"); }
    static bool hasItemByShowType(std::string_view showType) {
        return object().call<bool>("hasItemByShowType", showType);
    }
    /// What the store asks for a product, in the player's currency.
    static std::string getDollarString(std::string_view dollars, std::string_view productId) {
        return HostRef::named("LuaController").call<std::string>("getDollarString", dollars, productId);
    }
    /// The downloaded art of a pack or an advert is there, and is what the digest says.
    static bool checkGiftFilesOk(std::string_view name, std::string_view md5, int kind) {
        return object().call<bool>("checkGiftFilesOk", name, md5, kind);
    }
    /// Other screens may carry a banner of the gift packs.
    static bool isStoreBarOn() { return object().call<bool>("isStoreBarOn"); }

private:
    static HostRef object() { return HostRef::named("LiBaoController"); }
};

}  // namespace host
