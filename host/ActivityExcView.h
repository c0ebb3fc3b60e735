// The host's own screens of events: two kinds of exchange, and the vote.
#pragma once

#include "engine/Node.h"
#include "host/ActivityController.h"

class ActivityExcView {
public:
    static NodePtr create(const ActivityObj& event) {
        return HostRef::named("ActivityExcView").call<NodePtr>("create", event);
    }
};

class ActivityExcNewView {
public:
    static NodePtr create(const ActivityObj& event) {
        return HostRef::named("ActivityExcNewView").call<NodePtr>("create", event);
    }
};

class ActivityVoteView {
public:
    static NodePtr create() { return HostRef::named("ActivityVoteView").call<NodePtr>("create"); }
};
