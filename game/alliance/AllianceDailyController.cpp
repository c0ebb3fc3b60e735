#include "game/alliance/AllianceDailyController.h"

#include "CommonLib/Lang.h"
#include "host/CommonConfig.h"

namespace alliance {

void AllianceDailyQuestInfo::update(const Dictionary& data) {
    id = data.text("taskId");
    nameId = name = color = description = "";
    if (id.empty()) return;
    nameId = CCCommonUtilsForLua::getPropById(id, "name");
    name = getLang(nameId);
    color = CCCommonUtilsForLua::getPropById(id, "color");
    description = CCCommonUtilsForLua::getPropById(id, "m_description");
}

void AllianceDailyController::getAllianceDailyInfo() {
    AllianceDailyGetInfo::create()->send();
}

}  // namespace alliance
