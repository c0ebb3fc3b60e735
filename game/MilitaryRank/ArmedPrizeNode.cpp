/*
 * Builds the prize icons and the panel that describes a tapped one. ArmedPrizeNode::create() turns
 * a reward into a picture through lookOf(), draws it above a frame and lays the amount over it.
 * For goods the icon also keeps the item's id, and a tap passes the icon itself to the callback it
 * was made with. A callback that calls showItemBubble() gets a panel above the icon, built from
 * that id, with an arrow placed once the panel has its position.
 */
#include "game/MilitaryRank/ArmedPrizeNode.h"

#include "CommonLib/Lang.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/RewardLook.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"

namespace {

// Goods are looked up by the whole reward, since their picture depends on the item. Power,
// experience, gold and crystal have a fixed picture, the listed resources share one lookup by
// type, and whatever is left goes to typeLook() together with its count.
RewardLook lookOf(const RewardEntry& reward) {
    constexpr int kOfAmounts = 1;
    const auto amount = [](const std::string& picture) {
        return RewardLook{{}, picture, CCLoadSpriteType_DEFAULT, kOfAmounts};
    };
    switch (reward.type) {
        case R_GOODS: return recordLook(reward);
        case R_POWER: return amount("icon_combat.png");
        case R_EXP: return amount("icon_exp.png");
        case R_GOLD: return amount("ui_gold.png");
        case R_CRYSTAL: return amount("shuijing.png");
        case R_WOOD:
        case R_STONE:
        case R_IRON:
        case R_FOOD:
        case R_SILVER:
        case R_YINBI:
        case R_SANDSTONE:
        case R_CARBITE:
        case R_MARBLE:
        case R_GRANITE:
        case R_LIMESTONE: return amount(CCCommonUtilsForLua::getResourceIconByType(reward.type));
        default: return typeLook(reward.type, reward.count, kOfAmounts);
    }
}

}  // namespace

std::shared_ptr<ArmedPrizeNode> ArmedPrizeNode::create(const RewardEntry& reward, Look look, Pressed pressed) {
    constexpr float kFont = 22, kRim = 25, kStrip = 26, kStripRim = 15;
    const bool isPlain = look == Look::Plain;
    auto icon = std::make_shared<ArmedPrizeNode>();
    icon->setContentSize(kSize, kSize);
    icon->setTouchEnabled(true);
    icon->look_ = look;
    icon->pressed_ = std::move(pressed);
    // Other rewards leave the id empty, and showItemBubble() returns at once on an empty id, so a
    // tap on gold opens no panel.
    if (reward.type == R_GOODS) icon->itemId_ = reward.id;
    // A plain icon gives the picture the whole 110; on a strip it gets 110 - 25 = 85, so that a
    // rim of the frame stays visible.
    const float picture = isPlain ? kSize : kSize - kRim;
    addPicture(*icon, CCLoadSprite::createSprite("icon_kuang.png"), kSize);
    const auto place = Node::create();
    place->setContentSize(kSize, kSize);
    icon->addChild(place);
    lookOf(reward).draw(*place, {.picture = picture, .ground = picture});
    const auto strip = isPlain ? nullptr : CCLoadSprite::createScale9Sprite("frame_03.png");
    // The strip is null for a plain icon and may be null when its frame can't be made. The count
    // is added in either case.
    if (strip) {
        strip->setContentSize({kSize - kStripRim, kStrip});
        strip->setPosition(kSize / 2, kStrip / 2);
        icon->addChild(strip);
    }
    const auto count = Label::create(reward.count.text(), kFont);
    count->setName("m_count");
    count->enableOutline({42, 27, 18, 255}, 2);
    // Anchored at its lower right corner, so a longer amount grows to the left and stays within
    // the icon. The right edge lies at 105 on a plain icon and at 100 on a strip.
    count->setAnchorPoint(1, 0);
    const float corner = isPlain ? 5 : 10;
    count->setPosition(kSize - corner, isPlain ? corner : 0);
    icon->addChild(count);
    return icon;
}

std::shared_ptr<ItemDescPanel> ItemDescPanel::create(const std::string& itemId) {
    constexpr Size kPanel{540, 100};
    constexpr float kText = 500, kLeft = 20, kNameY = 66, kDescY = 30;
    auto panel = std::make_shared<ItemDescPanel>();
    panel->setContentSize(kPanel);
    // Without touches the panel would get no onTouchBegan(), which is what removes it. That method
    // returns false, so the panel doesn't claim the touch that closes it.
    panel->setTouchEnabled(true);
    if (const auto ground = CCLoadSprite::createScale9Sprite("Items_tips2.png")) {
        ground->setContentSize(kPanel);
        ground->setPosition(kPanel.width / 2, kPanel.height / 2);
        panel->addChild(ground);
    }
    // Both texts start at x 20 and are 500 wide, which leaves 20 free on the right of the 540.
    // Long texts shrink to their box, and `y` is the middle of a text because of the anchor.
    const auto addText = [&](const char* name, const std::string& shown, float size, float height, float y) {
        const auto text = Label::create(shown, size);
        text->setName(name);
        text->setDimensions({kText, height});
        text->setShrinkToFit(true);
        text->setAlignment(HAlign::Left);
        text->setAnchorPoint(0, 0.5f);
        text->setPosition(kLeft, y);
        panel->addChild(text);
    };
    addText("m_itemName", CCCommonUtilsForLua::getNameById(itemId), 22, 30, kNameY);
    addText("m_itemDesc", getLang(fieldOf(itemId, "description")), 18, 50, kDescY);
    return panel;
}

// The point is converted with the panel's present parent, position and scale, so call this after
// the panel has been placed on its screen.
void ItemDescPanel::addArrow(Vec2 worldPoint) {
    const auto arrow = CCLoadSprite::createSprite("Forging_tips_kuang1.png");
    if (!arrow) return;
    arrow->setRotation(180);
    arrow->setPosition(convertToNodeSpace(worldPoint));
    // The negative order puts the arrow behind the panel's ground and texts.
    addChild(arrow, -1);
}

void showItemBubble(Node& screen, const ArmedPrizeNode& icon, float scale) {
    if (icon.getItemId().empty()) return;
    constexpr float kAbove = 15, kArrowAbove = 5;
    // The middle of the icon's upper edge, taken through the window's coordinates, because the
    // icon may lie in nodes that are scaled or scrolled differently from the screen.
    const Vec2 top =
        screen.convertToNodeSpace(icon.convertToWorldSpace({ArmedPrizeNode::kSize / 2, ArmedPrizeNode::kSize}));
    const Size window = Director::getInstance().getWinSize();
    const auto panel = ItemDescPanel::create(icon.getItemId());
    panel->setAnchorPoint(0.5f, 0);
    panel->setScale(scale);
    // The panel stands in the middle of the window whatever the icon's x is; the arrow alone
    // follows the icon. Both gaps grow with the scale: at 1 the panel begins 15 above the icon and
    // the arrow sits 5 above it, at 2 these are 30 and 10.
    panel->setPosition(screen.convertToNodeSpace({window.width / 2, 0}).x, top.y + kAbove * scale);
    screen.addChild(panel, 100);
    panel->addArrow(screen.convertToWorldSpace({top.x, top.y + kArrowAbove * scale}));
}
