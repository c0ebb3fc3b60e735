// Which scene the window shows: the city or the world map.
#pragma once

#include "host/HostObject.h"
#include "host/enums.h"

class SceneController {
public:
    static int getCurrentSceneId() { return host().call<int>("getCurrentSceneId"); }
    static void gotoScene(int sceneId) { host().call("gotoScene", sceneId); }
    /// Shows the world map at a tile.
    static void gotoWorldTile(int tileIndex) { host().call("gotoScene", SCENE_ID_WORLD, false, true, tileIndex); }

private:
    static HostRef host() { return HostRef::named("SceneController"); }
};
