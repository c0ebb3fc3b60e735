// What the lord's talents and skills tell.
#pragma once

#include "host/Notification.h"

// Talents. With the talent's id, which is empty when a whole tree was saved.
constexpr Notification kTalentSaved{"saveSkillSuccess"};
constexpr Notification kTalentNotSaved{"saveSkillFAIL"};
/// A talent was raised, and its popup closed: to its highest level (with its id), or not.
constexpr Notification kTalentMastered{"generalUnlockSkillUpdate"};
constexpr Notification kTalentsChanged{"generalSkillUpdate"};
/// The points of a page come free: they are still in their talents.
constexpr Notification kPageReset{"Skill_Reset_Effect"};
/// The other talent page was asked for: the reply, with "gold" when it is in use now.
constexpr Notification kPageSwitched{"GeneralSkillSwitch_back"};
constexpr Notification kTreeExchanged{"generalAbilityReset"};

// Active skills.
/// The reply, with the skill asked for as "cacheSkillId".
constexpr Notification kLordSkillUsed{"msg_useskillcmd_success"};
constexpr Notification kLordSkillRefused{"msg_useskillcmd_fail"};
/// A skill was switched off: its id.
constexpr Notification kLordSkillEnded{"msg_cancelskillcmd_back"};
/// The same for the host.
constexpr Notification kHostSkillEnded{"skill.del"};
/// The dragons' skills arrived; one of them was used: its id.
constexpr Notification kDragonSkillsArrived{"msg_dragonactiveskill_data_back"};
constexpr Notification kDragonSkillUsed{"msg_dragonactiveskill_use_back"};

/// Another category of the list of skills is shown.
constexpr Notification kSkillTagTouched{"msg_skill_tag_touched"};

// Heard by the host alone: what the city shows, and the player's stamina.
constexpr Notification kShowHarvest{"msg_change_scence_and_show_harvest"};
constexpr Notification kShowTraps{"msg_show_fort_skill_effect"};
constexpr Notification kStaminaGained{"msg_stamine_add_eff"};
constexpr Notification kStaminaChanged{"msg_currentStamine"};
