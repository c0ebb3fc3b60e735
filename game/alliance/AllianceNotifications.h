// What changes in the sciences of the player's alliance.
#pragma once

#include "host/Notification.h"

// Posted by the host.
/// The player's contribution has changed.
constexpr Notification MSG_AL_SCIENCE_POINT{"msg_al_science_point"};
/// A science has changed: its id.
constexpr Notification MSG_AL_SCIENCE_PUSH{"msg_al_science_push"};
/// Offers, progress or the time until the next donation have changed.
constexpr Notification MSG_SCIENCE_DONATE{"msg_science_donate"};

// Posted here.
/// A floor of the tree is opened or closed: its number.
constexpr Notification MSG_UPDATE_ALL_SC_DA{"msg_update_all_sc_da"};
/// The player looks at this science, and comes back to it when it sends him for resources.
constexpr Notification MSG_SCIENCE_LACKOF_RESOURCE{"msg_science_lackof_resource"};
constexpr Notification MSG_SCIENCE_DATA_REFRESH{"msg.science.data.refresh"};
/// A recommendation was made or withdrawn: "m_scienceId" and "m_isuse".
constexpr Notification MSG_RECOMMEND_AL_SCIENCE{"msg.recommend.al.science"};
