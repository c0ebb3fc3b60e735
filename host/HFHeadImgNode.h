// Loads the head pictures that players have uploaded.
#pragma once

#include <string>
#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"

class HFHeadImgNode : public HostRef {
public:
    using HostRef::HostRef;

    static HFHeadImgNode create() { return HostRef::named("HFHeadImgNode").call<HFHeadImgNode>("create"); }

    /// Puts the picture of an address into the middle of `place`; nothing for an empty one.
    void load(Node* place, const std::string& address, float size) const {
        if (address.empty()) return;
        constexpr float kScale = 1;
        const Size area = place->getContentSize();
        call("initHeadImgUrl2", ref(place), address, kScale, size, true,
             Dictionary{{"x", area.width / 2}, {"y", area.height / 2}});
    }

    /// Whether a picture's version means that the player has uploaded it.
    static bool isUploaded(int version) {
        return HostRef::named("CCCommonUtilsForLua").call<bool>("isUseCustomPic", version);
    }

    /// Puts the player's own picture into `place` once it is loaded. A player without one keeps what is there.
    void load(Node* place, std::string_view uid, int version, float size) const {
        if (!object() || !isUploaded(version)) return;
        constexpr float kScale = 1;
        const auto address = HostRef::named("CCCommonUtilsForLua").call<std::string>("getCustomPicUrl", uid, version);
        call("initHeadImgUrl2", ref(place), address, kScale, size, true);
    }
};
