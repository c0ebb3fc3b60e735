// What the mails tell.
#pragma once

#include "host/Notification.h"

/// A mail's reward was claimed.
constexpr Notification kMailRewardClaimed{"mail_reward_get"};
/// The title that a mail offers was given: its button goes.
constexpr Notification kNicknameGiven{"mail.remove.nicknamebutton"};
