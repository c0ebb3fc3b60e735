// The alliance's boss.
#pragma once

#include <string>

class AllianceBossController {
public:
    static AllianceBossController& getInstance();

    /// Summons a boss to the tile that the player picked.
    void startOpenBoss(const std::string& bossId, int index);
    void purge() { *this = {}; }
};
