#include "game/command/AllianceScienceCommands.h"

#include <utility>

#include "game/alliance/AllianceNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GlobalDataObject.h"
#include "host/ScienceController.h"

void ScienceDataInitCmd::onReply(const Dictionary& params) {
    if (params.has("science")) {
        const auto own = GlobalData::object().get<HostRef>("scienceInfo");
        own.call("initSelf");
        own.call("initScienceState", params.dictionary("science"));
    }
    if (params.has("allianceScience")) ScienceController::initAllianceScienceData(params.array("allianceScience"));
    CCSafeNotificationCenter::postNotification(MSG_SCIENCE_DATA_REFRESH);
}

std::shared_ptr<RecScienceAllianceCmd> RecScienceAllianceCmd::create(bool isUse, int scienceId,
                                                                     std::function<void()> done) {
    auto command = std::make_shared<RecScienceAllianceCmd>();
    command->isUse_ = isUse;
    command->scienceId_ = scienceId;
    command->done_ = std::move(done);
    command->putParam("scienceId", std::to_string(scienceId));
    command->putParam("isuse", isUse ? 1 : 0);
    return command;
}

void RecScienceAllianceCmd::onReply(const Dictionary&) {
    if (const AllianceScience science = ScienceController::science(scienceId_)) {
        science.setRecommended(isUse_);
        CCSafeNotificationCenter::postNotification(
            MSG_RECOMMEND_AL_SCIENCE, Dictionary{{"m_isuse", isUse_ ? 1 : 0}, {"m_scienceId", scienceId_}});
    }
    if (done_) done_();
}
