// Requests that spend or change a thing of which there is one: a hero's ring, a dragon's skill.
#pragma once

#include <memory>
#include <string>

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

/// Sends a request about `subject`, such as "dragon skill 12": `sendAbout(slot, std::make_shared<ChangeSkillCmd>(...))`.
/// Until it is answered nothing else about that goes out, whatever button, row or page asks: then this is false, and the
/// player is told.
bool sendAbout(const std::string& subject, const std::shared_ptr<LuaCommandBase>& request);

/// No answer has come in time, with the subject: nobody knows whether it was carried out. A page that shows how that
/// stands asks again.
constexpr Notification kAnswerLost{"answer_lost"};
