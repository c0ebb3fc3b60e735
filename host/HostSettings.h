// What the player sets and the host keeps or carries out itself.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"

/// What the host's chat is asked to do.
enum class ChatService : int {
    MusicStopped = 1,
    CleanDatabase = 2,
    FlagChanged = 3,
};

namespace hostSettings {

inline void callChatServericeFunByID(ChatService service) {
    HostRef::named("CCCommonUtilsForLua").call("callChatServericeFunByID", static_cast<int>(service));
}

/// The signs of the kingdom's offices are small on the world map.
inline bool isOfficerPicSmall(std::string_view uid) {
    return HostRef::named("CCCommonUtilsForLua").call<bool>("isOfficerPicSmall", uid);
}
inline void setOfficerPicSmall(std::string_view uid, bool isSmall) {
    HostRef::named("CCCommonUtilsForLua").call("setOfficerPicSmall", uid, isSmall);
}
/// The world map shows its 3D effects.
inline void setGis3dWorld(bool isOn) { HostRef::named("CCCommonUtilsForLua").call("setGis3dWorld", isOn); }

/// What others forge scrolls through the forge.
inline void setScrollEquipSwitch(bool isOn) {
    HostRef::named("EquipmentController").call("setScrollEquipSwitch", isOn ? 1 : 0);
}

/// The world map shows castles in their skins.
inline bool getCastleSkinSwitch() { return HostRef::named("WorldController").call<bool>("getCastleSkinSwitch"); }
inline void setCastleSkinSwitch(bool isOn) { HostRef::named("WorldController").call("setCastleSkinSwitch", isOn); }

/// The resources of the higher VIP come by themselves.
inline bool svipReceiveRes() { return HostRef::named("ToolController").get<bool>("svipReceiveRes"); }
inline void startSetSvipReceiveRes(bool isOn) {
    HostRef::named("ToolController").call("startSetSvipReceiveRes", isOn ? 1 : 0);
}

/// Finer art may be fetched over the mobile network.
inline void set3GDownRes(bool isAllowed) {
    HostRef::named("DynamicResourceController2").call("set3GDownRes", isAllowed);
}
/// A value that the host keeps between starts.
inline void setCache(std::string_view key, std::string_view value) {
    HostRef::named("DynamicResourceController2").call("setCache", key, value);
}

/// Treasures may be shown in the alliance's chat.
inline bool isChatShareOpen() { return HostRef::named("AllianceDailyController").call<bool>("isChatShareOpen"); }

/// The name of the music that belongs to the present scene.
inline std::string backgroundMusic() {
    return HostRef::named("SoundController").call<HostRef>("sharedSound").call<std::string>("getBG_NAME");
}
inline void loadMusicByName(std::string_view music) {
    HostRef::named("SoundController").call("loadMusicByName", music);
}

/// The main screen goes out of sight, for a picture of the city.
inline void UIHide() { HostRef::named("UIComponent").call("UIHide"); }

}  // namespace hostSettings
