// What the game server answers about civilizations: the player's prestige in each, his donations, and a change.
#include <algorithm>
#include <cmath>

#include "engine/Files.h"
#include "host/HostObject.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"
#include "local/Tables.h"
#include "local/server/GameServer.h"
#include "local/server/Player.h"

namespace {

// Types run from 1 to this number; 0 stands for a player who hasn't chosen yet.
constexpr int kCivilizations = 3;

// Has no copy of the player's data: each request reads it from GlobalData, and changes of prestige
// are written there.
class Civilizations {
public:
    explicit Civilizations(LocalHost& host) : host_(host) {}

    Value state() const {
        Array prestiges;
        for (int type = 1; type <= kCivilizations; ++type) {
            const Dictionary one = of(type);
            prestiges.add(Dictionary{{"civilization_type", type},
                                     {"civilization_prestige", one.number("prestige")},
                                     {"periodic_limit", one.number("fromActions")},
                                     {"actionLimits", one.text("actions")}});
        }
        return Dictionary{{"civilization_score", player()["getCivilizationScore"]},
                          {"civilizationValueLimit", all().number("gainedToday")},
                          {"prestiges", prestiges}};
    }

    Value donate(const Dictionary& params) {
        constexpr std::string_view kStack = "tool_";
        // "tool_123" names item 123. Without the prefix the item stays empty.
        const std::string uuid = params.text("itemUUid"), item = uuid.starts_with(kStack) ? uuid.substr(kStack.size()) : "";
        const int count = params.integer("num"), type = player().integer("getCivilizationType");
        const double points = pointsOf(item) * count, donated = player().number("periodicLimit");
        if (type == 0 || count <= 0 || points <= 0) return refusal();
        // The limit is compared with what was donated before, so the last donation may go past it:
        // with a limit of 100 and 90 donated, 50 more are still taken, and the next is refused.
        if (donated >= mostDonated(of(type).number("prestige"))) return refusal("5530048");
        // The items are paid before the prestige grows, so a refusal changes nothing.
        if (const Value no = host_.player().spend({.items = {{item, count}}})) return no;
        add(type, points);
        return Dictionary{{"prestigeValueLimit", donated + points}};
    }

    /// A part of the prestige stays behind; the first choice is free.
    Value change(const Dictionary& params) {
        const int from = player().integer("getCivilizationType"), to = params.integer("civilization_type");
        if (to < 1 || to > kCivilizations || to == from) return refusal();
        if (from != 0) {
            const Dictionary rules = settings();
            const std::string cost = rules.text("k2");
            // The cost has the form "item;count": "200;3" is cut at 3 and gives item 200, three
            // times. Without a ";" the whole text is the item and the count is 0.
            const std::size_t cut = std::min(cost.find(';'), cost.size());
            const double count = cut < cost.size() ? Value(cost.substr(cut + 1)).number() : 0;
            if (const Value no = host_.player().spend({.items = {{cost.substr(0, cut), count}}})) return no;
            constexpr int kLessLost = 2284;
            // A percentage, lowered by the player's effect. The clamp keeps a strong effect from
            // adding prestige, and the loss from exceeding what is there.
            const double lost = std::clamp(rules.number("k1") - effect(kLessLost), 0.0, 100.0);
            const Dictionary left = of(from);
            // With k1 at 30 and an effect of 10, a fifth is lost: 1001 becomes 800, rounded down.
            // The constant handle can't be set, so a second one to the same contents is made.
            Dictionary(left).set("prestige", std::floor(left.number("prestige") * (1 - lost / 100)));
        }
        return Dictionary{{"success", "1"}};
    }

private:
    Dictionary data() const { return host_.object("GlobalData")->data; }
    Dictionary player() const { return data().dictionary("playerInfo"); }
    Dictionary all() const { return data().dictionary("civilizations"); }
    Dictionary of(int type) const { return all().dictionary(std::to_string(type)); }
    static double effect(int number) { return HostRef::named("GlobalData").call<double>("getEffectValueByNum", number); }

    static Dictionary settings() {
        const Dictionary login = readFolder(files::dataPath() + "/login", 0);
        // Takes the first part of the login data that has rules for civilizations. Without one the
        // result is empty, and k1 counts as 0.
        for (const auto& [name, part] : login) {
            const Dictionary rules = part.dictionary().dictionary("dataConfig").dictionary("civilization");
            if (!rules.empty()) return rules;
        }
        return {};
    }

    // 0 for an item that isn't in the table, which makes donate refuse it.
    double pointsOf(const std::string& item) const {
        for (const auto& [id, row] : host_.configuration().group("reputation_donate").dictionary()) {
            if (row.dictionary().text("itemid") == item) return row.dictionary().number("reputation_point");
        }
        return 0;
    }

    double mostDonated(double prestige) const {
        constexpr int kMorePercent = 2285;
        double limit = 0;
        for (const auto& [id, entry] : host_.configuration().group("reputation_level").dictionary()) {
            const Dictionary row = entry.dictionary();
            const std::string range = row.text("reputation_point");
            // Only the lower end of the range, before the ";", is compared. Taking the highest
            // limit of all levels reached makes the order of the rows irrelevant: with levels from
            // 0, 1000 and 5000 and limits of 100, 200 and 300, a prestige of 1200 allows 200, and
            // an effect of 50 raises that to 300.
            if (Value(range.substr(0, range.find(';'))).number() <= prestige) limit = std::max(limit, row.number("limit"));
        }
        return limit * (1 + effect(kMorePercent) / 100);
    }

    /// The player hears of it by himself, as of any prestige that he earns.
    void add(int type, double points) {
        Dictionary one = of(type);
        one.set("prestige", one.number("prestige") + points);
        // state is called when the event fires, not now, so it includes the points just added. The
        // server's handlers own this object, which keeps it there until then.
        host_.answerLater([this] { host_.fireEvent("onCivilizationEvent", state(), "synCivPrestige"); });
    }

    LocalHost& host_;
};

}  // namespace

void addCivilizations(LocalHost& host) {
    if (!host.hasSampleData()) return;
    const auto server = std::make_shared<Civilizations>(host);
    host.server().handle("civilization.prestige.info", [server](const Dictionary&) { return server->state(); });
    host.server().handle("civilization.prestige.donate", [server](const Dictionary& params) { return server->donate(params); });
    host.server().handle("civilization.change", [server](const Dictionary& params) { return server->change(params); });
}
