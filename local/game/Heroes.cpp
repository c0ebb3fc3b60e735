// What the game server answers about heroes and prisoners. It starts from the login data.
#include <algorithm>
#include <cmath>

#include "host/GameClock.h"
#include "host/HostObject.h"
#include "host/WorldCityType.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/HeroGrowth.h"

namespace {

constexpr char kLastCup[] = "211185";
constexpr char kPhoenixFeather[] = "212113";
// In seconds, like worldTime(). The times stored in the records are milliseconds, hence the factor
// of 1000 wherever these are used; only "since" stays in seconds.
constexpr double kReviveSeconds = 8 * 3600;
constexpr double kInsultSeconds = 1800;

// Values of "state" in a hero's record. kCaptured is only compared with in this class, never
// assigned.
enum State { kFree = 1, kGarrison = 2, kCaptured = 4, kDead = 5, kOffice = 6 };

// A count of 0 means that no price could be read, and pay() turns that down.
struct Cost {
    std::string item;
    int count = 0;
};

// "200201;10" gives ten of item 200201. Text without exactly two parts gives the empty Cost, so a
// missing table entry ends in a refusal and not in a gift.
Cost readCost(const std::string& entry) {
    const auto parts = split(entry, ';');
    return parts.size() == 2 ? Cost{parts[0], Value(parts[1]).integer()} : Cost();
}

// Holds the records of heroes, purchases and prisoners, filled from the login data and written
// back into it on later logins. Handlers check first, then pay, then change the record they
// fetched, and answer with the changed parts. Changes that no request asked for go out as pushes.
// Talents and refining are left to growth, which works on the same heroes_.
class Heroes {
public:
    explicit Heroes(LocalHost& host) : host_(host) {
        const Dictionary login = host.server().beginning();
        for (const Value& hero : login.array("generallist")) heroes_.set(hero.dictionary().text("id"), hero);
        for (const Value& counts : login.array("generalBuyList"))
            bought_.set(counts.dictionary().text("generalId"), counts);
        // A general's id alone would not do as the key, because two lords may each lose the same
        // one.
        for (const Value& prisoner : login.array("prisonlist")) prisoners_.set(keyOf(prisoner.dictionary()), prisoner);
        limitedSales_ = login.dictionary("dataConfig").dictionary("general_buy");
        growth.setFreeRefines(login.dictionary("dataConfig").dictionary("general_random_effect").integer("k4"),
                              login.dictionary("mixedInfo").integer("generalRefineCount"));
        host.timers().schedule([this] { bringHome(); }, 1);
        // Without this a new login would show the state of the first one again.
        host.server().addToLogin([this](const Dictionary& login) { fillLogin(login); });
    }

    /// Dead heroes are back when their time is over: screens look again at that moment.
    void bringHome() {
        for (const auto& [id, hero] : heroes_.records()) {
            // Takes in those due within the next second: at 100 s, a reviveTime of 101000 ms
            // already counts. The new state keeps a hero from being pushed again on the next
            // round.
            if (hero.integer("state") == kDead && hero.number("reviveTime") <= (host_.worldTime() + 1) * 1000)
                host_.push("push.general.info", change(id, {{"state", kFree}}));
        }
    }

    void fillLogin(Dictionary login) const {
        login.set("generallist", listOf(heroes_));
        login.set("generalBuyList", listOf(bought_));
        login.set("prisonlist", listOf(prisoners_));
        // Goes through part() so that the other entries of "mixedInfo" stay as they are.
        part(login, "mixedInfo").set("generalRefineCount", growth.refinesToday());
    }

    Value addStar(const Dictionary& params) {
        Dictionary hero = heroes_.dictionary(params.text("id"));
        const int star = hero.integer("star", 1);
        const auto costs = split(row(params, "star_goods"), '|');
        // Entry star - 1 is the price of the step from star to star + 1: a hero with 2 stars pays
        // the second entry. Past the last entry the Cost is empty and pay() refuses, which sets
        // the highest star.
        const Cost cost = star <= static_cast<int>(costs.size()) ? readCost(costs[star - 1]) : Cost();
        if (!pay(cost)) return refusal();
        hero.set("star", star + 1);
        // The bonuses are worked out once the new star is in the record.
        growth.applyBonuses(hero);
        return growth.withSlots(params.text("id"), {{"star", star + 1}, {"goods", left(cost.item)}});
    }

    Value breakThrough(const Dictionary& params) {
        Dictionary hero = heroes_.dictionary(params.text("id"));
        const auto levels = split(row(params, "breach_level"), ';');
        const auto costs = split(row(params, "breach_goods"), '|');
        std::string passed = hero.text("breach");
        std::size_t next = passed.empty() ? 0 : split(passed, ';').size();
        // A hero without any breakthrough may already stand above the first stops, and these are
        // skipped. With stops 20;40;60 and level 45, next becomes 2 and only the third price is
        // paid. The comparison is strict, so a hero exactly at a stop can pass it. Once something
        // is passed, the number of passed stops is the next index.
        for (; passed.empty() && next < levels.size() && Value(levels[next]).integer() < hero.integer("level");
             ++next) {
        }
        if (next >= levels.size() || next >= costs.size() || !pay(readCost(costs[next]))) return refusal();
        passed = levels[0];
        // All stops up to the bought one are written down, skipped ones too: limitOf() looks for
        // each by its text, and the next call counts them.
        for (std::size_t i = 1; i <= next; ++i) passed += ";" + levels[i];
        hero.set("breach", passed);
        return Dictionary{{"breach", passed}};
    }

    Value raiseSkill(const Dictionary& params) {
        const std::string id = params.text("baseskillid");
        Dictionary hero = heroes_.dictionary(params.text("id"));
        const int level = levelIn(hero.array("baseskill"), id, 1);
        const auto items = split(host_.configuration().field(id, "item"), ';');
        const auto counts = split(host_.configuration().field(id, "num"), ';');
        const auto step = static_cast<std::size_t>(level);
        // The lists hold one price for each step, so at level 3 the third item and count are paid.
        // A level beyond either list is the highest.
        if (step > items.size() || step > counts.size()) return refusal();
        const Cost cost{items[step - 1], Value(counts[step - 1]).integer()};
        if (!pay(cost)) return refusal();
        setLevelIn(hero, "baseskill", id, level + 1);
        growth.applyBonuses(hero);
        return growth.withSlots(params.text("id"), {{"id", id}, {"level", level + 1}, {"goods", left(cost.item)}});
    }

    /// One that brings resources opens a place to gather where the player has chosen.
    Value useSkill(const Dictionary& params) {
        constexpr double kMinute = 60000, kHour = 60 * kMinute;
        const std::string id = params.text("skillId");
        const auto number = [&](const char* name) { return Value(host_.configuration().field(id, name)).number(); };
        // In milliseconds, as are "endTime" and "actTime".
        const double now = host_.worldTime() * 1000;
        for (Dictionary skill : heroes_.dictionary(params.text("id")).array("skillInfo").records()) {
            if (skill.text("skillId") != id) continue;
            // Checked before the tile is touched, so a skill still cooling down opens no place.
            if (skill.number("endTime") > now) return refusal();
            // Skills that need no place come with no positive tile, and go straight on to the
            // times below.
            if (const int tile = params.array("points")[0].integer(); tile > 0) {
                host_.object("WorldController")
                    ->data.dictionary("tiles")
                    .set(std::to_string(tile), Dictionary{{"cityType", static_cast<int>(WorldCityType::Resource)},
                                                          {"level", 5},
                                                          {"resType", params["resType"]}});
                HostRef::named("WorldMapView").call("redrawTile", tile);
            }
            skill.set("state", 1);
            // The pause is given in minutes and the effect in hours, both counted from now: a
            // cd_time of 30 ends 1800000 ms later, a duration of 2 hours 7200000 ms later.
            skill.set("endTime", now + number("cd_time") * kMinute);
            skill.set("actTime", now + number("description1_duration") * kHour);
            // The bonus gets the end of the effect, not that of the pause.
            growth.addBonus(heroes_.dictionary(params.text("id")), id, skill.number("actTime"));
            return withHero(params.text("id"));
        }
        // Reached when the hero has no such skill.
        return refusal();
    }

    Value recruit(const Dictionary& params) {
        const std::string id = params.text("id");
        if (heroes_.has(id)) return refusal();
        const Cost cost = readCost(row(params, "need_pieces"));
        // Only heroes of faction "0" are paid for here. For others the cost merely names the item
        // whose count the reply carries.
        if (row(params, "faction") == "0" && !pay(cost)) return refusal();
        const int quality = Value(host_.configuration().field(row(params, "mixture"), "quality")).integer();
        heroes_.set(id, Dictionary{{"id", id},
                                   {"star", 1},
                                   {"level", 1},
                                   {"quality", quality},
                                   {"state", kFree},
                                   {"exp", 0},
                                   {"refinepropertylist", Array()}});
        // The record has to be in heroes_ by now, as it is fetched from there.
        growth.applyBonuses(heroes_.dictionary(id));
        Dictionary reply = withHero(id);
        reply.set("itemId", cost.item);
        reply.set("count", held(cost.item));
        return reply;
    }

    Value buyFragments(const Dictionary& params) {
        const std::string id = params.text("generalId");
        const std::string kind = params.text("buyCountType");
        const int times = params.integer("buyCount");
        const std::string sale = host_.configuration().field(id, "sale_id");
        const double price = Value(host_.configuration().field(sale, "sale_price" + kind)).number() * times;
        // The total including this purchase, which is what the limit is compared with: 3 bought
        // and 2 more pass a limit of 5, 3 more do not. A negative stored count is taken as 0.
        const int bought = std::max(bought_.dictionary(id).integer("buyCountType" + kind), 0) + times;
        const int limit = Value(host_.configuration().field(sale, "sale_num" + kind)).integer();
        // The limit holds only for sales marked with 1 in the login data. A price of 0, as from an
        // unknown sale or kind, is refused so that nothing is given away.
        if (times < 1 || price <= 0 || (limitedSales_.integer(sale) == 1 && bought > limit)) return refusal();
        if (const Value no = host_.player().spend({.gold = price})) return no;
        Dictionary counts = part(bought_, id);
        counts.set("generalId", id);
        counts.set("buyCountType" + kind, bought);
        // A purchase may bring several pieces: a card_num of 10 bought 3 times gives 30. The
        // reply's "count" is this gain, not the number held.
        const int pieces = Value(host_.configuration().field(sale, "card_num" + kind)).integer() * times;
        const std::string item = readCost(host_.configuration().field(id, "need_pieces")).item;
        host_.player().addItem(item, pieces);
        return Dictionary{
            {"generalBuyList", listOf(bought_)}, {"itemId", item}, {"count", pieces}, {"gold", host_.player().gold()}};
    }

    Value feed(const Dictionary& params) {
        const HostRef items = HostRef::named("ToolController");
        const int uses = params.integer("count");
        for (const auto& [item, count] : host_.object("ToolController")->data.dictionary("counts")) {
            const HostRef tool = items.call<HostRef>("getToolInfoByIdForLua", item);
            // The request names the item by its uuid while the counts are kept by item id, so the
            // held items are searched for the match.
            if (tool.get<std::string>("uuid") != params.text("goods")) continue;
            // The check below leaves out the last item: at 100 each, three items fit when there is
            // room for 250, but with room for 200 the third would be wasted and all are refused.
            const double each = tool.get<double>("para2");
            // Not even a part of the last one would help.
            if (heroes_.has(params.text("id")) && each * (uses - 1) >= roomOf(heroes_.dictionary(params.text("id"))))
                return refusal("hero_fed");
            // Worked out before paying, because paying changes the counts that this loop walks
            // through. For the same reason both ways on from pay() leave the loop.
            const int left = count.integer() - uses;
            if (!pay({item, uses})) break;
            Dictionary reply;
            if (heroes_.has(params.text("id"))) {
                gainExperience(params.text("id"), each * uses);
                reply = withHero(params.text("id"));
            }
            reply.set("expitem", Dictionary{{"itemId", item}, {"count", left}});
            return reply;
        }
        return refusal();
    }

    Value die(const Dictionary& params) {
        if (!pay({kLastCup, 1})) return refusal();
        // Eight hours from now, in milliseconds. bringHome() compares against this value.
        return change(params.text("id"),
                      {{"state", kDead}, {"reviveTime", (host_.worldTime() + kReviveSeconds) * 1000}});
    }
    Value revive(const Dictionary& params) {
        if (!pay({kPhoenixFeather, 1})) return refusal();
        // The old reviveTime stays in the record without effect on bringHome(), which looks only
        // at dead heroes.
        return change(params.text("generalid"), {{"state", kFree}});
    }
    Value checkRevival(const Dictionary& params) {
        const std::string id = params.text("generalid");
        const bool isDue = heroes_.dictionary(id).number("reviveTime") <= host_.worldTime() * 1000;
        // When it is too early, the empty dictionary changes nothing and the answer is the record
        // as it stands.
        return change(id, isDue ? Dictionary{{"state", kFree}} : Dictionary());
    }
    /// A building has one guard: he takes the place of the one before.
    Value guard(const Dictionary& params) {
        const std::string id = params.text("id"), building = params.text("buildinguuid");
        // Keeps a hero who is dead, captured, in office or on guard elsewhere from being posted
        // here.
        if (heroes_.dictionary(id).integer("state") != kFree) return refusal();
        Array changed;
        for (const auto& [other, hero] : heroes_.records()) {
            if (hero.text("buildUuid") != building) continue;
            // The former guard is freed before the new one is entered, and both go into the reply,
            // so the screen can update the two together.
            merge(hero, {{"state", kFree}, {"buildUuid", ""}});
            changed.add(hero.copy());
        }
        merge(heroes_.dictionary(id), {{"state", kGarrison}, {"buildUuid", building}});
        changed.add(heroes_.dictionary(id).copy());
        return Dictionary{{"generallist", changed}};
    }
    // The building is cleared as well, since guard() finds the former guard by it.
    Value leave(const Dictionary& params) { return change(params.text("id"), {{"state", kFree}, {"buildUuid", ""}}); }

    /// Who sits where stands with the heroes: "officeId", "positionName", and since when, in seconds.
    Value offices(const Dictionary&) {
        Dictionary seats;
        for (const auto& [id, hero] : heroes_.records()) {
            if (hero.integer("state") != kOffice || !hero.has("officeId")) continue;
            // Heroes of the same office share one entry: a master "a" and an adjutant "b" of
            // office 3 give id 3, master a, adjutant b. A vacant position is simply absent.
            part(seats, hero.text("officeId")).set("id", hero["officeId"]);
            part(seats, hero.text("officeId")).set(hero.text("positionName"), id);
        }
        Array list;
        for (const auto& [id, office] : seats) list.add(office);
        return Dictionary{{"heroOffice", list}};
    }
    Value appoint(const Dictionary& params) {
        const std::string id = params.text("heroId");
        const int state = heroes_.dictionary(id).integer("state");
        if (state != kFree && state != kOffice) return refusal();
        // The seat is emptied first, so no two heroes hold the same position. Its holder is paid
        // his hours and pushed as free.
        for (const auto& [other, hero] : heroes_.records()) {
            if (hero.integer("state") == kOffice && hero.text("officeId") == params.text("officeId") &&
                hero.text("positionName") == params.text("positionName"))
                leaveOffice(other);
        }
        // Must come before the merge, which overwrites the office and "since": the hours in a
        // former office would be lost or counted at the new rate. For a free hero it does nothing.
        learnInOffice(id);
        merge(heroes_.dictionary(id), {{"state", kOffice},
                                       {"officeId", params["officeId"]},
                                       {"positionName", params["positionName"]},
                                       {"since", host_.worldTime()}});
        host_.push("push.general.info", withHero(id));
        return offices(params);
    }
    Value dismiss(const Dictionary& params) {
        if (heroes_.dictionary(params.text("heroId")).integer("state") != kOffice) return refusal();
        leaveOffice(params.text("heroId"));
        return offices(params);
    }
    /// Who holds an office learns by the hour.
    Value teach(const Dictionary&) {
        for (const auto& [id, hero] : heroes_) {
            // Heroes who have not yet gained a whole point cause no push.
            if (learnInOffice(id)) host_.push("push.general.info", withHero(id));
        }
        return Dictionary();
    }

    Value prison(const Dictionary&) { return Dictionary{{"prisonlist", listOf(prisoners_)}}; }
    Value insult(const Dictionary& params) {
        if (!prisoners_.has(keyOf(params))) return refusal("host_prisoner_gone");
        Dictionary prisoner = prisoners_.dictionary(keyOf(params));
        Array insults;
        for (const Value& done : prisoner.array("oplist")) {
            // At most one entry is kept for each type, so repeating an insult replaces its time
            // instead of adding a second one.
            if (done.dictionary().text("type") != params.text("type")) insults.add(done);
        }
        // The time is when the insult ends, 1800 seconds from now.
        insults.add(
            Dictionary{{"type", params.integer("type")}, {"time", (host_.worldTime() + kInsultSeconds) * 1000}});
        prisoner.set("oplist", insults);
        return Dictionary{{"prisonlist", Array{prisoner.copy()}}};
    }
    /// A lord's castle was beaten. Whom he held comes free, and while a cell is free, one of his heroes comes with the
    /// troops.
    Value capture(const Dictionary& lord) {
        for (const auto& [id, hero] : heroes_.records()) {
            // Only heroes held by this very lord are freed.
            if (hero.integer("state") != kCaptured || hero["predatoruid"] != lord["uid"]) continue;
            host_.push("push.general.info", change(id, {{"state", kFree}}));
            host_.hint(host_.text("host_hero_home", host_.text(row({{"id", id}}, "name"))));
        }
        constexpr std::size_t kCells = 2;
        constexpr const char* kCaught[] = {"53508", "53503"};
        // The number of prisoners is also the index into kCaught: with none it picks the first,
        // with one the second. This check keeps the index in range, so kCells must not exceed the
        // number of names.
        if (prisoners_.size() >= kCells) return Dictionary();
        const double now = host_.worldTime();
        const Dictionary prisoner{{"owneruid", lord["uid"]}, {"generalid", kCaught[prisoners_.size()]},
                                  {"robtime", now * 1000},   {"killtime", (now + SEC_OF_DAY) * 1000},
                                  {"alliancename", ""},      {"ownername", lord["name"]},
                                  {"oplist", Array()}};
        // After the first prisoner is let go, the count is 1 again and picks the second name. If
        // that one is still held from the same lord, nobody is taken, and the existing record with
        // its insults is kept.
        if (prisoners_.has(keyOf(prisoner))) return Dictionary();
        prisoners_.set(keyOf(prisoner), prisoner);
        host_.push("push.general.prison", prison({}));
        host_.hint(host_.text("host_hero_caught", lord["name"]));
        return Dictionary();
    }
    Value letGo(const Dictionary& params) {
        if (!prisoners_.has(keyOf(params))) return refusal("host_prisoner_gone");
        prisoners_.remove(keyOf(params));
        // Freeing and killing both end here. The request is echoed, so the caller learns which
        // prisoner is gone.
        return params.copy();
    }

private:
    // Works on requests as well as on records, since both carry these two fields.
    static std::string keyOf(const Dictionary& prisoner) {
        return prisoner.text("owneruid") + prisoner.text("generalid");
    }

    /// The dictionary under a key, made when there is none.
    static Dictionary part(Dictionary of, const std::string& key) {
        // A value of another type under the key is replaced too, so callers can set fields on the
        // result at once.
        if (!of[key].isDictionary()) of.set(key, Dictionary());
        return of.dictionary(key);
    }

    static Array listOf(const Dictionary& records) {
        Array list;
        for (const auto& [key, record] : records.records()) list.add(record.copy());
        return list;
    }

    std::string row(const Dictionary& params, std::string_view field) {
        return host_.configuration().field(params.text("id"), field);
    }

    int held(const std::string& item) const {
        return host_.object("ToolController")->data.dictionary("counts").integer(item);
    }
    // To be called after pay(), so that the count is what remains.
    Dictionary left(const std::string& item) const { return {{"itemId", item}, {"count", held(item)}}; }
    // spend() answers with a value only when it refuses, hence the negation. A count of 0 or less
    // never reaches it and is a failure.
    bool pay(const Cost& cost) { return cost.count > 0 && !host_.player().spend({.items = {{cost.item, cost.count}}}); }

    /// The record of a hero as a reply carries it.
    Dictionary withHero(const std::string& id) const { return {{"generallist", Array{heroes_.dictionary(id).copy()}}}; }
    Value change(const std::string& id, const Dictionary& fields) {
        // Stops an unknown id from being answered with an empty hero.
        if (!heroes_.has(id)) return refusal();
        merge(heroes_.dictionary(id), fields);
        return withHero(id);
    }

    void leaveOffice(const std::string& id) {
        // Has to run while the state is still kOffice, or learnInOffice() would give nothing for
        // the last hours. The office fields stay in the record afterwards, which is why offices()
        // also looks at the state.
        learnInOffice(id);
        heroes_.dictionary(id).set("state", kFree);
        host_.push("push.general.info", withHero(id));
    }
    bool learnInOffice(const std::string& id) {
        constexpr const char* kPositions[] = {"master", "adjutant", "executive"};
        Dictionary hero = heroes_.dictionary(id);
        if (hero.integer("state") != kOffice) return false;
        double hourly = 0;
        // Each entry is a place and its hourly experience, read with readCost() because the form
        // is the same. "2;300" means 300 an hour for the adjutant; places outside 1 to 3 are
        // passed over.
        for (const std::string& entry : split(host_.configuration().field(hero.text("officeId"), "pos_exp"), '|')) {
            const Cost seat = readCost(entry);
            const int place = Value(seat.item).integer();
            if (place >= 1 && place <= 3 && hero.text("positionName") == kPositions[place - 1]) hourly = seat.count;
        }
        // At 300 an hour, 90 minutes give 450. Without a "since" the time counted is zero.
        const double gained =
            std::floor(hourly * (host_.worldTime() - hero.number("since", host_.worldTime())) / SEC_OF_HOUR);
        // "since" stays where it is when there is less than one point, so short intervals add up
        // over several calls instead of being lost.
        if (gained < 1) return false;
        hero.set("since", host_.worldTime());
        gainExperience(id, gained);
        return true;
    }

    /// Further he only comes by a breakthrough.
    int limitOf(const Dictionary& hero) const {
        const std::string id = hero.text("id");
        const auto passed = split(hero.text("breach"), ';');
        int limit = Value(host_.configuration().field(id, "max_level")).integer();
        // The nearest stop not yet passed holds him. With a max_level of 60, stops 20;40, "20"
        // passed and level 25, the limit is 40. Stops below his level are ignored, so a hero
        // already beyond one is not held by it.
        for (const std::string& level : split(host_.configuration().field(id, "breach_level"), ';')) {
            const int stop = Value(level).integer();
            if (stop >= hero.integer("level") && std::find(passed.begin(), passed.end(), level) == passed.end())
                limit = std::min(limit, stop);
        }
        return limit;
    }
    /// The experience that he can still take in before.
    double roomOf(const Dictionary& hero) {
        // What he has gathered in his present level is taken off. At level 3 with 40 gathered, a
        // limit of 5 and levels costing 100 and 150, there is room for 210.
        double room = -hero.number("exp");
        for (int level = hero.integer("level", 1); level < limitOf(hero); ++level) room += levelExperience(hero, level);
        return room;
    }

    void gainExperience(const std::string& id, double gained) {
        Dictionary hero = heroes_.dictionary(id);
        const int limit = limitOf(hero);
        double exp = hero.number("exp") + gained;
        int level = hero.integer("level", 1);
        // Several levels can be gained at once: at level 3 with 40, gaining 170 against costs of
        // 100 and 150 leads to level 4 with 110 left over. A level whose cost is not positive ends
        // the climb, and at the limit the rest stays in "exp".
        for (double needed; level < limit && (needed = levelExperience(hero, level)) > 0 && exp >= needed; ++level)
            exp -= needed;
        hero.set("exp", exp);
        // One point for each level gained. This reads the old level from the record, so it must
        // stand before the line that sets the new one.
        hero.set("talentPoint", hero.integer("talentPoint") + level - hero.integer("level", 1));
        hero.set("level", level);
    }
    double levelExperience(const Dictionary& hero, int level) {
        // Heroes of type "0" have a column of their own in the level table.
        const char* column = host_.configuration().field(hero.text("id"), "type") == "0" ? "exp1" : "exp";
        return host_.configuration().find("general_level", {{"level", level}}).number(column);
    }

    LocalHost& host_;
    Dictionary heroes_;
    Dictionary bought_;
    Dictionary limitedSales_;
    Dictionary prisoners_;

public:
    // Declared after host_ and heroes_, because members are built in the order of declaration and
    // this one is given both. It is public for the sake of grow() below.
    HeroGrowth growth{host_, heroes_};
};

}  // namespace

// Turns a method of HeroGrowth into a function that takes Heroes, so that the table below can list
// it beside the methods of Heroes itself, and both work on the same object.
static constexpr auto grow = [](Value (HeroGrowth::*answer)(const Dictionary&)) {
    return [answer](Heroes& heroes, const Dictionary& params) { return (heroes.growth.*answer)(params); };
};

static const ServerPart<Heroes> part{{"newgeneral.activatetalent", grow(&HeroGrowth::learn)},
                                     {"newgeneral.resettalent", grow(&HeroGrowth::unlearn)},
                                     {"loadout.hero", grow(&HeroGrowth::replace)},
                                     {"newgeneral.activaterefine", grow(&HeroGrowth::openSlot)},
                                     {"newgeneral.refinelock", grow(&HeroGrowth::lockSlot)},
                                     {"newgeneral.refinevalue", grow(&HeroGrowth::rollValues)},
                                     {"newgeneral.refinetype", grow(&HeroGrowth::rollKinds)},
                                     {"newgeneral.refinerollback", grow(&HeroGrowth::saveValues)},
                                     {"newgeneral.star", &Heroes::addStar},
                                     {"newgeneral.breach", &Heroes::breakThrough},
                                     {"newgeneral.baseskillup", &Heroes::raiseSkill},
                                     {"newgeneral.skilluse", &Heroes::useSkill},
                                     {"newgeneral.recruit", &Heroes::recruit},
                                     {"newgeneral.buy", &Heroes::buyFragments},
                                     {"newgeneral.addexp", &Heroes::feed},
                                     {"newgeneral.garrison", &Heroes::guard},
                                     {"newgeneral.canclegarrison", &Heroes::leave},
                                     {"heroOffice.info", &Heroes::offices},
                                     {"heroOffice.appoint", &Heroes::appoint},
                                     {"heroOffice.remove", &Heroes::dismiss},
                                     {"heroOffice.refreshExp", &Heroes::teach},
                                     {"robgeneral.suicide", &Heroes::die},
                                     {"robgeneral.quickrelive", &Heroes::revive},
                                     {"robgeneral.checkrelive", &Heroes::checkRevival},
                                     {"robgeneral.openprison", &Heroes::prison},
                                     {"robgeneral.insult", &Heroes::insult},
                                     {"host.general.capture", &Heroes::capture},
                                     {"robgeneral.free", &Heroes::letGo},
                                     {"robgeneral.kill", &Heroes::letGo}};
