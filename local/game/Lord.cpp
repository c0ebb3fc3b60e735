// `GeneralManager` and the lord's record with its talents: points, cool-downs, and the effects that follow.
#include "local/game/Lord.h"

#include <algorithm>

#include "host/GeneralManager.h"
#include "local/Effects.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

// One talent of one tree on one page. Its "level" is the figure that `Lord::level` reads and that
// the orders in `Generals` change. It keeps a plain reference to the lord, who must outlive it.
class Talent : public LocalObject {
public:
    Talent(Lord& lord, const std::string& id, const std::string& tree, int level)
        : LocalObject("GeneralSkillInfo"), lord_(lord) {
        // A row without "max_lv" counts as having one level. The place and "next" are blank here;
        // `treeOf` fills them in.
        data = Dictionary{{"skillId", id},
                          {"abilityId", tree},
                          {"level", level},
                          {"maxLevel", Value(lord.field(id, "max_lv")).integer(1)},
                          {"type", Value(lord.field(id, "type")).integer()},
                          {"showType", Value(lord.field(id, "show_type")).integer()},
                          {"x", 0},
                          {"y", 0},
                          {"next", Array()}};
        // Both answers are worked out when asked, so a lock opens as soon as an earlier talent on
        // that page has the level needed.
        offer("isLocked", [this](int page) { return !lord_.isOpen(data.text("skillId"), page); });
        offer("getUpgradeSkillPointNeed", [this] { return lord_.cost(data.text("skillId")); });
    }

private:
    Lord& lord_;
};

/// The talents of a tree with their places and what they open.
Dictionary treeOf(Lord& lord, const std::string& tree, const Dictionary& levels) {
    Dictionary talents;
    // Three lists run side by side: the talent at position i has the place and the relations at
    // position i. The last two may be shorter; a missing place becomes "1;1" and missing relations
    // become an empty text.
    const auto ids = split(lord.field(tree, "skill"), '|');
    const auto places = split(lord.field(tree, "position"), '|');
    const auto relations = split(lord.field(tree, "relation"), '|');
    for (std::size_t i = 0; i < ids.size(); ++i) {
        const auto talent = std::make_shared<Talent>(lord, ids[i], tree, levels.integer(ids[i]));
        const auto place = split(i < places.size() && !places[i].empty() ? places[i] : "1;1", ';');
        Array next;
        for (const std::string& id : split(i < relations.size() ? relations[i] : "", ';')) next.add(id);
        // The two numbers of a place are handed over in reverse: "2;5" calls setPlace(5, 2, next).
        GeneralSkillInfo(Value(talent)).setPlace(Value(place.back()).integer(), Value(place.front()).integer(), next);
        talents.set(ids[i], talent);
    }
    return talents;
}

// Holds the cool-downs itself and works on the lord's talent records for everything else. Some
// orders are hung on the lord's own object but run here, so this object has to live as long as the
// lord takes orders.
class Generals : public LocalObject {
public:
    Generals(LocalHost& host, std::shared_ptr<Lord> lord)
        : LocalObject("GeneralManager"), host_(host), lord_(std::move(lord)) {
        data.set("cooldowns", Dictionary());
        data.set("isSendingResetCommand", false);
        offer("getTotalFreeSkillPoint", [this](const Value&, int page) { return lord_->freePoints(page); });
        offer("getSkillCDInfoById", [this](const std::string& id) { return cooldowns()[id]; });
        offer("getSkillCdEndTime", [this](const std::string& id) {
            // Time left, not a moment: an end at 1000 with the world at 940 gives 60, and an end
            // already past gives 0.
            return std::max(0.0, cooldowns().dictionary(id).number("endTime") - host_.worldTime());
        });
        // Replaces the whole entry of a skill, so nothing from its previous use lingers.
        const auto rest = [this](const std::string& id, const Dictionary& reply) {
            cooldowns().set(id, Dictionary{{"endTime", reply.number("endTime")},
                                           {"effectEndTime", reply.number("effectEndTime")},
                                           {"stat", reply.integer("stat")}});
        };
        order("updateOneSkillCDInfo", [rest](const Dictionary& reply) { rest(reply.text("skillId"), reply); });
        // The same figures arrive here one level deeper, under "params", and the id comes
        // separately.
        order("updateSKillCdTime",
              [rest](const std::string& id, const Dictionary& reply) { rest(id, reply.dictionary("params")); });
        offer("checkSkillActivating", [this](const std::string& id) {
            // Needs both: the talent has a level on the page in use, and the last reply said
            // "stat" 1, which `LordSkills::use` sends for skills that stay switched on.
            return lord_->level(id, lord_->data.integer("curMapIdx")) > 0 &&
                   cooldowns().dictionary(id).integer("stat") == 1;
        });
        order("addGeneralAbility", [this](const Value&, const std::string& tree) {
            Array held = lord_->data.array("ability");
            // A tree that he already holds is left alone, so it can't stand in the list twice.
            if (std::any_of(held.begin(), held.end(), [&](const Value& each) { return each.text() == tree; })) return;
            held.add(tree);
            setTrees(held);
        });
        order("removeGeneralAbility", [this](const Value&, const std::string& tree, int) {
            Array kept;
            for (const Value& each : lord_->data.array("ability")) {
                if (each.text() != tree) kept.add(each);
            }
            // Must come before setTrees: `clear` finds the talents through the built pages, and
            // after the rebuild this tree is gone from them.
            for (int page = 0; page < Lord::kPages; ++page) clear(page, tree);
            setTrees(kept);
        });
        order("resetGeneralAbility", [this](const Value&, const Array& trees) { setTrees(trees); });
        order("saveSkillFail", [this](const std::string&, const std::string& id, int page) {
            Dictionary record = lord_->talent(id, page);
            // Takes one level back, 3 to 2, and stops at 0. An unknown talent gives an empty
            // record that belongs to nobody, so there is nothing to write.
            if (!record.empty()) record.set("level", std::max(0, record.integer("level") - 1));
        });
        order("resetGeneralSkillEffectValue", &Generals::workOutEffects);
        order("resetSkillCDMap", [] {});
        lord_->order("resetGsmLevel", [this](int page, const std::string& tree) { clear(page, tree); });
        lord_->order("setAbilityByIdx", [this](const Array& trees, int page) {
            for (const Dictionary& tree : trees.records()) {
                for (const auto& [id, level] : tree) {
                    // "id" names the tree itself and is no talent. Ids without a record on the
                    // page are skipped, and talents that the list leaves out keep their level.
                    if (Dictionary record = lord_->talent(id, page); id != "id" && !record.empty())
                        record.set("level", level.integer());
                }
            }
        });
    }

    /// Talents in percent count in hundredths.
    void workOutEffects() {
        // Sums afresh over the page in use, so levels on the other page have no effect. Talents
        // with the same effect number add up: "add" 50 at level 3 and "add" 100 at level 1 give
        // 1.5 + 1 = 2.5.
        Effects::Values now;
        const int page = lord_->data.integer("curMapIdx");
        for (const auto& [tree, talents] : lord_->page(page).records()) {
            for (const auto& [id, record] : talents) {
                const int effect = Value(lord_->field(id, "effect")).integer();
                // An effect of 0 means that the talent carries no number to sum, for example
                // because its row names none.
                if (effect > 0) now[effect] += Value(lord_->field(id, "add")).number() / 100 * lord_->level(id, page);
            }
        }
        host_.effects().give("talents", std::move(now));
    }

private:
    // The dictionary returned is a handle on the one in `data`; `rest` relies on writes through it
    // being seen later.
    Dictionary cooldowns() const { return data.dictionary("cooldowns"); }

    void setTrees(const Array& trees) {
        // The list goes in first because `rebuild` reads "ability". Writing to `data` directly
        // also goes round `Lord::tell`, so the built pages survive and the levels in them are
        // carried over.
        lord_->data.set("ability", trees);
        lord_->rebuild();
    }

    void clear(int page, const std::string& tree) {
        // The records stay in their tree and only drop to level 0, so whoever holds one sees the
        // change.
        for (const auto& [id, record] : lord_->page(page).dictionary(tree)) HostRef(record).set("level", 0);
    }

    LocalHost& host_;
    std::shared_ptr<Lord> lord_;
};

}  // namespace

Lord::Lord(LocalHost& host) : LocalObject("GeneralInfo"), host_(host) {
    // Pages count from 0 here. The client's requests count from 1, and `LordSkills` subtracts one.
    data.set("curMapIdx", 0);
    // A talent counts as studied through its level on that page, or on any page when "researched"
    // names it.
    offer("checkHaveStudy", [this](const std::string& id, int page) {
        return level(id, page) > 0 || data.dictionary("researched").has(id);
    });
    offer("getAbilityBySkillId", [this](const std::string& id, int) { return field(id, "ability"); });
    offer("getUsePoint", &Lord::spentIn);
    offer("getSkill", [this](const std::string& tree, const std::string& id, int number) {
        return page(number).dictionary(tree)[id];
    });
}

// Null if the host's "GeneralInfo" is an object of another class. Callers use the result at once,
// so `addLord` must have run before them.
std::shared_ptr<Lord> Lord::of(LocalHost& host) { return std::dynamic_pointer_cast<Lord>(host.object("GeneralInfo")); }

Value Lord::getProperty(std::string_view name) {
    // The pages are built at the first read, and again at the first read after `tell` has dropped
    // them.
    if (name == "generalSkillMaps" && !data.has(name)) rebuild();
    return LocalObject::getProperty(name);
}

void Lord::tell(std::string_view path, const Value& value) {
    LocalObject::tell(path, value);
    // New levels or trees make the built pages stale. Comparing the beginning of the path also
    // catches a change to a single entry below "levels". Dropping the pages, instead of
    // rebuilding, makes the next build take its levels from the new data.
    if (path.starts_with("levels") || path.starts_with("ability")) data.remove("generalSkillMaps");
}

void Lord::rebuild() {
    // Earlier pages decide where levels come from. With none, each tree is read from "levels".
    // Otherwise a tree already built keeps its very talents with their present levels, and a tree
    // new to the lord starts without any. So adding tree B to A leaves A untouched and B blank,
    // whatever "levels" may still say of B.
    const Dictionary earlier = data.dictionary("generalSkillMaps");
    Dictionary pages;
    for (int number = 0; number < kPages; ++number) {
        const std::string name = std::to_string(number);
        Dictionary trees;
        for (const Value& tree : data.array("ability")) {
            const Value known = earlier.dictionary(name)[tree.text()];
            trees.set(tree.text(), known ? known
                                         : Value(treeOf(*this, tree.text(),
                                                        earlier.empty() ? data.dictionary("levels").dictionary(name)
                                                                        : Dictionary())));
        }
        pages.set(name, trees);
    }
    // Set only when complete. Until then, `page` would find nothing and start another rebuild, so
    // `treeOf` must not ask for pages or levels while it builds.
    data.set("generalSkillMaps", pages);
}

Dictionary Lord::page(int page) {
    // Goes through getProperty so that missing pages are built first. A number outside the pages
    // gives an empty dictionary, which `LordSkills::save` uses to refuse them.
    return getProperty("generalSkillMaps").dictionary().dictionary(std::to_string(page));
}

Dictionary Lord::talent(const std::string& id, int number) {
    // The talent's row names its tree, which is where the record is looked up. What comes back is
    // the talent's own data, so a caller's `set` changes the talent itself.
    const auto record = page(number).dictionary(field(id, "ability"))[id].as<LocalObject>();
    return record ? record->data : Dictionary();
}

bool Lord::isOpen(const std::string& id, int page) {
    // "a;3|b;1" asks for talent a at level 3 or more and b at level 1 or more, both on the same
    // page. The level needed is the one written in the condition.
    const auto conditions = split(field(id, "condition_skill"), '|');
    return std::all_of(conditions.begin(), conditions.end(), [&](const std::string& condition) {
        const auto parts = split(condition, ';');
        return parts.empty() || level(parts.front(), page) >= Value(parts.back()).integer();
    });
}

int Lord::spentIn(const std::string& tree, int number) {
    int points = 0;
    // Each level costs the same: level 3 at 2 points a level makes 6.
    for (const auto& [id, record] : page(number).dictionary(tree)) points += level(id, number) * cost(id);
    return points;
}

int Lord::allPoints() const {
    constexpr int kBeforeLevels = 100100;
    const Dictionary player = host_.player().record();
    // The configuration keeps the lord's levels in rows numbered from this base: level 12 is row
    // 100112.
    const std::string level = std::to_string(player.integer("level") + kBeforeLevels);
    return Value(host_.configuration().field(level, "endowment")).integer() + player.integer("skillPoint");
}

int Lord::freePoints(int number) {
    int points = allPoints();
    // Trees share one stock of points within a page, while each page has the full stock for
    // itself.
    for (const auto& [tree, talents] : page(number)) points -= spentIn(tree, number);
    return points;
}

std::string Lord::field(const std::string& talent, std::string_view name) const {
    // Trees and talents are rows of the same group, so this serves for both. Everything comes as
    // text, and callers turn it into numbers.
    return host_.configuration().row("sk", talent).text(name);
}

// A talent whose row names no price costs 1 point a level.
int Lord::cost(const std::string& talent) const { return Value(field(talent, "point")).integer(1); }

static void addLord(LocalHost& host) {
    // The lord comes first, since the other two objects are built around him and share ownership
    // of him.
    const auto lord = std::make_shared<Lord>(host);
    host.add(lord);
    const auto generals = std::make_shared<Generals>(host, lord);
    host.add(generals);
    // Levels are there only after the login, so the effects wait for it. The plain pointer holds
    // because the host has been given the object.
    host.server().afterLogin([generals = generals.get()] { generals->workOutEffects(); });
    auto talents = std::make_shared<LocalObject>("GeneralSkillInfo");
    // Makes a loose talent that belongs to no page; changing its level doesn't touch the lord's
    // record.
    talents->offer("create", [lord](const std::string& id, int level, const std::string&, const std::string& tree) {
        return std::make_shared<Talent>(*lord, id, tree, level);
    });
    host.add(talents);
    if (!host.hasSampleData()) return;
    Dictionary player = host.object("GlobalData")->data;
    // With sample data, the player's record points at this same object under both names, so a
    // change through one shows through the other.
    player.set("getSelfGeneralInfo", lord);
    player.set("generals", Dictionary{{"lord700000001", lord}});
}

static const LocalPart part(addLord);
