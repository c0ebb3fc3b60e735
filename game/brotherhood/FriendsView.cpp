// The player's friends, those who would like to be, and those from Facebook, in sections that fold.
#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "FriendsListView_v2_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/brotherhood/FriendNotifications.h"
#include "game/brotherhood/FriendsCell.h"
#include "game/utility/HoldAtTop.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/FBUtiliesInLua.h"
#include "host/GlobalDataObject.h"
#include "host/Json.h"
#include "host/KeyValueStore.h"
#include "host/MailController.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

namespace {

// Turns the host's friend data into one flat list of rows, titles and players mixed, and keeps a
// table in step with it. While the view is created it loads the fold states and starts the
// Facebook fetch; entering the scene then subscribes to the notifications and draws. A change
// rebuilds the rows from scratch through refreshView, and the last messages are asked for
// afterwards, because that request is made from the finished rows. Facebook friends arrive by
// notification on iOS and through the key-value store elsewhere, and both ways end in
// takeFacebookFriends.
constexpr int kSheets = 6;
constexpr std::string_view kStoredFacebookFriends = "installFriendsInfo";

/// Sections in their order, and how they are remembered.
struct Section {
    FriendRelation relation;
    const char* key;
    bool isOpenAtFirst;
    /// Shown without members, too.
    bool isAlwaysShown;
};
// The order here is the order on the screen. A relation missing from this table is neither shown
// nor counted, and fold ignores it.
constexpr Section kSections[] = {{FRIEND_FRIEND, "FriendsViewCellOpen2", true, true},
                                 {FRIEND_FAVO, "FriendsViewCellOpen3", true, false},
                                 {FRIEND_AUDITING, "FriendsViewCellOpen5", true, true},
                                 {FRIEND_FACEBOOK, "FriendsViewCellOpen1", false, false}};

}  // namespace

class FriendsView : public PopupBaseView {
public:
    static std::shared_ptr<FriendsView> create();

    void onEnter() override;
    void onExit() override;
    void onCleanup() override;
    // The index isn't checked, so the table must have been filled from the present rows_;
    // refreshView rebuilds the rows and hands them over in one go.
    Size cellSizeForTable(TableView*, int idx) const { return rows_[idx].size(); }

    std::shared_ptr<FriendsListView_v2_ui> ui;

private:
    void tileGround() const;
    void buildRows();
    /// Those of `others` are counted, too.
    void addSection(FriendRelation relation, const std::vector<FriendInfo>& members,
                    const std::vector<FriendInfo>& others = {});
    void refreshView();
    void fold(FriendRelation relation);
    void askLastMessages() const;

    void fetchFacebookFriends();
    void readStoredFacebookFriends();
    static void takeFacebookFriends(const Array& friends);

    std::map<FriendRelation, bool> isOpen_;
    // Titles and players in the order of the table; a folded section leaves only its title here.
    std::vector<FriendRow> rows_;
    // People in the sections, folded ones included, so it can be above zero while rows_ holds
    // nothing but titles.
    int members_ = 0;
    // True while the Facebook list is expected in the store; it decides whether onEnter starts
    // polling, and turns the polling into a no-op once cleared.
    bool awaitsFacebook_ = false;
};

namespace {

const ScreenRows screens{{"FriendsView", creates<&FriendsView::create>, {}, Shown::Full}};

}  // namespace

// The layout comes first, so a failed creation returns null without having raised the host's flag,
// which onCleanup lowers again. The fetch has to run before onEnter, which looks at
// awaitsFacebook_ to decide about polling.
std::shared_ptr<FriendsView> FriendsView::create() {
    auto view = std::make_shared<FriendsView>();
    if (!FriendsListView_v2_ui::create(*view)) return nullptr;
    for (const Section& section : kSections) {
        view->isOpen_[section.relation] = KeyValueStore::boolean(section.key, section.isOpenAtFirst);
    }
    FriendsController::setHasFriendsViewPop(true);
    view->tileGround();
    holdAtTop(*view->ui->m_list);
    view->fetchFacebookFriends();
    return view;
}

void FriendsView::onEnter() {
    CCSafeNotificationCenter::observe(this, FRIEND_TITLE_TOUCHED, [this](const Value& relation) {
        fold(static_cast<FriendRelation>(relation.integer()));
    });
    CCSafeNotificationCenter::observe(
        this,
        {DELETE_FRIEND_SUC, UP_FRIEND_STAR_SUC, DOWN_FRIEND_NORMAL_SUC, FRIEND_DESC_CHANGE_SUC,
         RECEIVE_MY_APPLY_ACCEPTED_PUSH, RECEIVE_APPLY_PUSH, RECEIVE_ME_DELETED_PUSH, MSG_FRIENDS_LAST_MAIL,
         REJECT_APPLY_SUC, ACCEPT_FRIEND_APPLY_SUC, APPLY_FRIEND_SEND_SUC},
        [this] {
            // Read before refreshView, which overwrites members_. Going from 0 to 12 people asks
            // for their messages; going from 12 to 13 doesn't.
            const bool hadNobody = members_ == 0;
            refreshView();
            // The friends themselves have arrived.
            if (hadNobody && members_ > 0) askLastMessages();
        });
    CCSafeNotificationCenter::observe(this, MSG_FRIENDS_BACK_FROM_MAIL, [this] { askLastMessages(); });
    CCSafeNotificationCenter::observe(this, MSG_FB_FRIENDS_LIST, [](const Value& friends) {
        // On other platforms the list is taken from the store instead, so that it isn't handled
        // twice.
        if (!CCCommonUtilsForLua::isIOS()) return;
        for (Dictionary each : friends.array().records()) each.set("flag", "1");
        takeFacebookFriends(friends.array());
    });
    // Looks once a second until a list is there. The timer isn't stopped then; the cleared flag
    // makes its later calls return at once.
    if (awaitsFacebook_) scheduleInScene([this](float) { readStoredFacebookFriends(); }, 1);

    FriendsController::resetLocalSeenApply();
    UIComponent::showPopupView(HudMode::Plain);
    setTitleName(getLang("132103"));
    refreshView();
    askLastMessages();
    if (!FriendsController::isOpen()) return;
    // Data that is already loaded has been drawn above and only needs a look for new applications;
    // otherwise loading starts now, and the rows follow with a notification.
    if (FriendsController::isDataInit()) FriendsController::checkHasNewApplyForMe();
    else FriendsController::startGetFriendsData();
}

void FriendsView::onExit() {
    // Folding changes only isOpen_, so this is where the states reach the store for the next
    // create.
    for (const Section& section : kSections) KeyValueStore::set(section.key, isOpen_[section.relation]);
    awaitsFacebook_ = false;
}

void FriendsView::onCleanup() {
    FriendsController::setHasFriendsViewPop(false);
    CCLoadSprite::doResourceByCommonIndex(kSheets, false);
}

/// Each tile with its mirror image beside it, from the bottom up.
void FriendsView::tileGround() const {
    constexpr float kStretched = 1.04f, kOverlap = 3;
    float step = 0;
    // Rows overlap by 3 so that no seam shows. With a tile 103 high and a view 250 high, they
    // start at 0, 100 and 200. The plain tile ends at x = 0 and its mirror image begins there.
    for (float y = 0; y < getContentSize().height; y += step) {
        for (const bool isMirrored : {false, true}) {
            const auto tile = CCLoadSprite::createSprite("FriendsList-bg.png");
            if (!tile) return;
            step = tile->getContentSize().height - kOverlap;
            tile->setScaleX(kStretched);
            tile->setFlippedX(isMirrored);
            tile->setAnchorPoint(isMirrored ? 0.0f : 1.0f, 0);
            tile->setPosition(0, y);
            ui->m_bgNode->addChild(tile);
        }
        // A tile no higher than the overlap would never move y upwards, and the loop would not
        // end.
        if (step <= 0) return;
    }
}

// Adds the title and, if the section is open, a row for each of `members`; `others` only raise the
// numbers in the title. Two members and three others, one online in each group, give 2 online of
// 5.
void FriendsView::addSection(FriendRelation relation, const std::vector<FriendInfo>& members,
                             const std::vector<FriendInfo>& others) {
    const bool isOpen = isOpen_[relation];
    const int count = static_cast<int>(members.size() + others.size());
    const auto online =
        std::ranges::count_if(members, &FriendInfo::isOnline) + std::ranges::count_if(others, &FriendInfo::isOnline);
    rows_.push_back({.section = relation, .isOpen = isOpen, .online = static_cast<int>(online), .count = count});
    if (!isOpen) return;
    // Two passes put those online first and keep the given order within each group: A offline, B
    // online, C online become B, C, A.
    for (const bool isOnline : {true, false}) {
        for (const FriendInfo& member : members) {
            if (member.isOnline() == isOnline) rows_.push_back({.uid = member.uid(), .section = relation});
        }
    }
}

void FriendsView::buildRows() {
    std::map<FriendRelation, std::vector<FriendInfo>> members;
    const Dictionary own = FriendsController::data();
    for (const auto& [uid, record] : own) {
        const FriendInfo player(record);
        // An empty uid would make the row a title, so such records are dropped here and below.
        if (!player.uid().empty()) members[player.relation()].push_back(player);
    }
    // Facebook friends with a city here who are nothing to the player yet.
    std::vector<FriendInfo> onlyThere;
    for (const auto& [uid, record] : FriendsController::fbData()) {
        const FriendInfo player(record);
        // Somebody already among the player's own records, under whatever relation, is left out,
        // or he would be listed twice.
        if (!player.uid().empty() && !player.fbUid().empty() && !own.has(player.uid())) onlyThere.push_back(player);
    }
    rows_.clear();
    members_ = static_cast<int>(onlyThere.size());
    for (const Section& section : kSections) {
        const auto& list = members[section.relation];
        members_ += static_cast<int>(list.size());
        if (!list.empty() || section.isAlwaysShown) addSection(section.relation, list);
    }
    if (!onlyThere.empty()) addSection(FRIEND_FACEBOOK, onlyThere, members[FRIEND_FACEBOOK]);
}

void FriendsView::refreshView() {
    buildRows();
    ui->updateTableViewDataSource<FriendsCell>(ui->m_list, rows_);
    ui->m_tipLabel->setString(members_ == 0 ? getLang("132116") : "");
}

// Unknown relations are turned away before isOpen_ is touched, since its operator[] would add an
// entry for them. The messages are asked for after the refresh, when the rows of a section just
// opened exist.
void FriendsView::fold(FriendRelation relation) {
    const auto section = std::ranges::find(kSections, relation, &Section::relation);
    if (section == std::end(kSections)) return;
    isOpen_[relation] = !isOpen_[relation];
    refreshView();
    askLastMessages();
}

void FriendsView::askLastMessages() const {
    Array rows;
    // Titles are sent along with the players; members of a folded section have no row and so
    // aren't asked about.
    for (const FriendRow& row : rows_) rows.add(row.text());
    MailController::getFriendMailByUids(rows);
}

void FriendsView::fetchFacebookFriends() {
    if (!FriendsController::fbData().empty() || !FriendsController::isFaceBookOpen() || !FBUtiliesInLua::fbIsLogin())
        return;
    // What lies there is last time's, perhaps even another player's.
    KeyValueStore::set(kStoredFacebookFriends, "");
    // Must be set before the read below, which returns at once without it. That first read catches
    // a list stored during the call; a later one is left to the timer.
    awaitsFacebook_ = !CCCommonUtilsForLua::isIOS();
    FBUtiliesInLua::getFBFriendList();
    readStoredFacebookFriends();
}

void FriendsView::readStoredFacebookFriends() {
    if (!awaitsFacebook_) return;
    const std::string stored = KeyValueStore::text(kStoredFacebookFriends);
    GlobalData::object().set(kStoredFacebookFriends, stored);
    // Empty means that nothing has come yet, so the flag stays up and the next tick looks again.
    if (stored.empty()) return;
    // Any text ends the waiting, even if it can't be parsed; that case counts as an empty list.
    awaitsFacebook_ = false;
    takeFacebookFriends(json::parse(stored).value_or(Value()).array());
}

// Names are kept for all ids, but the server is asked only about those not yet known: with 11, 22
// and 33, of which 22 is known, it gets "11|33".
void FriendsView::takeFacebookFriends(const Array& friends) {
    Dictionary names;
    std::string unknown;
    for (const Dictionary& each : friends.records()) {
        const std::string id = each.text("id");
        names.set(id, each.text("name"));
        if (!FriendsController::isfbUidAddToFamily(id)) unknown += (unknown.empty() ? "" : "|") + id;
    }
    FriendsController::setFbInfo(names);
    FriendsController::startGetFbFriends(unknown);
}
