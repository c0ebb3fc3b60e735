// What the player asks of the server for the heroes of the hall, and what the answers change.
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/EmpireHeroNotifications.h"
#include "game/empireHero/battle/BattleNotifications.h"
#include "game/empireHero/battle/HeroAutoFightController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PlayerInfo.h"
#include "host/ToolController.h"

namespace {

EmpireHeroManager& hall() { return EmpireHeroManager::getInstance(); }

void takeItems(const Array& items) {
    for (const Value& item : items) ToolController::pushAddTool(item.dictionary());
}

void takeGrowth(const Dictionary& reply, Notification news) {
    if (hall().takeHero(reply.dictionary("hero"))) CCSafeNotificationCenter::postNotification(news);
}

class CmdHeroCompose : public StrictCommand {
public:
    explicit CmdHeroCompose(const std::string& mixture) : StrictCommand("newheroes.compose") {
        putParam("id", mixture);
    }

private:
    void onReply(const Dictionary& reply) override {
        takeItems(reply.array("items"));
        const Dictionary hero = reply.dictionary("hero");
        if (!hall().takeHero(hero)) return;
        openDialog("EmpireHeroGetHeroView", {hero.text("heroId")});
        CCSafeNotificationCenter::postNotification(MSG_HERO_COMPOSE);
    }
};

class CmdHeroUpQuality : public StrictCommand {
public:
    explicit CmdHeroUpQuality(const std::string& heroId) : StrictCommand("newheroes.upQuality") {
        putParam("heroId", heroId);
    }

private:
    void onReply(const Dictionary& reply) override {
        takeItems(reply.array("items"));
        takeGrowth(reply, MSG_HERO_QUAUP);
    }
};

}  // namespace

bool EmpireHeroManager::takeHero(const Dictionary& sent) {
    const EmpireHeroPtr hero = getHeroInfoById(sent["heroId"]);
    if (hero) hero->updateServerData(sent);
    return hero != nullptr;
}

void EmpireHeroManager::doHeroCompose(const std::string& mixture) { std::make_shared<CmdHeroCompose>(mixture)->send(); }

void EmpireHeroManager::doHeroLevelup(const ItemId& heroId) {
    const auto take = [this](const Dictionary& reply) {
        updateExp(reply.number("exp"));
        takeGrowth(reply, MSG_HERO_LEVELUP);
    };
    // What the next level takes is not shown yet.
    strictRequest(this, "newheroes.upLevelV2", {{"heroId", heroId.text()}}, take, {},
                  {.about = "level of hall hero " + heroId.text()});
}

void EmpireHeroManager::doHeroStarUp(const ItemId& heroId) {
    const auto take = [](const Dictionary& reply) {
        takeItems(reply.array("items"));
        takeGrowth(reply, MSG_HERO_STARUP);
    };
    // The next star has another price.
    strictRequest(this, "newheroes.upStar", {{"heroId", heroId.text()}}, take, {},
                  {.about = "star of hall hero " + heroId.text()});
}

void EmpireHeroManager::doHeroUpQuality(const ItemId& heroId) {
    std::make_shared<CmdHeroUpQuality>(heroId.text())->send({.covers = true});
}

/// For gold.
void EmpireHeroManager::recoverEnergy(const std::string& heroes) {
    const auto take = [this](const Dictionary& reply) {
        if (reply.has("gold")) GlobalData::playerInfo().setGold(reply.integer("gold"));
        onHandleHeroEnergyAdd(reply);
        CCSafeNotificationCenter::postNotification(MSG_REF_HERO_ENERGY);
    };
    strictRequest(this, "newheroes.recovery", {{"newHeroIds", heroes}}, take);
}

const std::shared_ptr<HeroAutoFightController>& EmpireHeroManager::getHeroAutoFightController() {
    if (!idleBattle_) idleBattle_ = std::make_shared<HeroAutoFightController>();
    return idleBattle_;
}

void EmpireHeroManager::getReward(std::function<void(const IdleYield&)> collected) {
    strictRequest(this, "newheroes.receiveReward", {},
                  [this, collected = std::move(collected)](const Dictionary& reply) {
                      const auto idleBattle = getHeroAutoFightController();
                      const IdleYield earned = idleBattle->pending;
                      takeItems(reply.array("goods"));
                      if (reply.has("idleInfo")) idleBattle->processGetIdleInfo(reply.dictionary("idleInfo"));
                      CCSafeNotificationCenter::postNotification(MSG_REF_AUTOBATTLE_REWARD);
                      if (collected) collected(earned);
                  });
}

void EmpireHeroManager::getIdleInfo() {
    strictRequest(this, "newheroes.getIdleInfo", {},
                  [this](const Dictionary& reply) { getHeroAutoFightController()->processGetIdleInfo(reply); });
}

void EmpireHeroManager::beginIdle(const std::string& stage) {
    // The last order counts, also when it repeats one that isn't answered yet.
    strictRequest(this, "newheroes.beginIdle", {{"phaseId", stage}},
                  [this](const Dictionary& reply) { getHeroAutoFightController()->processBeginIdle(reply); }, {},
                  {.eachPress = true});
}
