// What the game server answers about merging kingdoms. The other king agrees after an hour, and at the end of the week the
// two are one.
#include <memory>
#include <string>

#include "engine/Node.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Mails.h"
#include "local/Tables.h"
#include "local/server/GameServer.h"
#include "local/server/Player.h"

namespace {

// The state goes from None to Asked to Agreed and back to None. Time is caught up with on demand:
// tell and endWeek first let the other king answer if his hour is over, so neither depends on the
// timer having fired.
class ServerMerge {
public:
    explicit ServerMerge(LocalHost& host) : host_(host) {}

    Dictionary tell() {
        answerOfKing();
        Dictionary told{{"state", int{state_}}, {"dstServer", server_}, {"mergeReason", reason_}};
        // Left out until a first merge has happened. Times are kept in seconds and told in
        // milliseconds.
        if (mergedAt_ > 0) told.set("merge_time", mergedAt_ * 1000);
        return told;
    }

    // A request made while another is under way changes nothing and is answered with the current
    // state, so the first server and reason stand.
    Value apply(const Dictionary& request) {
        constexpr int kKing = 216000;
        constexpr double kHour = 3600;
        const Dictionary player = host_.object("GlobalData")->data.dictionary("playerInfo");
        const int server = request.integer("dstServer");
        if (player.integer("officer") != kKing) return refusal("merge_not_king");
        if (server == player.integer("selfServerId")) return refusal("merge_own_server");
        // The rest is counted from the last merge, so it does not hold back the very first one.
        if (mergedAt_ > 0 && host_.worldTime() < mergedAt_ + restSeconds()) return refusal("merge_too_early");
        if (state_ == None) {
            state_ = Asked;
            server_ = server;
            reason_ = request.text("mergeReason");
            agreesAt_ = host_.worldTime() + kHour;
            // The timer lets the letter arrive without anybody asking. It holds a bare pointer, so
            // this object has to outlive it; the handlers in addServerMerge share its ownership.
            host_.sceneLayer()->getParent()->scheduleOnce([this] { answerOfKing(); }, kHour);
        }
        return tell();
    }

    void endWeek() {
        answerOfKing();
        if (state_ != Agreed) return;
        // The letter names the server, so it has to be written before the fields are reset. A
        // request not yet agreed to stays for the following week.
        write("merge_done");
        mergedAt_ = host_.worldTime();
        state_ = None;
        server_ = -1;
        reason_.clear();
    }

private:
    // The numbers are told as "state": 0, 1 and 2.
    enum State : int { None, Asked, Agreed };

    void answerOfKing() {
        // The state leaves Asked at the first due call, so the letter is written once although
        // several paths lead here.
        if (state_ != Asked || host_.worldTime() < agreesAt_) return;
        state_ = Agreed;
        write("merge_agreed");
    }
    static double restSeconds() {
        constexpr double kDay = 86400;
        // "k2" counts days: 30 would give 2,592,000 seconds.
        return loginSettings("merge_server").number("k2") * kDay;
    }
    void write(const std::string& text) {
        const Value server[] = {server_};
        writeLetter(host_, host_.text("merge_letter"), host_.texts().get(text, server));
    }

    LocalHost& host_;
    State state_ = None;
    int server_ = -1;
    std::string reason_;
    double agreesAt_ = 0;
    double mergedAt_ = 0;
};

void addServerMerge(LocalHost& host) {
    if (!host.hasSampleData()) return;
    // One object behind all the handlers, so login, information, request and week's end see the
    // same state.
    const auto merge = std::make_shared<ServerMerge>(host);
    host.server().addToLogin([merge](Dictionary login) {
        for (const auto& [key, value] : merge->tell()) login.set(key, value);
    });
    host.server().handle("mergeserver.info", [merge](const Dictionary&) { return merge->tell(); });
    host.server().handle("mergeserver.apply", [merge](const Dictionary& request) { return merge->apply(request); });
    host.player().eachWeek([merge] { merge->endWeek(); });
}

const LocalPart part(addServerMerge);

}  // namespace
