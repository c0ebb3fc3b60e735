/*
 * Shows a reward as an icon with name, count and tip, and makes the texts for it. The work meets
 * in createItemInfoShow, which empties the icon's node, draws, adds the tip if asked, and fills
 * the labels it was given; createRewardItemTouchNode calls it with the tip switched on, and
 * createItemInfoNode builds a row and hands it the row's nodes. Drawing, names and descriptions
 * rely on resourceOf to tell resources from goods, while equipment has looks and texts of its own.
 */
#include "game/utility/LibaoCommonFunc.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/ItemTip.h"
#include "game/utility/RewardLook.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/EquipmentController.h"
#include "host/RewardController.h"

namespace {

constexpr float kRim = 4;

/// The kind of resource, which may be told as goods or as a reward of its own; -1 for anything else.
int resourceOf(const RewardEntry& reward) {
    // When isResource holds, the kind stands in the id; otherwise the type itself is the kind, if
    // it is below R_EXP or is R_YINBI.
    if (reward.isResource()) return Value(reward.id).integer();
    const bool isKind = (reward.type >= 0 && reward.type < R_EXP) || reward.type == R_YINBI;
    return isKind ? reward.type : -1;
}

bool draw(const RewardEntry& reward, Node& icon, float size) {
    constexpr int kAmountColor = 2;
    // An item without an id can't be drawn; the false makes createItemInfoShow empty the labels
    // and leave out the tip.
    if (reward.isItem() && reward.id.empty()) return false;
    const int resource = resourceOf(reward);
    // Goods that stand for a resource go past this branch, as their id is a kind of resource and
    // not an item to draw.
    if (reward.type == R_GOODS && resource < 0) {
        CCCommonUtilsForLua::createGoodsIcon(reward.id, &icon, {size, size});
        return true;
    }
    const RewardLook look =
        reward.type == R_EQUIP ? recordLook(reward)
        : resource < 0
            ? typeLook(reward.type, -1, kAmountColor)
            : RewardLook{
                  {}, CCCommonUtilsForLua::getResourceIconByType(resource), CCLoadSpriteType_RESOURCE, kAmountColor};
    // The picture is smaller than its ground, which shows as a rim: a size of 80 draws a picture
    // of 76.
    look.draw(icon, {.picture = size - kRim, .ground = size});
    return reward.type != R_EQUIP || !look.icon.empty();
}

void addTip(const RewardEntry& reward, const ItemShow& show) {
    const auto pressed = Node::create();
    pressed->setAnchorPoint(0.5f, 0.5f);
    // Takes the size that was drawn, because the node itself may have none, like the one
    // createItemInfoNode makes. The middle of such a node is its origin, where the area then
    // belongs.
    pressed->setContentSize(show.iconSize, show.iconSize);
    const Size size = show.iconNode->getContentSize();
    pressed->setPosition(size.width / 2, size.height / 2);
    show.iconNode->addChild(pressed);
    if (show.isTipInMiddle) {
        // Only goods get a tip in the middle; other rewards keep a bare area that shows nothing.
        if (reward.type == R_GOODS) setItemTip(*pressed, goodsTip(reward.id));
        return;
    }
    ItemTip tip{LibaoCommonFunc::nameOf(reward), LibaoCommonFunc::descriptionOf(reward)};
    if (reward.type == R_EQUIP) tip.color = host::EquipmentController::getEquipShowColor(recordLook(reward).color);
    setItemTip(*pressed, std::move(tip));
}

}  // namespace

std::string LibaoCommonFunc::nameOf(const RewardEntry& reward) {
    if (reward.type == R_EQUIP) return recordLook(reward).name;
    // Asked before the goods: goodsName would otherwise look up a resource's kind as though it
    // were an item's id.
    if (const int resource = resourceOf(reward); resource >= 0)
        return CCCommonUtilsForLua::getResourceNameByType(resource);
    return reward.type == R_GOODS ? goodsName(reward.id) : RewardController::getNameByType(reward.type, 0);
}

std::string LibaoCommonFunc::descriptionOf(const RewardEntry& reward) {
    if (reward.type == R_EQUIP) return getEquipDescById(reward.id);
    const int resource = resourceOf(reward);
    const std::string text = reward.type == R_GOODS || resource >= 0
                                 ? fieldOf(resource < 0 ? ItemId(reward.id) : resource, "description")
                                 : "";
    return text.empty() ? text : getLang(text);
}

std::string LibaoCommonFunc::getEquipDescById(const ItemId& equipId) {
    constexpr int kMostEffects = 6;
    std::string lines;
    for (int i = 1; i <= kMostEffects; ++i) {
        // The fields of one effect share a number: show1, para1 and num1 belong together.
        const auto field = [&](const char* name) { return fieldOf(equipId, name + std::to_string(i)); };
        const std::string name = field("show");
        // A gap doesn't end the list: with show1 and show3 filled and show2 empty, two lines
        // result.
        if (name.empty()) continue;
        // The field may hold several parts divided by bars; the first alone decides the sign and
        // the unit.
        const std::string effect = splitString(field("para"), "|").front();
        lines += (lines.empty() ? "" : "\n") + getLang(name) + ":" + CCCommonUtilsForLua::getEffPM(effect) +
                 decimals(tonumber(field("num")), 2) + CCCommonUtilsForLua::getEffFormat(effect);
    }
    return lines;
}

bool LibaoCommonFunc::createItemInfoShow(const RewardEntry& reward, const ItemShow& show) {
    if (!show.iconNode) return false;
    // Emptied before drawing, so that a node used again loses its former picture and also the
    // tip's area that addTip put there.
    show.iconNode->removeAllChildren();
    const bool isKnown = draw(reward, *show.iconNode, show.iconSize);
    if (isKnown && show.beTouch) addTip(reward, show);
    const std::string count = isKnown ? reward.countText("X") : "";
    // Labels are written even for an unknown reward, so that a row used again doesn't keep the
    // former one's name or count.
    if (show.nameLabel) show.nameLabel->setString(isKnown ? nameOf(reward) + (show.nameWithNum ? count : "") : "");
    if (show.numLabel) show.numLabel->setString(count);
    return isKnown;
}

void LibaoCommonFunc::createRewardItemTouchNode(const RewardEntry& reward, ItemShow show) {
    show.beTouch = true;
    createItemInfoShow(reward, show);
}

void LibaoCommonFunc::createItemInfoNode(Node& baseNode, const RewardEntry& reward, float width, float iconSize,
                                         bool hasCountLabel) {
    constexpr float kMargin = 10;
    constexpr float kFontSize = 22;
    constexpr float kNameWidth = 250;
    // The anchor decides the side as well: with 0 a label begins at x, with 1 it ends there. The
    // row's middle is at y = 0.
    const auto addLabel = [&](float x, float anchor, Size room) {
        auto label = Label::create("", kFontSize);
        label->setAlignment(anchor > 0 ? HAlign::Right : HAlign::Left);
        label->setDimensions(room);
        label->setAnchorPoint(anchor, 0.5f);
        label->setPosition(x, 0);
        baseNode.addChild(label);
        // The plain pointer stays good after the local owner goes, because the label is now a
        // child of baseNode.
        return label.get();
    };
    const NodePtr icon = Node::create();
    icon->setPosition(kMargin + iconSize / 2, 0);
    // A node of its own above the frame: createItemInfoShow removes all children of the node it
    // gets, and would take the frame along.
    const NodePtr picture = Node::create();
    addPicture(*icon, CCLoadSprite::createSprite("icon_kuang.png"), iconSize);
    icon->addChild(picture);
    baseNode.addChild(icon);
    Label* name = addLabel(iconSize + 2 * kMargin, 0, {kNameWidth, 0});
    // Without this label the count is put behind the name instead, through nameWithNum below.
    Label* count = hasCountLabel ? addLabel(width - kMargin, 1, {}) : nullptr;
    createItemInfoShow(reward, {.iconNode = picture.get(),
                                .iconSize = iconSize - kRim,
                                .nameLabel = name,
                                .numLabel = count,
                                .nameWithNum = !hasCountLabel});
}

std::string LibaoCommonFunc::itemName(const ItemId& itemId) {
    const std::string textId = fieldOf(itemId, "name");
    if (textId.empty()) return {};
    const std::string name = getLang(textId);
    // Fetched a second time only when the text has a placeholder, which the para field then fills.
    return name.find("{0}") == std::string::npos ? name : getLang(textId, fieldOf(itemId, "para"));
}

std::string LibaoCommonFunc::goodsName(const ItemId& itemId) {
    const std::string name = itemName(itemId);
    const double minutes = tonumber(fieldOf(itemId, "vanishTime"));
    return minutes > 0 ? name + validityText(static_cast<int>(minutes)) : name;
}

// Minutes beyond a full hour are dropped. Up to 24 hours are told in hours, so 1440 minutes are
// still 24 hours; 1500 become 1 day and 1 hour, and 2880 are told as 2 days alone.
std::string LibaoCommonFunc::validityText(int minutes) {
    const int hours = minutes / 60;
    if (hours <= 24) return getLang("101505", hours);
    return hours % 24 ? getLang("101506", hours / 24, hours % 24) : getLang("101504", hours / 24);
}
