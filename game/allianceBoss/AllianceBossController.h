// The alliance's boss.
#pragma once

#include <string>

#include "CommonLib/Controller.h"

class AllianceBossController : public Controller<AllianceBossController> {
public:
    /// Summons a boss to the tile that the player picked.
    void startOpenBoss(const std::string& bossId, int index);
};
