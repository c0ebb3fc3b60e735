// The player's friends as the host keeps them. Every change is asked of the host, which tells the answer with one of
// the notifications below, whose object is the other player's id.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"
#include "host/Notification.h"

/// What another player is to this one, numbered as the server does.
enum FriendRelation : int {
    FRIEND_NONE = 0,
    FRIEND_FRIEND = 1,
    FRIEND_FAVO = 2,      ///< starred by the player
    FRIEND_APPLYING = 3,  ///< the player waits for his approval
    FRIEND_AUDITING = 4,  ///< he waits for the player's approval
    FRIEND_FACEBOOK = 5,
};

// The host's answers.
constexpr Notification DELETE_FRIEND_SUC{"DELETE_FRIEND_SUC"};
constexpr Notification REJECT_APPLY_SUC{"REJECT_APPLY_SUC"};
constexpr Notification ACCEPT_FRIEND_APPLY_SUC{"ACCEPT_FRIEND_APPLY_SUC"};
constexpr Notification UP_FRIEND_STAR_SUC{"UP_FRIEND_STAR_SUC"};
constexpr Notification DOWN_FRIEND_NORMAL_SUC{"DOWN_FRIEND_NORMAL_SUC"};
constexpr Notification FRIEND_DESC_CHANGE_SUC{"FRIEND_DESC_CHANGE_SUC"};
constexpr Notification APPLY_FRIEND_SEND_SUC{"APPLY_FRIEND_SEND_SUC"};
// What other players did.
constexpr Notification RECEIVE_MY_APPLY_ACCEPTED_PUSH{"RECEIVE_MY_APPLY_ACCEPTED_PUSH"};
constexpr Notification RECEIVE_APPLY_PUSH{"RECEIVE_APPLY_PUSH"};
constexpr Notification RECEIVE_ME_DELETED_PUSH{"RECEIVE_ME_DELETED_PUSH"};
/// The last messages of friends have arrived, or the friends themselves.
constexpr Notification MSG_FRIENDS_LAST_MAIL{"FriendsLastMailInfoUpdeta"};
/// The player comes back from writing to a friend.
constexpr Notification MSG_FRIENDS_BACK_FROM_MAIL{"FriendsViewBackFromMail"};

class FriendInfo : public HostRef {
public:
    using HostRef::HostRef;

    std::string uid() const { return get<std::string>("uid"); }
    FriendRelation relation() const { return get<FriendRelation>("relation"); }
    int serverId() const { return get<int>("serverId"); }
    bool isOnline() const { return get<double>("online") > 0; }
    std::string name() const { return get<std::string>("name"); }
    /// Of his alliance; empty without one.
    std::string abbr() const { return get<std::string>("abbr"); }
    std::string allianceId() const { return get<std::string>("allianceId"); }
    /// What the player noted about him.
    std::string description() const { return get<std::string>("description"); }
    /// Empty for somebody who is no friend there.
    std::string fbUid() const { return get<std::string>("fbUid"); }
    int mainBuildingLevel() const { return get<int>("mainBuildingLevel"); }
    std::string pic() const { return get<std::string>("pic"); }
    int picVer() const { return get<int>("picVer"); }
    /// Until a list has shown him.
    bool isNew() const { return get<bool>("isNew"); }
    void setNew(bool isNew) const { set("isNew", isNew); }
};

class FriendsController {
public:
    /// By id: the player's relations, and friends from Facebook who have a city here.
    static Dictionary data() { return host().get<Dictionary>("m_data"); }
    static Dictionary fbData() { return host().get<Dictionary>("m_fbData"); }
    /// Empty for somebody who is in neither.
    static FriendInfo find(std::string_view uid) {
        const Value own = data()[uid];
        return FriendInfo(own ? own : fbData()[uid]);
    }
    /// Names at Facebook, by the id there.
    static Dictionary fbInfo() { return table("fbInfo"); }
    static void setFbInfo(const Dictionary& names) { host().set("fbInfo", names); }
    /// What each friend wrote last, by his id.
    static Dictionary lastMailMap() { return table("lastMailMap"); }

    static bool isOpen() { return host().get<bool>("m_bOpen"); }
    static bool isDataInit() { return host().get<bool>("m_isDataInit"); }
    static void setHasFriendsViewPop(bool isShown) { host().set("m_isHasFriendsViewPop", isShown); }
    static void startGetFriendsData() { host().call("startGetFriendsData"); }
    static void resetLocalSeenApply() { host().call("resetLocalSeenApply"); }
    static void checkHasNewApplyForMe() { host().call("checkHasNewApplyForMe"); }

    static bool isFaceBookOpen() { return host().call<bool>("isFaceBookOpen"); }
    static bool isfbUidAddToFamily(std::string_view fbUid) { return host().call<bool>("isfbUidAddToFamily", fbUid); }
    /// Looks up the cities of these Facebook friends: ids joined by "|".
    static void startGetFbFriends(std::string_view fbUids) { host().call("startGetFbFriends", fbUids); }

    static bool isMyFriend(std::string_view uid) { return host().call<bool>("isMyFriend", uid); }
    static bool isApplyingMe(std::string_view uid) { return host().call<bool>("isApplyingMe", uid); }
    static bool isBeingAppliedByMe(std::string_view uid) { return host().call<bool>("isBeingAppliedByMe", uid); }
    /// Without a star.
    static bool isMyPutongFriend(std::string_view uid) { return host().call<bool>("isMyPutongFriend", uid); }
    static bool isMyPutongFBFriend(std::string_view uid) { return host().call<bool>("isMyPutongFBFriend", uid); }
    static bool isMyStarFriend(std::string_view uid) { return host().call<bool>("isMyStarFriend", uid); }

    static void startAcceptApply(std::string_view uid) { host().call("startAcceptApply", uid); }
    static void startRejectApply(std::string_view uid) { host().call("startRejectApply", uid); }
    static void startApplyFriend(std::string_view uid) { host().call("startApplyFriend", uid); }
    static void startUpToStarFriend(std::string_view uid) { host().call("startUpToStarFriend", uid); }
    static void startFBUpToStarFriend(std::string_view uid, std::string_view fbUid, std::string_view fbName) {
        host().call("startFBUpToStarFriend", uid, fbUid, fbName);
    }
    static void startDownToNormalFriend(std::string_view uid) { host().call("startDownToNormalFriend", uid); }
    static void startDeleteFriend(std::string_view uid) { host().call("startDeleteFriend", uid); }
    static void startChangeDescription(std::string_view uid, std::string_view text) {
        host().call("startChangeDescription", uid, text);
    }

private:
    static HostRef host() { return HostRef::named("FriendsController"); }
    static Dictionary table(std::string_view name) { return host().call<Dictionary>("toTable", name).dictionary(name); }
};
