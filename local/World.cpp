// `SceneController` with the world map, and `WorldController`. Tiles are records by index, marches records by uuid.
#include <algorithm>
#include <map>

#include "host/enums.h"
#include "local/Dialogs.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"

namespace {

/// Tiles in a row of the world map. Indexes count from 1 at the first tile.
constexpr int kTilesInRow = 1201;

// Answers questions about tiles and marches from the records in `data`, which begin empty. Tile
// indexes and points are turned into each other here, and the other methods go through these two
// by name.
class World : public LocalObject {
public:
    explicit World(LocalHost& host) : LocalObject("WorldController"), host_(host) {
        for (const char* records : {"tiles", "m_marchInfo"}) data.set(records, Dictionary());
        offer("getTime", [this] { return static_cast<std::int64_t>(host_.worldTime() * 1000); });
        offer("getPointByIndex", [](int index) {
            // Index 1 is x 0, y 0, and 1202 is x 0, y 1. An index below 1 is taken for the first
            // tile.
            const int tile = std::max(1, index) - 1;
            return Dictionary{{"x", tile % kTilesInRow}, {"y", tile / kTilesInRow}};
        });
        // Every map has the same width here.
        offer("getPointByMapTypeAndIndex", [this](int index) {
            const Value tile[] = {index};
            return call("getPointByIndex", tile);
        });
        offer("getSelfCityIndex", [this] {
            const Value point[] = {data["selfPoint"]};
            return call("getIndexByPoint", point);
        });
        offer("getIndexByPoint", [](const Dictionary& point) {
            // The reverse of "getPointByIndex": x 0, y 1 gives 1 * 1201 + 0 + 1 = 1202. The row is
            // widened first, so the product is worked out in 64 bits.
            return std::int64_t{point.integer("y")} * kTilesInRow + point.integer("x") + 1;
        });
        for (const char* side : {"getMapXByType", "getMapYByType"}) offer(side, [] { return kTilesInRow; });
        offer("getCityInfoByIndex", [this](const Value& index) { return data.dictionary("tiles")[index.text()]; });
        offer("getWorldMarchInfoByUuid", [this](const std::string& uuid) { return data.dictionary("m_marchInfo")[uuid]; });
        offer("getCurrentMarchCount", [this] { return static_cast<int>(data.dictionary("m_marchInfo").size()); });
        offer("isSelfMarchAtCityIndex", [this](int index) { return marchTo(index, true); });
        offer("getMyMarchUuidToIndex", [this](int index) { return marchTo(index, false); });
        offer("getMyMarchUuidAtIndex", [this](int index) {
            // A march that stands on the tile goes before one that is still on its way there.
            const std::string there = marchTo(index, true);
            return there.empty() ? marchTo(index, false) : there;
        });
    }

private:
    /// A march stands on its tile once it has arrived there.
    std::string marchTo(int index, bool arrived) const {
        // Gives the first march that fits, in the order of the records, or an empty text when none
        // does.
        for (const auto& [uuid, record] : data.dictionary("m_marchInfo")) {
            const Dictionary march = record.dictionary();
            // The stamps are in milliseconds and the world clock in seconds: an endStamp of 5000
            // counts as arrived from 5 on.
            const bool isThere = march.number("endStamp") <= host_.worldTime() * 1000;
            if (march.integer("endPointIndex") == index && isThere == arrived) return uuid;
        }
        return {};
    }

    LocalHost& host_;
};

// Keeps which scene is shown and hands out the layers of the window. The "currentScene" in its
// data is the one place for this; SceneView asks for it by the controller's name.
class Scenes : public LocalObject {
public:
    explicit Scenes(LocalHost& host) : LocalObject("SceneController"), host_(host) {
        data.set("currentScene", SCENE_ID_MAIN);
        offer("getCurrentSceneId", [this] { return data["currentScene"]; });
        offer("getCurrentLayerByLevel", [this](int level) -> Value {
            constexpr int kHints = 5;
            // Two levels are not made here: the hints have the host's own layer, and level 0 is
            // the ImperialScene object instead of a node.
            if (level == kHints) return ref(host_.hintLayer());
            return level == 0 ? HostRef::named("ImperialScene").call("getInstance") : Value(layer(level));
        });
        order("gotoScene", [this](int scene) {
            // Set before the event and the notification go out, so that a listener who asks for
            // the current scene gets the new one.
            data.set("currentScene", scene);
            host_.fireEvent("push_ComponentEvent", Dictionary{{"type", 2}, {"sceneId", scene}});
            host_.postNotification("scene_changed", scene);
        });
    }

private:
    /// Layers over the whole window, made when they are first asked for.
    NodePtr layer(int level) {
        // Only a weak reference is kept, as the scene's tree owns the layer. Once it has been
        // removed and freed, the next question makes a new one.
        NodePtr known = layers_[level].lock();
        if (!known) {
            // `known` holds the new layer until the parent has it; the weak reference alone would
            // let it die at once.
            layers_[level] = known = Layer::create();
            host_.sceneLayer()->getParent()->addChild(known, level);
        }
        return known;
    }

    LocalHost& host_;
    std::map<int, std::weak_ptr<Node>> layers_;
};

/// A scene that is there only while the window shows it.
class SceneView : public LocalObject {
public:
    SceneView(std::string name, const char* find, int scene) : LocalObject(std::move(name)) {
        offer(find, [this, scene] {
            // Asked anew at each call, so the answer follows "gotoScene". In any other scene it is
            // an empty value, by which the caller can tell that the view isn't there.
            const bool shown = HostRef::named("SceneController").call<int>("getCurrentSceneId") == scene;
            return shown ? Value(ref(this)) : Value();
        });
    }
};

/// The host's editor of a marked position, as far as it is needed here: it says which one it is for.
std::shared_ptr<LocalObject> bookmarkEditor(LocalHost& host) {
    class Editor : public LocalObject {
    public:
        explicit Editor(LocalHost& host) : LocalObject("AddFavorite") {
            // The first argument is ignored; the name becomes the dialog's text.
            order("create", [&host](int, const std::string& name) {
                const DialogContent content{.title = host.text("host_bookmark"), .text = name};
                return std::make_shared<HostDialog>(ref(&host.popups()), content);
            });
        }
    };
    return std::make_shared<Editor>(host);
}

}  // namespace

// Adds the world's objects to the host. SceneView looks for the SceneController when it is called,
// not when it is made, so it doesn't depend on the order here.
void addWorld(LocalHost& host) {
    host.add(bookmarkEditor(host));
    host.add(std::make_shared<World>(host));
    host.add(std::make_shared<Scenes>(host));
    host.add(std::make_shared<SceneView>("WorldMapView", "instance", SCENE_ID_WORLD));
}
