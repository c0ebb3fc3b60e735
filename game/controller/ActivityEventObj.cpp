/*
 * Finds pictures for running events, and works out stage and countdown for those that the feature
 * layer handles. The picture methods load the sheets that may hold an event's art and then take
 * the first frame that the host knows. An event object wraps one of the host's: call answers a few
 * operations through virtual methods and passes the rest on. init parses the event and then
 * filters it by configuration, country, channel and switch.
 */
#include "game/controller/ActivityEventObj.h"

#include <algorithm>
#include <initializer_list>
#include <map>

#include "CommonLib/ContentPackage.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "CommonLib/commonPlus.h"
#include "engine/Files.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/DynamicResourceController2.h"
#include "host/GameClock.h"
#include "host/GameSettings.h"

namespace {

std::string firstFrame(std::initializer_list<std::string> frames) {
    const auto found = std::find_if(frames.begin(), frames.end(), [](const std::string& frame) {
        // An empty configuration field leaves just ".png" as a name, which is skipped here.
        return !frame.starts_with('.') && CCLoadSprite::getSF(frame);
    });
    return found == frames.end() ? std::string() : *found;
}

// Built on first use, because ActivityType objects register from global initialisers, whose order
// across files is not fixed.
std::map<int, activityTypes::Maker>& makers() {
    static std::map<int, activityTypes::Maker> makers;
    return makers;
}

}  // namespace

// A later registration of the same type replaces the earlier one.
void activityTypes::add(int type, Maker maker) { makers().insert_or_assign(type, maker); }

activityTypes::Maker activityTypes::find(int type) { return valueIn(makers(), type); }

void ActivityEventObj::loadResource() const {
    for (const int sheets : {500, 506}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    for (const char* pack : {"activity_ad", "activity_ad_2", "activity_res"})
        CCLoadSprite::loadDynamicResourceByName(pack);

    // Ids come from the server: one that could lead elsewhere has no pictures of its own.
    const std::string id = this->id();
    if (!files::safeName(id)) return;
    const auto load = [](const std::string& sheet) {
        if (files::exists(sheet)) loadLuaResource(sheet);
    };
    const std::string packages = contentPackage::root() + "/";
    // The md5 has to be there and be accepted for this id before the event's own package is used.
    if (!md5().empty() && DynamicResourceController2::checkValidActivity(id, md5()))
        load(packages + id + "/resources/activity_" + id + "_new.plist");
    if (DynamicResourceController2::checkDynamicResource(getDyResName()))
        load(files::writablePath() + "/dresource/" + getDyResName() + ".plist");
    // The sheets above have checks of their own; the two below depend on this one.
    if (!DynamicResourceController2::isLuaFilesValid()) return;
    load(packages + "resources/activity_" + id + ".plist");
    load(packages + "resources/" + id + "_pic.plist");
}

std::string ActivityEventObj::getAdFrame() const {
    if (!*this) return {};
    loadResource();
    return firstFrame({get<std::string>("Advertise_pic") + ".png", id() + "_ad1_new.png", id() + "_pic.png"});
}

std::string ActivityEventObj::getIconFrame() const {
    if (!*this) return {};
    loadResource();
    const std::string id = this->id();
    // The order is the preference. For id 57133 of type 5 with the icon "x" it tries
    // "activity_57133_list_cell_head_new.png", "x.png", "Ativity_iconLogo_5.png" and last
    // "Ativity_iconLogo_57133.png".
    return firstFrame({
        "activity_" + id + "_list_cell_head_new.png",
        fieldOf(id, "icon") + ".png",
        "Ativity_iconLogo_" + std::to_string(type()) + ".png",
        "Ativity_iconLogo_" + id + ".png",
    });
}

ActivityEventObjForLua::ActivityEventObjForLua() : host_(ActivityObj::create()) {}

bool ActivityEventObjForLua::init(const Dictionary& params) {
    // Has to come first: the checks below start from the id, which is read back from the host's
    // object.
    parse(params);
    return !fieldOf(id(), "id").empty() && host_.call<bool>("isCountryValid") && isAnalyticIDOk() &&
           isRelatedSwitchOpen();
}

bool ActivityEventObjForLua::isAnalyticIDOk() const {
    const std::string offeredTo = fieldOf(id(), "pf");
    const std::string channel = GlobalData::analyticID();
    // An event without a list of channels is for everyone, and a player whose channel is unknown
    // is let in.
    if (offeredTo.empty() || channel.empty()) return true;
    const auto channels = splitString(offeredTo, ";");
    return std::find(channels.begin(), channels.end(), channel) != channels.end();
}

ActivityEventObjForLua::Stage ActivityEventObjForLua::getNormalCurActivityStageAndLeftTime() const {
    const double now = getWorldTime(), start = startTime(), end = endTime();
    // Both times at zero mean that there is no schedule, so the event simply runs.
    if (start == 0 && end == 0) return {ActivityStage_Running};
    // The start belongs to the event and the end does not. With start 100 and end 200, time 99 is
    // Comming with 1 left, 100 is Running with 100 left, and 200 is Preparing.
    if (now < start) return {ActivityStage_Comming, start - now};
    if (now < end) return {ActivityStage_Running, end - now};
    return {ActivityStage_Preparing};
}

std::string ActivityEventObjForLua::getNormalGameTickStr() {
    // Asks the virtual method, so a derived class that changes the stage changes this text, too.
    const auto now = getCurActivityStageAndLeftTime();
    if (!now) return {};
    if (now->stage == ActivityStage_Preparing) return getLang("105800");
    // A negative time on a running event stands for no countdown, so it must not reach
    // format_time.
    if (now->stage == ActivityStage_Running && now->left < 0) return getLang("105830");
    return getLang(now->stage == ActivityStage_Running ? "105805" : "105804", format_time(now->left));
}

Value ActivityEventObjForLua::call(std::string_view operation, std::span<const Value> arguments) {
    if (operation == "getCurActivityStageAndLeftTime") {
        const auto now = getCurActivityStageAndLeftTime();
        return now ? Value(Dictionary{{"curStage", now->stage}, {"curStageLeftTime", now->left}}) : Value();
    }
    if (operation == "getGameTickStr") return getGameTickStr();
    if (operation == "requestActivityDetail") {
        requestActivityDetail();
        return {};
    }
    // Goes through the virtual parse, so derived classes see the new data. Without arguments the
    // call falls through to the host's object.
    if (operation == "parse" && !arguments.empty()) {
        parse(arguments[0].dictionary());
        return {};
    }
    return host_ ? host_.object()->call(operation, arguments) : Value();
}

namespace {

/// Golden eggs, the treasure collection, the puzzle and tests: the standard stage and countdown will do.
const ActivityType<ActivityEventObjForLua> plainTypes[] = {
    ActivityType<ActivityEventObjForLua>(47), ActivityType<ActivityEventObjForLua>(57),
    ActivityType<ActivityEventObjForLua>(58), ActivityType<ActivityEventObjForLua>(8888)};

}  // namespace
