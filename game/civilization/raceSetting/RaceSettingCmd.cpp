#include "game/civilization/raceSetting/RaceSettingCmd.h"

#include "game/civilization/CivilizationController.h"
#include "game/civilization/raceSetting/RaceChoice.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/DynamicUpdateController.h"

void RaceSettingCmd::onReply(const Dictionary& params) {
    if (params.integer("success") != 1) return;
    CivilizationController::getInstance().setCivilizationType(type_);
    const Dictionary told = params.copy();
    // The host counts civilizations from 0.
    Dictionary(told).set("art", DynamicUpdateController::SetRaceType(type_ - 1));
    CCSafeNotificationCenter::postNotification(kRaceSettingRefresh, told);
}
