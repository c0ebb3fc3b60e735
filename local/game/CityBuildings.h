// The buildings of the city that a player finds and taps, each at its own place.
#pragma once

#include <string>
#include <vector>

#include "engine/Node.h"
#include "host/Value.h"

class LocalHost;

class CityBuildings {
public:
    CityBuildings(LocalHost& host, NodePtr layer);

    /// Where a building stands, or would stand.
    static Vec2 placeOf(int buildingId);
    /// Where the camera looks to show a place of the town between the entries of the main screen, with all rows there.
    static Vec2 viewNear(Vec2 at);
    /// The town's ground: other houses and trees leave it free.
    static bool isTaken(Vec2 at);

    /// Builds what is new or has changed.
    void refresh();
    /// How long the works at the buildings still take.
    void showWorks();
    /// The hero hall shows who holds its first office.
    void askForOfficial();
    /// The building at a place in the city; 0 for none.
    int at(Vec2 place) const;
    /// Points at a building for a moment.
    void point(int buildingId) const;
    /// Opens what can be done with a building: the host's part, and what features add.
    void openMenu(int buildingId, float scale);
    bool closeMenu();
    bool isMenuOpen() const { return !menu_.expired(); }

private:
    bool isLocked(const Dictionary& building) const;

    LocalHost& host_;
    NodePtr layer_;
    std::string built_;
    /// The picture of the hero in the first office; empty for nobody.
    std::string official_;
    std::vector<NodePtr> nodes_, clocks_;
    std::weak_ptr<Node> menu_;
};
