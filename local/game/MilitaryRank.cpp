// `ArmedRankController`, and what the game server answers about the military rank. Its side of the player's record is
// `server` of the object's data; the host's own record follows from the replies alone.
#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <string>

#include "host/ResourceType.h"
#include "local/Effects.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

// The rows of the ranks run from 770001 to 770014. Ids of what a rank does add 100 for each
// further civilization, so 770103 is the third rank for the second one.
constexpr int kCivilizations = 3, kEffectsOfACivilization = 100, kFirstRank = 770001, kRanks = 14,
              kLevelsOfASkill = 100;
/// Its rows are the ranks; what each does depends on the player's civilization.
constexpr const char* kEffects[kCivilizations] = {"civilization_defense_tip", "civilization_attack_tip",
                                                  "civilization_march_tip"};

/// Of a military skill, the row and one of its levels.
std::string levelOf(std::string_view row, int level) {
    // Row 12 at level 3 becomes "1203". Levels have to stay below 100, or they would run into the
    // ids of the next row.
    return std::to_string(Value(std::string(row)).integer() * kLevelsOfASkill + level);
}

// The host's side. `getArmedRankInfo` in its data is the record which screens read, and `takeIn()`
// is what writes it. The server's part below keeps its own state in the same object's data, under
// `server`, `shop` and `bands`.
class ArmedRank : public LocalObject {
public:
    explicit ArmedRank(LocalHost& host) : LocalObject("ArmedRankController"), host_(host) {
        offer("getArmedRankInfo", [this] {
            // Until a reply has come there is no record, so the first to ask has it made from the
            // server's state. After that this state isn't read here again, and changes come
            // through `updateArmedRankData`.
            if (!data.has("getArmedRankInfo")) takeIn(data.dictionary("server"));
            return data["getArmedRankInfo"];
        });
        order("updateArmedRankData", &ArmedRank::takeIn);
        // The fallback is the key of a text, not a name: a level whose row has no name, such as 0
        // for no rank, is shown with that text.
        offer("getArmedLevelName", [this](int level) { return host_.text(field(level, "name", "military_no_rank")); });
        offer("getArmedLevelIcon", [](int level) { return "military_rank_icon_" + std::to_string(level) + ".png"; });
        offer("getArmedPrizeArr", [this] { return data["prizes"]; });
        order("updateArmedPrizeArr", [this](const Array& bands) { data.set("prizes", bands); });
        offer("getArmedSkillDic", &ArmedRank::skills);
        for (const char* lookUp : {"getEffectInfoById", "getEffectInfoByStatus"}) {
            offer(lookUp, [this](const std::string& id) {
                return Dictionary{{"getDescFinal", effect(Value(id).integer())}};
            });
        }
        // The server counts them itself.
        order("updateArmedBuffArr", [](const Array&) {});
    }

private:
    std::string field(double level, std::string_view name, std::string_view fallback) const {
        // Level 3 is read from row 770003. A missing field and an empty one both give the
        // fallback.
        const std::string value = host_.configuration().field(Value(kFirstRank - 1 + level).text(), name);
        return value.empty() ? std::string(fallback) : value;
    }

    void takeIn(const Dictionary& reply) {
        if (!data.has("getArmedRankInfo")) data.set("getArmedRankInfo", Dictionary());
        // `record` shares its contents with the stored dictionary, so what is set below needn't be
        // put back into `data`.
        Dictionary record = data.dictionary("getArmedRankInfo");
        constexpr std::pair<const char*, const char*> kFields[] = {{"level", "getLevel"},
                                                                   {"point", "getArmedPoint"},
                                                                   {"honor", "getArmedHonor"},
                                                                   {"lastPoint", "getArmedPointLastWeek"},
                                                                   {"lastRanking", "getArmedRankLastWeek"},
                                                                   {"received", "getPrizeReceived"}};
        for (const auto& [key, name] : kFields) {
            // A reply may hold only some of the members. What it lacks keeps its former value.
            if (reply.has(key)) record.set(name, reply[key]);
        }
        // 250 of 1000 gives 0.25. At the highest rank the experience goes on growing without being
        // taken off, hence the limit of 1. Without a positive `nextRankExp` the old share stays,
        // and nothing is divided by zero.
        if (reply.number("nextRankExp") > 0)
            record.set("getArmedExpPercent", std::min(1.0, reply.number("rankingExp") / reply.number("nextRankExp")));
    }

    std::string effect(int id) {
        // Id 770103 is 102 past the first: civilization 1, counted from 0, and level 3. The value
        // comes from row 770003, as the rows are shared by the civilizations.
        const int civilization = (id - kFirstRank) / kEffectsOfACivilization,
                  level = (id - kFirstRank) % kEffectsOfACivilization + 1;
        const Value percent = Value(field(level, "value", "")).integer();
        const bool isKnown = id >= kFirstRank && civilization < kCivilizations;
        // `isKnown` has to be tested first, because it keeps the index within `kEffects`. An
        // unknown id or a rank without a value gives an empty text.
        return isKnown && percent.integer() > 0 ? host_.text(kEffects[civilization], percent) : std::string();
    }

    Value skills() {
        // Made once, when first asked for, and kept. Later changes to the configuration wouldn't
        // show.
        if (skills_.empty()) {
            for (const auto& [id, row] : host_.configuration().rows("military_skill")) {
                // The limit of 99 keeps the ids of `levelOf()` apart from those of the next row.
                for (int level = 1; level <= std::min(row.integer("max_lv"), kLevelsOfASkill - 1); ++level) {
                    const Value percent = row.integer("add") * level;
                    skills_.set(levelOf(id, level), Dictionary{{"getName", host_.text(row.text("name"))},
                                                               {"getDesc", host_.text(row.text("desc"), percent)},
                                                               {"getLevel", level},
                                                               {"getNeedLevel", row.integer("need") + level - 1},
                                                               {"getCostValue", row.integer("cost") * level},
                                                               {"getPic", row.text("icon")}});
                }
            }
        }
        return skills_;
    }

    LocalHost& host_;
    Dictionary skills_;
};

// The server's side. Deeds come in through `earn()`, which adds points, honour and experience and
// raises the level; honour is spent on offers and skills; `endWeek()` turns the week's points into
// last week's place, which `award()` prices. `state()` and `player()` hand out dictionaries that
// share the stored contents, so setting a member on them changes the player's record.
class RankServer {
public:
    explicit RankServer(LocalHost& host) : host_(host) {
        host.server().afterLogin([this] { strengthen(); });
    }

    /// Everything that the player's rank is made of.
    Dictionary record() {
        // The week is closed first, so that a reply never shows points or a place of a week that
        // has run out.
        endWeek();
        strengthen();
        // Without the copy, removing `learned` would make the player forget his skills.
        Dictionary state = player().copy();
        state.remove("learned");
        state.set("nextRankExp", nextExp());
        return state;
    }

    Value info() {
        Dictionary reply = record();
        // `record()` has to come before this: it closes the week, and `award()` goes by the place
        // which that sets.
        const Array won = award();
        reply.set("awardArr", won);
        // Nothing waits for who had no place.
        if (won.empty()) reply.set("received", true);
        return reply;
    }

    Value receive() {
        // A week may have run out since the last request. Closing it first makes the award and the
        // `received` mark belong to the same week; otherwise `record()` below would clear the mark
        // just set.
        endWeek();
        const Array won = award();
        if (player().boolean("received") || won.empty()) return refusal("military_no_award");
        player().set("received", true);
        Dictionary reply = record();
        reply.set("awardArr", host_.player().give(won));
        return reply;
    }

    Value bands() const { return Dictionary{{"awardArr", host_.object("ArmedRankController")->data["bands"]}}; }
    Value goods() {
        Array offers;
        for (const auto& [id, offer] : state("shop").records()) {
            // The id is added to a copy, so it doesn't end up in the stored offer.
            Dictionary sent = offer.copy();
            sent.set("shopId", id);
            offers.add(sent);
        }
        Dictionary reply = record();
        reply.set("itemArr", offers);
        return reply;
    }

    Value buy(const Dictionary& params) {
        const std::string id = params.text("shopId");
        Dictionary offer = state("shop").dictionary(id);
        const int left = offer.integer("leftBuyTimes"), item = offer.integer("itemId");
        const double price =
            host_.object("ToolController")->data.dictionary("m_SellItemInfoMap").dictionary(id).number("m_value1");
        // Offers are sold one at a time. A negative `leftBuyTimes` means no limit: it isn't
        // refused here and isn't counted down below.
        if (offer.empty() || price <= 0 || left == 0 || params.integer("num") != 1) return refusal("host_not_sold");
        if (const Value no = spend(price, offer.integer("needRank"))) return no;
        if (left > 0) {
            // Only the first purchase of the week notes the count. An offer of 5 bought twice has
            // 3 left, but 5 stays noted for `endWeek()` to restore.
            sold_.try_emplace(id, left);
            offer.set("leftBuyTimes", left - 1);
        }
        // Taken after the payment and the countdown, so the reply shows the honour and the count
        // that remain.
        Dictionary reply = goods().dictionary();
        // An item with a `site` in the configuration is a piece of equipment and goes to its own
        // controller, with a uuid that tells two pieces of one item apart. Others are simply
        // counted among the player's items.
        if (host_.configuration().field(std::to_string(item), "site").empty()) {
            host_.player().give({itemReward(std::to_string(item), 1)});
            reply.set("shopInfo",
                      Dictionary{{"goods", Dictionary{{"itemId", item},
                                                      {"count", host_.player().items(std::to_string(item))}}}});
        } else {
            const Array piece{Dictionary{{"itemId", item}, {"uuid", "rank_" + std::to_string(++pieces_)}}};
            HostRef::named("EquipmentController").call("addEquip", piece);
            reply.set("shopInfo", Dictionary{{"equips", piece}});
        }
        return reply;
    }

    /// The next level of each skill of the player's civilization, and what all of his skills do.
    Value skills() {
        Array offered, buffs;
        for (const auto& [id, row] : rows().records()) {
            const int level = learned().integer(id);
            if (row.integer("civilization") != civilization()) continue;
            // A skill not yet learned offers its level 1, and one at `max_lv` offers nothing more.
            if (level < row.integer("max_lv")) offered.add(levelOf(id, level + 1));
            if (level > 0) buffs.add(Dictionary{{"effect", row.text("effect")}, {"value", row.integer("add") * level}});
        }
        Dictionary reply = record();
        reply.set("skillArr", offered);
        reply.set("skillBuffArr", buffs);
        return reply;
    }

    Value learn(const Dictionary& params) {
        const std::string id = params.text("skillId");
        for (const auto& [row, skill] : rows().records()) {
            const int next = learned().integer(row) + 1;
            // The id names both row and level, and only the very next level matches. With row 12
            // at level 2, "1203" is accepted, while "1202" and "1204" end in the refusal.
            if (levelOf(row, next) != id || next > skill.integer("max_lv") ||
                skill.integer("civilization") != civilization())
                continue;
            if (const Value no = spend(skill.number("cost") * next, skill.integer("need") + next - 1)) return no;
            learned().set(row, next);
            // The reply is made by way of `record()`, which calls `strengthen()`, so the new level
            // takes effect at once.
            return skills();
        }
        return refusal("host_not_sold");
    }

    Value effects(int type) {
        Array known, statuses;
        for (const auto& [id, entry] : rows().records()) {
            const int level = learned().integer(id);
            if (entry.integer("civilization") == type && level > 0) known.add(levelOf(id, level));
        }
        const int level = player().integer("level");
        if (level > 0 && type > 0)
            statuses.add(Dictionary{{"statusId", kFirstRank - 1 + level + kEffectsOfACivilization * (type - 1)}});
        return Dictionary{{"skillArr", known}, {"statusArr", statuses}};
    }

    /// What his rank and the skills of his present civilization give.
    void strengthen() {
        constexpr std::array kDoes{3056, 3051, 3005};  // as `kEffects` says it
        const std::string rank = std::to_string(kFirstRank - 1 + player().integer("level"));
        Effects::Values now;
        // The check keeps the index within `kDoes`. The rank's value is assigned before the loop,
        // so that a skill with the same effect adds to it instead of being overwritten.
        if (const int own = civilization(); own > 0 && own <= kCivilizations)
            now[kDoes[own - 1]] = Value(host_.configuration().field(rank, "value")).number();
        for (const auto& [id, row] : rows().records()) {
            if (row.integer("civilization") == civilization())
                now[row.integer("effect")] += row.number("add") * learned().number(id);
        }
        host_.effects().give("military rank", std::move(now));
    }

    /// Soldiers and marches bring points for the week, experience and honour.
    void gathered(double amount) {
        constexpr double kForAPoint = 1000;
        // Parts of a point are lost, not saved up: 2500 gives 2 points, and 999 gives none.
        earn(std::floor(amount / kForAPoint));
    }
    void earn(double points) {
        // Must come first, or these points would be counted for the week that has just run out.
        endWeek();
        player().set("point", player().number("point") + points);
        // Honour is half the points, rounded down: 5 points bring 2.
        player().set("honor", player().number("honor") + std::floor(points / 2));
        player().set("rankingExp", player().number("rankingExp") + points);
        // One deed may bring several ranks. With 900 experience and two steps of 1000, 1200 points
        // make 2100, which raises the level twice and leaves 100.
        while (player().integer("level") < kRanks && player().number("rankingExp") >= nextExp()) {
            // The step's price depends on the level, so it has to be taken off before the level
            // goes up.
            player().set("rankingExp", player().number("rankingExp") - nextExp());
            player().set("level", player().integer("level") + 1);
            strengthen();
        }
    }

private:
    Dictionary state(std::string_view name) const { return host_.object("ArmedRankController")->data.dictionary(name); }
    Dictionary player() const { return state("server"); }
    Dictionary learned() const { return player().dictionary("learned"); }
    Dictionary rows() const { return host_.configuration().group("military_skill").dictionary(); }
    static int civilization() {
        return HostRef::named("GlobalData").get<HostRef>("playerInfo").call<int>("getCivilizationType");
    }
    double nextExp() const {
        return Value(host_.configuration().field(std::to_string(kFirstRank - 1 + player().integer("level")), "exp"))
            .number(1000);
    }

    Value spend(double honor, int rank) {
        // Both conditions are checked before anything is taken. An empty value means that it was
        // paid, which is how the callers test it.
        if (player().integer("level") < rank || player().number("honor") < honor) return refusal("military_no_honour");
        player().set("honor", player().number("honor") - honor);
        return {};
    }

    void endWeek() {
        constexpr double kWeek = 7 * 86400 * 1000.0;
        // `clearTime` is in milliseconds, hence the factor for the world's time. Each week missed
        // is closed by itself: after two weeks away the first pass notes the points, and the
        // second finds 0 and leaves no place. A `clearTime` of 0 never ends a week.
        while (player().number("clearTime") > 0 && player().number("clearTime") <= host_.worldTime() * 1000) {
            const double points = player().number("point");
            // Moved on before the ranking is asked for, so a call that came back here meanwhile
            // wouldn't close the same week twice. The points are cleared only after the ranking
            // has answered.
            player().set("clearTime", player().number("clearTime") + kWeek);
            player().set("lastPoint", points);
            const Dictionary ranking = host_.server().ask("military.ranking", {{"type", 0}}).dictionary();
            player().set("lastRanking", points > 0 ? std::max(0, ranking.integer("selfRanking")) : 0);
            // Only offers bought from during the week are in `sold_`; the others still have their
            // full count.
            for (auto& [id, left] : sold_) state("shop").dictionary(id).set("leftBuyTimes", left);
            sold_.clear();
            player().set("point", 0);
            player().set("received", false);
        }
    }

    /// What last week's place is worth.
    Array award() const {
        const int place = player().integer("lastRanking");
        for (const Dictionary& band : host_.object("ArmedRankController")->data.array("bands").records()) {
            // Both ends of a band belong to it, and the first that fits is taken. Place 0 means
            // none and fits no band.
            if (place <= 0 || place < band.integer("min") || place > band.integer("max")) continue;
            Array won;
            for (const Value& item : band.array("item"))
                won.add(itemReward(item.dictionary().text("item"), item.dictionary().number("num")));
            // Added even when the gold is 0, so a band that fits never gives an empty list.
            // `info()` and `receive()` take an empty one to mean that there is no award.
            won.add(resourceReward(R_GOLD, band.number("gold")));
            return won;
        }
        return {};
    }

    LocalHost& host_;
    int pieces_ = 0;
    /// What offers had at the beginning of the week, by their ids.
    std::map<std::string, int> sold_;
};

}  // namespace

static const LocalPart objects([](LocalHost& host) { host.add(std::make_shared<ArmedRank>(host)); });
// A trained soldier counts as a whole point, as `earn` gets the number directly, while what was
// gathered is first divided by `gathered`.
static const ServerPart<RankServer> part{
    {"military.rank.info", &RankServer::info},           {"military.rank.award.receive", &RankServer::receive},
    {"military.rank.award.config", &RankServer::bands},  {"military.rank.shop.item", &RankServer::goods},
    {"military.rank.item.buy", &RankServer::buy},        {"military.rank.shop.skill", &RankServer::skills},
    {"military.rank.skill.levelup", &RankServer::learn}, {"military.rank.effect", &RankServer::effects, "type"},
    {Did::Trained, &RankServer::earn, &Deed::count},     {Did::Gathered, &RankServer::gathered, &Deed::count}};
