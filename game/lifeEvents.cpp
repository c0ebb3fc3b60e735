// The host events that carry the life of a login, from the data before the game to the purge.
#include "CommonLib/ContentPackage.h"
#include "CommonLib/Controller.h"
#include "CommonLib/Events.h"
#include "CommonLib/debug.h"
#include "game/ImperialScene/ImperialNotifications.h"
#include "game/Login.h"
#include "host/CCSafeNotificationCenter.h"

namespace {

/// The ground under a city's skin that a downloaded package brings: it places itself and answers whether it did.
void showAvatarGround(Dictionary data) {
    using Create = bool();
    const auto create = contentPackage::function<Create>(data.text("name"), "avatarGroundPlus", "createAvatarGround");
    data.set("ret", create && create());
}

const EventRows events{
    {"init_preEnterGame_data", ignoringData<[] { login::run(LoginStep::BeforeGame); }>},
    {"init_data", withData<[](const Dictionary& login) { login::run(LoginStep::LoginData, login); }>},
    {"initConfigData", withData<[](const Dictionary& config) { login::run(LoginStep::ConfigData, config); }>},
    {"data_init_end", ignoringData<[] {
         login::run(LoginStep::DataEnd);
         CCSafeNotificationCenter::postNotification(kLoginDataReady);
     }>},
    {"purge_controller", ignoringData<[] { controllers::purge(); }>},
    {"set_lua_debug_flag", withData<[](const Dictionary& data) {
         if (data.has("debug")) LUA_DEBUG = data.integer("debug");
     }>},
    {"show_avatar_ground", withData<showAvatarGround>},
};

}  // namespace
