/*
 * Shows worn equipment: EquipSlot::show fills one slot with picture, level and frame, and
 * EquipLines::show lists the attributes of a piece in a panel. Both clear what they added before,
 * so they can be called again for another piece, and both take a false EquipInfo as an empty slot.
 * The structs merely point at nodes of a layout and must not be used after it is gone.
 */
#include "game/utility/EquipSlots.h"

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/ParticleController.h"

namespace {

// Also the last index of `kQualityFrames`, so a new quality has to change both.
constexpr int kGold = 5;
constexpr const char* kQualityFrames[] = {"icon_kuang_bai.png", "icon_kuang_lv.png",    "icon_kuang_lan.png",
                                          "icon_kuang_zi.png",  "icon_kuang_cheng.png", "icon_kuang_jin.png"};

void addPicture(Node* to, const std::shared_ptr<Sprite>& picture) {
    constexpr float kIcon = 90;
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kIcon);
    to->addChild(picture);
}

void addSuitGlow(Node* to, int color) {
    constexpr float kScale = 1.2f;
    for (int i = 0; i < 3; ++i) {
        const auto glow =
            ParticleController::createParticle((color == kGold ? "LordSuitY_" : "LordSuitO_") + std::to_string(i));
        if (!glow) continue;
        glow->setScale(kScale);
        // Order -1 draws the glow behind the pictures, although it is added after them.
        to->addChild(glow, -1);
    }
}

std::shared_ptr<Label> attribute(const std::string& text, HAlign align, float x, float y) {
    constexpr float kFont = 18;
    constexpr float kWidest = 260;
    auto label = Label::create(text, kFont, "Helvetica");
    // A left-aligned text begins at `x` and a right-aligned one ends there, so name and value keep
    // to opposite edges.
    label->setAnchorPoint(align == HAlign::Left ? 0 : 1, 0);
    label->setPosition(x, y);
    setMaxScaleXByWidth(label.get(), kWidest);
    return label;
}

}  // namespace

void EquipSlot::show(const EquipInfo& worn) const {
    icon->removeAllChildren();
    closed->setVisible(!worn);
    mark->setVisible(!worn);
    levelGround->setVisible(static_cast<bool>(worn));
    level->setString(worn ? "Lv." + std::to_string(worn.getLevel()) : std::string());
    // An empty slot is done here, as all that follows reads the piece.
    if (!worn) return;
    const int color = worn.getColor();
    // The order of adding is the order of drawing: background, piece, then the frame on top.
    addPicture(icon, CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(color)));
    addPicture(icon,
               CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(worn.getEquipId()), CCLoadSpriteType_EQUIP));
    // Guards the array: a color outside 0 to 5 gets no frame.
    if (color >= 0 && color <= kGold) {
        if (const auto frame = CCLoadSprite::createSprite(kQualityFrames[color])) icon->addChild(frame);
    }
    if (worn.isSuitEquip() && isFunOpenByKey("suit")) addSuitGlow(icon, color);
}

void EquipLines::show(const EquipInfo& worn) const {
    constexpr float kBetweenRows = 3;
    constexpr float kAboveGround = 20;
    panel->setVisible(static_cast<bool>(worn));
    rows->removeAllChildren();
    if (!worn) return;
    title->setString(getLang(worn.getName()));
    const Dictionary lines = worn.showDias();
    float height = 0;
    for (int line = 1; line <= 9; ++line) {
        const std::string number = std::to_string(line);
        if (!lines.has(number)) continue;
        const auto name = attribute(getLang(lines.text(number)), HAlign::Left, 0, height);
        rows->addChild(name);
        rows->addChild(attribute(worn.getBuffStr(line), HAlign::Right, rows->getContentSize().width, height));
        height += name->getContentSize().height + kBetweenRows;
    }
    title->setPositionY(height + kAboveGround);
    ground->setContentSize({ground->getContentSize().width, height});
}
