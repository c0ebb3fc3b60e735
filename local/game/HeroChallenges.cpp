// What the game server answers about challenges: it fights the heroes of the idle formation against the monsters of a
// stage, and reports each blow.
#include <algorithm>
#include <cmath>
#include <random>
#include <string>
#include <vector>

#include "host/BuildingType.h"
#include "host/FunBuildController.h"
#include "local/Events.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

// The report uses these numbers for "side" and for "win".
constexpr int kHeroes = 1, kMonsters = 2;
// Places count from 1: 1 to 3 form the front row, and 4 to 6 stand behind them in the same
// columns.
constexpr int kPlaces = 6, kInFront = 3;
constexpr int kTypes = 3;
// Added to a hero's stars this gives the id of a row: three stars read row 4100003.
constexpr int kStarRows = 4100000;

struct Fighter {
    std::string id;
    int side = 0, pos = 0, level = 1;
    /// 1 infantry, 2 cavalry, 3 archers: each counters the next one.
    int type = 1;
    double maxHp = 0, atk = 0, def = 0, spd = 0;
    /// In tenths of a percent.
    double cri = 0;
    // Takes the value of maxHp, so it has to be declared after it. Both add methods leave it out,
    // and fighters therefore start with full health.
    double hp = maxHp;

    // The remainder closes the circle: 1 counters 2, 2 counters 3, and 3 % 3 + 1 leads back to 1.
    bool counters(const Fighter& other) const { return type % kTypes + 1 == other.type; }
};

// One battle, used in this order: add the fighters, then ask for the report once. The report plays
// the rounds on the fighters themselves, so afterwards they are sorted by speed and have lost
// health.
class Fight {
public:
    // The dice start from the clock in whole seconds, so two fights with the same fighters within
    // the same second run alike. The bonus is a fraction: 0.2 makes a countering blow 20 percent
    // stronger.
    explicit Fight(LocalHost& host)
        : rows_(host.configuration()),
          bonus_(loginSettings("rpg_battle2").number("k1")),
          dice_(static_cast<std::minstd_rand::result_type>(host.worldTime())) {}

    void addHero(int pos, const Dictionary& hero) {
        const std::string id = hero.text("heroId"), star = std::to_string(kStarRows + hero.integer("star"));
        const Dictionary values = rows_.find("new_hero_status", {{"group", id}, {"level", hero.integer("level")}});
        // Rates are in thousandths: a value of 500 at a rate of 1200 becomes 600. The fallback of
        // 1000 leaves the value as it is.
        const auto raised = [&](const char* value, const char* rate) {
            return std::round(values.number(value) * Value(rows_.field(star, rate)).number(1000) / 1000);
        };
        // Speed and critical chance are not multiplied like the other values: what the stars give
        // is added to them.
        fighters_.push_back({.id = id,
                             .side = kHeroes,
                             .pos = pos,
                             .level = hero.integer("level"),
                             .type = Value(rows_.field(id, "armytype")).integer(1),
                             .maxHp = raised("hp", "hp_rate"),
                             .atk = raised("atk", "atk_rate"),
                             .def = raised("def", "def_rate"),
                             .spd = values.number("spd") + Value(rows_.field(star, "spd")).number(),
                             .cri = values.number("cri") + Value(rows_.field(star, "cri")).number()});
    }

    /// Monsters are somewhat weaker than a hero of their level and stars.
    void addMonster(int pos, const std::string& id) {
        // A field without a number counts as 1, for the level, the stars and the type alike.
        const auto number = [&](const char* field) { return Value(rows_.field(id, field)).integer(1); };
        const int level = number("level");
        // One star gives 0.8, three stars give 1.1.
        const double strength = 0.65 + 0.15 * number("star");
        // At level 10 with one star this makes 1336 health, 112 attack, 168 defence and a critical
        // chance of 40 in 1000.
        fighters_.push_back({.id = id,
                             .side = kMonsters,
                             .pos = pos,
                             .level = level,
                             .type = number("type"),
                             .maxHp = std::round((700 + 97 * level) * strength),
                             .atk = (60 + 8 * level) * strength,
                             .def = (90 + 12 * level) * strength,
                             .spd = 20 + level / 3.0,
                             .cri = 30.0 + level});
    }

    bool hasHeroes() const { return stands(kHeroes); }

    /// "emInfos" with all who fought, and "battle" with the rounds and the side that has won.
    Dictionary report() {
        // A fight that is still undecided after this many rounds ends there, and the monsters keep
        // the stage.
        constexpr std::size_t kLongest = 15;
        Array members, rounds;
        // Listed before the sort, so members appear in the order they were added.
        for (const Fighter& fighter : fighters_) {
            members.add(Dictionary{{"id", fighter.id},
                                   {"side", fighter.side},
                                   {"pos", fighter.pos},
                                   {"level", fighter.level},
                                   {"maxHp", fighter.maxHp}});
        }
        // The fastest strikes first. Speeds don't change during a fight, so one sort is enough. It
        // has to be stable: at equal speed those added earlier, here the heroes, go before the
        // monsters.
        std::ranges::stable_sort(fighters_, std::greater(), &Fighter::spd);
        while (stands(kHeroes) && stands(kMonsters) && rounds.size() < kLongest) {
            rounds.add(Dictionary{{"actions", round()}});
        }
        // Who holds a stage keeps it when nobody wins.
        const int winner = stands(kMonsters) ? kMonsters : kHeroes;
        return {{"emInfos", members}, {"battle", Dictionary{{"win", winner}, {"rounds", rounds}}}};
    }

private:
    bool stands(int side) const {
        return std::ranges::any_of(fighters_, [side](const Fighter& f) { return f.side == side && f.hp > 0; });
    }

    /// Those in front cover the others; whoever stands opposite comes first.
    Fighter* targetOf(const Fighter& attacker) {
        // A row weighs 6 while columns differ by at most 2, so the row decides first. For an
        // attacker at place 1, place 3 is at distance 2 and place 4 at distance 6, although 4 is
        // in his own column.
        const auto distance = [&](const Fighter& other) {
            const auto row = [](const Fighter& f) { return (f.pos - 1) / kInFront; };
            const auto column = [](const Fighter& f) { return (f.pos - 1) % kInFront; };
            return row(other) * kPlaces + std::abs(column(other) - column(attacker));
        };
        Fighter* nearest = nullptr;
        for (Fighter& other : fighters_) {
            if (other.side == attacker.side || other.hp <= 0) continue;
            // At equal distance the one earlier in the list stays the target, which after the sort
            // is the faster one. Facing places 1 and 3, an attacker at place 2 has such a tie.
            if (!nearest || distance(other) < distance(*nearest)) nearest = &other;
        }
        return nearest;
    }

    // Health is looked at when a fighter's turn comes, so one who fell earlier in the same round
    // no longer strikes. Once a side is down, targetOf finds nobody and the rest of the round adds
    // no actions.
    Array round() {
        Array actions;
        for (const Fighter& attacker : fighters_) {
            Fighter* const target = attacker.hp > 0 ? targetOf(attacker) : nullptr;
            if (target) actions.add(strike(attacker, *target));
        }
        return actions;
    }

    // Changes nothing but the target's health and the dice, and returns the action as the report
    // lists it.
    Dictionary strike(const Fighter& attacker, Fighter& target) {
        constexpr double kFierceness = 8, kCritical = 1.5;
        constexpr unsigned kSure = 1000;
        // A chance of 40 is met by the 40 values from 0 to 39 out of 1000, which is 4 percent.
        const bool isCritical = dice_() % kSure < attacker.cri;
        // Attack counts twice and defence only dampens it: 112 against 168 gives 8 * 12544 / 280 =
        // 358.4, so 358 after rounding, or 538 for a critical blow.
        double hurt = kFierceness * attacker.atk * attacker.atk / (attacker.atk + target.def);
        if (attacker.counters(target)) hurt *= 1 + bonus_;
        if (isCritical) hurt *= kCritical;
        // At least 1, so a weak attacker still wears down a strong defence.
        hurt = std::max(1.0, std::round(hurt));
        // Health stops at 0, while the reported "hurt" remains the full blow, even when the target
        // had less left.
        target.hp = std::max(0.0, target.hp - hurt);
        const Dictionary result{{"side", target.side},
                                {"pos", target.pos},
                                {"hp", target.hp},
                                {"isCri", isCritical ? 1 : 0},
                                {"hurt", hurt}};
        return {{"side", attacker.side}, {"pos", attacker.pos}, {"target", target.pos}, {"ret", Array{result}}};
    }

    Configuration& rows_;
    double bonus_;
    std::minstd_rand dice_;
    std::vector<Fighter> fighters_;
};

// Compares as text, since the ids looked for come from requests and configuration rows as strings.
bool holds(const Array& ids, const std::string& id) {
    return std::ranges::any_of(ids, [&](const Value& value) { return value.text() == id; });
}

/// The chapter before it is finished, and the hall is high enough.
bool isOpen(LocalHost& host, const std::string& chapter, const Dictionary& idle) {
    // In the row of a chapter this field names the chapter before it; in the row of a stage, as
    // challenge reads it, the chapter of the stage. "0" marks a chapter with none before it, which
    // is open at any level of the hall.
    const std::string before = host.configuration().field(chapter, "chapter");
    if (before == "0") return true;
    const int hall = FunBuildController::getMaxLvBuildByType(FUN_BUILD_HEROHALL);
    return holds(idle.array("finishChapters"), before) &&
           FunBuildController::getFunbuildForLua(hall).level() >=
               Value(host.configuration().field(chapter, "unlock_lv")).integer();
}

// Walks through the owned heroes and not the formation, so an id in the formation that isn't owned
// brings nobody. The keys of the formation are the places.
void addHeroes(Fight& fight, const Dictionary& formation, const Array& owned) {
    int place = 0;
    for (const Dictionary& hero : owned.records()) {
        // Without a formation the first ones go.
        if (formation.empty() && place < kInFront) fight.addHero(++place, hero);
        for (const auto& [slot, id] : formation) {
            if (id.text() == hero.text("heroId")) fight.addHero(Value(slot).integer(), hero);
        }
    }
}

// Checks the stage, fights, and pays out on a win. The refusals come before the fight, and a lost
// fight gives no award and doesn't ask for "newheroes.winPhase".
Value challenge(LocalHost& host, const Dictionary& params) {
    const std::string stage = params.text("phaseId");
    const std::string chapter = host.configuration().field(stage, "chapter");
    const Dictionary idle = host.server().ask("newheroes.getIdleInfo", {}).dictionary();
    if (chapter.empty() || !isOpen(host, chapter, idle) || holds(idle.array("finishPhases"), stage))
        return refusal("700224");

    Fight fight(host);
    addHeroes(fight, idle.dictionary("em"),
              host.server().ask("newheroes.getAllHeroes", {}).dictionary().array("heroes"));
    if (!fight.hasHeroes()) return refusal("700214");
    int place = 0;
    for (const std::string& monster : split(host.configuration().field(stage, "monster"), ';')) {
        // The place is counted before the entry is looked at, so an empty entry leaves a gap and
        // doesn't move the others up. Entries after the sixth are dropped.
        if (++place <= kPlaces && !monster.empty()) fight.addMonster(place, monster);
    }

    Dictionary reply = fight.report();
    if (reply.dictionary("battle").integer("win") != kHeroes) {
        // After a defeat the idle info read before the fight goes back as it was.
        reply.set("idleInfo", idle);
        return reply;
    }
    reply.set("award", host.player().give(prizesIn(host.configuration().field(stage, "boss_reward"))));
    // Here the answer of the winning request takes its place, asked with the same parameters and
    // so for the same stage.
    reply.set("idleInfo", host.server().ask("newheroes.winPhase", params));
    return reply;
}

}  // namespace

static const ServerPart part{{"newheroes.beginChallenge", &challenge}};
