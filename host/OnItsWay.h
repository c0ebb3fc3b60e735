// Orders that the host carries out by itself and hasn't answered yet.
#pragma once

#include <initializer_list>
#include <string>

#include "host/Notification.h"

/// For what can be had once: a second order before the answer would pay for it again. The host may refuse without a word,
/// so that none waits for more than three seconds, nor longer than to the next screen.
class OnItsWay {
public:
    /// Before an order is given: false when it is on its way already, and then the player is told. Any of `answers` ends it.
    static bool begin(const std::string& order, std::initializer_list<Notification> answers = {});
    /// The same for what follows another order.
    static bool isFree(const std::string& order);
    static void end(const std::string& order);
    /// A screen opens, or another player comes: what is ordered then is ordered anew.
    static void forget();
};
