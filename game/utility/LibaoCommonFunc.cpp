#include "game/utility/LibaoCommonFunc.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/WonAmount.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/EquipmentController.h"
#include "host/PopupViewController.h"
#include "host/RewardController.h"
#include "host/RewardData.h"

namespace {

constexpr int kResourceKinds = 10;
constexpr int kResourceColor = 2;
constexpr float kFrameWidth = 4;
/// Of its ground, as the host draws its goods.
constexpr float kPictureShare = 0.8f;

std::string field(const ItemId& id, std::string_view name) { return CCCommonUtilsForLua::getPropById(id, name); }

Vec2 middleOf(const Node& node) { return {node.getContentSize().width / 2, node.getContentSize().height / 2}; }

/// A count that stands on its icon has no more room than it.
bool isOnIcon(const Label& count, const Node& icon, float size) {
    if (!count.getParent()) return false;
    const Vec2 at =
        icon.convertToNodeSpace(count.getParent()->convertToWorldSpace(count.getPosition())) - middleOf(icon);
    return std::max(std::fabs(at.x), std::fabs(at.y)) <= size * 0.6f;
}

/// Most kinds of reward are resources; the host knows the others by a numbering of their own.
std::string resourceName(int kind) {
    const std::string name = CCCommonUtilsForLua::getResourceNameByType(kind);
    return name.empty() ? RewardController::getNameByType(kind, 0) : name;
}
std::string resourcePicture(int kind) {
    const std::string picture = CCCommonUtilsForLua::getResourceIconByType(kind);
    return picture.empty() ? RewardController::getPicByType(kind) : picture;
}

std::string nameOf(const ItemData& item) {
    if (item.type == ItemData::Equipment)
        return getLang(host::EquipmentController::getEquipInfoById(item.itemId).getName());
    if (item.isResource()) return resourceName(item.itemId.number());
    return LibaoCommonFunc::goodsName(item.itemId);
}

std::string descriptionOf(const ItemData& item) {
    if (item.type == ItemData::Equipment) {
        if (std::string effects = LibaoCommonFunc::getEquipDescById(item.itemId); !effects.empty()) return effects;
    }
    const std::string id = item.isResource() ? "" : field(item.itemId, "description");
    return id.empty() ? id : getLang(id);
}

/// Shows an item's name and description while a finger rests on its icon.
class ItemTip : public Node {
public:
    ItemTip(ItemData item, Size size, const Node* area) : item_(std::move(item)), area_(area) {
        setContentSize(size);
        setAnchorPoint(0.5f, 0.5f);
        setTouchEnabled(true);
        setSwallowsTouches(false);
    }

    bool onTouchBegan(float x, float y) override {
        const NodePtr popup = PopupViewController::getCurrentPopupView();
        if (!popup || !isShown() || !isTouchInside(this, x, y)) return false;
        if (area_ && !isTouchInside(area_, x, y)) return false;
        pressed_ = {x, y};
        show(*popup);
        return true;
    }
    void touchMoved(const Touch& touch) override {
        if (touch.dragged) hide();
    }
    void onTouchEnded(float, float) override { hide(); }
    void onTouchCancelled(float, float) override { hide(); }
    void onTap(float, float) override { openBox(); }
    void onExit() override { hide(); }

private:
    void show(Node& popup) {
        hide();
        panel_ = CommonItemDescNode::create();
        if (!panel_) return;
        CommonItemDescNode::setItemNameAndContent(panel_.get(), nameOf(item_), descriptionOf(item_));
        if (item_.type == ItemData::Equipment) {
            const int quality = host::EquipmentController::getEquipInfoById(item_.itemId).color();
            CommonItemDescNode::setContentColor(panel_.get(), host::EquipmentController::getEquipShowColor(quality));
        }
        popup.addChild(panel_, 1000);

        // Beside the finger, and inside the popup: above it, or below where a page's title is in the way.
        constexpr float kEdge = 10, kTitleBar = 76;
        const Rect box = panel_->getBoundingBox();
        const Vec2 at = popup.convertToNodeSpace(pressed_);
        const float right = popup.getContentSize().width - kEdge - box.width;
        const float left = std::max(kEdge, std::min(at.x - box.width / 2, right));
        const float top = popup.convertToNodeSpace({0, Director::getInstance().getWinSize().height}).y - kTitleBar;
        const float above = at.y + box.height / 2;
        const float bottom = above + box.height <= top ? above : at.y - box.height / 2 - box.height;
        panel_->setPosition(panel_->getPosition() + Vec2{left - box.x, bottom - box.y});
    }
    void hide() {
        if (panel_) panel_->removeFromParent();
        panel_ = nullptr;
    }
    /// A box is an item whose configuration names the reward inside it.
    void openBox() const {
        if (item_.type != ItemData::Goods || item_.isResource()) return;
        const std::string reward = field(item_.itemId, "reward");
        if (reward.empty()) return;
        const Array inside = GlobalData::getCachedRewardData(reward);
        if (inside.empty()) GlobalData::checkAndRequestRewardData(reward);
        const Dictionary parameters{{"rewardId", reward}, {"reward", inside}, {"titleName", nameOf(item_)}};
        PopupViewController::addPopupView(Screens::getInstance().create("RewardListShowView", {parameters}));
    }

    ItemData item_;
    const Node* area_;
    Vec2 pressed_;
    NodePtr panel_;
};

/// Draws the picture and answers the name; nothing for unknown equipment.
std::optional<std::string> draw(const ItemData& item, Node* icon, float size) {
    if (item.type == ItemData::Equipment) {
        const EquipInfo equip = host::EquipmentController::getEquipInfoById(item.itemId);
        if (!equip) return std::nullopt;
        addPicture(*icon, CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(equip.color())), size);
        addPicture(*icon, CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(item.itemId), CCLoadSpriteType_EQUIP),
                   size * kPictureShare);
        return getLang(equip.getName());
    }
    if (item.isResource()) {
        const int kind = item.itemId.number();
        addPicture(*icon, CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(kResourceColor)), size);
        addPicture(*icon, CCLoadSprite::createSprite(resourcePicture(kind)), size * kPictureShare);
        return resourceName(kind);
    }
    CCCommonUtilsForLua::createGoodsIcon(item.itemId, icon, {size, size});
    return LibaoCommonFunc::goodsName(item.itemId);
}

}  // namespace

bool ItemData::isResource() const { return type == Amount || (type == Goods && itemId.number() < kResourceKinds); }

ItemData LibaoCommonFunc::setRewardToItemData(const RewardEntry& reward) {
    if (reward.isItem())
        return {reward.type == R_EQUIP ? ItemData::Equipment : ItemData::Goods, reward.id, reward.count};
    return {reward.type < kResourceKinds ? ItemData::Goods : ItemData::Amount, reward.type, reward.count};
}

bool LibaoCommonFunc::createItemInfoShow(const ItemData& item, const ItemShow& show) {
    if (!show.iconNode) return false;
    show.iconNode->removeAllChildren();
    std::optional<std::string> name = draw(item, show.iconNode, show.iconSize);
    if (!name) {
        // A row used again names what it held before.
        for (Label* label : {show.nameLabel, show.numLabel}) {
            if (label) label->setString("");
        }
        return false;
    }
    if (show.beTouch) {
        const auto tip = std::make_shared<ItemTip>(item, Size{show.iconSize, show.iconSize}, show.touchParentNode);
        tip->setPosition(middleOf(*show.iconNode));
        show.iconNode->addChild(tip);
    }
    const std::string count = wonAmount(item.num);
    if (show.nameLabel) show.nameLabel->setString(*name + (show.nameWithNum && !count.empty() ? " " + count : ""));
    if (show.numLabel && isOnIcon(*show.numLabel, *show.iconNode, show.iconSize))
        showTileAmount(*show.numLabel, item.num, show.iconSize * 0.9f);
    else if (show.numLabel) show.numLabel->setString(count);
    return true;
}

void LibaoCommonFunc::createRewardItemTouchNode(const RewardEntry& reward, ItemShow show, bool beTouch) {
    show.beTouch = beTouch;
    createItemInfoShow(setRewardToItemData(reward), show);
}

std::string LibaoCommonFunc::describe(const RewardEntry& reward) {
    const ItemData item = setRewardToItemData(reward);
    const std::string description = descriptionOf(item);
    return nameOf(item) + (description.empty() ? "" : "\n" + description);
}

void LibaoCommonFunc::addTip(Node& area, const RewardEntry& reward) {
    const auto tip = std::make_shared<ItemTip>(setRewardToItemData(reward), area.getContentSize(), nullptr);
    tip->setPosition(middleOf(area));
    area.addChild(tip);
}

void LibaoCommonFunc::createItemInfoNode(Node& baseNode, const ItemData& item, float width, float iconSize,
                                         bool hasCountLabel) {
    constexpr float kMargin = 10;
    constexpr float kFontSize = 22;
    constexpr float kNameWidth = 250;
    const auto addLabel = [&](float x, float anchor, Size room) {
        auto label = Label::create("", kFontSize);
        label->setAlignment(anchor > 0 ? HAlign::Right : HAlign::Left);
        label->setDimensions(room);
        label->setAnchorPoint(anchor, 0.5f);
        label->setPosition(x, 0);
        baseNode.addChild(label);
        return label.get();
    };
    const NodePtr icon = Node::create();
    icon->setPosition(kMargin + iconSize / 2, 0);
    const NodePtr picture = Node::create();
    addPicture(*icon, CCLoadSprite::createSprite("icon_kuang.png"), iconSize);
    icon->addChild(picture);
    baseNode.addChild(icon);
    const float room = hasCountLabel ? kNameWidth : std::max(kNameWidth, width - iconSize - 2 * kMargin);
    Label* name = addLabel(iconSize + 2 * kMargin, 0, {room, 0});
    Label* count = hasCountLabel ? addLabel(width - kMargin, 1, {}) : nullptr;
    createItemInfoShow(item, {.iconNode = picture.get(),
                              .iconSize = iconSize - kFrameWidth,
                              .nameLabel = name,
                              .numLabel = count,
                              .nameWithNum = !hasCountLabel});
}

void LibaoCommonFunc::createRewardItemNode(Node& baseNode, const RewardEntry& reward, float width, float iconSize,
                                           bool hasCountLabel) {
    createItemInfoNode(baseNode, setRewardToItemData(reward), width, iconSize, hasCountLabel);
}

void LibaoCommonFunc::showTimeLeft(Label& label, Node& clock, const std::string& time) {
    constexpr float kGap = 6;
    // A page may stay open over the end of what it offers.
    const bool isOver = time == format_time(0);
    label.setString(isOver ? getLang("pack_over") : time);
    clock.setVisible(!isOver);
    const float clockWidth = clock.getContentSize().width * clock.getScaleX();
    clock.setPositionX(label.getPositionX() - label.getContentSize().width - kGap - clockWidth / 2);
}

std::string LibaoCommonFunc::itemName(const ItemId& itemId) {
    const std::string textId = field(itemId, "name");
    if (textId.empty()) return {};
    const std::string name = getLang(textId);
    if (name.find("{0}") == std::string::npos) return name;
    const Value amount = field(itemId, "para");
    return getLang(textId, std::isfinite(amount.number(std::nan(""))) ? CC_CMDITOA(amount) : amount.text());
}

std::string LibaoCommonFunc::goodsName(const ItemId& itemId) {
    const std::string name = itemName(itemId);
    const double minutes = tonumber(field(itemId, "vanishTime"));
    return minutes > 0 ? name + validityText(static_cast<int>(minutes)) : name;
}

std::string LibaoCommonFunc::validityText(int minutes) {
    const int hours = minutes / 60;
    if (hours <= 24) return getLang("101505", hours);
    return hours % 24 ? getLang("101506", hours / 24, hours % 24) : getLang("101504", hours / 24);
}
