// `FriendsController`: the player's friends, what he asks of others, the letters between them, and the profiles of
// other players. The friends at Facebook are found there, too.
#include "host/FriendsController.h"

#include "host/FBUtiliesInLua.h"
#include "host/Json.h"
#include "host/KeyValueStore.h"
#include "host/PlayerInfo.h"
#include "local/Dialogs.h"
#include "local/GameServer.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/PopupStack.h"
#include "local/Tables.h"
#include "local/game/WorldTiles.h"

namespace {

constexpr const char* kCommands[] = {"friend.accept", "friend.reject", "friend.apply", "friend.star",
                                     "friend.unstar", "friend.remove", "friend.remark"};
/// How the uid of a lord on the map begins; his tile follows.
constexpr std::string_view kOnMap = "wild";

/// The popup that opens at a lord's head: his profile. Whose it is is told after it was made.
class LordPopup : public HostList {
public:
    // Held by a shared pointer, because the popup writes it and the callback that builds the rows
    // reads it.
    struct Lord {
        std::string uid, name;
    };
    LordPopup(LocalHost& host, const std::shared_ptr<Lord>& lord, Rows rows)
        : HostList(host, host.text("108721"), std::move(rows)), lord_(lord) {}
    // The callback sees the new lord through the shared pointer, so the refresh after the
    // assignment is what brings his rows up.
    void show(const Lord& lord) {
        *lord_ = lord;
        refresh();
    }

private:
    std::shared_ptr<Lord> lord_;
};

// Keeps the friends in `data`, where `m_data` maps a uid to a player's record and the field
// `relation` says what he is to the player. Questions are offered by name and read these maps;
// changes go through `ask`, which alters them only after the server's reply and then posts a
// notification. Profiles are put together by `playerOf` from whichever source knows the uid, so
// they also work for strangers.
class Friends : public LocalObject {
public:
    explicit Friends(LocalHost& host) : LocalObject("FriendsController"), host_(host) {
        // The maps are put in place empty before anything else, since the methods below read and
        // write them directly inside `data`.
        for (const char* map : {"m_data", "m_fbData", "fbInfo", "lastMailMap", "letters", "facebook", "applied"})
            data.set(map, Dictionary());
        for (const char* flag : {"m_bOpen", "m_isDataInit", "m_isHasFriendsViewPop", "isFaceBookOpen"})
            data.set(flag, false);
        // The three relations exclude one another, as a record holds just one. This asks for any
        // of them, and the next three ask for one each.
        offer("isMyFriend", [this](const std::string& uid) {
            return is(uid, {FRIEND_FRIEND, FRIEND_FAVO, FRIEND_FACEBOOK});
        });
        offer("isMyPutongFriend", [this](const std::string& uid) { return is(uid, {FRIEND_FRIEND}); });
        offer("isMyStarFriend", [this](const std::string& uid) { return is(uid, {FRIEND_FAVO}); });
        offer("isMyPutongFBFriend", [this](const std::string& uid) { return is(uid, {FRIEND_FACEBOOK}); });
        offer("isApplyingMe", [this](const std::string& uid) { return is(uid, {FRIEND_AUDITING}); });
        offer("isBeingAppliedByMe", [this](const std::string& uid) { return data.dictionary("applied").has(uid); });
        // These names can be called but do nothing: no state about seen requests is kept here.
        order("resetLocalSeenApply", [] {});
        order("checkHasNewApplyForMe", [] {});
        order("startGetFriendsData", [this] {
            // The flag is set before the notification, so a listener that looks at it finds the
            // data ready. The answer comes later, not within the call, so the caller can finish
            // first.
            host_.answerLater([this] {
                data.set("m_isDataInit", true);
                host_.postNotification(MSG_FRIENDS_LAST_MAIL);
            });
        });
        addChanges();
        addFacebook();
        offer("openProfile", &Friends::openProfile);
        offer("playerOf", &Friends::playerOf);
        // The screen knows only a name, so the uid is searched among the friends. For a name not
        // found there the uid is empty.
        offer("writeLetter", [this](const Dictionary& screen) {
            const std::string name = screen.text("param");
            writeLetter(uidOf(name), name);
        });
        offer("showLord", &Friends::showLord);
        // With sample data there is no server that knows these commands, so each is answered with
        // an empty reply, and `ask` goes on to make the change itself.
        if (!host_.hasSampleData()) return;
        for (const char* command : kCommands)
            host_.server().handle(command, [](const Dictionary&) { return Dictionary(); });
    }

    /// The last letter of each.
    void findLetters(const Array& uids) {
        // Copies the letters of the wanted uids into `lastMailMap`. A uid without a letter is
        // skipped, but the notification is posted even if none was found, so that whoever waits
        // for it goes on.
        host_.answerLater([this, uids] {
            for (const Value& uid : uids) {
                const Value letter = data.dictionary("letters")[uid.text()];
                if (letter) data.dictionary("lastMailMap").set(uid.text(), letter);
            }
            host_.postNotification(MSG_FRIENDS_LAST_MAIL);
        });
    }

    std::shared_ptr<LordPopup> createPopup() {
        // The popup is made before its lord is known, so it starts with an empty one and no rows
        // until `show` fills him in. A lord whom `playerOf` does not know gets a single row with
        // his name and the default picture.
        const auto lord = std::make_shared<LordPopup::Lord>();
        return std::make_shared<LordPopup>(host_, lord, [this, lord]() -> std::vector<HostListRow> {
            if (lord->uid.empty()) return {};
            if (!playerOf(lord->uid).empty()) return profileOf(lord->uid);
            return {{lord->uid, "g044.png", lord->name, ""}};
        });
    }

    void writeLetter(const std::string& uid, const std::string& name) {
        DialogContent letter;
        letter.title = name;
        // The dialog shows the last letter exchanged, or an opening line with the name if there is
        // none.
        const std::string last = data.dictionary("letters").text(uid);
        letter.text = last.empty() ? host_.text("host_letter", name) : last;
        letter.yesTitle = host_.text("host_letter_send");
        letter.input = "";
        letter.cancel = true;
        // The typed text is the second value of the answer. A short answer or an empty text sends
        // nothing, but the notification is posted in either case, because the screen behind waits
        // for the return.
        letter.yes = Function([this, uid](const Values& answer) -> Value {
            constexpr std::size_t kText = 1;
            if (answer.size() > kText && !answer[kText].text().empty()) sendLetter(uid, answer[kText].text());
            host_.postNotification(MSG_FRIENDS_BACK_FROM_MAIL);
            return {};
        });
        host_.dialogs().show(letter);
    }

private:
    /// The player's own words are told from those of his friend.
    void sendLetter(const std::string& uid, const std::string& text) {
        // One letter is kept for each uid, so this replaces what the friend wrote last.
        // `lastMailMap` shows it only after the next `findLetters`.
        data.dictionary("letters").set(uid, host_.text("host_letter_own", text));
        host_.hint(host_.text("host_letter_sent"));
    }

    FriendRelation relationOf(const std::string& uid) const {
        return static_cast<FriendRelation>(data.dictionary("m_data").dictionary(uid).integer("relation"));
    }
    bool is(const std::string& uid, std::initializer_list<FriendRelation> relations) const {
        // Whether the uid is there is asked first, so somebody unknown matches no relation,
        // whatever number `relationOf` would read for him.
        return data.dictionary("m_data").has(uid) && std::ranges::find(relations, relationOf(uid)) != relations.end();
    }
    void setRelation(const std::string& uid, FriendRelation relation) {
        // Changes the record in place and expects it to be there; each caller makes sure with `is`
        // beforehand.
        data.dictionary("m_data").dictionary(uid).set("relation", int{relation});
    }

    /// Whoever asked hears of the answer, also of a refusal: his buttons wait for it.
    void ask(const char* command, const std::string& uid, Notification answered, std::function<void()> change,
             const Dictionary& more = {}) {
        // A dictionary shares its contents, so the uid is put into a copy and the caller's
        // parameters stay as they were.
        Dictionary params = more.copy();
        params.set("uid", uid);
        host_.server().send(command, params,
                            [this, uid, answered, change = std::move(change)](const Dictionary& reply) {
                                // `tellRefusal` shows a refusal and reports it; only without one
                                // is `change` run. The notification comes after the change, so
                                // listeners already read the new state.
                                if (!host_.tellRefusal(reply)) change();
                                host_.postNotification(answered, uid);
                            });
    }

    void addChanges() {
        // The orders in this method share one pattern: a command, the notification that answers
        // it, and the change to make on success. Most changes test the relation again when the
        // reply comes, as it may have changed since the command was sent; accepting, for instance,
        // does nothing if the request is gone by then.
        order("startAcceptApply", [this](const std::string& uid) {
            ask("friend.accept", uid, ACCEPT_FRIEND_APPLY_SUC, [this, uid] {
                if (is(uid, {FRIEND_AUDITING})) setRelation(uid, FRIEND_FRIEND);
            });
        });
        order("startRejectApply", [this](const std::string& uid) {
            ask("friend.reject", uid, REJECT_APPLY_SUC, [this, uid] {
                if (is(uid, {FRIEND_AUDITING})) data.dictionary("m_data").remove(uid);
            });
        });
        order("startApplyFriend", [this](const std::string& uid) {
            ask("friend.apply", uid, APPLY_FRIEND_SEND_SUC, [this, uid] {
                // The request is noted first and accepted in a later step, so `isBeingAppliedByMe`
                // is true in between.
                data.dictionary("applied").set(uid, true);
                host_.answerLater([this, uid] { beAccepted(uid); });
            });
        });
        order("startUpToStarFriend", [this](const std::string& uid) { star(uid); });
        order("startFBUpToStarFriend",
              [this](const std::string& uid, const std::string&, const std::string&) { star(uid); });
        order("startDownToNormalFriend", [this](const std::string& uid) {
            ask("friend.unstar", uid, DOWN_FRIEND_NORMAL_SUC, [this, uid] {
                // The star replaced the former relation, so it is worked out again: a record with
                // a Facebook id goes back to `FRIEND_FACEBOOK`, one without to `FRIEND_FRIEND`.
                const bool isFromFacebook = !data.dictionary("m_data").dictionary(uid).text("fbUid").empty();
                if (is(uid, {FRIEND_FAVO})) setRelation(uid, isFromFacebook ? FRIEND_FACEBOOK : FRIEND_FRIEND);
            });
        });
        order("startDeleteFriend", [this](const std::string& uid) {
            ask("friend.remove", uid, DELETE_FRIEND_SUC, [this, uid] { data.dictionary("m_data").remove(uid); });
        });
        order("startChangeDescription", [this](const std::string& uid, const std::string& text) {
            ask("friend.remark", uid, FRIEND_DESC_CHANGE_SUC,
                [this, uid, text] {
                    // The friend may have been removed before the reply came, so the remark is
                    // written only if he is still found.
                    const FriendInfo player = FriendsController::find(uid);
                    if (player) player.set("description", text);
                },
                {{"description", text}});
        });
    }
    void star(const std::string& uid) {
        ask("friend.star", uid, UP_FRIEND_STAR_SUC, [this, uid] {
            // Only a plain or a Facebook friend can be raised; somebody who is still asking, or
            // already has a star, is left as he is.
            if (is(uid, {FRIEND_FRIEND, FRIEND_FACEBOOK})) setRelation(uid, FRIEND_FAVO);
        });
    }
    /// Everybody here likes the player.
    void beAccepted(const std::string& uid) {
        Dictionary player = playerOf(uid);
        // The request is taken off before the checks, so it does not stay open when the player is
        // unknown or is a friend by now.
        data.dictionary("applied").remove(uid);
        if (player.empty() || is(uid, {FRIEND_FRIEND, FRIEND_FAVO, FRIEND_FACEBOOK})) return;
        // The record may be the very one in `m_fbData`, so the relation and the mark as new are
        // set on a copy.
        player = player.copy();
        player.set("relation", int{player.text("fbUid").empty() ? FRIEND_FRIEND : FRIEND_FACEBOOK});
        player.set("isNew", true);
        data.dictionary("m_data").set(uid, player);
        host_.hint(host_.text("host_friend_accepted", player.text("name")));
        host_.postNotification(RECEIVE_MY_APPLY_ACCEPTED_PUSH, uid);
    }

    void addFacebook() {
        offer("isfbUidAddToFamily", [this](const std::string& fbUid) {
            for (const auto& [uid, player] : data.dictionary("m_data").records()) {
                if (player.text("fbUid") == fbUid) return true;
            }
            return false;
        });
        order("startGetFbFriends", [this](const std::string& fbUids) {
            host_.answerLater([this, fbUids] {
                for (const auto& [fbUid, player] : data.dictionary("facebook")) {
                    // Bars around both sides make only whole ids match: "12" is not found in
                    // "112|123", because "|12|" does not occur in "|112|123|".
                    if (("|" + fbUids + "|").find("|" + fbUid + "|") != std::string::npos)
                        data.dictionary("m_fbData").set(player.dictionary().text("uid"), player);
                }
                host_.postNotification(MSG_FRIENDS_LAST_MAIL);
            });
        });
        offer("friendsAtFacebook", &Friends::friendsAtFacebook);
        // This order belongs to another object, but is answered here because the friends are known
        // here. The list is stored as JSON before it is posted, so a listener can read either.
        host_.object("FBUtiliesInLua")->order("getFBFriendList", [this] {
            host_.answerLater([this] {
                Array friends;
                for (const auto& [fbUid, player] : friendsAtFacebook().records())
                    friends.add(Dictionary{{"id", fbUid}, {"name", player.text("name")}});
                KeyValueStore::set("installFriendsInfo", json::write(friends));
                host_.postNotification(MSG_FB_FRIENDS_LIST, friends);
            });
        });
    }

    /// Those who play, by their ids there: friends here, and others.
    Dictionary friendsAtFacebook() const {
        // Works on a copy, so the additions do not end up in `facebook`. Records from `m_data`
        // come second and replace those with the same Facebook id, so a friend appears with his
        // current relation.
        Dictionary friends = data.dictionary("facebook").copy();
        for (const auto& [uid, player] : data.dictionary("m_data")) {
            const std::string fbUid = player.dictionary().text("fbUid");
            if (!fbUid.empty()) friends.set(fbUid, player);
        }
        return friends;
    }

    /// A friend, somebody from the rankings, a lord of this device, one whose city stands on the map, or one whose hero is
    /// a prisoner.
    Dictionary playerOf(const std::string& uid) const {
        // The sources are tried in a fixed order, and the first that knows the uid wins. Friends
        // come first, as only their records carry a real relation and remark; the others are
        // brought into the same form by `strangerOf`.
        for (const char* friends : {"m_data", "m_fbData"}) {
            if (data.dictionary(friends).has(uid)) return data.dictionary(friends).dictionary(uid);
        }
        for (const Dictionary& row :
             host_.server().ask("flower.ranking", {}).dictionary().array("rankGlobal").records()) {
            if (row.text("uid") == uid) return strangerOf(row);
        }
        const Dictionary& game = host_.object("GameController")->data;
        // For a lord of this device the account names his zone, and the server entry of that zone
        // gives the server's id.
        if (const Dictionary account = game.dictionary("accounts").dictionary(uid); !account.empty()) {
            const Dictionary kingdom = game.dictionary("servers").dictionary(account.text("zone")).dictionary("player");
            return strangerOf(
                {{"uid", uid}, {"serverId", kingdom["selfServerId"]}, {"name", account.dictionary("player")["name"]}});
        }
        const Dictionary city = cityOf(uid), lord = city.dictionary("getPlayerInfo");
        // The tile found must really belong to this uid; if it is empty or has another owner, the
        // prisoners are the last place to look.
        if (lord.empty() || lord.text("uid") != uid) return ownerOfPrisoner(uid);
        // The city stands on the player's own map, so his server id is used for its owner, too.
        return strangerOf({{"uid", uid},
                           {"serverId", host_.player().record()["selfServerId"]},
                           {"name", city["name"]},
                           {"abbr", lord["abbr"]},
                           {"castle", city["level"]}});
    }
    static Dictionary cityOf(const std::string& uid) {
        // The number after the prefix is the index of the tile: "wild1234" asks for tile 1234. Any
        // other uid is searched through all tiles at home, which costs more.
        if (uid.starts_with(kOnMap))
            return HostRef::named("WorldController")
                .call<Dictionary>("getCityInfoByIndex", Value(uid.substr(kOnMap.size())).integer());
        for (const auto& [index, tile] : tilesAtHome().records()) {
            if (tile.dictionary("getPlayerInfo").text("uid") == uid) return tile;
        }
        return {};
    }
    // A prisoner's row tells just the owner's name and alliance, so the profile has no castle
    // level. An empty result here means that the uid is unknown everywhere.
    Dictionary ownerOfPrisoner(const std::string& uid) const {
        for (const Dictionary& hero :
             host_.server().ask("robgeneral.openprison", {}).dictionary().array("prisonlist").records()) {
            if (hero.text("owneruid") == uid)
                return strangerOf({{"uid", uid}, {"name", hero["ownername"]}, {"abbr", hero["alliancename"]}});
        }
        return {};
    }
    // Gives a stranger the same fields as a friend's record, so the profile and `beAccepted` need
    // not tell them apart. Text and numbers missing in the source get defaults, while the castle
    // level and the power are passed on as they are and can be absent.
    static Dictionary strangerOf(const Dictionary& player) {
        return {{"uid", player["uid"]},
                {"relation", 0},
                {"serverId", player.integer("serverId")},
                {"online", 1},
                {"name", player["name"]},
                {"abbr", player.text("abbr")},
                {"allianceId", player.text("abbr")},
                {"description", ""},
                {"fbUid", ""},
                {"mainBuildingLevel", player["castle"]},
                {"power", player["power"]},
                {"pic", player.text("pic")},
                {"picVer", player.integer("picVer")},
                {"isNew", false}};
    }
    std::string uidOf(const std::string& name) const {
        // Names need not be unique: the first friend with this name is taken.
        for (const auto& [uid, player] : data.dictionary("m_data").records()) {
            if (player.text("name") == name) return uid;
        }
        return {};
    }

    /// False for somebody of whom nothing is known.
    bool openProfile(const std::string& uid) {
        const Dictionary player = playerOf(uid);
        if (player.empty()) return false;
        // The title is fixed now, but the rows look the player up again on each refresh, so a
        // changed relation shows.
        HostList::open(host_, player.text("name"), [this, uid] { return profileOf(uid); });
        return true;
    }
    /// The lord's page of somebody, or the player's own: his profile, or his talents.
    bool showLord(const Dictionary& screen) {
        // A uid goes before everything else. Without one, only the name "GeneralsPopupView" leads
        // to the talents; any other opens the player's own profile.
        if (screen.has("uid")) return openProfile(screen.text("uid"));
        if (screen.text("name") != "GeneralsPopupView") return openProfile(GlobalData::playerInfo().uid());
        host_.fireEvent("open_GeneralSkillListPopUpView", Dictionary());
        return true;
    }
    /// What the player wears and his medals, as far as his settings let others see them.
    void addHonours(std::vector<HostListRow>& rows) const {
        // `nameOf` gives an empty name for a thing that should not be shown. If no names are left,
        // the whole row is dropped. The name of the setting also serves as the row's id.
        const auto add = [&](const char* setting, const char* picture, const char* title, const Value& things,
                             auto nameOf) {
            // A setting that was never stored counts as allowed.
            if (!host_.player().record().boolean(setting, true)) return;
            std::string names;
            for (const auto& [id, thing] : things.dictionary().records()) {
                const std::string name = nameOf(thing);
                if (!name.empty()) names += (names.empty() ? "" : ", ") + name;
            }
            if (!names.empty()) rows.push_back({setting, picture, host_.text(title), names});
        };
        add("showEquip", "item_equip_helmet_2.png", "host_profile_gear",
            HostRef::named("EquipmentController").get("equipments"), [this](const Dictionary& piece) {
                // A piece worn by a hero has a hero id and is not counted as the lord's.
                const bool isOnLord = piece.boolean("getBeOn") && piece.text("getHeroId").empty();
                return isOnLord ? host_.text(piece.text("getName")) : "";
            });
        add("shouldShowMedal", "medal_star.png", "host_profile_medals",
            HostRef::named("AchievementController").get("m_myMedalInfos"),
            [](const Dictionary& medal) { return medal.boolean("hasGet") ? medal.text("name") : ""; });
    }
    std::vector<HostListRow> profileOf(const std::string& uid) {
        const Dictionary player = playerOf(uid);
        // The alliance is put in brackets before the name, as in "(NTH)Bram"; without one there
        // are no empty brackets.
        const std::string name = player.text("name"),
                          alliance = player.text("abbr").empty() ? "" : "(" + player.text("abbr") + ")";
        const std::string picture = player.text("pic").empty() ? "g044.png" : player.text("pic") + ".png";
        // Wraps a button's action so that the profile closes first. The other way round,
        // `removeTop` would take away the screen that the action has just opened.
        const auto leave = [this](auto then) {
            return [this, then] {
                host_.popups().removeTop();
                then();
            };
        };
        const int flowers = HostRef::named("GeneralManager").call<int>("flowersOf", uid);
        std::vector<HostListRow> rows{
            {uid, picture, alliance + name,
             player["mainBuildingLevel"] ? host_.text("host_profile_castle", player["mainBuildingLevel"]) : ""}};
        const std::string flowerText = host_.text("host_profile_flowers", flowers);
        // The player's own profile ends here: he reads his flowers and sees his honours, but
        // cannot write to, befriend, block or report himself.
        if (uid == host_.player().record().text("uid")) {
            rows.push_back({"flowers", "icon_flower.png", flowerText, "", host_.text("host_read"),
                            leave([this] { host_.fireEvent("open_PlayerFlowerView"); })});
            addHonours(rows);
            return rows;
        }
        rows.push_back({"flowers", "icon_flower.png", flowerText, "", host_.text("host_profile_give"),
                        leave([this, player, flowers] {
                            // The flower screen gets the whole set of fields, so it need not look
                            // up a stranger itself. The number of flowers is the one from when the
                            // rows were built.
                            host_.fireEvent("open_GiveFlowerView", Dictionary{{"uid", player["uid"]},
                                                                              {"name", player["name"]},
                                                                              {"abbr", player["abbr"]},
                                                                              {"pic", player["pic"]},
                                                                              {"picVer", player["picVer"]},
                                                                              {"flowerNum", flowers},
                                                                              {"serverId", player["serverId"]}});
                        })});
        rows.push_back({"letter", "icon_mail.png", host_.text("101380"), "", host_.text("host_profile_write"),
                        leave([this, uid, name] { writeLetter(uid, name); })});
        const bool isFriend = is(uid, {FRIEND_FRIEND, FRIEND_FAVO, FRIEND_FACEBOOK});
        // A friend gets the row without a button; for others it offers the request. Somebody whose
        // own request is waiting counts as one of the others here.
        if (isFriend) rows.push_back({"friend", "icon_heart.png", host_.text("host_profile_friend"), ""});
        else
            rows.push_back({"friend", "icon_heart.png", host_.text("host_profile_befriend"), "", host_.text("132100"),
                            leave([uid] { FriendsController::startApplyFriend(uid); })});
        // Read once for the title and the action, so the button does what it says. Blocking hands
        // over the whole record, while lifting it needs just the uid.
        const bool isBlocked = HostRef::named("ChatController").call<bool>("isBlocked", uid);
        rows.push_back({"block", "icon_lock.png", host_.text("host_profile_block"), "",
                        host_.text(isBlocked ? "105315" : "host_profile_block_btn"), leave([uid, player, isBlocked] {
                            if (isBlocked) HostRef::named("ChatController").call("unblock", uid);
                            else HostRef::named("ChatController").call("block", player);
                        })});
        rows.push_back({"report", "icon_scroll.png", host_.text("host_profile_report"), "",
                        host_.text("host_profile_report_btn"), leave([this, uid, name] {
                            host_.fireEvent("open_jubaoview", Dictionary{{"uid", uid}, {"name", name}});
                        })});
        return rows;
    }

    LocalHost& host_;
};

}  // namespace

static void addFriends(LocalHost& host) {
    const auto friends = std::make_shared<Friends>(host);
    // The host gets the shared pointer, while the orders below hold only a raw one. They are valid
    // as long as the host keeps the object.
    host.add(friends);
    auto popups = std::make_shared<LocalObject>("PlayerInfoBtnPopUpView");
    // Making and filling the popup are two calls: `create` gives one without a lord, and
    // `InitCommonBtns` gets it back together with the name and uid. Until then it has no rows.
    popups->order("create", [friends = friends.get()] { return friends->createPopup(); });
    popups->order("InitCommonBtns",
                  [](const std::shared_ptr<LordPopup>& popup, const std::string& name, const std::string& uid) {
                      // The name comes first in the call, but the uid is first in `Lord`, so they
                      // change places here. A missing popup is passed over.
                      if (popup) popup->show({uid, name});
                  });
    // The profile offers flowers by itself.
    popups->order("setFlowerBtn", [](const NodePtr&, const std::string&, int, double) {});
    host.add(popups);
    const auto mails = host.object("MailController");
    mails->order("getFriendMailByUids", [friends = friends.get()](const Array& uids) { friends->findLetters(uids); });
    // Here, too, the name comes before the uid, the reverse of `writeLetter`. Both are strings, so
    // a mix-up would compile and file the letter under the name.
    mails->order("openMailDialogViewFirst", [friends = friends.get()](const std::string& name, const std::string& uid) {
        friends->writeLetter(uid, name);
    });
}

static const LocalPart part(addFriends);
