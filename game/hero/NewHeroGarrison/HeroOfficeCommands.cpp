#include "game/hero/NewHeroGarrison/HeroOfficeCommands.h"

#include <memory>

#include "CommonLib/Config.h"
#include "game/Login.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "host/CCSafeNotificationCenter.h"

namespace {

/// The office whose holder the host shows on the castle.
constexpr int kCastleOffice = 53830;

const LoginRows steps{
    // The offices' bonuses count from the start, not only once their screen has been opened.
    {LoginStep::HeroOffices,
     [](const Dictionary&) {
         if (isFunOpenByKey("general_official")) std::make_shared<HeroOfficeCmd>()->send();
     }},
};

}  // namespace

void HeroOfficeCmd::onReply(const Dictionary& params) {
    heroes().refreshOfficeInfo(params.array("heroOffice"));
    CCSafeNotificationCenter::postNotification(kOfficesTold, params);
}

void HeroSeatCmd::onReply(const Dictionary& params) {
    heroes().refreshOfficeInfo(params.array("heroOffice"));
    CCSafeNotificationCenter::postNotification(kOfficesChanged, params);
    if (heroes().getOfficeById(kCastleOffice)) CCSafeNotificationCenter::postNotification(kGuardsChanged);
}
