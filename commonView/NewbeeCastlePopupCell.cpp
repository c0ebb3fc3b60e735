/*
 * Shows one reward in a list and reports presses on it through the row's touchFunc, once to show
 * the tip and once to hide it. A press keeps a copy of its row until the finger strays, lifts or
 * is cancelled, so the hiding call goes to the row that was pressed.
 */
#include "commonView/NewbeeCastlePopupCell.h"

#include "CommonLib/NodeHelpers.h"
#include "game/utility/LibaoCommonFunc.h"

std::shared_ptr<NewbeeCastlePopupCell> NewbeeCastlePopupCell::create() {
    auto cell = std::make_shared<NewbeeCastlePopupCell>();
    if (!NewbeeCastlePopupCell_ui::create(*cell)) return nullptr;
    constexpr float kLower = 10;
    cell->ui->nodeccb->setPositionY(cell->ui->nodeccb->getPositionY() - kLower);
    cell->setSwallowsTouches(false);
    return cell;
}

void NewbeeCastlePopupCell::refreshCell(const Row& row) {
    row_ = row;
    LibaoCommonFunc::createItemInfoShow(
        row.reward,
        {.iconNode = ui->m_iconNode, .iconSize = 58, .nameLabel = ui->m_nameLabel, .numLabel = ui->m_numLabel});
}

bool NewbeeCastlePopupCell::onTouchBegan(float x, float y) {
    pressed_.reset();
    // Both nodes must be hit, because a row that is scrolled halfway out still reaches beyond its
    // parent.
    if (!row_.touchFunc || !isTouchInside(row_.parent, x, y) || !isTouchInside(ui->m_contentNode, x, y)) return false;
    pressed_ = row_;
    pressedAt_ = {x, y};
    pressed_->touchFunc(true, *pressed_, pressedAt_);
    return true;
}

void NewbeeCastlePopupCell::onTouchMoved(float x, float y) {
    // Compared with the squared distance, which saves a root: about 14 units. A move of 10 right
    // and 10 up gives 200 and keeps the tip; 11 and 10 gives 221 and hides it.
    constexpr float kSquaredWay = 200;
    const float right = x - pressedAt_.x, up = y - pressedAt_.y;
    if (right * right + up * up > kSquaredWay) hideTip({x, y});
}

void NewbeeCastlePopupCell::hideTip(Vec2 at) {
    // Empties pressed_ before the call, so that further moves and the end of the touch don't hide
    // the tip again.
    if (const auto row = std::exchange(pressed_, std::nullopt)) row->touchFunc(false, *row, at);
}
