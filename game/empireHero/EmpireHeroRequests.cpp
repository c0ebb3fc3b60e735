// What the player asks of the server for the heroes of the hall, and what the answers change.
#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/EmpireHeroNotifications.h"
#include "game/empireHero/battle/BattleNotifications.h"
#include "game/empireHero/battle/HeroAutoFightController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/PlayerInfo.h"
#include "host/ToolController.h"

namespace {

void takeItems(const Array& items) {
    for (const Dictionary& item : items.records()) ToolController::pushAddTool(item);
}

// The record is updated before the news goes out, so whoever reads the hero again finds the new
// values. For a hero outside the roster nothing is posted.
void takeGrowth(const Dictionary& reply, Notification news) {
    if (heroHall().takeHero(reply.dictionary("hero"))) CCSafeNotificationCenter::postNotification(news);
}

/// What was won or paid is the player's, also when the screen has closed. A refusal is told.
void ask(std::string_view command, const Dictionary& params, std::function<void(const Dictionary& reply)> take,
         const Sending& sending = {}) {
    const auto tell = [](const Dictionary& refusal) {
        CCCommonUtilsForLua::flyHint(getLang(refusal.text("errorCode")));
    };
    strictRequest(&heroHall(), command, params, std::move(take), tell, sending);
}

}  // namespace

// The idle battle is asked for without waiting for the answer about the heroes. While new_hero is
// closed neither request is sent.
void EmpireHeroManager::sendGetHeroData() {
    if (!isFunOpenByKey("new_hero")) return;
    ask("newheroes.getAllHeroes", {}, [this](const Dictionary& reply) {
        // An answer without exp leaves the pool as it was.
        updateExp(reply.number("exp", playerExp));
        refreshInfo(reply.array("heroes"));
    });
    getIdleInfo();
}

// Heroes that the list does not name keep what they had; nothing is cleared first.
void EmpireHeroManager::refreshInfo(const Array& heroes) {
    for (const Dictionary& hero : heroes.records()) takeHero(hero);
}

// Writes into the shared record instead of replacing it, so pointers given out earlier show the
// new data. The result lets callers skip dialogs and news for a hero who isn't in the roster.
bool EmpireHeroManager::takeHero(const Dictionary& sent) {
    const EmpireHeroPtr hero = getHeroInfoById(sent["heroId"]);
    if (hero) hero->updateServerData(sent);
    return hero != nullptr;
}

void EmpireHeroManager::doHeroCompose(const std::string& mixture) {
    ask("newheroes.compose", {{"id", mixture}}, [this](const Dictionary& reply) {
        // Items come first: they are taken even when the hero is unknown and the rest is skipped.
        takeItems(reply.array("items"));
        const Dictionary hero = reply.dictionary("hero");
        if (!takeHero(hero)) return;
        openDialog("EmpireHeroGetHeroView", {hero.text("heroId")});
        CCSafeNotificationCenter::postNotification(MSG_HERO_COMPOSE);
    });
}

void EmpireHeroManager::doHeroLevelup(const ItemId& heroId) {
    const auto take = [this](const Dictionary& reply) {
        // The answer carries the pool as it now stands, not the cost, so it replaces playerExp.
        // This happens before the news, so that listeners find both the pool and the hero up to
        // date.
        updateExp(reply.number("exp"));
        takeGrowth(reply, MSG_HERO_LEVELUP);
    };
    ask("newheroes.upLevelV2", {{"heroId", heroId.text()}}, take);
}

void EmpireHeroManager::doHeroStarUp(const ItemId& heroId) {
    const auto take = [](const Dictionary& reply) {
        takeItems(reply.array("items"));
        takeGrowth(reply, MSG_HERO_STARUP);
    };
    // The next star has another price.
    ask("newheroes.upStar", {{"heroId", heroId.text()}}, take, {.about = "star of hall hero " + heroId.text()});
}

void EmpireHeroManager::doHeroUpQuality(const ItemId& heroId) {
    const auto take = [](const Dictionary& reply) {
        takeItems(reply.array("items"));
        takeGrowth(reply, MSG_HERO_QUAUP);
    };
    // EmpireHeroUpQualityView::takesBack looks for this command by its name; both strings must
    // stay the same.
    ask("newheroes.upQuality", {{"heroId", heroId.text()}}, take, {.covers = true});
}

/// For gold.
void EmpireHeroManager::recoverEnergy(const std::string& heroes) {
    ask("newheroes.recovery", {{"newHeroIds", heroes}}, [this](const Dictionary& reply) {
        // The gold is a new total that is set, not a price that is taken off. Gold and energy are
        // both in place before the news.
        if (reply.has("gold")) GlobalData::playerInfo().setGold(reply.integer("gold"));
        onHandleHeroEnergyAdd(reply);
        CCSafeNotificationCenter::postNotification(MSG_REF_HERO_ENERGY);
    });
}

void EmpireHeroManager::sendGarrison(const std::string& slotList) {
    // The answer is not read: the closure keeps a copy of the list that was asked for and puts it
    // in place once granted. After a refusal the heroes stay on their posts.
    ask("newheroes.garrison", {{"newHeroIds", slotList}},
        [this, slotList](const Dictionary&) { onHandleHeroGarrison(slotList); });
}

void EmpireHeroManager::sendOffices(const std::string& slotList) {
    ask("newheroes.appoint", {{"newHeroIds", slotList}},
        [this, slotList](const Dictionary&) { onHandleHeroAppoint(slotList); });
}

const std::shared_ptr<HeroAutoFightController>& EmpireHeroManager::getHeroAutoFightController() {
    // Made at the first need, which may be an answer that arrives before any screen has asked.
    if (!idleBattle_) idleBattle_ = std::make_shared<HeroAutoFightController>();
    return idleBattle_;
}

void EmpireHeroManager::getReward(std::function<void()> refused) {
    // Does not use ask, whose refusals only show a hint: here the caller may want to hear of it
    // too.
    strictRequest(
        this, "newheroes.receiveReward", {},
        [this](const Dictionary& reply) {
            takeItems(reply.array("goods"));
            if (reply.has("idleInfo")) getHeroAutoFightController()->processGetIdleInfo(reply.dictionary("idleInfo"));
            CCSafeNotificationCenter::postNotification(MSG_REF_AUTOBATTLE_REWARD);
        },
        [refused = std::move(refused)](const Dictionary& refusal) {
            CCCommonUtilsForLua::flyHint(getLang(refusal.text("errorCode")));
            // Calling an empty std::function would throw, and refused is empty by default.
            if (refused) refused();
        });
}

void EmpireHeroManager::getIdleInfo() {
    strictRequest(this, "newheroes.getIdleInfo", {},
                  [this](const Dictionary& reply) { getHeroAutoFightController()->processGetIdleInfo(reply); });
}

void EmpireHeroManager::beginIdle(const std::string& stage) {
    strictRequest(this, "newheroes.beginIdle", {{"phaseId", stage}},
                  [this](const Dictionary& reply) { getHeroAutoFightController()->processBeginIdle(reply); });
}
