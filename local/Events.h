// Events that end: until then they can be played, and then each place in their rankings gets its prizes.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "host/Value.h"

class LocalHost;

/// The host's own record of an event; empty when it lists none.
Dictionary eventOf(LocalHost& host, std::string_view event);
/// The refusal for what comes after an event's end; nothing while it runs:
/// `if (const Value no = refusalAfter(host, kEvent)) return no;`
Value refusalAfter(LocalHost& host, std::string_view event);
/// Runs once at the end of each run of an event. A neutral land's cycle, a week and a day have clocks of their own
/// (`NeutralLand::atPhase`, `Player::eachWeek`, `Player::eachDay`).
void whenOver(LocalHost& host, const std::string& event, std::function<void()> end);
/// The same for one that is no activity. `endTime` in seconds, 0 without one.
void whenOver(LocalHost& host, std::function<double()> endTime, std::function<void()> end);

/// The rows of a ranking by one of their numbers, the highest first.
Array rankedBy(std::string_view key, const Array& rows);
/// The place of who has this "uid", -1 when he has none.
int placeIn(const Array& ranking, std::string_view uid);
/// "item;count|item;count" as rewards.
Array prizesIn(const std::string& list);
/// Pays what a place in a ranking has won, and tells of it in a letter. Without prizes nothing is said.
void payPlace(LocalHost& host, const std::string& ranking, int place, const Array& prizes);
