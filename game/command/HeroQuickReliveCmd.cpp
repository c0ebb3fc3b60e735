#include "game/command/HeroQuickReliveCmd.h"

#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "host/CCSafeNotificationCenter.h"

std::shared_ptr<HeroQuickReliveCmd> HeroQuickReliveCmd::create(const std::string& heroId) {
    auto command = std::make_shared<HeroQuickReliveCmd>();
    command->putParam("generalid", heroId);
    return command;
}

void HeroQuickReliveCmd::onReply(const Dictionary& params) {
    heroes().initHeroInfo(params);
    CCSafeNotificationCenter::postNotification(kHeroesChanged);
}
