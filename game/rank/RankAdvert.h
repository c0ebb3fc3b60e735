// The picture with which an event advertises its rankings.
#pragma once

#include <string>

class Node;

/// Shows the event's own picture in place of the usual one, once it is downloaded. `type` is its number.
void showRankAdvert(Node& place, Node& usual, const std::string& activityId, const std::string& type);
