/*
 * Takes in the answers to three dismissal commands and writes the new numbers into the host's army
 * records. isAnsweredBy picks the replies by command name, and handleReceive then either shows an
 * error or updates the records. The notifications go out last, so that listeners read the new
 * numbers.
 */
#include "game/command/fireandcomman.h"

#include "CommonLib/Lang.h"
#include "host/ArmyInfo.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/Notifications.h"

bool fireandcomman::isAnsweredBy(const Dictionary& reply) const {
    const std::string command = reply.text("cmd");
    return command == "army.fire" || command == "fort.destory" || command == "hospital.fire";
}

bool fireandcomman::handleReceive(const Dictionary& reply) {
    if (!isAnsweredBy(reply)) return false;
    const bool isArmy = reply.text("cmd") == "army.fire", isFort = reply.text("cmd") == "fort.destory";

    const Dictionary params = reply.dictionary("params");
    if (const std::string error = params.text("errorCode"); !error.empty()) {
        CCCommonUtilsForLua::flyText(getLang(error));
        // An error still counts as handled; false is for replies to other commands.
        return true;
    }
    if (isArmy || isFort) {
        const std::string id = params.text("id");
        const ArmyInfo kind = isArmy ? ArmyInfo::byId(id) : ArmyInfo(ArmyInfo::fortList()[id]);
        // Without "free" in the reply the old number stays.
        if (params.has("free")) kind.setFree(params.integer64("free"));
    } else {
        const Dictionary wounded = ArmyInfo::treatList();
        for (const Dictionary& entry : params.array("hospital").records()) {
            ArmyInfo(wounded[entry.text("id")]).setDead(entry.integer64("dead"));
        }
    }
    for (const Notification name : {ARMY_NUM_CHANGE, MSG_TROOPS_CHANGE, MSG_UPDATE_ARMY_DATA}) {
        CCSafeNotificationCenter::postNotification(name);
    }
    return true;
}
