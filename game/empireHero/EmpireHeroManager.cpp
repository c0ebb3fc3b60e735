#include "game/empireHero/EmpireHeroManager.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "engine/Director.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroNotifications.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"

namespace {

/// Energy for gold.
class RecoveryCmd : public LuaCommandBase {
public:
    RecoveryCmd(const std::string& heroes, std::function<void()> answered)
        : LuaCommandBase("newheroes.recovery"), answered_(std::move(answered)) {
        putParam("newHeroIds", heroes);
    }

private:
    void onReply(const Dictionary& reply) override {
        answered_();
        if (reply.has("gold")) GlobalData::playerInfo().setGold(reply.number("gold"));
        EmpireHeroManager::getInstance().onHandleHeroEnergyAdd(reply);
        CCSafeNotificationCenter::postNotification(MSG_REF_HERO_ENERGY);
    }
    void errorCallBack(const Dictionary& reply) override {
        answered_();
        LuaCommandBase::errorCallBack(reply);
    }

    std::function<void()> answered_;
};

struct Pick {
    int hero;
    int slot;
};

std::vector<Pick> readPicks(std::string_view list) {
    std::vector<Pick> picks;
    for (const std::string& entry : splitString(list, "|")) {
        const auto parts = splitString(entry, ";");
        if (parts.size() >= 2) picks.push_back({Value(parts[0]).integer(), Value(parts[1]).integer()});
    }
    return picks;
}

/// Skill and talent rows are read for every effect that a march screen asks for.
std::string field(const std::string& row, std::string_view name) {
    return CCCommonUtilsForLua::getPropById(row, name);
}
double firstNumber(const std::string& list) {
    return Value(list.substr(0, list.find('|'))).number();
}

}  // namespace

void EmpireHeroInfo::updateServerData(const Dictionary& sent) {
    obtain = true;
    star = sent.integer("star", star);
    level = sent.integer("level", level);
    quality = sent.integer("quality", quality);
    exp = sent.number("exp", exp);
    appointPos = sent.integer("appointPos", appointPos);
    if (sent.has("effects")) {
        officeEffects_.clear();
        for (const Value& effect : sent.array("effects")) {
            officeEffects_.emplace(effect.dictionary().integer("k"), effect.dictionary().number("v"));
        }
    }
    updateMarchInfo(sent, sent.text("marchUuid"));
}

void EmpireHeroInfo::updateMarchInfo(const Dictionary& sent, const std::string& march) {
    heroEnergy = sent.number("energy", heroEnergy);
    if (sent.has("lastEnergyTime")) lastEnergyTime = sent.number("lastEnergyTime") / 1000;
    garrisonPos = sent.integer("garrisonPos", garrisonPos);
    marchUuid = march;
}

double EmpireHeroInfo::getHeroEnergy() const {
    const EmpireHeroManager& hall = EmpireHeroManager::getInstance();
    if (lastEnergyTime == 0 || hall.energyPerSec <= 0) return heroEnergy;
    if (heroEnergy >= hall.heroMaxEnergy) return hall.heroMaxEnergy;
    constexpr int kRecoveryEffect = 10106;
    const double rate = 1 + CCCommonUtilsForLua::getEffectValueByNum(kRecoveryEffect) / 100;
    const double gained = std::floor((GlobalData::getTimeStamp() - lastEnergyTime) / hall.energyPerSec * rate);
    return std::min(heroEnergy + gained, hall.heroMaxEnergy);
}

double EmpireHeroInfo::getEffectValueByNum(int effect) const {
    double value = 0;
    for (const std::string& entry : splitString(row.text("skill"), "|")) {
        const auto parts = splitString(entry, ";");
        if (parts.size() < 2 || Value(parts[0]).integer() > quality) continue;
        const std::string& skill = parts[1];
        if (Value(field(skill, "para1")).integer() == effect) {
            value += Value(field(skill, "base_" + std::to_string(star))).number();
        }
    }
    const std::string talent = row.text("talent_id");
    if (!talent.empty() && Value(field(talent, "effect_id")).integer() == effect) {
        value += firstNumber(field(talent, "base")) + level * firstNumber(field(talent, "level_add"));
    }
    return value;
}

double EmpireHeroInfo::getAppointEffectValueByNum(int effect) const {
    const auto found = officeEffects_.find(effect);
    return found == officeEffects_.end() ? 0 : found->second;
}

std::map<int, EmpireHeroInfo>& EmpireHeroManager::heroes() {
    if (heroes_.empty()) {
        for (const auto& [id, entry] : getGroupByKey("new_hero_list")) {
            const Dictionary row = entry.dictionary();
            if (row.text("show") == "1") heroes_.emplace(Value(id).integer(), row);
        }
    }
    return heroes_;
}

const EmpireHeroInfo* EmpireHeroManager::find(int heroId) const {
    const auto hero = heroes().find(heroId);
    return hero == heroes().end() ? nullptr : &hero->second;
}

void EmpireHeroManager::initConfigData(const Dictionary& config) {
    const Dictionary energy = config.dictionary("hero_energy");
    heroMaxEnergy = energy.number("k1", heroMaxEnergy);
    energyPerSec = energy.number("k2", energyPerSec);
    marchEnergy = energy.number("k3", marchEnergy);
    energyPrice = energy.number("k4", energyPrice);
    m_Restraint = config.dictionary("rpg_battle2").text("k1", m_Restraint);
}

Dictionary EmpireHeroManager::HeroMix() const {
    return getGroupByKey("new_hero_mixture");
}

void EmpireHeroManager::sendGetHeroData() {
    if (!isFunOpenByKey("new_hero")) return;
    request("newheroes.getAllHeroes", {}, [this](const Dictionary& reply) {
        for (const Value& entry : reply.array("heroes")) {
            const Dictionary sent = entry.dictionary();
            if (const auto hero = heroes().find(sent.integer("heroId")); hero != heroes().end())
                hero->second.updateServerData(sent);
        }
        playerExp = reply.number("exp", playerExp);
    });
    request("newheroes.getIdleInfo", {},
            [this](const Dictionary& reply) { playerExp = reply.number("exp", playerExp); });
}

void EmpireHeroManager::onHandleHeroEnergyAdd(const Dictionary& data) {
    for (const Value& entry : data.array("heroes")) {
        const Dictionary sent = entry.dictionary();
        const auto hero = heroes().find(sent.integer("heroId"));
        if (hero == heroes().end()) continue;
        hero->second.heroEnergy = sent.number("energy", hero->second.heroEnergy);
        if (sent.has("lastEnergyTime")) hero->second.lastEnergyTime = sent.number("lastEnergyTime") / 1000;
    }
}

void EmpireHeroManager::onHeroExpChange(const Dictionary& data) {
    for (const Value& entry : data.array("FightHeroInfoPush")) {
        const Dictionary sent = entry.dictionary();
        const auto hero = heroes().find(sent.integer("heroId"));
        if (hero == heroes().end()) continue;
        hero->second.exp = sent.number("exp", hero->second.exp);
        hero->second.level = sent.integer("level", hero->second.level);
    }
}

void EmpireHeroManager::updateHeroMarchInfo(const Array& sent, const std::string& march) {
    for (const Value& entry : sent) {
        const auto hero = heroes().find(entry.dictionary().integer("heroId"));
        if (hero != heroes().end()) hero->second.updateMarchInfo(entry.dictionary(), march);
    }
}

void EmpireHeroManager::beginIdle(const std::string& stage) {
    request("newheroes.beginIdle", {{"phaseId", stage}});
}

double EmpireHeroManager::getEffectValueByNum(int effect) const {
    double value = 0;
    for (const auto& [id, hero] : heroes()) {
        if (hero.appointPos > 0) value += hero.getAppointEffectValueByNum(effect);
    }
    return value;
}

std::shared_ptr<Sprite> EmpireHeroManager::getFristAppointImg() const {
    const EmpireHeroInfo* first = nullptr;
    for (const auto& [id, hero] : heroes()) {
        if (hero.appointPos > 0 && (!first || hero.appointPos < first->appointPos)) first = &hero;
    }
    if (!first) return nullptr;
    CCLoadSprite::loadDynamicResourceByName("eh_common_7");
    return CCLoadSprite::createSprite(first->row.text("image") + ".png");
}

std::string EmpireHeroManager::getTmpBattleHeroList() const {
    std::string list;
    for (const auto& [slot, hero] : picked_) list += (list.empty() ? "" : ";") + std::to_string(hero);
    return list;
}

std::string EmpireHeroManager::getTmpBattleHeroListByKey() const {
    std::string list;
    for (const auto& [slot, hero] : picked_) {
        list += (list.empty() ? "" : "|") + std::to_string(hero) + ";" + std::to_string(slot);
    }
    return list;
}

void EmpireHeroManager::setTmpBattleHeroListByKey(std::string_view list, int checkType) {
    constexpr int kNoGarrison = 1;
    picked_.clear();
    for (const Pick& pick : readPicks(list)) {
        const EmpireHeroInfo* hero = find(pick.hero);
        if (!hero || !hero->obtain || hero->isMarching()) continue;
        if (checkType == kNoGarrison && hero->isInGarrison()) continue;
        picked_[pick.slot] = pick.hero;
    }
    CCSafeNotificationCenter::postNotification(MSG_HERO_BATTLE_SELECT);
}

double EmpireHeroManager::getBattleHerosEffect(int effect) const {
    double value = 0;
    for (const auto& [slot, id] : picked_) {
        if (const EmpireHeroInfo* hero = find(id)) value += hero->getEffectValueByNum(effect);
    }
    return value;
}

int EmpireHeroManager::checkBattleHero(std::string_view list) const {
    int busy = 0;
    for (const Pick& pick : readPicks(list)) {
        const EmpireHeroInfo* hero = find(pick.hero);
        if (!hero || !hero->obtain) continue;
        busy = std::max(busy, hero->isInGarrison() ? 2 : hero->isMarching() ? 1 : 0);
    }
    return busy;
}

double EmpireHeroManager::getAllBattleHerosEnergyPrice(std::optional<double> limit) const {
    double price = 0;
    for (const auto& [slot, id] : picked_) {
        const EmpireHeroInfo* hero = find(id);
        if (!hero || energyPrice <= 0) continue;
        const double energy = hero->getHeroEnergy();
        if (energy < limit.value_or(heroMaxEnergy)) price += std::floor((heroMaxEnergy - energy) / energyPrice);
    }
    return price;
}

void EmpireHeroManager::showAddEnergyYesNoDialog(double price, double limit) {
    // The text names the price: other heroes, or energy that came back meanwhile, need a question of their own.
    const auto holds = [=, this, asked = getTmpBattleHeroList()] {
        const double now = getAllBattleHerosEnergyPrice(limit);
        if (now == price && getTmpBattleHeroList() == asked) return true;
        if (now > 0) showAddEnergyYesNoDialog(now, limit);
        return false;
    };
    askToPay(nullptr, {.text = getLang(limit == marchEnergy ? "700331" : "700332", price),
                       .button = getLang("700228"),
                       .price = [price] { return Value(price).integer(); },
                       .holds = holds,
                       .pay = [this, limit](int) { buyEnergy(limit); }});
}

void EmpireHeroManager::buyEnergy(double limit) {
    std::string tired;
    for (const auto& [slot, id] : picked_) {
        const EmpireHeroInfo* hero = find(id);
        if (hero && hero->getHeroEnergy() < limit) tired += (tired.empty() ? "" : ";") + std::to_string(id);
    }
    // Each check of a march asks anew: a second "yes" pays nothing while the first is on its way.
    constexpr double kLongestAnswer = 10;
    const double now = Director::getInstance().now();
    if (tired.empty() || now < recoveringUntil_) return;
    recoveringUntil_ = now + kLongestAnswer;
    std::make_shared<RecoveryCmd>(tired, [this] { recoveringUntil_ = 0; })->send();
}

double getInLuaEffectValueByNum(int effect) {
    return EmpireHeroManager::getInstance().getEffectValueByNum(effect);
}
