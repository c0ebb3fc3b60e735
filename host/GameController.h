// The running game as a whole.
#pragma once

#include <utility>

#include "engine/Browser.h"
#include "engine/Node.h"
#include "host/HostObject.h"

/// A spinner over a node while an answer is awaited. It goes with its node.
class WaitInterface : public HostRef {
public:
    using HostRef::HostRef;
    /// In place of the one that is there.
    void show(Node* over);
    void remove() { std::exchange(*this, {}).call("remove"); }
};

class GameController {
public:
    /// A spinner over a node, or over the whole window; the host keeps one of these at a time.
    static void showWaitInterface(Node* over = nullptr) { host().call("showWaitInterface", ref(over)); }
    static void removeWaitInterface() { host().call("removeWaitInterface"); }
    static WaitInterface showWaitInterface1(Node* over) {
        return host().call<WaitInterface>("showWaitInterface1", ref(over));
    }
    /// Moves the player to the server that a reply names. On the way home the host forgets the account that he had there.
    static void crossServerHandler(const Dictionary& server, bool keepsAccount = true) {
        host().call("crossServerHandler", server, keepsAccount);
    }
    /// The program is ending: nobody needs to hear of what closes.
    static bool isQuitGame() { return host().call<bool>("IsQuitGame"); }
    /// Reports a step of the player to the statistics.
    static void callXCApi(std::string_view report) { host().call("callXCApi", report); }
    /// Takes the player to the newest version of the game.
    static void updateVersion() { host().call("updateVersion"); }
    /// Opens the game's page at the social network.
    static void gotoFaceBookLike() { host().call("gotoFaceBookLike"); }
    /// Opens a web address outside the game.
    static void goTurntoUrl(std::string_view address) {
        if (browser::isWebAddress(address)) host().call("goTurntoUrl", address);
    }
    /// What an address can't hold is escaped.
    static std::string encodeUrl(std::string_view address) {
        return HostRef::named("LuaController").call<std::string>("encodeUrl", address);
    }

private:
    static HostRef host() { return HostRef::named("GameController"); }
};

inline void WaitInterface::show(Node* over) {
    remove();
    *this = GameController::showWaitInterface1(over);
}
