#include "game/chapter/ChapterRewardCell.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"
#include "host/RewardController.h"

namespace {

/// Icon, quality ground and amount.
template <class Ui>
void show(const Ui& ui, const RewardEntry& reward, float size) {
    const bool isItem = !reward.id.empty();
    const std::string picture =
        isItem ? CCCommonUtilsForLua::getIcon(reward.id) : RewardController::getPicByType(reward.type, reward.count);
    ui.m_picNode->removeAllChildren();
    addPicture(*ui.m_picNode, CCLoadSprite::createSprite(picture), size);
    ui.m_numLabel->setString(reward.countText());
    const int quality = isItem ? Value(tonumber(CCCommonUtilsForLua::getPropById(reward.id, "color"))).integer() : 0;
    ui.m_colourSprite->setFrame(CCLoadSprite::loadResource(CCCommonUtilsForLua::getToolBgByColor(quality)));
    CCCommonUtilsForLua::setSpriteMaxSize(ui.m_colourSprite, size, true);
}

}  // namespace

std::shared_ptr<ChapterRewardCell> ChapterRewardCell::create(int) {
    auto cell = std::make_shared<ChapterRewardCell>();
    if (!CCBLoadFile<ChapterRewardCell_ui>(*cell)) return nullptr;
    cell->setSwallowsTouches(false);
    return cell;
}

bool ChapterRewardCell::onTouchBegan(float x, float y) {
    if (!row_.touchFunc || row_.reward.type != R_GOODS || !row_.parent->isShown()) return false;
    if (!touchInside(row_.parent, x, y) || !isPointInside({x, y})) return false;
    row_.touchFunc(true, row_.reward, {x, y});
    return true;
}

void ChapterRewardCell::onTouchEnded(float x, float y) { row_.touchFunc(false, row_.reward, {x, y}); }

void ChapterRewardCell::refreshCell(const Row& row, int) {
    constexpr float kPicture = 76;
    row_ = row;
    show(*ui, row.reward, kPicture);
}

std::shared_ptr<ChapterRewardCellV2> ChapterRewardCellV2::create(int) {
    auto cell = std::make_shared<ChapterRewardCellV2>();
    return CCBLoadFile<ChapterRewardCell_v2_ui>(*cell) ? cell : nullptr;
}

void ChapterRewardCellV2::refreshCell(const RewardEntry& reward, int) {
    constexpr float kPicture = 66;
    reward_ = reward;
    show(*ui, reward, kPicture);
    ui->m_numLabel->setString("X" + reward.countText());
    ui->m_nameLabel->setString(reward.isItem() ? CCCommonUtilsForLua::getNameById(reward.id)
                                               : RewardController::getNameByType(reward.type, reward.count));
}

void ChapterRewardCellV2::showDescription() {
    if (reward_.id.empty()) return;
    const NodePtr panel = CommonItemDescNode::create();
    if (!panel) return;
    const std::string text = CCCommonUtilsForLua::getPropById(reward_.id, "description");
    CommonItemDescNode::setItemNameAndContent(panel.get(), CCCommonUtilsForLua::getNameById(reward_.id), getLang(text));
    // Over the list, which would cut it off; the window's scale is that of the cell.
    const auto over = TouchLayer::create(Director::getInstance().getWinSize());
    over->setSwallowsTouches(false);
    over->began = [over = over.get()](Vec2) {
        over->removeFromParent();
        return false;
    };
    Node* popup = this;
    while (popup->getParent() && !dynamic_cast<PopupBaseView*>(popup)) popup = popup->getParent();
    const Vec2 below = popup->convertToNodeSpace(convertToWorldSpace({getContentSize().width / 2, 0}));
    panel->setPosition(below.x, std::max(below.y, panel->getContentSize().height / 2));
    over->addChild(panel);
    popup->addChild(over, 100);
}
