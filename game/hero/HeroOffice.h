// Offices that heroes hold, and what they and guarding heroes give to buildings.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "host/Value.h"

/// An office with up to three seats and groups of effects, each unlocked by a number of filled seats.
struct HeroOffice {
    explicit HeroOffice(const Dictionary& row);

    std::string id() const { return row.text("id"); }
    /// Seats that hold a hero.
    int seated() const;

    /// The configuration row.
    Dictionary row;
    /// Hero ids; empty for a free seat.
    std::string master;
    std::string adjutant;
    std::string executive;
    /// Seats that the last office reply named.
    int occupyNum = 0;
    /// By group of effects.
    std::vector<std::string> unlockPersonTbl;
    std::vector<std::vector<std::string>> effectShowTbl;
};

/// One group of an office's effects as it is shown.
struct HeroOfficeLine {
    std::string officeId;
    /// Effect ids, separated by ";".
    std::string m_effectShow;
    /// Text id.
    std::string effectDesc;
    std::string unlockPersonNum;
    std::string effectSign;
    std::string effectPercent;
    std::string master;
    std::string adjutant;
    std::string executive;
    bool isShowOrigin = false;
};

/// What a guarding hero gives to a kind of building.
struct HeroGarrisonInfo {
    struct Line {
        std::string dialog;
        std::string show;
        std::string sign;
        std::string percent;
    };
    std::vector<Line> lines;
    /// The configuration row; empty for buildings that can't be guarded.
    Dictionary row;
};

/// What heroes add to an effect of a building, in percent.
double getHeroEffectValue(int effect, const std::string& buildUuid);
