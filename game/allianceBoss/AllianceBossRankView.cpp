// Which alliances defeated a boss how fast.
#include <array>
#include <string>

#include "AllianceBossTopCell_ui.h"
#include "AllianceBossTopView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/allianceBoss/AllianceBossController.h"
#include "game/allianceBoss/AllianceBossIconCell.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PopupBaseView.h"

// Shows the rankings of one kind of boss, either of the own server or of all servers. The view
// holds the chosen group and scope; a change of either leads to `refresh`, which has the
// controller build the rows anew from its stored rankings. Rows are of two sorts, difficulty
// titles and alliances, and the same cell class draws both. Rankings are requested when the view
// is created, so what was stored earlier shows at once, and a first reply refreshes the list
// through its notification.
class AllianceBossRankCell : public TableViewCell {
public:
    void refreshCell(const BossRankItem& item);

    std::shared_ptr<AllianceBossTopCell_ui> ui;
};

class AllianceBossRankView : public PopupBaseView {
public:
    static std::shared_ptr<AllianceBossRankView> create(const std::string& selGroupId);

    void onLocalButtonClick() { showScope(AllianceBossController::Scope::OwnServer); }
    void onAllButtonClick() { showScope(AllianceBossController::Scope::AllServers); }
    void tableCellTouched(TableView* table, TableViewCell* cell);
    void onEnter() override;

    std::shared_ptr<AllianceBossTopView_ui> ui;

private:
    void showScope(AllianceBossController::Scope scope);
    void showGroups();
    void refresh();

    std::string curGroupId_;
    AllianceBossController::Scope scope_ = AllianceBossController::Scope::OwnServer;
};

namespace {

const ScreenRows screens{{"AllianceBossRankView", creates<&AllianceBossRankView::create>, {"910001"}, Shown::Full}};

}  // namespace

void AllianceBossRankCell::refreshCell(const BossRankItem& item) {
    constexpr float kFlag = 90;
    // Both halves of the cell are switched for either sort of row, so a cell that showed a title
    // before can show an alliance next. A title leaves the alliance's labels untouched, as they
    // are hidden with their root.
    const bool isTitle = item.titleLevel > 0;
    ui->m_Node2->setVisible(isTitle);
    ui->m_nodeRankRoot->setVisible(!isTitle);
    if (isTitle) {
        ui->m_lvLabel->setString(AllianceBossInfo::levelText(item.titleLevel));
        return;
    }
    const std::array<Sprite*, 3> medals = {ui->m_numSprite1, ui->m_numSprite2, ui->m_numSprite3};
    // Ranks 1 to 3 show their medal and an empty number; from rank 4 on the medals are hidden and
    // the number is written out.
    for (std::size_t i = 0; i < medals.size(); ++i) medals[i]->setVisible(item.rank == static_cast<int>(i) + 1);
    ui->m_numLabel->setString(item.rank > static_cast<int>(medals.size()) ? std::to_string(item.rank) : "");
    ui->m_headNode->removeAllChildren();
    addPicture(*ui->m_headNode, CCLoadSprite::createSprite(item.icon.empty() ? "Allance_flay.png" : item.icon + ".png"),
               kFlag);
    ui->m_allianceLabel->setString("(" + item.abbr + ")" + item.allianceName);
    ui->m_bossNameLabel->setString(item.leaderName);
    ui->m_timeLabelRank->setString(format_time(item.useTime));
}

std::shared_ptr<AllianceBossRankView> AllianceBossRankView::create(const std::string& selGroupId) {
    allianceBosses().startGetRank();
    auto view = std::make_shared<AllianceBossRankView>();
    if (!AllianceBossTopView_ui::create(*view)) return nullptr;
    // The group must be set before the next two calls, which read it to mark the chosen icon and
    // to pick the list. Both also need the interface that was created just above.
    view->curGroupId_ = selGroupId;
    view->showGroups();
    view->showScope(AllianceBossController::Scope::OwnServer);
    return view;
}

void AllianceBossRankView::onEnter() {
    setTitleName(getLang("alliance_boss_ranks"));
    CCSafeNotificationCenter::observe(this, ALLIANCEBOSS_RANK_FLUSH, [this] { refresh(); });
    CCSafeNotificationCenter::observe(this, RANK_GROUP_SELECT_CHANGE, [this] { showGroups(); });
}

// The button of the shown scope is disabled and white, the other one enabled and grey. The scope
// is stored first because `refresh` reads it.
void AllianceBossRankView::showScope(AllianceBossController::Scope scope) {
    scope_ = scope;
    constexpr Color3 kOther{128, 128, 128};
    const bool isOwn = scope == AllianceBossController::Scope::OwnServer;
    ui->m_localButton->setEnabled(!isOwn);
    ui->m_localButton->setColor(isOwn ? colors::kWhite : kOther);
    ui->m_allButton->setEnabled(isOwn);
    ui->m_allButton->setColor(isOwn ? kOther : colors::kWhite);
    refresh();
}

void AllianceBossRankView::showGroups() {
    constexpr float kIcon = 120;
    ui->updateTableViewDataSource<AllianceBossIconCell>(ui->m_iconListNode,
                                                        AllianceBossIconCell::rowsFor(curGroupId_, kIcon));
}

void AllianceBossRankView::refresh() {
    auto list = allianceBosses().getRankData(curGroupId_, scope_);
    ui->setTableViewDataSource<AllianceBossRankCell>(ui->m_listNode, std::move(list));
}

void AllianceBossRankView::tableCellTouched(TableView* table, TableViewCell* cell) {
    // The view has two tables, and touches on the ranking list have no effect.
    if (table != ui->m_iconListNode) return;
    const std::string touched = allianceBosses().groups()[cell->getIdx()].id;
    if (touched == curGroupId_) return;
    // Set before the notification, as its observer redraws the strip from this field. The list is
    // not part of that observer and is refreshed separately below.
    curGroupId_ = touched;
    CCSafeNotificationCenter::postNotification(RANK_GROUP_SELECT_CHANGE);
    refresh();
}
