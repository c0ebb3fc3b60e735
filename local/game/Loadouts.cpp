// What the game server answers about loadouts: three presets of what the lord and the heroes wear and know.
#include <array>
#include <set>

#include "game/utility/gameConst.h"
#include "host/EquipmentController.h"
#include "host/Json.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

// The client counts presets from 1 to 3; `find` turns that into a place in the array.
constexpr int kPresets = 3;
constexpr double kGoldPerMember = 1000;

// These go to the client as "error_type", where 0 stands for success, so no refusal may have the
// value 0.
enum Refusal { kKnight = 1, kTalents = 2, kEquipment = 3, kHero = 4 };

/// Levels by talent from the text of a row: a list of trees.
Dictionary levelsOf(const Dictionary& row) {
    Dictionary levels;
    // Text that doesn't parse gives no levels, and `apply` then leaves that member's talents
    // alone.
    const auto trees = json::parse(row.text("skill"));
    if (!trees) return levels;
    for (const Dictionary& tree : trees->array().records()) {
        for (const auto& [id, level] : tree) {
            // A tree holds its own "id" beside its talents. [{"id":"A","t1":3},{"id":"B","t2":1}]
            // becomes t1: 3, t2: 1.
            if (id != "id") levels.set(id, level);
        }
    }
    return levels;
}

// Keeps the presets as rows by member id, the lord under SettingListPlayerId. `save` fills them
// and `apply` carries them out; levels are judged and stored by the parts that answer the commands
// in `teach`.
class Loadouts {
public:
    explicit Loadouts(LocalHost& host) : host_(host) {}

    Value tellAll() const {
        Array all;
        for (const Dictionary& preset : presets_) {
            Array rows;
            // Copies, because `save` changes the held rows in place. An empty preset still gives
            // an empty list, so the client finds each preset at its usual position.
            for (const auto& [id, row] : preset.records()) rows.add(row.copy());
            all.add(rows);
        }
        return Dictionary{{"list", all}};
    }

    Value save(const Dictionary& params) {
        Dictionary* preset = find(params);
        if (!preset) return refusal("loadout_refused");
        for (const Dictionary& change : params.array("list").records()) {
            const std::string id = change.text("id");
            // A member's first change makes a row with blank fields, so that a later partial
            // change has something to write into.
            if (!preset->has(id))
                preset->set(id, Dictionary{{"id", id},
                                           {"equip", ""},
                                           {"skill", ""},
                                           {"knight", ""},
                                           {"skillpoint", ""},
                                           {"type", params.text("type")}});
            for (const char* field : {"equip", "skill", "knight"}) {
                // Only the fields that the change carries are written. A change with "equip" alone
                // leaves the stored talents and title as they were.
                if (change.has(field)) preset->dictionary(id).set(field, change.text(field));
            }
        }
        return Dictionary();
    }

    /// All of it, or nothing. What is worn is moved by the client, who has the pieces.
    Value apply(const Dictionary& params) {
        const Dictionary* preset = find(params);
        if (!preset) return refusal("loadout_refused");
        // The first pass only asks: title, equipment, then talents on trial, while the price adds
        // up. The second pass starts after payment, so a refusal at any of these checks leaves
        // every member as before.
        double price = 0;
        for (const auto& [id, row] : preset->records()) {
            const int knight = row.integer("knight");
            if (knight > 0 && !HostRef::named("KnightTitleController").call<bool>("canWear", knight))
                return no(kKnight, id);
            if (!canWear(row)) return no(kEquipment, id);
            // No levels means that the preset says nothing about talents; it doesn't mean that
            // they are to be cleared.
            if (const Dictionary levels = levelsOf(row); !levels.empty()) {
                const Dictionary change = teach(id, levels, true);
                if (change.has("errorCode")) return no(kTalents, id);
                // Gold is due for a member who gains something, not for one who merely loses
                // levels. Two members who gain and one who loses make 2000.
                if (change.boolean("raises")) price += kGoldPerMember;
            }
        }
        // Paid once for everybody, after the last check and before the first real change.
        if (const Value lacks = host_.player().spend({.gold = price})) return lacks;

        Array dressed;
        Dictionary points;
        for (const auto& [id, value] : preset->records()) {
            // The list names heroes, so the lord's own key is kept out of it.
            if (id != SettingListPlayerId) dressed.add(id);
            const Dictionary levels = levelsOf(value);
            if (levels.empty()) continue;
            // Members whose levels already match are absent from the points.
            if (const Dictionary change = teach(id, levels, false); change.boolean("differs"))
                points.set(id, change["points"]);
        }
        return Dictionary{
            {"error_type", 0}, {"gold", host_.player().gold()}, {"generalList", dressed}, {"skillgeneralList", points}};
    }

private:
    Dictionary* find(const Dictionary& params) {
        const int index = params.integer("type");
        // Type 1 is presets_[0] and type 3 is presets_[2]; 0 or 4 gives null, which both callers
        // turn into a refusal.
        return index < 1 || index > kPresets ? nullptr : &presets_[index - 1];
    }
    static Value no(Refusal why, const std::string& member) {
        return Dictionary{{"error_type", static_cast<int>(why)}, {"error_heroId", member}};
    }

    /// One piece a site. What the player no longer has is left out.
    static bool canWear(const Dictionary& row) {
        std::set<int> sites;
        for (const std::string& uuid : split(row.text("equip"), ';')) {
            if (uuid.empty()) continue;
            const EquipInfo piece = host::EquipmentController::getMyEquipInfoByUuid(uuid);
            // `insert` reports false when the site is already taken, so two pieces for site 1
            // refuse the whole row. A uuid without a piece takes no site.
            if (piece && !sites.insert(piece.get<int>("site")).second) return false;
        }
        return true;
    }

    Dictionary teach(const std::string& member, const Dictionary& levels, bool isTrial) const {
        // Both commands take the same parameters. For the lord, `LordSkills::replace` answers with
        // "raises", "differs" and "points", which `apply` reads.
        const char* command = member == SettingListPlayerId ? "loadout.lord" : "loadout.hero";
        return host_.server()
            .ask(command, Dictionary{{"id", member}, {"levels", levels}, {"isTrial", isTrial}})
            .dictionary();
    }

    LocalHost& host_;
    std::array<Dictionary, kPresets> presets_;
};

}  // namespace

// The client's "reload" is what applies a preset.
static const ServerPart<Loadouts> part{
    {"useronkey.get", &Loadouts::tellAll}, {"useronkey.save", &Loadouts::save}, {"useronkey.reload", &Loadouts::apply}};
