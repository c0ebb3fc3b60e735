// The host events that carry the life of a login, from the data before the game to the purge.
#include "CommonLib/ContentPackage.h"
#include "CommonLib/Events.h"
#include "CommonLib/Lifecycle.h"
#include "CommonLib/debug.h"
#include "host/CCSafeNotificationCenter.h"

namespace {

/// The ground under a city's skin that a downloaded package brings: it places itself and answers whether it did.
void showAvatarGround(Dictionary data) {
    using Create = bool();
    const auto create = contentPackage::function<Create>(data.text("name"), "avatarGroundPlus", "createAvatarGround");
    data.set("ret", create && create());
}

const EventRow events[] = {
    {"init_preEnterGame_data", ignoringData<[] { lifecycle::run(Moment::BeforeGame); }>},
    {"init_data", withData<[](const Dictionary& login) { lifecycle::run(Moment::LoginData, login); }>},
    {"initConfigData", withData<[](const Dictionary& config) { lifecycle::run(Moment::ConfigData, config); }>},
    {"data_init_end", ignoringData<[] {
         lifecycle::run(Moment::DataEnd);
         CCSafeNotificationCenter::postNotification("notify_data_init_end");
     }>},
    {"purge_controller", ignoringData<[] { lifecycle::run(Moment::Purge); }>},
    {"set_lua_debug_flag", withData<[](const Dictionary& data) {
         if (data.has("debug")) LUA_DEBUG = data.integer("debug");
     }>},
    {"show_avatar_ground", withData<showAvatarGround>},
};
const EventRows eventRows(EventTable::first(), events);

}  // namespace
