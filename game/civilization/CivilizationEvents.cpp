// Host events and login steps of the civilizations and their prestige.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/civilization/CivilizationController.h"

namespace {

CivilizationController& civilization() { return CivilizationController::getInstance(); }

const SecondEventRows events{
    {"open_RaceSettingView", opensDialog<"RaceSettingView_new">},
    {"onGetCivilizationBuildCCBName",
     withData<[](Dictionary data) { data.set("ccbName", civilization().getBuildingCCBName()); }>},
    {"onGetPrestigeDonateTipsTime",
     withData<[](Dictionary data) { data.set("donateTime", numberText(civilization().getPrestigeDonateTime())); }>},
    {"get_CivPrestige_Name_By_Level", withData<[](Dictionary data) {
         data.set("name", civilization().getCivPrestigeNameByLevel(data.integer("level")));
     }>},
    {"get_CivPrestige_Level_By_Type", withData<[](Dictionary data) {
         data.set("curLevel", std::to_string(civilization().getCivPresigeLevelByType(data.integer("type"))));
     }>},
    {"get_Civilization_Name_By_Type", withData<[](Dictionary data) {
         data.set("civiName", CivilizationController::getInstance().getCivilizationNameByType(data.integer("type")));
     }>},
    {"get_Icon_Name_By_Level",
     withData<[](Dictionary data) { data.set("icon", civilization().getIconNameByLevel(data.integer("level"))); }>},
    {"onCivilizationEvent", [](const Value& data, std::string_view key) { civilization().fireCommonEvent(key, data); }},
};

const LoginRows steps{
    {LoginStep::CivilizationSettings, [](const Dictionary& config) { civilization().initConfigData(config); }},
};

}  // namespace
