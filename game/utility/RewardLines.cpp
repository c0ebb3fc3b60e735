#include "game/utility/RewardLines.h"

#include <utility>

#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/LibaoCommonFunc.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

namespace {

constexpr int kIconsInLine = 5;

NodePtr iconWithCount(const RewardEntry& reward, float size, Node* touchParentNode) {
    constexpr float kRim = 8, kMargin = 5, kCountY = 13;
    constexpr int kFont = 18;
    auto slot = Node::create();
    slot->addChild(Scale9Sprite::create("slot_bg.png", {size, size}));
    const auto icon = Node::create();
    slot->addChild(icon);
    const auto count = Label::create("", kFont);
    count->enableOutline({42, 27, 18, 255}, 2);
    count->setAnchorPoint(1, 0.5F);
    count->setPosition(size / 2 - kMargin, kCountY - size / 2);
    slot->addChild(count);
    LibaoCommonFunc::createRewardItemTouchNode(
        reward,
        {.iconNode = icon.get(), .iconSize = size - kRim, .numLabel = count.get(), .touchParentNode = touchParentNode});
    return slot;
}

}  // namespace

void showRewardLines(Node& place, const std::vector<RewardEntry>& rewards, float lineHeight) {
    constexpr float kGap = 4;
    place.removeAllChildren();
    float y = lineHeight * static_cast<float>(rewards.size());
    for (const RewardEntry& reward : rewards) {
        y -= lineHeight;
        const auto line = Node::create();
        line->setContentSize(place.getContentSize().width, lineHeight);
        line->setPosition(0, y);
        const auto content = Node::create();
        content->setPosition(0, lineHeight / 2);
        line->addChild(content);
        LibaoCommonFunc::createRewardItemNode(*content, reward, line->getContentSize().width, lineHeight - kGap, false);
        if (reward.type == R_GOODS) LibaoCommonFunc::addTip(*line, reward);
        place.addChild(line);
    }
}

int furtherIconLines(std::size_t rewards) { return rewards > 0 ? (static_cast<int>(rewards) - 1) / kIconsInLine : 0; }

void showRewardIcons(Node& place, const std::vector<RewardEntry>& rewards, float pitch, Node* touchParentNode) {
    constexpr float kShare = 0.88F;
    place.removeAllChildren();
    const int further = furtherIconLines(rewards.size());
    int i = 0;
    for (const RewardEntry& reward : rewards) {
        const auto icon = iconWithCount(reward, pitch * kShare, touchParentNode);
        icon->setPosition((static_cast<float>(i % kIconsInLine) + 0.5F) * pitch,
                          place.getContentSize().height / 2 + static_cast<float>(further - i / kIconsInLine) * pitch);
        place.addChild(icon);
        ++i;
    }
}

GrowingRow::GrowingRow(std::vector<Node*> grounds, Node* title)
    : grounds_(std::move(grounds)), title_(title), titleY_(title->getPositionY()) {
    for (const Node* ground : grounds_) heights_.push_back(ground->getContentSize().height);
}

void GrowingRow::growFor(std::size_t rewards, float pitch) const {
    const float more = static_cast<float>(furtherIconLines(rewards)) * pitch;
    for (std::size_t i = 0; i < grounds_.size(); ++i)
        grounds_[i]->setContentSize(grounds_[i]->getContentSize().width, heights_[i] + more);
    title_->setPositionY(titleY_ + more);
}
