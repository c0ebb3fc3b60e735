// What changes in the sciences of the player's alliance.
#pragma once

#include "host/Notification.h"

// --- Posted by the host.
/// The player's contribution has changed.
constexpr Notification MSG_AL_SCIENCE_POINT{"msg_al_science_point"};
/// A science has changed: its id.
constexpr Notification MSG_AL_SCIENCE_PUSH{"msg_al_science_push"};
/// Offers, progress or the time until the next donation have changed.
constexpr Notification MSG_SCIENCE_DONATE{"msg_science_donate"};

// --- Posted here.
constexpr Notification MSG_SCIENCE_DATA_REFRESH{"msg.science.data.refresh"};
/// A recommendation was made or withdrawn: "m_scienceId" and "m_isuse".
constexpr Notification MSG_RECOMMEND_AL_SCIENCE{"msg.recommend.al.science"};
