// Troops in the buildings that kingdoms hold in the neutral land. The others' stand in "garrison" of a tile's record,
// the player's own are his marches to it: calling one back takes it out.
#pragma once

#include "host/Value.h"

class LocalHost;

/// The record of a tile where the player is; empty when there is none.
Dictionary buildingAt(LocalHost& host, int index);
/// Everybody who may stay there, also those on their way, in the order of screens: "uuid", "uid", "name", "serverId",
/// "totalTroops", "soldiers", and "arrivalTime" in milliseconds.
Array garrisonAt(LocalHost& host, int index);
int troopsOf(const Array& armies);
/// All soldiers who hold a building or a mine.
int guardsAt(LocalHost& host, int index);
/// How many plain soldiers the player's march is worth: his troops may strike harder and stand firmer.
int strengthOf(const Dictionary& march);
/// A march that has come stays until it is called back.
bool stay(Dictionary march);
