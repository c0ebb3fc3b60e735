// Host events with sample data: what the index opens, the tour visits and the rough-data test bends.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "host/Value.h"

/// All files of a folder of `data/` as one dictionary, with times counted from the world clock.
Dictionary readTogether(const std::string& folder);

/// The data that `data/events/` gives for an event; nothing for an event without one.
Value sampleOf(std::string_view event);
/// Events, sub-events ("event/key") and pushes that have sample data.
std::vector<std::string> sampleNames();
/// The events that open a screen, in alphabetical order.
std::vector<std::string> eventsThatOpen();
void fireWithSample(const std::string& event);
