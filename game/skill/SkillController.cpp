#include "game/skill/SkillController.h"

#include <algorithm>

bool SkillController::isUsing(const std::string& skillId) const {
    const auto use = uses_.find(skillId);
    return use != uses_.end() && use->second.isOut();
}

bool SkillController::isUsingAny() const {
    return std::any_of(uses_.begin(), uses_.end(), [](const auto& use) { return use.second.isOut(); });
}

LordInfo SkillController::getGeneralInfo() {
    const Dictionary generals = GlobalData::generals();
    return generals.empty() ? LordInfo() : LordInfo(generals.begin()->second);
}

Dictionary SkillController::getCurSkillList() {
    const LordInfo lord = getGeneralInfo();
    return lord.generalSkillMaps().dictionary(std::to_string(lord.curMapIdx()));
}
