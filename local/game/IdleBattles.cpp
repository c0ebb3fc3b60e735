// What the game server answers about idle battles: the stage, the formation, and rewards that grow with the clock until
// the heroes can carry no more. It starts from the login data.
#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <string>

#include "host/FunBuildController.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

// Turns passing time into experience and items for the stage that the heroes are on. Nothing runs
// in the background: count works out the gain since the last call, and the commands use it before
// they show, collect or change stage. Whole amounts are handed out and fractions wait for the next
// time. The shared experience and the list of heroes belong to another part of the server, which
// is asked by command. The first stage can be begun without having been won.
constexpr char kFirstStage[] = "1701001";

// Two times steer the earnings: collected_ starts the span that the hall limits, and counted_
// tells how far into it the rewards are already added. Both are set together at a collection;
// between collections only counted_ moves on.
class IdleBattles {
public:
    explicit IdleBattles(LocalHost& host) : host_(host) {
        const Dictionary start = host.server().beginning().dictionary("newHeroes").dictionary("idle");
        stage_ = start.text("current");
        for (const auto& [slot, hero] : start.dictionary("em")) formation_[slot] = hero.text();
        // Finished chapters are not read from the login but follow from the stages, so each stage
        // goes through finish.
        for (const Value& stage : start.array("finishPhases")) finish(stage.text());
        // The login gives milliseconds, the world clock seconds. What was earned since the last
        // collection is added by the first count.
        collected_ = counted_ = start.number("lastReward") / 1000;
    }

    /// Always whole: what is left out counts as empty.
    Value info() {
        count();
        Dictionary em, items;
        for (const auto& [slot, hero] : formation_) em.set(slot, hero);
        for (const auto& [item, found] : items_) {
            // Shows whole items only: 2.7 appears as 2, and 0.7 is left out until it reaches 1.
            if (found >= 1) items.set(item, std::floor(found));
        }
        // Earning nothing is the way to read the present experience. "exp" is that shared total,
        // while "tmpExp" still waits to be collected.
        return Dictionary{{"lastReward", collected_ * 1000},
                          {"em", em},
                          {"exp", earn(0)},
                          {"current", Value(stage_).integer()},
                          {"finishChapters", listOf(chapters_)},
                          {"finishPhases", listOf(stages_)},
                          {"tmpExp", std::floor(exp_)},
                          {"tmpRewards", items}};
    }

    Value begin(const Dictionary& params) {
        const std::string stage = params.text("phaseId");
        // Only a stage that was won can be begun, apart from the first one.
        if (stage != kFirstStage && !stages_.contains(stage)) return refusal("700214");
        move(stage);
        return info();
    }

    /// "slot;hero|slot;hero"
    Value place(const Dictionary& params) {
        constexpr int kSlots = 6;
        // The new formation is built aside, so one bad post refuses the whole command and the old
        // formation stays.
        std::map<std::string, std::string> wanted;
        std::set<std::string> heroes;
        for (const std::string& post : split(params.text("emBattle"), '|')) {
            const auto parts = split(post, ';');
            if (parts.size() != 2) return refusal();
            const int slot = Value(parts[0]).integer();
            // A slot is 1 to 6, the hero must be owned, and no hero may stand twice: insert
            // reports false for the second time.
            if (slot < 1 || slot > kSlots || !owned().contains(parts[1]) || !heroes.insert(parts[1]).second)
                return refusal();
            wanted[std::to_string(slot)] = parts[1];
        }
        formation_ = wanted;
        return info();
    }

    // Pays out the whole part of what was found. From 12.6 experience 12 are given and 0.6 stays.
    // Less than 1 experience refuses the command, even when items are waiting.
    Value collect() {
        count();
        const double exp = std::floor(exp_);
        if (exp <= 0) return refusal("700324");
        earn(exp);
        exp_ -= exp;
        Array goods;
        for (auto& [item, found] : items_) {
            const double whole = std::floor(found);
            if (whole < 1) continue;
            host_.player().addItem(item, whole);
            found -= whole;
            // "count" is what the player has afterwards, not what was just found.
            goods.add(Dictionary{{"itemId", item}, {"count", host_.player().items(item)}});
        }
        // What the heroes could not carry is not earned later.
        collected_ = counted_ = host_.worldTime();
        return Dictionary{{"goods", goods}, {"idleInfo", info()}};
    }

    /// A stage was won. Heroes who have never fought stay there.
    Value win(const Dictionary& params) {
        const std::string stage = params.text("phaseId");
        finish(stage);
        // The first win sends the heroes out; later ones leave them on the stage they have. A
        // current stage of "0" counts as none.
        if (stage_.empty() || stage_ == "0") move(stage);
        return info();
    }

private:
    std::string field(const std::string& id, const char* name) { return host_.configuration().field(id, name); }
    double number(const std::string& id, const char* name) { return Value(field(id, name)).number(); }

    /// Adds to the experience that all heroes share; answers what there is then.
    double earn(double exp) {
        return host_.server().ask("newheroes.earn", Dictionary{{"exp", exp}}).dictionary().number("exp");
    }
    // Asked anew each time, so heroes won since then are known. The set is sorted by the text of
    // the ids, and move takes its first heroes in that order.
    std::set<std::string> owned() {
        std::set<std::string> ids;
        const Dictionary hall = host_.server().ask("newheroes.getAllHeroes", {}).dictionary();
        for (const Dictionary& hero : hall.array("heroes").records()) ids.insert(hero.text("heroId"));
        return ids;
    }
    static Array listOf(const std::set<std::string>& ids) {
        Array list;
        for (const std::string& id : ids) list.add(Value(id).integer());
        return list;
    }

    void move(const std::string& stage) {
        // The time so far must be counted before the stage changes, or it would be paid at the new
        // stage's rates.
        count();
        // Without an earlier collection the span begins now; otherwise it would begin at time
        // zero.
        if (collected_ <= 0) collected_ = counted_ = host_.worldTime();
        // An empty formation earns nothing, so up to three owned heroes take the slots from "1"
        // on.
        if (formation_.empty()) {
            constexpr std::size_t kFirst = 3;
            for (const std::string& hero : owned()) {
                if (formation_.size() < kFirst) formation_[std::to_string(formation_.size() + 1)] = hero;
            }
        }
        stage_ = stage;
    }

    // Marks a stage as won, and its chapter too once all stages in the chapter's "phase_id" are
    // won. With "a;b;c" the chapter is added by whichever comes last. A stage without a chapter in
    // the configuration is ignored. Repeats do no harm, as both are sets.
    void finish(const std::string& stage) {
        const std::string chapter = field(stage, "chapter");
        if (chapter.empty()) return;
        stages_.insert(stage);
        if (std::ranges::all_of(split(field(chapter, "phase_id"), ';'),
                                [this](const std::string& id) { return stages_.contains(id); })) {
            chapters_.insert(chapter);
        }
    }

    /// Adds what was earned since the last time, for as long as the hall's heroes stay out.
    void count() {
        const int hall = FunBuildController::getMaxLvBuildByType(FUN_BUILD_HEROHALL);
        const double longest = FunBuildController::getFunbuildForLua(hall).para1() * 60;
        // The limit runs from the last collection, not the last count, so frequent looks do not
        // lengthen it. With para1 at 480 it ends 480 * 60 = 28800 seconds after the collection.
        const double until = std::min(host_.worldTime(), collected_ + longest);
        const double seconds = until - counted_, pass = number(stage_, "time"), search = number(stage_, "item_time");
        // Leaves when the limit is reached, and keeps the division below from a stage without a
        // time. counted_ is then unchanged.
        if (seconds <= 0 || pass <= 0 || formation_.empty()) return;
        counted_ = until;
        // With "time" 60 and "exp" 10, 90 seconds add 15 experience.
        exp_ += seconds / pass * number(stage_, "exp");
        if (search <= 0) return;
        // Items have their own pace: with "item_time" 600, 90 seconds add 0.3 of an item that is
        // listed with a count of 2.
        for (const auto& [item, count] : pairsIn(field(stage_, "show_item"))) items_[item] += seconds / search * count;
    }

    LocalHost& host_;
    std::string stage_;
    // Slot number as text to hero id.
    std::map<std::string, std::string> formation_;
    std::set<std::string> stages_, chapters_;
    /// When it was last collected, and until when it is counted.
    double collected_ = 0, counted_ = 0;
    /// Parts of a whole one wait for the rest.
    double exp_ = 0;
    std::map<std::string, double> items_;
};

}  // namespace

static const ServerPart<IdleBattles> part{{"newheroes.getIdleInfo", &IdleBattles::info},
                                          {"newheroes.beginIdle", &IdleBattles::begin},
                                          {"newheroes.emBattle", &IdleBattles::place},
                                          {"newheroes.receiveReward", &IdleBattles::collect},
                                          // For the fights of the same server.
                                          {"newheroes.winPhase", &IdleBattles::win}};
