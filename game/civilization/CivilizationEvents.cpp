// Host events and login steps of the civilizations and their prestige.
#include "CommonLib/Events.h"
#include "CommonLib/HostFunctions.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/civilization/CivilizationController.h"

namespace {

// What the host also asks by name: then it takes the answer itself.

std::string told(Dictionary data, std::string_view key, const std::string& answer) {
    // The answer leaves by both ways, in the dictionary under the key and as the return value, so
    // one function can stand in both tables below: the function rows use what is returned, the
    // event rows what was set.
    data.set(key, answer);
    return answer;
}
std::string prestigeName(const Dictionary& data) {
    return told(data, "name", civilizations().getCivPrestigeNameByLevel(data.integer("level")));
}
// The level goes out as text like the other answers. Type 0 is no error here: it asks for the
// highest level among all civilizations.
std::string prestigeLevel(const Dictionary& data) {
    return told(data, "curLevel", std::to_string(civilizations().getCivPresigeLevelByType(data.integer("type"))));
}
std::string civilizationName(const Dictionary& data) {
    return told(data, "civiName", civilizations().getCivilizationNameByType(data.integer("type")));
}
std::string prestigeIcon(const Dictionary& data) {
    return told(data, "icon", civilizations().getIconNameByLevel(data.integer("level")));
}

// These are the same four functions that the event rows use, under other names, so a change to one
// of them shows in both.
const HostFunctionRows functions{
    {"getCivPrestigeNameByLevel", answers<&prestigeName>},
    {"getCivPresigeLevelByType", answers<&prestigeLevel>},
    {"getCivilizationNameByType", answers<&civilizationName>},
    {"getIconNameByLevel", answers<&prestigeIcon>},
};

// Answers are written into the event's own data, under the keys set here. Only the last row also
// needs the event's key, which it hands on to the controller together with the data.
const EventRows events{
    {"open_RaceSettingView", opensDialog<"RaceSettingView_new">},
    {"onGetCivilizationBuildCCBName",
     withData<[](Dictionary data) { data.set("ccbName", civilizations().getBuildingCCBName()); }>},
    {"onGetPrestigeDonateTipsTime",
     withData<[](Dictionary data) { data.set("donateTime", numberText(civilizations().getPrestigeDonateTime())); }>},
    {"get_CivPrestige_Name_By_Level", withData<prestigeName>},
    {"get_CivPrestige_Level_By_Type", withData<prestigeLevel>},
    {"get_Civilization_Name_By_Type", withData<civilizationName>},
    {"get_Icon_Name_By_Level", withData<prestigeIcon>},
    {"onCivilizationEvent",
     [](const Value& data, std::string_view key) { civilizations().fireCommonEvent(key, data); }},
};

const LoginRows steps{
    {LoginStep::CivilizationSettings, [](const Dictionary& config) { civilizations().initConfigData(config); }},
};

}  // namespace
