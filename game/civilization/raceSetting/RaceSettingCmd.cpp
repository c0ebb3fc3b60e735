/*
 * Takes in the answer to a choice. The reply is announced even when it is a refusal; only a
 * success stores the type, then sets the host's race, then tells the chooser.
 */
#include "game/civilization/raceSetting/RaceSettingCmd.h"

#include "game/civilization/CivilizationController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/DynamicUpdateController.h"

void RaceSettingCmd::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(kRaceSettingRefresh, params);
    if (params.integer("success") != 1) return;
    civilizations().setCivilizationType(type_);
    // The host counts civilizations from 0.
    const int art = DynamicUpdateController::SetRaceType(type_ - 1);
    chosen_(art);
    if (art == RaceArt::Loading || art == RaceArt::Ready) civilizations().getPrestigeDonateInfo();
}
