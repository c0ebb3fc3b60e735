// What the two popups of events do alike: tell an event's story and open what its button leads to.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "game/controller/ActivityController.h"

namespace activityActions {

/// The event's "exchange": what its button does.
constexpr std::string_view kExchange = "1", kNewExchange = "2", kVote = "10", kSong = "11", kRecall = "12",
                           kJigsaw = "13", kShares = "14", kWorldMap = "15", kHospital = "16";

constexpr std::string_view kLuckyDay = "57091";

/// The story of the lucky day tells its uses; any other event has a text.
std::string story(const ActivityEventObj& event);
/// The song is only for players who read traditional Chinese.
bool offersSong();
/// Opens the screen of one of the first four kinds, over the event's popup or in its place. False when the kind has
/// none; a screen that can't be built leaves the popup as it is.
enum class Where : std::uint8_t { Over, InPlace };
bool open(const ActivityEventObj& event, Where where);

}  // namespace activityActions
