// What the host knows of the player's balance account.
#pragma once

#include "host/PlayerInfo.h"

/// 0: nothing to show, 1: nothing was laid in, 2: interest waits.
inline void setBankStatus(int status) { GlobalData::playerInfo().set("bankStatus", status); }
