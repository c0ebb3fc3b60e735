// The neutral land's cycle, the one clock that sets its phase everywhere, and what the player has there. Whoever adds
// something that stands there tells what troops do when they arrive.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "host/ServerType.h"
#include "host/Value.h"
#include "host/WorldCityType.h"

class LocalHost;

class NeutralLand {
public:
    explicit NeutralLand(LocalHost& host);
    NeutralLand(const NeutralLand&) = delete;
    NeutralLand& operator=(const NeutralLand&) = delete;

    /// Starts the cycle and answers the player's requests.
    void open();

    NeutralLandState phase() const;
    /// In seconds of the world clock.
    double phaseEnds() const;
    /// Of this phase or the next one of that kind.
    double endOf(NeutralLandState phase) const;
    /// The player is there.
    bool isThere() const;
    /// The player's kingdom, and the land that he is on.
    int homeServer() const;
    int land() const;
    /// The lands that the server tells of, by their numbers: "name", "type", "owner", "resType", "group".
    Dictionary lands() const;

    // What the player has there. Every screen and the feature layer hear of a change.
    /// What his troops have gathered, and the most that they can carry.
    double load() const { return load_; }
    double mostLoad() const;
    void addLoad(double load);
    /// What he has earned in this cycle, which his place goes by, and what he can spend.
    double earned() const { return earned_; }
    void addScore(double score);
    /// The place of a score; without this nobody has one.
    void rankBy(std::function<int(double earned)> place) { placeOf_ = std::move(place); }

    /// Adds something to one of his effects until then, in seconds of the world clock.
    void addBuff(int effect, double value, double until);
    /// Every screen and the feature layer hear how things stand.
    void tell() const;

    /// The record on its tile; "maxdef", "curdef", "state", "starttime" and "updatetime" are what the bar shows. Empty at home.
    Dictionary miracle() const;
    /// Changes that record, and tells everybody.
    void changeMiracle(const Dictionary& change);

    // Troops.
    struct Garrison {
        /// The march has come to the tile. True when it stays, or when it has been dealt with.
        std::function<bool(Dictionary march)> arrive;
        /// It goes home.
        std::function<void(const Dictionary& march)> leave = {};
    };
    void setGarrison(WorldCityType kind, Garrison garrison) { garrisons_[kind] = std::move(garrison); }
    bool arrive(const Dictionary& march) const;
    void leave(const Dictionary& march) const;

    /// The next cycle begins: score and load start anew, and what can be spent stays.
    void beginCycle();
    /// Runs whenever another phase begins.
    void atPhase(std::function<void(NeutralLandState)> begin) { atPhase_.push_back(std::move(begin)); }

private:
    void prepare(int land);
    Value enter(int land);
    Value goHome();
    Value info(int land) const;
    Dictionary state() const;
    void fillLogin(Dictionary login) const;
    /// What the host keeps of it; `tell` lets the feature layer know, too.
    void show() const;
    /// What the towers of the player's alliance give, in percent: faster marches, and a greater load.
    struct Towers {
        double speed = 0;
        double load = 0;
    };
    Towers heldTowers() const;
    void watchClock();
    int miracleTile() const;
    /// To the attack of the kingdom that holds it, in percent.
    double miracleGives() const;
    const Garrison* garrisonAt(const Dictionary& march) const;

    LocalHost& host_;
    /// When the first fight began, in seconds of the world clock.
    double begins_;
    /// The phase that everybody has heard of, and how many cycles were over by then.
    NeutralLandState told_ = NeutralLandInit;
    double cycle_ = 0;
    /// What the world map calls the land where the player is or was.
    std::string map_ = "neutral";
    double load_ = 0;
    double earned_ = 0;
    /// When the player may enter again.
    double mayEnter_ = 0;
    struct Buff {
        int effect;
        double value;
        double until;
    };
    std::vector<Buff> buffs_;
    std::function<int(double)> placeOf_;
    std::map<WorldCityType, Garrison> garrisons_;
    std::vector<std::function<void(NeutralLandState)>> atPhase_;
};
