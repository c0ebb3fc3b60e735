// The strip of friends above the mine: who asks for help, whom to help, whom to invite.
#include <algorithm>
#include <utility>

#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Request.h"
#include "game/brotherhood/TreasureView.h"
#include "game/command/TreasureCommands.h"
#include "game/utility/BoundFacebook.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/FBUtiliesInLua.h"
#include "host/GameController.h"
#include "host/GlobalDataObject.h"
#include "host/Json.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/SocialController.h"

namespace {

/// Where the host keeps friends who play, and those who could be invited.
constexpr std::string_view kInstalled = "installFriendsInfo", kInvitable = "inviteFriends",
                           kInvitableInGame = "inviteFriendsInfo";
/// Somebody is to be invited.
constexpr Notification kInvitationWanted{"FB_open_invite_view"};

// bindSuccess looks at this copy, not at the store, to decide whether the friends must still be
// asked for.
void tellGame(std::string_view name, const std::string& stored) { GlobalData::object().set(name, stored); }

std::string pictureOf(const std::string& id) { return "https://graph.facebook.com/" + id + "/picture?type=square"; }

/// What the host's invitation shows of somebody; the flag of those who play already is "1".
Dictionary toInvite(const std::string& id, const std::string& name, const std::string& picture) {
    return {{"id", id}, {"name", name}, {"picture", picture}, {"flag", "0"}};
}

/// Those who ask for help come to the front.
std::vector<FBFriend> sortedByNeed(std::vector<FBFriend> friends) {
    // Swaps each one who asks with the first before him who doesn't. With a, b, C, d, E, where
    // capitals ask, C changes with a, then E with b: C, E, a, d, b. Those who ask keep their
    // order, the others may not. The vector is a copy, so m_friendDatas stays as it was.
    for (auto each = friends.begin(); each != friends.end(); ++each) {
        if (!(*each)->help) continue;
        const auto other = std::find_if(friends.begin(), each, [](const FBFriend& info) { return !info->help; });
        if (other != each) std::swap(*each, *other);
    }
    return friends;
}

}  // namespace

void TreasureView::observeFriends() {
    hear(MSG_FB_FRIENDS_LIST, [this](const Value& friends) {
        // Comes before the check, so that an answer without a list ends the waiting, too.
        GameController::removeWaitInterface();
        if (friends.isArray()) takeFriends(friends.array());
    });
    hear(MSG_FB_HELP_CHANGE, [this](const Value& asking) { faceHelpChange(asking.dictionary().text("fId")); });
    hear(MSG_FB_INVITE_FRIENDS, [this](const Value& friends) { getInviteFriends(friends); });
    hear(kInvitationWanted, [this](const Value&) { openInviteFriends(); });
    hear(MSG_FB_ASKED_FOR_HELP, [this](const Value&) { showTipHandle(); });
    hear(MSG_FB_FEED_RESULT, [this](const Value&) {
        constexpr float kUntilItIsBack = 0.1f;
        // A result that arrives while the screen isn't running is dropped.
        if (isRunning()) scheduleOnce([this] { showTipHandle(); }, kUntilItIsBack);
    });
}

/// Once more after the friends are known: those in the store take their place.
void TreasureView::checkFriendsData() {
    // Taken before the store is read: a call that finds the first friends leaves it true, and the
    // next one clears it.
    looksForFriends_ = m_friendDatas.empty();
    const std::string stored = KeyValueStore::text(kInstalled);
    tellGame(kInstalled, stored);
    Array friends;
    for (const Dictionary& each : json::parse(stored).value_or(Value()).array().records()) {
        const std::string id = each.text("id");
        friends.add(toInvite(id, each.text("name"), pictureOf(id)));
    }
    // takeFriends refreshes by itself, hence the else. With nothing stored and nobody known, the
    // strip isn't redrawn.
    if (!friends.empty()) takeFriends(friends);
    else if (!m_friendDatas.empty()) refreshHelpData();
}

// Replaces the whole list with fresh entries, which know neither server, gUid nor need until
// refreshHelpData fills them from the help list. The records themselves are kept for
// openInviteFriends.
void TreasureView::takeFriends(const Array& friends) {
    m_friendDatas.clear();
    m_installDatas = friends;
    std::string ids;
    for (Dictionary record : friends.records()) {
        record.set("flag", "1");
        const std::string id = record.text("id");
        m_friendDatas.push_back(
            std::make_shared<FBFriendInfo>(FBFriendInfo{.id = id, .name = record.text("name"), .url = pictureOf(id)}));
        ids += (ids.empty() ? "" : ",") + id;
    }
    // Asked only while the host's help list is empty. The strip is drawn below without waiting for
    // the reply, which draws it again.
    if (!ids.empty() && SocialController::isHelpListEmpty())
        request(this, "mine.friend", {{"ids", ids}}, [this](const Dictionary& reply) { updateServerData(reply); });
    refreshHelpData();
}

void TreasureView::updateServerData(const Dictionary& reply) {
    for (const Value& record : reply.array("friendList")) SocialController::helpList().add(record);
    refreshHelpData();
}

// Merges the help list into the known friends, then rebuilds the strip from them. It can run
// repeatedly, before and after the server has replied; entries whose fId belongs to no known
// friend are passed over.
void TreasureView::refreshHelpData() {
    constexpr int kAtLeast = 5, kFirstPlaceholder = 12241111;
    for (const Dictionary& record : SocialController::helpList().records()) {
        const FBFriend known = findFriend(record.text("fId"));
        if (!known) continue;
        known->server = record.integer("server");
        known->gUid = record.text("gUid");
        // A call that has just come is newer than the list.
        known->help = known->help || record.integer("help") == 1;
    }
    const auto tapped = [this](const FBFriend& info) { cellTapped(info); };
    m_data.clear();
    for (const FBFriend& each : sortedByNeed(m_friendDatas)) m_data.push_back({each, tapped});
    // Fills the strip up to five places, but leaves at least one for an invitation: 0 friends get
    // 5 placeholders, 3 get 2, and 5 or 8 get 1.
    const int places = std::max(kAtLeast - static_cast<int>(m_data.size()), 1);
    for (int i = 0; i < places; ++i) {
        // Gives the placeholders of one strip different ids; what makes them placeholders is
        // `add`, which cellTapped checks.
        const std::string id = std::to_string(kFirstPlaceholder + i);
        m_data.push_back({std::make_shared<FBFriendInfo>(FBFriendInfo{.id = id, .add = true}), tapped});
    }
    showFriends();
}

void TreasureView::showFriends() { ui->updateTableViewDataSource<FacebookFriendCell>(ui->m_friendNode, m_data); }

// Hands out the shared entry itself, so a change made through it is a change in m_friendDatas;
// null if nobody has that id.
FBFriend TreasureView::findFriend(std::string_view id) const {
    const auto found = std::ranges::find(m_friendDatas, id, [](const FBFriend& info) { return info->id; });
    return found == m_friendDatas.end() ? nullptr : *found;
}

void TreasureView::faceHelpChange(const std::string& id) {
    const FBFriend asking = findFriend(id);
    if (!asking) return;
    // Stays set through the refresh even if the help list still says otherwise, and the sorting
    // there brings him to the front.
    asking->help = true;
    refreshHelpData();
}

void TreasureView::cellTapped(const FBFriend& tapped) {
    // Checked first, since a placeholder has no name or server to use. The notification comes back
    // to this class and ends in openInviteFriends.
    if (tapped->add) {
        CCSafeNotificationCenter::postNotification(kInvitationWanted);
        return postEventLog("FBReward_ClickInvite");
    }
    if (tapped->help) return helpFriend(*tapped);
    CCCommonUtilsForLua::flyHint(getLang("107079", tapped->name));
}

/// Nobody changes places under the finger.
void TreasureView::helpFriend(FBFriendInfo& asking) {
    postEventLog("FBReward_HelpFriend");
    // The name is copied into the callback, which may run after the entry has been replaced by
    // takeFriends.
    std::make_shared<FBMineHelpCmd>(asking.server, asking.gUid, boundFacebookName(), [name = asking.name] {
        CCCommonUtilsForLua::flyHint(getLang("107074", name));
    })->send();
    asking.help = false;
    // The help list has to agree: refreshHelpData only ever adds a need, so a "1" left there would
    // bring the call back.
    for (Dictionary record : SocialController::helpList().records()) {
        if (record.text("fId") == asking.id) record.set("help", "0");
    }
    showFriends();
}

void TreasureView::onCallHelpClick() {
    postEventLog("FBReward_CallHelp");
    openInviteFriends();
}

/// A screen that isn't shown yet takes none.
void TreasureView::getInviteFriends(const Value& friends) {
    if (!getParent()) return;
    // The old list goes in either case; if the answer is no array, nobody can be invited until the
    // timer below has read the store.
    m_inviteDatas = Array();
    if (friends.isArray()) {
        for (const Value& each : friends.array()) m_inviteDatas.add(each);
        return;
    }
    constexpr float kUntilStored = 0.2f;
    scheduleOnce(
        [this] {
            const std::string stored = KeyValueStore::text(kInvitable);
            tellGame(kInvitableInGame, stored);
            if (stored.empty()) return;
            // Text that can't be parsed counts as an empty list. The picture's address lies two
            // levels down, in picture, data, url, and is flattened for toInvite.
            for (const Dictionary& each : json::parse(stored).value_or(Value()).array().records()) {
                const std::string picture = each.dictionary("picture").dictionary("data").text("url");
                m_inviteDatas.add(toInvite(each.text("id"), each.text("name"), picture));
            }
        },
        kUntilStored);
}

// Shows those who can be invited, followed by those who play already, and then sends the call for
// help to the latter. The lists are joined in a new array, so neither member grows with repeated
// clicks.
void TreasureView::openInviteFriends() {
    FBUtiliesInLua::setBusy(true);
    Array everybody;
    for (const Value& each : m_inviteDatas) everybody.add(each);
    for (const Value& each : m_installDatas) everybody.add(each);
    if (everybody.empty()) FBUtiliesInLua::postFBSelectedFriendList(everybody, getLang("107077"));
    else LuaController::openPopViewInLua({{"name", "FacebookInviteView"}, {"param", everybody}});
    SocialController::setCall();

    // Sets the mark and returns its former value: the first click goes on to send the call, and
    // further ones stop here for as long as the mark stays set.
    if (std::exchange(m_haveClick, true)) return;
    std::string uids, servers;
    for (const FBFriend& each : m_friendDatas) {
        // Skipped in both texts, because the two are matched by position. Friends with gUid 7 on
        // server 3, none, and 9 on server 4 give "7|9" and "3|4".
        if (each->gUid.empty()) continue;
        uids += (uids.empty() ? "" : "|") + each->gUid;
        servers += (servers.empty() ? "" : "|") + std::to_string(each->server);
    }
    std::make_shared<FBMineCallHelpCmd>(uids, servers, boundFacebookName())->send();
}

void TreasureView::showTipHandle() const {
    CCCommonUtilsForLua::flyHint(getLang("107081"));
    std::make_shared<DataRecordCmd>(FB_SHARE_FEED)->send();
}
