// What the game server answers about the talent skills of dragons.
#include <map>
#include <string>

#include "CommonLib/Tables.h"
#include "host/DragonController.h"
#include "host/ResourceType.h"
#include "local/Effects.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

// Keeps the unlocked talent skills by id and answers the four commands registered below. A skill
// without an entry in the map is locked: feed and use refuse it, and unlock adds it once its cost
// is paid.
class DragonTalents {
public:
    explicit DragonTalents(LocalHost& host) : host_(host) {
        // Indexing the map is enough to create an entry with the defaults: level 1, no experience
        // and both times 0, so these two can be used at once.
        for (const char* id : {"4906101", "4906102"}) unlocked_[id];
    }

    Value tellAll() {
        Array all;
        // tell() looks skills up with operator[], which would insert a missing id. Here and in the
        // other methods the id is already a key, so the map does not grow while it is walked.
        for (const auto& [id, skill] : unlocked_) all.add(tell(id));
        return Dictionary{{"dragonTalentSkill", all}};
    }

    Value unlock(const Dictionary& params) {
        const std::string id = params.text("skillId");
        const DragonObject dragon = DragonController::getDragonInfoByDragonBaseId(field(id, "born_dragon"));
        if (!dragon || unlocked_.contains(id)) return refusal();
        if (dragon.getLevel() < number(id, "talentskill_level_condition")) return refusal("E100171");
        // The cost reads "item;count": "77;5" takes five of item 77. Anything that doesn't split
        // into two parts costs nothing.
        const auto cost = splitString(field(id, "talentskill_item_condition"), ";");
        if (cost.size() == 2) {
            // spend() answers with a refusal when it yields a true value. The entry is made only
            // after this, so a player who can't pay stays without the skill.
            if (const Value no = host_.player().spend({.items = {{cost[0], Value(cost[1]).number()}}})) return no;
        }
        unlocked_[id];
        return Dictionary{{"skillInfo", tell(id)}};
    }

    Value feed(const Dictionary& params) {
        const std::string id = params.text("skillId"), item = params.text("itemId");
        auto* skill = findIn(unlocked_, id);
        const int count = params.integer("num");
        if (!skill || count < 1 || skill->level >= number(id, "maxlv")) return refusal();
        if (const Value no = host_.player().spend({.items = {{item, count}}})) return no;
        double exp = skill->exp + worth(item) * count;
        // A reference, so the loop below raises the stored level directly.
        int& level = skill->level;
        // Climbs as many levels as the experience pays for and keeps the rest. With 250 points and
        // needs of 100 and then 120, it rises two levels and keeps 30. A need of 0 has to stop it,
        // or the skill would climb to its highest level for free.
        for (double need = needed(id, level); level < number(id, "maxlv") && need > 0 && exp >= need;
             need = needed(id, ++level))
            exp -= need;
        skill->exp = exp;
        // A skill in use gets its new strength at once; for others the next use() applies the
        // level.
        if (skill->effect > host_.worldTime() * 1000) strengthen(id, level);
        return Dictionary{{"exp", exp}, {"level", level}};
    }

    Value use(const Dictionary& params) {
        const std::string id = params.text("skillId");
        const double now = host_.worldTime() * 1000;
        auto* skill = findIn(unlocked_, id);
        if (!skill || skill->rest > now) return refusal();
        // The tables count minutes and the stored times milliseconds: 5 becomes 300000. The timer
        // below takes the same 5 as 300 seconds.
        const auto milliseconds = [&](const char* name) { return number(id, name) * 60000; };
        skill->effect = now + milliseconds("effect_time");
        skill->rest = now + milliseconds("cd_times");
        strengthen(id, skill->level);
        host_.timers().scheduleOnce([this, id] { host_.effects().give(id, {}); }, number(id, "effect_time") * 60);
        constexpr char kHoard[] = "4906102";
        if (id == kHoard) {
            // The first level gives the base amount alone: with 1000 and 200 for each further
            // level, level 3 finds 1400 of both wood and food.
            const double found = number(id, "desc_num") + number(id, "desc_num_add") * (skill->level - 1);
            for (const int resource : {WorldResourceType::Wood, WorldResourceType::Food})
                host_.player().addResource(resource, found);
            host_.answerLater([this, found] { host_.hint(host_.text("host_hoard_came", found)); });
        }
        return Dictionary{{"skillInfo", tell(id)}};
    }

private:
    struct Skill {
        int level = 1;
        double exp = 0;
        /// Ends in the server's milliseconds.
        double effect = 0, rest = 0;
    };
    std::string field(const std::string& id, const char* name) const { return host_.configuration().field(id, name); }
    double number(const std::string& id, const char* name) const { return Value(field(id, name)).number(); }
    /// For as long as it is in use.
    void strengthen(const std::string& id, int level) {
        Effects::Values gains = effectsIn(field(id, "base"));
        // Every effect of the skill grows by the same step for each level above the initial one:
        // with a step of 2 and an initial level of 1, level 4 adds 6.
        for (auto& [effect, value] : gains) value += number(id, "base_add") * (level - number(id, "init_lv"));
        host_.effects().give(id, std::move(gains));
    }
    double needed(const std::string& id, int level) const {
        const Dictionary fields{{"quality", field(id, "quality")}, {"level", level}};
        return host_.configuration().find("dragon_skill_exp", fields).number("exp");
    }
    static double worth(const std::string& item) {
        const Dictionary settings = loginSettings("dragon");
        // Each row needs three fields, the second being the item and the third its experience. In
        // "1;77;50|2;78;200" item 78 is worth 200; an item that isn't listed is worth 0.
        for (const auto& fields : splitRows(settings.text("k3"), "|", ";")) {
            if (fields.size() == 3 && fields[1] == item) return Value(fields[2]).number();
        }
        return 0;
    }
    Dictionary tell(const std::string& id) {
        const Skill& skill = unlocked_[id];
        return {{"skillid", id},
                {"level", skill.level},
                {"exp", skill.exp},
                {"actTime", skill.effect},
                {"endTime", skill.rest}};
    }

    LocalHost& host_;
    std::map<std::string, Skill> unlocked_;
};

}  // namespace

static const ServerPart<DragonTalents> part{{"dragonskill.openUi", &DragonTalents::tellAll},
                                            {"dragonskill.unlock", &DragonTalents::unlock},
                                            {"dragonskill.eatitem", &DragonTalents::feed},
                                            {"dragonskill.use", &DragonTalents::use}};
