// The pictures that the player chose for his lord: names of frames.
#pragma once

#include <string>

#include "host/PlayerInfo.h"

namespace GlobalData {

inline std::string playerHead() { return playerInfo().call<std::string>("getPic"); }
/// The built-in one without ".png"; empty for the usual head.
inline std::string builtInHead() { return playerInfo().get<std::string>("pic"); }
/// Of the one that he has uploaded; 0 for none.
inline int headVersion() { return playerInfo().get<int>("picVer"); }
/// The address of the one that he has uploaded; empty for none.
inline std::string uploadedHead() {
    const PlayerInfo player = playerInfo();
    return player.call<bool>("isUseCustomPic") ? player.call<std::string>("getCustomPicUrl") : std::string();
}
inline std::string playerBody() { return playerInfo().call<std::string>("getBodyPic"); }

}  // namespace GlobalData
