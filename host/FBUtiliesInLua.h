// The player's account at a social network.
#pragma once

#include "host/HostObject.h"
#include "host/Notification.h"

/// A dialog that shares something closed: 1 when the player shared it.
constexpr Notification MSG_FB_FEED_RESULT{"MFBFeedDialogResult"};
/// The player's friends there who play: an array of records with "id" and "name".
constexpr Notification MSG_FB_FRIENDS_LIST{"MFBFriendsList"};

class FBUtiliesInLua {
public:
    static bool fbIsLogin() { return host().call<bool>("fbIsLogin"); }
    static void fbLogin() { host().call("fbLogin"); }
    /// "MFBFriendsList" brings them on iOS; elsewhere they come under the stored key "installFriendsInfo".
    static void getFBFriendList() { host().call("getFBFriendList"); }
    /// Offers a text with a link and a picture to the player's friends; "MFBFeedDialogResult" tells how it ended.
    static void fbPublishFeedDialog(std::string_view name, std::string_view caption, std::string_view text,
                                    std::string_view link, std::string_view picture) {
        host().call("fbPublishFeedDialog", name, caption, text, link, picture, 1);
    }
    /// The same with a mark by which the network tells where it came from.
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
