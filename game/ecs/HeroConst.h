// What every fight of the hero hall's heroes shares: camps, seats and the notifications that tell their screens.
#pragma once

#include "host/Notification.h"

/// The idle fight has no camps, only seats. Reports may name others, from 0 on.
enum class CampType { None = -1, Player = 1, Monster = 2 };

/// In the idle fight heroes sit below it and monsters from it on.
constexpr int kMonsterSeatIdxBegin = 11;

/// A pass of a fighter's animation has ended; an array of its name and the fighter's entity id.
constexpr Notification Msg_Animation_Play_End{"Msg_Animation_Play_End"};
/// The replay is over: close it now, or when the won rewards have flown in.
constexpr Notification Msg_Challenge_Close_View{"Msg_Challenge_Close_View"};
constexpr Notification Msg_Challenge_DelayClose_View{"Msg_Challenge_DelayClose_View"};
