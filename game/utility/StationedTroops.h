// Troops of one player in a building on the world map, or on their way there.
#pragma once

#include <string>
#include <vector>

#include "host/Value.h"

class Node;

struct StationedTroops {
    struct Soldiers {
        std::string armyId;
        int count = 0;
        int star = 0;
    };

    explicit StationedTroops(const Dictionary& told);

    /// The march, and its player.
    std::string uuid;
    std::string uid;
    std::string name;
    int serverId = 0;
    std::string pic;
    int picVer = 0;
    int totalTroops = 0;
    /// On the world clock, in the server's unit: a fortress's are seconds, the neutral land's milliseconds.
    double arrivalTime = 0;
    /// Empty ids for troops without one.
    std::string dragonId;
    double friendShip = 0;
    std::string generalId;
    int generalLevel = 0;
    std::vector<Soldiers> soldiers;
    int raceType = 0;

    /// What the grid shows: the dragon, the hero and each kind of soldier, two in a line.
    int entries() const { return static_cast<int>(soldiers.size()) + !dragonId.empty() + !generalId.empty(); }
    int lines() const { return (entries() + 1) / 2; }
};

struct TroopsGridLook {
    float lineHeight;
    /// A dragon's friendship is told in whole percent.
    bool isWhole = false;
};
/// Adds the grid below the node's origin.
void addTroopsGrid(Node& to, const StationedTroops& troops, TroopsGridLook look);
