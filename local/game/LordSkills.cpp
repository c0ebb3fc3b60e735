// What the game server answers about the lord's talents and skills.
#include "local/game/LordSkills.h"

#include <algorithm>
#include <map>
#include <set>

#include "host/GeneralManager.h"
#include "host/ResourceType.h"
#include "host/WorldCityType.h"
#include "local/HostList.h"
#include "local/Resources.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Lord.h"
#include "local/game/Marches.h"
#include "local/game/WorldTiles.h"

namespace {

// `takeEffect` knows this skill by its id and not by its type; `openPlace` sends it.
constexpr char kCultivation[] = "612400";

// The server's side of the talents. It keeps its own levels by page, apart from the talent objects
// that the client changes, and its own end times for skills. Requests are checked against these,
// and the lord's record supplies configuration, trees and the page in use.
class LordSkills {
public:
    explicit LordSkills(LocalHost& host) : host_(host) {
        host.object("ToolController")->order("retUseTool", [&host](const Dictionary& reply) {
            host.hint(HostRef::named("RewardController").call<std::string>("retReward", reply["reward"]));
        });
    }

    /// The levels of a whole tree. They count when the page has the points for them.
    Value save(const Dictionary& params) {
        Lord& lord = *Lord::of(host_);
        const int page = params.integer("page") - 1;
        const std::string tree = params.text("abilityId");
        // Also turns away pages that don't exist: "page" 0 becomes -1, for which the lord has no
        // trees.
        if (!lord.page(page).has(tree)) return refusal();
        std::map<std::string, int> levels;
        // The other trees' levels are kept and this tree's are left behind, so what the request
        // sends replaces the tree as a whole. A talent that it doesn't mention is forgotten.
        for (const auto& [id, level] : savedOf(page)) {
            if (lord.field(id, "ability") != tree) levels[id] = level;
        }
        for (const auto& [id, level] : params.dictionary("skill")) levels[id] = level.integer();
        // The page is counted from the full stock, other trees included. With 10 points, 4 spent
        // elsewhere and a talent sent at level 3 for 2 points each, exactly 0 remain and it
        // passes; one level more is refused.
        int points = lord.allPoints();
        for (const auto& [id, level] : levels) {
            if (level > Value(lord.field(id, "max_lv")).integer()) return refusal();
            points -= level * lord.cost(id);
        }
        if (points < 0) return refusal();
        // Stored only after all checks, so a refused request changes nothing.
        savedOf(page) = std::move(levels);
        return Dictionary();
    }

    /// A loadout's "levels" in place of those of the page in use, as `HeroGrowth::replace` does it.
    Value replace(const Dictionary& params) {
        const Lord& lord = *Lord::of(host_);
        const int page = lord.data.integer("curMapIdx");
        std::map<std::string, int> now = savedOf(page);
        // `save` may have stored talents at level 0. Without them, the comparison below sees only
        // levels that count.
        std::erase_if(now, [](const auto& talent) { return talent.second == 0; });
        std::map<std::string, int> levels;
        int points = lord.allPoints();
        bool raises = false;
        for (const auto& [id, level] : params.dictionary("levels")) {
            if (level.integer() > Value(lord.field(id, "max_lv")).integer()) return refusal();
            if (level.integer() == 0) continue;
            levels[id] = level.integer();
            points -= levels[id] * lord.cost(id);
            // True for a talent that is new or goes higher. From a: 2, b: 1 to a: 1, c: 1 it is c
            // that raises; to a: 1 alone nothing raises, although the levels differ.
            raises |= !now.contains(id) || levels[id] > now.at(id);
        }
        if (points < 0) return refusal();
        // Has to be worked out before the next line, which moves the levels away.
        const bool differs = levels != now;
        // A trial runs through the same checks and gives the same answer, but leaves the page
        // alone. `Loadouts::apply` asks that way before it takes the gold.
        if (!params.boolean("isTrial")) savedOf(page) = std::move(levels);
        return Dictionary{{"raises", raises}, {"differs", differs}, {"points", points}};
    }

    /// With the item or for gold.
    Value clear(const Dictionary& params) {
        constexpr char kItem[] = "200040";
        // Refused before payment, so nobody pays to clear a page without saved levels.
        if (savedOf(params.integer("page") - 1).empty()) return refusal();
        const Value no = params.has("itemUUid") ? host_.player().spend({.items = {{kItem, 1}}})
                                                : host_.player().spend({.gold = resetGold()});
        if (no) return no;
        savedOf(params.integer("page") - 1).clear();
        return Dictionary{{"gold", host_.player().gold()}};
    }

    Value switchPage(const Dictionary& params) {
        Dictionary lord = Lord::of(host_)->data;
        const int page = params.integer("page") - 1;
        // The page already in use is refused before any gold is taken.
        if (page == lord.integer("curMapIdx")) return refusal("host_too_late");
        const double price = Value(host_.configuration().field("99006", "k2")).number();
        if (const Value no = host_.player().spend({.gold = price})) return no;
        // `lord` is a handle on the lord's own data, so this changes the page that talents,
        // effects and `replace` go by.
        lord.set("curMapIdx", page);
        return Dictionary{{"gold", host_.player().gold()}};
    }

    Value learn(const Dictionary& params) {
        const Array offered = Lord::of(host_)->data.array("abilityToChoose");
        // Only confirms that a tree is on offer at that index; the lord's trees are not changed
        // here. A negative index is read as 0.
        const Value tree = offered[static_cast<std::size_t>(std::max(0, params.integer("aIndex")))];
        return tree ? Dictionary() : refusal();
    }

    /// Another tree takes its place, or the same one when the lord has them all.
    Value exchange(const Dictionary& params) {
        Array trees;
        const Array held = Lord::of(host_)->data.array("ability");
        const auto isHeld = [&](const std::string& tree) {
            return std::any_of(held.begin(), held.end(), [&](const Value& each) { return each.text() == tree; });
        };
        // Starts as the tree given up, so that one comes back when all three are held. Otherwise
        // the last tree not held wins: holding only 50000 gives 50002.
        std::string other = params.text("reset");
        for (const char* tree : {"50000", "50001", "50002"}) {
            if (!isHeld(tree)) other = tree;
        }
        if (!isHeld(params.text("reset"))) return refusal();
        if (const Value no = host_.player().spend({.gold = resetGold()})) return no;
        // The new tree takes the old one's position, and the other trees keep theirs.
        for (const Value& tree : held) trees.add(tree.text() == params.text("reset") ? Value(other) : tree);
        for (int page = 0; page < Lord::kPages; ++page) {
            // The old tree's levels go from both pages, not just the one in use, which frees their
            // points there. This holds even when the same tree comes back.
            std::erase_if(savedOf(page), [&](const auto& each) {
                return Lord::of(host_)->field(each.first, "ability") == params.text("reset");
            });
        }
        return Dictionary{{"gold", host_.player().gold()}, {"ids", trees}};
    }

    Value use(const Dictionary& params) {
        const std::string id = params.text("skillId");
        Lord& lord = *Lord::of(host_);
        const double now = host_.worldTime();
        // A skill without an end time yet gets 0 from the map, so only its being studied matters
        // then.
        if (!HostRef(Value(Lord::of(host_))).call<bool>("checkHaveStudy", id, lord.data.integer("curMapIdx")) ||
            ends_[id] > now)
            return refusal();
        const bool withItem = params.has("useItem");
        const Price price = withItem ? Price{.items = {{lord.field(id, "item"), 1}}} : Price();
        // Asks without taking. The price is paid after takeEffect has succeeded, so a skill that
        // refuses costs nothing.
        if (const Value no = host_.player().lacks(price)) return no;
        // The configuration counts in minutes and the end times in seconds: 10 becomes 600.
        const auto seconds = [&](const char* name) { return Value(lord.field(id, name)).number() * 60; };
        Dictionary reply{{"skillId", id}, {"stat", 0}, {"endTime", 0}, {"effectEndTime", 0}};
        // The reply goes along as a handle, so what takeEffect sets in it reaches the client.
        if (const Value no = takeEffect(id, withItem, reply, params)) return no;
        host_.player().spend(price);
        host_.deeds().tell({Did::UsedSkill, id});
        // A switched skill stays on until "skill.del", so its rest begins in `end` and no end time
        // is given here.
        if (isSwitched(id)) {
            reply.set("stat", 1);
            // Remembers that this use was paid with the item, which spares the rest when it is
            // switched off.
            if (withItem) restless_.insert(id);
            return reply;
        }
        ends_[id] = now + seconds("cd_time");
        reply.set("endTime", ends_[id]);
        if (seconds("effect_time") > 0) reply.set("effectEndTime", now + seconds("effect_time"));
        return reply;
    }

    Value end(const Dictionary& params) {
        const std::string id = params.text("skillId");
        // `erase` counts 1 if the item was used, and then there is no rest. The mark is gone
        // afterwards, so the next use without the item rests as usual.
        const double rest = restless_.erase(id) > 0 ? 0 : Value(Lord::of(host_)->field(id, "cd_time")).number() * 60;
        // 0 means ready at once. Otherwise a "cd_time" of 10 ended at 1000 gives 1600.
        ends_[id] = rest > 0 ? host_.worldTime() + rest : 0;
        return Dictionary{{"skillId", id}, {"stat", 0}, {"endTime", ends_[id]}, {"effectEndTime", 0}};
    }

private:
    static bool isSwitched(const std::string& id) { return id == "602700" || id == "603100"; }
    // One price for clearing a page and for exchanging a tree.
    double resetGold() const {
        return host_.object("GlobalData")->data.dictionary("generalConfig").number("abilityResetGold");
    }

    std::map<std::string, int>& savedOf(int page) {
        auto& levels = saved_[page];
        // `insert` succeeds only the first time, when the page is copied from the lord's record.
        // Testing for an empty map instead would bring the old levels back after `clear`. The
        // reference stays valid when other pages are added, as a std::map doesn't move its
        // entries.
        if (known_.insert(page).second) {
            for (const auto& [id, level] : Lord::of(host_)->data.dictionary("levels").dictionary(std::to_string(page)))
                levels[id] = level.integer();
        }
        return levels;
    }

    /// What a skill does by its type; a refusal when it can't.
    Value takeEffect(const std::string& id, bool withItem, Dictionary reply, const Dictionary& params) {
        enum Type {
            kWorld = 10,
            kHarvest = 12,
            kState = 13,
            kTraps = 15,
            kItems = 18,
            kStamina = 20,
            kHelp = 21,
            kFeast = 23
        };
        Player& player = host_.player();
        const Lord& lord = *Lord::of(host_);
        const int type = Value(lord.field(id, "type")).integer();
        const int base = Value(lord.field(id, "base")).integer();
        // Call this after the energy has changed, since it reads the present figure. The time is
        // in milliseconds, unlike worldTime.
        const auto stamina = [&] {
            return Dictionary{{"stamina", player.energy()}, {"lastStaminaTime", host_.worldTime() * 1000}};
        };
        // Decided by id before the type is looked at, because this skill needs the tile from the
        // request.
        if (id == kCultivation) return cultivate(withItem, params);
        switch (type) {
            case kWorld: {
                // The ids are gathered first, so nothing walks through the marches while they are
                // being called back.
                std::vector<std::string> marches;
                for (const auto& [uuid, march] : host_.object("WorldController")->data.dictionary("m_marchInfo"))
                    marches.push_back(uuid);
                for (const std::string& uuid : marches) callMarchBack(host_, uuid);
                break;
            }
            case kHarvest:
                for (const auto& [resource, output] : {std::pair{WorldResourceType::Wood, "oriWoodPreH"},
                                                       {WorldResourceType::Stone, "oriStonePreH"},
                                                       {WorldResourceType::Iron, "oriIronPreH"},
                                                       {WorldResourceType::Food, "oriFoodPreH"}}) {
                    // "base" multiplies the output: 2000 with a base of 5 brings 10000 of that
                    // resource.
                    player.addResource(resource, HostRef::named("FunBuildController").get<double>(output) * base);
                }
                break;
            case kState:
                // "base" is in hours here and the state's end in milliseconds: at 1000 with a base
                // of 2 it is (1000 + 7200) * 1000 = 8200000. Without a base the host gives the
                // hint and no state.
                if (base > 0)
                    reply.set("effectState", Dictionary{{"501051", (host_.worldTime() + base * 3600) * 1000}});
                tell(host_.text("118002"));
                break;
            case kTraps: {
                constexpr char kLogs[] = "107910";
                Dictionary logs = host_.object("GlobalData")->data.dictionary("fortList").dictionary(kLogs);
                logs.set("free", logs.integer("free") + base);
                // The reply carries what was added, not the new total: 10 free and a base of 5
                // leave 15 in the record and send 5.
                reply.set("trap", Dictionary{{"id", kLogs}, {"free", base}});
                tell(logs.text("getName") + " x" + std::to_string(base));
                break;
            }
            case kItems: reply.set("reward", player.give({itemReward("200201", 3), itemReward("200203", 1)})); break;
            case kStamina:
                player.addEnergy(base);
                reply.set("itemEffectObj", stamina());
                tell(host_.text("host_stamina_came", base));
                break;
            case kHelp:
                // This energy is not part of the price that `use` checked, so it is taken here,
                // before anything is given. A refusal then also stops the item from being spent.
                if (const Value no = player.spend({.energy = 5})) return no;
                player.addResource(WorldResourceType::Chip, withItem ? 300 : 100);
                host_.deeds().tell({Did::HelpedAlly});
                break;
            case kFeast:
                player.addEnergy(10);
                reply.set("reward", player.give({itemReward("200201", 5), resourceReward(R_FOOD, 20000)}));
                reply.set("stamina", stamina());
                break;
            // Other types do nothing of their own, yet `use` still goes on to payment and rest.
            default: break;
        }
        // An empty value means success; `use` takes anything else as the refusal to send.
        return {};
    }

    /// The host's word on what nobody else tells of, when the answer is there.
    void tell(std::string text) {
        // The hint has to wait for the answer, so it owns its text; the caller's string is gone by
        // then.
        host_.answerLater([this, text = std::move(text)] { host_.hint(text); });
    }

    /// A place to gather stands where the player has chosen.
    Value cultivate(bool withItem, const Dictionary& params) {
        const int tile = params.integer("pointId");
        const HostRef world = HostRef::named("WorldController");
        // Asked again at this point, since the tile may have been taken after the list offered it.
        if (!world.call<bool>("isCanRelocationTile", world.call<Value>("getPointByIndex", tile)))
            return refusal("host_land_taken");
        // With the item it is silver whatever "resType" says; otherwise the kind asked for.
        const int resource = withItem ? int{WorldResourceType::Silver} : params.integer("resType");
        host_.object("WorldController")
            ->data.dictionary("tiles")
            .set(std::to_string(tile),
                 Dictionary{
                     {"cityType", static_cast<int>(WorldCityType::Resource)}, {"level", 5}, {"resType", resource}});
        // The record alone doesn't change what the map has drawn, so the tile is redrawn after it
        // is set.
        HostRef::named("WorldMapView").call("redrawTile", tile);
        return {};
    }

    LocalHost& host_;
    // By page counted from 0, then by talent. Read it through `savedOf`, which fills a page at its
    // first use.
    std::map<int, std::map<std::string, int>> saved_;
    std::set<int> known_;
    // World time in seconds at which a skill's rest is over.
    std::map<std::string, double> ends_;
    std::set<std::string> restless_;
};

/// Free tiles around the city, the nearest first.
std::vector<int> freeTiles() {
    constexpr std::size_t kOffered = 4;
    constexpr int kFar = 60;
    const HostRef world = HostRef::named("WorldController");
    const Vec2 home = WorldTiles::pointOf(world.call<int>("getSelfCityIndex"));
    std::vector<int> tiles;
    // Looks along the two axes only, ring by ring, from distance 2. From (100, 100) the first four
    // asked are (102, 100), (100, 102), (98, 100) and (100, 98). With fewer than four free up to
    // distance 60 the list is shorter, or empty.
    for (int ring = 2; ring <= kFar && tiles.size() < kOffered; ++ring) {
        for (const Vec2 way : {Vec2{1, 0}, Vec2{0, 1}, Vec2{-1, 0}, Vec2{0, -1}}) {
            const int tile = WorldTiles::indexOf(static_cast<int>(home.x + way.x * static_cast<float>(ring)),
                                                 static_cast<int>(home.y + way.y * static_cast<float>(ring)));
            // The count is checked here too, because a ring may begin with three tiles found and
            // have more than one free.
            if (tiles.size() < kOffered &&
                world.call<bool>("isCanRelocationTile", world.call<Value>("getPointByIndex", tile)))
                tiles.push_back(tile);
        }
    }
    return tiles;
}

/// The lord's skill is the host's to send; a hero's goes back to the feature layer.
void openPlace(LocalHost& host, int kind, int tile) {
    host.object("WorldController")->data.set("openAddResourceType", -1);
    if (kind > WorldResourceType::Silver) return host.fireEvent("useHeroSkill", Dictionary{{"points", tile}});
    Dictionary params{
        {"skillId", kCultivation}, {"gUid", Lord::of(host)->data["uuid"]}, {"pointId", tile}, {"resType", kind}};
    // `use` goes by the presence of "useItem", so it is sent for silver alone; for other kinds the
    // skill is used without the item.
    if (kind == WorldResourceType::Silver) params.set("useItem", "tool_" + Lord::of(host)->field(kCultivation, "item"));
    host.server().send("skill.use", params, [&host](const Dictionary& reply) {
        if (host.tellRefusal(reply)) return;
        // Hands the end times to `GeneralManager`, which the client asks for the time left.
        HostRef::named("GeneralManager").call("updateOneSkillCDInfo", reply);
        host.hint(host.text("118002"));
    });
}

}  // namespace

void choosePlace(LocalHost& host, int kind) {
    constexpr float kUntilMapRests = 0.5f;
    // The list opens after a short wait, and the free tiles are searched for only when its rows
    // are made, so they fit the map at that moment.
    host.timers().scheduleOnce(
        [&host, kind] {
            HostList::open(host, host.text("host_new_place"), [&host, kind] {
                std::vector<HostListRow> rows;
                for (const int tile : freeTiles()) {
                    const Vec2 at = WorldTiles::pointOf(tile);
                    const std::string place =
                        "X:" + std::to_string(static_cast<int>(at.x)) + " Y:" + std::to_string(static_cast<int>(at.y));
                    // The same bound as in `openPlace`: a kind above silver is a hero's skill and
                    // no resource, so the row shows the world's icon.
                    const ResourceKind* resource = kind <= WorldResourceType::Silver ? resourceKind(kind) : nullptr;
                    rows.push_back({std::to_string(tile), resource ? resource->icon : "icon_world.png", place,
                                    host.text("host_new_place_at"), host.text("host_new_place_choose"),
                                    [&host, kind, tile] {
                                        // The open views are closed first, so that what the skill
                                        // opens or hints isn't closed with them.
                                        host.closeAll();
                                        openPlace(host, kind, tile);
                                    }});
                }
                return rows;
            });
        },
        kUntilMapRests);
}

// "loadout.lord" is sent by `Loadouts::teach`, on trial and then for real.
static const ServerPart<LordSkills> part{
    {"skill.save", &LordSkills::save},       {"loadout.lord", &LordSkills::replace},
    {"skill.clear", &LordSkills::clear},     {"skill.switch", &LordSkills::switchPage},
    {"skill.use", &LordSkills::use},         {"skill.del", &LordSkills::end},
    {"ability.confirm", &LordSkills::learn}, {"ability.random", &LordSkills::exchange}};
