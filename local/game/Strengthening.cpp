// What the game server answers about the skills of the new army, which laurels strengthen.
#include <algorithm>
#include <sstream>
#include <utility>

#include "host/BuildingType.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

// Skills are kept by their id and brought up to date by load() before an answer is built from
// them. A request names a skill by its uuid, so strengthen() searches for it and leaves the change
// to raise().
class Skills {
public:
    explicit Skills(LocalHost& host) : host_(host) {
        host.player().eachDay([this] { count_ = 0; });
        host.server().afterLogin([this] { load(); });
    }

    Value info() {
        load();
        Array all;
        for (const auto& [id, skill] : skills_.records()) all.add(skill.copy());
        return Dictionary{{"skillInfos", all}, {"count", count_}};
    }

    Value strengthen(const std::string& uuid) {
        load();
        for (auto [id, skill] : skills_.records()) {
            if (skill.text("uuid") == uuid) return raise(id, skill);
        }
        return refusal();
    }

private:
    Value raise(const std::string& id, Dictionary skill) {
        const Dictionary rules = loginSettings("p6_arms");
        const Value yard = HostRef::named("FunBuildController").call("getMaxLvBuildByType", FUN_BUILD_NEWARMY_IMPROVE);
        const int allowed =
            HostRef::named("FunBuildController").call<HostRef>("getFunbuildForLua", yard).get<int>("para1");
        int level = skill.integer("level");
        const int limit = std::min(allowed, rules.integer("k7"));
        if (level >= limit) return refusal();
        // count_ still holds the upgrades made before this one: with 10 in the row, a k3 of 2 and
        // three upgrades today, this one costs 16.
        const double cost = field(id, level, "item") + count_ * rules.number("k3");
        // Paying comes after the limit and before the first change, so a refusal leaves level, exp
        // and count_ as they were.
        if (Value refused = host_.player().spend({.items = {{rules.text("k1"), cost}}})) return refused;
        double exp = skill.number("exp") + field(id, level, "exp_add");
        // One payment can bring several levels. With 42 exp, and 20 needed at level 1 and 25 at
        // level 2, the first turn leaves 22 and level 2, and there it stops. At the limit, or
        // where a row needs nothing, the remaining exp is kept.
        for (double needed; level < limit && (needed = field(id, level, "exp")) > 0 && exp >= needed; ++level)
            exp -= needed;
        skill.set("level", level);
        skill.set("exp", exp);
        ++count_;
        Dictionary reply = skill.copy();
        reply.set("count", count_);
        return reply;
    }

    /// A row of a skill ends in its level.
    double field(const std::string& id, int level, std::string_view name) const {
        // The level takes the place of the id's last digits so that the length stays: from
        // 5000101, level 3 gives 5000103 and level 12 gives 5000112.
        return Value(host_.configuration().field(id.substr(0, level < 10 ? 6 : 5) + std::to_string(level), name))
            .number();
    }

    /// Everybody whom the player has trained knows his skills; those of the beginning have learned more.
    void load() {
        constexpr int kFirstLimit = 8;
        const bool isFirst = std::exchange(isBeginning_, false);
        for (const auto& [army, soldiers] : host_.object("GlobalData")->data.dictionary("armyList").records()) {
            if (soldiers.number("free") + soldiers.number("march") == 0) continue;
            std::istringstream ids(host_.configuration().field(army, "new_skill"));
            for (std::string id; std::getline(ids, id, ';');) {
                // A skill already known keeps its level and exp, whichever army names it again.
                if (skills_.has(id)) continue;
                // number_ spreads the first levels: 0 to 3 give 1, 6, 2 and 7, while 7 would give
                // 9 and is held at 8.
                const int level = isFirst ? std::min(kFirstLimit, 1 + number_ * 5 % 9) : 1;
                skills_.set(id, Dictionary{{"skillId", id},
                                           {"level", level},
                                           {"exp", isFirst ? 12 : 0},
                                           {"armyId", army},
                                           {"uuid", "skill" + std::to_string(number_++)},
                                           {"uid", "700000001"}});
            }
        }
    }

    LocalHost& host_;
    Dictionary skills_;
    bool isBeginning_ = true;
    int number_ = 0;
    int count_ = 0;
};

}  // namespace

static const ServerPart<Skills> part{{"strengthen.info", &Skills::info},
                                     {"strengthen.upgrade", &Skills::strengthen, "uuid"}};
