// Host events, pushes and login steps of the new army.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Glory6/Glory6Manager.h"
#include "game/Login.h"

namespace {

// The handlers below write their answers as strings, so a flag goes back as the word true or false
// and not as a boolean.
const char* truth(bool value) { return value ? "true" : "false"; }

// Rows that answer a question write the result into the event's own data under a separate key,
// such as funOn or totalCure, as text even when it is a number. The other rows open a view or hand
// the call on to the manager.
const EventRows events{
    {"openGlory6StrengthenView", opensFull<"Glory6StrengthenView">},
    {"openGlory6IntroductionView", opensDialog<"Glory6IntroductionView">},
    {"openGlory6UnlockView", withData<[](const Dictionary& data) {
         // The values go to the view by position, without their keys, so uuid must stay before
         // unlockType.
         openFull("Glory6UnlockView", {data.text("uuid"), data.integer("unlockType")});
     }>},
    {"openGlory6NewArmyTrainView",
     withData<[](const Dictionary& data) { openFull("Glory6NewArmyTrainView", {data.integer("buildingKey")}); }>},
    {"openGlory6NewArmyCureView",
     withData<[](const Dictionary& data) { openFull("Glory6NewArmyCureView", {data.integer("buildingKey")}); }>},
    {"glory6IsFunOpenByKey", withData<[](Dictionary data) {
         // Without a funKey no funOn is written, so a caller sees a missing answer and not a false
         // one.
         if (data.has("funKey")) data.set("funOn", truth(Glory6Manager::isFunOpenByKey(data.text("funKey"))));
     }>},
    {"isGloryNeedUnlock", withData<[](Dictionary data) {
         if (data.has("uuid")) data.set("isNeedUnlock", truth(Glory6Manager::isNeedUnlock(data.text("uuid"))));
     }>},
    {"glory6GetTotalCure",
     withData<[](Dictionary data) { data.set("totalCure", std::to_string(glory().getTotalCure())); }>},
    {"glory6GetNewArmsTotalUpkeep", withData<[](Dictionary data) {
         data.set("totalUpkeep", std::to_string(Glory6Manager::getNewArmsTotalUpkeep()));
     }>},
    {"glory6GetWeakArmyMsg", withData<[](Dictionary data) { data.set("weakMsg", glory().getArmyWeakMsg()); }>},
    {"glory6CancelCure", ignoringData<[] { glory().cancelCure(); }>},
    {"glory6CureComplete", withData<[](const Dictionary& data) { glory().cureComplete(data.text("uuid")); }>},
    {"glory6UpdateWeakInClient", ignoringData<[] { glory().updateWeakInClient(); }>},
    {"glory6FinishCureNewArmy", ignoringData<[] { glory().finishCureNewArmy(); }>},
};

// Weakness first comes in with the login, through initConfig; this push brings later news of it to
// the same manager.
const PushRows pushes{
    {"push.weakness.receive", withData<[](const Dictionary& data) { glory().syncWeakArmy(data); }>},
};

// initConfig gets the whole login and not just its dataConfig, because it also reads weakling and
// weaknessTime from the top level.
const LoginRows steps{
    {LoginStep::NewArmy, [](const Dictionary& login) { glory().initConfig(login); }},
};

}  // namespace
