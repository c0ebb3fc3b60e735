// Requests to the game server that need no class of their own.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "host/Value.h"

/// Sends a request. `onReply` gets the parameters of a successful reply; a refusal is shown to the player. For `about` see
/// `LuaCommandBase::send`.
void request(std::string_view name, const Dictionary& params = {},
             std::function<void(const Dictionary& reply)> onReply = {}, const std::string& about = {});
/// A question of a screen that only shows the reply: each press sends it, and once the screen is gone only a refusal is
/// told.
void request(const Object* screen, std::string_view name, const Dictionary& params,
             std::function<void(const Dictionary& reply)> onReply);
/// A `StrictCommand`. `refused` takes a refusal in place of the usual hint.
void strictRequest(std::string_view name, const Dictionary& params,
                   std::function<void(const Dictionary& reply)> onReply,
                   std::function<void(const Dictionary& refusal)> refused = {}, const std::string& about = {});
/// For a refusal that nobody has to hear of.
inline void ignoreRefusal(const Dictionary&) {}
/// One of this name has no answer yet, whatever it asks for: for a sign that goes after a refusal, too.
bool isRequested(std::string_view name);
