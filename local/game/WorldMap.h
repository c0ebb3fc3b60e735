// The world map that the player sees: ground, what stands on the tiles around the view, and marches under way.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "host/Value.h"
#include "host/WorldMapView.h"
#include "local/game/Settings.h"
#include "local/game/WorldTiles.h"

class LocalHost;

class WorldMap : public Node {
public:
    explicit WorldMap(LocalHost& host);

    /// Brings a tile into the middle of the view.
    void goTo(Vec2 tile, bool glides = false);
    Vec2 middle() const;
    /// Draws what stands on the tiles anew: on one, or (0) on all.
    void redraw(int index = 0);
    /// Draws a picture of the host's own for a tile that the feature layer draws; a monster by its id.
    void addPicture(BatchTagType tag, int index, const std::string& monster);
    /// An effect that a feature gives to the tile that is being drawn; it places it itself.
    void addEffect(NodePtr effect, int index);
    /// Shows how far something on a tile reaches, until the map is touched.
    void showRange(NodePtr range, int index);
    /// Opens what can be done at a tile: what the feature layer has for it, or the host's own menu.
    void openTile(int index);
    /// Puts a menu over a tile, in place of an earlier one.
    void showMenu(NodePtr menu, int index);
    void closeMenu();

    /// The node that moves, and its layers, from the back to the front.
    NodePtr map() {
        follow();
        return map_;
    }
    NodePtr cities() const { return cities_; }
    NodePtr labels() const { return labels_; }
    NodePtr unbatched() const { return unbatched_; }
    NodePtr overlaps() const { return overlaps_; }

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch&) override {}

protected:
    void prepare() override;

private:
    struct Shown {
        std::vector<NodePtr> nodes;
        Value info;
    };
    void follow();
    void layGround(const Rect& view);
    void fillView(const Rect& view);
    Shown draw(int index);
    /// A name and a level, for below the picture.
    NodePtr captionOf(const Dictionary& info) const;
    void release(const Shown& shown) const;
    void drawMarches();
    /// The castle whose picture a finger is on; 0 for none.
    int castleAt(Vec2 place) const;
    bool isOwnMarchAt(Vec2 place) const;

    LocalHost& host_;
    NodePtr eye_, map_, ground_, roads_, cities_, marches_, labels_, unbatched_, overlaps_, menus_;
    std::map<int, Shown> shown_;
    /// What `addPicture` added for the tile that is being drawn.
    std::vector<NodePtr> added_;
    std::weak_ptr<Node> range_;
    /// Where `follow` left the map: features may move it, too.
    Vec2 placed_;
    /// The part of the map whose tiles are drawn.
    Rect filled_;
    /// What the player wanted to see there when it was drawn.
    MapWishes wishes_;
    std::map<std::string, NodePtr> marching_;
    bool isDrag_ = false;
};
