// Troops of one player in a building on the world map, or on their way there.
#pragma once

#include <optional>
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
    std::optional<double> arrivalTime;
    /// A dragon or a hero goes along, also one of whom the server tells no more.
    bool hasDragon = false;
    std::string dragonId;
    std::optional<double> friendShip;
    bool hasGeneral = false;
    std::string generalId;
    std::optional<int> generalLevel;
    std::vector<Soldiers> soldiers;
    int raceType = 0;

    /// What the grid shows: the dragon, the hero and each kind of soldier, two in a line.
    int entries() const { return static_cast<int>(soldiers.size()) + hasDragon + hasGeneral; }
    int lines() const { return (entries() + 1) / 2; }
};

/// Adds the grid below the node's origin.
void addTroopsGrid(Node& to, const StationedTroops& troops, float lineHeight);
