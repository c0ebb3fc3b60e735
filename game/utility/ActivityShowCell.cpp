/*
 * Lays out a titled strip of cells that a delegate supplies, and builds the usual cell of a
 * picture on a frame. The strip notes its layout's heights when created, and reloadData() computes
 * each position from those notes, then asks the delegate for width, count and cells anew.
 * createRewardCell() builds on the usual cell and adds a tip about the item.
 */
#include "game/utility/ActivityShowCell.h"

#include <limits>

#include "ActivityShowCellModel_ui.h"
#include "ActivityShowCellView_ui.h"
#include "game/utility/ActivityDetailBase.h"
#include "game/utility/ItemTip.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"

namespace {
constexpr float kWidth = ActivityDetailBase::kSize.width;
}

std::shared_ptr<ActivityShowCellView> ActivityShowCellView::create(const ActivityShowCellViewDelegate& delegate) {
    auto strip = std::make_shared<ActivityShowCellView>();
    if (!ActivityShowCellView_ui::create(*strip)) return nullptr;
    // Only the address is kept, so the delegate has to outlive the strip.
    strip->delegate_ = &delegate;
    // reloadData() adds its shift to these originals. Starting from the current positions would
    // move the nodes further with each reload.
    strip->originMountY_ = strip->ui->m_mountNode->getPositionY();
    strip->originTitleY_ = strip->ui->m_title->getPositionY();
    return strip;
}

void ActivityShowCellView::setTitle(const std::string& title) {
    constexpr float kGap = 10;
    ui->m_title->setString(title);
    // The ornaments reach from the title to the strip's edges.
    const float start = ui->m_title->getContentSize().width / 2 + kGap;
    // With a width of 538 and a title 118 wide, start is 69 and 200 are left on each side; an
    // ornament 100 wide is stretched to 2. A title too long for the strip gives 0 instead of a
    // negative scale, which would mirror the ornament.
    const float stretch = std::max(0.0f, kWidth / 2 - start) / ui->m_rightSpr->getContentSize().width;
    for (Node* ornament : {static_cast<Node*>(ui->m_leftSpr), static_cast<Node*>(ui->m_rightSpr)})
        ornament->setScaleX(stretch);
    ui->m_leftSpr->setPositionX(kWidth / 2 - start);
    ui->m_rightSpr->setPositionX(kWidth / 2 + start);
}

void ActivityShowCellView::reloadData() {
    constexpr float kTitleHeight = 26;
    const float width = delegate_->cellWidth(*this);
    // Cells are taken to be as high as wide. At a cell width of 109 this is 20: the strip becomes
    // 135 high, the row's middle rises by 10 and the title by 20.
    const float wider = width - ActivityShowCellViewDelegate::kCellWidth;
    setContentSize({kWidth, width + kTitleHeight});
    ui->m_mountNode->setPositionY(originMountY_ + wider / 2);
    for (Node* node :
         {static_cast<Node*>(ui->m_title), static_cast<Node*>(ui->m_leftSpr), static_cast<Node*>(ui->m_rightSpr)})
        node->setPositionY(originTitleY_ + wider);
    ui->m_mountNode->removeAllChildren();
    const int count = delegate_->cellCount(*this);
    for (int i = 0; i < count; ++i) {
        const NodePtr cell = delegate_->createCellAtIdx(*this, i);
        if (!cell) continue;
        // Centres the row on the mount node: three cells 89 wide stand at -89, 0 and 89, two at
        // -44.5 and 44.5. The index counts skipped cells too, so the others keep their places.
        cell->setPosition((static_cast<float>(i) - static_cast<float>(count - 1) / 2) * width, 0);
        ui->m_mountNode->addChild(cell);
    }
}

std::shared_ptr<ActivityShowCellModel> ActivityShowCellModel::create(const Look& look) {
    auto cell = std::make_shared<ActivityShowCellModel>();
    return cell->build(look) ? cell : nullptr;
}

void ActivityShowCellModel::setSprSize(float size) {
    // Resizes the frame along with the icon, as both are put into m_iconNode.
    for (const NodePtr& picture : ui->m_iconNode->getChildren())
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size, true);
}

bool ActivityShowCellModel::build(const Look& look) {
    constexpr float kPicture = 75;
    if (!ActivityShowCellModel_ui::create(*this)) return false;
    setContentSize({0, 0});
    // The frame goes in before the icon, so that the icon is drawn over it.
    if (!look.frame.empty()) addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(look.frame), kPicture);
    if (!look.icon.empty())
        addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(look.icon, CCLoadSpriteType_GOODS), kPicture);
    ui->m_numLabel->setString(look.count);
    return true;
}

std::shared_ptr<ActivityShowCellModel> createRewardCell(const std::string& itemId, const std::string& frame) {
    const auto cell = ActivityShowCellModel::create({.icon = CCCommonUtilsForLua::getIcon(itemId), .frame = frame});
    if (!cell) return nullptr;
    ItemTip tip = goodsTip(itemId);
    // goodsTip() supplies the base; the name and the placement are then set for this cell.
    tip.name = CCCommonUtilsForLua::getNameById(itemId);
    tip.place = ItemTip::Place::AbovePressed;
    tip.reach = std::numeric_limits<float>::infinity();
    tip.room = kWidth;
    setItemTip(*cell->ui->m_touchNode, std::move(tip));
    return cell;
}
