// The host's details of a building.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"

class BuildMoreInfoView {
public:
    static NodePtr create(int buildingId) {
        return HostRef::named("BuildMoreInfoView").call<NodePtr>("create", buildingId);
    }
};
