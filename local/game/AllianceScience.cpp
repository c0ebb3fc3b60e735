// `ScienceController`: the sciences of the player's alliance, and what the game server does with donations to them.
#include <algorithm>
#include <array>
#include <cmath>
#include <string>

#include "host/ResourceType.h"
#include "local/Deeds.h"
#include "local/Effects.h"
#include "local/GameServer.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"

namespace {

/// What the player himself has researched; so far only whether it has arrived.
class ScienceInfo : public LocalObject {
public:
    explicit ScienceInfo(LocalHost& host) : LocalObject("ScienceInfo"), host_(host) {
        // Stays false until initScienceState is called, whatever that call brings with it.
        data.set("IsHasData", false);
        offer("initSelf", [this] { data.set("IsHasData", false); });
        // Reads the levels from ScienceController at the time of the question, so nothing here has
        // to be kept in step with them.
        offer("isScienceMapCanFind", [this](const std::string& science, int level) {
            return host_.object("ScienceController")->data.dictionary("getScienceLevel").integer(science) >= level;
        });
        offer("initScienceState", [this](const Dictionary&) { data.set("IsHasData", true); });
    }

    /// The player's own researches are records here, with their levels.
    Value getProperty(std::string_view name) override {
        // A stored infoMap goes first. Without one, the map is built anew from the levels on each
        // request, so changes made to the result are not kept.
        if (name != "infoMap" || data.has(name)) return LocalObject::getProperty(name);
        Dictionary known;
        for (const auto& [id, level] : host_.object("ScienceController")->data.dictionary("getScienceLevel"))
            known.set(id, Dictionary{{"scienceLv", level}});
        return known;
    }

private:
    LocalHost& host_;
};

// Holds the alliance's science records and plays both sides of a donation. The host's operations
// send commands to the local server, the handlers registered below change the records, and tell()
// lets the screens know. A timer completes researches and keeps the effects in line with
// membership.
class Sciences : public LocalObject {
public:
    explicit Sciences(LocalHost& host) : LocalObject("ScienceController"), host_(host) {
        // Both maps have to stand in data from the start: map() hands out the one found there, and
        // take() writes its records into it.
        for (const char* map : {"allianceScienceMap", "aScienceFloorMap"}) data.set(map, Dictionary());
        data.set("points", 0);
        offer("initAllianceScienceData", [this](const Array& sciences) {
            take(sciences);
            // An open tree shows them.
            host_.postNotification(Notification{"msg_update_all_sc_da"});
        });
        offer("getTotalAllScPoints", [this] { return data["points"]; });
        offer("getRecommendedSciCnt", [this] {
            return static_cast<int>(std::ranges::count_if(
                map(), [](const auto& entry) { return entry.second.dictionary().boolean("isRecommended"); }));
        });
        offer("getFirstRecScienceIdPos", &Sciences::firstRecommended);
        // The host asks the server, and tells what has changed when it answers.
        const auto asks = [this](const char* operation, const char* command, auto paramsOf) {
            order(operation, [this, command, paramsOf](int id, int choice) {
                host_.server().send(command, paramsOf(id, choice), [this, id](const Dictionary& reply) {
                    host_.tellRefusal(reply);
                    tell(id);
                });
            });
        };
        asks("startDonate", "al.science.donate", [](int id, int choice) {
            return Dictionary{{"scienceId", id}, {"type", choice}};
        });
        asks("startDonateRefresh", "al.science.offers", [](int id, int) { return Dictionary{{"scienceId", id}}; });
        // The wait belongs to the player and not to a science, so the command needs no parameters;
        // the id serves only the notification.
        asks("costCDDonate", "al.science.clearcd", [](int, int) { return Dictionary(); });
        order("startResearchAllSc", &Sciences::research);
        offer("recommend", [this] { HostList::open(host_, host_.text("115837"), [this] { return recommendable(); }); });
        // What follows plays the game server and needs its sample data. The operations above are
        // offered in either case.
        if (!host.hasSampleData()) return;
        host.server().handle("science.data.init", [this](const Dictionary&) {
            Array sciences;
            for (const auto& [id, science] : map()) sciences.add(science);
            return Dictionary{{"science", Dictionary()}, {"allianceScience", sciences}};
        });
        host.server().handle("al.science.donate", [this](const Dictionary& params) { return donate(params); });
        host.server().handle("al.science.offers", [this](const Dictionary& params) {
            makeOffers(record(params.integer("scienceId")));
            return Dictionary();
        });
        host.server().handle("al.science.clearcd", [this](const Dictionary&) { return endWait(); });
        host.server().handle("al.targetscience.set", [this](const Dictionary& params) {
            // An isuse of 1 sets the mark, and other values take it away.
            record(params.integer("scienceId")).set("isRecommended", params.integer("isuse") == 1);
            host_.answerLater([this, id = params.integer("scienceId")] { tell(id); });
            return Dictionary();
        });
        // Effects depend on the player's record, whose allianceId isMember() reads, so they are
        // first given after the login.
        host.server().afterLogin([this] { strengthen(); });
        order("beginAnew", [this] { beginAnew(); });
        host.timers().schedule(
            [this] {
                endResearch();
                // Joining or leaving doesn't call this class for the effects. The timer notices
                // that membership differs from what strengthen() last saw.
                if (strengthens_ != isMember()) strengthen();
            },
            1);
    }

    Value getProperty(std::string_view name) override {
        // Moves sciences still waiting in data into the maps before a property is read, since the
        // maps can be asked for directly by name.
        map();
        return LocalObject::getProperty(name);
    }

private:
    /// The sciences by id. What the data tells of them is taken in when they are first asked about.
    Dictionary map() {
        if (const Array known = data.array("sciences"); known.size() > 0) {
            // Must come before take(), which calls map() itself. With the list still in place the
            // two would call each other without end.
            data.remove("sciences");
            take(known);
        }
        return data.dictionary("allianceScienceMap");
    }
    Dictionary record(int id) { return map().dictionary(std::to_string(id)); }
    Dictionary alliance() const { return host_.player().record().dictionary("allianceInfo"); }
    double setting(const char* name) const { return host_.object("GlobalData")->data.number(name); }

    // Files copies of the records under their ids and groups the ids by floor, in the order given.
    // Records are added or overwritten one by one, but the floor map is replaced whole, so the
    // list must be complete for the two to agree.
    void take(const Array& sciences) {
        const Dictionary floors;
        for (const Dictionary& science : sciences.records()) {
            const Dictionary known = science.copy();
            const std::string floor = known.text("floor");
            map().set(known.text("scienceId"), known);
            // A copied Dictionary shares its content, so setting through this temporary fills
            // floors although it is const.
            if (!floors.has(floor)) Dictionary(floors).set(floor, Array());
            floors.array(floor).add(known["scienceId"]);
        }
        data.set("aScienceFloorMap", floors);
    }

    /// What an officer can point the members to.
    std::vector<HostListRow> recommendable() {
        std::vector<HostListRow> rows;
        for (const auto& [id, science] : map().records()) {
            // A science takes donations when the alliance's points have unlocked it, it is below
            // its top level, its stars aren't full and no research is running on it.
            const bool takesDonations = science.integer("lockPoints") <= data.integer("points") &&
                                        science.integer("level") < science.integer("maxLv") && !isFull(science) &&
                                        science.number("finishTime") <= host_.worldTime();
            // A science already recommended stays in the list even when it takes no more
            // donations, so it can still be opened from here.
            if (!takesDonations && !science.boolean("isRecommended")) continue;
            rows.push_back({std::string(id), science.text("icon") + ".png", host_.text(science.text("name")),
                            science.boolean("isRecommended") ? host_.text("115844") : "", host_.text("host_choose"),
                            [this, id = std::string(id)] {
                                host_.popups().removeTop();
                                host_.fireEvent("open_AllianceScienceDonateView", Dictionary{{"scienceId", id}});
                            }});
        }
        return rows;
    }

    // Answers with the floor and the place on it, counted from 1: if the first marked science is
    // the second on floor 3, the result is [3, 2]. Without a marked science the array is empty.
    Value firstRecommended() {
        for (const auto& [floor, ids] : data.dictionary("aScienceFloorMap")) {
            int position = 0;
            for (const Value& id : ids.array()) {
                ++position;
                if (record(id.integer()).boolean("isRecommended")) return Array{Value(floor).integer(), position};
            }
        }
        return Array();
    }

    void tell(int id) const {
        host_.postNotification(Notification{"msg_science_donate"});
        host_.postNotification(Notification{"msg_al_science_point"});
        // An id of 0 or less names no science, so only the two general notifications go out.
        if (id > 0) host_.postNotification(Notification{"msg_al_science_push"}, id);
    }

    /// The better offers don't come every time.
    void makeOffers(Dictionary science) {
        struct Offer {
            const char* name;
            int progress, contribution, every;
        };
        // The columns are name, progress, contribution and how many rounds lie between two
        // appearances of the offer.
        constexpr std::array<Offer, 3> kOffers = {{{"low", 40, 10, 1}, {"mid", 120, 35, 2}, {"high", 300, 100, 3}}};
        constexpr std::array kResources = {WorldResourceType::Wood, WorldResourceType::Food, WorldResourceType::Iron,
                                           WorldResourceType::Stone};
        // The amount asked per point of progress, in the order of kResources. The two arrays share
        // an index and must be changed together.
        constexpr std::array kWorth = {800, 800, 200, 40};
        ++offers_;
        for (const Offer& offer : kOffers) {
            const std::string name = offer.name;
            // Resources rotate with the counter, shifted by each offer's interval. In round 1, low
            // takes index 2 and asks 40 * 200 = 8000 iron, while mid takes index 3 and asks 120 *
            // 40 = 4800 stone. High is priced at 50 gold in any round.
            const auto which = static_cast<std::size_t>(offers_ + offer.every) % kResources.size();
            const bool isForGold = name == "high";
            science.set(name + "Res", isForGold ? WorldResourceType::Gold : kResources[which]);
            science.set(name + "DonateNum", isForGold ? 50 : offer.progress * kWorth[which]);
            science.set(name + "Progress", offer.progress);
            science.set(name + "Contribute", offer.contribution);
            // Low is there in every round, mid in even rounds and high in each third, so round 6
            // has all three.
            science.set(name + "Available", offers_ % offer.every == 0 ? 1 : 0);
        }
    }

    Value donate(const Dictionary& params) {
        constexpr double kWait = 1200;
        Dictionary science = record(params.integer("scienceId"));
        Dictionary own = alliance();
        const std::string name = params.integer("type") == 1 ? "low" : params.integer("type") == 2 ? "mid" : "high";
        const double now = host_.worldTime();
        // Waiting time alone doesn't refuse a donation. It is refused while donateAvailable is 0
        // and the time still runs, or when the science is unknown.
        if (science.empty() || (own.integer("donateAvailable") == 0 && own.number("donateCDTime") > now))
            return refusal("host_alliance_wait");
        const int resource = science.integer(name + "Res");
        const double amount = science.number(name + "DonateNum");
        const Price price =
            resource == WorldResourceType::Gold ? Price{.gold = amount} : Price{.resources = {{resource, amount}}};
        // Paid after the checks and before the first change, so a player who can't afford it
        // leaves the science as it was.
        if (const Value no = host_.player().spend(price)) return no;

        const int progress = science.integer(name + "Progress"), needed = science.integer("needPro");
        int reached = science.integer("currentPro") + progress;
        // With 100 needed, 80 reached and 40 given, 120 earns a star and 20 goes on to the next. A
        // donation earns at most one star.
        if (reached >= needed && science.integer("curStar") < science.integer("sumStars")) {
            science.set("curStar", science.integer("curStar") + 1);
            reached -= needed;
        }
        // Progress stops at what is needed. At the last star this full bar is what isFull() looks
        // for.
        science.set("currentPro", std::min(reached, needed));
        data.set("points", data.integer("points") + progress);
        own.set("accPoint", own.integer("accPoint") + science.integer(name + "Contribute"));
        // Waits add up: each donation puts 1200 seconds on top of what is left. Once the sum
        // reaches alliance_science_k6, donating is closed; with a limit of 3600, the third in
        // immediate succession would do that.
        const double until = std::max(now, own.number("donateCDTime")) + kWait;
        own.set("donateCDTime", until);
        if (until - now >= setting("alliance_science_k6")) own.set("donateAvailable", 0);
        // Has to come last among the changes to the science, because it overwrites the progress
        // and contribution read above.
        makeOffers(science);
        host_.deeds().tell({Did::GaveForResearch});
        return Dictionary();
    }

    Value endWait() {
        Dictionary own = alliance();
        const double left = own.number("donateCDTime") - host_.worldTime();
        // Gold for the time left, rounded up and at least 1. With a setting of 60, 1210 seconds
        // cost 21. The inner max() keeps a setting of 0 from being divided by.
        const double price = std::max(1.0, std::ceil(left / std::max(1.0, setting("alliance_science_k4"))));
        if (const Value no = host_.player().spend({.gold = price})) return no;
        // donate() looks at both the time and the flag, so both are reset.
        own.set("donateCDTime", 0);
        own.set("donateAvailable", 1);
        return Dictionary();
    }

    /// Only its research is left to do.
    static bool isFull(const Dictionary& science) {
        return science.integer("curStar") == science.integer("sumStars") &&
               science.integer("currentPro") >= science.integer("needPro");
    }

    // Starts the research of a full science and returns whether it did. It needs a member of rank
    // 4 or higher and no research already running on it. endResearch() later finds it by its
    // finishTime.
    bool research(int id) {
        constexpr double kLevel = 600;
        Dictionary science = record(id);
        constexpr int kOfficer = 4;
        if (!isMember() || alliance().integer("rank") < kOfficer) return false;
        if (science.empty() || !isFull(science) || science.number("finishTime") > host_.worldTime()) return false;
        science.set("researchTime", host_.worldTime());
        // Each level takes 600 seconds longer than the one before: from level 2 to 3 it is 1800.
        science.set("finishTime", host_.worldTime() + kLevel * (science.integer("level") + 1));
        host_.answerLater([this, id] { tell(id); });
        return true;
    }

    bool isMember() const { return !host_.player().record().text("allianceId").empty(); }

    /// Those whose effect the city and the marches know. Only members have it.
    void strengthen() {
        constexpr std::pair<int, int> kEffects[] = {{880101, 68}, {880102, 53}, {880202, 3005}, {880402, 3054}};
        strengthens_ = isMember();
        Effects::Values now;
        // Someone outside an alliance gets an explicit 0 for each effect, so the entries are the
        // same whether he is a member or not.
        for (const auto& [science, effect] : kEffects)
            now[effect] = strengthens_ ? record(science).number("step") * record(science).number("level") : 0;
        host_.effects().give("alliance research", std::move(now));
    }

    // Changes the record itself, as the Dictionary passed in shares its content. The two texts
    // hold the effect now and at the next level: a step of 2 at level 3 gives 6 and 8.
    static void beginLevel(Dictionary science, int level) {
        const double step = science.number("step");
        for (const auto& [name, state] : Dictionary{{"level", level},
                                                    {"curStar", 1},
                                                    {"currentPro", 0},
                                                    {"finishTime", 0},
                                                    {"researchTime", 0},
                                                    {"para2", Value(step * level).text()},
                                                    {"nextPara2", Value(step * (level + 1)).text()}}) {
            science.set(name, state);
        }
    }

    /// A new alliance has researched nothing.
    void beginAnew() {
        for (auto [id, value] : map().records()) {
            beginLevel(value, 0);
            value.set("isRecommended", false);
        }
        data.set("points", 0);
        // Levels are 0 by now, so this takes away what the former alliance's researches gave.
        strengthen();
    }

    void endResearch() {
        for (auto [id, science] : map().records()) {
            const double end = science.number("finishTime");
            // A finishTime of 0 means that no research runs; beginLevel() sets it back to that.
            if (end <= 0 || end > host_.worldTime()) continue;
            beginLevel(science, science.integer("level") + 1);
            // Comes before tell(), so whoever hears of the new level finds its effect in force.
            // Further finished researches wait for the next calls of the timer.
            strengthen();
            tell(science.integer("scienceId"));
            // The list may have changed with what was told.
            return;
        }
    }

    LocalHost& host_;
    // Counts the rounds of offers for all sciences together, so a donation to one also moves the
    // rotation for the others.
    int offers_ = 0;
    bool strengthens_ = false;
};

}  // namespace

static void addAllianceScience(LocalHost& host) {
    // ScienceInfo looks up ScienceController when it is asked and not when it is made, so it can
    // be created first.
    host.object("GlobalData")->data.set("scienceInfo", std::make_shared<ScienceInfo>(host));
    host.add(std::make_shared<Sciences>(host));
}

static const LocalPart part(addAllianceScience);
