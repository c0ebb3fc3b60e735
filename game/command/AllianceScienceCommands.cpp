#include "game/command/AllianceScienceCommands.h"

#include "game/alliance/AllianceNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GlobalDataObject.h"
#include "host/ScienceController.h"

void ScienceDataInitCmd::onReply(const Dictionary& params) {
    const auto own = GlobalData::object().get<HostRef>("scienceInfo");
    own.call("initSelf");
    if (params.has("science")) {
        own.call("initScienceState", params.dictionary("science"));
        CCSafeNotificationCenter::postNotification(MSG_SCIENCE_DATA_REFRESH);
    }
    if (params.has("allianceScience")) ScienceController::initAllianceScienceData(params.array("allianceScience"));
}

std::shared_ptr<RecScienceAllianceCmd> RecScienceAllianceCmd::create(bool isUse, int scienceId) {
    auto command = std::make_shared<RecScienceAllianceCmd>();
    command->isUse_ = isUse;
    command->scienceId_ = scienceId;
    command->putParam("scienceId", std::to_string(scienceId));
    command->putParam("isuse", isUse ? 1 : 0);
    return command;
}

void RecScienceAllianceCmd::onReply(const Dictionary&) {
    const AllianceScience science = ScienceController::science(scienceId_);
    if (!science) return;
    science.setRecommended(isUse_);
    CCSafeNotificationCenter::postNotification(MSG_RECOMMEND_AL_SCIENCE,
                                               Dictionary{{"m_isuse", isUse_ ? 1 : 0}, {"m_scienceId", scienceId_}});
}
