// What the player asks of the server for the heroes of the hall, and what the answers change.
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "engine/Director.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/EmpireHeroNotifications.h"
#include "game/empireHero/battle/BattleNotifications.h"
#include "game/empireHero/battle/HeroAutoFightController.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameController.h"
#include "host/ToolController.h"

namespace {

EmpireHeroManager& hall() { return EmpireHeroManager::getInstance(); }

void takeItems(const Array& items) {
    for (const Value& item : items) ToolController::pushAddTool(item.dictionary());
}

void takeGrowth(const Dictionary& reply, Notification news) {
    takeItems(reply.array("items"));
    if (hall().takeHero(reply)) CCSafeNotificationCenter::postNotification(news);
}

class CmdHeroCompose : public LuaCommandBase {
public:
    explicit CmdHeroCompose(const std::string& mixture) : LuaCommandBase("newheroes.compose") {
        putParam("id", mixture);
    }

private:
    void onReply(const Dictionary& reply) override {
        takeItems(reply.array("items"));
        if (!hall().takeHero(reply)) return;
        openDialog("EmpireHeroGetHeroView", {reply.dictionary("hero").text("heroId")});
        CCSafeNotificationCenter::postNotification(MSG_HERO_COMPOSE);
    }
};

/// Covers the window until it is answered, or forgotten with the player.
class CmdHeroUpQuality : public LuaCommandBase {
public:
    explicit CmdHeroUpQuality(const std::string& heroId) : LuaCommandBase("newheroes.upQuality") {
        putParam("heroId", heroId);
    }
    ~CmdHeroUpQuality() override { uncover(); }

    void sendCovered() {
        if (!send()) return;
        isCovering_ = true;
        GameController::showWaitInterface();
    }
    bool handleReceive(const Dictionary& reply) override {
        if (reply.text("cmd") == getName()) uncover();
        return LuaCommandBase::handleReceive(reply);
    }

private:
    void onReply(const Dictionary& reply) override { takeGrowth(reply, MSG_HERO_QUAUP); }
    void uncover() {
        if (std::exchange(isCovering_, false)) GameController::removeWaitInterface();
    }

    bool isCovering_ = false;
};

/// Energy for gold.
class CmdHeroEnergyAdd : public LuaCommandBase {
public:
    CmdHeroEnergyAdd(const std::string& heroes, std::function<void()> answered)
        : LuaCommandBase("newheroes.recovery"), answered_(std::move(answered)) {
        putParam("newHeroIds", heroes);
    }

private:
    void onReply(const Dictionary& reply) override {
        answered_();
        takeGold(reply);
        hall().onHandleHeroEnergyAdd(reply);
        CCSafeNotificationCenter::postNotification(MSG_REF_HERO_ENERGY);
    }
    void errorCallBack(const Dictionary& reply) override {
        answered_();
        LuaCommandBase::errorCallBack(reply);
    }

    std::function<void()> answered_;
};

}  // namespace

bool EmpireHeroManager::takeHero(const Dictionary& reply) {
    const Dictionary sent = reply.dictionary("hero");
    const EmpireHeroPtr hero = getHeroInfoById(sent["heroId"]);
    if (hero) hero->updateServerData(sent);
    return hero != nullptr;
}

void EmpireHeroManager::doHeroCompose(const std::string& mixture) {
    const auto request = std::make_shared<CmdHeroCompose>(mixture);
    if (request->send()) composing_[mixture] = Awaited(request);
}

bool EmpireHeroManager::isComposing(const std::string& mixture) const {
    const auto asked = composing_.find(mixture);
    return asked != composing_.end() && asked->second.isOut();
}

void EmpireHeroManager::doHeroLevelup(const ItemId& heroId) {
    request("newheroes.upLevelV2", {{"heroId", heroId.text()}}, [this](const Dictionary& reply) {
        playerExp = reply.number("exp", playerExp);
        takeGrowth(reply, MSG_HERO_LEVELUP);
    });
}

void EmpireHeroManager::doHeroStarUp(const ItemId& heroId) {
    request("newheroes.upStar", {{"heroId", heroId.text()}},
            [](const Dictionary& reply) { takeGrowth(reply, MSG_HERO_STARUP); });
}

void EmpireHeroManager::doHeroUpQuality(const ItemId& heroId) {
    std::make_shared<CmdHeroUpQuality>(heroId.text())->sendCovered();
}

void EmpireHeroManager::recoverEnergy(const std::string& heroes) {
    constexpr double kLongestAnswer = 10;
    const double now = Director::getInstance().now();
    if (heroes.empty() || now < recoveringUntil_) return;
    recoveringUntil_ = now + kLongestAnswer;
    std::make_shared<CmdHeroEnergyAdd>(heroes, [this] { recoveringUntil_ = 0; })->send();
}

const std::shared_ptr<HeroAutoFightController>& EmpireHeroManager::getHeroAutoFightController() {
    if (!idleBattle_) idleBattle_ = std::make_shared<HeroAutoFightController>();
    return idleBattle_;
}

void EmpireHeroManager::getReward(std::function<void(const IdleYield&)> collected) {
    request("newheroes.receiveReward", {}, [this, collected = std::move(collected)](const Dictionary& reply) {
        const auto idleBattle = getHeroAutoFightController();
        const IdleYield earned = idleBattle->pending;
        takeItems(reply.array("goods"));
        if (reply.has("idleInfo")) idleBattle->processGetIdleInfo(reply.dictionary("idleInfo"));
        CCSafeNotificationCenter::postNotification(MSG_REF_AUTOBATTLE_REWARD);
        if (collected) collected(earned);
    });
}

void EmpireHeroManager::getIdleInfo() {
    request("newheroes.getIdleInfo", {},
            [this](const Dictionary& reply) { getHeroAutoFightController()->processGetIdleInfo(reply); });
}

void EmpireHeroManager::beginIdle(const std::string& stage) {
    request("newheroes.beginIdle", {{"phaseId", stage}},
            [this](const Dictionary& reply) { getHeroAutoFightController()->processBeginIdle(reply); });
}
