// What the heroes tell: whoever shows them reads them again.
#pragma once

#include "host/Notification.h"

/// Levels, states, skills or talents.
constexpr Notification kHeroesChanged{"hero_info_refresh"};
/// The list of heroes is to be shown anew: what it was opened with.
constexpr Notification kHeroListChanged{"Hero_Info_Refresh_MainList"};
/// A breakthrough.
constexpr Notification kBreakthrough{"hero_info_back_breach"};
/// A new star: the hero id.
constexpr Notification kStarRaised{"hero_info_back_upstar"};
/// A base skill was raised: the skill id.
constexpr Notification kBaseSkillRaised{"hero_info_back_upskill"};
/// Refining: new values, new kinds, activated, rolled back, a slot locked.
constexpr Notification kRefineValues{"hero_refine_SX"};
constexpr Notification kRefineKinds{"hero_refine_CZ"};
constexpr Notification kRefineActivated{"hero_refine_active"};
constexpr Notification kRefineRolledBack{"hero_info_back_refresh"};
constexpr Notification kRefineLocked{"hero_info_lock_refresh"};
/// New values would replace better ones that aren't saved: the player is reminded.
constexpr Notification kRemindToSave{"hero_info_onBackTipsPost"};
/// The player wants the refined values saved.
constexpr Notification kSaveRefined{"hero_info_onBackPost"};
/// Fragments were bought.
constexpr Notification kFragmentsChanged{"hero_fregment_refresh"};
/// Prisoners.
constexpr Notification kPrisonersChanged{"hero_prisoner_info_refresh"};
/// An active skill was used.
constexpr Notification kSkillUsed{"msg_post_use_skill_result"};
/// For the host: other heroes guard its buildings or hold the offices of these.
constexpr Notification kGuardsChanged{"UpdateGarrisonHeroState"};
