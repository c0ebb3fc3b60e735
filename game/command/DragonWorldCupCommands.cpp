/*
 * Builds some of the world cup's requests and handles the replies. A reply is parsed by the shared
 * manager, handed on whole to listeners, or taken as a plain consent, upon which the request's own
 * data is applied. Where the manager changes, the notification comes afterwards, so listeners can
 * read the new state from it.
 */
#include "game/command/DragonWorldCupCommands.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/GameController.h"

namespace {

void tell(Notification name, const Value& object = {}) { CCSafeNotificationCenter::postNotification(name, object); }

/// As the server lists members.
std::string joined(const std::vector<std::string>& uids) {
    std::string result;
    // The separator goes only between names: "a" and "b" give "a;b", and an empty list gives an
    // empty text.
    for (const std::string& uid : uids) result += (result.empty() ? "" : ";") + uid;
    return result;
}

}  // namespace

// The manager's method is the one that the subclass chose, and it has to run before listeners are
// told to look.
void WorldCupQuery::onReply(const Dictionary& reply) {
    (worldCup().*parse_)(reply);
    tell(done_);
}

void WorldCupNews::onReply(const Dictionary& reply) { tell(done_, reply); }

void WorldCupFame::onReply(const Dictionary& reply) { tell(done_, reply); }

void DragonWorldCupSignUpCmd::onReply(const Dictionary& reply) {
    CCCommonUtilsForLua::flyHint(getLang("140155"));
    // The base still has to run, or the manager would miss the sign-up and done_ would not be
    // posted.
    WorldCupQuery::onReply(reply);
}

void DragonWorldCupSignUpCmd::errorCallBack(const Dictionary& reply) {
    constexpr std::string_view kTooWeak = "5200021";
    constexpr double kUsualPower = 100'000'000;
    if (reply.text("errorCode") != kTooWeak) return WorldCupQuery::errorCallBack(reply);
    // The error code doubles as the text's id. If the reply lacks applyPower, 100,000,000 is
    // shown.
    CCCommonUtilsForLua::flyText(getLang(kTooWeak, CC_CMDITOA(reply.number("applyPower", kUsualPower))));
}

DragonWorldCupBattleTimeConfirmCmd::DragonWorldCupBattleTimeConfirmCmd(int index, std::optional<int> timeIndex)
    : FlyTextCommand("worldcup.battleTimeConfirm") {
    putParam("index", index);
    // The key is missing altogether when no battle was named.
    if (timeIndex) putParam("timeIndex", *timeIndex);
}

void DragonWorldCupBattleTimeConfirmCmd::onReply(const Dictionary&) {
    // The reply is not read: the index confirmed is the one that was sent.
    worldCup().chooseTimeSuccess(getData().integer("index"));
    tell(kWorldCupTimeChosen);
}

DragonWorldCupMemberConfirmCmd::DragonWorldCupMemberConfirmCmd(const std::vector<std::string>& selected,
                                                               const std::vector<std::string>& firstOn)
    : FlyTextCommand("worldcup.memberconfirm") {
    putParam("selected", joined(selected));
    putParam("firstOn", joined(firstOn));
}

void DragonWorldCupMemberConfirmCmd::onReply(const Dictionary&) {
    tell(kWorldCupRosterSaved);
    CCCommonUtilsForLua::flyHint(getLang("5200044"));
}

DragonWorldCupJoinBattleCmd::DragonWorldCupJoinBattleCmd(const std::string& uid, bool join)
    : FlyTextCommand("worldcup.joinBattle") {
    putParam("uid", uid);
    putParam("join", join);
}

void DragonWorldCupJoinBattleCmd::onReply(const Dictionary&) {
    const std::string uid = getData().text("uid");
    // Both values come from the request, and the manager changes only once the server has agreed.
    worldCup().joinBattleSuccess(uid, getData().boolean("join"));
    tell(kWorldCupMemberMoved, uid);
}

void DragonWorldCupSupportCmd::onReply(const Dictionary&) {
    const std::string allianceId = getData().text("allianceId");
    worldCup().supportSuccess(allianceId);
    tell(kWorldCupSupported, allianceId);
    CCCommonUtilsForLua::flyHint(getLang("5200126"));
}

DragonWorldCupAnnounceCmd::DragonWorldCupAnnounceCmd(int season, bool forAlliance, const std::string& announcement)
    : WorldCupFame("worldcup.announce", forAlliance ? kWorldCupAllianceAnnounced : kWorldCupPlayerAnnounced) {
    putParam("season", season);
    putParam("flag", forAlliance);
    putParam("announcement", announcement);
}

DragonWorldCupEnterCmd::DragonWorldCupEnterCmd(const std::string& allianceId, bool isOb)
    : FlyTextCommand("worldcup.enter") {
    putParam("allianceId", allianceId);
    putParam("isOb", isOb);
}

void DragonWorldCupEnterCmd::errorCallBack(const Dictionary& reply) {
    constexpr std::string_view kTooSoon = "140173";
    if (reply.text("errorCode") != kTooSoon) return FlyTextCommand::errorCallBack(reply);
    // The wait from the reply is put into the text as a formatted time.
    CCCommonUtilsForLua::flyText(getLang(kTooSoon, format_time(tonumber(reply["enterCdTime"]))));
}

void DragonWorldCupLeaveCmd::errorCallBack(const Dictionary& reply) {
    FlyTextCommand::errorCallBack(reply);
    // A refusal does not reach leaveDragonBattle, so the waiting display is taken down here.
    GameController::removeWaitInterface();
}
