/*
 * Fills the two kinds of rows in the score lists from plain row data. A ranking row picks its look
 * by its place, while a reward row turns into a title, a subtitle or a reward depending on which
 * fields are set. A tapped title does not unfold anything itself: it posts its group's number, and
 * whoever holds the groups rebuilds the list.
 */
#include "game/city/WorldMineCells.h"

#include "CommonLib/Format.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/RewardLook.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItems.h"
#include "host/RewardController.h"

std::shared_ptr<WorldMineScoreCell> WorldMineScoreCell::create() {
    auto cell = std::make_shared<WorldMineScoreCell>();
    if (!WorldMineScoreCell_Lua_ui::create(*cell)) return nullptr;
    cell->ui->m_sprBG4->setVisible(false);
    return cell;
}

void WorldMineScoreCell::refreshCell(const Row& row, int index) {
    Node* const grounds[] = {ui->m_sprBG1, ui->m_sprBG2, ui->m_sprBG3};
    Node* const numbers[] = {ui->m_numspr1, ui->m_numspr2, ui->m_numspr3};
    // Sets all three places every time, so a cell that gets another row keeps nothing of the old
    // one. Indexes 0 to 2 have pictures; from 3 on the number is text, index 3 reading 4.
    for (int place = 0; place < 3; ++place) {
        grounds[place]->setVisible(place == index);
        numbers[place]->setVisible(place == index);
    }
    ui->m_numText->setVisible(index >= 3);
    ui->m_numText->setString(CC_ITOA(index + 1));
    ui->m_text1->setString(row.name);
    ui->m_text3->setString(row.score);
}

std::shared_ptr<WorldMineRewardCell> WorldMineRewardCell::create() {
    auto cell = std::make_shared<WorldMineRewardCell>();
    if (!WorldMineRewardCell_Lua_ui::create(*cell)) return nullptr;
    cell->setTouchEnabled(true);
    cell->setSwallowsTouches(false);
    return cell;
}

void WorldMineRewardCell::refreshCell(const Row& row) {
    constexpr float kTurn = 0.2F, kOpen = 90;
    // A group number makes the row a title whatever else is set; without one, an empty text marks
    // a reward.
    const bool isTitle = row.group > 0, isReward = row.text.empty();
    m_titleIndex = isTitle ? row.group : -1;
    ui->m_mainNode->setVisible(isTitle);
    ui->m_subTitleNode->setVisible(!isTitle && !isReward);
    ui->m_itemNode->setVisible(!isTitle && isReward);
    ui->node_button->setVisible(false);
    ui->m_titleLabel->setString(row.text);
    ui->m_subTitleLabel->setString(row.text);
    if (isTitle) {
        // Ends a turn that is still running, so that quick taps do not leave two turns pulling at
        // the arrow.
        ui->m_jiantouSpr->stopAllActions();
        ui->m_jiantouSpr->runAction(actions::rotateTo(kTurn, row.isOpen ? kOpen : 0));
    } else if (isReward) {
        showReward(row.reward);
    }
}

void WorldMineRewardCell::showReward(const RewardEntry& reward) {
    constexpr float kIcon = 50;
    const RewardLook look = reward.type == R_GOODS ? recordLook(reward)
                            : reward.type == R_EQUIP
                                ? itemLook(reward)
                                : RewardLook{{}, CCCommonUtilsForLua::getResourceIconByType(reward.type)};
    look.draw(*ui->m_iconNode, {.picture = kIcon, .ground = kIcon});
    // Equipment takes its name from its look; for the rest the id matters only for items, and
    // other kinds pass 0.
    ui->m_nameLabel->setString(reward.type == R_EQUIP
                                   ? look.name
                                   : RewardController::getNameByType(reward.type, reward.isItem() ? reward.id : "0"));
    ui->m_numLabel->setString(reward.countText(" X"));
}

bool WorldMineRewardCell::onTouchBegan(float x, float y) {
    return m_titleIndex > 0 && isTouchInside(ui->m_myTouchNode, x, y);
}

void WorldMineRewardCell::onTap(float, float) {
    // Checked again because the row may have been refreshed since the press began.
    if (m_titleIndex > 0) CCSafeNotificationCenter::postNotification(kWorldMineGroupTapped, m_titleIndex);
}
