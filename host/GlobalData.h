// For branches that were begun before this header was split: include the theme that you need instead.
#pragma once

#include "host/GameClock.h"
#include "host/GameSettings.h"
#include "host/PlayerInfo.h"
#include "host/ResourceInfo.h"
#include "host/RewardData.h"
#include "host/SacrificeInfo.h"
#include "host/ServerInfo.h"
