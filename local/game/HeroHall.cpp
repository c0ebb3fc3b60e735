// What the game server answers about the heroes of the hero hall: growth, energy, and their posts. It starts from the
// login data.
#include <algorithm>
#include <cmath>
#include <map>

#include "CommonLib/Format.h"
#include "host/HostObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

// Row ids are this plus the hero's stars: row 4100002 has the "count" of items that a hero with
// two stars pays for the next.
constexpr int kStarRows = 4100000;
// Likewise by level: the row of the present level has the experience needed to leave it.
constexpr int kLevelRows = 4120000;
// Skills of this "type" are the ones summed up in a hero's "effects".
constexpr char kOfficeSkill[] = "4";

/// Entry `step`, counted from 1; empty when there is none.
std::string entry(const std::string& list, int step) {
    // Of "20|40|60", step 2 gives "40". Steps below 1 or past the end don't fail, so callers can
    // pass a quality or a star unchecked.
    const auto entries = split(list, '|');
    return step >= 1 && step <= static_cast<int>(entries.size()) ? entries[step - 1] : "";
}

double first(const std::string& list) { return Value(entry(list, 1)).number(); }

// Keeps the hero records by id, and one pool of experience for all of them. Requests that improve
// a hero share a pattern: find the record, check, pay, change it, and answer with a freshly
// computed description. Payment is the last step that can fail, so a refusal leaves the hero as he
// was.
class HeroHall {
public:
    explicit HeroHall(LocalHost& host) : host_(host) {
        const Dictionary start = host.server().beginning().dictionary("newHeroes");
        exp_ = start.number("exp");
        for (const Value& hero : start.array("heroes")) heroes_.set(hero.dictionary().text("heroId"), hero);
        // Each setting has a fallback for when the login data lacks it.
        const Dictionary settings = loginSettings("hero_energy");
        mostEnergy_ = settings.number("k1", 100);
        secondsPerPoint_ = settings.number("k2", 360);
        marchEnergy_ = settings.number("k3", 10);
        pointsPerGold_ = settings.number("k4", 1);
    }

    Value all() {
        Array list;
        for (const auto& [id, hero] : heroes_) list.add(told(id));
        return Dictionary{{"exp", exp_}, {"heroes", list}};
    }
    /// Adds to the experience that all heroes share.
    Value earn(const Dictionary& params) {
        exp_ += params.number("exp");
        return Dictionary{{"exp", exp_}};
    }

    Value compose(const Dictionary& params) {
        const std::string mixture = params.text("id");
        // Looks for a hero made from this mixture who isn't owned yet, and stops at the first one.
        // If all of them are owned, the request is refused without payment.
        for (const auto& [id, row] : host_.configuration().rows("new_hero_list")) {
            if (row.text("mixture") != mixture || heroes_.has(id)) continue;
            const std::string item = host_.configuration().field(mixture, "item");
            if (const Value no = pay(item, number(mixture, "number"))) return no;
            // Starts without "lastEnergyTime", so energyOf takes the full energy as it stands.
            heroes_.set(id, Dictionary{{"heroId", Value(id).integer()},
                                       {"star", number(id, "base_star")},
                                       {"level", 1},
                                       {"quality", std::max(1.0, number(mixture, "quality"))},
                                       {"energy", mostEnergy_}});
            return grown(id, item);
        }
        return refusal();
    }

    Value levelUp(const Dictionary& params) {
        Dictionary hero = heroOf(params);
        const std::string id = hero.text("heroId");
        const int level = hero.integer("level");
        // What the hero has gathered himself counts first: with 500 needed and 120 of his own, 380
        // come from the pool.
        const double missing = number(std::to_string(kLevelRows + level), "exp") - hero.number("exp");
        // The quality picks the entry: of "20|40|60", quality 2 allows level 40.
        const int highest = Value(entry(field(id, "max_level"), hero.integer("quality"))).integer();
        if (hero.empty() || level >= highest || missing > exp_) return refusal();
        // A hero with more than he needs would make this negative; the bound keeps that from
        // filling the pool.
        exp_ -= std::max(0.0, missing);
        hero.set("level", level + 1);
        hero.set("exp", 0);
        Dictionary reply = grown(id);
        reply.set("exp", exp_);
        return reply;
    }

    Value starUp(const Dictionary& params) {
        Dictionary hero = heroOf(params);
        const std::string id = hero.text("heroId");
        const double count = number(std::to_string(kStarRows + hero.integer("star")), "count");
        // A row without a positive count means there is no further star to buy.
        if (hero.empty() || count <= 0) return refusal();
        if (const Value no = pay(field(id, "star_item"), count)) return no;
        hero.set("star", hero.integer("star") + 1);
        return grown(id, field(id, "star_item"));
    }

    Value raiseQuality(const Dictionary& params) {
        Dictionary hero = heroOf(params);
        const std::string id = hero.text("heroId");
        const int quality = hero.integer("quality");
        // The present quality picks from two lists that belong together, the item here and its
        // amount below. Past the end of the list there is no item, and the quality can't rise any
        // further.
        const std::string item = entry(field(id, "quality_item"), quality);
        if (hero.empty() || item.empty()) return refusal();
        if (const Value no = pay(item, Value(entry(field(id, "item_num"), quality)).number())) return no;
        hero.set("quality", quality + 1);
        return grown(id, item);
    }

    /// A gold piece for each point or so.
    Value recover(const Dictionary& params) {
        double price = 0;
        const auto ids = split(params.text("newHeroIds"), ';');
        // The first pass only checks and adds up, so one unknown hero refuses the whole request
        // before anything is paid.
        for (const std::string& id : ids) {
            if (!heroes_.has(id)) return refusal();
            // Rounded down for each hero: 63 missing points cost 63 gold at one point a piece, and
            // 31 at two.
            price += std::floor((mostEnergy_ - energyOf(id)) / pointsPerGold_);
        }
        if (const Value no = host_.player().spend({.gold = price})) return no;
        Array list;
        for (const std::string& id : ids) {
            Dictionary hero = heroes_.dictionary(id);
            hero.set("energy", mostEnergy_);
            // Zero stops the recovery by time, see energyOf; a full hero has nothing to recover.
            hero.set("lastEnergyTime", 0);
            list.add(Dictionary{{"heroId", hero["heroId"]}, {"energy", mostEnergy_}, {"lastEnergyTime", 0}});
        }
        return Dictionary{{"gold", host_.player().gold()}, {"heroes", list}};
    }

    /// Heroes take their posts, "hero;slot|hero;slot"; all others leave theirs.
    Value place(const char* position, const Dictionary& params) {
        // Clears this position for all heroes first, so whoever isn't named below is without a
        // post. Garrison and appointment are separate fields and don't affect each other.
        for (auto [id, hero] : heroes_.records()) hero.set(position, 0);
        for (const std::string& post : split(params.text("newHeroIds"), '|')) {
            const auto parts = split(post, ';');
            // Posts without a slot, or of heroes who aren't owned, are passed over.
            if (parts.size() >= 2 && heroes_.has(parts[0])) {
                heroes_.dictionary(parts[0]).set(position, Value(parts[1]).integer());
            }
        }
        return Dictionary();
    }

    /// Heroes leave with a march, or are home again when it has no id. Those who guarded the city leave the walls.
    Value march(const Dictionary& params) {
        const std::string uuid = params.text("uuid");
        Array list;
        for (const std::string& post : split(params.text("heroes"), '|')) {
            const std::string id = post.substr(0, post.find(';'));
            Dictionary hero = heroes_.dictionary(id);
            const bool isAway = !hero.text("marchUuid").empty();
            // With an id only heroes at home can leave; without one only those away can return.
            // Others are skipped and missing from the answer, so a repeated request doesn't take
            // energy twice.
            if (hero.empty() || isAway != uuid.empty()) continue;
            if (!isAway) {
                // Has to come before the time is set, because energyOf needs the old one. With 40
                // stored, 15 recovered since and a cost of 10, the hero leaves with 45, and
                // recovery counts from now.
                hero.set("energy", std::max(0.0, energyOf(id) - marchEnergy_));
                hero.set("lastEnergyTime", host_.worldTime() * 1000);
                hero.set("garrisonPos", 0);
            }
            hero.set("marchUuid", uuid);
            list.add(Dictionary{{"heroId", hero["heroId"]},
                                {"energy", hero["energy"]},
                                {"lastEnergyTime", hero["lastEnergyTime"]},
                                {"garrisonPos", hero["garrisonPos"]}});
        }
        return Dictionary{{"heroList", list}, {"uuid", uuid}};
    }

    /// Chronicles fill the pool; the host tells the feature layer what a used item did.
    void use(const Deed& deed) {
        // Called for used items of whatever sort; those without "hero_exp" change nothing and
        // cause no event.
        const double gained = number(deed.id, "hero_exp") * deed.count;
        if (gained <= 0) return;
        exp_ += gained;
        // Carries the new total of the pool, not the amount gained.
        host_.fireEvent("retUseTool",
                        Dictionary{{"itemEffectObj", Dictionary{{"newHeroes", Dictionary{{"exp", exp_}}}}}});
    }

private:
    std::string field(const std::string& id, std::string_view name) { return host_.configuration().field(id, name); }
    double number(const std::string& id, std::string_view name) { return Value(field(id, name)).number(); }
    // The record itself, so changes to it last. Callers test it with empty() before they pay or
    // write.
    Dictionary heroOf(const Dictionary& params) const { return heroes_.dictionary(params.text("heroId")); }

    Value pay(const std::string& item, double count) { return host_.player().spend({.items = {{item, count}}}); }

    // Energy isn't updated as time passes. It is worked out here from the stored value and the
    // time of the last change, and written back only by march and recover.
    double energyOf(const std::string& id) const {
        const Dictionary hero = heroes_.dictionary(id);
        const double since = hero.number("lastEnergyTime") / 1000;
        // No time means that nothing is recovering, and the stored value is exact.
        if (since == 0) return hero.number("energy");
        constexpr int kRecovery = 10106;
        // In percent: 100 is the plain pace and the effect adds to it, so an effect of 50 makes
        // recovery half as fast again.
        const double rate = 100 + HostRef::named("CCCommonUtilsForLua").call<double>("getEffectValueByNum", kRecovery);
        const double gained = std::floor(portion(host_.worldTime() - since, rate, 100 * secondsPerPoint_));
        // Only whole points count, and never more than the highest energy.
        return std::min(mostEnergy_, hero.number("energy") + gained);
    }

    /// A hero as replies tell him: always whole.
    Dictionary told(const std::string& id) {
        // A copy, so the computed "effects" and "power" don't end up in the record.
        Dictionary hero = heroes_.dictionary(id).copy();
        const int star = hero.integer("star"), level = hero.integer("level"), quality = hero.integer("quality");
        // Skills and talent may give the same effect, and their values then add up under one key.
        std::map<std::string, double> sums;
        for (const std::string& skill : split(field(id, "skill"), '|')) {
            const auto parts = split(skill, ';');
            // The first part is the quality from which the skill works, the second its id. With
            // quality 2, "3;id" is passed over.
            if (parts.size() < 2 || Value(parts[0]).integer() > quality || field(parts[1], "type") != kOfficeSkill)
                continue;
            // The stars pick the column: three stars read "base_3".
            sums[field(parts[1], "para1")] += number(parts[1], "base_" + std::to_string(star));
        }
        // Some are born to an office.
        if (const std::string talent = field(id, "talent_id"); field(talent, "inOffice") == "1")
            sums[field(talent, "effect_id")] +=
                first(field(talent, "base")) + first(field(talent, "level_add")) * level;
        Array effects;
        for (const auto& [effect, value] : sums) effects.add(Dictionary{{"k", effect}, {"v", value}});
        hero.set("effects", effects);
        // Level 10 with two stars and quality 3 makes 1000 + 800 + 1800 = 3600.
        hero.set("power", 100 * level + 400 * star + 600 * quality);
        return hero;
    }
    // Call it after the change and the payment: it describes the hero as he is now and tells how
    // many of the item are left.
    Dictionary grown(const std::string& id, const std::string& paidWith = {}) {
        Dictionary reply{{"hero", told(id)}};
        if (!paidWith.empty()) {
            reply.set("items", Array{Dictionary{{"itemId", paidWith}, {"count", host_.player().items(paidWith)}}});
        }
        return reply;
    }

    LocalHost& host_;
    Dictionary heroes_;
    // Shared by all heroes: filled by earn and by used items, and drained by levelUp.
    double exp_ = 0;
    double mostEnergy_ = 100;
    double secondsPerPoint_ = 360;
    double marchEnergy_ = 10;
    double pointsPerGold_ = 1;
};

}  // namespace

// Ties requests to the methods above. Garrison and appointment share one method and differ in the
// field they write. The last entry isn't a request but something that happened, so its handler
// returns no answer.
static const ServerPart<HeroHall> part{
    {"newheroes.getAllHeroes", &HeroHall::all},
    // For the idle battles of the same server.
    {"newheroes.earn", &HeroHall::earn},
    {"newheroes.compose", &HeroHall::compose},
    {"newheroes.upLevelV2", &HeroHall::levelUp},
    {"newheroes.upStar", &HeroHall::starUp},
    {"newheroes.upQuality", &HeroHall::raiseQuality},
    {"newheroes.recovery", &HeroHall::recover},
    {"newheroes.march", &HeroHall::march},
    {"newheroes.garrison", [](HeroHall& hall, const Dictionary& params) { return hall.place("garrisonPos", params); }},
    {"newheroes.appoint", [](HeroHall& hall, const Dictionary& params) { return hall.place("appointPos", params); }},
    {Did::UsedItem, &HeroHall::use}};
