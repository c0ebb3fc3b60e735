/*
 * Draws one score box of the list from its row: the score, the bar that leads to it and the
 * picture for its status. Every part is set on each refresh, so nothing of an earlier row stays
 * behind.
 */
#include "game/goldBox/GoldBoxHeadCell.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "engine/Label.h"
#include "game/utility/Particles.h"
#include "host/CommonNodes.h"

void GoldBoxHeadCell::refreshCell(const Row& row) {
    ui->m_curPointLbl->setString(CC_ITOA(row.score));
    // With lastScore 100, score 300 and curScore 150 the bar is at 50 / 200, a quarter. The max
    // keeps the divisor at 1 or more.
    const float way = static_cast<float>(std::max(row.score - row.lastScore, 1)),
                gone = static_cast<float>(row.curScore - row.lastScore);
    const float part = row.curScore >= row.score ? 1 : std::clamp(gone / way, 0.0f, 1.0f);
    ui->m_progress->setVisible(part > 0);
    ui->m_progress->setScaleX(part);
    ui->m_parNode->removeAllChildren();
    ui->m_rewardEmptySp->setVisible(row.status == Status::Claimed);
    ui->m_rewardSp->setVisible(row.status != Status::Claimed);
    CCCommonUtilsForLua::setSpriteGray(ui->m_rewardSp, row.status == Status::Locked);
    if (row.status == Status::Claimable) addGlow(*ui->m_parNode);
}
