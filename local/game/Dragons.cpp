// What the game server answers about pet dragons. It starts from the login data, and its clock ends hatching and journeys.
#include <algorithm>
#include <cmath>
#include <memory>
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Tables.h"
#include "host/DragonController.h"
#include "host/DragonType.h"
#include "host/GameClock.h"
#include "local/Deeds.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/game/Dragons.h"

namespace {

// Plays the server's part for pet dragons: hatching, friendship, journeys, growth, names and
// skills. One Dragons object holds the records, and the handlers registered at the end share it. A
// command goes through handle(), which finds the dragon, lets settle() bring it up to the clock,
// and calls the method that checks, charges and changes. Most answers come from tell(), which
// settles once more and copies the record. Used items and skills arrive as deeds, and two
// callbacks tell the feature layer of new dragons and new skills.
constexpr char kSpeedUpItems[] = "2";

std::string fieldOf(LocalHost& host, const std::string& row, const char* name) {
    return host.configuration().field(row, name);
}
double numberOf(LocalHost& host, const std::string& row, const char* name) {
    return Value(fieldOf(host, row, name)).number();
}

// Asks the host's helper for the player's bonus of this number. The callers decide what it means:
// a percentage for pauses and level items, plain points for greetings and the friendship a journey
// needs.
double effect(int number) { return HostRef::named("CCCommonUtilsForLua").call<double>("getEffectValueByNum", number); }

// Holds the dragons and their skills as records. Methods take a dragon by value and still change
// the stored one, because copies of a Dictionary share one record; copy() is what separates them.
// So whole records leave this class as copies, and a method must not change a dragon before its
// last refusal.
class Dragons {
public:
    /// The feature layer hears of skills that are new.
    using Learning = std::function<void(const Dictionary& skills)>;

    Dragons(LocalHost& host, Learning news) : learning(std::move(news)), host_(host) {
        const Dictionary login = host.server().beginning();
        for (const Dictionary& dragon : login.array("userPetDragonList").records()) dragons_.push_back(dragon);
        for (const Dictionary& skill : login.array("petdragonSkillList").records()) skills_.push_back(skill);
        settings_ = login.dictionary("dataConfig").dictionary("dragon");
    }

    // Puts the present state in place of the lists the login data began with. all() settles each
    // dragon, so an egg whose time is up is already shown as hatched.
    void fillLogin(Dictionary login) {
        login.set("userPetDragonList", all().dictionary()["userPetDragonList"]);
        Array skills;
        for (const Dictionary& skill : skills_) skills.add(skill.copy());
        login.set("petdragonSkillList", skills);
    }

    // Public because the listener for found skills calls it too, not just teach().
    const Learning learning;

    // The egg.
    Value startHatching(Dictionary dragon) {
        if (state(dragon) != DragonState::UnActive) return refusal("dragon_busy");
        dragon.set("dragonState", DragonState::Hatching);
        // The time belongs to the kind's row, not to that of the level, and is given in seconds;
        // milliseconds() makes it a moment on the world clock.
        dragon.set("incubateEndTime", milliseconds(numberOf(host_, kind(dragon), "hatch_time")));
        return tell(dragon);
    }
    Value bear(Dictionary dragon) {
        // settle() is what sets Hatched, and handle() has run it just before, so an egg whose time
        // is over passes here without any timer.
        if (state(dragon) != DragonState::Hatched) return refusal("dragon_not_hatched");
        dragon.set("dragonState", DragonState::Normal);
        dragon.set("power", numberOf(host_, dragon.text("itemId"), "power"));
        dragon.set("travelInfo", Dictionary{{"travelState", 0}});
        // Comes before the answer is made, so that skillInfo is part of it.
        teach(dragon);
        return tell(dragon);
    }
    Value speedUp(Dictionary dragon, const Dictionary& params) {
        const std::string item = itemOf(params.text("goddsUuid"));
        const int count = params.integer("useGoodsNum");
        if (state(dragon) != DragonState::Hatching || fieldOf(host_, item, "type") != kSpeedUpItems || count < 1)
            return refusal("dragon_busy");
        // spend() gives a value when it refuses, and that value is the answer. The checks stand
        // before it, so a refused command costs nothing.
        if (const Value no = host_.player().spend({.items = {{item, count}}})) return no;
        host_.deeds().tell({Did::UsedItem, item, static_cast<double>(count)});
        // The item's para counts minutes: two items of 30 bring the end an hour nearer. The end
        // may fall into the past; tellWithItem() then settles the dragon and the same answer shows
        // it as hatched.
        dragon.set("incubateEndTime",
                   dragon.number("incubateEndTime") - numberOf(host_, item, "para") * SEC_OF_MIN * 1000 * count);
        return tellWithItem(dragon, item);
    }
    /// A new dragon lies in its egg for a while.
    Value addDragon(const std::string& kind) {
        // There is one dragon of a kind at most, compared by base_id, so a dragon that has grown
        // still counts. The uuid made from the kind below relies on this to be unique.
        const bool isKnown =
            std::any_of(dragons_.begin(), dragons_.end(), [&](const Dictionary& d) { return this->kind(d) == kind; });
        const std::string level = fieldOf(host_, kind, "first_level");
        // An empty value tells the caller that no dragon came of it.
        if (isKnown || level.empty()) return {};
        dragons_.push_back({{"uuid", "dragon_" + kind},
                            {"itemId", level},
                            {"dragonState", DragonState::Hatching},
                            {"incubateEndTime", milliseconds(numberOf(host_, kind, "hatch_time"))}});
        return tell(dragons_.back());
    }

    // Friendship.
    Value clickBubble(Dictionary dragon) {
        constexpr double kPoints = 10, kPause = 600;
        // Both limits hold: the taps left for the day, which beginDay() refills, and the pause of
        // 600 seconds since the last tap.
        if (dragon.integer("leftClickBubbleTimes") < 1 || dragon.number("nextClickBubbleTime") > milliseconds(0))
            return refusal("dragon_busy");
        dragon.set("leftClickBubbleTimes", dragon.integer("leftClickBubbleTimes") - 1);
        dragon.set("nextClickBubbleTime", milliseconds(kPause));
        return befriend(dragon, kPoints);
    }
    Value communicate(Dictionary dragon, const Dictionary& params) {
        constexpr double kPauses[] = {3600, 2 * 3600, 4 * 3600, 8 * 3600};
        const int type = params.integer("communicateId", -1);
        const auto index = static_cast<std::size_t>(type);
        const auto gains = splitString(fieldOf(host_, dragon.text("itemId"), "communicate_friendship"), "|");
        const auto needs = splitString(fieldOf(host_, kind(dragon), "communicate_cond"), "|");
        // The type is an index into three lists, two of them from the tables, so it is checked
        // against each length. A missing communicateId becomes -1 and is refused here, before the
        // lists are read.
        if (type < 0 || index >= std::size(kPauses) || index >= gains.size() || index >= needs.size())
            return refusal("dragon_busy");
        // The need is a percentage of the most friendship: with a need of 30 and a most of 500,
        // the dragon must have 150. Multiplying by 100 avoids a division.
        if (state(dragon) != DragonState::Normal ||
            dragon.number("friendly") * 100 < Value(needs[index]).number() * mostFriendship(dragon))
            return refusal("dragon_shy");
        Array ends;
        // Builds the list of waits anew: those of other types stay, and one of this type is
        // dropped if it is over or refuses the command if it still runs. So a type has one entry
        // at most.
        for (const Value& each : dragon.dictionary("communicateInfo").array("endTimeArray")) {
            if (each.dictionary().integer("commType") != type) ends.add(each);
            else if (each.dictionary().number("endTime") > milliseconds(0)) return refusal("dragon_busy");
        }
        // The bonus shortens the pause: 25 leaves 75 percent of 3600 seconds, which is 2700. The
        // cap at 100 keeps the pause from becoming negative.
        const double pause = portion(kPauses[index], 100 - std::min(effect(DragonEffectNum::GreetCd + type), 100.0));
        ends.add(Dictionary{{"commType", type}, {"endTime", milliseconds(pause)}});
        dragon.set("communicateInfo", Dictionary{{"endTimeArray", ends}});
        return befriend(dragon, Value(gains[index]).number() + effect(DragonEffectNum::GreetIntimacy + type));
    }
    Value takeGift(Dictionary dragon, const Dictionary& params) {
        const std::string item = itemOf(params.text("goodsUuid"));
        const int count = params.integer("useGoodsNum");
        const auto liked = splitString(fieldOf(host_, kind(dragon), "gift"), "|");
        if (count < 1 || std::find(liked.begin(), liked.end(), item) == liked.end()) return refusal("dragon_busy");
        // Tested before the payment, so no gift is spent on a full heart.
        if (dragon.number("friendly") >= mostFriendship(dragon)) return refusal("dragon_heart_full");
        if (const Value no = host_.player().spend({.items = {{item, count}}})) return no;
        const std::string points = fieldOf(host_, item, "para1");
        // para1 gives fixed points; where it is empty, para2 is a percentage of the most
        // friendship. With a most of 500 and a para2 of 10, three gifts bring 150. What goes
        // beyond the most is cut off by befriend().
        const double gain =
            points.empty() ? portion(mostFriendship(dragon), numberOf(host_, item, "para2")) : Value(points).number();
        befriend(dragon, gain * count);
        return tellWithItem(dragon, item);
    }

    void beginDay() {
        constexpr int kTaps = 3;
        for (Dictionary& dragon : dragons_) {
            // The taps are set, not added, so unused ones do not pile up. Eggs get none, which
            // also keeps clickBubble() closed to them.
            if (state(dragon) == DragonState::Normal) dragon.set("leftClickBubbleTimes", kTaps);
        }
    }

    /// The active dragon's.
    void fillHeart() {
        for (Dictionary& dragon : dragons_) {
            // Adding the whole most is enough from any level, since befriend() cuts the sum off.
            if (dragon.integer("useFlag") == 1) befriend(dragon, mostFriendship(dragon));
        }
    }

    Value travel(Dictionary dragon, const Dictionary& params) {
        if (state(dragon) != DragonState::Normal || isAway(dragon)) return refusal("dragon_busy");
        for (const auto& [id, journey] : host_.configuration().rows("dragon_travel")) {
            if (journey.text("type") != params.text("travelType")) continue;
            // The bonus lowers the friendship a journey asks for: a condition of 200 with a bonus
            // of 50 needs 150. Too little friendship leaves the loop and gets the same refusal as
            // an unknown type.
            const double limit = journey.number("friendship_cond") - effect(DragonEffectNum::ExploreLimit);
            if (dragon.number("friendly") < limit) break;
            dragon.set("travelInfo", Dictionary{{"travelState", DragonExploreState::Exploring},
                                                {"travelType", journey.integer("type")},
                                                {"travelEndTime", milliseconds(journey.number("time"))}});
            return tell(dragon);
        }
        return refusal("dragon_shy");
    }
    Value comeBack(Dictionary dragon) {
        // Who has arrived brings what he found.
        if (dragon.dictionary("travelInfo").integer("travelState") != static_cast<int>(DragonExploreState::Exploring))
            return refusal("dragon_busy");
        // The new record drops the type and the end of the journey, so nothing of it is paid
        // later.
        dragon.set("travelInfo", Dictionary{{"travelState", DragonExploreState::Resting}});
        return tell(dragon);
    }
    Value arriveNow(Dictionary dragon) {
        settle(dragon);
        Dictionary journey = dragon.dictionary("travelInfo");
        const double left = std::max(0.0, journey.number("travelEndTime") - milliseconds(0)) / 1000;
        // The price is friendship for each full second left. With 91.7 seconds and a k2 of 0.5 it
        // is 91 * 0.5 = 45.5, rounded up to 46. After the arrival nothing is left and the price is
        // 0.
        const double price = std::ceil(std::floor(left) * settings_.number("k2", 1));
        if (journey.integer("travelState") == static_cast<int>(DragonExploreState::Resting))
            return refusal("dragon_busy");
        if (dragon.number("friendly") < price) return refusal("dragon_shy");
        // The journey shares its record with the dragon, so this moves the dragon's own end to
        // now. tell() within befriend() then settles it, and the same answer carries the rewards.
        journey.set("travelEndTime", milliseconds(0));
        return befriend(dragon, -price);
    }
    Value takeReward(Dictionary dragon) {
        settle(dragon);
        const Dictionary journey = dragon.dictionary("travelInfo");
        if (journey.integer("travelState") != static_cast<int>(DragonExploreState::Rewarding))
            return refusal("dragon_busy");
        // The player's new counts, which he has once he has heard of them.
        Array goods;
        for (const Dictionary& reward : journey.array("rewardItems").records()) {
            const Dictionary item = reward.dictionary("value");
            goods.add(Dictionary{{"itemId", item["id"]},
                                 {"count", host_.player().items(item.text("id")) + item.number("num")},
                                 {"rewardAdd", item["num"]}});
            // The item is captured by value, because the journey it came from is replaced below
            // before this runs.
            host_.answerLater([this, item] { host_.player().addItem(item.text("id"), item.number("num")); });
        }
        // Leaving Rewarding is what keeps a second command from taking the same reward.
        dragon.set("travelInfo", Dictionary{{"travelState", DragonExploreState::Resting}});
        Dictionary reply = tell(dragon);
        reply.set("awardItems", Dictionary{{"goods", goods}});
        return reply;
    }

    /// With the troops, and home again.
    Value march(Dictionary dragon, const Dictionary& params) {
        const bool leaves = params.integer("inMarch") == 1;
        // Going out needs a grown dragon that is neither travelling nor marching already. Coming
        // home is accepted in any state.
        if (leaves && (state(dragon) != DragonState::Normal || isAway(dragon))) return refusal("dragon_busy");
        dragon.set("inMarch", leaves ? 1 : 0);
        return tell(dragon);
    }

    // Growth.
    Value eat(Dictionary dragon, const Dictionary& params) {
        const std::string level = dragon.text("itemId");
        const int times = std::max(1, params.integer("count", 1));
        const auto cost = splitString(fieldOf(host_, level, "exp_resource"), ";");
        Price price;
        if (params.integer("eatExpType") == 1) price.gold = numberOf(host_, level, "exp_gold") * times;
        else if (cost.size() == 2) price.resources = {{Value(cost[0]).integer(), Value(cost[1]).number() * times}};
        // The test looks at the experience before the meal, so the last meal may go beyond the
        // need: 90 of 100 plus 20 gives 110. raise() keeps the 10 that are left over.
        if (state(dragon) != DragonState::Normal || dragon.number("exp") >= numberOf(host_, level, "exp"))
            return refusal("dragon_full");
        if (const Value no = host_.player().spend(price)) return no;
        dragon.set("exp", dragon.number("exp") + numberOf(host_, level, "exp_once") * times);
        Dictionary reply = tell(dragon);
        reply.set("userResource", host_.player().totals());
        return reply;
    }
    Value raise(Dictionary dragon) {
        const std::string level = dragon.text("itemId"), next = fieldOf(host_, level, "nextLevelItemId");
        const double needed = numberOf(host_, level, "exp");
        // An empty next level or "0" marks the highest one.
        if (next.empty() || next == "0" || dragon.number("exp") < needed) return refusal("dragon_full");
        Price price;
        for (const auto& item : splitRows(fieldOf(host_, level, "level_item"), "|", ";")) {
            const double less = std::min(effect(DragonEffectNum::LevelUpItems), 100.0);
            // The bonus makes each item cheaper, rounded down in the player's favour: 15 less 10
            // percent is 13.5 and costs 13.
            if (item.size() == 2)
                price.items.emplace_back(item[0], std::floor(portion(Value(item[1]).number(), 100 - less)));
        }
        if (const Value no = host_.player().spend(price)) return no;
        // needed was read from the old level's row, so it must be taken off as it stands; a fresh
        // lookup after the next line would read the new level.
        dragon.set("exp", dragon.number("exp") - needed);
        // itemId names the row of the level, so this one change also moves the costs, the limits
        // and the most friendship. The kind stays the same as long as both rows share their
        // base_id.
        dragon.set("itemId", next);
        dragon.set("power", numberOf(host_, next, "power"));
        return tell(dragon);
    }
    Value activate(const Dictionary& dragon) {
        if (state(dragon) != DragonState::Normal) return refusal("dragon_busy");
        std::string old;
        // One pass clears all other flags, so a single dragon is in use afterwards. The old one is
        // noted before its flag is overwritten, and stays empty if there was none.
        for (Dictionary& each : dragons_) {
            if (each.integer("useFlag") == 1) old = each.text("uuid");
            each.set("useFlag", each.is(dragon) ? 1 : 0);
        }
        return Dictionary{{"oldUseUuid", old}, {"newUseUuid", dragon["uuid"]}};
    }

    bool isNamed(const std::string& name) const {
        return std::any_of(dragons_.begin(), dragons_.end(),
                           [&](const Dictionary& dragon) { return dragon.text("nickName") == name; });
    }
    Value checkName(const std::string& name) const {
        constexpr int kTaken = -1, kFree = 0;
        // The length counts bytes, not letters, as size() of a std::string does.
        return Dictionary{{"nickName", name}, {"exist", isNamed(name) ? kTaken : kFree}, {"length", name.size()}};
    }
    Value rename(Dictionary dragon, const std::string& name) {
        constexpr char kNewName[] = "200021", kTakenName[] = "105251";
        // A dragon's own present name counts as taken too, so giving it again is refused before
        // any gold is spent.
        if (isNamed(name)) return refusal(kTakenName);
        if (const Value no = host_.player().spend({.gold = numberOf(host_, kNewName, "price")})) return no;
        dragon.set("nickName", name);
        return Dictionary{{"petDragonUid", dragon["uuid"]}, {"nickName", name}, {"gold", host_.player().gold()}};
    }

    Value feedSkill(const Dictionary& params) {
        const auto skill = findSkill(params.text("uuid"));
        if (skill == skills_.end()) return refusal("dragon_busy");
        // Shares the stored record and does not depend on the iterator, which the erasing below
        // would make invalid.
        Dictionary raised = *skill;
        const std::string kind = raised.text("skillId");
        const double ratio = Value(DragonController::getDragonDataConfig()[12]).number(1);
        double gained = 0;
        int strength = raised.integer("strenLevel");
        const int most = static_cast<int>(numberOf(host_, kind, "maxlv")),
                  strongest = static_cast<int>(numberOf(host_, kind, "boost_level"));
        // Feeding is of use if the skill can still gain a level or if some food can strengthen it.
        // Otherwise the command is refused and nothing is eaten.
        bool isOfUse = raised.integer("level", 1) < most;
        // The first pass only checks, so that one bad food refuses the whole meal before any is
        // gone. A food must exist, belong to no dragon and not be the skill that eats.
        for (const Value& eaten : params.array("materialArr")) {
            const auto food = findSkill(eaten.text());
            if (food == skills_.end() || !food->text("ownerId").empty() || food->is(raised))
                return refusal("dragon_busy");
            if (strength < strongest && food->text("skillId") == fieldOf(host_, kind, "boost_condition"))
                isOfUse = true;
        }
        constexpr char kHighest[] = "164827";
        if (!isOfUse) return refusal(kHighest);
        for (const Value& eaten : params.array("materialArr")) {
            const auto food = findSkill(eaten.text());
            // A food named twice is already erased at its second turn and counts once.
            if (food == skills_.end()) continue;
            // The boost is that of the strength reached so far, so the order of the foods matters:
            // the one that raises the strength does not profit from it, the next does. A food of
            // 60 with a ratio of 1 and a boost of 20 percent brings 72.
            gained += food->number("totalExp") * ratio * (1 + boost(kind, strength) / 100);
            if (food->text("skillId") == fieldOf(host_, kind, "boost_condition"))
                strength = std::min(strength + 1, strongest);
            skills_.erase(food);
        }
        double exp = raised.number("exp") + gained;
        int level = raised.integer("level", 1);
        // Pays for level after level while the experience lasts: with 250 and needs of 100 and
        // then 120 the skill rises twice and keeps 30, if the next need is more. A need of 0 or
        // less ends the climb, and so does the highest level.
        for (double need = needed(kind, level); level < most && need > 0 && exp >= need; need = needed(kind, ++level))
            exp -= need;
        raised.set("totalExp", raised.number("totalExp") + gained);
        raised.set("exp", std::floor(exp));
        raised.set("level", level);
        raised.set("strenLevel", strength);
        return Dictionary{{"petdragonSkillList", Array{raised.copy()}}};
    }
    /// One of those that no dragon is born with.
    Dictionary findNewSkill() {
        std::vector<std::string> kinds;
        for (const auto& [id, row] : host_.configuration().rows("dragon_skill")) {
            if (row.text("born_dragon").empty()) kinds.push_back(id);
        }
        constexpr double kWorth = 60;
        // The finds go round the list in order: with three kinds the fourth find is the first kind
        // again. The count is read here before the next line raises it, so the uuids begin at 1.
        const std::string kind = kinds.empty() ? std::string() : kinds[static_cast<std::size_t>(found_) % kinds.size()];
        skills_.push_back({{"uuid", "dskill_found" + std::to_string(++found_)},
                           {"skillId", kind},
                           {"level", 1},
                           {"totalExp", kWorth * std::max(1.0, numberOf(host_, kind, "quality"))}});
        return skills_.back().copy();
    }
    Value changeSkill(const Dictionary& params) {
        const auto out = findSkill(params.text("uuid")), in = findSkill(params.text("replaceUuid"));
        const auto owner = find(params.text("dragonUuid"));
        // The skill that goes must belong to this dragon and the one that comes must belong to
        // nobody, so a skill cannot sit on two dragons.
        if (out == skills_.end() || in == skills_.end() || owner == dragons_.end() || !in->text("ownerId").empty() ||
            out->text("ownerId") != owner->text("uuid"))
            return refusal("dragon_busy");
        // The price is that of the skill that comes, not of the one that goes.
        if (const Value no = host_.player().spend({.gold = numberOf(host_, in->text("skillId"), "learn_gold")}))
            return no;
        in->set("ownerId", (*owner)["uuid"]);
        // The slot is handed over before it is overwritten with -1, which stands for no slot.
        in->set("index", (*out)["index"]);
        out->set("ownerId", "");
        out->set("index", -1);
        std::string all;
        // The new uuid takes the old one's place, so the order stays: "a|b|c" with b changed for d
        // becomes "a|d|c".
        for (const std::string& uuid : splitString(owner->text("skillInfo"), "|"))
            all += (all.empty() ? "" : "|") + (uuid == out->text("uuid") ? in->text("uuid") : uuid);
        owner->set("skillInfo", all);
        return Dictionary{{"skillInfo", all},
                          {"gold", host_.player().gold()},
                          {"petdragonSkillList", Array{in->copy(), out->copy()}}};
    }

    Value all() {
        Array list;
        for (Dictionary& dragon : dragons_) list.add(tell(dragon));
        return Dictionary{{"userPetDragonList", list}};
    }
    Dictionary tell(Dictionary dragon) {
        settle(dragon);
        return dragon.copy();
    }
    std::vector<Dictionary>::iterator find(const std::string& uuid) {
        return std::find_if(dragons_.begin(), dragons_.end(),
                            [&](const Dictionary& dragon) { return dragon.text("uuid") == uuid; });
    }
    bool knows(const std::string& uuid) { return find(uuid) != dragons_.end(); }

    /// The command's dragon, which its parameters name.
    template <class Answer>
    void handle(const char* command, Answer answer, const char* key = "petDragonUid") {
        // The handler holds a bare pointer to this object. The handlers in addDragonServer() hold
        // the shared one and so keep it alive.
        host_.server().handle(command, [this, answer, key](const Dictionary& params) -> Value {
            const auto dragon = find(params.text(key));
            if (dragon == dragons_.end()) return refusal("dragon_unknown");
            // Has to come before the answer, whose first test is mostly the dragon's state, and
            // that may have ended since the last command.
            settle(*dragon);
            // Chosen when compiled: an answer that can take the parameters gets them, any other
            // gets the dragon alone. invoke() serves methods and lambdas alike.
            if constexpr (std::is_invocable_v<Answer, Dragons&, Dictionary, const Dictionary&>)
                return std::invoke(answer, *this, *dragon, params);
            else return std::invoke(answer, *this, *dragon);
        });
    }

private:
    /// The skills of his kind, one a slot.
    void teach(Dictionary dragon) {
        std::string all;
        Array own;
        int slot = 0;
        for (const std::string& skill : splitString(fieldOf(host_, kind(dragon), "skill"), "|")) {
            // Made from the dragon and the slot, so two dragons with the same skill have records
            // of their own.
            const std::string uuid = "dskill_" + dragon.text("uuid") + "_" + std::to_string(slot);
            skills_.push_back(
                {{"uuid", uuid}, {"skillId", skill}, {"level", 1}, {"ownerId", dragon["uuid"]}, {"index", slot++}});
            all += (all.empty() ? "" : "|") + uuid;
            own.add(skills_.back().copy());
        }
        dragon.set("skillInfo", all);
        // Told after the skills are stored and skillInfo is set, so whoever listens finds both
        // complete.
        learning(Dictionary{{"petdragonSkillList", own}});
    }

    /// The experience that brings a skill of this kind to its next level.
    double needed(const std::string& kind, int level) const {
        const Dictionary fields{{"quality", fieldOf(host_, kind, "quality")}, {"level", level}};
        return host_.configuration().find("dragon_skill_exp", fields).number("exp");
    }
    /// What a strengthened skill gains more from each meal, in percent.
    double boost(const std::string& kind, int strength) const {
        double percent = 0;
        for (const auto& fields : splitRows(fieldOf(host_, kind, "boost_effect_desc"), "|", ";")) {
            // The last row whose strength is reached wins, so the rows must rise. With rows for 1
            // at 10 percent and 3 at 25 percent, a strength of 2 gives 10, 4 gives 25 and 0 gives
            // none.
            if (fields.size() == 3 && Value(fields[0]).integer() <= strength) percent = Value(fields[2]).number();
        }
        return percent;
    }
    std::vector<Dictionary>::iterator findSkill(const std::string& uuid) {
        return std::find_if(skills_.begin(), skills_.end(),
                            [&](const Dictionary& skill) { return skill.text("uuid") == uuid; });
    }
    // The moment that lies so many seconds ahead on the world clock, in whole milliseconds; 0
    // means now.
    double milliseconds(double later) const { return std::floor((host_.worldTime() + later) * 1000); }
    // itemId names the row of the present level; base_id names the kind that its levels share.
    std::string kind(const Dictionary& dragon) const { return fieldOf(host_, dragon.text("itemId"), "base_id"); }
    static DragonState state(const Dictionary& dragon) {
        return static_cast<DragonState>(dragon.integer("dragonState"));
    }
    static bool isAway(const Dictionary& dragon) {
        return dragon.dictionary("travelInfo").integer("travelState") != 0 || dragon.integer("inMarch") == 1;
    }
    double mostFriendship(const Dictionary& dragon) const {
        return numberOf(host_, dragon.text("itemId"), "friendship");
    }

    Value befriend(Dictionary dragon, double points) {
        // The friendship stays between 0 and the most. A dragon already above the most keeps what
        // he has: with a most of 500, 480 + 30 gives 500, 520 + 10 stays 520 and 520 - 30 gives
        // 490.
        dragon.set("friendly", std::clamp(dragon.number("friendly") + points, 0.0,
                                          std::max(dragon.number("friendly"), mostFriendship(dragon))));
        return tell(dragon);
    }
    Value tellWithItem(const Dictionary& dragon, const std::string& item) {
        Dictionary reply = tell(dragon);
        reply.set("goodsItemId", item);
        // Read after the payment, so it is the count that is left.
        reply.set("goodsCurrCount", host_.player().items(item));
        return reply;
    }

    /// What the clock has ended since the dragon was last looked at.
    void settle(Dictionary dragon) const {
        const double now = milliseconds(0);
        // Calling this again changes nothing, as each step leaves the state that it asks for. An
        // end that falls exactly on now counts as reached.
        if (state(dragon) == DragonState::Hatching && dragon.number("incubateEndTime") <= now)
            dragon.set("dragonState", DragonState::Hatched);
        // Shares its record with the dragon, so the changes below need not be written back.
        Dictionary journey = dragon.dictionary("travelInfo");
        if (journey.integer("travelState") != static_cast<int>(DragonExploreState::Exploring) ||
            journey.number("travelEndTime") > now)
            return;
        journey.set("travelState", DragonExploreState::Rewarding);
        Array rewards;
        // The rewards are put into the journey once, at the arrival, and wait there until
        // takeReward() hands them out. They come from the row of the journey's type, as pairs of
        // item and count.
        for (const auto& [id, row] : host_.configuration().rows("dragon_travel")) {
            if (row.text("type") != journey.text("travelType")) continue;
            for (const auto& item : splitRows(row.text("reward"), "|", ";")) {
                if (item.size() == 2) rewards.add(itemReward(item[0], Value(item[1]).number()));
            }
        }
        journey.set("rewardItems", rewards);
    }

    /// The item of a stack.
    std::string itemOf(const std::string& uuid) const {
        const HostRef items = HostRef::named("ToolController");
        // Commands name a stack by its uuid while prices and tables use the item's id, so each
        // owned item is asked for its uuid. An unknown stack gives an empty id.
        for (const auto& [item, count] : host_.object("ToolController")->data.dictionary("counts")) {
            if (items.call<HostRef>("getToolInfoByIdForLua", item).get<std::string>("uuid") == uuid) return item;
        }
        return {};
    }

    LocalHost& host_;
    std::vector<Dictionary> dragons_, skills_;
    // Counts the skills found so far; it chooses the next kind and numbers the uuids.
    int found_ = 0;
    Dictionary settings_;
};

}  // namespace

void addDragonServer(LocalHost& host, std::function<void(const Dictionary& dragon)> hatching,
                     std::function<void(const Dictionary& skills)> learning) {
    // Without sample data no command is registered at all.
    if (!host.hasSampleData()) return;
    const auto dragons = std::make_shared<Dragons>(host, std::move(learning));
    host.player().eachDay([dragons] { dragons->beginDay(); });
    host.server().addToLogin([dragons](const Dictionary& login) { dragons->fillLogin(login); });
    dragons->handle("petdragon.startincubate", &Dragons::startHatching);
    dragons->handle("petdragon.incubate", &Dragons::bear);
    dragons->handle("petdragon.speed.incubate", &Dragons::speedUp);
    dragons->handle("petdragon.clickbubble", &Dragons::clickBubble);
    dragons->handle("petdragon.communicate", &Dragons::communicate);
    dragons->handle("petdragon.sendgift", &Dragons::takeGift);
    dragons->handle("petdragon.travel", &Dragons::travel);
    dragons->handle("petdragon.travel.stop", &Dragons::comeBack);
    // The one command bound through handle() that names its dragon under another key.
    dragons->handle("petdragon.immediately.travel", &Dragons::arriveNow, "uuid");
    dragons->handle("petdragon.travel.take.reward", &Dragons::takeReward);
    dragons->handle("petdragon.march", &Dragons::march);
    dragons->handle("petdragon.eat.exp", &Dragons::eat);
    dragons->handle("petdragon.level.up", &Dragons::raise);
    dragons->handle("petdragon.change.use.flag", &Dragons::activate);
    dragons->handle("petdragon.getinfo", &Dragons::tell);
    dragons->handle("petdragon.modify.nickName", [](Dragons& all, const Dictionary& dragon, const Dictionary& params) {
        return all.rename(dragon, params.text("nickName"));
    });
    host.server().handle("petdragon.get.all", [dragons](const Dictionary&) { return dragons->all(); });
    host.server().handle("petdragon.check.nickName",
                         [dragons](const Dictionary& params) { return dragons->checkName(params.text("nickName")); });
    host.server().handle("petdragon.upgrade.skill",
                         [dragons](const Dictionary& params) { return dragons->feedSkill(params); });
    host.server().handle("petdragon.change.skill",
                         [dragons](const Dictionary& params) { return dragons->changeSkill(params); });
    // Keeps a copy of the callback, because the last listener below moves it away. Any further use
    // of it has to be registered before that one.
    host.server().handle("petdragon.civilizedmake", [dragons, hatching](const Dictionary& params) -> Value {
        const Value dragon = dragons->addDragon(params.text("petDragonTableId"));
        if (!dragon) return refusal("dragon_busy");
        hatching(dragon.dictionary());
        return Dictionary{};
    });
    host.deeds().listen(Did::UsedSkill, [dragons](const Deed& deed) {
        constexpr char kDragonBond[] = "622900";
        if (deed.id == kDragonBond) dragons->fillHeart();
    });
    host.deeds().listen(Did::UsedItem, [dragons, &host](const Deed& deed) {
        constexpr char kScroll[] = "211132";
        if (deed.id != kScroll) return;
        Array found;
        // One skill for each scroll used, and then a single message for all of them.
        for (int i = 0; i < static_cast<int>(deed.count); ++i) found.add(dragons->findNewSkill());
        dragons->learning(Dictionary{{"petdragonSkillList", found}});
        host.hint(host.text("dragon_skill_found"));
    });
    // Whoever uses an egg has a dragon to wait for.
    host.deeds().listen(Did::UsedItem, [dragons, &host, hatching = std::move(hatching)](const Deed& deed) {
        for (const auto& [kind, row] : host.configuration().rows("dragon_base")) {
            // This hears of each used item, including those that speedUp() reports, and passes
            // over rows with another egg.
            if (row.text("egg_id") != deed.id) continue;
            const Value dragon = dragons->addDragon(kind);
            if (dragon) hatching(dragon.dictionary());
            // There is one dragon of a kind: the player keeps the other eggs.
            const double kept = deed.count - (dragon ? 1 : 0);
            if (kept < 1) continue;
            host.player().give({itemReward(deed.id, kept)});
            host.hint(host.text("dragon_owned"));
        }
    });
}
