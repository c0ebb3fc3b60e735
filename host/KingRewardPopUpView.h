// The host's popup with the king's rewards.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"

class KingRewardPopUpView {
public:
    static NodePtr create() { return HostRef::named("KingRewardPopUpView").call<NodePtr>("create"); }
};
