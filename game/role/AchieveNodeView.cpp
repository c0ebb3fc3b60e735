/*
 * Shows the achievement groups as a table whose rows fold and unfold. groups_ holds the row order,
 * while the open flags live in the achievement infos. News from the controller goes through
 * refreshView, which reads the sorted ids anew and resets the flags; a tapped row posts its id,
 * and onCellClick flips that one flag. Both then rebuild the table with list.
 */
#include "game/role/AchieveNodeView.h"

#include "engine/ScrollView.h"
#include "game/role/AchieveNodeViewCell.h"
#include "host/AchievementController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"

std::shared_ptr<AchieveNodeView> AchieveNodeView::create(Size size) {
    auto page = std::make_shared<AchieveNodeView>();
    CCLoadSprite::loadDynamicResourceByName("medal");
    page->ui = CCBReaderLoad<AchieveNodeView_ui>(*page, 0, size);
    if (!page->ui) return nullptr;
    page->ui->addTo(*page);
    if (!AchievementController::isDataBack()) AchievementController::getDataFromServer();
    return page;
}

void AchieveNodeView::onEnter() {
    CCSafeNotificationCenter::observe(this,
                                      {AchievementController::kVisibleChanged, AchievementController::kStateChanged},
                                      [this] { refreshView(); });
    CCSafeNotificationCenter::observe(this, kAchievementTapped,
                                      [this](const Value& group) { onCellClick(group.text()); });
    // News may have come while the other tab was shown.
    if (!groups_.empty()) list();
    else if (AchievementController::isDataBack()) refreshView();
}

void AchieveNodeView::onCleanup() {
    for (const int sheet : {8, 305, 500, 503}) CCLoadSprite::doResourceByCommonIndex(sheet, false);
}

void AchieveNodeView::refreshView() {
    groups_.clear();
    int unfolded = -1;
    for (const Value& id : AchievementController::getSortedAchievement()) {
        groups_.push_back(id.text());
        const AchievementInfo info = AchievementController::info(id.text());
        if (!info) continue;
        // Each refresh folds every known group but the first claimable one, also those the player
        // had opened.
        const bool isFirst = unfolded < 0 && info.state() == AchievementState::Claimable;
        if (isFirst) unfolded = static_cast<int>(groups_.size()) - 1;
        info.setOpen(isFirst);
    }
    list();
    if (unfolded < 1) return;
    // The unfolded group comes a little below the top of the list, also where the rows then end above the foot.
    TableView& table = *ui->m_listNode;
    // With 10 groups and row 3 unfolded, 10 - 3 + 1 = 8 folded heights are kept above the foot of
    // the list: seven for rows 3 to 9, and one more because the unfolded row is taller.
    const int below = static_cast<int>(groups_.size()) - unfolded + 1;
    table.setContentOffset({0, table.getViewSize().height - static_cast<float>(below) * AchieveNodeViewCell::kFolded});
}

void AchieveNodeView::list() {
    ui->updateTableViewDataSource<AchieveNodeViewCell>(ui->m_listNode, groups_);
}

void AchieveNodeView::onCellClick(const std::string& groupId) {
    const AchievementInfo info = AchievementController::info(groupId);
    if (!info) return;
    // The row doesn't jump from under the finger: rows that end above the foot glide back to it.
    TableView& table = *ui->m_listNode;
    // The distance from the top, read before list() changes the height. With a least offset of
    // -600 and an offset of -450 it is 150; if the row grows by 100, the new offset is -700 + 150
    // = -550.
    const float scrolled = table.getContentOffset().y - table.minContainerOffset().y;
    info.setOpen(!info.getOpen());
    list();
    table.setContentOffset({0, table.minContainerOffset().y + scrolled});
}
