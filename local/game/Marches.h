// Marches of the player over the local world map.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "host/Value.h"

class LocalHost;

/// Who rides with a march, "hero;slot|hero;slot", and what they add to its speed and its load, in percent.
struct MarchHeroes {
    std::string list = {};
    double speed = 0;
    double load = 0;
};
/// Those who are picked now.
MarchHeroes heroesOfMarch(LocalHost& host);

/// Which soldiers march, and how many of them.
struct MarchSoldiers {
    std::string kind = "107001";
    int count = 1000;
};

/// What the march there costs.
int staminaFor(int toIndex);
double secondsToMarch(int toIndex, const MarchHeroes& heroes);
/// Sends troops to a tile. They gather or fight there, and come home with what they got. A dragon may fly with them.
void sendMarch(LocalHost& host, int toIndex, const MarchSoldiers& soldiers, const MarchHeroes& heroes = {},
               const std::string& dragon = {});
/// Others march along. They help in the fight, and then go home.
void sendRally(LocalHost& host, int toIndex, int allies);
/// A march stands on its tile for a while. Then `yield` says what it brings home, unless it was called back before.
void holdTile(LocalHost& host, Dictionary march, double seconds, std::function<Array()> yield);
/// Pays out what troops have won, and names it below the text of that id.
void giveAndTell(LocalHost& host, std::string_view text, const Array& award);
/// Sends scouts, who tell what they saw.
void sendScouts(LocalHost& host, int toIndex);
/// Turns a march round, wherever it is.
void callMarchBack(LocalHost& host, const std::string& uuid);
/// Those that were under way before the game began go on.
void beginMarches(LocalHost& host);
/// The player goes to another land: his troops are home at once, with what they carry.
void bringMarchesHome(LocalHost& host);
