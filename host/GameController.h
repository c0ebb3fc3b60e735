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
    /// A spinner over a node, or over the whole window; the host keeps one of these at a time.
    static void showWaitInterface(Node* over = nullptr) { host().call("showWaitInterface", ref(over)); }
    static void removeWaitInterface() { host().call("removeWaitInterface"); }
    static WaitInterface showWaitInterface1(Node* over) {
        return host().call<WaitInterface>("showWaitInterface1", ref(over));
    }
    /// The program is ending: nobody needs to hear of what closes.
    static bool isQuitGame() { return host().call<bool>("IsQuitGame"); }
    /// Opens an address outside the game; what an address can't hold is escaped first.
    static void goTurntoUrl(std::string_view address) {
        host().call("goTurntoUrl", HostRef::named("LuaController").call<std::string>("encodeUrl", address));
    }

private:
    static HostRef host() { return HostRef::named("GameController"); }
};
