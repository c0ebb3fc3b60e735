/*
 * Keeps what the server tells of a hero next to his configured row and answers questions that need
 * both. Entries of the hero list come in through updateServerData and refining replies through
 * takeRefined; both hand slots and buffs to the same two helpers, so the rules for absent data are
 * shared. The breakthrough methods build on each other, from the last level passed to the next
 * stop and its cost. toDictionary joins everything into one table again.
 */
#include "game/hero/HeroInfo.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Tables.h"
#include "host/GameClock.h"

namespace {

Value slotsToArray(const std::vector<RefineSlot>& slots) {
    Array list;
    for (const RefineSlot& slot : slots) {
        list.add(Dictionary{{"index", slot.index},
                            {"id", slot.id},
                            {"value", slot.value},
                            {"maxvalue", slot.maxvalue},
                            {"isLock", slot.isLock}});
    }
    return list;
}

std::vector<RefineSlot> readSlots(const Array& list) {
    std::vector<RefineSlot> slots;
    for (const Dictionary& slot : list.records()) {
        // Any number locks a slot, 0 included; the server leaves the key out for an open one.
        const bool isLock = slot.has("lock") && slot["lock"] != Value(false);
        slots.push_back(
            {slot.integer("index"), slot.integer("id"), slot.number("value"), slot.number("maxvalue"), isLock});
    }
    return slots;
}

}  // namespace

// The server's list wins: "10;20" gives 20, its last entry. Without one the level decides: with
// breakthroughs at 10, 20 and 30, a hero of level 20 has passed 10, and one of level 25 has passed
// 20. This needs the levels in rising order.
int NewHeroInfo::getLastBreach() const {
    const auto levels = breachLevels();
    if (levels.empty()) return 0;
    if (!breach.empty()) return Value(splitString(breach, ";").back()).integer();
    // Until the server tells, every breakthrough below the hero's level counts as passed.
    const auto next = std::find_if(levels.begin(), levels.end(), [this](int at) { return at >= getLevel(); });
    // At level 5 the search stops at the first breakthrough and there is none before it. Past the
    // last one it ends at end(), and the step back gives the last.
    return next == levels.begin() ? 0 : *std::prev(next);
}

// With stops at 10, 20 and 30 and 20 passed, this gives 30. Once none is left, or while the
// feature is closed, only the highest level holds the hero back.
int NewHeroInfo::getNextBreach() const {
    if (!isFunOpenByKey("breach_up")) return getMaxLevel();
    const int last = getLastBreach();
    for (const int level : breachLevels()) {
        if (level > last) return level;
    }
    return getMaxLevel();
}

ItemCost NewHeroInfo::getNextBreachCostIdAndNum() const {
    const int next = getNextBreach();
    // The highest level stands for no further breakthrough, so there is nothing to pay.
    if (next == getMaxLevel()) return {};
    const auto levels = breachLevels();
    const auto found = std::find(levels.rbegin(), levels.rend(), next);
    // The distance to rend() is the place counted from 1: for 20 among 10, 20 and 30 it is 2.
    return costAt(field("breach_goods"), static_cast<int>(levels.rend() - found));
}

double NewHeroInfo::getBuffValue(int effectId, double now) const {
    double sum = 0;
    for (const HeroBuff& buff : effect) {
        // A buff that ends exactly now no longer counts. Several buffs of the same effect add up.
        if (buff.effectId == effectId && buff.endTime > now) sum += buff.effectNum;
    }
    return sum;
}

void NewHeroInfo::updateServerData(const Dictionary& entry) {
    obtain = true;
    // Star, level and quality are taken without a check, so each entry must carry them.
    star = entry.integer("star");
    level = entry.integer("level");
    quality = entry.integer("quality");

    // The rest stays as it was where an entry does not tell it.
    if (entry.has("state")) state = static_cast<HeroState>(entry.integer("state"));
    if (entry.has("exp")) exp = entry.number("exp");
    // The present value is passed as the default, so an absent key changes nothing; the same holds
    // for the fields below that are read this way.
    breach = entry.text("breach", breach);
    talentPoint = entry.integer("talentPoint", talentPoint);
    buildUuid = entry.text("buildUuid", buildUuid);
    if (entry.has("reviveTime")) reviveTime = secondsOf(entry["reviveTime"]);
    if (entry.has("killTime")) killTime = secondsOf(entry["killTime"]);
    if (entry.has("robtime")) robtime = secondsOf(entry["robtime"]);
    ownername = entry.text("ownername", ownername);
    alliancename = entry.text("alliancename", alliancename);
    predatoruid = entry.text("predatoruid", predatoruid);
    pointid = entry.integer("pointid", pointid);
    // Skills are merged by id: those not named keep their level, and one sent without a level
    // counts as 1.
    for (const Dictionary& skill : entry.array("baseskill").records()) {
        baseSkillLevelMp[skill.text("id")] = skill.integer("level", 1);
    }
    takeSlots(entry);
    takeBuffs(entry.array("buff"));
}

void NewHeroInfo::takeSlots(const Dictionary& sent) {
    if (sent.has("refinepropertylist")) {
        propertyList = readSlots(sent.array("refinepropertylist"));
        // Set even for an empty list, which tells "no slot is open" from "not told yet".
        hasSlots = true;
    }
    if (sent.has("canbackrefinepropertylist")) {
        canbackrefinepropertylist = readSlots(sent.array("canbackrefinepropertylist"));
        canBack = true;
    }
}

void NewHeroInfo::takeRefined(const Dictionary& reply) {
    // Dropped before takeSlots, which sets both again if the reply brings values to save. In the
    // other order the new roll would be lost.
    canBack = false;
    canbackrefinepropertylist.clear();
    takeSlots(reply);
    growvalue = reply.number("growvalue") > 0;
    takeBuffs(reply.array("buff"));
}

void NewHeroInfo::takeBuffs(const Array& buffs) {
    if (buffs.empty()) return;
    effect.clear();
    for (const Value& element : buffs) {
        // The old buffs are gone by now, so a list without a single dictionary leaves the hero
        // with none.
        if (!element.isDictionary()) continue;
        const Dictionary buff = element.dictionary();
        effect.push_back({buff.integer("effectid"), buff.number("effectvalue"), secondsOf(buff["begintime"]),
                          secondsOf(buff["endtime"])});
    }
}

Dictionary NewHeroInfo::toDictionary() const {
    // A copy, so that the sets below don't write into the configuration's row.
    Dictionary all = row().copy();
    const auto setKnown = [&](std::string_view name, int value) {
        // A zero means that the server has told nothing, and the configured value, if there is
        // one, shows through.
        if (value != 0) all.set(name, value);
    };
    all.set("obtain", obtain);
    setKnown("star", star);
    setKnown("level", level);
    setKnown("quality", quality);
    all.set("breach", breach);
    Dictionary skills;
    for (const auto& [skill, ofLevel] : baseSkillLevelMp) skills.set(skill, ofLevel);
    all.set("baseSkillLevelMp", skills);
    // Left out for a hero who isn't owned, since his Free is only the default.
    if (obtain) all.set("state", state);
    if (exp) all.set("exp", *exp);
    all.set("talentPoint", talentPoint);
    all.set("buildUuid", buildUuid);
    all.set("reviveTime", reviveTime);
    all.set("killTime", killTime);
    all.set("robtime", robtime);
    all.set("ownername", ownername);
    all.set("alliancename", alliancename);
    all.set("predatoruid", predatoruid);
    all.set("pointid", pointid);
    all.set("propertyList", slotsToArray(propertyList));
    all.set("canbackrefinepropertylist", slotsToArray(canbackrefinepropertylist));
    all.set("canBack", canBack);
    all.set("growvalue", growvalue);
    Array buffs;
    for (const HeroBuff& buff : effect) {
        // The keys are spelled as the fields are, not as the server sends them: effectId here,
        // effectid in takeBuffs.
        buffs.add(Dictionary{{"effectId", buff.effectId},
                             {"effectNum", buff.effectNum},
                             {"startTime", buff.startTime},
                             {"endTime", buff.endTime}});
    }
    all.set("effect", buffs);
    return all;
}
