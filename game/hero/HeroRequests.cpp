// What the player asks of the server for his heroes, and what the answers change.
#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCmdController.h"
#include "CommonLib/Request.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/Notifications.h"
#include "host/SoundController.h"
#include "host/ToolController.h"

namespace {

// The senders and waitsFor() share these names, since a request under way is found by its command.
constexpr char kOpenSlot[] = "newgeneral.activaterefine", kLock[] = "newgeneral.refinelock",
               kValues[] = "newgeneral.refinevalue", kKinds[] = "newgeneral.refinetype",
               kSave[] = "newgeneral.refinerollback";

/// What is on its way for this hero changes the price that the player sees, or what he would save.
bool waitsFor(int heroId, std::initializer_list<std::string_view> commands) {
    // The id is matched as well, so a request for another hero doesn't hold this one up.
    const auto isOut = [heroId](std::string_view command) {
        return LuaCmdController::getInstance().isOut(command, {{"id", heroId}});
    };
    // On true the player has already been told to wait, and the caller has only to return without
    // sending.
    if (std::ranges::none_of(commands, isOut)) return false;
    tellAnswerAwaited();
    return true;
}

/// Each free refine is asked for once: what the player was shown as free must not cost him fragments.
std::string freeRefine(int left) {
    // With 3 left, the first request is named "free refine 3". While that is awaited, the next
    // becomes "free refine 2", and then "free refine 1".
    const auto name = [](int number) { return "free refine " + std::to_string(number); };
    while (left > 1 && isAwaited(name(left))) --left;
    // The search stops at 1 without testing it, so this name may still be awaited; heroRefineSX()
    // checks that for a batch.
    return name(left);
}

void post(Notification notification, const Value& object = {}) {
    CCSafeNotificationCenter::postNotification(notification, object);
}

/// The general answer: a list of heroes.
void refreshHeroes(const Dictionary& reply) {
    // Taken in before the notification, because observers read the heroes from the manager.
    heroes().initHeroInfo(reply);
    post(kHeroesChanged);
}

/// Refines a hero, and tells what was done.
class RefineCmd : public LuaCommandBase {
public:
    RefineCmd(const char* name, const Dictionary& params, Notification done) : LuaCommandBase(name), done_(done) {
        for (const auto& [key, value] : params) putParam(key, value);
    }

protected:
    void onReply(const Dictionary& reply) override {
        // Counted down when the answer arrives, not when the request leaves. Until then the count
        // still includes the free refines under way, which is why freeRefine() has to tell them
        // apart by name.
        if (done_ == kRefineValues) heroes().setRefineCanUseNum(heroes().getRefineCanUseNum() - 1);
        heroes().refreshRefine(reply);
        post(done_);
    }

private:
    Notification done_;
};

/// A step up that a hero takes. The answer doesn't name him.
class HeroStepCmd : public StrictCommand {
public:
    using Apply = std::function<void(const HeroPtr& hero, const Dictionary& reply)>;

    HeroStepCmd(std::string_view name, const ItemId& heroId, Apply apply)
        : StrictCommand(std::string(name)), heroId_(heroId.text()), apply_(std::move(apply)) {
        // Sent as a number but kept as text, the form in which the hero is looked up when the
        // answer comes.
        putParam("id", heroId.number());
    }

protected:
    void onReply(const Dictionary& params) override {
        Dictionary reply;
        // Copied entry by entry, because the received dictionary is const and the hero's id has to
        // be added.
        for (const auto& [key, value] : params) reply.set(key, value);
        // Gives the reply the hero that it lacks, for those apply functions that pass it on to
        // refreshRefine().
        reply.set("infoDic", Dictionary{{"id", heroId_}});
        // Looked up at the time of the answer rather than held since sending. It can be null, so
        // each apply function tests it before writing.
        apply_(heroes().getHeroInfoById(heroId_), reply);
    }
    void errorCallBack(const Dictionary& refusal) override {
        CCCommonUtilsForLua::flyHint(getLang(refusal.text("errorCode")));
    }

private:
    std::string heroId_;
    Apply apply_;
};

/// Sets a prisoner free, or has him executed.
class JudgeCmd : public LuaCommandBase {
public:
    JudgeCmd(const char* name, const std::string& ownerUid, const std::string& generalId, const char* hint)
        : LuaCommandBase(name), hint_(hint) {
        putParam("owneruid", ownerUid);
        putParam("generalid", generalId);
    }

protected:
    void onReply(const Dictionary& reply) override {
        // Goes by the ids in the answer, not by those sent. The prisoner has to be gone before
        // kPrisonersChanged is posted, or the row of heads would be rebuilt with him still in it.
        heroes().removePrisoner(reply.text("owneruid"), reply.text("generalid"));
        CCCommonUtilsForLua::flyHint(getLang(hint_));
        post(kPrisonersChanged);
    }

private:
    // Not a copy: the text must outlive the request, as the literals from freeHero() and
    // killHero() do.
    const char* hint_;
};

}  // namespace

void HeroManager::startTupo(const ItemId& heroId) {
    std::make_shared<HeroStepCmd>("newgeneral.breach", heroId, [](const HeroPtr& hero, const Dictionary& reply) {
        // The answer carries the whole list of levels broken through, so it replaces the old one
        // instead of being appended.
        if (hero) hero->breach = reply.text("breach");
        post(kBreakthrough);
    })->send({.about = "breakthrough of hero " + heroId.text()});
}

bool HeroManager::startUpStar(const ItemId& heroId) {
    const std::string id = heroId.text();
    // The id is captured by value, since this runs long after startUpStar() has returned.
    const auto take = [id](const HeroPtr& hero, const Dictionary& reply) {
        // The star and the refine data are both in place before kStarRaised tells observers to
        // look.
        if (hero) hero->star = reply.integer("star");
        heroes().refreshRefine(reply);
        post(kStarRaised, id);
    };
    // Named by hero, because the price of the following star is a different entry of his
    // "star_goods".
    return std::make_shared<HeroStepCmd>("newgeneral.star", heroId, take)->send({.about = "star of hero " + id});
}

bool HeroManager::startUpBaseSkill(const ItemId& skillId) {
    // The caller knows only the skill; the hero whose level is to change is derived from its id.
    const auto command =
        std::make_shared<HeroStepCmd>("newgeneral.baseskillup", NewHeroBaseSkillInfo(skillId.text()).getHeroId(),
                                      [asked = skillId.text()](const HeroPtr& hero, const Dictionary& reply) {
                                          const std::string id = reply.text("id");
                                          const int level = reply.integer("level");
                                          // A level is stored only if the answer is complete. A 0
                                          // written here would be returned by getBaseSkillLevel(),
                                          // whereas a skill without an entry counts as level 1.
                                          if (hero && !id.empty() && level > 0) hero->baseSkillLevelMp[id] = level;
                                          heroes().refreshRefine(reply);
                                          // Reports the skill that was asked for, since the id in
                                          // the answer may be empty.
                                          post(kBaseSkillRaised, asked);
                                      });
    // HeroStepCmd puts in only the hero's id, so the skill has to be added before sending.
    command->putParam("baseskillid", skillId.number());
    // The next level has another price.
    return command->send({.about = "hero skill " + skillId.text()});
}

void HeroManager::heroRefineBack(int heroId) {
    // New values on their way would change what is being saved, so saving waits for them.
    if (waitsFor(heroId, {kValues})) return;
    std::make_shared<RefineCmd>(kSave, Dictionary{{"id", heroId}}, kRefineRolledBack)->send();
}
void HeroManager::heroRefineSX(int heroId, int times) {
    const int left = getRefineCanUseNum();
    // With 3 free ones left, a single refine is free but a batch of 10 is paid; with none left,
    // both are paid.
    const bool isPaid = left <= 0 || times > 1;
    // Opening a slot or changing kinds can alter how many slots still grow, and with it the price
    // in fragments. Locks don't enter that price, so they aren't waited for, and neither does a
    // free refine wait.
    if (isPaid && waitsFor(heroId, {kOpenSlot, kKinds})) return;
    // Without free ones left the name stays empty, so a paid refine isn't taken for a free one.
    std::string free = left > 0 ? freeRefine(left) : "";
    // Ten are paid, but use up a free one as well, if there is any.
    if (times > 1 && isAwaited(free)) free.clear();
    std::make_shared<RefineCmd>(kValues, Dictionary{{"id", heroId}, {"batch", times}}, kRefineValues)
        ->send({.about = free});
}
void HeroManager::heroRefineCZ(int heroId) {
    // The gold depends on how many slots are locked and unlocked, so both commands that change
    // these counts are waited for. New values leave it as it is.
    if (waitsFor(heroId, {kOpenSlot, kLock})) return;
    std::make_shared<RefineCmd>(kKinds, Dictionary{{"id", heroId}}, kRefineKinds)->send();
}
void HeroManager::heroRefineActive(int heroId) {
    // The next slot has another price.
    std::make_shared<RefineCmd>(kOpenSlot, Dictionary{{"id", heroId}}, kRefineActivated)
        ->send({.about = "next slot of hero " + std::to_string(heroId)});
}
void HeroManager::heroRefineLock(int heroId, int cellIndex, int lock) {
    const Dictionary params{{"id", heroId}, {"index", cellIndex}, {"lock", lock}};
    std::make_shared<RefineCmd>(kLock, params, kRefineLocked)->send();
}

void HeroManager::buyHeroFragment(int heroId, int buyCountType, int buyNum, std::function<void()> bought) {
    request(this, "newgeneral.buy", {{"generalId", heroId}, {"buyCountType", buyCountType}, {"buyCount", buyNum}},
            [done = std::move(bought)](const Dictionary& reply) {
                // The list is optional in the answer; without it the item, the gold and the
                // callback are still dealt with.
                if (reply["generalBuyList"].isArray()) heroes().refreshFragmet(reply.array("generalBuyList"));
                // This name hides the callback parameter, which has been moved into done.
                if (const ToolInfo bought = ToolController::getToolInfoByIdForLua(reply["itemId"])) {
                    // Here "count" is the amount bought, not the new total: 12 owned and 10 bought
                    // make 22.
                    bought.setCNT(bought.getCNT() + reply.integer("count"));
                }
                // Gold and fragments are settled first, so that both the callback and the
                // observers see the new amounts.
                takeGold(reply);
                if (done) done();
                post(kFragmentsChanged);
            });
}

void HeroManager::addHeroExp(int heroId, const std::string& goodUuid, int count) {
    // A count of 0 and a hero id of 0 are let through; only negative numbers and an empty uuid end
    // here.
    if (heroId < 0 || goodUuid.empty() || count < 0) return;
    SoundController::playEffects("ui_exp_v7");
    request(this, "newgeneral.addexp", {{"id", heroId}, {"goods", goodUuid}, {"count", count}},
            [id = std::to_string(heroId), count](const Dictionary& reply) { heroes().onExpAdded(id, count, reply); });
}

void HeroManager::onExpAdded(const std::string& heroId, int items, const Dictionary& reply) {
    const HeroPtr hero = getHeroInfoById(heroId);
    // Read before initHeroInfo() takes in the new level. A hero who isn't found counts as 0, which
    // rules out the hint about a rise below.
    const int before = hero ? hero->level : 0;
    initHeroInfo(reply);
    const int level = hero ? hero->level : 0;
    const Dictionary left = reply.dictionary("expitem");
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(left["itemId"]);
    if (tool && left.has("count")) {
        // In this answer "count" is what remains. With 12 owned and 9 remaining, 3 were used, and
        // at a para2 of 500 the hint tells of 1500 experience.
        double used = tool.getCNT() - left.number("count");
        // The host may have taken them away by itself.
        if (used == 0) used = items;
        const std::string exp = CC_CMDITOA(used * tonumber(tool.para2()));
        const std::string name = CCCommonUtilsForLua::getNameById(heroId);
        // Only now may the count be overwritten, as the number used was worked out from the old
        // one.
        tool.setCNT(left.integer("count"));
        const bool rose = before > 0 && level > before;
        CCCommonUtilsForLua::flyHint(rose ? getLang("169731", name, exp, level) : getLang("169730", name, exp));
        post(MSG_REFREASH_TOOL_DATA, left.integer("itemId"));
    }
    post(kHeroesChanged);
}

void HeroManager::recruitHero(int heroId) {
    request(this, "newgeneral.recruit", {{"id", heroId}},
            [](const Dictionary& reply) {
                heroes().initHeroInfo(reply);
                takeCount(reply);
                post(kHeroesChanged);
            },
            {.about = "recruitment of hero " + std::to_string(heroId)});
}

void HeroManager::activeTalent(int heroId, int talentId, int full) {
    request(this, "newgeneral.activatetalent", {{"id", heroId}, {"talentid", talentId}, {"full", full}}, refreshHeroes);
}

void HeroManager::resetTalent(int heroId) {
    constexpr int kResetItem = 200040;
    const ToolInfo item = ToolController::getToolInfoForLua(kResetItem);
    // Without the item the uuid is sent empty.
    request(this, "newgeneral.resettalent", {{"id", heroId}, {"goods", item.getCNT() > 0 ? item.uuid() : ""}},
            [this, heroId](const Dictionary& reply) {
                // The old skills go first; the other way round, those that the answer brings would
                // be dropped again.
                forgetSkills(std::to_string(heroId), {});
                initHeroInfo(reply);
                takeCount(reply.dictionary("talentitem"));
                takeGold(reply);
                post(kHeroesChanged);
            },
            // The last item is taken once, and gold buys the next reset.
            {.about = item.getCNT() == 1 ? "last hero talent reset" : "talents of hero " + std::to_string(heroId)});
}

void HeroManager::requestPrisonerInfo() {
    request(this, "robgeneral.openprison", {}, [](const Dictionary& reply) {
        heroes().initPrisonerInfo(reply);
        post(kPrisonersChanged);
    });
}

void HeroManager::insultHero(const std::string& ownerUid, const std::string& generalId, const std::string& insultType) {
    request(this, "robgeneral.insult", {{"owneruid", ownerUid}, {"generalid", generalId}, {"type", insultType}},
            [](const Dictionary& reply) {
                heroes().refreshPrisonerInfo(reply);
                post(kPrisonersChanged);
            });
}

void HeroManager::judge(const char* command, const std::string& ownerUid, const std::string& generalId,
                        const char* hint) {
    std::make_shared<JudgeCmd>(command, ownerUid, generalId, hint)->send();
}
void HeroManager::freeHero(const std::string& ownerUid, const std::string& generalId) {
    judge("robgeneral.free", ownerUid, generalId, "164923");
}
void HeroManager::killHero(const std::string& ownerUid, const std::string& generalId) {
    judge("robgeneral.kill", ownerUid, generalId, "164924");
}

void HeroManager::suicideHero(const std::string& generalId) {
    request(this, "robgeneral.suicide", {{"id", generalId}},
            [](const Dictionary& reply) {
                heroes().initHeroInfo(reply);
                CCCommonUtilsForLua::flyHint(getLang("164925"));
                post(kHeroesChanged);
            },
            {.about = "death of hero " + generalId});
}

void HeroManager::heroCheckRelive(const std::string& generalId) {
    request(this, "robgeneral.checkrelive", {{"generalid", generalId}}, refreshHeroes);
}

void HeroManager::sendGarrison(std::string_view command, int heroId, const std::string& buildingUuid,
                               std::function<void()> done) {
    // Copied here before the capture below moves done away, so this line has to stay ahead of the
    // request.
    garrisonCallBack_ = done;
    request(this, command, {{"id", heroId}, {"buildinguuid", buildingUuid}},
            [done = std::move(done)](const Dictionary& reply) {
                // An answer without the list changes no hero and leaves the callback uncalled.
                if (!reply.has("generallist")) return;
                heroes().refreshInfo(reply.array("generallist"));
                // With two orders on their way, the first answer has emptied the slot.
                heroes().garrisonCallBack_ = done;
                // Called last, so that the callback finds the heroes already refreshed.
                heroes().heroGarrisonCallBack();
            });
}
