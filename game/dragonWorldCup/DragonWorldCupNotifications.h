// What the dragon world cup tells: whoever shows its records reads them again from the manager.
#pragma once

#include "host/Notification.h"

/// Where the tournament stands.
constexpr Notification kWorldCupData{"dragon.worldcup.data.back"};
/// The alliance has signed up.
constexpr Notification kWorldCupSignedUp{"dragon.worldcup.signup.back"};
/// The times to choose from, and the choice.
constexpr Notification kWorldCupRooms{"dragon.worldcup.signup.time"};
constexpr Notification kWorldCupTimeChosen{"dragon.worldcup.signup.time.done"};
/// The roster; it was accepted as a whole; a member starts or no longer does: his uid.
constexpr Notification kWorldCupMembers{"dragon.worldcup.memberlist.data.back"};
constexpr Notification kWorldCupRosterSaved{"dragon.worldcup.memberlist.confirm.back"};
constexpr Notification kWorldCupMemberMoved{"dragon.worldcup.join.battle"};
constexpr Notification kWorldCupOpponent{"dragon.worldcup.matchInfo.back"};
constexpr Notification kWorldCupMatchTimes{"dragon.worldcup.kpmatch.info"};
constexpr Notification kWorldCupAllianceRecord{"dragon.worldcup.championDetail.back"};
constexpr Notification kWorldCupRankings{"dragon.worldcup.rank.info"};
/// What the group stage brings, and what the knockout or the final does.
constexpr Notification kWorldCupGroupRewards{"dragon.worldcup.group.reward"};
constexpr Notification kWorldCupRoundRewards{"dragon.worldcup.champion.reward"};
/// The player supports a team, which the record says already: the alliance's id.
constexpr Notification kWorldCupSupported{"dragon.worldcup.support.success"};
// These carry the reply.
constexpr Notification kWorldCupSupportRewards{"dragon.worldcup.support.reward"};
constexpr Notification kWorldCupShareRewards{"dragon.worldcup.share.reward"};
constexpr Notification kWorldCupHallOfFame{"dragon.worldcup.halloffame"};
constexpr Notification kWorldCupAllianceAnnounced{"dragon.worldcup.aliAnnounce"};
constexpr Notification kWorldCupPlayerAnnounced{"dragon.worldcup.mineAnnounce"};
