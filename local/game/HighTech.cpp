// What the game server answers about the advanced research: it keeps the levels, charges, and runs the queue.
#include <optional>

#include "game/HighTech/HighTechController.h"
#include "host/QueueType.h"
#include "local/Effects.h"
#include "local/LocalObject.h"
#include "local/Queues.h"
#include "local/ServerPart.h"
#include "local/game/SpeedUps.h"

namespace {

// Answers research commands from its own records of each science, which hold a level and an end
// time. A command passes through research, which checks and prices it, then either starts a queue
// or raises the level at once. The queue's callbacks later write the new level or the changed end
// back into the same records. Everything that changes a science goes through keep, and the login
// reply is filled from there. Times are seconds inside the methods and milliseconds in the
// records.
class Studies {
public:
    explicit Studies(LocalHost& host) : host_(host) {
        for (const Value& science : host.server().beginning().array("sagetower_science"))
            known_.set(science.dictionary().text("id"), science);
        host.server().addToLogin([this](const Dictionary& login) { fillLogin(login); });
        host.server().afterLogin([this] { strengthen(); });
        // The level rises only here for queued research, so the client finds the science with its
        // new level inside the finished queue.
        host.queues().whenDone(TYPE_HIGHTECH, [this](Dictionary queue) {
            queue.set("itemObj", Dictionary{{"science", raise(queue.text("itemId"))}});
            queue.set("finished", true);
        });
        host.queues().whenShortened(TYPE_HIGHTECH, [this](Dictionary queue) {
            queue.set("itemObj", Dictionary{{"science", changeEnd(queue.text("itemId"), queue.number("finishTime"))}});
        });
    }

    /// What was researched before the game began. The feature layer counts each new level by itself.
    void strengthen() {
        // The sums are made once and given again on a later login. Counting afresh would include
        // levels gained since, which are already counted elsewhere.
        if (counted_) return host_.effects().give("research", *counted_);
        Effects::Values& now = counted_.emplace();
        for (const auto& [id, science] : known_.records()) {
            const HighTechData* data = HighTechController::getInstance().getScienceDataById(id);
            if (!data) continue;
            for (const auto& [effect, value] : data->getEffectNumValueByLv(science.integer("level")))
                now[effect] += value;
        }
        host_.effects().give("research", now);
    }

    void fillLogin(Dictionary login) const {
        Array all;
        // Copies go out, so that whoever changes the login data does not change the records.
        for (const auto& [id, science] : known_.records()) all.add(science.copy());
        login.set("sagetower_science", all);
    }

    enum class Pays { Resources, GoldForResources, GoldForAll };

    // Answers either a refusal or the changed science. With queued research the level stays and
    // only the end moves: at world time 1000, a research of 600 seconds is kept with endtime
    // 1600000. With GoldForAll there is no queue, and the level rises before the reply is made.
    Value research(const std::string& id, Pays pays) {
        const std::optional<HighTechData> science = scienceOf(id);
        // The missing science must be tested first, since the other checks read through the
        // optional.
        if (!science || science->isHighestLv() || science->isStudying() || science->isLocked() ||
            !science->isBuildingConditionOK() || !science->isScienceConditionOK())
            return refusal();
        Price price;
        for (const auto& [type, amount] : science->getUpResourceCondition()) price.resources.emplace_back(type, amount);
        for (const auto& [item, count] : science->getUpGoodsCondition())
            price.items.emplace_back(std::to_string(item), count);
        // Both gold ways turn the price over to withGold; only GoldForAll adds the gold for the
        // time afterwards.
        if (pays != Pays::Resources) price = host_.player().withGold(price);
        const double seconds = science->getResearchTime();
        if (pays == Pays::GoldForAll) {
            price.gold += HostRef::named("CCCommonUtilsForLua").call<double>("getGoldByTime", seconds);
            // Payment comes before the raise, so a refusal leaves the level as it was.
            if (Value refused = host_.player().spend(price)) return refused;
            return Dictionary{{"science", raise(id)}, {"gold", host_.player().gold()}};
        }
        Dictionary reply = host_.queues().start(TYPE_HIGHTECH, seconds, {{"itemId", id}}, price);
        // A refused start carries an errorCode and must leave the record alone, or the science
        // would have an end without a queue.
        if (!reply.has("errorCode")) reply.set("science", keep(id, science->level, host_.worldTime() + seconds));
        return reply;
    }

    /// The next level is reached.
    Dictionary raise(const std::string& id) {
        // Both the finished queue and the immediate research come through here, so the deed is
        // told once for each level gained. A science at level 4 becomes 5, with its end back at 0.
        host_.deeds().tell({Did::Researched, id});
        return keep(id, known_.dictionary(id).integer("level") + 1, 0);
    }

    /// The same level, with another end.
    Dictionary changeEnd(const std::string& id, double end) {
        // The queue's finish time is in seconds, as keep expects it.
        return keep(id, known_.dictionary(id).integer("level"), end);
    }

private:
    /// As the client reckons it, from the server's own record.
    std::optional<HighTechData> scienceOf(const std::string& id) {
        const HighTechData* science = HighTechController::getInstance().getScienceDataById(id);
        if (!science) return {};
        // Works on a copy, so the controller's own entry keeps its level and finish time while the
        // checks run on the server's numbers.
        HighTechData own = *science;
        own.level = known_.dictionary(id).integer("level");
        own.finishTime = known_.dictionary(id).number("endtime") / 1000;
        return own;
    }

    // Replaces the whole record and answers a separate copy for the reply. The end comes in
    // seconds and is stored as milliseconds; scienceOf divides by 1000 again.
    Dictionary keep(const std::string& id, int level, double end) {
        const Dictionary science{{"id", id}, {"level", level}, {"endtime", end * 1000}};
        known_.set(id, science);
        return science.copy();
    }

    LocalHost& host_;
    Dictionary known_;
    std::optional<Effects::Values> counted_;
};

}  // namespace

static void addHighTech(LocalHost& host) {
    host.object("UseSpeedToolView")->offer("create", [&host](const Value&, int, int qid) {
        return listSpeedUps(host, qid);
    });
}

// Makes one handler for each way to pay. The inner function keeps its own copy of the choice,
// because it is called long after this one has returned.
static constexpr auto paidBy = [](Studies::Pays pays) {
    return [pays](Studies& studies, const std::string& science) { return studies.research(science, pays); };
};

static const LocalPart objects(addHighTech);
static const ServerPart<Studies> part{
    {"sagatower.research", paidBy(Studies::Pays::Resources), "scienceid"},
    {"sagatower.research_by_gold", paidBy(Studies::Pays::GoldForResources), "scienceid"},
    {"sagatower.research_immediately", paidBy(Studies::Pays::GoldForAll), "scienceid"}};
