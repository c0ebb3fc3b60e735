// The expedition: its stages on a clock of their own, the points that the player's deeds earn, and its rewards.
#include <algorithm>
#include <cmath>
#include <iterator>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <utility>

#include "CommonLib/Format.h"
#include "game/fortress/FortressController.h"
#include "local/Events.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/game/Mails.h"
#include "local/game/Tasks.h"

namespace {

using Stage = FortressController::Stage;

// This id both finds the event's record and tells ActivityController which activity to renew.
constexpr char kEvent[] = "57155";
/// How long each stage lasts, in seconds. After the last one the next expedition begins.
constexpr double kStages[] = {300, 60, 300, 2700, 2700, 2700, 2700, 2700, 2700};
// Length of the list of lords that result() draws up, counting the player himself when his place
// is this high.
constexpr int kLords = 10;
/// Kinds of boxes.
constexpr int kOfPlayer = 1, kOfAlliance = 2;

// After open() has taken over the event's state, watchClock() closes one stage and begins the
// next, while the callbacks of ways_ and tasks_ turn deeds into points. stage_ is an index into
// kStages and is also compared with Stage, so the table and the enumeration have to keep the same
// order.
class Expedition {
public:
    explicit Expedition(LocalHost& host) : host_(host) {}

    // The order matters: ways_ and tasks_ must exist before beginTasks() and beginStage() fill
    // them, and the timer comes last because beginStage() takes a timer_ of 0 as the sign that the
    // event is still opening.
    void open() {
        constexpr float kOften = 1;
        const Dictionary sample = event();
        // A state outside the table would read past kStages, so it is moved to the nearest stage,
        // 0 or 8.
        stage_ = std::clamp(sample.integer("state"), 0, static_cast<int>(std::size(kStages)) - 1);
        // The stage found at login starts with its full length.
        ends_ = host_.worldTime() + kStages[stage_];
        points_ = sample.number("score");
        alliance_ = sample.number("alliancescore");
        for (const Value& id : sample.array("rewardlist")) claimed_.insert(id.text());
        // Copies, because addPoints() and beginStage() write new scores into these records.
        for (const Dictionary& kingdom : sample.array("kingdominfolist").records()) kingdoms_.add(kingdom.copy());
        for (const Value& result : host_.object("ActivityController")->data.array("expeditionResults"))
            results_.add(result);
        ways_ = Tasks::create(host_, [this](const Tasks::Task& way) { earn(way); });
        tasks_ = Tasks::create(host_, [this](const Tasks::Task& task) { reachTiers(task); });
        beginTasks();
        beginStage();
        timer_ = host_.timers().schedule([this] { watchClock(); }, kOften);

        GameServer& server = host_.server();
        server.handle("newexpidition.activityinfo", [this](const Dictionary&) { return info(); });
        server.handle("newexpidition.rankinfo", [this](const Dictionary&) {
            return Dictionary{{"ranklist", results_}};
        });
        // The two claims differ in the score and the type they pass, which must belong together:
        // claim() refuses a box of the other type. The score is read when the request arrives,
        // since the lambda holds this and not a number.
        server.handle("newexpidition.takepersonreward",
                      [this](const Dictionary& params) { return claim(params.text("id"), points_, kOfPlayer); });
        server.handle("newexpidition.takealliancereward",
                      [this](const Dictionary& params) { return claim(params.text("id"), alliance_, kOfAlliance); });
        server.handle("expedition.task.show", [this](const Dictionary&) { return tasks(); });
        // Whoever looks at the enemy's kingdom during the last battle is there, and finds the way home.
        host_.object("CCCommonUtilsForLua")->offer("isKuaFuWangZhan", [this] { return isWithEnemy(); });
    }

private:
    Dictionary event() const { return eventOf(host_, kEvent); }

    bool isWithEnemy() const {
        const Dictionary player = host_.player().record();
        const int server = player.integer("currentServerId");
        // Being abroad is not enough: the foreign server must also belong to one of the kingdoms
        // in this match.
        return stage_ == Stage::kThroneBattle && server != player.integer("selfServerId") &&
               std::ranges::any_of(
                   kingdoms_, [&](const Value& kingdom) { return kingdom.dictionary().integer("serverid") == server; });
    }

    // This row holds the stage's name, its ways to earn points and its rewards by place.
    Dictionary stageRow(int stage) const { return host_.configuration().find("new_wk_reward", {{"stage", stage}}); }

    // These fields go into the event's record and into the answer of info(), and claim() takes its
    // list of boxes from here. The end of the stage is left out because the two users need it in
    // different units.
    Dictionary state() const {
        const bool isBattle = stage_ == Stage::kThroneBattle;
        // The thrones change hands every few minutes.
        constexpr double kHeld = 300;
        // Whole spans of 300 seconds that are left. With 1250 seconds to go the turn is 4, and 4 %
        // 3 == 1 and 4 % 2 == 0 set both flags below; with 2150 to go it is 7, and just the
        // player's own throne is occupied.
        const auto turn = static_cast<int>((ends_ - host_.worldTime()) / kHeld);
        Array claimed;
        for (const std::string& id : claimed_) claimed.add(id);
        // Before kMatched the list of kingdoms is empty for the host, even though kingdoms_ is
        // already filled.
        return {{"state", stage_},
                {"score", points_},
                {"alliancescore", alliance_},
                {"count", 0},
                {"rank", place()},
                {"rewardlist", claimed},
                {"kingdominfolist", stage_ < Stage::kMatched ? Array() : kingdoms_},
                {"isMyThroneOccupy", isBattle && turn % 3 == 1 ? 1 : 0},
                {"isOccupyOtherThrone", isBattle && turn % 2 == 0 ? 1 : 0}};
    }

    // The answer gives the end in milliseconds, while beginStage() writes the same moment in
    // seconds into the event's record.
    Dictionary info() const {
        Dictionary info = state();
        info.set("endTime", ends_ * 1000);
        return info;
    }

    /// The more points, the better.
    int place() const { return points_ <= 0 ? 0 : 1 + static_cast<int>(4800 / (1 + points_ / 500)); }

    void watchClock() {
        // Both kingdoms have other players, too.
        if (stage_ > Stage::kMatched) {
            // Kingdom 0 is the player's. It gains 10 points more than its rival at each tick, so
            // it pulls ahead unless deeds that cost points hold it back.
            addPoints(0, 190);
            addPoints(1, 180);
        }
        if (host_.worldTime() < ends_) return;
        // endStage() looks up rows, boxes and points by the stage that is ending, so it must run
        // before stage_ moves on.
        endStage();
        // After index 8 comes index 0 again.
        stage_ = (stage_ + 1) % static_cast<int>(std::size(kStages));
        // Counted from now and not from the old end: after a long gap a tick still closes a single
        // stage, and the next one gets its full length.
        ends_ = host_.worldTime() + kStages[stage_];
        beginStage();
    }

    void addPoints(std::size_t kingdom, double points) {
        // Callers needn't check how many kingdoms the event has; points for a missing one are
        // dropped.
        if (kingdom >= kingdoms_.size()) return;
        Dictionary record = kingdoms_[kingdom].dictionary();
        record.set("score", record.number("score") + points);
    }

    /// The host hears of a new stage as of a new event.
    void beginStage() {
        // A new expedition starts from nothing. The past results in results_ stay, because the
        // rankings show them.
        if (stage_ == Stage::kBeforeMatching) {
            for (Dictionary kingdom : kingdoms_.records()) kingdom.set("score", 0);
            earlier_ = 0;
            beginTasks();
        }
        // The ways to earn points belong to one stage, so the old ones go before the new row's ids
        // are added.
        ways_->clear();
        for (const std::string& way : split(stageRow(stage_).text("score"), ';')) ways_->add(way);
        // earn() subtracts these counts. A leftover would be taken off the first units of a way
        // that the next stage lists again.
        counted_.clear();
        Dictionary record = event();
        // The host reads the event's own record, so the current state is written over it field by
        // field.
        for (const auto& [name, value] : state()) record.set(name, value);
        record.set("endTime", ends_);
        // During open() there is no timer yet, and the login passes without this call.
        if (timer_ != 0) HostRef::named("ActivityController").call("renewActivity", kEvent);
    }

    /// Points, places and milestones are those of one stage.
    void endStage() {
        // Up to kMatched there is no battle, hence no result, box or prize to settle.
        if (stage_ <= Stage::kMatched) return;
        // This needs points_, alliance_ and claimed_ as the stage left them, so it comes before
        // they are reset below.
        giveUnopened();
        // With 1000 points place() gives 1 + 4800 / (1 + 2) = 1601; without points it gives 0,
        // which means no place at all.
        const int rank = place();
        results_.add(result(rank));
        for (const std::string& band : split(stageRow(stage_).text("rankreward"), '|')) {
            const FortressStageRankRwdData reward(band);
            // The first band that holds the rank pays, and the break below keeps later bands from
            // paying as well.
            if (rank == 0 || !reward.isWonBy(rank)) continue;
            host_.player().give(reward.rwdId());
            host_.hint(host_.text("host_expedition_place", host_.text(stageRow(stage_).text("name")), rank));
            break;
        }
        // Added before points_ is cleared, so that nameWinner() finds the last stage's points in
        // earlier_ too.
        earlier_ += points_;
        points_ = alliance_ = 0;
        claimed_.clear();
        if (stage_ == Stage::kThroneBattle) nameWinner();
    }

    /// The boxes that were reached come all the same.
    void giveUnopened() {
        Array rewards;
        for (const auto& [id, box] : host_.configuration().rows("new_wk_person_reward")) {
            // A box that the player opened himself has been paid by claim() and must not come
            // twice.
            if (box.integer("stage") != stage_ || claimed_.contains(id)) continue;
            // Boxes of the alliance are measured by alliance_, the others by the player's own
            // points.
            if (box.number("target") > (box.integer("type") == kOfAlliance ? alliance_ : points_)) continue;
            for (const Value& reward : host_.player().rewardsOf(box.text("reward"))) rewards.add(reward);
        }
        // All boxes share one letter, and without a box no letter is sent.
        if (!rewards.empty()) giveByLetter(host_, host_.text("host_expedition_boxes"), rewards);
    }

    // A tie goes to the player's kingdom, and so does a match without a rival.
    bool isWon() const {
        return kingdoms_.size() < 2 ||
               kingdoms_[0].dictionary().number("score") >= kingdoms_[1].dictionary().number("score");
    }

    /// What the event promises to the kingdom that wins is for those who earned points.
    void nameWinner() {
        constexpr char kChest[] = "95201";
        // isWon() is also true for an empty list, and kingdoms_[0] is read below.
        if (kingdoms_.empty()) return;
        if (!isWon() || earlier_ <= 0) return;
        giveByLetter(host_, host_.text("host_expedition_won", kingdoms_[0].dictionary()["name"]),
                     host_.player().rewardsOf(kChest));
    }

    Dictionary result(int rank) const {
        Array kingdoms, lords;
        for (std::size_t i = 0; i < kingdoms_.size(); ++i) {
            const Dictionary kingdom = kingdoms_[i].dictionary();
            // The first kingdom wins when isWon() is true and the other one when it is false, so a
            // single comparison serves both.
            kingdoms.add(Dictionary{{"serverId", kingdom["serverid"]},
                                    {"name", kingdom["name"]},
                                    {"banner", kingdom["banner"]},
                                    {"win", (i == 0) == isWon() ? 1 : 0}});
        }
        const Dictionary me = host_.player().record();
        const Array others = host_.object("ActivityController")->data.array("expeditionLords");
        std::size_t next = 0;
        // The other lords move up around the player. At rank 3 the list runs others[0], others[1],
        // the player, others[2]; with rank 0 or a rank beyond the list he doesn't appear.
        for (int place = 1; place <= kLords; ++place) {
            if (place == rank) {
                lords.add(Dictionary{
                    {"uid", me["uid"]}, {"name", me["name"]}, {"serverId", me["selfServerId"]}, {"ranking", place}});
            } else if (next < others.size()) {
                // A copy, because the ranking written next depends on the player's place in this
                // one result.
                Dictionary lord = others[next++].dictionary().copy();
                lord.set("ranking", place);
                lords.add(lord);
            }
        }
        return {
            {"stage", stage_}, {"begintime", host_.worldTime() * 1000}, {"kingdomlist", kingdoms}, {"userlist", lords}};
    }

    // Called with the total done so far, of which just the units not yet counted are paid. With
    // 100 per unit and 5 points each, 250 done brings 10 points, and 320 done later brings 5 more.
    void earn(const Tasks::Task& way) {
        const auto field = [&](const char* name) { return Value(host_.configuration().field(way.id, name)).number(); };
        // A missing or zero "per" counts as 1, which avoids a division by zero. The exchange
        // stores the new count and returns the old one.
        const double units = std::floor(way.done / std::max(1.0, field("per"))),
                     before = std::exchange(counted_[way.id], units);
        // A way whose "show" is not 1 costs points instead of earning them.
        const double earned = (units - before) * field("points") * (field("show") == 1 ? 1 : -1);
        points_ = std::max(0.0, points_ + earned);
        // His companions do as much again.
        alliance_ = std::max(0.0, alliance_ + earned * 3);
        // The kingdom takes the full amount, also where the player's own points stopped at zero.
        addPoints(0, earned);
    }

    // Tasks run through all stages of an expedition, unlike the ways. What their steps have
    // brought is forgotten together with them, or the first steps of the next round would add
    // nothing.
    void beginTasks() {
        tasks_->clear();
        tierPoints_.clear();
        palacePoints_ = 0;
        for (const auto& [id, row] : host_.configuration().rows("wk_quest")) {
            // Rows without a deed can't be followed as a task; addPalaceShare() reads the palace
            // from this same table.
            if (row.has("deed")) tasks_->add(id);
        }
    }

    /// Steps of a task bring the whole kingdom forward.
    void reachTiers(const Tasks::Task& task) {
        // The sum covers all tiers reached so far. If tiers 10 and 20 bring 50 and 80 points, 20
        // done makes 130, and after an earlier 50 the kingdom gets the 80 that are new.
        double sum = 0;
        for (const auto& [tier, points] : pairsIn(host_.configuration().field(task.id, "reward")))
            sum += Value(tier).number() <= task.done ? points : 0;
        addPoints(0, sum - std::exchange(tierPoints_[task.id], sum));
        // Comes after tierPoints_ has the new sum, because the share is worked out from it.
        addPalaceShare();
    }

    /// The palace adds its share to what all tasks have brought, up to a limit.
    void addPalaceShare() {
        double all = 0;
        for (const auto& [task, points] : tierPoints_) all += points;
        for (const auto& [id, palace] : host_.configuration().rows("wk_quest")) {
            if (!palace.has("rate") || !palace.has("num")) continue;
            // "num" is the limit. With a limit of 500, a share that grows from 300 to 620 is cut
            // to 500 and adds 200.
            const double share = std::min(palace.number("num"), std::floor(portion(all, palace.number("rate"))));
            addPoints(0, share - std::exchange(palacePoints_, share));
        }
    }

    Value claim(const std::string& id, double points, int type) {
        const Dictionary milestone = host_.configuration().row("new_wk_person_reward", id);
        // All conditions are checked before the id is inserted, so a box refused here can still be
        // claimed later.
        if (milestone.integer("type") != type || milestone.integer("stage") != stage_ ||
            milestone.number("target") > points)
            return refusal("host_expedition_later");
        if (!claimed_.insert(id).second) return refusal("host_expedition_claimed");
        const Array rewards = host_.player().give(milestone.text("reward"));
        // state() is asked after the insertion, so the list in the reply already holds this box.
        return Dictionary{{"rewardinfo", rewards}, {"rewardlist", state()["rewardlist"]}};
    }

    Value tasks() const {
        Array list;
        for (const Tasks::Task& task : tasks_->all()) {
            list.add(Dictionary{{"type", host_.configuration().field(task.id, "type")},
                                {"currentCount", task.done},
                                {"maxCount", task.target}});
        }
        return Dictionary{{"taskArray", list}, {"otherScore", earlier_ + points_ + palacePoints_}};
    }

    LocalHost& host_;
    int stage_ = 0;
    // World time in seconds.
    double ends_ = 0;
    // Points of the current stage; endStage() sets both to zero.
    double points_ = 0, alliance_ = 0;
    /// The player's points from this expedition's earlier stages.
    double earlier_ = 0;
    // Ids of the boxes opened in the current stage.
    std::set<std::string> claimed_;
    // The player's kingdom must come first in kingdoms_, since points, victory and the winner's
    // letter go by index 0.
    Array kingdoms_, results_;
    std::shared_ptr<Tasks> ways_, tasks_;
    /// Units of each way that have brought points.
    std::map<std::string, double> counted_;
    /// What each task's steps have brought so far.
    std::map<std::string, double> tierPoints_;
    // The palace's share that the kingdom's score already contains.
    double palacePoints_ = 0;
    // Stays 0 until open() has begun the first stage.
    int timer_ = 0;
};

}  // namespace

static void addExpedition(LocalHost& host) {
    if (!host.hasSampleData()) return;
    // The host's own data is read later; the event begins with the player's login.
    auto expedition = std::make_shared<Expedition>(host);
    // A login may happen more than once, but a second open() would read the event again over the
    // running state. The flag is shared so that copies of this function see the same one.
    host.server().addToLogin([expedition, isOpen = std::make_shared<bool>(false)](const Dictionary&) {
        if (!std::exchange(*isOpen, true)) expedition->open();
    });
}

static const LocalPart part(addExpedition);
