/*
 * Builds the badge and fills its bubble anew at each press. A touch that begins on the badge shows
 * the bubble; lifting the finger, cancelling or moving too far hides it. The bubble holds either a
 * custom text or a list of rewards read from the configuration, and its background is sized to
 * fit. When the layout fails to load, ui stays empty, so the setters do nothing and touches are
 * refused.
 */
#include "game/utility/Lua_GoldAdCommonFirstView.h"

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "Lua_GoldAdCommonFirst_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"

namespace {

constexpr float kBubbleWidth = 500;
constexpr float kRowGap = 50;

const ScreenRows screens{
    {"Lua_GoldAdCommonFirstView", creates<&Lua_GoldAdCommonFirstView::create>, {}, Shown::Node},
};

// One reward as a framed icon with its name and count to the right. The icon gets a node of its
// own because createItemInfoShow empties the node it draws into, which would otherwise take the
// frame along.
NodePtr createRow(const RewardEntry& item) {
    constexpr Size kRow{460, 40};
    constexpr float kIcon = 40;
    constexpr float kFrame = 46;
    constexpr Color3 kText{255, 220, 160};
    const auto row = Node::create();
    row->setContentSize(kRow);
    if (const auto frame = CCLoadSprite::createSprite("icon_kuang.png")) {
        CCCommonUtilsForLua::setSpriteMaxSize(frame.get(), kFrame, true);
        frame->setPosition(kIcon / 2, kIcon / 2);
        row->addChild(frame);
    }
    const auto icon = Node::create();
    icon->setPosition(kIcon / 2, kIcon / 2);
    row->addChild(icon);
    const auto addLabel = [&] {
        const auto label = Label::create("", 18);
        // Anchored at the left middle, so that the x set below is where the text starts.
        label->setAnchorPoint(0, 0.5F);
        label->setColor(kText);
        row->addChild(label);
        return label;
    };
    const auto name = addLabel(), number = addLabel();
    LibaoCommonFunc::createItemInfoShow(
        item, {.iconNode = icon.get(), .iconSize = kIcon, .nameLabel = name.get(), .numLabel = number.get()});
    constexpr float kTextX = 60, kGap = 6;
    name->setPosition(kTextX, kIcon / 2);
    // Works only after createItemInfoShow has filled the name, since its width is measured here. A
    // name 100 wide puts the count at 60 + 100 + 6 = 166.
    number->setPosition(kTextX + name->getContentSize().width + kGap, kIcon / 2);
    return row;
}

}  // namespace

std::shared_ptr<Lua_GoldAdCommonFirstView> Lua_GoldAdCommonFirstView::create() {
    auto badge = std::make_shared<Lua_GoldAdCommonFirstView>();
    // The caller gets a badge even without a layout, never null, but one with nothing in it.
    if (!Lua_GoldAdCommonFirst_ui::create(*badge)) return badge;
    addGlow(*badge->ui->m_parNode);
    badge->ui->m_infoNode->setVisible(false);
    return badge;
}

// Null when the player has paid before or the function is closed. The shop owns the badge; the
// returned pointer is only good while the badge stays there.
Node* Lua_GoldAdCommonFirstView::addTo(Node& shop, Vec2 at) {
    constexpr int kOverThePacks = 2;
    if (!packs().firstPaySign || !isFunOpenByKey("daily_pay_first")) return nullptr;
    const auto badge = create();
    badge->setPosition(at);
    shop.addChild(badge, kOverThePacks);
    return badge.get();
}

void Lua_GoldAdCommonFirstView::setInfoNodePos(float x, float y) {
    if (ui) ui->m_infoNode->setPosition(x, y);
}

void Lua_GoldAdCommonFirstView::showOldBtnIcon(bool isShown) {
    if (!ui) return;
    ui->m_spriteBg1->setVisible(isShown);
    ui->m_spriteBg2->setVisible(isShown);
}

// Replaces the earlier picture; a null sprite just removes it. The old button pictures are
// switched separately with showOldBtnIcon.
void Lua_GoldAdCommonFirstView::setNewBtnBgIcon(NodePtr sprite) {
    if (!ui) return;
    ui->m_nodeNewIcon->removeAllChildren();
    if (sprite) ui->m_nodeNewIcon->addChild(std::move(sprite));
}

// Takes effect at the next press. The flag is separate from the text, so even an empty text
// replaces the rewards.
void Lua_GoldAdCommonFirstView::setCustomLableInfo(std::string text) {
    showCustomInfo = true;
    customInfoStr = std::move(text);
}

bool Lua_GoldAdCommonFirstView::onTouchBegan(float x, float y) {
    if (!ui || !isTouchInside(ui->m_touchNode, x, y)) return false;
    pressedAt_ = {x, y};
    hasMoved_ = false;
    showInfo(true);
    return true;
}

void Lua_GoldAdCommonFirstView::onTouchMoved(float x, float y) {
    // About 14 points in any direction. A move by (10, 10) gives 200 and still counts as resting,
    // (11, 10) gives 221 and hides the bubble. After that it stays hidden until a new press, even
    // if the finger comes back.
    constexpr float kNear = 200;  // squared
    const float dx = x - pressedAt_.x, dy = y - pressedAt_.y;
    if (hasMoved_ || dx * dx + dy * dy <= kNear) return;
    hasMoved_ = true;
    showInfo(false);
}

void Lua_GoldAdCommonFirstView::showInfo(bool isShown) {
    ui->m_infoNode->setVisible(isShown);
    if (!isShown) return;
    // The rows of the last press go first, or they would pile up, or show through a custom text.
    ui->m_listNode->removeAllChildren();
    if (showCustomInfo) {
        constexpr float kHeight = 170;
        ui->m_infoLabel->setString(customInfoStr);
        setBubbleSize({kBubbleWidth, kHeight});
        return;
    }
    ui->m_infoLabel->setString(getLang("9401182"));
    // The list starts below the text, so the text must be set before its height is read.
    ui->m_listNode->setPositionY(ui->m_infoLabel->getPositionY() - ui->m_infoLabel->getContentSize().height - 10);
    constexpr float kMargin = 40;
    // The list's y is subtracted to make room for the text above it. With the label at -20 and 30
    // high the list starts at -60; two rows then give 100 + 40 + 60 = 200.
    setBubbleSize({kBubbleWidth, addRewards() + kMargin - ui->m_listNode->getPositionY()});
}

// Rows hang downwards from the list's origin, at -50, -100 and so on, and the sum of their heights
// is returned. An entry without a count is skipped and takes up no room.
float Lua_GoldAdCommonFirstView::addRewards() {
    float height = 0;
    for (const auto& fields : splitRows(fieldOf("99036", "k1"), "|", ";")) {
        if (fields.size() < 2) continue;
        height += kRowGap;
        const NodePtr row = createRow({R_GOODS, fields[0], fields[1]});
        row->setPosition(0, -height);
        ui->m_listNode->addChild(row);
    }
    return height;
}

void Lua_GoldAdCommonFirstView::setBubbleSize(Size size) {
    ui->m_9Sprite1->setContentSize(size);
    ui->m_9Sprite2->setContentSize(size);
}
