// The host's full screen of items that shorten a queue.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"
#include "host/ItemSpdMenu.h"

namespace UseSpeedToolView {

inline NodePtr createForResearch(int buildingId, int qid) {
    return HostRef::named("UseSpeedToolView")
        .call<NodePtr>("create", itemSpdMenu("ItemSpdMenu_HighTech"), buildingId, qid);
}

}  // namespace UseSpeedToolView
