// What is tried out in copies of the game has in common: time that passes quickly, orders, refusals and the purse.
#pragma once

#include <set>
#include <string>

#include "host/Value.h"

/// In frames so long that thousands of trials take seconds.
void letPass(double seconds);

/// What the player has: "gold", the resources by name, and each "item ID".
Dictionary purse();

/// The line of the journal asks the server for something, also by way of the host.
bool isOrder(const std::string& line);
/// What a line of the journal calls or sends: "ToolController.useTool", or the command.
std::string orderOf(const std::string& line);
/// From now on the host refuses these once, and the server everything, until all is granted again.
void refuse(const std::set<std::string>& orders);
void grantAgain();
