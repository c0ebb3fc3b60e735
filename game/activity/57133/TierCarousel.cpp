/*
 * Lays the tiers out in one row that moves sideways under a clipped area, enlarging the tier
 * nearest to the middle. setRewardList() builds and fills the boxes and centres the next tier. A
 * touch passes from touchBegan() through touchMoved(), which decides whether it is a drag, to
 * moveRewardList(), which places the row and works out where it should stop; onTouchEnded() then
 * lets it glide there. The row's position and offsetOf() are the common measure of these steps,
 * and focused_ is what taps and the owner's curRewardIndex() go by.
 */
#include "game/activity/57133/TierCarousel.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "ActivityView_57133_box_ui.h"
#include "CommonLib/Format.h"
#include "Editor/ScreenBinding.h"
#include "engine/Colors.h"
#include "engine/Director.h"
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"

namespace {

constexpr float kSmall = 0.8F, kLarge = 1.1F;
/// Of those aside, until they are drawn.
constexpr std::uint8_t kAsideShade = 100;

// The smaller the box, the darker its cover: 1.1 gives 0, and 0.8 gives 255 * 0.3, cut to 76.
std::uint8_t shade(float scale) { return static_cast<std::uint8_t>(255 * std::clamp(kLarge - scale, 0.0F, 1.0F)); }

/// Two tiers after the other have the same chest, each pair a richer one.
std::shared_ptr<Sprite> chestOf(std::size_t tier) {
    // Tiers 0 and 1 take 674, 2 and 3 take 675, and from 4 on it stays at 676. A frame that isn't
    // loaded is replaced by a general picture.
    constexpr int kFirst = 674, kLast = 676;
    const std::string frame = "item" + std::to_string(std::min(kFirst + static_cast<int>(tier) / 2, kLast)) + ".png";
    return CCLoadSprite::createSprite(CCLoadSprite::getSF(frame) ? frame : "item302.png");
}

}  // namespace

std::shared_ptr<TierCarousel> TierCarousel::create(Size area, Style style) {
    auto carousel = std::make_shared<TierCarousel>();
    // Size and style have to be set before the first setRewardList(), because setCount() places
    // the boxes by both.
    carousel->setContentSize(area);
    carousel->setClipping(true);
    carousel->setTouchEnabled(true);
    carousel->style_ = style;
    const NodePtr row = Node::create();
    carousel->row_ = row.get();
    carousel->addChild(row);
    return carousel;
}

void TierCarousel::setCount(std::size_t count) {
    // With an unchanged count the boxes are reused and only their texts change.
    if (boxes_.size() == count) return;
    constexpr float kIcon = 104;
    row_->removeAllChildren();
    boxes_.clear();
    const Size area = getContentSize();
    while (boxes_.size() < count) {
        const auto box = CCBReaderLoad<ActivityView_57133_box_ui>(*this);
        // A box that fails to load leaves fewer boxes than tiers. The loops here therefore run to
        // boxes_.size(), and the next call, seeing a different count, tries again.
        if (!box) return;
        const std::size_t tier = boxes_.size();
        if (const auto chest = chestOf(tier)) {
            fitInto(*chest, kIcon);
            box->m_iconNode->addChild(chest);
        }
        // Mirrored back, so that "18/25" still reads from the left.
        if (CCCommonUtilsForLua::isFlip()) box->m_countNode->setScaleX(-1);
        box->nodeccb->setAnchorPoint(0.5F, 0.5F);
        // The opposite of the row's own offset: with a pitch of 200, tier 3 stands 400 right of
        // the middle, and a row moved to -400 brings it there.
        box->nodeccb->setPosition(area.width / 2 - offsetOf(tier), area.height / 2);
        row_->addChild(box->nodeccb);
        boxes_.push_back(box);
    }
}

void TierCarousel::setRewardList(const GroupBuyInfo& info) {
    setCount(info.rewardArr.size());
    if (boxes_.empty()) return;
    for (std::size_t i = 0; i < boxes_.size(); ++i) {
        const double level = info.rewardArr[i].level;
        const bool isReached = info.totalBuy >= level;
        // The count stops at the level: with 30 bought, the tiers at 25 and 50 show "25/25" in
        // green and "30/50" in red.
        boxes_[i]->m_countLabel->setString(CC_ITOA(isReached ? level : info.totalBuy));
        boxes_[i]->m_countLabel->setColor(isReached ? colors::kGreen : colors::kRed);
        boxes_[i]->m_levelLabel->setString("/" + CC_ITOA(level));
    }
    // When all tiers are reached, nextTier() is one past the end, so the last box is taken. The
    // check for no boxes above keeps the subtraction from wrapping around.
    focused_ = std::min(info.nextTier(), boxes_.size() - 1);
    // A glide still running from an earlier drag would otherwise pull the row, the boxes and the
    // covers away from what is set here.
    row_->stopAllActions();
    row_->setPositionX(offsetOf(focused_));
    for (std::size_t i = 0; i < boxes_.size(); ++i) {
        const float scale = i == focused_ ? kLarge : kSmall;
        boxes_[i]->nodeccb->stopAllActions();
        boxes_[i]->nodeccb->setScale(scale);
        boxes_[i]->m_cover->stopAllActions();
        boxes_[i]->m_cover->setOpacity(style_.isShaded && i != focused_ ? kAsideShade : 0);
    }
}

bool TierCarousel::touchBegan(const Touch& touch) {
    // Refusing touches without boxes also protects the drag code, which subtracts 1 from their
    // number.
    if (boxes_.empty() || !isShown() || !isPointInside(touch.location)) return false;
    drag_ = Drag::Possible;
    start_ = convertToNodeSpace(touch.location);
    return true;
}

void TierCarousel::touchMoved(const Touch& touch) {
    constexpr float kTremble = 10;
    if (drag_ == Drag::None) return;
    const Vec2 at = convertToNodeSpace(touch.location), way = at - start_;
    if (drag_ == Drag::Possible) {
        // A way of (6, 7) is 9.2 long and still counts as a tap; (8, 12) is 14.4 long and decides
        // the drag, here as an upward or downward one.
        if (std::hypot(way.x, way.y) < kTremble) return;
        // What goes up or down is for the page around it.
        drag_ = style_.isDrawnAnyWay || std::fabs(way.x) > std::fabs(way.y) ? Drag::On : Drag::None;
        if (drag_ == Drag::None) return;
        row_->stopAllActions();
        // Taken after the glide is stopped, so the drag continues from where the row is seen.
        from_ = row_->getPositionX();
        Director::getInstance().touches().takeOver(touch.id, *this);
    }
    moveRewardList(at.x);
}

void TierCarousel::moveRewardList(float x) {
    constexpr float kFollows = 0.8F, kLess = 0.3F;
    const std::size_t last = boxes_.size() - 1;
    // The row follows at 0.8 of the finger's way. Offsets fall as tiers rise, so the last tier
    // gives the lower bound and tier 0 the upper.
    const float offset = std::clamp(from_ + kFollows * (x - start_.x), offsetOf(last), offsetOf(0));
    row_->setPositionX(offset);
    float largest = 0;
    for (std::size_t i = 0; i < boxes_.size(); ++i) {
        const float away = std::min(std::fabs(offset - offsetOf(i)), style_.pitch);
        // Falls evenly from 1.1 in the middle to 0.8 one pitch away; at half a pitch it is 0.95.
        // kLess must stay the difference of kLarge and kSmall.
        const float scale = kSmall + kLess * (style_.pitch - away) / style_.pitch;
        boxes_[i]->nodeccb->stopAllActions();
        boxes_[i]->nodeccb->setScale(scale);
        if (style_.isShaded) boxes_[i]->m_cover->setOpacity(shade(scale));
        // Of two boxes equally large, the lower tier keeps the focus.
        if (scale <= largest) continue;
        largest = scale;
        focused_ = i;
    }
    // To the right a short way is enough for the next one.
    const float tier = 1 - offset / style_.pitch;
    // Pitch 200, starting on tier 2 at offset -200: 50 to the right gives -160, tier 1.8, and
    // floor makes it 1. 50 to the left gives -240, tier 2.2, which rounds back to 2; tier 3 needs
    // more than half a pitch.
    const float rest = std::floor(x > start_.x ? tier : tier + 0.5F);
    next_ = static_cast<std::size_t>(std::clamp(rest, 0.0F, static_cast<float>(last)));
}

void TierCarousel::onTouchEnded(float, float) {
    if (drag_ == Drag::On) moveEndRewardList();
    drag_ = Drag::None;
}

void TierCarousel::moveEndRewardList() {
    constexpr float kSeconds = 0.2F;
    // An answer during the drag may have left fewer boxes than next_ was computed for.
    const std::size_t rest = std::min(next_, boxes_.size() - 1);
    if (!style_.keepsFocus) focused_ = rest;
    row_->runAction(actions::moveTo(kSeconds, {offsetOf(rest), row_->getPositionY()}));
    for (std::size_t i = 0; i < boxes_.size(); ++i) {
        const float scale = i == rest ? kLarge : kSmall;
        boxes_[i]->nodeccb->runAction(actions::scaleTo(kSeconds, scale));
        if (style_.isShaded) boxes_[i]->m_cover->runAction(actions::fadeTo(kSeconds, shade(scale)));
    }
    // Called as the glide starts, not when it ends; focused_ is already settled above, so the
    // owner can read it at once.
    if (rested) rested();
}

void TierCarousel::onTap(float x, float y) {
    if (!tapped) return;
    // The focused tier is tested first, so it wins where enlarged boxes overlap. Its neighbours
    // are added only where they exist.
    std::vector<std::size_t> near{focused_};
    if (focused_ > 0) near.push_back(focused_ - 1);
    if (focused_ + 1 < boxes_.size()) near.push_back(focused_ + 1);
    const auto hit = std::ranges::find_if(near, [&](std::size_t i) {
        return boxes_[i]->nodeccb->isPointInside({x, y});
    });
    if (hit != near.end()) tapped(*hit);
}
