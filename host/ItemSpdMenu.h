// Which works the host's screens of speed-up items are for. The numbers are its own.
#pragma once

#include <string_view>

#include "host/HostObject.h"

/// By the member's name: `itemSpdMenu("ItemSpdMenu_Mate")`.
inline Value itemSpdMenu(std::string_view member) { return HostRef::named("ItemSpdMenu").get(member); }
