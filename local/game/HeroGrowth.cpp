/*
 * Changes hero records on request: talents are learned, taken back or replaced, and attribute
 * slots are opened, locked, rolled and saved. A request finds its hero by id, checks its
 * conditions, pays where there is a price, and only then writes to the record. Dictionaries are
 * handles, so a hero passed by value is still the record itself, and copy() is called where a
 * separate one is needed. Rolled values wait in a second list until they are saved. Whatever
 * alters talents or slots in force must be followed by applyBonuses, which derives the hero's
 * lasting bonuses from them anew.
 */
#include "local/game/HeroGrowth.h"

#include <algorithm>
#include <cmath>
#include <random>
#include <vector>

#include "host/GameClock.h"
#include "local/LocalHost.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

// The first list holds the slots in force, the second the rolled values that are not saved yet.
// The two match by position.
constexpr char kSlots[] = "refinepropertylist", kRolled[] = "canbackrefinepropertylist";
// Pays for taking talents back; its "price" is the gold asked when the item isn't used.
constexpr char kScroll[] = "200040";

/// The same sequence in every run, so that a session can be played again.
double roll(double from, double to) {
    // One generator serves all heroes and requests, so an additional roll anywhere shifts the
    // results of those after it.
    static std::mt19937 numbers(7);
    return std::uniform_real_distribution(from, to)(numbers);
}

/// As the client shows them.
double rounded(double value) { return std::round(value * 100) / 100; }

/// A list of its own, to which can be added.
Array withRoom(const Array& list) {
    Array copy;
    for (const Value& entry : list) copy.add(entry);
    return copy;
}

// The presence of the key "lock" decides, not its value, which is why lockSlot removes the key to
// open a slot again.
int openSlots(const Array& slots) {
    return static_cast<int>(
        std::count_if(slots.begin(), slots.end(), [](const Value& slot) { return !slot.dictionary().has("lock"); }));
}

}  // namespace

// The fallback is for an id that isn't listed, which callers may need to tell from a listed level
// of 0.
int levelIn(const Array& list, const std::string& id, int fallback) {
    for (const Dictionary& entry : list.records()) {
        if (entry.text("id") == id) return entry.integer("level");
    }
    return fallback;
}

// Builds a new list with the changed entry in front and the old entry of that id left out, so an
// id that was not there before is simply added.
void setLevelIn(Dictionary hero, std::string_view list, const std::string& id, int level) {
    Array entries{Dictionary{{"id", id}, {"level", level}}};
    for (const Value& entry : hero.array(list)) {
        if (entry.dictionary().text("id") != id) entries.add(entry);
    }
    hero.set(list, entries);
}

std::string HeroGrowth::field(const std::string& id, std::string_view name) const {
    return host_.configuration().field(id, name);
}

// A result of 0 can mean a missing entry as well as a listed 0. openSlot relies on this: no
// "refine_num" means there is no such slot, and no "unlock_star" means stars don't matter.
double HeroGrowth::listed(const std::string& id, std::string_view name, int key) const {
    for (const auto& [known, value] : pairsIn(field(id, name))) {
        if (Value(known).integer() == key) return value;
    }
    return 0;
}

// The copy keeps the reply as it is now, whatever happens to the record later.
Dictionary HeroGrowth::withHero(const std::string& id, Dictionary reply) const {
    reply.set("generallist", Array{heroes_.dictionary(id).copy()});
    return reply;
}

// A tree lists its talents and, at the same position, those each of them leads to. With talents
// "a|b|c" and relations "b;c|d", a is open from the start, and b and c open once a has its highest
// level. One finished talent leading there is enough.
bool HeroGrowth::isOpen(const Dictionary& hero, const std::string& talent) const {
    for (const std::string& tree : split(field(hero.text("id"), "general_ab"), ';')) {
        const auto talents = split(field(tree, "skill"), '|'), relations = split(field(tree, "relation"), '|');
        if (!talents.empty() && talents.front() == talent) return true;
        for (std::size_t i = 0; i < talents.size() && i < relations.size(); ++i) {
            const auto next = split(relations[i], ';');
            const bool leads = std::find(next.begin(), next.end(), talent) != next.end();
            if (leads && levelIn(hero.array("talent"), talents[i]) >= number(talents[i], "max_lv")) return true;
        }
    }
    return false;
}

Value HeroGrowth::learn(const Dictionary& params) {
    const std::string id = params.text("id"), talent = params.text("talentid");
    Dictionary hero = heroes_.dictionary(id);
    const int level = levelIn(hero.array("talent"), talent), points = hero.integer("talentPoint");
    // With 5 points and a talent at level 1 of 3, "full" learns 2 levels, otherwise 1. Without
    // points, or at the highest level, this is 0 or less and gets refused below.
    const int levels =
        std::min(params.integer("full") == 1 ? points : std::min(points, 1), number(talent, "max_lv") - level);
    if (hero.integer("level") < number(talent, "learn_lv")) return refusal("hero_talent_level");
    if (levels < 1 || !isOpen(hero, talent)) return refusal();
    setLevelIn(hero, "talent", talent, level + levels);
    hero.set("talentPoint", points - levels);
    // Talents of type 0 give a lasting bonus through applyBonuses; the others become skills of the
    // hero.
    if (number(talent, "type") != 0) addSkill(hero, talent);
    applyBonuses(hero);
    return withHero(id);
}

/// Whoever takes one back and learns it again is not rested by that.
void HeroGrowth::addSkill(Dictionary hero, const std::string& talent) {
    // The end time that forgetSkills has kept, if there is one. It goes on as the new skill's
    // "endTime" and sets its state to 1.
    const double rest = hero.dictionary("resting").number(talent);
    Array skills = withRoom(hero.array("skillInfo"));
    skills.add(Dictionary{{"skillId", talent}, {"state", rest > 0 ? 1 : 0}, {"endTime", rest}, {"actTime", 0}});
    hero.set("skillInfo", skills);
}

void HeroGrowth::forgetSkills(Dictionary hero) {
    // Those of an earlier time rest on.
    Dictionary resting = hero.dictionary("resting").copy();
    // The current end times replace older ones of the same skill. This has to happen before the
    // list is emptied, and before addSkill, which reads them.
    for (const Dictionary& skill : hero.array("skillInfo").records())
        resting.set(skill.text("skillId"), skill.number("endTime"));
    hero.set("resting", resting);
    hero.set("skillInfo", Array());
}

Value HeroGrowth::unlearn(const Dictionary& params) {
    const std::string id = params.text("id");
    Dictionary hero = heroes_.dictionary(id);
    // Each level has cost one point, so levels 3 and 2 give 5 points back.
    int spent = 0;
    for (const Dictionary& talent : hero.array("talent").records()) spent += talent.integer("level");
    const bool hasItem = !params.text("goods").empty();
    // Refused before the payment, so nobody pays for a hero without learned levels.
    if (spent == 0) return refusal();
    // A value that counts as true is the refusal. Nothing has been changed up to here, so it can
    // be returned at once.
    if (const Value no = host_.player().spend(hasItem ? Price{.items = {{kScroll, 1}}}
                                                      : Price{.gold = static_cast<double>(number(kScroll, "price"))}))
        return no;
    forgetSkills(hero);
    hero.set("talent", Array());
    hero.set("talentPoint", hero.integer("talentPoint") + spent);
    applyBonuses(hero);
    return withHero(id, {{"gold", host_.player().gold()},
                         {"talentitem", Dictionary{{"itemId", kScroll}, {"count", host_.player().items(kScroll)}}}});
}

Value HeroGrowth::replace(const Dictionary& params) {
    Dictionary hero = heroes_.dictionary(params.text("id"));
    const Dictionary levels = params.dictionary("levels");
    int points = hero.integer("talentPoint");
    // Counts as if all were taken back first: 4 free points and learned levels 3 and 2 make 9, and
    // a loadout of 6 levels leaves 3.
    for (const Dictionary& talent : hero.array("talent").records()) points += talent.integer("level");
    bool raises = false, differs = false;
    Array talents;
    for (const auto& [id, level] : levels) {
        if (level.integer() > number(id, "max_lv") || hero.integer("level") < number(id, "learn_lv")) return refusal();
        // Tells a talent that isn't listed from one at level 0. A loadout with level 0 for an
        // unlisted talent therefore raises something, as 0 > -1, but doesn't differ, as both count
        // as 0.
        constexpr int kNeverLearned = -1;
        const int now = levelIn(hero.array("talent"), id, kNeverLearned);
        points -= level.integer();
        raises |= level.integer() > now;
        differs |= level.integer() != std::max(0, now);
        talents.add(Dictionary{{"id", id}, {"level", level.integer()}});
    }
    // A learned talent that the loadout leaves out is a difference too, which the loop above can't
    // see.
    for (const Dictionary& talent : hero.array("talent").records()) differs |= !levels.has(talent.text("id"));
    if (points < 0) return refusal();
    // A trial, or a loadout equal to what the hero has, leaves the record alone but still gets the
    // full answer.
    if (differs && !params.boolean("isTrial")) {
        hero.set("talent", talents);
        hero.set("talentPoint", points);
        // Before the skills are added anew, so that addSkill finds their end times.
        forgetSkills(hero);
        for (const auto& [id, level] : levels) {
            if (level.integer() > 0 && number(id, "type") != 0) addSkill(hero, id);
        }
        applyBonuses(hero);
        // The reply has just the flags and the points, so the changed hero is sent on its own.
        host_.push("push.general.info", withHero(params.text("id")));
    }
    return Dictionary{{"raises", raises}, {"differs", differs}, {"points", points}};
}

HeroGrowth::HeroGrowth(LocalHost& host, Dictionary heroes) : host_(host), heroes_(std::move(heroes)) {
    // The callback keeps a pointer to this object, which therefore must stay in place for as long
    // as the player may call it.
    host.player().eachDay([this] { usedToday_ = 0; });
}

void HeroGrowth::setFreeRefines(int aDay, int usedToday) {
    freeADay_ = aDay;
    usedToday_ = usedToday;
}

// True means that this refine is free, and it is counted already. When none is left the count
// stays as it is.
bool HeroGrowth::takeFreeRefine() {
    if (usedToday_ >= freeADay_) return false;
    ++usedToday_;
    return true;
}

Dictionary HeroGrowth::withSlots(const std::string& heroId, Dictionary reply) const {
    const Dictionary hero = heroes_.dictionary(heroId);
    for (const char* list : {kSlots, kRolled}) {
        // A list the hero doesn't have is left out of the reply, not sent empty.
        if (hero.has(list)) reply.set(list, hero.array(list));
    }
    reply.set("buff", hero.array("buff"));
    return reply;
}

// Returns an empty string when the slots have all the kinds meant for this hero; no number is
// drawn then.
std::string HeroGrowth::pickKind(const std::string& heroId, const Array& slots) const {
    std::vector<std::string> kinds;
    for (const auto& [id, row] : host_.configuration().rows("general_random_effect")) {
        const bool isTaken = std::any_of(slots.begin(), slots.end(),
                                         [&id = id](const Value& slot) { return slot.dictionary().text("id") == id; });
        if (row.text("general_id") == heroId && !isTaken) kinds.push_back(id);
    }
    // The cast drops the fraction: three kinds draw from 0 to 2.999 and give index 0, 1 or 2. The
    // small deduction keeps the index below the size.
    return kinds.empty() ? std::string()
                         : kinds[static_cast<std::size_t>(roll(0, static_cast<double>(kinds.size()) - 0.001))];
}

// Drops the entries marked "grown" and computes them again, so repeated calls don't add up.
// Entries without the mark, such as those of addBonus, are kept.
void HeroGrowth::applyBonuses(Dictionary hero) {
    // Ten years of 365 days, in seconds, for bonuses that have no end of their own.
    constexpr double kForEver = 3650 * SEC_OF_DAY;
    const std::string id = hero.text("id");
    const double now = host_.worldTime();
    Array bonuses;
    for (const Value& bonus : hero.array("buff")) {
        if (!bonus.dictionary().has("grown")) bonuses.add(bonus);
    }
    const auto add = [&](const std::string& source, double value) {
        const int effect = number(source, "effect");
        if (effect == 0) return;
        bonuses.add(Dictionary{{"effectid", effect},
                               {"effectvalue", value},
                               {"grown", true},
                               {"begintime", now * 1000},
                               {"endtime", (now + kForEver) * 1000}});
    };
    // Only the slots in force count; rolled values have no effect before saveValues.
    for (const Dictionary& slot : hero.array(kSlots).records()) add(slot.text("id"), slot.number("value"));
    for (const Dictionary& entry : hero.array("talent").records()) {
        const std::string talent = entry.text("id");
        if (number(talent, "type") == 0) add(talent, entry.integer("level") * amount(talent, "base"));
    }
    // Stars add up: a hero with three gets the gifts of "base_skill", "base_skill_2" and
    // "base_skill_3".
    for (int star = 1; star <= hero.integer("star"); ++star) {
        for (const std::string& gift :
             split(field(id, star == 1 ? "base_skill" : "base_skill_" + std::to_string(star)), ';')) {
            // A gift without a listed level counts as level 1 and gives its base. With base 10 and
            // 2 more a level, level 4 gives 16.
            add(gift, amount(gift, "base") + (levelIn(hero.array("baseskill"), gift, 1) - 1) * amount(gift, "add"));
        }
    }
    hero.set("buff", bonuses);
}

void HeroGrowth::addBonus(Dictionary hero, const std::string& skill, double end) {
    const int effect = number(skill, "effect");
    if (effect == 0) return;
    Array bonuses = withRoom(hero.array("buff"));
    // Without the mark "grown", so that applyBonuses doesn't remove it.
    bonuses.add(Dictionary{{"effectid", effect},
                           {"effectvalue", Value(split(field(skill, "base"), ';').front()).number()},
                           {"begintime", host_.worldTime() * 1000},
                           {"endtime", end}});
    hero.set("buff", bonuses);
}

Value HeroGrowth::openSlot(const Dictionary& params) {
    const std::string id = params.text("id"), item = field(id, "goods_id");
    Dictionary hero = heroes_.dictionary(id);
    Array slots = withRoom(hero.array(kSlots));
    const int next = static_cast<int>(slots.size()) + 1;
    const bool isGrown = hero.integer("level") >= listed(id, "unlock_level", next);
    const double stars = listed(id, "unlock_star", next);
    // Drawn before the checks, so a refused request moves the sequence of rolls on as well.
    const std::string kind = pickKind(id, slots);
    // The level has to reach what is listed, but the stars have to exceed it: a listed 2 is met
    // from three stars on.
    if (kind.empty() || listed(id, "refine_num", next) == 0 || !isGrown || (stars > 0 && hero.integer("star") <= stars))
        return refusal("102515");
    if (const Value no = host_.player().spend({.items = {{item, listed(id, "unlock_goods_num", next)}}})) return no;
    const double most = number(kind, "max");
    // A new slot starts at 10 to 30 percent of its highest value, for instance at 10 of 50.
    slots.add(Dictionary{{"index", next}, {"id", kind}, {"value", rounded(most * roll(0.1, 0.3))}, {"maxvalue", most}});
    hero.set(kSlots, slots);
    applyBonuses(hero);
    return withSlots(id, {{"goods", Dictionary{{"itemId", item}, {"count", host_.player().items(item)}}}});
}

Value HeroGrowth::lockSlot(const Dictionary& params) {
    const std::string id = params.text("id");
    const Array slots = heroes_.dictionary(id).array(kSlots);
    const int index = params.integer("index");
    if (index < 1 || index > static_cast<int>(slots.size())) return refusal();
    // This is the slot in the record itself, so setting or removing the lock needs no writing
    // back.
    Dictionary slot = slots[index - 1].dictionary();
    // One slot has to stay open, as rollKinds refuses a hero without any. Locking a slot that is
    // locked already is granted and changes nothing.
    if (params.integer("lock") == 0) slot.remove("lock");
    else if (slot.has("lock") || openSlots(slots) > 1) slot.set("lock", true);
    else return refusal("169800");
    return withSlots(id);
}

Value HeroGrowth::rollValues(const Dictionary& params) {
    const std::string id = params.text("id"), pieces = field(id, "need_pieces"),
                      fragment = pieces.substr(0, pieces.find(';'));
    Dictionary hero = heroes_.dictionary(id);
    const Array slots = hero.array(kSlots);
    const int times = params.integer("batch");
    // A slot at its highest value is neither paid for nor rolled.
    const auto canGrow = [](const Value& slot) {
        return slot.dictionary().number("value") < slot.dictionary().number("maxvalue");
    };
    const auto growing = std::count_if(slots.begin(), slots.end(), canGrow);
    if (growing == 0 || times < 1) return refusal("169801");
    // Only a single one can be free, but each counts.
    if (times > 1 || !takeFreeRefine()) {
        // The price grows with the slots that can still grow and with the batch: 2 pieces, 3 slots
        // and a batch of 5 cost 30.
        if (const Value no = host_.player().spend(
                {.items = {{fragment, number(id, "refine_card") * static_cast<double>(growing) * times}}}))
            return no;
        // After the payment, so a refused one doesn't use up a free refine.
        if (times > 1) takeFreeRefine();
    }
    double gained = 0;
    Array rolled;
    for (const Value& entry : slots) {
        // A copy, so the slot in force keeps its value until the roll is saved. Full slots are
        // copied too, which keeps positions in both lists the same.
        Dictionary slot = entry.dictionary().copy();
        const double value = slot.number("value"), most = slot.number("maxvalue");
        double best = -most;
        // The best roll of the batch counts, each between 5 percent of the highest value down and
        // 10 percent up. A batch can therefore still end below the old value.
        for (int i = 0; i < times && canGrow(entry); ++i) best = std::max(best, roll(-0.05, 0.1) * most);
        // Kept between 1 percent and the highest value: 190 of 200 with a roll of 0.08 would be
        // 206 and becomes 200.
        if (canGrow(entry)) slot.set("value", rounded(std::clamp(value + best, 0.01 * most, most)));
        gained += slot.number("value") - value;
        rolled.add(slot);
    }
    // Replaces an earlier roll that was not saved. Nothing in force has changed, so the bonuses
    // stay.
    hero.set(kRolled, rolled);
    return withSlots(id, {{"growvalue", gained > 0 ? 1 : 0},
                          {"goods", Dictionary{{"itemId", fragment}, {"count", host_.player().items(fragment)}}}});
}

/// A slot keeps how far its value has grown, also the one that isn't saved.
Value HeroGrowth::rollKinds(const Dictionary& params) {
    const std::string id = params.text("id");
    Dictionary hero = heroes_.dictionary(id);
    const Array slots = hero.array(kSlots), rolled = hero.array(kRolled);
    const int open = openSlots(slots), locked = static_cast<int>(slots.size()) - open;
    if (open == 0) return refusal();
    // Two prices together: with four slots of which one is locked, the entry for 3 open ones and
    // the entry for 1 locked.
    if (const Value no = host_.player().spend(
            {.gold = listed(id, "refine_effect", open) + listed(id, "refine_effect_lock", locked)}))
        return no;
    for (std::size_t i = 0; i < slots.size(); ++i) {
        if (slots[i].dictionary().has("lock")) continue;
        // Kinds given earlier in this loop are in the list already, so two slots can't get the
        // same one. A slot's own kind counts as taken as well, so a kind found here is a different
        // one.
        const std::string kind = pickKind(id, slots);
        const double most = number(kind, "max");
        if (kind.empty()) continue;
        // Both lists get the new kind, so a waiting roll still fits its slot when it is saved.
        for (const Array& list : {slots, rolled}) {
            if (i >= list.size()) continue;
            Dictionary slot = list[i].dictionary();
            // Has to come before "maxvalue" is overwritten: 30 of 60 becomes 20 when the new
            // highest value is 40. The lower bound of 1 avoids a division by zero.
            slot.set("value", rounded(slot.number("value") / std::max(slot.number("maxvalue"), 1.0) * most));
            slot.set("maxvalue", most);
            slot.set("id", kind);
        }
    }
    applyBonuses(hero);
    return withSlots(id, {{"gold", host_.player().gold()}});
}

Value HeroGrowth::saveValues(const Dictionary& params) {
    const std::string id = params.text("id");
    Dictionary hero = heroes_.dictionary(id);
    const Array slots = hero.array(kSlots), rolled = hero.array(kRolled);
    if (rolled.size() == 0) return refusal();
    // Matches by position and takes over the value alone. A slot opened after the roll has no
    // partner and keeps what it has.
    for (std::size_t i = 0; i < slots.size() && i < rolled.size(); ++i)
        slots[i].dictionary().set("value", rolled[i].dictionary()["value"]);
    // Removed, so the same roll can't be saved twice and replies no longer offer it.
    hero.remove(kRolled);
    applyBonuses(hero);
    return withSlots(id);
}
