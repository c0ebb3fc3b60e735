// The arena between players of several servers.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "host/Value.h"

struct ArenaPlayer {
    std::string uid;
    std::string side;
};

/// Where the player stands, as the server tells it.
enum class ArenaState : int { CanApply = 0, Matching = 1, CanEnter = 2, Fighting = 3 };

struct ArenaArmy {
    std::string armyId;
    int count = 0;
};

/// It outlasts logins, which may come in the middle of a fight: they replace only what they tell.
class ArenaController {
public:
    static ArenaController& getInstance() {
        static ArenaController arena;
        return arena;
    }
    void purge() { *this = {}; }

    void initData(const Dictionary& login);
    void pushArenaData(const Dictionary& push);
    void scroePushHandler(const Dictionary& push);
    static void openArenaView();

    /// Asks where the player's arena stands; until the answer he may apply.
    void startArenaInfo();
    /// Asks for an opponent, if the player may.
    void startArenaApply() const;
    // The host then moves the player to the arena's server, or back.
    static void startArenaEnter();
    static void startArenaLeave();
    static void getArenaTroop();

    /// What a reply says of the state; missing numbers are 0.
    void endArenaInfo(const Dictionary& reply);
    void endArenaTroop(const Dictionary& reply);
    /// The host moves the player to the server of the reply, and logs him in there.
    static void endArenaEnter(const Dictionary& reply);

    /// The side of a player; nothing when he does not take part.
    const ArenaPlayer* find(std::string_view uid) const;

    std::vector<ArenaPlayer> side;
    /// Nothing until the server has told.
    std::optional<ArenaState> state;
    /// The player's troops for the arena.
    std::vector<ArenaArmy> army;
    double rankScore = 0;
    double time = 0;
    /// In seconds.
    double endTime = 0;
    double totalTime = 0;
    double ownScore = 0;
    double enemyScore = 0;
};

inline ArenaController& arena() { return ArenaController::getInstance(); }

// What the host asks by name.

/// The arena's side of the player with that "uid", as "side".
Dictionary getArenaInfo(const Dictionary& player);
/// Whether he is on the player's own side, as "result".
Dictionary getIsMyArenaSide(const Dictionary& player);
