// What the rows of the quest list tell their screen.
#pragma once

#include "host/Notification.h"

/// A claimed quest brings a resource, which falls over the list: its `RewardTypeConfig`.
constexpr Notification MSG_PLAY_DROP_RD{"msg.play.drop.rd"};
