// Host events, pushes and login steps of the hero hall.
#include "CommonLib/Config.h"
#include "CommonLib/Events.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Sprite.h"
#include "game/Login.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "host/LuaController.h"

namespace {

// Writes the answer into the dictionary that carried the question. Type 0 asks for the plain
// picked list, and another type for the list by key.
void answerPicks(Dictionary data) {
    data.set("heroList",
             data.integer("type") == 0 ? heroHall().getTmpBattleHeroList() : heroHall().getTmpBattleHeroListByKey());
}

// The flag is the text "1" or "0". "img" is set just when there is a portrait, so the asker must
// look at "hasAppoint" first.
void answerPortrait(Dictionary data) {
    const auto portrait = heroHall().getFristAppointImg();
    data.set("hasAppoint", portrait ? "1" : "0");
    if (portrait) data.set("img", portrait);
}

/// With data a march is about to leave and asks whether it can; without, the player wants his heroes rested.
void addEnergy(const Value& data, std::string_view) {
    // Whether a dictionary came decides the case: a march needs marchEnergy, while a rest fills
    // the heroes up to heroMaxEnergy.
    const bool beforeMarch = data.isDictionary();
    const double limit = beforeMarch ? heroHall().marchEnergy : heroHall().heroMaxEnergy;
    const double price = heroHall().getAllBattleHerosEnergyPrice(limit);
    // Set before the dialog opens, so the asker gets its answer either way. A price of 40 gives
    // canMarch 0 and the dialog; a price of 0 gives canMarch 1 and shows nothing.
    if (beforeMarch) data.dictionary().set("canMarch", price > 0 ? 0 : 1);
    if (price > 0) {
        heroHall().showAddEnergyYesNoDialog(limit);
    } else if (!beforeMarch) {
        // Told just to a player who asked for rest himself; a march whose heroes have enough
        // energy goes on without a hint.
        LuaController::flyHint(getLang("700372"));
    }
}

void openMarchEffects() {
    if (heroHall().getTmpBattleHeroList().empty()) {
        LuaController::flyHint(getLang("700330"));
    } else {
        openDialog("EmpireHeroMarchEffectView");
    }
}

void openOffices() {
    if (isFunOpenByKey("new_heroscience")) {
        openFull("EmpireHeroAppointView");
    } else {
        LuaController::flyHint(getLang("102192"));
    }
}

// Ties the host's event names to handlers. addEnergy stands here without a withData wrapper
// because it must see for itself whether a dictionary came.
const EventRows events{
    {"retUseTool", withData<[](const Dictionary& data) {
         const Dictionary heroes = data.dictionary("itemEffectObj").dictionary("newHeroes");
         // The number sent replaces the old one and is not added to it: 300 held and 450 sent
         // leaves 450. Without "exp" the stored value stays.
         if (heroes.has("exp")) heroHall().playerExp = heroes.number("exp");
     }>},
    {"open_HeroHallView", opensFull<"EmpireHeroHallView">},
    {"open_HeroBattleView", opensFull<"EmpireHeroAutoBattleView">},
    {"open_HeroFightMainView", ignoringData<[] {}>},
    {"open_NewHeroGarrisonView", opensDialog<"EmpireHeroGarrisonView">},
    {"open_NewHeroAppointView", ignoringData<openOffices>},
    {"open_BattleHeroEffectView", ignoringData<openMarchEffects>},
    {"open_DoBeginAutoFight", ignoringData<[] { heroHall().beginIdle("1701001"); }>},
    {"show_HeroBattleNode", withData<[](Dictionary data) {
         // The screen may fail to build; then "HeroNode" is left unset.
         if (const NodePtr slots = Screens::getInstance().create("EmpireHeroBattleHeroNode"))
             data.set("HeroNode", slots);
     }>},
    {"get_tmpBattleHeros", withData<answerPicks>},
    {"set_tmpBattleHeros", withData<[](const Dictionary& data) {
         heroHall().setTmpBattleHeroListByKey(data.text("heroList"), data.integer("checkType"));
     }>},
    {"get_tmpBattleHerosEffect", withData<[](Dictionary data) {
         data.set("effectValue", static_cast<float>(heroHall().getBattleHerosEffect(data.integer("effectId"))));
     }>},
    {"Ba_checkHero",
     withData<[](Dictionary data) { data.set("checkBattleHero", heroHall().checkBattleHero(data.text("heroList"))); }>},
    {"update_heroMarchInfo", withData<[](const Dictionary& data) {
         // Without an array of heroes the event is dropped, and the march state stays as it was.
         if (data["heroList"].isArray()) heroHall().updateHeroMarchInfo(data.array("heroList"), data.text("uuid"));
     }>},
    {"get_FristAppointImg", withData<answerPortrait>},
    {"show_onAddHeroEnergy", addEnergy},
};

const PushRows pushes{
    {"push.heroenergy.rollback", withData<[](const Dictionary& data) { heroHall().onHandleHeroEnergyAdd(data); }>},
    {"push.hero.brush.Monster.complete", withData<[](const Dictionary& data) { heroHall().onHeroExpChange(data); }>},
};

// The first step passes its dictionary to the manager as settings; the second ignores its own and
// asks for the heroes.
const LoginRows steps{
    {LoginStep::HeroHallSettings, [](const Dictionary& config) { heroHall().initConfigData(config); }},
    {LoginStep::HeroHall, [](const Dictionary&) { heroHall().sendGetHeroData(); }},
};

}  // namespace
