// Alliances that a player can join, and what the game server answers about them.
#include <algorithm>
#include <map>
#include <string>
#include <utility>

#include "engine/Sprite.h"
#include "host/AllianceManager.h"
#include "local/Pages.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/AllianceRecord.h"
#include "local/game/Mails.h"

namespace {

// Answers searches, applications and departures from a list of alliances that starts as the canned
// reply to al.search. An application either takes the player in at once or waits on a timer, and
// its number tells whether the answer still counts. Membership is read from allianceId in the
// player's record. Records in the list are shared, so a changed member count shows in later
// searches, while the player's own alliance is a separate copy with his member fields.
class Alliances {
public:
    explicit Alliances(LocalHost& host) : host_(host), all_(host.server().canned("al.search").array("list")) {
        const auto manager = host.object("AllianceManager");
        manager->offer("recordOf", [this](const std::string& uid) { return recordOf(uid); });
        manager->order("leave", [this] { leave(); });
    }

    // Own adds the player's alliance to the candidates if the list lacks it; Others leaves out
    // that step.
    enum class With : std::uint8_t { Others, Own };

    Value search(const Dictionary& params) const {
        return searchReply(params, matching(params.text("key"), With::Own));
    }
    Array matching(const std::string& name, With with) const {
        const std::string key = searchKey(name);
        Array known, found;
        for (const Value& alliance : all_) known.add(alliance);
        const Dictionary own = player().dictionary("allianceInfo");
        // Added only when the list has no record with this uid, or it would be found twice.
        if (with == With::Own && isMember() && find(own.text("uid")).empty()) known.add(own);
        for (const Dictionary& value : known.records()) {
            // The fields set below depend on the player and the moment, so they go into a copy and
            // stay out of the shared list.
            Dictionary alliance = value.copy();
            // Name and short name are searched as one lowercase text: "Red Wolves" with "RW"
            // becomes "red wolves rw", and either part can match. An empty key matches everything.
            if (lowered(alliance.text("name") + " " + alliance.text("shortName")).find(key) == std::string::npos)
                continue;
            const bool isLeader = alliance["leader"] == player()["name"];
            // Only the player's own uid is known here; any other leader gets one made from the
            // alliance's uid.
            alliance.set("leaderUid", isLeader ? player().text("uid") : alliance.text("uid") + "_leader");
            alliance.set("serverId", GlobalData::playerInfo().homeServerId());
            alliance.set("isApplied", applications_.contains(alliance.text("uid")));
            found.add(alliance);
        }
        return found;
    }

    Value list(const Dictionary& params) const {
        const std::size_t pageSize = params.integer("type") == 0 ? 10 : 20;
        // Recommended are others; whoever asks by name finds his own too.
        const std::string key = params.text("key");
        const Array found = matching(key, key.empty() ? With::Others : With::Own);
        return Dictionary{{"list", pageOf(found, params.integer("page"), pageSize)},
                          {"total", static_cast<int>(found.size())}};
    }

    /// Open alliances take the player at once; the others think about it.
    Value apply(const Dictionary& params) {
        // This is the record in the list itself, so takeIn raises the member count that searches
        // show.
        Dictionary alliance = find(params.text("allianceId"));
        if (isMember()) return refusal("host_alliance_member");
        if (alliance.empty()) return Dictionary{{"errorCode", "host_alliance_gone"}};
        if (alliance.integer("currentNum") >= alliance.integer("maxNum"))
            return Dictionary{{"errorCode", "115463"}, {"name", alliance["name"]}};
        // Both restrictions are minimums: a castle of exactly the required level passes, and so
        // does power equal to the limit.
        if (HostRef::named("FunBuildController").call<int>("getMainCityLv") < alliance.integer("castleRestriction")) {
            return Dictionary{{"errorCode", "host_alliance_castle"}};
        }
        if (player().number("armyPower") + player().number("fortPower") < alliance.number("powerRestriction"))
            return refusal("host_alliance_power");
        // Here the reply carries the record of the joined alliance; after a wait, answer hands it
        // to AllianceInfo::join instead.
        if (alliance.integer("recruit") != 0) return Dictionary{{"alliance", takeIn(alliance)}};
        // Whoever withdraws and applies again waits for the answer to his latest application.
        applications_[alliance.text("uid")] = ++count_;
        think(alliance, count_);
        return Dictionary();
    }

    Value withdraw(const Dictionary& params) {
        // The timer runs on, but answer finds no entry and stops.
        applications_.erase(params.text("allianceId"));
        return Dictionary();
    }

    /// As strangers see it; nothing when there is none by that uid.
    Dictionary recordOf(const std::string& uid) const {
        // Goes through matching and not find, since strangers also need the leader's uid, the
        // server and the mark of an application.
        for (const Dictionary& alliance : matching("", With::Own).records()) {
            if (alliance.text("uid") == uid) return alliance;
        }
        return {};
    }

    /// Some let only their members write about them.
    Value mayComment(const Dictionary& params) const {
        return Dictionary{{"enable", !find(params.text("allianceId")).boolean("isClosedToComments")}};
    }

    /// The alliance goes on without the player, unless he was alone in it.
    void leave() {
        Dictionary own = player().dictionary("allianceInfo");
        // Worked out first, as it decides whether anything is left: of five members four remain,
        // of one none.
        const int others = own.integer("currentNum") - 1;
        player().set("allianceId", "");
        own.set("helpcount", 0);
        own.set("rank", 0);
        // If he was alone, his alliance is not added to the list, and a later search does not
        // bring it up.
        if (others <= 0) return;
        Dictionary left = find(own.text("uid"));
        // An alliance missing from the list joins it now, led by its deputy. The copy keeps its
        // later changes apart from the player's record.
        if (left.empty()) {
            left = own.copy();
            left.set("leader", own["deputy"]);
            all_.add(left);
        }
        left.set("currentNum", others);
    }

private:
    Dictionary player() const { return host_.player().record(); }
    bool isMember() const { return !player().text("allianceId").empty(); }

    // Gives the shared record and no copy; leave and takeIn write through it. An empty dictionary
    // means there is none.
    Dictionary find(const std::string& uid) const {
        for (const Dictionary& alliance : all_.records()) {
            if (alliance.text("uid") == uid) return alliance;
        }
        return {};
    }

    /// Gives the record of the player's own alliance.
    Dictionary takeIn(Dictionary alliance) {
        // Joining one alliance drops all other applications; their timers then find nothing to
        // answer.
        applications_.clear();
        AllianceManager::setNeedRefresh(true);
        // Raised before the copy is made, so the list and the player's record agree: 12 members
        // become 13 in both.
        alliance.set("currentNum", alliance.integer("currentNum") + 1);
        player().set("allianceId", alliance["uid"]);
        Dictionary own = alliance.copy();
        for (const auto& [name, value] : Dictionary{{"rank", 1},
                                                    {"accPoint", 0},
                                                    {"helpcount", 0},
                                                    {"joinTime", host_.worldTime()},
                                                    {"donateCDTime", 0},
                                                    {"donateAvailable", 1}}) {
            own.set(name, value);
        }
        return own;
    }

    void think(const Dictionary& alliance, int number) {
        constexpr double kThinking = 30;
        // The number is captured as it is now, because count_ may have moved on when the timer
        // fires.
        host_.timers().scheduleOnce([this, alliance, number] { answer(alliance, number); }, kThinking);
    }

    /// Unless the applicant has thought better of it, or found another one.
    void answer(const Dictionary& alliance, int number) {
        const auto found = applications_.find(alliance.text("uid"));
        if (found == applications_.end() || found->second != number) return;
        applications_.erase(found);
        // takeIn has already dropped the applications of anyone who joined through it, so this
        // stops a membership that began in another way.
        if (isMember()) return;
        // No request is waiting for this answer, so the record is handed over directly; the letter
        // follows.
        AllianceInfo::join(takeIn(alliance));
        writeLetter(host_, alliance.text("name"), host_.text("115024", alliance["name"]));
    }

    LocalHost& host_;
    Array all_;
    /// Those that wait for an answer, by alliance, with their numbers.
    std::map<std::string, int> applications_;
    // Never goes back, so no two applications share a number.
    int count_ = 0;
};

}  // namespace

static void addAlliances(LocalHost& host) {
    auto records = std::make_shared<LocalObject>("AllianceInfo");
    records->offer("create", [] { return std::make_shared<AllianceRecord>(); });
    host.add(std::move(records));
    auto flags = std::make_shared<LocalObject>("AllianceFlagPar");
    flags->offer("create", [](const std::string& icon) -> NodePtr {
        constexpr float kSide = 96;
        const auto cloth = Sprite::create(icon);
        const Size size = cloth->getContentSize();
        // Fits the longer side to 96: an icon of 192 by 128 is halved to 96 by 64. The 1.0 keeps
        // an icon without size from dividing by zero.
        cloth->setScale(kSide / std::max({1.0f, size.width, size.height}));
        cloth->setPosition(kSide / 2, kSide / 2);
        auto flag = std::make_shared<Node>();
        flag->setContentSize({kSide, kSide});
        flag->setAnchorPoint(0.5f, 0.5f);
        flag->addChild(cloth);
        return flag;
    });
    host.add(std::move(flags));
    host.object("CCCommonUtilsForLua")->order("flySystemUpdateHint", [&host](double, bool, const std::string& text) {
        host.hint(text);
    });
    const auto manager = host.object("AllianceManager");
    manager->order("clearData",
                   [manager = manager.get()](const std::string& list) { manager->data.set(list, Array()); });
}

static const LocalPart objects(addAlliances);
static const ServerPart<Alliances> part{{"al.search", &Alliances::list},
                                        {"search.alliance", &Alliances::search},
                                        {"al.comment.check", &Alliances::mayComment},
                                        {"al.apply", &Alliances::apply},
                                        {"al.cancelapply", &Alliances::withdraw}};
