// `FBUtiliesInLua`: the player's account at Facebook, and what he asks of his friends there.
#include "host/FBUtiliesInLua.h"

#include <memory>
#include <set>

#include "engine/Sprite.h"
#include "host/Json.h"
#include "host/KeyValueStore.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"

namespace {

/// Everybody here has an account there.
Dictionary accountOf(LocalHost& host) {
    // The id is made from the player's own, so uid 12 is "fb_12" at login and again when the
    // information is asked for.
    const Dictionary player = host.player().record();
    return {{"id", "fb_" + player.text("uid")}, {"name", player["name"]}};
}

void logIn(LocalHost& host) {
    const Dictionary account = accountOf(host);
    // The values are stored before the notification is posted, because it carries none of them:
    // listeners have to read them from the store.
    KeyValueStore::set("tmpFaceBook_uid", account["id"]);
    KeyValueStore::set("tmpFaceBook_Name", account["name"]);
    KeyValueStore::set("tmpFaceBook_token", "sample");
    host.hint(host.text("host_fb_logged_in"));
    host.postNotification(MSG_FB_LOGIN);
}

/// Whom to ask: those who play, and those who could.
void showInvitation(LocalHost& host, const Array& friends) {
    // Kept outside the function that builds the rows, so that a rebuilt list still knows who was
    // asked. Each press holds a share in it; opening the invitation again starts with an empty
    // set.
    const auto asked = std::make_shared<std::set<std::string>>();
    HostList::open(host, host.text("host_fb_invite"), [&host, friends, asked] {
        std::vector<HostListRow> rows;
        const Dictionary players = HostRef::named("FriendsController").call<Dictionary>("friendsAtFacebook");
        for (const Dictionary& each : friends.records()) {
            const std::string id = each.text("id");
            const bool plays = each.text("flag") == "1", isAsked = asked->contains(id);
            // Pictures are known for those among `friendsAtFacebook`; the rest get the stock
            // picture.
            const std::string head = players.dictionary(id).text("pic");
            HostListRow row{id, head.empty() ? "g044.png" : head + ".png", each.text("name"),
                            host.text(plays ? "host_fb_plays" : "host_fb_elsewhere")};
            // A friend who was asked has a text in place of the button.
            if (isAsked) row.text = host.text("host_fb_asked");
            else row.button = host.text(plays ? "host_fb_ask" : "host_fb_invite_one");
            row.press = [&host, asked, id] {
                // Noted at once, ahead of the answer, so that rows built in between already show
                // it.
                asked->insert(id);
                host.answerLater([&host] { host.postNotification(MSG_FB_ASKED_FOR_HELP); });
            };
            rows.push_back(row);
        }
        return rows;
    });
}

void addSocialNetwork(LocalHost& host) {
    const auto bridge = host.object("FBUtiliesInLua");
    // The handlers below are kept by this very object, so they hold a plain pointer: a shared one
    // would keep it alive for ever. Answers still under way use it too, so it must outlive them.
    LocalObject* const own = bridge.get();
    own->order("fbLogin", [&host, own] {
        // The state changes at once and the caller gets true at once, while the stored account and
        // the notification follow with the later answer.
        own->data.set("fbIsLogin", true);
        host.answerLater([&host] { logIn(host); });
        return true;
    });
    own->order("fbLogout", [own] { own->data.set("fbIsLogin", false); });
    own->order("requestForMeInfo", [&host] {
        host.answerLater([&host] {
            // The id is stored under the notification's own text, so a listener finds it by the
            // name it was called with.
            KeyValueStore::set(MSG_FB_USER.text(), accountOf(host)["id"]);
            host.postNotification(MSG_FB_USER);
        });
    });
    own->order("inviteFriends", [&host, own] {
        host.answerLater([&host, own] {
            // The friends travel through the store as JSON and the notification only says that
            // they are there, so the writing has to come first.
            KeyValueStore::set("inviteFriends", json::write(own->data["invitable"]));
            host.postNotification(MSG_FB_INVITE_FRIENDS);
        });
    });
    // The chosen friends and the text are not looked at: any selection is answered as asked.
    own->order("postFBSelectedFriendList", [&host](const Array&, const std::string&) {
        host.answerLater([&host] { host.postNotification(MSG_FB_ASKED_FOR_HELP); });
    });
    own->order("fbPublishFeedDialog",
               [&host](const Value&) { host.answerLater([&host] { host.postNotification(MSG_FB_FEED_RESULT, 1); }); });
    own->order("showInvitation", [&host](const Dictionary& screen) { showInvitation(host, screen.array("param")); });

    const auto pictures = std::make_shared<LocalObject>("LoadWebImg");
    // An empty node takes the place of the picture until setLoadURL puts a sprite into it. The
    // sprite comes from the game's own images, and the address serves only to tell whose picture
    // is meant.
    pictures->offer("create", [] { return Node::create(); });
    pictures->offer("setLoadURL", [](const NodePtr& picture, const std::string& address) {
        constexpr float kSide = 50;
        for (const auto& [id, player] :
             HostRef::named("FriendsController").call<Dictionary>("friendsAtFacebook").records()) {
            const std::string head = player.text("pic");
            // The id must stand between slashes, so that 12 matches "/12/" but not "/123/". An
            // address that names no known friend leaves the node empty.
            if (head.empty() || address.find("/" + id + "/") == std::string::npos) continue;
            const auto sprite = Sprite::create(head + ".png");
            // Scaled by width alone: a picture 100 wide is halved, and its height shrinks by the
            // same factor.
            sprite->setScale(kSide / sprite->getContentSize().width);
            picture->addChild(sprite);
        }
    });
    host.add(pictures);
}

const LocalPart part(addSocialNetwork);

}  // namespace
