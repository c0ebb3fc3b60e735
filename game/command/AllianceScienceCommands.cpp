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

RecScienceAllianceCmd::RecScienceAllianceCmd(bool isUse, int scienceId) : StrictCommand("al.targetscience.set") {
    putParam("scienceId", std::to_string(scienceId));
    putParam("isuse", isUse ? 1 : 0);
}

void RecScienceAllianceCmd::onReply(const Dictionary&) {
    const int id = getData().integer("scienceId"), isUse = getData().integer("isuse");
    const AllianceScience science = ScienceController::science(id);
    if (!science) return;
    science.setRecommended(isUse == 1);
    CCSafeNotificationCenter::postNotification(MSG_RECOMMEND_AL_SCIENCE,
                                               Dictionary{{"m_isuse", isUse}, {"m_scienceId", id}});
}
