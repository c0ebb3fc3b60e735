#include "commonView/NewbeeCastlePopupCell.h"

#include "CommonLib/Format.h"
#include "CommonLib/NodeHelpers.h"

std::shared_ptr<NewbeeCastlePopupCell> NewbeeCastlePopupCell::create(int) {
    constexpr float kLowered = 10;
    auto cell = std::make_shared<NewbeeCastlePopupCell>();
    if (!NewbeeCastlePopupCell_ui::create(*cell)) return nullptr;
    cell->ui->nodeccb->setPositionY(cell->ui->nodeccb->getPositionY() - kLowered);
    cell->setSwallowsTouches(false);
    return cell;
}

void NewbeeCastlePopupCell::refreshCell(const Row& row, int) {
    row_ = row;
    LibaoCommonFunc::createItemInfoShow(
        row.item,
        {.iconNode = ui->m_iconNode, .iconSize = 58, .nameLabel = ui->m_nameLabel, .numLabel = ui->m_numLabel});
}

bool NewbeeCastlePopupCell::onTouchBegan(float x, float y) {
    shown_.reset();
    if (!row_.touchFunc || !isTouchInside(row_.parent, x, y) || !isTouchInside(ui->m_contentNode, x, y)) return false;
    shown_ = row_;
    shown_->touchFunc(true, *shown_, {x, y});
    return true;
}

void NewbeeCastlePopupCell::hideTip(Vec2 at) {
    if (!shown_) return;
    const Row row = *std::exchange(shown_, std::nullopt);
    row.touchFunc(false, row, at);
}
