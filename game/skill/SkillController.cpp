/*
 * Reads the lord from the global data at each call, and learns from the requests still awaited
 * whether a page or a tree is being reset.
 */
#include "game/skill/SkillController.h"

#include "CommonLib/Request.h"

bool SkillController::isResetting(int page, const std::string& tree) {
    return isAwaited(resetOf(page)) || isAwaited(exchangeOf(tree));
}

LordInfo SkillController::getGeneralInfo() {
    // The first general is the lord; without one the answer is an empty LordInfo.
    const Dictionary generals = GlobalData::generals();
    return generals.empty() ? LordInfo() : LordInfo(generals.begin()->second);
}

Dictionary SkillController::getCurSkillList() {
    const LordInfo lord = getGeneralInfo();
    return lord.generalSkillMaps().dictionary(std::to_string(lord.curMapIdx()));
}
