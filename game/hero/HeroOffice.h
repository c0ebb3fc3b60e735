// Offices that heroes hold, and what they and guarding heroes give to buildings.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "host/Value.h"

/// An office with up to three seats and groups of effects, each unlocked by a number of filled seats.
struct HeroOffice {
    explicit HeroOffice(const Dictionary& row);

    static constexpr int kMostSeats = 3;

    std::string id() const { return row.text("id"); }
    /// Seats that it has, and those that hold a hero.
    int seats() const { return std::clamp(row.integer("pos_num"), 0, kMostSeats); }
    int seated() const;
    /// The hero in a seat, counted from 1; empty for a free one.
    const std::string& holder(int seat) const;
    /// Enough heroes sit in it for a bonus that needs that many.
    bool gives(const std::string& unlockPersonNum) const;

    /// The configuration row.
    Dictionary row;
    /// Hero ids; empty for a free seat.
    std::string master;
    std::string adjutant;
    std::string executive;
    /// Seats that the server named last, free ones included: they unlock what the office gives.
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
    /// Beside the city's own value; otherwise beside what another hero in the selected seat would change.
    bool isShowOrigin = false;
    int selecedId = 1;
    /// Who holds that seat, and who may take it.
    std::string selecedHeroId = {};
    std::string changedHeroId = {};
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
