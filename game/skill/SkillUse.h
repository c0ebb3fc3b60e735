// Using an active skill: what may stand against it, the request, and where one is learned. Skills go by their ids, so
// that a question still means the same one when the list behind it has changed.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "host/Value.h"

namespace skillUse {

/// What was pressed for a skill. It goes off when the request goes out.
using Pressed = std::shared_ptr<Control>;

/// What a skill's button does: uses it, asks in which way, or ends one that is on.
void press(const std::string& skillId, const Pressed& button = {});
/// Uses a skill of the lord's after all checks; `withItem` spends its item when there is one. The list of skills knows
/// nothing of the throne wars.
void useOfLord(const std::string& skillId, bool withItem, const Pressed& button, bool isFromList = false);
void end(const std::string& skillId, const Pressed& button);
/// Leads to where it is learned. What is open closes only for something else.
void learn(const std::string& skillId);
/// Opens another screen in place of everything that is open; without it all stays.
NodePtr openInstead(std::string_view screen, const Args& arguments);

/// What follows a use: what it has brought, its messages and changes of the scene.
void showOutcome(const Dictionary& reply);

}  // namespace skillUse
