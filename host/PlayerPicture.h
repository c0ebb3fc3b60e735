// The pictures that the player chose for his lord: names of frames.
#pragma once

#include <string>

#include "host/PlayerInfo.h"

namespace GlobalData {

inline std::string playerHead() { return playerInfo().call<std::string>("getPic"); }
inline std::string playerBody() { return playerInfo().call<std::string>("getBodyPic"); }

}  // namespace GlobalData
