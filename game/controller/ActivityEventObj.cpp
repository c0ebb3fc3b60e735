#include "game/controller/ActivityEventObj.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "host/GameClock.h"

ActivityEventObjForLua::Stage ActivityEventObjForLua::getCurActivityStageAndLeftTime() {
    const double now = GlobalData::getWorldTime();
    const double start = data.number("startTime");
    const double end = data.number("endTime");
    if (start == 0 && end == 0) return {ActivityStage_Running};
    if (now < start) return {ActivityStage_Comming, start - now};
    if (now < end) return {ActivityStage_Running, end - now};
    return {ActivityStage_Preparing};
}

std::string ActivityEventObjForLua::getGameTickStr() {
    const Stage now = getCurActivityStageAndLeftTime();
    if (now.stage == ActivityStage_Preparing) return getLang("105800");
    if (now.stage == ActivityStage_Running && now.left < 0) return getLang("105830");
    return getLang(now.stage == ActivityStage_Running ? "105805" : "105804", format_time(now.left));
}

Value ActivityEventObjForLua::call(std::string_view operation, std::span<const Value> arguments) {
    if (operation == "getCurActivityStageAndLeftTime") {
        const Stage now = getCurActivityStageAndLeftTime();
        return Array{now.stage, now.left};
    }
    if (operation == "getGameTickStr") return getGameTickStr();
    if (operation == "getDyResName") return getDyResName();
    if (operation == "requestActivityDetail") {
        requestActivityDetail();
        return {};
    }
    return RecordObject::call(operation, arguments);
}
