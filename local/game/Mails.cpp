// `MailController`: the mails are records by uid. A mail without `isReadContent` gets it when its content is read.
#include "local/game/Mails.h"

#include <algorithm>
#include <vector>

#include "engine/CutOut.h"
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/RewardEntry.h"
#include "host/CommonItems.h"
#include "host/CommonText.h"
#include "host/KeyValueStore.h"
#include "host/Notifications.h"
#include "host/ResourceType.h"
#include "host/RewardController.h"
#include "host/UIComponent.h"
#include "local/Dialogs.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/PopupStack.h"

namespace {

/// What an announcement brings: "TYPE,ITEM,AMOUNT", joined by "|".
Array rewardsOf(const Dictionary& mail) {
    Array rewards;
    // A mail whose rewards were taken has a status other than 0 and brings nothing more.
    if (mail.integer("rewardStatus") != 0) return rewards;
    for (const std::string& entry : CCCommonUtilsForLua::splitString(mail.text("rewardId"), "|")) {
        const std::vector<std::string> fields = CCCommonUtilsForLua::splitString(entry, ",");
        // An entry without exactly three fields is skipped, and the others still count.
        if (fields.size() != 3) continue;
        const int type = RewardController::getTypeByName(fields[0]);
        const Value amount = Value(fields[2]).integer();
        // Goods need the item's id beside the amount, so "TYPE,211621,3" gives id 211621 and num
        // 3. For other types the amount alone is the value and the middle field is ignored.
        rewards.add(
            Dictionary{{"type", type},
                       {"value", type == R_GOODS ? Value(Dictionary{{"id", fields[1]}, {"num", amount}}) : amount}});
    }
    return rewards;
}

/// A letter of the local game has no screen of its own.
constexpr int kLetter = 0;

/// What the list shows of a letter.
std::string beginningOf(const std::string& letter) {
    // The limit is in bytes, and the " ..." comes on top of it.
    constexpr std::size_t kMost = 80;
    std::string text;
    // Lines are joined with commas to fit one row: "Wood x5", "Iron x3" become "Wood x5, Iron x3".
    // Empty lines at the start add no comma.
    for (const std::string& line : CCCommonUtilsForLua::splitString(letter, "\n"))
        text += (text.empty() ? "" : ", ") + line;
    if (text.size() <= kMost) return text;
    // Cutting at the last space within the limit keeps words, and characters of several bytes,
    // whole. A long text without such a space is returned uncut.
    const std::size_t end = text.rfind(' ', kMost);
    return end == text.npos ? text : text.substr(0, end) + " ...";
}

// Marks the letter as read and announces that before the dialog opens. A letter that names no lord
// is shown as plain text, without the nickname button.
void readLetter(LocalHost& host, Dictionary mail) {
    mail.set("isReadContent", true);
    host.postNotification(MSG_MAIL_CONTENT_READ, mail["uid"]);
    DialogContent letter{.title = mail.text("title"), .text = mail.text("contents")};
    const Dictionary lord = mail.dictionary("lord");
    // Who has got a nickname for this fight gets no other.
    if (!lord.empty() && KeyValueStore::integer(mail.text("createTime")) == 0) {
        letter.yesTitle = host.text("165603");
        letter.cross = true;
        // The lord and the time are captured by value because the button is pressed after this
        // function has returned. The time goes along with the event, as the nickname is looked up
        // by it.
        letter.yes = Function([&host, lord, time = mail["createTime"]](const Values&) -> Value {
            host.fireEvent("open_Report_NickName",
                           Dictionary{{"uid", lord["uid"]}, {"time", time}, {"defname", lord["name"]}});
            return {};
        });
    }
    host.dialogs().show(std::move(letter));
}

/// Which event opens a mail.
struct MailKind {
    int type;
    const char* title;
    const char* opens;
};
// The unread mark, the mailbox and `openMailByData` all look types up here. A type that is neither
// in this table nor a letter is not listed, not counted as unread and opens no view.
constexpr MailKind kMailKinds[] = {{7, "host_mail_scouting", "open_DetectMailPopupView"},
                                   {8, "host_mail_scouted", "open_DetectMailPopupView"},
                                   {19, "host_mail_exploration", "open_ExploreMailPopupView"},
                                   {21, "host_mail_occupation", "open_OccupyMailPopupView"},
                                   {26, "host_mail_announcement", "open_AnnounceMailPopupView"}};

// Holds all mails in `data` under "mails", keyed by uid, and answers the feature layer's calls on
// them. `writeLetter` adds to the same records from outside the class.
class Mails : public LocalObject {
public:
    explicit Mails(LocalHost& host) : LocalObject("MailController") {
        data.set("mails", Dictionary());
        offer("getMailInfoByMailUid", [this](const Value& uid) { return data.dictionary("mails")[uid.text()]; });
        order("readMailFromServer", [this, &host](const std::string& uid, const std::string&) {
            host.answerLater([this, &host, uid] {
                // The mail is looked up when the answer comes, not when it is asked for, since it
                // may have been removed in between. Then nothing is posted.
                const Value mail = data.dictionary("mails")[uid];
                if (!mail) return;
                mail.dictionary().set("isReadContent", true);
                host.postNotification(MSG_MAIL_CONTENT_READ, uid);
            });
        });
        order("removeMail",
              [this](const std::string& uid, const std::string&) { data.dictionary("mails").remove(uid); });
        order("mailGetReward", [this, &host](const std::string& uid, int) {
            Dictionary mail = data.dictionary("mails").dictionary(uid);
            // The rewards are given at once and only the hint waits. `rewardsOf` reads the status,
            // so it has to run before the status is set; a second call then finds nothing to give.
            const Array rewards = host.player().give(rewardsOf(mail));
            mail.set("rewardStatus", 1);
            host.answerLater([&host, rewards] { host.hint(RewardController::retReward(rewards)); });
        });
        order("openMailByData", [this, &host](const Dictionary& mail) {
            // A mail that brings its own title is shown directly and isn't stored.
            if (mail.has("title")) {
                host.dialogs().show({.title = mail.text("title"), .text = mail.text("contents")});
                return;
            }
            // The mail is stored before the event is fired, because the event carries only the uid
            // and whoever handles it has to find the mail by that.
            data.dictionary("mails").set(mail.text("uid"), mail);
            const auto kind = std::ranges::find(kMailKinds, mail.integer("type"), &MailKind::type);
            if (kind != std::end(kMailKinds)) host.fireEvent(kind->opens, Dictionary{{"mailUid", mail["uid"]}});
        });
        order("stopReturnToChat", [] {});
        // The list gets a function instead of finished rows, so each call of it builds them from
        // the mails of that moment. Both ways into the mailbox share this.
        const auto open = [this, &host] {
            HostList::open(host, host.text("host_mails"), [this, &host] { return listed(host); });
        };
        order("openMailbox", open);
        offer("hasUnread", [this] { return hasUnread(); });
        if (host.hasSampleData()) host.object("UIComponent")->order("onMailClick", open);
    }

private:
    static const char* pictureOf(const Dictionary& mail) {
        return mail.boolean("isReadContent") ? "icon_mail_open.png" : "icon_mail.png";
    }

    /// One that the mailbox lists and nobody has opened.
    bool hasUnread() const {
        const Dictionary mails = data.dictionary("mails");
        return std::any_of(mails.begin(), mails.end(), [](const auto& entry) {
            const Dictionary mail = entry.second.dictionary();
            const int type = mail.integer("type");
            const bool isListed =
                type == kLetter || std::ranges::find(kMailKinds, type, &MailKind::type) != std::end(kMailKinds);
            return isListed && !mail.boolean("isReadContent");
        });
    }

    /// The latest first.
    std::vector<HostListRow> listed(LocalHost& host) const {
        std::vector<Dictionary> mails;
        for (const auto& [uid, mail] : data.dictionary("mails").records()) mails.push_back(mail);
        // Mails of the same time keep the order that they have in the records.
        std::ranges::stable_sort(mails, std::ranges::greater(),
                                 [](const Dictionary& mail) { return mail.number("createTime"); });
        // The chat is the first row even when there are no mails, and isn't sorted among them.
        std::vector<HostListRow> rows{{"chat", "icon_player.png", host.text("host_chat"), host.text("host_chat_tip"),
                                       host.text("host_open"), [] { UIComponent::onChatBtnClick(); }}};
        for (const Dictionary& mail : mails) {
            const std::string uid = mail.text("uid");
            if (mail.integer("type") == kLetter) {
                // Letters are read here in a dialog, so the row carries the whole mail. The other
                // kinds need only the uid for their event.
                rows.push_back({uid, pictureOf(mail), mail.text("title"), beginningOf(mail.text("contents")),
                                host.text("host_read"), [&host, mail] { readLetter(host, mail); }});
                continue;
            }
            const auto kind = std::ranges::find(kMailKinds, mail.integer("type"), &MailKind::type);
            if (kind == std::end(kMailKinds)) continue;
            rows.push_back({uid, pictureOf(mail), mail.text("fromName"), host.text(kind->title), host.text("host_read"),
                            [&host, uid, opens = kind->opens] {
                                host.fireEvent(opens, Dictionary{{"mailUid", uid}});
                            }});
        }
        return rows;
    }
};

NodePtr headPicture(const std::string& picture) {
    constexpr float kSize = 100;
    // Without a picture the default head is drawn. Its name isn't empty, so this calls itself only
    // once.
    if (picture.empty()) return headPicture("head_icon");
    const SpriteFramePtr frame =
        SpriteFrameCache::getInstance().get(picture.ends_with(".png") ? picture : picture + ".png");
    // The radius is half the frame's width, so the circle spans the full width. The sprite is then
    // fitted to 100.
    auto sprite = Sprite::create(cutRound(*frame, frame->size.width / 2));
    fitInto(*sprite, kSize);
    // The sprite keeps its fitted scale inside a node of its own, so scaling the head doesn't undo
    // it.
    auto head = Node::create();
    head->addChild(sprite);
    return head;
}

// Asks `GlobalData` anew on each call. Both callers pass a fallback made from the id for a field
// that is missing.
Dictionary armyOf(const std::string& id) {
    return HostRef::named("GlobalData").call<Dictionary>("getArmyInfoById", id);
}

}  // namespace

void writeLetter(LocalHost& host, const std::string& title, const std::string& text, const Dictionary& lord) {
    // The letter is added through this dictionary, which therefore has to be the stored one and
    // not a copy.
    Dictionary mails = host.object("MailController")->data.dictionary("mails");
    // Others may have been deleted.
    int number = static_cast<int>(mails.size());
    while (mails.has("letter" + std::to_string(number))) ++number;
    // Counting starts at the number of mails and goes on to the first free uid. If letter0 was
    // deleted from letter0 to letter2, two are left, letter2 is taken, and the new one is letter3.
    // Without the search it would overwrite letter2.
    const std::string uid = "letter" + std::to_string(number);
    // World time in seconds is stored as milliseconds. `isReadContent` is left out, so the letter
    // counts as unread until it is opened.
    mails.set(uid, Dictionary{{"uid", uid},
                              {"type", kLetter},
                              {"createTime", host.worldTime() * 1000},
                              {"title", title},
                              {"contents", text},
                              {"lord", lord}});
    host.hint(title + "\n" + text);
}

// The letter lists the rewards as they were passed in, not what `give` returns. It names no lord,
// so it offers no nickname.
void giveByLetter(LocalHost& host, const std::string& title, const Array& rewards) {
    host.player().give(rewards);
    writeLetter(host, title, namesOf(rewards));
}

std::string namesOf(const Array& rewards) {
    std::string names;
    std::vector<RewardEntry> kinds;
    for (const RewardEntry& reward : readRewards(rewards)) {
        // Rewards of the same type, id and label share one line, in the order in which they first
        // appear: 5 and 7 of one kind are written as " x12".
        const auto known = std::ranges::find_if(kinds, [&](const RewardEntry& each) {
            return each.type == reward.type && each.id == reward.id && each.label == reward.label;
        });
        if (known == kinds.end()) kinds.push_back(reward);
        else known->count = static_cast<std::int64_t>(known->count.number() + reward.count.number());
    }
    for (const RewardEntry& reward : kinds) {
        // An item's name is found by its id; for other types the count is passed instead. No
        // rewards give an empty text.
        names += (names.empty() ? "" : "\n") +
                 RewardController::getNameByType(reward.type, reward.isItem() ? Value(reward.id) : reward.count) +
                 " x" + reward.countText();
    }
    return names;
}

// Sets up the mailbox first, then the heads, labels and troop names and pictures that the feature
// layer asks for by these object names.
static void addMails(LocalHost& host) {
    host.add(std::make_shared<Mails>(host));

    auto heads = std::make_shared<LocalObject>("PicCircleSprite");
    heads->offer("create", headPicture);
    host.add(heads);

    auto labels = std::make_shared<LocalObject>("CCLabelZKBMFont");
    labels->offer("create3", [](const std::string& text, const std::string& font, float size) {
        // Bitmap fonts are drawn larger than their size says.
        constexpr float kPoints = 2.5F;
        // A size of 10 is drawn at 25.
        return Label::create(text, size * kPoints, font);
    });
    host.add(labels);

    const auto troops = host.object("ArmyController");
    troops->offer("getArmyIconById",
                  [](const std::string& id) { return armyOf(id).text("getHeadIcon", "ico" + id + ".png"); });
    troops->offer("getArmyNameById", [](const std::string& id) {
        return armyOf(id).text("getName", CCCommonUtilsForLua::getNameById(id));
    });
    host.object("UIComponent")->order("hideReturnBtn", [&host] { host.popups().hideWayBack(); });
}

// Constructing this object hands `addMails` over to the local game; nothing in this file calls it
// directly.
static const LocalPart part(addMails);
