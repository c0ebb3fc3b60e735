// The throne war between servers.
#pragma once

#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class CrossThroneManager : public Controller<CrossThroneManager> {
public:
    void initConfig(const Dictionary& login);

    /// Fetches the battle ranking and shows it.
    void requestBattleRankData();
    /// Answers what the host asks: "ret" is written only when the answer is yes.
    void operation(Dictionary question);

    bool isDespotServer() const;
    /// The player's city stands where the battle is fought.
    bool isInDespotBattleZone() const;
    /// Fetches what the player's wall is on the despot server; it arrives as the notification "crossthrone.defense".
    static void requestDefenseData();
    /// The name of the castle that is fought for here; empty where there is none.
    std::string getDespotCastleNameByServerId() const;
    static bool isEmpireServer();
    /// The type of the shields that take the place of the ordinary ones here; 0 for none.
    int useCrossThroneProtect() const;
    /// A move of the city would leave the truce area for the battle zone.
    bool checkTeleport(int targetX, int targetY) const;

    std::vector<std::string> enableDespot;
    /// Sides of the despot server's square map and of the battle zone in its middle, in tiles.
    int despot_world_row = 0;
    int despot_battle_row = 0;

private:
    bool isInBattleZone(int x, int y) const;
    void homeBack();
    /// The battle server that the player is on; empty anywhere else.
    Dictionary serverHere() const;

    /// The group "overlord": a row for each battle server.
    Dictionary servers_;
};
