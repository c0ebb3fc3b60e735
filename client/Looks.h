// What a player would frown at on a screen, as far as a program can tell: texts off the window or over each other, and
// buttons that a list cuts off.
#pragma once

#include <set>
#include <string>

#include "engine/Node.h"

/// One line for each fault, in the words that the player reads.
std::set<std::string> looksWrong(Node& screen);
