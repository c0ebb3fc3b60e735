/*
 * Lays rewards out inside a given node, either as full-width lines drawn by the caller or as icons
 * with counts, five to a line. Both ways empty the node first, so they can be called again for a
 * reused row. `furtherIconLines` is shared by the icon layout and by `GrowingRow`, which keeps a
 * row's grounds and title in step with the icons; both need the same pitch.
 */
#include "game/utility/RewardLines.h"

#include <cmath>
#include <utility>

#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/ItemTip.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"

namespace {

constexpr int kIconsInLine = 5;

// The slot is centred on its own origin and scaled as a whole, so the sizes in here are those
// before scaling. With a pitch of 84 the count stands at -28 and the icon measures 74.
NodePtr iconWithCount(const RewardEntry& reward, const RewardIcons& look) {
    constexpr float kRim = 10, kCountX = 37;
    constexpr Size kPlate{100, 24};
    constexpr int kFont = 18;
    const float countY = -std::floor(look.pitch / 3);
    auto slot = Node::create();
    slot->setScale(look.scale);
    addPicture(*slot, CCLoadSprite::createSprite(look.frame), look.pitch);
    // Added before the plate and the count, so that these are drawn over it.
    const auto icon = Node::create();
    slot->addChild(icon);
    if (const auto ground = CCLoadSprite::createScale9Sprite("technology_11.png")) {
        ground->setContentSize(kPlate);
        ground->setPosition(0, countY);
        slot->addChild(ground);
    }
    const auto count = Label::create("", kFont);
    // Anchored at its right end, so longer counts grow to the left.
    count->setAnchorPoint(1, 0.5F);
    count->setPosition(kCountX, countY);
    slot->addChild(count);
    // The count label is handed over empty; nothing here writes the number.
    LibaoCommonFunc::createRewardItemTouchNode(
        reward, {.iconNode = icon.get(), .iconSize = look.pitch - kRim, .numLabel = count.get()});
    return slot;
}

}  // namespace

void showRewardLines(Node& place, const std::vector<RewardEntry>& rewards, float lineHeight, const RewardLine& draw) {
    place.removeAllChildren();
    // Starts above the first line and is lowered before each one: three lines of 40 stand at 80,
    // 40 and 0.
    float y = lineHeight * static_cast<float>(rewards.size());
    for (const RewardEntry& reward : rewards) {
        y -= lineHeight;
        const auto line = Node::create();
        line->setContentSize(place.getContentSize().width, lineHeight);
        line->setPosition(0, y);
        const auto content = Node::create();
        // `draw` gets a node at the left end and half the height of the line, so it can centre
        // things around 0.
        content->setPosition(0, lineHeight / 2);
        line->addChild(content);
        draw(*content, reward);
        if (reward.type == R_GOODS) setItemTip(*line, goodsTip(reward.id));
        place.addChild(line);
    }
}

// Up to 5 rewards give 0, 6 to 10 give 1, and 11 give 2.
int furtherIconLines(std::size_t rewards) { return rewards > 0 ? (static_cast<int>(rewards) - 1) / kIconsInLine : 0; }

void showRewardIcons(Node& place, const std::vector<RewardEntry>& rewards, const RewardIcons& icons) {
    place.removeAllChildren();
    const int further = furtherIconLines(rewards.size());
    int i = 0;
    for (const RewardEntry& reward : rewards) {
        const auto icon = iconWithCount(reward, icons);
        // Of 7 icons with a pitch of 84, the first stands at x 42, one pitch above the middle, and
        // the last at x 126 in the middle. The pitch is not scaled, so a smaller `scale` leaves
        // wider gaps.
        icon->setPosition(
            (static_cast<float>(i % kIconsInLine) + 0.5F) * icons.pitch,
            place.getContentSize().height / 2 + static_cast<float>(further - i / kIconsInLine) * icons.pitch);
        // An icon's plate is wider than its slot: earlier icons lie on top, or the next plate would cover their counts.
        place.addChild(icon, -i);
        ++i;
    }
}

// The nodes are held by plain pointers, so they must outlive this object, and `title` must not be
// null. Their present heights and position are the measure for a single line of icons.
GrowingRow::GrowingRow(std::vector<Node*> grounds, Node* title)
    : grounds_(std::move(grounds)), title_(title), titleY_(title->getPositionY()) {
    for (const Node* ground : grounds_) heights_.push_back(ground->getContentSize().height);
}

// Computes from the stored measures, not the current ones, so repeated calls don't add up and
// fewer rewards shrink the row again. 12 rewards with a pitch of 84 add 168. A default-constructed
// row has no title and must be replaced before this call.
void GrowingRow::growFor(std::size_t rewards, float pitch) const {
    const float more = static_cast<float>(furtherIconLines(rewards)) * pitch;
    for (std::size_t i = 0; i < grounds_.size(); ++i)
        grounds_[i]->setContentSize(grounds_[i]->getContentSize().width, heights_[i] + more);
    title_->setPositionY(titleY_ + more);
}
