// What the pet dragons tell beside `MSG_DRAGON_REFRESH_VIEW`.
#pragma once

#include "host/Notification.h"

/// All dragons were loaded, or another one is active.
constexpr Notification MSG_DRAGON_ACTIVE_CHANGED{"msg_dragon_active_changed"};
/// The skills were loaded.
constexpr Notification DRAGON_SKILL_REFRESH_VIEW{"dragonSkill_refresh_view"};
/// The active dragon has something to say.
constexpr Notification MSG_DRAGON_SHOW_BUBBLE{"msg_dragon_show_bubble"};
/// The active dragon's egg was tapped for the first and for the second time.
constexpr Notification MSG_DRAGON_CLICK_EGG{"msg_dragon_click_egg"};
constexpr Notification MSG_DRAGON_BORNING{"msg_dragon_borning"};
/// Something that takes time ends at another moment.
constexpr Notification MSG_QUEUE_TIME_UPDATE{"msg_queue_time_update"};
/// A dragon has risen in level.
constexpr Notification MSG_DRAGON_UPGRADE_VIEW{"msg_dragon_upgrade_view"};
/// A page of the cave wants to be closed.
constexpr Notification MSG_DRAGON_CAVE_RETURN{"msg_dragon_cave_return"};

// Talent skills: with the skill's id.
constexpr Notification kDragonSkillUnlocked{"msg_dragonactiveskill_unlock_back"};
constexpr Notification kDragonSkillFed{"msg_dragonactiveskill_feed_back"};
/// Another one was chosen in the cave.
constexpr Notification kDragonTalentChosen{"MSG_DRAGONACTIVECELL_TOUCHED"};

// Skills in the slots: with the skill's uuid.
/// Another slot was chosen.
constexpr Notification kDragonSlotChosen{"dragonSkillIconCell_selected"};
/// A skill shall be eaten, was taken in among those, or shall be spared ("all" for every one).
constexpr Notification kDragonFoodAdded{"dragonSkill_cell_select"};
constexpr Notification kDragonFoodTaken{"dragonSkill_cell_change"};
constexpr Notification kDragonFoodSpared{"dragonSkill_cell_deselect"};

/// Something was bought with dragon pieces.
constexpr Notification MSG_DRAGON_STORE_CHANGE{"msg_dragon_store_change"};
