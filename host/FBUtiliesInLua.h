// The player's account at a social network.
#pragma once

#include "host/HostObject.h"
#include "host/Notification.h"

/// A dialog that shares something closed: 1 when the player shared it.
constexpr Notification MSG_FB_FEED_RESULT{"MFBFeedDialogResult"};
/// A request to friends was sent.
constexpr Notification MSG_FB_ASKED_FOR_HELP{"MFBAskForHelpResult"};
/// The player has logged in there: "tmpFaceBook_uid", "tmpFaceBook_Name" and "tmpFaceBook_token" are stored.
constexpr Notification MSG_FB_LOGIN{"MFBLoginSucess"};
/// Who is logged in there is stored under this name.
constexpr Notification MSG_FB_USER{"FB_request_user_id"};
/// Friends there who could be invited: an array of records, or nothing when they are stored under "inviteFriends".
constexpr Notification MSG_FB_INVITE_FRIENDS{"MFBInviteFriends"};
/// Somebody there, "fId", asks for help with his treasure mine.
constexpr Notification MSG_FB_HELP_CHANGE{"msg_facebook_help_change"};
/// The player's friends there who play: an array of records with "id" and "name".
constexpr Notification MSG_FB_FRIENDS_LIST{"MFBFriendsList"};

class FBUtiliesInLua {
public:
    static bool fbIsLogin() { return host().call<bool>("fbIsLogin"); }
    /// False when the login can't start; "MFBLoginSucess" tells that it succeeded.
    static bool fbLogin() { return host().call<bool>("fbLogin"); }
    static void fbLogout() { host().call("fbLogout"); }
    /// "FB_request_user_id" answers.
    static void requestForMeInfo() { host().call("requestForMeInfo"); }
    /// "MFBInviteFriends" answers.
    static void inviteFriends() { host().call("inviteFriends"); }
    /// Sends friends a request with a message; without friends the network lets the player choose them.
    static void postFBSelectedFriendList(const Array& friends, std::string_view message) {
        host().call("postFBSelectedFriendList", friends, message);
    }
    /// The account there is in use: a login, an invitation, a request or a share is under way.
    static void setBusy(bool isBusy) { HostRef::named("GlobalData").set("isBind", isBusy); }
    /// "MFBFriendsList" brings them on iOS; elsewhere they come under the stored key "installFriendsInfo".
    static void getFBFriendList() { host().call("getFBFriendList"); }
    /// Offers a text with a link and a picture to the player's friends; "MFBFeedDialogResult" tells how it ended. By `ref`
    /// the network tells where it came from.
    static void fbPublishFeedDialog(std::string_view name, std::string_view caption, std::string_view text,
                                    std::string_view link, std::string_view picture, std::string_view ref) {
        host().call("fbPublishFeedDialog", name, caption, text, link, picture, 1, ref);
    }
    /// The chest of a quest stage was looked into, or emptied.
    static void addEvent_questStageRd_pop() { host().call("addEvent_questStageRd_pop"); }
    static void addEvent_questStageRd_click() { host().call("addEvent_questStageRd_click"); }

private:
    static HostRef host() { return HostRef::named("FBUtiliesInLua"); }
};
