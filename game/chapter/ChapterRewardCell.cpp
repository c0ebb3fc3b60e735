/*
 * Draws a chapter's reward in two forms that share the same look but explain an item differently.
 * The icon form reports press and release to a callback given with its row, and leaves it to the
 * owner to show something. The line form builds its own description panel on release and hangs it
 * on the enclosing popup. Both have to be filled by refreshCell first, and both let touches
 * through to what lies behind them.
 */
#include "game/chapter/ChapterRewardCell.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/RewardLook.h"
#include "host/CommonConfig.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"
#include "host/ToolController.h"

/// Whatever is no item lies on the plainest ground.
static RewardLook lookOf(const RewardEntry& reward) {
    return reward.isItem() ? itemLook(reward) : typeLook(reward.type, reward.count, 0);
}

std::shared_ptr<ChapterRewardCell> ChapterRewardCell::create() {
    auto cell = std::make_shared<ChapterRewardCell>();
    if (!ChapterRewardCell_ui::create(*cell)) return nullptr;
    cell->setSwallowsTouches(false);
    return cell;
}

bool ChapterRewardCell::onTouchBegan(float x, float y) {
    // touchFunc is tested first, so parent is read only for a row that has a callback; such a row
    // must come with a valid parent.
    if (!row_.touchFunc || row_.reward.type != R_GOODS || !row_.parent->isShown()) return false;
    // A cell scrolled partly out of the list still contains the point, but the parent doesn't, and
    // the press is refused.
    if (!isTouchInside(row_.parent, x, y) || !isPointInside({x, y})) return false;
    isPressed_ = true;
    row_.touchFunc(true, row_.reward, {x, y});
    return true;
}

void ChapterRewardCell::onTouchEnded(float x, float y) {
    // The flag is cleared before the call, so a release, a cancel and an exit together report the
    // end of a press only once.
    if (std::exchange(isPressed_, false)) row_.touchFunc(false, row_.reward, {x, y});
}

void ChapterRewardCell::onExit() { onTouchEnded(0, 0); }

void ChapterRewardCell::refreshCell(const Row& row) {
    row_ = row;
    lookOf(row.reward).draw(*ui->m_picNode, {.scale = 1});
    ui->m_numLabel->setString(row.reward.count.text());
}

std::shared_ptr<ChapterRewardCellV2> ChapterRewardCellV2::create() {
    auto cell = std::make_shared<ChapterRewardCellV2>();
    if (!ChapterRewardCell_v2_ui::create(*cell)) return nullptr;
    cell->setSwallowsTouches(false);
    return cell;
}

void ChapterRewardCellV2::refreshCell(const RewardEntry& reward) {
    constexpr float kWidest = 80, kSmaller = 0.65F;
    reward_ = reward;
    const RewardLook look = lookOf(reward);
    const auto picture = look.draw(*ui->m_picNode, {.ground = 76, .scale = 1});
    // Judged by the unscaled width: a picture 100 wide is shown at 65, one of 80 stays as it is.
    if (picture && picture->getContentSize().width > kWidest) picture->setScale(kSmaller);
    ui->m_nameLabel->setString(reward.isItem() ? ToolController::getToolInfoByIdForLua(reward.id).getName()
                                               : look.name);
    ui->m_numLabel->setString(reward.count.text());
}

void ChapterRewardCellV2::onTouchEnded(float, float) {
    if (reward_.id.empty()) return;
    const NodePtr panel = CommonItemDescNode::create();
    if (!panel) return;
    const std::string text = fieldOf(reward_.id, "description");
    CommonItemDescNode::setItemNameAndContent(panel.get(), CCCommonUtilsForLua::getNameById(reward_.id), getLang(text));
    // Over the list, which would cut it off; the window's scale is that of the cell.
    const auto over = TouchLayer::create(Director::getInstance().getWinSize());
    over->setSwallowsTouches(false);
    // Captures a bare pointer, since a shared one inside the layer's own callback would keep the
    // layer alive for good.
    over->began = [over = over.get()](Vec2) {
        over->removeFromParent();
        return false;
    };
    Node* popup = this;
    while (popup->getParent() && !dynamic_cast<PopupBaseView*>(popup)) popup = popup->getParent();
    constexpr int kFirstRows = 4;
    const int row = getIdx();
    // Rows 0 to 3 step to the right, at 100, 130, 160 and 190; from row 4 on it is 60.
    const float x = row < kFirstRows ? 100 + 30 * static_cast<float>(row) : 60;
    const Size size = panel->getContentSize();
    Vec2 at = popup->convertToNodeSpace(convertToWorldSpace({x, -size.height / 2}));
    // Keeps the whole panel within the popup: one 300 wide in a popup of 640 has its middle
    // between 150 and 490. It must not be wider than the popup, as clamp needs its bounds in
    // order.
    at.x = std::clamp(at.x, size.width / 2, popup->getContentSize().width - size.width / 2);
    panel->setPosition(at);
    over->addChild(panel);
    popup->addChild(over, 100);
}
