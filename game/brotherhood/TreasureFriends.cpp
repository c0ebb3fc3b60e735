// The strip of friends above the mine: who asks for help, whom to help, whom to invite.
#include <algorithm>
#include <utility>

#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Request.h"
#include "game/brotherhood/TreasureView.h"
#include "game/command/TreasureCommands.h"
#include "game/utility/BoundFacebook.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/FBUtiliesInLua.h"
#include "host/GameController.h"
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

void tellGame(std::string_view name, const std::string& stored) { HostRef::named("GlobalData").set(name, stored); }

std::string pictureOf(const std::string& id) { return "https://graph.facebook.com/" + id + "/picture?type=square"; }

/// What the host's invitation shows of somebody; a flag tells who plays already.
Dictionary toInvite(const std::string& id, const std::string& name, const std::string& picture, bool plays) {
    return {{"id", id}, {"name", name}, {"picture", picture}, {"flag", plays ? "1" : "0"}};
}

/// Those who ask for help come to the front.
void sortByNeed(std::vector<FBFriendInfo>& friends) {
    for (auto each = friends.begin(); each != friends.end(); ++each) {
        if (!each->help) continue;
        const auto other = std::find_if(friends.begin(), each, [](const FBFriendInfo& info) { return !info.help; });
        if (other != each) std::swap(*each, *other);
    }
}

}  // namespace

void TreasureView::observeFriends() {
    CCSafeNotificationCenter::observe(this, MSG_FB_FRIENDS_LIST, [this](const Value& friends) {
        GameController::removeWaitInterface();
        if (friends.isArray()) takeFriends(friends.array());
    });
    CCSafeNotificationCenter::observe(this, MSG_FB_HELP_CHANGE,
                                      [this](const Value& asking) { faceHelpChange(asking.dictionary().text("fId")); });
    CCSafeNotificationCenter::observe(this, MSG_FB_INVITE_FRIENDS,
                                      [this](const Value& friends) { getInviteFriends(friends); });
    CCSafeNotificationCenter::observe(this, kInvitationWanted, [this] { openInviteFriends(); });
    CCSafeNotificationCenter::observe(this, MSG_FB_ASKED_FOR_HELP, [this] { showTipHandle(); });
    CCSafeNotificationCenter::observe(this, MSG_FB_FEED_RESULT, [this] {
        constexpr float kUntilItIsBack = 0.1f;
        scheduleOnce([this] { showTipHandle(); }, kUntilItIsBack);
    });
}

/// Until the friends are known they may lie in the store.
void TreasureView::checkFriendsData() {
    if (!m_friendDatas.empty() || state_ != State::Working) return;
    const std::string stored = KeyValueStore::text(kInstalled);
    tellGame(kInstalled, stored);
    const Array friends = stored.empty() ? Array() : json::parse(stored).value_or(Value()).array();
    if (!friends.empty()) takeFriends(friends);
}

void TreasureView::takeFriends(const Array& friends) {
    const std::vector<FBFriendInfo> before = std::exchange(m_friendDatas, {});
    bool isAnyNew = false;
    for (const Value& each : friends) {
        const std::string id = each.dictionary().text("id");
        const auto known = std::ranges::find(before, id, &FBFriendInfo::id);
        if (known != before.end()) {
            m_friendDatas.push_back(*known);
            continue;
        }
        m_friendDatas.push_back({.id = id, .name = each.dictionary().text("name"), .url = pictureOf(id)});
        isAnyNew = true;
    }
    refreshHelpData();
    if (isAnyNew) askWhoNeedsHelp();
}

void TreasureView::askWhoNeedsHelp() {
    std::string ids;
    for (const FBFriendInfo& each : m_friendDatas) ids += (ids.empty() ? "" : ",") + each.id;
    if (ids.empty()) return;
    request(this, "mine.friend", {{"ids", ids}}, [this](const Dictionary& reply) { updateServerData(reply); });
}

void TreasureView::updateServerData(const Dictionary& reply) {
    for (const Value& value : reply.array("friendList")) {
        const Dictionary record = value.dictionary();
        FBFriendInfo* const known = findFriend(record.text("fId"));
        if (!known) continue;
        known->server = record.integer("server");
        known->gUid = record.text("gUid");
        // A call that has just come is newer than this answer.
        known->help = known->help || record.integer("help") == 1;
    }
    refreshHelpData();
}

void TreasureView::refreshHelpData() {
    constexpr int kAtLeast = 5, kFirstPlaceholder = 12241111;
    sortByNeed(m_friendDatas);
    const auto tapped = [this](const FBFriendInfo& info) { cellTapped(info); };
    std::vector<FacebookFriendRow> rows;
    for (const FBFriendInfo& each : m_friendDatas) rows.push_back({each, tapped});
    const int places = std::max(kAtLeast - static_cast<int>(rows.size()), 1);
    for (int i = 0; i < places; ++i)
        rows.push_back({{.id = std::to_string(kFirstPlaceholder + i), .add = true}, tapped});
    ui->updateTableViewDataSource<FacebookFriendCell>(ui->m_friendNode, rows);
}

FBFriendInfo* TreasureView::findFriend(std::string_view id) {
    const auto found = std::ranges::find(m_friendDatas, id, &FBFriendInfo::id);
    return found == m_friendDatas.end() ? nullptr : &*found;
}

void TreasureView::faceHelpChange(const std::string& id) {
    FBFriendInfo* const asking = findFriend(id);
    if (!asking) return;
    asking->help = true;
    // Help needs his city, too.
    if (asking->gUid.empty()) askWhoNeedsHelp();
    refreshHelpData();
}

// --- Taps.

void TreasureView::cellTapped(const FBFriendInfo& tapped) {
    if (boundFacebookId().empty() || !FBUtiliesInLua::fbIsLogin())
        return CCCommonUtilsForLua::flyHint(getLang("107072"));
    if (tapped.add) {
        CCSafeNotificationCenter::postNotification(kInvitationWanted);
        return postEventLog("FBReward_ClickInvite");
    }
    FBFriendInfo* const info = findFriend(tapped.id);
    if (info && info->asksForHelp()) return helpFriend(*info);
    CCCommonUtilsForLua::flyHint(getLang("107079", tapped.name));
}

void TreasureView::helpFriend(FBFriendInfo& asking) {
    postEventLog("FBReward_HelpFriend");
    const std::string id = asking.id, name = asking.name;
    asking.help = false;
    std::make_shared<FBMineHelpCmd>(
        asking.server, asking.gUid, boundFacebookName(),
        [name] { CCCommonUtilsForLua::flyHint(getLang("107074", name)); },
        tied(this, [this, id] { faceHelpChange(id); }))
        ->send();
    refreshHelpData();
}

void TreasureView::onCallHelpClick() {
    postEventLog("FBReward_CallHelp");
    openInviteFriends();
}

// --- Invitations.

void TreasureView::getInviteFriends(const Value& friends) {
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
            m_inviteDatas = Array();
            if (stored.empty()) return;
            for (const Value& value : json::parse(stored).value_or(Value()).array()) {
                const Dictionary each = value.dictionary();
                const std::string picture = each.dictionary("picture").dictionary("data").text("url");
                m_inviteDatas.add(toInvite(each.text("id"), each.text("name"), picture, false));
            }
        },
        kUntilStored);
}

void TreasureView::openInviteFriends() {
    FBUtiliesInLua::setBusy(true);
    Array everybody;
    for (const Value& each : m_inviteDatas) everybody.add(each);
    for (const FBFriendInfo& each : m_friendDatas) everybody.add(toInvite(each.id, each.name, each.url, true));
    if (everybody.empty()) FBUtiliesInLua::postFBSelectedFriendList(everybody, getLang("107077"));
    else LuaController::openPopViewInLua({{"name", "FacebookInviteView"}, {"param", everybody}});
    SocialController::setCall();

    if (std::exchange(m_haveClick, true)) return;
    std::string uids, servers;
    for (const FBFriendInfo& each : m_friendDatas) {
        if (each.gUid.empty()) continue;
        uids += (uids.empty() ? "" : "|") + each.gUid;
        servers += (servers.empty() ? "" : "|") + std::to_string(each.server);
    }
    std::make_shared<FBMineCallHelpCmd>(uids, servers, boundFacebookName())->send();
}

void TreasureView::showTipHandle() const {
    CCCommonUtilsForLua::flyHint(getLang("107081"));
    std::make_shared<DataRecordCmd>(FB_SHARE_FEED)->send();
}
