// Alliances that a player can join, and what the game server answers about them.
#include <algorithm>
#include <cctype>
#include <string>

#include "engine/Files.h"
#include "engine/Sprite.h"
#include "host/HostObject.h"
#include "host/Json.h"
#include "local/AllianceRecord.h"
#include "local/LocalHost.h"
#include "local/LocalPart.h"
#include "local/server/GameServer.h"

namespace {

constexpr int kPageSize = 20;

// tolower is undefined for negative values other than EOF, so each letter has to pass through
// unsigned char first.
std::string lowered(std::string text) {
    std::ranges::transform(text, text.begin(),
                           [](unsigned char letter) { return static_cast<char>(std::tolower(letter)); });
    return text;
}

// Holds the list of alliances in memory. Applications and new members are noted in its entries, so
// a later search shows them.
class Alliances {
public:
    explicit Alliances(LocalHost& host) : host_(host) {
        // A file that is missing or can't be parsed leaves the list empty; searches then find
        // nothing besides the player's own alliance, and applications are refused.
        const std::string file = files::read(files::dataPath() + "/replies/al.search.json").value_or("{}");
        all_ = json::parse(file).value_or(Value()).dictionary().array("list");
    }

    Value search(const Dictionary& params) const {
        const std::string key = lowered(params.text("key"));
        Array found;
        Array known;
        // Collected in an array of its own, so that adding the player's alliance below doesn't put
        // it into all_ for good.
        for (const Value& alliance : all_) known.add(alliance);
        // Recommended are others; whoever asks by name finds his own too.
        const Dictionary player = host_.object("GlobalData")->data.dictionary("playerInfo");
        const Dictionary own = player.dictionary("allianceInfo");
        // Added only when the list doesn't hold it already, otherwise it would be found twice.
        if (!key.empty() && !player.text("allianceId").empty() && find(own.text("uid")).empty()) known.add(own);
        for (const Value& alliance : known) {
            const std::string names =
                lowered(alliance.dictionary().text("name") + " " + alliance.dictionary().text("shortName"));
            // An empty key is found in every name, so a search without one lists all alliances.
            if (names.find(key) != std::string::npos) found.add(alliance);
        }
        Array page;
        // Pages count from 1, and lower numbers mean the first page. With 45 found, page 3 starts
        // at 40 and holds five entries; page 4 starts at 60, beyond the end, and is empty.
        const std::size_t first = static_cast<std::size_t>(std::max(1, params.integer("page")) - 1) * kPageSize;
        for (std::size_t i = first; i < std::min(first + kPageSize, found.size()); ++i)
            page.add(found[i].dictionary().copy());
        // The total counts all that was found, not just this page.
        return Dictionary{{"list", page}, {"total", static_cast<int>(found.size())}};
    }

    /// Open alliances take the player at once; the others think about it.
    Value apply(const Dictionary& params) const {
        // The entry of the list itself, not a copy: the changes to isApplied and currentNum below
        // stay in all_.
        Dictionary alliance = find(params.text("allianceId"));
        Dictionary player = host_.object("GlobalData")->data.dictionary("playerInfo");
        if (alliance.empty()) return Dictionary{{"errorCode", "host_alliance_gone"}};
        if (alliance.integer("currentNum") >= alliance.integer("maxNum"))
            return Dictionary{{"errorCode", "host_alliance_full"}};
        if (HostRef::named("FunBuildController").call<int>("getMainCityLv") < alliance.integer("castleRestriction")) {
            return Dictionary{{"errorCode", "host_alliance_castle"}};
        }
        // A recruit of 0 means that the alliance isn't open. The application is only marked, and
        // the empty reply carries no alliance.
        if (alliance.integer("recruit") == 0) {
            alliance.set("isApplied", true);
            return Dictionary();
        }
        alliance.set("currentNum", alliance.integer("currentNum") + 1);
        player.set("allianceId", alliance["uid"]);
        // Copied after the count was raised, so that the player's alliance includes him. His rank,
        // points and times go into the copy alone and stay out of the public list.
        Dictionary own = alliance.copy();
        for (const auto& [name, value] : Dictionary{{"rank", 1},
                                                    {"accPoint", 0},
                                                    {"helpcount", 0},
                                                    {"joinTime", host_.worldTime()},
                                                    {"donateCDTime", 0},
                                                    {"donateAvailable", 1}}) {
            own.set(name, value);
        }
        return Dictionary{{"alliance", own}};
    }

    Value withdraw(const Dictionary& params) const {
        // For an unknown id find gives a fresh dictionary, so the change goes nowhere and the
        // reply is the same.
        find(params.text("allianceId")).set("isApplied", false);
        return Dictionary();
    }

private:
    // Gives the entry that all_ holds, so a caller who sets something changes the list. Without a
    // match the result is empty.
    Dictionary find(const std::string& uid) const {
        for (const Value& alliance : all_) {
            if (alliance.dictionary().text("uid") == uid) return alliance.dictionary();
        }
        return {};
    }

    LocalHost& host_;
    Array all_;
};

}  // namespace

// Record and flag objects as well as the hint are set up for every host; the server's answers need
// the sample data.
static void addAlliances(LocalHost& host) {
    auto records = std::make_shared<LocalObject>("AllianceInfo");
    records->offer("create", [] { return std::make_shared<AllianceRecord>(); });
    host.add(std::move(records));
    auto flags = std::make_shared<LocalObject>("AllianceFlagPar");
    flags->offer("create", [](const std::string& icon) { return Sprite::create(icon); });
    host.add(std::move(flags));
    host.object("CCCommonUtilsForLua")->order("flySystemUpdateHint", [&host](double, bool, const std::string& text) {
        host.hint(text);
    });
    if (!host.hasSampleData()) return;
    // The handlers share this one object and keep it alive, so an application made through one is
    // seen by the others.
    const auto alliances = std::make_shared<Alliances>(host);
    host.server().handle("al.search", [alliances](const Dictionary& params) { return alliances->search(params); });
    host.server().handle("al.apply", [alliances](const Dictionary& params) { return alliances->apply(params); });
    host.server().handle("al.cancelapply",
                         [alliances](const Dictionary& params) { return alliances->withdraw(params); });
}

static const LocalPart part(addAlliances);
