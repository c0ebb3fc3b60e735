#include "game/anniversary3/anniversary3cmd.h"

#include "host/CCSafeNotificationCenter.h"

void Anniversary3Cmd::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(kFeastData, params);
}

void Anniversary3CakeCmd::onReply(const Dictionary&) { CCSafeNotificationCenter::postNotification(kFeastCake); }

void Anniversary3BoxCmd::onReply(const Dictionary& params) {
    Dictionary told = params;
    told.set("box_index", getData()["boxIdx"]);
    CCSafeNotificationCenter::postNotification(kFeastBox, told);
}
