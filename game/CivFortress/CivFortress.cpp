/*
 * Turns the server's record of a fortress and the rows of its level table into typed structs, so
 * that other code needn't know the field names. The remaining functions split the stationed troops
 * into the owner's and his allies', and place an owner in relation to the player. Nothing here
 * sends requests or keeps state beyond the structs.
 */
#include "game/CivFortress/CivFortress.h"

#include <algorithm>

#include "host/GameClock.h"
#include "host/PlayerInfo.h"

// The three times are turned from milliseconds into seconds here. "defArmy" may come as a text, a
// list or a dictionary, and the fortress counts as guarded if any of these forms holds something.
CivFortress::CivFortress(const Dictionary& told)
    : record(told),
      uid(told.text("uid")),
      status(told.integer("status")),
      level(told.integer("level")),
      pointId(told.integer("pointId")),
      buildTime(secondsOf(told["buildTime"])),
      lastOutputTime(secondsOf(told["lastOutputTime"])),
      lastSettleTime(secondsOf(told["lastSettleTime"])),
      resourceNum(told.integer("resourceNum")),
      beRobNum(told.integer("beRobNum")),
      robCount(told.integer("robCount")),
      isGuarded(!told.text("defArmy").empty() || !told.array("defArmy").empty() || !told.dictionary("defArmy").empty()),
      output(told.text("output")),
      maxMarchSoldierCount(told.integer("maxMarchSoldierCount")),
      maxAidSoldierCount(told.integer("maxAidSoldierCount")) {
    // A def that wasn't told stays empty and so differs from 0, which the map takes for a fallen
    // fortress.
    if (!told.text("def").empty()) def = told.integer("def");
    for (const Dictionary& troops : told.array("army").records()) army.emplace_back(troops);
}

int CivFortress::ownSoldiers() const {
    const auto own = std::ranges::find(army, uid, &StationedTroops::uid);
    return own == army.end() ? 0 : own->totalTroops;
}

int CivFortress::alliedMarches() const {
    return static_cast<int>(
        std::ranges::count_if(army, [&](const StationedTroops& troops) { return troops.uid != uid; }));
}

int CivFortress::alliedSoldiers() const {
    int sum = 0;
    // With 300 soldiers of the owner and allied troops of 200 and 150, the sum is 350.
    for (const StationedTroops& troops : army) sum += troops.uid == uid ? 0 : troops.totalTroops;
    return sum;
}

CivFortressLevel::CivFortressLevel(const Dictionary& row)
    : level(row.integer("level")),
      wood(row.number("wood")),
      iron(row.number("iron")),
      integral(row.number("integral")),
      time(row.integer("time")),
      storage_ceiling(row.integer("storage_ceiling")),
      plunder_number(row.integer("plunder_number")),
      plunder_times(row.integer("plunder_times")),
      garrison_quantity(row.integer("garrison_quantity")),
      soldier_max(row.integer("soldier_max")),
      value_f(row.integer("value_f")),
      day_output(row.text("day_output")) {}

CivFortressRelation relationTo(const std::string& uid, const std::string& allianceId) {
    const PlayerInfo player = GlobalData::playerInfo();
    // Tested before the alliance, as the player's own fortress usually carries his own alliance
    // too.
    if (uid == player.uid()) return CivFortressRelation::Own;
    // Two players without an alliance are no allies.
    const bool isAlly = !allianceId.empty() && allianceId == player.allianceId();
    return isAlly ? CivFortressRelation::Ally : CivFortressRelation::Other;
}
