#include "game/Glory6/StrengthenCommands.h"

#include "game/Glory6/Glory6Manager.h"
#include "game/Glory6/Glory6Notifications.h"
#include "host/CCSafeNotificationCenter.h"

void Glory6StrengthenInfoCmd::onReply(const Dictionary& params) {
    glory().RefreshArmyData(params.array("skillInfos"), params.integer("count"));
    CCSafeNotificationCenter::postNotification(kSkillsArrived, params);
}

std::shared_ptr<Glory6StrengthenMakeCmd> Glory6StrengthenMakeCmd::create(const std::string& uuid) {
    auto command = std::make_shared<Glory6StrengthenMakeCmd>();
    command->putParam("uuid", uuid);
    return command;
}

void Glory6StrengthenMakeCmd::onReply(const Dictionary& params) {
    glory().RefreshArmyData(Array{params}, params.integer("count"));
    CCSafeNotificationCenter::postNotification(kStrengthened, params);
    CCSafeNotificationCenter::postNotification(kSkillsChanged);
}
