/*
 * Feeds both replies of the wishing pool into the shared sacrificeInfo() and then posts the
 * outcome. A prayer's reply also brings the gold and resources that the player now has, which are
 * written before listeners are told.
 */
#include "game/command/SacrificeCommands.h"

#include "CommonLib/Request.h"
#include "game/sacrifice/Wish.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/ResourceInfo.h"

void SacrificeGetCommand::onReply(const Dictionary& params) {
    GlobalData::sacrificeInfo().parse(params);
    // This answer is none to a prayer that went out meanwhile.
    if (isRequested("user.pray")) GlobalData::sacrificeInfo().setDataReturn(false);
    CCSafeNotificationCenter::postNotification(kPrayInfo);
}

void SacrificeBuyCommand::onReply(const Dictionary& params) {
    GlobalData::sacrificeInfo().parse(params);
    if (params.has("goldRemain")) GlobalData::playerInfo().setGold(params.number("goldRemain"));
    // The reply names totals, not gains, and only the resources that it names are overwritten.
    for (const Wish& wish : kWishes) {
        if (params.has(wish.total)) GlobalData::resourceInfo().setAmount(wish.held, params.number(wish.total));
    }
    Dictionary result;
    // Without "hit" the result goes out empty. Note that the value is passed on under another key,
    // "hint".
    if (params.has("hit")) {
        result.set("hint", params.text("hit"));
        result.set("resource", params.text("resource"));
        result.set("num", params.text("num"));
    }
    CCSafeNotificationCenter::postNotification(MSG_CITY_RESOURCES_UPDATE);
    CCSafeNotificationCenter::postNotification(kPray, result);
}
