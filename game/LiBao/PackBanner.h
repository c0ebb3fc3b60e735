// The small banner of gift packs that other screens place.
#pragma once

#include <string>

class Node;

/// The packs of a place, in the middle of `holder`; false when there are none.
bool addPackBanner(Node& holder, const std::string& showType);
