// What the game server answers about merging kingdoms. The other king agrees after an hour, and at the end of the week the
// two are one.
#include <map>
#include <string>

#include "engine/Node.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Mails.h"

namespace {

// Takes a kingdom's application from asked to agreed and, at the end of the week, to a finished
// merge. apply opens it, answerOfKing agrees once the hour is over, and endWeek unites the two
// kingdoms and clears the application except for the time of the merge. The answer depends on
// world time and is checked again by tell and endWeek, so it does not hang on the timer alone. The
// applications sit in merges_, where own picks that of the player's home kingdom.
enum State : int { None, Asked, Agreed };

/// How a kingdom's application stands.
struct Merge {
    State state = None;
    int server = -1;
    std::string reason;
    double agreesAt = 0;
    /// 0 until it is merged for the first time.
    double mergedAt = 0;
};

class ServerMerge {
public:
    explicit ServerMerge(LocalHost& host) : host_(host) {
        host.server().addToLogin([this](Dictionary login) {
            for (const auto& [key, value] : tell()) login.set(key, value);
        });
        host.player().eachWeek([this] { endWeek(); });
    }

    Dictionary tell() {
        // Brings the state up to date first, so the reply never shows an application as asked when
        // its hour is already over.
        answerOfKing();
        const Merge& merge = own();
        Dictionary told{{"state", int{merge.state}}, {"dstServer", merge.server}, {"mergeReason", merge.reason}};
        if (merge.mergedAt > 0) told.set("merge_time", merge.mergedAt * 1000);
        return told;
    }

    Value apply(const Dictionary& request) {
        constexpr int kKing = 216000;
        const int server = request.integer("dstServer");
        Merge& merge = own();
        if (Value(GlobalData::playerInfo().officer()).integer() != kKing) return refusal("merge_not_king");
        if (server == kingdom()) return refusal("merge_own_server");
        // The rest only applies after a first merge. With a k2 of 30, a new application is refused
        // for 30 days from mergedAt.
        if (merge.mergedAt > 0 && host_.worldTime() < merge.mergedAt + restSeconds()) return refusal("merge_too_early");
        // While an application is asked or agreed, a further one changes nothing and is answered
        // with the state of the first.
        if (merge.state == None) {
            // The whole record is replaced, so mergedAt must be handed on or the time of the last
            // merge would be lost.
            merge = {Asked, server, request.text("mergeReason"), host_.worldTime() + SEC_OF_HOUR, merge.mergedAt};
            host_.timers().scheduleOnce([this] { answerOfKing(); }, SEC_OF_HOUR);
        }
        return tell();
    }

    void endWeek() {
        // An hour that ended just before the week did still counts. An application that is only
        // asked waits for the next week.
        answerOfKing();
        for (auto& [kingdom, merge] : merges_) {
            if (merge.state != Agreed) continue;
            // The letter and the union need merge.server, so both come before the reset, which
            // sets it back to -1. Only the player's own kingdom gets a letter.
            if (kingdom == this->kingdom()) write("merge_done", merge.server);
            unite(kingdom, merge.server);
            merge = Merge();
            merge.mergedAt = host_.worldTime();
        }
    }

private:
    static int kingdom() { return GlobalData::playerInfo().homeServerId(); }
    // Creates an empty application on first use. References into a std::map stay valid when others
    // are added, so callers may keep this one.
    Merge& own() { return merges_[kingdom()]; }

    void answerOfKing() {
        Merge& merge = own();
        if (merge.state != Asked || host_.worldTime() < merge.agreesAt) return;
        merge.state = Agreed;
        write("merge_agreed", merge.server);
    }
    /// Nobody moves from one of them to the other any more.
    void unite(int kingdom, int partner) {
        // Both sides are marked: for kingdoms 5 and 9, server 5 gets 9 and server 9 gets 5.
        for (auto [zone, server] : host_.object("GameController")->data.dictionary("servers").records()) {
            const int id = server.dictionary("player").integer("selfServerId");
            if (id == kingdom || id == partner) server.set("oneWith", id == kingdom ? partner : kingdom);
        }
    }
    static double restSeconds() { return loginSettings("merge_server").number("k2") * SEC_OF_DAY; }
    void write(const std::string& text, int partner) {
        writeLetter(host_, host_.text("merge_letter"), host_.text(text, partner));
    }

    LocalHost& host_;
    /// By the number of the kingdom.
    std::map<int, Merge> merges_;
};

const ServerPart<ServerMerge> part{{"mergeserver.info", &ServerMerge::tell},
                                   {"mergeserver.apply", &ServerMerge::apply}};

}  // namespace
