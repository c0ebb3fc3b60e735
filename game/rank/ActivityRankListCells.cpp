#include "game/rank/ActivityRankListCells.h"

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "game/rank/RankPlace.h"
#include "game/utility/LibaoCommonFunc.h"
#include "host/ResourceType.h"

std::shared_ptr<ActivityRankListRankCell> ActivityRankListRankCell::create(int) {
    auto cell = std::make_shared<ActivityRankListRankCell>();
    return ActivityRankListRankCell_ui::create(*cell) ? cell : nullptr;
}

void ActivityRankListRankCell::refreshCell(const Row& row, int idx) {
    showPlace(*ui, idx + 1, row.isOwn);
    showName(*ui->m_text1, row.isHidden ? getLang("140473") : row.name, *ui->m_text2,
             row.isHidden ? "" : getLang("111895", row.kingdom.empty() ? row.name : row.kingdom));
    ui->m_text3->setString(row.value);
}

std::shared_ptr<ActivityRankListRewardCell> ActivityRankListRewardCell::create(int) {
    auto cell = std::make_shared<ActivityRankListRewardCell>();
    if (!ActivityRankListRewardCell_ui::create(*cell)) return nullptr;
    cell->setSwallowsTouches(false);
    return cell;
}

void ActivityRankListRewardCell::refreshCell(const Row& row, int) {
    constexpr float kIcon = 50;
    row_ = row;
    const bool isTitle = !row.title.empty();
    ui->m_subTitleNode->setVisible(isTitle);
    ui->m_itemNode->setVisible(!isTitle);
    if (isTitle) return ui->m_subTitleLabel->setString(getLang("165225", row.title));
    LibaoCommonFunc::createRewardItemTouchNode(
        row.reward,
        {.iconNode = ui->m_iconNode, .iconSize = kIcon, .nameLabel = ui->m_nameLabel, .numLabel = ui->m_numLabel},
        false);
}

bool ActivityRankListRewardCell::onTouchBegan(float x, float y) {
    if (!row_.title.empty() || row_.reward.type != R_GOODS || !row_.parent->isShown()) return false;
    if (!isTouchInside(row_.parent, x, y) || !isPointInside({x, y})) return false;
    pressedAt_ = {x, y};
    row_.touchFunc(true, row_.reward, pressedAt_);
    return true;
}

void ActivityRankListRewardCell::onTouchMoved(float x, float y) {
    constexpr float kStill = 14;
    if (!isTouchTriggered(x, y, pressedAt_, kStill)) release({x, y});
}
