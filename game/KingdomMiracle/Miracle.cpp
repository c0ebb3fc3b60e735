/*
 * Turns the raw data of a map tile into a Miracle, filling in for what isn't told, so that the
 * map, the popup and the detail view read it alike.
 */
#include "game/KingdomMiracle/Miracle.h"

#include "CommonLib/Lang.h"
#include "host/GameClock.h"

// The defence copies the state, which works because state is declared before it in the struct;
// members are set up in that order. Its span runs from "starttime" to "updatetime". Without
// numbers it counts as 1 of 1, which is whole.
Miracle::Miracle(const Dictionary& data)
    : name(data.text("name")),
      state(static_cast<KingdomMiracleState>(data.integer("state"))),
      owner(data.integer("owner", -1)),
      occupy(data.integer("occupy", -1)),
      worldId(data.integer("worldid")),
      defence{state, data.number("curdef", 1), data.number("maxdef", 1), secondsOf(data["starttime"]),
              secondsOf(data["updatetime"])} {}

std::optional<Miracle> Miracle::at(int tileIndex) {
    const Dictionary data = WorldController::getCityInfoByIndex(tileIndex).getLuaMap();
    if (data.empty()) return {};
    return Miracle(data);
}

std::string Miracle::shownName() const { return name.empty() ? getLang("165009") : name; }
