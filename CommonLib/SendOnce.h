// Requests that count once: a reward that is claimed, a card that is used.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "host/Value.h"

/// Sends a request about `subject`, as `sendAbout` does. When the server refuses, or its answer is late, an earlier one may
/// have been carried out: `renew` asks how things stand. A late answer reaches `onReply` all the same.
bool sendOnce(const std::string& subject, std::string_view name, const Dictionary& params,
              std::function<void(const Dictionary& reply)> onReply, std::function<void()> renew);
