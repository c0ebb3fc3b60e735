// The player's skins. What features add to it is game/avatar/AvatarController.h.
#pragma once

#include <functional>
#include <string>

#include "host/HostObject.h"

/// A skin of the catalogue.
class AvatarInfo : public HostRef {
public:
    using HostRef::HostRef;

    /// Its art is on the device.
    bool isResOk() const { return call<bool>("isResOk"); }
    /// The item that grants it.
    int getItemId() const { return call<int>("getItemId"); }
    int getAvatarType() const { return call<int>("getAvatarType"); }
    /// The status that a player has who wears it.
    int getStatusId() const { return call<int>("getStatusId"); }
    bool isHiddenInWardrobe() const { return call<bool>("isHiddenInWardrobe"); }
    /// As in the names of its pictures.
    std::string getName() const { return call<std::string>("getName"); }
};

/// A skin that the player owns and that is no item of the bag any more.
class WardrobeRecord : public HostRef {
public:
    using HostRef::HostRef;

    int status() const { return get<int>("status"); }
    /// In seconds of the world clock; -1 for never.
    double endTime() const { return get<double>("endTime"); }
};

namespace host {

/// Wearing and taking off are answered by "MSG_AVATAR_ACTIVE_WARDROBE_STATUS_BACK" and "MSG_AVATAR_STATUS_CANCEL_BACK",
/// using a skin's item by "MSG_AVATAR_ITEM_USE".
class AvatarController {
public:
    /// A skin has been activated.
    static void handleActiveAvatar(const Dictionary& avatar) { object().call("handleActiveAvatar", avatar); }
    /// What is worn for a type; empty for its classic look.
    static AvatarInfo getActiveAvatarInfoByType(int type) {
        return object().call<AvatarInfo>("getActiveAvatarInfoByType", type);
    }
    static int getActiveItemByType(int type) { return object().call<int>("getActiveItemByType", type); }
    static int getActiveStatusByType(int type) { return object().call<int>("getActiveStatusByType", type); }
    static AvatarInfo getAvatarInfoByGoodsId(int itemId) {
        return object().call<AvatarInfo>("getAvatarInfoByGoodsId", itemId);
    }
    static AvatarInfo getAvatarInfoByStatusId(int status) {
        return object().call<AvatarInfo>("getAvatarInfoByStatusId", status);
    }
    static void startActiveAvatar(int status) { object().call("startActiveAvatar", status); }
    static void startCancelAvatar(int type) { object().call("startCancelAvatar", type); }

    /// Each skin of the catalogue, or each record of the wardrobe, until `fn` answers false.
    static void dumpAvatarListForLua(const std::function<bool(const AvatarInfo&)>& fn) {
        dump("dumpAvatarListForLua", fn);
    }
    static void dumpWardrobeForLua(const std::function<bool(const WardrobeRecord&)>& fn) {
        dump("dumpWardrobeForLua", fn);
    }

protected:
    static HostRef object() { return HostRef::named("AvatarController"); }

private:
    template <class Entry>
    static void dump(std::string_view list, const std::function<bool(const Entry&)>& fn) {
        object().call(list, Function([&fn](const Values& entry) -> Value {
                          return fn(Entry(entry.empty() ? Value() : entry[0]));
                      }));
    }
};

}  // namespace host
