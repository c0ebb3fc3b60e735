// A player's fortress on the world map, and what its levels allow.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/utility/StationedTroops.h"
#include "host/Value.h"

struct CivFortress {
    enum Status : int { None = 0, UnderConstruction = 1, Standing = 2 };

    /// As the server tells it, or a tile of the map. The times in it are milliseconds.
    explicit CivFortress(const Dictionary& told);

    /// As it was told, for a screen that opens with it.
    Dictionary record;
    std::string uid;
    int status = None;
    int level = 0;
    int pointId = 0;
    // Times in seconds: the end of the construction, the last production, the last collection. 0 for none.
    double buildTime = 0;
    double lastOutputTime = 0;
    double lastSettleTime = 0;
    /// What lies in its store, and what was taken from it today.
    int resourceNum = 0;
    int beRobNum = 0;
    /// Raids of its owner today that brought something.
    int robCount = 0;
    /// Nothing where it isn't told.
    std::optional<int> def;
    bool isGuarded = false;
    std::string output;
    int maxMarchSoldierCount = 0;
    int maxAidSoldierCount = 0;
    std::vector<StationedTroops> army;

    bool isUnderConstruction() const { return status == UnderConstruction; }
    /// The owner's soldiers: those of his first troops in the list.
    int ownSoldiers() const;
    /// The others are his allies'.
    int alliedMarches() const;
    int alliedSoldiers() const;
};

/// A row of "civilization_fortress".
struct CivFortressLevel {
    explicit CivFortressLevel(const Dictionary& row);

    int level = 0;
    double wood = 0;
    double iron = 0;
    /// In civilization score.
    double integral = 0;
    /// Seconds that its construction takes.
    int time = 0;
    int storage_ceiling = 0;
    int plunder_number = 0;
    int plunder_times = 0;
    int garrison_quantity = 0;
    int soldier_max = 0;
    int value_f = 0;
    std::string day_output;
};

/// How the player stands to an owner.
enum class CivFortressRelation : std::uint8_t { Own, Ally, Other };
CivFortressRelation relationTo(const std::string& uid, const std::string& allianceId);
