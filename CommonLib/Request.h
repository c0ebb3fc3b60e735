// Requests to the game server that need no class of their own.
#pragma once

#include <functional>
#include <string_view>

#include "host/Value.h"

/// Sends a request. `onReply` gets the parameters of a successful reply; a refusal is shown to the player.
void request(std::string_view name, const Dictionary& params = {},
             std::function<void(const Dictionary& reply)> onReply = {});
/// The same from a screen that only shows the reply: once it is gone, only a refusal is told.
void request(const Object* screen, std::string_view name, const Dictionary& params,
             std::function<void(const Dictionary& reply)> onReply);
