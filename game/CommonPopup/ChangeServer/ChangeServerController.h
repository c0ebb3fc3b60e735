// The move of the player's account to another kingdom.
#pragma once

#include <functional>

#include "engine/Node.h"
#include "host/Value.h"

namespace ChangeServerController {

/// What a move takes.
constexpr int kTransferItem = 211094;
/// A tap on the icon shows where to get more of them.
void tellWaysToGet(Node& addIcon);

/// Asks how things stand: when the cool-down ends, what the next move costs, and which kingdoms there are.
void getInfo(const Object* screen, std::function<void(const Dictionary& reply)> taken);
/// Sends the account there. The game follows it by itself, whatever is open by then. `answered` hears of an answer that
/// says something. False when another move is still on its way.
bool transfer(int serverId, std::function<void()> answered);

}  // namespace ChangeServerController
