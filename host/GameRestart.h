// Starts the game anew, as after a change of the server or the account. It logs in with what the device keeps: see
// `storeLoginKeys` (game/utility/LoginKeys.h).
#pragma once

#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"
#include "host/Notification.h"

/// The floating hints go.
constexpr Notification MSG_REMOVE_ALL_HINT{"removeAllHint"};

class GameRestart {
public:
    static void ResetGame() { HostRef::named("GameController").call("ResetGame"); }
    /// Takes the player to the server that his account has moved to. It stores the address by itself.
    static void changeServerByInfo(std::string_view ip, std::string_view zone, int port) {
        const Dictionary server{{"ip", ip}, {"zone", zone}, {"port", port}};
        HostRef::named("ActivityController")
            .call("changeServerByInfo", Dictionary{{"serverInfo", server}, {"showBG", false}});
    }
    /// Connects anew over the chosen line, and reads the game's data again.
    static void ResetData() { HostRef::named("GameController").call("ResetData"); }
    /// Begins again in the chosen language.
    static void reloadGame() { HostRef::named("GameController").call("reloadGame"); }

    /// The program ends.
    static void quitGame() { HostRef::named("GameController").call("quitGame"); }

    /// What the window shows behind everything meanwhile; it stays until it is cleared.
    static void setShowBG(const NodePtr& picture) { HostRef::named("SceneController").call("setShowBG", picture); }
    static void clearShowBG() { HostRef::named("SceneController").call("clearShowBG"); }
    /// Takes the clouds away that cover the world map on the way elsewhere.
    static void removeCover() {
        const auto map = HostRef::named("WorldMapView").call<HostRef>("instance");
        if (map.object()) map.call("removeCover");
    }

    /// The host also keeps the account in the device's protected store.
    static bool getIsUseDES() { return HostRef::named("CCCommonUtilsForLua").call<bool>("getIsUseDES"); }
    static void protect(std::string_view key, std::string_view value) {
        HostRef::named("DESUserDefault").call("setValueForKey", key, value);
    }
};
