/*
 * Reads the hero data from the reply before posting kHeroesChanged, so that listeners find the new
 * state.
 */
#include "game/command/HeroQuickReliveCmd.h"

#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "host/CCSafeNotificationCenter.h"

void HeroQuickReliveCmd::onReply(const Dictionary& params) {
    heroes().initHeroInfo(params);
    CCSafeNotificationCenter::postNotification(kHeroesChanged);
}
