#include "game/skill/SkillController.h"

#include "host/OnItsWay.h"

bool SkillController::isResetting() { return OnItsWay::has(kReset); }
bool SkillController::isUsing(const std::string& skillId) { return OnItsWay::has(useOf(skillId)); }

LordInfo SkillController::getGeneralInfo() {
    const Dictionary generals = GlobalData::generals();
    return generals.empty() ? LordInfo() : LordInfo(generals.begin()->second);
}

Dictionary SkillController::getCurSkillList() {
    const LordInfo lord = getGeneralInfo();
    return lord.generalSkillMaps().dictionary(std::to_string(lord.curMapIdx()));
}
