// The alliance's roster for its battles. Until it stands, officers choose who fights and who starts, and save all of it at
// once; afterwards they send the chosen ones into the battle one by one.
#include <algorithm>
#include <functional>
#include <tuple>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupManagerCell_ui.h"
#include "DragonWorldCupManagerView_ui.h"
#include "engine/Action.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/WorldCupParts.h"
#include "game/utility/HeadPicture.h"
#include "game/utility/HoldAtTop.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/HFHeadImgNode.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"

namespace {

// Draws the alliance's roster and handles its two modes, chosen when the view is made. The view
// keeps working copies of the members, hands them to the cells as rows with callbacks, and redraws
// the list after each change. While preparing, ticks change only these copies until the button
// sends them all. In battle, a press sends one member's change at once, and the list is taken anew
// when the manager's record has changed.
struct MemberRow {
    WorldCupMember member;
    bool isInBattle;
    /// The two ticks, and the buttons of the battle.
    std::function<void(const std::string&uid)> select, start;
    std::function<void(const std::string& uid, bool joins, Node* over)> send;
};

}  // namespace

class DragonWorldCupManagerCell : public TableViewCell {
public:
    void refreshCell(const MemberRow& row);

    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.isWithin(20); }
    void onTap(float, float) override;
    void onBattleBtnClick() { row_.send(row_.member.uid, true, ui->m_battleBtn); }
    void onCancelBtnClick() { row_.send(row_.member.uid, false, ui->m_cancelBtn); }

    std::shared_ptr<DragonWorldCupManagerCell_ui> ui;

private:
    // Starts as a member read from an empty dictionary, with empty callbacks, which may not be
    // called; refreshCell() has to bring a real row before the cell is touched.
    MemberRow row_{WorldCupMember(Dictionary()), false, {}, {}, {}};
    /// The finger lies on the second tick.
    bool onStarting_ = false;
};

class DragonWorldCupManagerView : public PopupBaseView {
public:
    static std::shared_ptr<DragonWorldCupManagerView> create(bool isInBattle);

    void onEnter() override;
    void onSignUpButtonClick();

    std::shared_ptr<DragonWorldCupManagerView_ui> ui;

private:
    // Depends on the mode, so `isInBattle_` has to be set before the first call.
    TableView* list() const { return isInBattle_ ? ui->m_battleListNode : ui->m_signUpListNode; }
    void takeMembers();
    void showMembers();
    WorldCupMember* member(const std::string& uid);
    // Counts the working copies, not the manager's record, so unsaved ticks are included.
    int count(bool WorldCupMember::*flag) const { return static_cast<int>(std::ranges::count_if(members_, flag)); }
    // Tells whether one more fits: with a limit of 20, 19 selected members still allow a tick and
    // 20 don't.
    bool canSelect() const { return count(&WorldCupMember::isSelected) < worldCup().getManagerData().maxSelectNum; }
    bool canFirstOn() const { return count(&WorldCupMember::isFirst) < worldCup().getManagerData().maxFirstOnNum; }
    void select(const std::string& uid);
    void start(const std::string& uid);
    void send(const std::string& uid, bool joins, Node* over);

    bool isInBattle_ = false;
    /// In the order in which they are shown, with the ticks that are not saved yet.
    std::vector<WorldCupMember> members_;
};

namespace {

const ScreenRows screens{
    {"DragonWorldCupManagerView", creates<&DragonWorldCupManagerView::create>, {false}, Shown::Full}};

}  // namespace

// Cells are reused for other members and redrawn after each tick, so all that depends on the row
// is set each time, whether shown or hidden.
void DragonWorldCupManagerCell::refreshCell(const MemberRow& row) {
    constexpr float kHead = 57;
    constexpr Color3 kOwn{255, 203, 0}, kOther{189, 176, 131};
    const WorldCupMember& member = row.member;
    // Has to be worked out before `row_` is overwritten, or the two would always be equal.
    const bool isAnother = member.uid != row_.member.uid;
    row_ = row;
    // A waiting sign from an earlier request may still lie on the reused buttons.
    takeSignOff(ui->m_battleBtn);
    takeSignOff(ui->m_cancelBtn);
    ui->m_nameLabel->setString(member.name);
    ui->m_powerLabel->setString(CC_CMDITOA(member.power));
    const Color3 color = member.uid == GlobalData::playerInfo().uid() ? kOwn : kOther;
    ui->m_nameLabel->setColor(color);
    ui->m_powerLabel->setColor(color);
    // Exactly one of the three nodes shows: the ticks while preparing, the buttons in battle, or
    // the mark of a member who is already fighting.
    const bool isFighting = row.isInBattle && member.fight == WorldCupMember::kInBattle;
    ui->m_joinBattleNode->setVisible(!row.isInBattle);
    ui->m_battleNode->setVisible(row.isInBattle && !isFighting);
    ui->m_battleingNode->setVisible(isFighting);
    // Of the two battle buttons one shows at a time: sending in for a member who isn't starting,
    // taking back for one who is.
    ui->m_battleBtn->setVisible(!member.isFirst);
    ui->m_cancelBtn->setVisible(member.isFirst);
    ui->m_joinBattleYesSprite->setVisible(member.isSelected);
    ui->m_canBattleYesSprite->setVisible(member.isFirst);
    ui->m_lvSprite->setFrame("Alliance_R" + std::to_string(member.rank) + ".png");
    // The picture is loaded again only for another member; a mere tick on the same one leaves it
    // alone.
    if (!isAnother) return;
    ui->m_iconNode->removeAllChildren();
    addHead(ui->m_iconNode, member.pic, kHead);
    HFHeadImgNode::create().load(ui->m_iconNode, member.uid, member.picVer, kHead);
}

// In battle the cell takes no touches of its own, as there are no ticks to set. Otherwise it
// remembers which tick was pressed, since onTap() doesn't look at the position.
bool DragonWorldCupManagerCell::onTouchBegan(float x, float y) {
    if (row_.isInBattle) return false;
    onStarting_ = isTouchInside(ui->m_canBattleSprite, x, y);
    return onStarting_ || isTouchInside(ui->m_joinBattleSprite, x, y);
}

// The callback leads through showMembers() back to refreshCell(), which may overwrite `row_`. The
// copy keeps both the function that is running and the uid it was given alive.
void DragonWorldCupManagerCell::onTap(float, float) {
    // The list is drawn anew meanwhile.
    const MemberRow row = row_;
    (onStarting_ ? row.start : row.select)(row.member.uid);
}

std::shared_ptr<DragonWorldCupManagerView> DragonWorldCupManagerView::create(bool isInBattle) {
    auto view = std::make_shared<DragonWorldCupManagerView>();
    if (!DragonWorldCupManagerView_ui::create(*view)) return nullptr;
    view->isInBattle_ = isInBattle;
    auto& ui = *view->ui;
    const std::pair<Label*, const char*> texts[] = {{ui.m_allJoinBattleLabel, "5200022"},
                                                    {ui.m_allCanbattleLabel, "5200023"},
                                                    {ui.m_nameLabel, "140047"},
                                                    {ui.m_capacityLabel, "140038"},
                                                    {ui.m_situationLabel, "140048"}};
    for (const auto& [label, text] : texts) label->setString(getLang(text));
    constexpr std::string_view kGround = "57009_ad1.png";
    // The picture belongs to a downloaded pack. Without the pack or the frame, the top stays as
    // the layout has it.
    if (CCLoadSprite::loadDynamicResourceByName("activity_ad") && CCLoadSprite::getSF(kGround)) {
        ui.m_topBGSprite->setFrame(kGround);
        ui.m_topBGSprite->setVisible(true);
    }
    ui.m_bottomNode->setVisible(!isInBattle);
    ui.m_signUpListNode->getParent()->setVisible(!isInBattle);
    ui.m_battleListNode->getParent()->setVisible(isInBattle);
    // Saved without its members, the roster would be empty.
    ui.m_signUpButton->setEnabled(false);
    holdAtTop(*view->list());
    // The list needs its source from the start; updateTableViewDataSource() later exchanges the
    // rows in it.
    ui.setTableViewDataSource<DragonWorldCupManagerCell>(view->list(), std::vector<MemberRow>());
    constexpr float kTurn = 0.5f;
    // A full turn each half second, repeated until takeMembers() hides the icon.
    ui.m_loadingIcon->runAction(actions::repeatForever(actions::rotateBy(kTurn, 360)));
    std::make_shared<DragonWorldCupGetMemberListCmd>()->send();
    return view;
}

void DragonWorldCupManagerView::onEnter() {
    setTitleName(getLang("140043"));
    // Either notification takes the whole roster again from the manager. The popup closes only
    // when the server has confirmed that the roster is saved, not when the button is pressed.
    CCSafeNotificationCenter::observe(this, {kWorldCupMembers, kWorldCupMemberMoved}, [this] { takeMembers(); });
    CCSafeNotificationCenter::observe(this, kWorldCupRosterSaved, [this] { closeSelf(); });
}

// Starts over from the manager's record, so ticks that weren't saved are replaced.
void DragonWorldCupManagerView::takeMembers() {
    members_ = worldCup().getManagerData().members;
    // Only selected members can be sent into the battle, so the others don't appear in that mode.
    if (isInBattle_) std::erase_if(members_, [](const WorldCupMember& each) { return !each.isSelected; });
    // Sorts by rank and then by power, both descending: rank 4 with 900, rank 5 with 100 and rank
    // 5 with 300 end up as 5/300, 5/100, 4/900. Equal members keep the order of the record, so
    // they don't change places on their own.
    std::ranges::stable_sort(members_, std::greater(),
                             [](const WorldCupMember& each) { return std::tuple(each.rank, each.power); });
    ui->m_loadingIcon->setVisible(false);
    ui->m_signUpButton->setEnabled(!members_.empty());
    showMembers();
}

// Counts come from the working copies and limits from the manager's record, so the numbers follow
// each tick at once.
void DragonWorldCupManagerView::showMembers() {
    const WorldCupRoster& roster = worldCup().getManagerData();
    ui->m_allJoinBattleNum->setString(std::to_string(count(&WorldCupMember::isSelected)) + "/" +
                                      std::to_string(roster.maxSelectNum));
    ui->m_allCanbattleNum->setString(std::to_string(count(&WorldCupMember::isFirst)) + "/" +
                                     std::to_string(roster.maxFirstOnNum));
    std::vector<MemberRow> rows;
    for (const WorldCupMember& each : members_) {
        // The callbacks hold the view by a bare pointer, so rows must not outlive it; they are
        // handed only to the view's own list.
        rows.push_back({each, isInBattle_, [this](const std::string& uid) { select(uid); },
                        [this](const std::string& uid) { start(uid); },
                        [this](const std::string& uid, bool joins, Node* over) { send(uid, joins, over); }});
    }
    ui->updateTableViewDataSource<DragonWorldCupManagerCell>(list(), std::move(rows));
}

// The pointer goes into `members_` and is good only until takeMembers() fills it again. An unknown
// uid gives null, which the callers check.
WorldCupMember* DragonWorldCupManagerView::member(const std::string& uid) {
    const auto found = std::ranges::find(members_, uid, &WorldCupMember::uid);
    return found == members_.end() ? nullptr : &*found;
}

// The limit matters only when a tick is added, so a full roster can still be reduced.
void DragonWorldCupManagerView::select(const std::string& uid) {
    WorldCupMember* const each = member(uid);
    if (!each) return;
    if (!each->isSelected && !canSelect()) return CCCommonUtilsForLua::flyHint(getLang("140141"));
    each->isSelected = !each->isSelected;
    // Whoever no longer fights can't start either. This keeps the starting members a part of the
    // selected ones, on which the saved lists rely.
    each->isFirst = each->isFirst && each->isSelected;
    showMembers();
}

// A member has to be selected before starting; otherwise the tap is ignored without a hint. The
// limit again applies only to adding.
void DragonWorldCupManagerView::start(const std::string& uid) {
    WorldCupMember* const each = member(uid);
    if (!each || !each->isSelected) return;
    if (!each->isFirst && !canFirstOn()) return CCCommonUtilsForLua::flyHint(getLang("140141"));
    each->isFirst = !each->isFirst;
    showMembers();
}

// Changes nothing here: the row moves when the manager has noted the change and the notification
// arrives. Until then the pressed button carries the waiting sign. Taking a member back isn't held
// up by the limit.
void DragonWorldCupManagerView::send(const std::string& uid, bool joins, Node* over) {
    if (joins && !canFirstOn()) return CCCommonUtilsForLua::flyHint(getLang("140141"));
    if (mayActAsWorldCupOfficer()) std::make_shared<DragonWorldCupJoinBattleCmd>(uid, joins)->send({.sign = over});
}

// Sends the complete state as two lists, not the differences. With A, B and C selected and B
// starting, these are A, B, C and B, each in the order shown. An empty selection is sent as well.
void DragonWorldCupManagerView::onSignUpButtonClick() {
    if (!mayActAsWorldCupOfficer()) return;
    const auto uids = [&](bool WorldCupMember::*flag) {
        std::vector<std::string> result;
        for (const WorldCupMember& each : members_) {
            if (each.*flag) result.push_back(each.uid);
        }
        return result;
    };
    std::make_shared<DragonWorldCupMemberConfirmCmd>(uids(&WorldCupMember::isSelected), uids(&WorldCupMember::isFirst))
        ->send();
}
