// `ChatController` and `ChatView`: what players tell each other, what they write about alliances, and whose words the
// player doesn't want to read.
#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Lang.h"
#include "host/HostObject.h"
#include "host/Json.h"
#include "local/Dialogs.h"
#include "local/GameServer.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/Timers.h"

namespace {

/// Blocked players as the server holds them. The client knows them once it has asked.
class BlockList {
public:
    explicit BlockList(LocalHost& host) : host_(host) {}

    bool holds(const std::string& uid) const { return !blockOf(uid).empty(); }

    // Hands the client the whole list instead of a change. The event comes last, so whoever
    // listens finds the flag and the list already set.
    void tell() {
        host_.answerLater([this] {
            Dictionary known = host_.object("GlobalData")->data;
            known.set("isChatShieldGetInfo", true);
            Array list;
            for (const auto& [uuid, block] : blocks()) list.add(block);
            known.set("getChatShieldArray", list);
            host_.fireEvent("refresh_ShieldUnLockPage");
        });
    }

    // Does nothing for a player who is blocked already. The key is made from the uid: player 12 is
    // held as block_12.
    void block(const Dictionary& player) {
        const std::string uid = player.text("uid");
        if (holds(uid)) return;
        const std::string uuid = "block_" + uid;
        blocks().set(uuid, Dictionary{{"uuid", uuid},
                                      {"uid", uid},
                                      {"name", player["name"]},
                                      {"abbr", player.text("abbr")},
                                      {"power", player.number("power")},
                                      {"pic", player.text("pic")},
                                      {"picVer", player.integer("picVer")}});
        host_.hint(host_.text("host_blocked", player["name"]));
        tell();
    }
    // Takes the uuid of the block, not the player's uid. The record is fetched before it is
    // removed, because the hint needs its name; an unknown uuid changes nothing.
    void free(const std::string& uuid) {
        const Dictionary freed = blocks().dictionary(uuid);
        if (freed.empty()) return;
        blocks().remove(uuid);
        host_.hint(host_.text("host_unblocked", freed["name"]));
        tell();
    }
    void freePlayer(const std::string& uid) { free(blockOf(uid).text("uuid")); }

private:
    // Both block and free write through what this returns, so it has to be the stored dictionary
    // itself and no copy.
    Dictionary blocks() const { return host_.object("ChatController")->data.dictionary("blocked"); }
    // Compares the uid in the records instead of building the key, so a block stored under some
    // other uuid is found too.
    Dictionary blockOf(const std::string& uid) const {
        for (const auto& [uuid, block] : blocks().records()) {
            if (block.text("uid") == uid) return block;
        }
        return {};
    }

    LocalHost& host_;
};

std::string pictureOf(const Dictionary& writer) {
    const std::string picture = writer.text("pic");
    return (picture.empty() ? "g044" : picture) + ".png";
}

/// What is said in the chat: `lines`, each with the event that a tap on it raises.
class Lines {
public:
    explicit Lines(LocalHost& host) : host_(host) {}

    /// The player sees that it went out.
    void say(const std::string& text, std::string_view event = {}, const Value& data = {}) {
        host_.hint(getLang("host_chat_line", text));
        // The line keeps the name and picture the player has now. It goes to the end, so the lines
        // are held oldest first.
        held().add(Dictionary{{"name", host_.player().record()["name"]},
                              {"pic", host_.player().record()["pic"]},
                              {"text", text},
                              {"event", event},
                              {"data", data}});
    }
    // The type picks the event and the part of the attachment that goes with it; a type without an
    // event goes out as plain text.
    void share(int type, const std::string& text, const Value& attachment);

    /// The latest stands first.
    void open() const {
        HostList::open(host_, host_.text("host_chat"), [this] { return rows(); });
    }

private:
    Array held() const { return host_.object("ChatController")->data.array("lines"); }

    std::vector<HostListRow> rows() const {
        std::vector<HostListRow> rows;
        for (const Dictionary& line : held().records()) {
            const std::string event = line.text("event");
            // The id is the line's place counted from the oldest, line0, line1 and so on. It stays
            // the same when new lines follow, because the order is turned round only afterwards. A
            // line without an event gets an empty button text. The press captures the host and
            // copies of event and line, so it doesn't need this object.
            rows.push_back({"line" + std::to_string(rows.size()), pictureOf(line), line.text("name"), line.text("text"),
                            event.empty() ? "" : host_.text("host_open"),
                            [&host = host_, event, line] { host.fireEvent(event, line["data"]); }});
        }
        std::ranges::reverse(rows);
        return rows;
    }

    LocalHost& host_;
};

/// What belongs to it came along for whoever taps on it.
void Lines::share(int type, const std::string& text, const Value& attachment) {
    constexpr int kReport = 5, kDragon = 30, kEvent = 32;
    const Array action = attachment.dictionary().array("actionArgs");
    if (type == kReport) {
        say(text, "open_DetectMailPopupView", Dictionary{{"mailUid", attachment.dictionary()["reportUid"]}});
    } else if (type == kEvent) {
        say(text, "shareCommonMsg", action);
    } else if (type == kDragon) {
        Dictionary dragon;
        std::size_t i = 0;
        // The arguments have no names and are told apart by place alone: the first becomes baseId,
        // the second itemId, the eighth skillLv. So the order of these keys must not change.
        for (const char* key : {"baseId", "itemId", "fromShare", "power", "owner", "name", "skill", "skillLv"})
            dragon.set(key, action[i++]);
        say(text, "open_DragonPreview_New", dragon);
    } else {
        say(text);
    }
}

/// What is written about alliances. The latest stands first.
class Comments {
public:
    Comments(LocalHost& host, std::shared_ptr<BlockList> blocked) : host_(host), blocked_(std::move(blocked)) {}

    // Builds a board whose rows can refresh it. The rows need the board and the board needs the
    // rows, so refresh looks into a holder that is filled only after the board exists.
    NodePtr boardOf(const std::string& alliance) {
        struct Board : HostList {
            using HostList::HostList;
            using HostList::refresh;
        };
        // Weak, because the board holds the function for its rows, that holds refresh, and refresh
        // holds this; an owning pointer would keep the board alive for good. Once the board is
        // gone, refresh does nothing.
        const auto shown = std::make_shared<std::weak_ptr<Board>>();
        const auto refresh = [shown] {
            if (const auto board = shown->lock()) board->refresh();
        };
        const auto board = std::make_shared<Board>(host_, host_.text("115929"),
                                                   [this, alliance, refresh] { return rows(alliance, refresh); });
        *shown = board;
        return board;
    }

private:
    Dictionary boards() const { return host_.object("ChatView")->data.dictionary("comments"); }
    Array comments(const std::string& alliance) const {
        // An alliance without a list of its own shows the one under the star. The first comment
        // written there copies it: with three under the star, the alliance then holds four and the
        // star still three.
        return boards()[boards().has(alliance) ? alliance : "*"].array();
    }

    /// His country's flag stands beside the player's own words, unless his settings hide it.
    std::string authorOf(const Dictionary& comment) const {
        const Dictionary player = host_.player().record();
        const bool showsFlag = comment["uid"] == player["uid"] && player.boolean("shouldShowBanner");
        return comment.text("name") + (showsFlag ? " ⚑" : "");
    }

    std::vector<HostListRow> rows(const std::string& alliance, const std::function<void()>& refresh) {
        std::vector<HostListRow> rows{{"comment", "icon_scroll.png", host_.text("host_comment"), "",
                                       host_.text("host_profile_write"),
                                       [this, alliance, refresh] { write(alliance, refresh); }}};
        for (const Dictionary& comment : comments(alliance).records()) {
            const std::string uid = comment.text("uid");
            // Left out only while the rows are built; the comment stays stored and shows again
            // once its writer is unblocked and the rows are built anew.
            if (blocked_->holds(uid)) continue;
            rows.push_back({uid, pictureOf(comment), authorOf(comment), comment.text("text"),
                            host_.text("host_profile"),
                            [uid] { HostRef::named("FriendsController").call("openProfile", uid); }});
        }
        return rows;
    }

    void write(const std::string& alliance, const std::function<void()>& refresh) {
        DialogContent content;
        content.title = host_.text("115929");
        content.text = host_.text("host_comment");
        content.input = "";
        content.cancel = true;
        content.yes = Function([this, alliance, refresh](const Values& answer) -> Value {
            constexpr std::size_t kText = 1;
            // The text stands at position 1 of the answer. An answer without it, or with an empty
            // text, stores nothing and leaves the board as it is.
            if (answer.size() <= kText || answer[kText].text().empty()) return {};
            const Dictionary player = host_.player().record();
            Array list{Dictionary{
                {"uid", player["uid"]}, {"name", player["name"]}, {"pic", player["pic"]}, {"text", answer[kText]}}};
            // The old comments are copied behind the new one instead of adding to their list: the
            // new one has to stand first, and the old list may be the shared one under the star.
            for (const Value& comment : comments(alliance)) list.add(comment);
            boards().set(alliance, list);
            // Only after the list is stored, as the rows are read from there.
            refresh();
            return {};
        });
        host_.dialogs().show(content);
    }

    LocalHost& host_;
    std::shared_ptr<BlockList> blocked_;
};

/// Some lines are sent with the words that fill them, as each reader has them in his own language.
std::string filled(LocalHost& host, const std::string& line, const Value& attachment) {
    constexpr int kTextId = 2;
    const Dictionary description = attachment.dictionary().dictionary("description");
    // A line that brings no words, or whose attachment couldn't be parsed, goes out as it was
    // written.
    if (!description.has("dialogExtra")) return line;
    std::vector<Value> words;
    for (const Dictionary& word : description.array("dialogExtra").records()) {
        // A word of this type is a text id, looked up in the host's own texts; any other is taken
        // as it was sent.
        words.emplace_back(word.integer("type") == kTextId ? host.text(word.text("dialog")) : word.text("text"));
    }
    return host.texts().get(description.text("text"), words);
}

}  // namespace

// Ties the names that the client calls to the block list, the lines and the comments. The orders
// hold these by shared pointer, which keeps them alive after this returns. Chat and comments share
// one block list, so a block made in either place counts for both.
static void addChat(LocalHost& host) {
    const auto blocked = std::make_shared<BlockList>(host);
    const auto chat = host.object("ChatController");
    chat->order("sendChatLockInfoCommand", [blocked] { blocked->tell(); });
    chat->order("setdChatUnLockCommand", [blocked](const std::string& uuid) { blocked->free(uuid); });
    const auto lines = std::make_shared<Lines>(host);
    chat->order("sendCountryChat", [lines](const std::string& line) { lines->say(line); });
    chat->order("sendCountryOldChatFromStandalone",
                [&host, lines](int, int type, const std::string& line, const std::string&, const std::string&,
                               const std::string& json) {
                    // Text that is no valid JSON becomes an empty value, so the line is still
                    // said, with nothing attached.
                    const Value attachment = json::parse(json).value_or(Value());
                    lines->share(type, filled(host, line, attachment), attachment);
                });
    chat->order("shareVIPGiftBoxResault", [&host, lines](const std::string& wheel, int) {
        lines->say(host.text("host_chat_vip_wheel"), "open_VipTreasureBoxShareView", Dictionary{{"content", wheel}});
    });
    // Whoever leads there closes what stood open after it.
    const auto open = [&host, lines] { host.timers().scheduleOnce([lines] { lines->open(); }, 0); };
    if (host.hasSampleData()) host.object("UIComponent")->order("onChatBtnClick", open);
    // For the host's own screens.
    chat->offer("isBlocked", [blocked](const std::string& uid) { return blocked->holds(uid); });
    chat->order("block", [blocked](const Dictionary& player) { blocked->block(player); });
    // Takes the player's uid, while setdChatUnLockCommand above takes the uuid of the block.
    chat->order("unblock", [blocked](const std::string& uid) { blocked->freePlayer(uid); });
    // Each login fetches the list anew.
    host.server().afterLogin([&host] { host.object("GlobalData")->data.set("isChatShieldGetInfo", false); });

    const auto comments = std::make_shared<Comments>(host, blocked);
    const auto boards = host.object("ChatView");
    // Here the caller gets the board and places it himself; "open" below shows it as a popup.
    boards->order("create", [comments](int, const std::string& alliance) { return comments->boardOf(alliance); });
    boards->order("open", [&host, comments](const Dictionary& screen) {
        host.popups().show(comments->boardOf(screen.text("allianceId")), false);
    });
}

static const LocalPart part(addChat);
