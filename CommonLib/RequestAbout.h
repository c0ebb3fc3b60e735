// A request that needs no class of its own, about a thing of which there is one: a gift that is claimed once, a draw.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "host/Value.h"

/// `request` (`Request.h`) with the rules of `sendAbout` (`SendAbout.h`): nothing else about `subject` goes out until it is
/// answered. When the server refuses, or no answer comes in time, an earlier request may have been carried out: `renew`
/// asks how things stand. A late answer reaches `onReply` all the same.
bool requestAbout(const std::string& subject, std::string_view name, const Dictionary& params,
                  std::function<void(const Dictionary& reply)> onReply, std::function<void()> renew = {});
