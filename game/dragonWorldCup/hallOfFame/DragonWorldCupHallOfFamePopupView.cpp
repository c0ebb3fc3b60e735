// One of the season's best alliances: its members, and what it and they have to say. Whoever fought for it writes his own
// announcement; its leader writes that of the alliance, too.
#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupHallOfFamePopupCell_ui.h"
#include "DragonWorldCupHallOfFamePopupView_ui.h"
#include "engine/Browser.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/hallOfFame/HallOfFame.h"
#include "game/utility/HeadPicture.h"
#include "game/utility/StackedRows.h"
#include "host/AllianceManager.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CCWebView.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/DragonBattlefield.h"
#include "host/HFHeadImgNode.h"
#include "host/InputFieldMultiLine.h"
#include "host/PlayerPicture.h"
#include "host/PopupBaseView.h"
#include "host/ShareSettings.h"

namespace {

// Both head calls get this size, in the members' rows and in the player's own.
constexpr float kHead = 57;
// Only a player of this rank in his alliance may write its announcement, and even he must have
// fought in it (see showAlliance).
constexpr int kLeader = 5;

// The fallback is the key of a text, not the text itself; it is looked up only when there is
// nothing to show.
std::string orElse(const std::string& text, const char* fallback) { return text.empty() ? getLang(fallback) : text; }

// Rank 5 shows the frame Alliance_R5.png, so a rank needs a frame of that name.
void showBadge(Sprite& badge, int rank) { badge.setFrame("Alliance_R" + std::to_string(rank) + ".png"); }

// The address is read from the configuration, from a field that depends on the platform. create()
// uses it to decide whether the buttons appear, openCommunity() to load the page, so both must ask
// here.
std::string communityPage() {
    return fieldOf("worldcup_community", GlobalData::isChinaPlatForm() ? "chinaUri" : "facebookUri");
}

/// A member of the alliance.
class DragonWorldCupHallOfFameCell : public Layer {
public:
    // Gives nothing when the layout can't be built; showMembers() then leaves the member out and
    // goes on with the next.
    static NodePtr create(const Dictionary& member) {
        auto cell = std::make_shared<DragonWorldCupHallOfFameCell>();
        if (!DragonWorldCupHallOfFamePopupCell_ui::create(*cell)) return nullptr;
        const auto& ui = *cell->ui;
        addHead(ui.m_headNode, "", kHead);
        HFHeadImgNode::create().load(ui.m_headNode, member.text("uid"), member.integer("picVer"), kHead);
        // A record without a rank counts as rank 1 and gets Alliance_R1.png.
        showBadge(*ui.m_lvSprite, member.integer("rank", 1));
        ui.m_nameLabel->setString(member.text("name"));
        ui.m_talkLabel->setString(orElse(member.text("announcement"), "5200153"));
        return cell;
    }
    std::shared_ptr<DragonWorldCupHallOfFamePopupCell_ui> ui;
};

}  // namespace

// The page shows one alliance's record and lets the player write at most two announcements, each
// held in an Announcement. edit() opens its field, editBoxReturn() takes over the text when the
// field closes, announce() sends it, and takeAnswer() stores what the server replied and brings
// the edit button back.
class DragonWorldCupHallOfFamePopupView : public PopupBaseView {
public:
    static std::shared_ptr<DragonWorldCupHallOfFamePopupView> create(int rank, const Dictionary& allianceData);

    void onEnter() override;
    // Nothing else in this class hides the web page once openCommunity() has shown it, so it has
    // to go when this page does.
    void onExit() override { web_.setVisible(false); }

    void onMatchButtonClick() { openCommunity(); }
    void onPlayButtonClick() { openCommunity(); }
    void onKingEditButtonClick() { edit(ofAlliance_); }
    void onKingSendButtonClick() { announce(true); }
    void onMyEditButtonClick() { edit(own_); }
    void onMySendButtonClick() { announce(false); }

    std::shared_ptr<DragonWorldCupHallOfFamePopupView_ui> ui;

private:
    /// An announcement that the player may write.
    struct Announcement {
        Label* label = nullptr;
        // Null in own_ as long as showOwn() hasn't run; takeAnswer() tells by this that there is
        // nothing to update.
        Button* edit = nullptr;
        Button* send = nullptr;
        // Null until makeWritable() has run, and edit() does nothing without it. The label's
        // parent holds the field; this is only a pointer to it.
        InputFieldMultiLine* field = nullptr;
        // What announce() sends. While the field is open it still holds the earlier text;
        // editBoxReturn() and takeAnswer() replace it.
        std::string text;
        /// Said as long as there is none.
        const char* prompt = "";
        // Set by edit() and cleared by editBoxReturn(), so that a closed field is read just once.
        bool isOpen = false;
    };

    void showAlliance(int rank);
    void showMembers(bool hasFought);
    void showOwn(const Dictionary& member);
    void makeWritable(Announcement& announcement);
    void edit(Announcement& announcement);
    void announce(bool ofAlliance);
    void editBoxReturn();
    void takeAnswer(const Value& reply, bool ofAlliance);
    void openCommunity();

    // Shares its records with the page that opened this one, so an announcement kept here is seen
    // there as well.
    Dictionary alliance_;
    // own_ stays blank for a player who isn't among those who fought, and the alliance's has no
    // field unless he may write it.
    Announcement ofAlliance_, own_;
    CCWebView web_;
};

namespace {

// Ottilie has no announcement, so her row shows the fallback text 5200153.
const Dictionary sample{
    {"allianceId", "w6"},
    {"name", "Stone and Thunder"},
    {"abbr", "STH"},
    {"leader", "Brunhild"},
    {"kingdomName", "Hearthvale"},
    {"country", "IT"},
    {"alliAnnouncement", "Thank you to all who cheered for us!"},
    {"battleMembers",
     Array{Dictionary{{"uid", "8"}, {"name", "Brunhild"}, {"rank", 5}, {"announcement", "What a season!"}},
           Dictionary{{"uid", "81"}, {"name", "Wulfric"}, {"rank", 4}, {"announcement", "The north tower was ours."}},
           Dictionary{{"uid", "82"}, {"name", "Ottilie"}, {"rank", 3}}}}};
// The hall of fame opens this page by its name and passes the place and the alliance's record;
// name, order and types of the arguments must match there.
const ScreenRows screens{{"DragonWorldCupHallOfFamePopupView",
                          creates<&DragonWorldCupHallOfFamePopupView::create>,
                          {1, sample},
                          Shown::Full}};

}  // namespace

std::shared_ptr<DragonWorldCupHallOfFamePopupView> DragonWorldCupHallOfFamePopupView::create(
    int rank, const Dictionary& allianceData) {
    auto view = std::make_shared<DragonWorldCupHallOfFamePopupView>();
    if (!DragonWorldCupHallOfFamePopupView_ui::create(*view)) return nullptr;
    // Has to be set before showAlliance(), which reads everything from it.
    view->alliance_ = allianceData;
    const auto& ui = *view->ui;
    showHallOfFameArt(*ui.m_picNode, {ui.m_red1Node, ui.m_red2Node, ui.m_red3Node});
    const std::pair<Button*, const char*> titles[] = {{ui.m_matchButton, "5200144"},
                                                      {ui.m_kingEditButton, "5200145"},
                                                      {ui.m_myEditButton, "5200145"},
                                                      {ui.m_kingSendButton, "5200146"},
                                                      {ui.m_mySendButton, "5200146"}};
    for (const auto& [button, title] : titles) CCCommonUtilsForLua::setButtonTitle(button, getLang(title));
    // Both buttons lead to the same page, so without a usable address both disappear.
    const bool hasPage = browser::isWebAddress(communityPage());
    ui.m_matchButton->setVisible(hasPage);
    ui.m_playButton->setVisible(hasPage);
    view->showAlliance(rank);
    // As large as the window, and hidden until a button asks for it.
    view->web_ = CCWebView::create({}, Director::getInstance().getWinSize(), view.get());
    view->web_.setVisible(false);
    return view;
}

void DragonWorldCupHallOfFamePopupView::showAlliance(int rank) {
    const Dictionary own = ownMember(alliance_);
    const std::string text = alliance_.text("alliAnnouncement");
    // The rank alone isn't enough: ownMember() is empty for another alliance, and also for a
    // leader who didn't fight, so neither can write here.
    const bool mayWrite = !own.empty() && AllianceInfo::own().rank() == kLeader;
    // The number in the frame's name is one above the place: rank 1 takes Alliance_Ranking2.png.
    const std::string place = "Alliance_Ranking" + std::to_string(rank + 1) + ".png";
    showChampion(alliance_, {ui->m_stateLabel, ui->m_allianceLabel, ui->m_nameLabel, ui->m_flagNode, ui->m_stateNode});
    // Without that frame the sprite keeps the picture it has from the layout.
    if (CCLoadSprite::getSF(place)) ui->m_numSprite->setFrame(place);
    // Just one of the two is seen: the announcement with its buttons for the leader, the plain
    // text for everyone else.
    ui->m_kingNode->setVisible(mayWrite);
    ui->m_peopleNode->setVisible(!mayWrite);
    ui->m_peopleLabel->setString(orElse(text, "5200152"));
    // Filled for every visitor, but with no field yet; makeWritable() adds that below for the
    // leader only.
    ofAlliance_ = {.label = ui->m_kingTalkLabel,
                   .edit = ui->m_kingEditButton,
                   .send = ui->m_kingSendButton,
                   .text = text,
                   .prompt = "5200147"};
    if (mayWrite) makeWritable(ofAlliance_);
    if (!own.empty()) showOwn(own);
    showMembers(!own.empty());
}

// Head and name come from the player's own account, not from the record, which supplies only the
// announcement.
void DragonWorldCupHallOfFamePopupView::showOwn(const Dictionary& member) {
    addHead(ui->m_myHeadNode, GlobalData::builtInHead(), kHead);
    HFHeadImgNode::create().load(ui->m_myHeadNode, GlobalData::playerInfo().uid(), GlobalData::headVersion(), kHead);
    showBadge(*ui->m_myLvSprite, kLeader);
    ui->m_myNameLabel->setString(GlobalData::playerInfo().name());
    own_ = {.label = ui->m_myTalkLabel,
            .edit = ui->m_myEditButton,
            .send = ui->m_mySendButton,
            .text = member.text("announcement"),
            .prompt = "5200148"};
    makeWritable(own_);
}

/// The highest ranks first, and the player before them all.
void DragonWorldCupHallOfFamePopupView::showMembers(bool hasFought) {
    // The player's own row is part of the layout and is taken out of it in either case. When he
    // hasn't fought it joins no row, and so isn't shown.
    const NodePtr own = ui->m_myEditNode->getParent()->takeChild(ui->m_myEditNode);
    std::vector<Dictionary> members;
    for (const Dictionary& member : alliance_.array("battleMembers").records()) members.push_back(member);
    // Stable, so members of equal rank keep the order of the record: ranks 3, 5, 4, 5 become 5, 5,
    // 4, 3 with the two fives in their old order.
    std::ranges::stable_sort(members, std::greater(), [](const Dictionary& member) { return member.integer("rank"); });
    std::vector<NodePtr> rows;
    if (hasFought) rows.push_back(own);
    for (const Dictionary& member : members) {
        // He already stands at the top in the row that can be edited; without this he would appear
        // twice.
        if (hasFought && member.text("uid") == GlobalData::playerInfo().uid()) continue;
        if (const NodePtr row = DragonWorldCupHallOfFameCell::create(member)) rows.push_back(row);
    }
    stackRows(*ui->m_listNode, rows);
}

// Lays a hidden input field over the label, with the label's size, anchor and position, so that
// the text stays in place when editing starts. The label must therefore already be laid out and
// have a parent.
void DragonWorldCupHallOfFamePopupView::makeWritable(Announcement& announcement) {
    constexpr int kLongest = 300, kLines = 3;
    constexpr float kFont = 18;
    const auto field = InputFieldMultiLine::create(announcement.label->getDimensions(), "inputBg_grey.png", kFont);
    field->setMaxChars(kLongest);
    field->setLineNumber(kLines);
    field->setEmojiCheckFlag(true);
    field->setAnchorPoint(announcement.label->getAnchorPoint());
    field->setPosition(announcement.label->getPosition());
    field->setVisible(false);
    field->setName("m_field");
    announcement.field = field.get();
    announcement.label->getParent()->addChild(field, 1);
    // The prompt goes into the label only. The text stays empty, so edit() opens an empty field
    // and the prompt can't be sent by mistake.
    announcement.label->setString(orElse(announcement.text, announcement.prompt));
    announcement.send->setVisible(false);
}

void DragonWorldCupHallOfFamePopupView::onEnter() {
    // The notice doesn't say which field was closed, so editBoxReturn() looks at both.
    CCSafeNotificationCenter::observe(this, InputFieldMultiLine::kClosed, [this] { editBoxReturn(); });
    CCSafeNotificationCenter::observe(this, kWorldCupAllianceAnnounced,
                                      [this](const Value& reply) { takeAnswer(reply, true); });
    CCSafeNotificationCenter::observe(this, kWorldCupPlayerAnnounced,
                                      [this](const Value& reply) { takeAnswer(reply, false); });
}

// Swaps the edit button for the send button. They change back in takeAnswer(), not when the field
// closes.
void DragonWorldCupHallOfFamePopupView::edit(Announcement& announcement) {
    if (!announcement.field) return;
    announcement.field->setText(announcement.text);
    announcement.field->setVisible(true);
    announcement.edit->setVisible(false);
    announcement.send->setVisible(true);
    announcement.field->open();
    announcement.isOpen = true;
}

void DragonWorldCupHallOfFamePopupView::editBoxReturn() {
    for (Announcement* each : {&ofAlliance_, &own_}) {
        // The flag is tested first because the field is null for an announcement that can't be
        // written; such a one is never open.
        if (!each->isOpen || each->field->isOpen()) continue;
        each->isOpen = false;
        each->field->setVisible(false);
        each->text = each->field->getText();
        each->label->setString(each->text);
    }
}

void DragonWorldCupHallOfFamePopupView::announce(bool ofAlliance) {
    Announcement& announcement = ofAlliance ? ofAlliance_ : own_;
    // The typed text is taken over only when the field closes; sending earlier would send the
    // previous one.
    if (announcement.isOpen) return;
    std::make_shared<DragonWorldCupAnnounceCmd>(DragonBattlefield::dragonWorldCupSeason(), ofAlliance,
                                                announcement.text)
        ->send({.sign = announcement.send});
}

void DragonWorldCupHallOfFamePopupView::takeAnswer(const Value& reply, bool ofAlliance) {
    Announcement& announcement = ofAlliance ? ofAlliance_ : own_;
    // The player has no announcement of his own here, so the reply has nothing to change.
    if (!announcement.edit) return;
    // Writes into the shared record, so the page shows the new text when it is opened again.
    keepAnnouncement(alliance_, reply, ofAlliance);
    // The next edit starts from the text in the reply.
    announcement.text = reply.dictionary().dictionary("infoDic").text("announcement");
    announcement.edit->setVisible(true);
    announcement.send->setVisible(false);
    CCCommonUtilsForLua::flyHint(getLang(ofAlliance ? "5200150" : "5200151"));
}

void DragonWorldCupHallOfFamePopupView::openCommunity() {
    web_.loadUrl(communityPage());
    web_.setVisible(true);
}
