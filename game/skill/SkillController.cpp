#include "game/skill/SkillController.h"

#include "CommonLib/LuaCommandBase.h"
#include "engine/Director.h"

bool SkillController::isResetting() const {
    // As long as a button waits for its answer.
    constexpr double kPatience = 10;
    return !reset_.expired() && Director::getInstance().now() < resetSince_ + kPatience;
}

void SkillController::setResetting(const std::shared_ptr<LuaCommandBase>& request) {
    reset_ = request;
    resetSince_ = Director::getInstance().now();
}

LordInfo SkillController::getGeneralInfo() {
    const Dictionary generals = GlobalData::generals();
    return generals.empty() ? LordInfo() : LordInfo(generals.begin()->second);
}

Dictionary SkillController::getCurSkillList() {
    const LordInfo lord = getGeneralInfo();
    return lord.generalSkillMaps().dictionary(std::to_string(lord.curMapIdx()));
}
