/*
 * Draws details that screens share: reduced prices, lines through old ones, narrowed labels,
 * stacked pictures, pictures of downloaded packs and flying rewards. `setLabelReduce` hangs a
 * tagged marker beside the label, under the same parent, and finds it again by its tag, so later
 * calls update the nodes instead of adding more. The reward functions build on each other, the
 * second adding a notification for whoever shows the bag.
 */
#include "CommonLib/Display.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "CommonLib/HostFunctions.h"
#include "CommonLib/Tables.h"
#include "engine/Colors.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/GameSettings.h"
#include "host/Notifications.h"
#include "host/PortActController.h"
#include "host/RewardController.h"
#include "host/ZKDDNodeBase.h"

namespace {

// Looked up among the children of the label's parent, so one parent has room for one reduced
// label.
constexpr int kReduceTag = 85713;
constexpr int kStrikeTag = 1;
constexpr int kPriceTag = 2;

NodePtr createReduceMarker(const Label& label) {
    const NodePtr marker = Node::create();
    // Taken when the marker is made. After the label moves, remove the marker with `Reduced::None`
    // and set it anew.
    marker->setPosition(label.getPosition());
    const auto strike = CCLoadSprite::createSprite("Recharge_cha1.png");
    if (strike) marker->addChild(strike, 0, kStrikeTag);
    const auto price = Label::create("", label.getFontSize() + 1);
    // Anchored at the middle of its left edge, so a longer price grows to the right, away from the
    // old one.
    price->setAnchorPoint(0, 0.5F);
    price->setAlignment(HAlign::Left, VAlign::Center);
    marker->addChild(price, 0, kPriceTag);
    return marker;
}

/// A grey ground behind a node's children shows how large the node is.
Value addTestLayerColor(const Args& args) {
    const auto node = args.value(0).as<Node>();
    if (!node) return {};
    constexpr int kHalf = 127;
    // Sets the brightness only; the opacity stays at `kHalf`. Just the low eight bits count: 300
    // comes out as 44.
    const auto grey = static_cast<std::uint8_t>(args.integer(1, kHalf));
    node->addChild(LayerColor::create({grey, grey, grey, kHalf}, node->getContentSize()), -1);
    return {};
}

const HostFunctionRows functions{{"addTestLayerColor", addTestLayerColor}};

}  // namespace

void setLabelReduce(Label* label, Reduced place, const Value& price, bool isEnough) {
    Node* parent = label ? label->getParent() : nullptr;
    if (!parent) return;
    // Takes away the strike and the new price together, as both are children of the marker.
    if (place == Reduced::None) {
        parent->removeChildByTag(kReduceTag);
        return;
    }
    Node* marker = parent->getChildByTag(kReduceTag);
    if (!marker) {
        const NodePtr made = createReduceMarker(*label);
        parent->addChild(made, 0, kReduceTag);
        marker = made.get();
    }

    constexpr float kOverhang = 6;
    constexpr float kGap = 10;
    const Size size = label->getContentSize();
    const Vec2 anchor = label->getAnchorPoint();
    // The marker's origin is the label's anchor point, so the label's edges are measured from
    // there. A label of 100 by 20 anchored in its middle has its left edge at -50 and its bottom
    // at -10; a new price to its right starts at -50 + 100 + 10 = 60.
    const float left = -size.width * anchor.x;
    const float bottom = -size.height * anchor.y;
    if (Node* strike = marker->getChildByTag(kStrikeTag)) {
        strike->setPosition(left + size.width * 0.5F, 0);
        // The overhang is split between both ends: a label 94 wide and a picture 50 wide give a
        // scale of 2. The lower bound keeps a picture without width from dividing by zero.
        strike->setScaleX((size.width + kOverhang) / std::max(strike->getContentSize().width, 1.0F));
        strike->setOpacity(200);
    }
    // Each marker is made with a price label, so this lookup needs no check; the strike does, as
    // its picture may be missing.
    auto* newPrice = static_cast<Label*>(marker->getChildByTag(kPriceTag));
    newPrice->setString(price.text());
    newPrice->setColor(isEnough ? colors::kGreen : colors::kRed);
    if (place == Reduced::Right) {
        newPrice->setPosition(left + size.width + kGap, 0);
    } else {
        // The price is anchored at half its height, so going down by that half puts its top edge
        // on the old label's bottom.
        newPrice->setPosition(left + kGap, bottom - newPrice->getContentSize().height * 0.5F);
    }
}

void strikeOut(Node& line, const Label& price, float overhang) {
    const Size size = price.getContentSize();
    const Vec2 anchor = price.getAnchorPoint();
    line.setContentSize(size.width + overhang, line.getContentSize().height);
    // The anchor has to count for the position, or the point set below would not be the middle of
    // the line.
    line.setIgnoreAnchorPointForPosition(false);
    line.setAnchorPoint(0.5F, 0.5F);
    // Moves from the price's anchor to its middle: a width of 100 anchored at 0 adds 50, anchored
    // at 0.5 adds nothing. The result is in the coordinates of the price's parent, so the line
    // belongs under that parent too.
    line.setPosition(price.getPositionX() + size.width * (0.5F - anchor.x),
                     price.getPositionY() + size.height * (0.5F - anchor.y));
}

void setMaxScaleXByWidth(Node* label, float width) {
    const float full = label->getContentSize().width;
    if (full <= width) return;
    // Measured on the unscaled width: 200 into 100 gives 0.5. With a vertical scale of 0.4 it
    // becomes 0.4, so the text isn't stretched sideways. The sign is kept for mirrored labels.
    const float scale = std::min(width / full, std::abs(label->getScaleY()));
    label->setScaleX(label->getScaleX() < 0 ? -scale : scale);
}

void addWrapSprite(Node* node, std::string_view frameName, float height, float overlap) {
    // No screen is higher, whatever the host says.
    constexpr float kHighest = 10000;
    float step = 0;
    // With a height of 100, pictures 40 high and an overlap of 10, the step is 30 and four copies
    // hang at 0, -30, -60 and -90.
    for (float covered = 0; covered < std::min(height, kHighest); covered += step) {
        const auto sprite = CCLoadSprite::createSprite(frameName);
        if (!sprite) return;
        if (step == 0) step = sprite->getContentSize().height - overlap;
        // An overlap as large as the picture would never get further down, so nothing is added
        // then.
        if (step <= 0) return;
        sprite->setAnchorPoint(0.5F, 1);
        sprite->setPosition(0, -covered);
        node->addChild(sprite);
    }
}

NodePtr createDynamicResSpr(std::string_view pack, std::string_view sheet, std::string_view picture,
                            std::string_view defaultSheet, std::string_view defaultPicture) {
    // The pack's sheet is looked for under the writable folder, while the default sheet is passed
    // on as it was given.
    const Dictionary look{{"resDefaultType", 2},
                          {"plistName", files::writablePath() + "/dresource/" + std::string(sheet)},
                          {"imageName", picture},
                          {"defaultPlistName", defaultSheet},
                          {"defaultImageName", defaultPicture}};
    return ZKDDNodeBase::createDDNode("ZKDDSprite", look, {{"name", pack}});
}

bool shouldForceChangePic(std::string_view picture) {
    // The list is a single text, so a language counts as listed wherever its code occurs in it.
    // Listed languages keep their pictures.
    const bool keepsIcons = GlobalData::newIconCountry().find(CCCommonUtilsForLua::getLanguage()) != std::string::npos;
    return !keepsIcons && CCCommonUtilsForLua::isNewIcon(picture);
}

void flyInRewards(const Array& rewards) {
    if (rewards.empty()) return;
    const Value list = luaToArray(rewards);
    PortActController::flyReward(list, true);
    CCCommonUtilsForLua::flyHint(RewardController::retReward(list));
}

void createTableFlyReward(const Array& rewards) {
    // Checked here as well, though `flyInRewards` does it too: without rewards no notification may
    // go out.
    if (rewards.empty()) return;
    flyInRewards(rewards);
    CCSafeNotificationCenter::postNotification(MSG_REFREASH_TOOL_DATA);
}
