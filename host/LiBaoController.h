// Gift packs as the host fetches them.
#pragma once

#include <string>
#include <string_view>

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
    /// Other screens may carry a banner of the gift packs.
    static bool isStoreBarOn() { return object().call<bool>("isStoreBarOn"); }
    /// The art of a pack is present, and is what the server announced.
    static bool checkGiftFilesOk(std::string_view popupImage, std::string_view md5, std::string_view type) {
        return object().call<bool>("checkGiftFilesOk", popupImage, md5, type);
    }

    /// The pack that the host's icon and popups advertise; empty for none.
    static std::string getPopItemId() { return object().call<std::string>("getPopItemId"); }
    static void setPopItemId(std::string_view id) { object().call("setPopItemId", id); }
    /// Ids of packs in the order in which they pop up: the host's own list, which it gets when it has none.
    static Array getGoldExchangeArray() {
        if (const Value list = object().call("getGoldExchangeArray"); list.isArray()) return list.array();
        Array list;
        object().call("setGoldExchangeArray", list);
        return list;
    }

private:
    static HostRef object() { return HostRef::named("LiBaoController"); }
};

}  // namespace host
