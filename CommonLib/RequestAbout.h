// A request that needs no class of its own, about a thing of which there is one: a gift that is claimed once, a draw.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "host/Value.h"

/// `request` (`Request.h`) with the rules of `sendAbout` (`SendAbout.h`): nothing else about `subject` goes out until it is
/// answered, and `kAnswerLost` tells when no answer has come.
bool requestAbout(const std::string& subject, std::string_view name, const Dictionary& params,
                  std::function<void(const Dictionary& reply)> onReply);
