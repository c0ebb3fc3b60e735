/*
 * Stores the server's replies about the wall in CityWall first and notifies the listeners
 * afterwards, so that they read the new state.
 */
#include "game/cityDefense/CityDefenseCommands.h"

#include "game/cityDefense/WallFire.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CityWall.h"
#include "host/Notifications.h"
#include "host/QueueController.h"
#include "host/WorldController.h"

void AddDefenseCommand::onReply(const Dictionary& reply) {
    if (reply.has("cityDefValue")) CityWall::setCityDefenseVal(reply.number("cityDefValue"));
    if (reply.has("lastCityDefTime")) {
        CityWall::setCityLastUpdateDefenseStamp(reply.number("lastCityDefTime"));
        // wallLeft() subtracts the loss since this stamp, so points that burned before the reply
        // are not taken off the new value again.
        CityWall::setCityStartFireStamp(WorldController::getTime());
    }
    if (reply.text("recover") == "isBlackLand") host::QueueController::setAutoRepairedOnBlackLand();
    CCSafeNotificationCenter::postNotification(kWallRepaired, reply);
}

void BuyCityDefCommand::onReply(const Dictionary& reply) {
    // Without cityDef the wall keeps what wallLeft() gives. That must be read before the stamps
    // below move, because they bring its loss to 0.
    CityWall::setCityDefenseVal(reply.number("cityDef", WallFire::wallLeft()));
    if (reply.has("lastCityDefTime")) CityWall::setCityLastUpdateDefenseStamp(reply.number("lastCityDefTime"));
    const double now = WorldController::getTime();
    CityWall::setCityStartFireStamp(now);
    // A fire that ends now no longer counts as burning.
    CityWall::setCityFireStamp(now);
    CCSafeNotificationCenter::postNotification(kFireIsOut, reply);
    CCSafeNotificationCenter::postNotification(MSG_SHOW_CITY_FIRE);
}
