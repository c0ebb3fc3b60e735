// The offices that heroes can hold. One at a time unfolds, with its seats and with what they give.
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "HeroGarrisonCell_new_ui.h"
#include "HeroGarrisonView_new_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "game/hero/NewHeroGarrison/HeroOfficeCommands.h"
#include "game/hero/NewHeroGarrison/OfficeParts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

namespace {

/// An office was unfolded or folded, or its list of bonuses: {"id", "isTouchedCell"} or {"id", "isTouchedMore"}.
constexpr Notification kOfficeTouched{"heroGarrison_Cell_Touched"};

// Heights of a folded and of an open cell. The open height includes the title, which leaves 487 -
// 77 = 410 points for the inside before extra() is added.
constexpr float kTitleHeight = 77, kOpenHeight = 487;

// What a cell needs to draw one office. It keeps the id and looks the office up at each use,
// because the replies of the server change the offices; the lookup may give null.
struct OfficeRow {
    std::string id;
    bool isOpen = false;
    /// All bonuses of the open office, or the first few.
    bool isWhole = true;

    const HeroOffice* office() const { return heroes().getOfficeById(id); }
    /// Points beyond the usual height of an open office.
    float extra() const {
        // A shortened list, or an office that can't be found, adds nothing. Otherwise the height
        // follows from the effects that the office's table row lists.
        const HeroOffice* shown = isWhole ? office() : nullptr;
        return shown ? HeroManager::getLabelHeightByOfficeId(shown->row.text("effect_show")) : 0;
    }
};

}  // namespace

// Holds which office is open and whether its bonuses are shown in full, and derives the rows from
// that. The cells report taps by notification, the view updates its state, and refresh() hands new
// rows to the table.
class HeroGarrisonView_new : public PopupBaseView {
public:
    static std::shared_ptr<HeroGarrisonView_new> create();

    void onEnter() override;
    Size cellSizeForTable(TableView*, int idx) const;
    void onHelpBtnClick() { FaqHelper::showSingleFAQ("45275"); }

    std::shared_ptr<HeroGarrisonView_new_ui> ui;

private:
    void refresh();
    void onOfficeTouched(const Dictionary& touched);

    // cellSizeForTable() reads this by the index of the table, so it must hold the same rows in
    // the same order as the table's data. refresh() sets both together.
    std::vector<OfficeRow> rows_;
    /// The server has told who sits where.
    bool isTold_ = false;
    // The office that is unfolded, 0 for none. As it holds a single id, opening one office folds
    // the other.
    int openId_ = 0;
    bool isWhole_ = true;
};

// Draws a row and reports taps, but doesn't fold or unfold itself: the height of the row belongs
// to the table, so the view has to rebuild it.
class HeroGarrisonCell_new : public TableViewCell {
public:
    static std::shared_ptr<HeroGarrisonCell_new> create();
    void refreshCell(const OfficeRow& row);

    void onClickCellTitle() { tell("isTouchedCell", !row_.isOpen); }
    void onClickCellMore() { tell("isTouchedMore", !row_.isWhole); }

    std::shared_ptr<HeroGarrisonCell_new_ui> ui;

private:
    void showTitle(const HeroOffice& office);
    void showInside(const HeroOffice& office);
    // The key in `what` tells the view which of the two buttons was hit, and its value is the
    // state wanted, not the present one. A tap on the title of an open office thus sends
    // isTouchedCell 0.
    void tell(const char* what, bool on) const {
        CCSafeNotificationCenter::postNotification(kOfficeTouched,
                                                   Dictionary{{"id", Value(row_.id).integer()}, {what, on ? 1 : 0}});
    }

    // Set first in refreshCell(), since the buttons and showInside() read it.
    OfficeRow row_;
};

namespace {

const ScreenRows screens{{"HeroGarrisonView_new", creates<&HeroGarrisonView_new::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<HeroGarrisonView_new> HeroGarrisonView_new::create() {
    auto view = std::make_shared<HeroGarrisonView_new>();
    if (!HeroGarrisonView_new_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    HeroManager::loadDynamicHeroResource();
    view->ui->m_titleTxt->setString(getLang("169903"));
    // The list stays empty until the answer arrives. It comes back as kOfficesTold, which
    // onEnter() observes.
    std::make_shared<HeroOfficeCmd>()->send();
    return view;
}

void HeroGarrisonView_new::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    // The answer to an appointment may come after its page was left for this one.
    CCSafeNotificationCenter::observe(this, {kOfficesChanged}, [this] { refresh(); });
    CCSafeNotificationCenter::observe(this, kOfficeTouched,
                                      [this](const Value& touched) { onOfficeTouched(touched.dictionary()); });
    // Posted by a seat head that isn't in choosing mode. Both fields are needed, as they become
    // the office and the seat of the page that opens.
    CCSafeNotificationCenter::observe(this, kSeatOpened, [](const Value& touched) {
        const Dictionary seat = touched.dictionary();
        if (seat.has("id") && seat.has("officeLevel"))
            openFull("HeroGarrisonEnterView", {seat["id"], seat["officeLevel"]});
    });
    // On the first entry this draws nothing, because isTold_ is still false. When the view is
    // entered again after the answer, it redraws the rows with the present holders and keeps the
    // open office open.
    refresh();
    // A full answer folds all offices and goes back to the full list of bonuses for the next one
    // opened.
    CCSafeNotificationCenter::observe(this, kOfficesTold, [this] {
        isTold_ = isWhole_ = true;
        openId_ = 0;
        refresh();
    });
}

void HeroGarrisonView_new::refresh() {
    // Until the server has told the holders, the seats can't be drawn truthfully, so the earlier
    // notifications are ignored.
    if (!isTold_) return;
    rows_.clear();
    for (const HeroOffice& office : heroes().getHeroOfficeInfo())
        rows_.push_back({office.id(), Value(office.id()).integer() == openId_, isWhole_});
    // The rows are passed without being moved, because cellSizeForTable() still needs them.
    ui->updateTableViewDataSource<HeroGarrisonCell_new>(ui->m_listNode, rows_);
}

// With office 7 open, a tap on the title of 9 brings id 9 and isTouchedCell 1, so openId_ becomes
// 9 and 7 folds. A second tap on 9 brings 0 and leaves none open. Either tap resets the list to
// its full length, while isTouchedMore changes just the length.
void HeroGarrisonView_new::onOfficeTouched(const Dictionary& touched) {
    if (touched.has("id") && touched.has("isTouchedCell")) {
        openId_ = touched.integer("isTouchedCell") == 1 ? touched.integer("id") : 0;
        isWhole_ = true;
    }
    if (touched.has("id") && touched.has("isTouchedMore")) isWhole_ = touched.integer("isTouchedMore") == 1;
    refresh();
}

// Has to give the same height as refreshCell() sets on the cell, or neighbouring rows would
// overlap or leave gaps.
Size HeroGarrisonView_new::cellSizeForTable(TableView*, int idx) const {
    constexpr float kWidth = 640;
    return {kWidth, rows_[idx].isOpen ? kOpenHeight + rows_[idx].extra() : kTitleHeight};
}

std::shared_ptr<HeroGarrisonCell_new> HeroGarrisonCell_new::create() {
    auto cell = std::make_shared<HeroGarrisonCell_new>();
    if (!HeroGarrisonCell_new_ui::create(*cell)) return nullptr;
    // The inner list takes no touches, so it can't be scrolled: what fits into the height set by
    // showInside() is what the player sees.
    cell->ui->m_buffListTableView->setTouchEnabled(false);
    return cell;
}

void HeroGarrisonCell_new::refreshCell(const OfficeRow& row) {
    row_ = row;
    const HeroOffice* office = row.office();
    // A row whose office can't be found is hidden; setting it visible again matters because cells
    // are reused.
    setVisible(office != nullptr);
    if (!office) return;
    const float extra = row.isOpen ? row.extra() : 0;
    setContentSize(getContentSize().width, row.isOpen ? kOpenHeight + extra : kTitleHeight);
    ui->m_Node1->setVisible(row.isOpen);
    // Positions count from the lower edge, so the title has to move up to stay on top: to 410 plus
    // the extra height when open, to 0 when folded.
    ui->m_Node2->setPositionY(row.isOpen ? kOpenHeight - kTitleHeight + extra : 0);
    ui->m_arrowSprite->setRotation(row.isOpen ? 90 : 0);
    showTitle(*office);
    if (row.isOpen) showInside(*office);
}

// A locked office is greyed, carries the reason in brackets after its name and has its button
// disabled, so it can't be unfolded by a tap.
void HeroGarrisonCell_new::showTitle(const HeroOffice& office) {
    constexpr Color3 kOpen{195, 160, 124}, kClosed{125, 125, 125};
    const auto lock = lockOf(office);
    for (Node* sprite :
         std::initializer_list<Node*>{ui->m_iconSprite, ui->spr_titleBg, ui->m_arrowSprite, ui->m_numSpr})
        CCCommonUtilsForLua::setSpriteGray(sprite, lock.has_value());
    const std::string name = getLang(office.row.text("name"));
    ui->m_desLabel->setString(lock ? name + "(" + *lock + ")" : name);
    ui->m_unlockNumLabel->setString(std::to_string(office.seated()) + "/" + std::to_string(office.seats()));
    for (Label* label : {ui->m_desLabel, ui->m_unlockNumLabel}) label->setColor(lock ? kClosed : kOpen);
    ui->m_clickBtn_serial->setEnabled(!lock);
}

void HeroGarrisonCell_new::showInside(const HeroOffice& office) {
    constexpr float kSeats = 287, kBonuses = 134, kListWidth = 574, kListHeight = 53;
    const float extra = row_.extra();
    ui->m_openBg->setContentSize(ui->m_openBg->getContentSize().width, kOpenHeight - kTitleHeight + extra);
    // The extra height is added at the bottom, so what sits above it is lifted by the same amount.
    ui->m_headListNode->setPositionY(kSeats + extra);
    ui->node_buffList->setPositionY(kBonuses + extra);
    showSeats(*ui->m_headListNode, office, 0);
    ui->m_desLabel1->setString(getLang("169906"));
    ui->m_desLabel2->setString(getLang("169905"));
    ui->m_desLabel3->setString(getLang("169904"));
    ui->m_buffListTableView->setViewSize({kListWidth, kListHeight + extra});
    // The list hangs below its node and grows downwards. With an extra of 40 the node is at 174
    // and the list is 93 high at -93, which puts its lower edge at 81, the same as 134 - 53
    // without any extra.
    ui->m_buffListTableView->setPositionY(-(kListHeight + extra));
    ui->setTableViewDataSource<HeroGarrisonEnterLabelCell>(ui->m_buffListTableView,
                                                           heroes().getLabelData(true, office.id()));
    ui->m_arrSprite->setRotation(row_.isWhole ? 180 : 0);
}
