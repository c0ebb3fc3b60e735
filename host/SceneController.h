// Which scene the window shows: the city or the world map.
#pragma once

#include "engine/Node.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/HostObject.h"
#include "host/ImperialScene.h"
#include "host/SceneId.h"

constexpr int LEVEL_POPUP = 4;

class SceneController {
public:
    static int getCurrentSceneId() { return object().call<int>("getCurrentSceneId"); }
    /// Closes all screens, so a covered one can't.
    static void gotoScene(int sceneId) {
        if (!CCSafeNotificationCenter::isFromBehind()) object().call("gotoScene", sceneId);
    }
    /// The layer that holds the scene itself; empty between two scenes.
    static host::ImperialScene currentScene() {
        return object().call<host::ImperialScene>("getCurrentLayerByLevel", 0);
    }
    /// The layer over everything else, where hints fly.
    static NodePtr hintLayer() { return object().call<NodePtr>("getCurrentLayerByLevel", 5); }
    /// The layer that holds the popups.
    static NodePtr popupLayer() { return object().call<NodePtr>("getCurrentLayerByLevel", LEVEL_POPUP); }
    /// Shows the world map at a tile.
    static void gotoWorldTile(int tileIndex) { object().call("gotoScene", SCENE_ID_WORLD, false, true, tileIndex); }
    /// The same on a map of another kind.
    static void gotoWorldTile(int tileIndex, MapType map) {
        object().call("gotoScene", SCENE_ID_WORLD, false, true, tileIndex, map);
    }
    /// A layer of the current scene; higher levels lie in front of lower ones.
    static NodePtr getCurrentLayerByLevel(int level) { return object().call<NodePtr>("getCurrentLayerByLevel", level); }

private:
    static HostRef object() { return HostRef::named("SceneController"); }
};
