// The arena between players of several servers.
#pragma once

#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

struct ArenaPlayer {
    std::string uid;
    std::string side;
};

class ArenaController : public Controller<ArenaController> {
public:
    void initData(const Dictionary& login);
    void pushArenaData(const Dictionary& push);
    void scroePushHandler(const Dictionary& push);
    /// Asks where the player's arena stands; until the answer it counts as not begun.
    void startArenaInfo();
    static void openArenaView();

    /// The side of a player; nothing when he does not take part.
    const ArenaPlayer* find(std::string_view uid) const;

    std::vector<ArenaPlayer> side;
    int state = 0;
    double rankScore = 0;
    double time = 0;
    /// In seconds.
    double endTime = 0;
    double totalTime = 0;
    double ownScore = 0;
    double enemyScore = 0;
};

// What the host asks by name.

/// The arena's side of the player with that "uid", as "side".
Dictionary getArenaInfo(const Dictionary& player);
/// Whether he is on the player's own side, as "result".
Dictionary getIsMyArenaSide(const Dictionary& player);
