// The running game as a whole.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"

/// A spinner over a node while an answer is awaited.
class WaitInterface : public HostRef {
public:
    using HostRef::HostRef;
    void remove() const { call("remove"); }
};

class GameController {
public:
    static WaitInterface showWaitInterface1(Node* over) {
        return HostRef::named("GameController").call<WaitInterface>("showWaitInterface1", ref(over));
    }
};
