// Which scene the window shows: the city or the world map.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"
#include "host/ImperialScene.h"
#include "host/enums.h"

class SceneController {
public:
    static int getCurrentSceneId() { return host().call<int>("getCurrentSceneId"); }
    static void gotoScene(int sceneId) { host().call("gotoScene", sceneId); }
    /// The layer that holds the scene itself; empty between two scenes.
    static ImperialScene currentScene() { return host().call<ImperialScene>("getCurrentLayerByLevel", 0); }
    /// The layer over everything else, where hints fly.
    static NodePtr hintLayer() { return host().call<NodePtr>("getCurrentLayerByLevel", 5); }
    /// Shows the world map at a tile.
    static void gotoWorldTile(int tileIndex) { host().call("gotoScene", SCENE_ID_WORLD, false, true, tileIndex); }

private:
    static HostRef host() { return HostRef::named("SceneController"); }
};
