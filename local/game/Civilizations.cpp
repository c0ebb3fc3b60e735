// What the game server answers about civilizations: the player's prestige in each, his donations, and a change.
#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "host/HostObject.h"
#include "local/Effects.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

// Keeps the player's prestige with three civilizations and answers requests to see it, to donate
// for it and to change sides. Donations and deeds pass different checks, but both end in add(),
// which raises the prestige and works out the buffs again. The records live in the dictionaries
// under GlobalData, not in the class. Counters of the day are cleared by beginDay(), while the
// prestige stays. News goes out as an event that carries the whole of state().
constexpr int kCivilizations = 3;

class Civilizations {
public:
    explicit Civilizations(LocalHost& host) : host_(host) {
        host.player().eachDay([this] { beginDay(); });
        host.server().afterLogin([this] { workOutBuffs(); });
        // Kinds of actions as configuration counts them.
        constexpr std::pair<Did, int> kActions[] = {
            {Did::Hunted, 1},     {Did::Raided, 3},           {Did::Gathered, 4},   {Did::RaisedBuilding, 5},
            {Did::Researched, 6}, {Did::FinishedQuest, 7},    {Did::WonArena, 8},   {Did::HelpedAlly, 9},
            {Did::Trained, 10},   {Did::GaveForResearch, 11}, {Did::FoughtBoss, 22}};
        for (const auto& [did, action] : kActions)
            host.deeds().listen(did, [this, action = action](const Deed&) { earn(action); });
    }

    /// What was donated, earned and gained counts for a day.
    void beginDay() {
        // Donations have one counter for the player, while actions are counted for each
        // civilization, so neither uses up the other's limit.
        player().set("periodicLimit", 0);
        all().set("gainedToday", 0);
        for (int type = 1; type <= kCivilizations; ++type) {
            of(type).set("fromActions", 0);
            of(type).set("actions", Dictionary());
        }
    }

    Value state() {
        workOutBuffs();
        Array prestiges;
        for (int type = 1; type <= kCivilizations; ++type) {
            const Dictionary one = of(type);
            prestiges.add(Dictionary{{"civilization_type", type},
                                     {"civilization_prestige", one.number("prestige")},
                                     {"periodic_limit", one.number("fromActions")},
                                     {"actionLimits", pairsOf(one.dictionary("actions"))}});
        }
        return Dictionary{{"civilization_score", player()["getCivilizationScore"]},
                          {"civilizationValueLimit", all().number("gainedToday")},
                          {"prestiges", prestiges}};
    }

    Value donate(const Dictionary& params) {
        const std::string item = itemOfStack(params.text("itemUUid"));
        const int count = params.integer("num"), type = player().integer("getCivilizationType");
        const double points = pointsOf(item) * count, donated = player().number("periodicLimit");
        if (type == 0) return refusal("host_no_civilization");
        if (count <= 0 || points <= 0) return refusal();
        // Only what was given earlier today is compared: with a limit of 1000 and 990 given, a
        // gift of 50 still goes through and the next is refused.
        if (donated >= mostDonated(of(type).number("prestige"))) return refusal("5530048");
        if (const Value no = host_.player().spend({.items = {{item, count}}})) return no;
        player().set("periodicLimit", donated + points);
        add(type, points);
        // Before the answer, with which the player sees what his new level lets him give.
        constexpr float kSoon = 0.1F;
        host_.timers().scheduleOnce([this] { tell(); }, kSoon);
        return Dictionary{{"prestigeValueLimit", donated + points}};
    }

    /// What the player did counts for his civilization, and changes what the others think of him.
    void earn(int action) {
        const int own = player().integer("getCivilizationType");
        if (own == 0) return;
        const Dictionary rule = host_.configuration().find("reputation_rule", {{"type", own}, {"actionType", action}});
        // Rounded down after the share is taken: 5 points at half share become 2. When nothing is
        // left the method ends, so the other civilizations and the score do not move either.
        const double points = std::floor(rule.number("current_reputation") * share(own, action));
        if (points <= 0) return;
        Dictionary one = of(own), actions = one.dictionary("actions");
        const std::string kind = std::to_string(action);
        // Sums points, not the number of times; share() compares this sum with the limit for the
        // kind of action.
        actions.set(kind, actions.number(kind) + points);
        one.set("fromActions", one.number("fromActions") + points);
        // The table's value is added, so a negative one lowers the others, and the floor at zero
        // turns 3 with -5 into 0.
        for (int type = 1; type <= kCivilizations; ++type) {
            Dictionary other = of(type);
            if (type != own)
                other.set("prestige", std::max(0.0, other.number("prestige") + rule.number("other_reputation")));
        }
        // The score has a daily limit of its own, k6. With k6 at 100, 95 gained and 10 for the
        // action, only 5 are added. The table's value must not be negative, since std::clamp needs
        // a lower bound no greater than the upper.
        const double score =
            std::clamp(settings_.number("k6") - all().number("gainedToday"), 0.0, rule.number("reputation_point"));
        all().set("gainedToday", all().number("gainedToday") + score);
        player().set("getCivilizationScore", player().number("getCivilizationScore") + score);
        add(own, points);
        host_.answerLater([this] { tell(); });
    }

    /// A part of the prestige stays behind; the first choice is free.
    Value change(const Dictionary& params) {
        const int from = player().integer("getCivilizationType"), to = params.integer("civilization_type");
        if (to < 1 || to > kCivilizations || to == from) return refusal();
        if (from != 0) {
            const std::string cost = settings_.text("k2");
            // The cost is an item, a semicolon and a count: "200;3" takes three of item 200.
            // Without a semicolon the cut falls at the end, so the whole text is the item and the
            // count is 0.
            const std::size_t cut = std::min(cost.find(';'), cost.size());
            const double count = cut < cost.size() ? Value(cost.substr(cut + 1)).number() : 0;
            if (const Value no = host_.player().spend({.items = {{cost.substr(0, cut), count}}})) return no;
            constexpr int kLessLost = 2284;
            // The effect lowers the percentage lost. With k1 at 30 and an effect of 10, 20 percent
            // go, and 500 points shrink to 400.
            const double lost = std::clamp(settings_.number("k1") - effect(kLessLost), 0.0, 100.0);
            Dictionary left = of(from);
            left.set("prestige", std::floor(portion(left.number("prestige"), 100 - lost)));
        }
        player().set("getCivilizationType", to);
        player().set("getCivilizationPrestige", of(to).number("prestige"));
        return Dictionary{{"success", "1"}};
    }

    /// What the player's level gives him counts for whatever he does.
    void workOutBuffs() {
        const int own = player().integer("getCivilizationType");
        const std::string level = levelOf(of(own).number("prestige")).text("reputation_level");
        Effects::Values now;
        for (const auto& [id, row] : host_.configuration().rows("civilization_feature")) {
            // Only rows of exactly the reached level count; those of lower levels are not added to
            // them.
            if (row.integer("type") != own || row.text("reputation_level") != level) continue;
            for (const auto& [effect, value] : effectsIn(row.text("effect"))) now[effect] += value;
        }
        host_.effects().give("civilization", std::move(now));
        // Military skills are those of a civilization.
        host_.server().ask("military.rank.info", {});
    }

private:
    Dictionary data() const { return host_.object("GlobalData")->data; }
    Dictionary player() const { return data().dictionary("playerInfo"); }
    Dictionary all() const { return data().dictionary("civilizations"); }
    // Callers write to the record they get here and do not store it back, so it has to be the kept
    // record and not a copy.
    Dictionary of(int type) const { return all().dictionary(std::to_string(type)); }
    static double effect(int number) {
        return HostRef::named("GlobalData").call<double>("getEffectValueByNum", number);
    }

    static std::string pairsOf(const Dictionary& values) {
        std::string pairs;
        for (const auto& [key, value] : values) pairs += (pairs.empty() ? "" : "|") + key + ";" + value.text();
        return pairs;
    }

    double pointsOf(const std::string& item) const {
        return host_.configuration().find("reputation_donate", {{"itemid", item}}).number("reputation_point");
    }

    // Picks the highest level whose lower bound is reached, in whatever order the rows come. Only
    // the part before the semicolon is read: 250 reaches "100;499" but not "500;999". If no bound
    // is reached the result is empty.
    Dictionary levelOf(double prestige) const {
        Dictionary highest;
        for (const auto& [id, row] : host_.configuration().rows("reputation_level")) {
            const std::string range = row.text("reputation_point");
            const bool isReached = Value(range.substr(0, range.find(';'))).number() <= prestige;
            if (isReached && row.integer("reputation_level") > highest.integer("reputation_level")) highest = row;
        }
        return highest;
    }
    double mostDonated(double prestige) const {
        constexpr int kMorePercent = 2285;
        return portion(levelOf(prestige).number("limit"), 100 + effect(kMorePercent));
    }

    /// How much of its prestige an action still earns in this period: less near its limit, and nothing beyond.
    double share(int own, int action) const {
        const Dictionary one = of(own), level = levelOf(one.number("prestige"));
        if (one.number("fromActions") >= level.number("action_limit")) return 0;
        const Dictionary kind = host_.configuration().find("reputation_classifylimit", {{"type", action}});
        if (kind.empty()) return 1;
        // The added bars let a level match only as a whole, so 1 is not found inside 11. For level
        // 2, "1;50|2;80" becomes "|1;50|2;80|", the mark "|2;" is found at 5, and the text from 8
        // up to the next bar is 80.
        const std::string limits = "|" + kind.text("limitValue") + "|",
                          mark = "|" + level.text("reputation_level") + ";";
        const std::size_t at = limits.find(mark);
        if (at == limits.npos) return 1;
        const std::size_t from = at + mark.size();
        const double limit = Value(limits.substr(from, limits.find('|', from) - from)).number();
        const double earned = one.dictionary("actions").number(std::to_string(action));
        if (earned >= limit) return 0;
        const std::string decay = kind.text("condition");
        const std::size_t cut = std::min(decay.find(';'), decay.size());
        // The condition is a percentage of the limit and the share that holds from there on. With
        // "60;50" and a limit of 80, an action earns in full below 48 points, half from 48, and
        // nothing from 80.
        const bool isReduced = cut < decay.size() && earned >= limit * Value(decay.substr(0, cut)).number() / 100;
        return isReduced ? Value(decay.substr(cut + 1)).number() / 100 : 1;
    }

    // The buffs come after the prestige is set, because the new points may have reached the next
    // level.
    void add(int type, double points) {
        Dictionary one = of(type);
        one.set("prestige", one.number("prestige") + points);
        workOutBuffs();
    }
    /// The player hears by himself of any prestige that he earns.
    void tell() { host_.fireEvent("onCivilizationEvent", state(), "synCivPrestige"); }

    LocalHost& host_;
    // Of these, k1 is the percentage lost on a change, k2 its cost and k6 the score that a day can
    // bring.
    Dictionary settings_ = loginSettings("civilization");
};

}  // namespace

static void addCivilizations(LocalHost& host) {
    // All art is there; the city hears which one is shown.
    host.object("DynamicUpdateController")->order("SetRaceType", [&host](int race) {
        constexpr int kReady = 2;
        host.object("CCCommonUtilsForLua")->data.set("RACETYPE", race);
        return kReady;
    });
}

static const LocalPart objects(addCivilizations);
static const ServerPart<Civilizations> part{{"civilization.prestige.info", &Civilizations::state},
                                            {"civilization.prestige.donate", &Civilizations::donate},
                                            {"civilization.change", &Civilizations::change}};
