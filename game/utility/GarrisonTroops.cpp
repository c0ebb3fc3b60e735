/*
 * Draws each of a garrison's units into a node of its own, a picture on the left and up to two
 * lines of text on the right. `addGarrisonTroops` hands out these nodes two to a line and lets the
 * dragon, the hero and each kind of soldiers fill theirs. They all take their places from
 * `Measures`, so that the columns line up.
 */
#include "game/utility/GarrisonTroops.h"

#include <cmath>
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/DeviceSize.h"
#include "host/ArmyController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"

namespace {

// `left` is the middle of the pictures, `right` the left edge of the text. `middle` is made of
// `upper` and `lower` and must be declared after them; 100 and 40 give 70.
struct Measures {
    float left = sized(80, 126), right = sized(150, 280);
    float upper = sized(100, 156), lower = sized(40, 43), middle = (upper + lower) / 2;
    float font = sized(22, 48), smallFont = sized(18, 32);
    float beast = sized(90, 180), soldier = sized(120, 220), numeral = sized(40, 80), badge = sized(30, 60);
};

std::shared_ptr<Label> addText(Node& place, const std::string& text, Vec2 at, float font) {
    constexpr Color3 kInk{116, 64, 0};
    const auto label = Label::create(text, font, "Helvetica");
    label->setColor(kInk);
    label->setPosition(at);
    // One layer above the pictures, whatever the order in which they are added.
    place.addChild(label, 1);
    return label;
}

/// A name above a number.
void addLine(Node& place, const std::string& text, float y) {
    constexpr float kWidth = 150, kHeight = 30;
    const Measures m;
    const auto label = addText(place, text, {m.right, y}, m.font);
    // Anchored at the left edge, so that long and short names begin at the same place.
    label->setAnchorPoint(0, 0.5F);
    label->setDimensions({kWidth, kHeight});
    label->setAlignment(HAlign::Left, VAlign::Center);
    label->setShrinkToFit(true);
}

void addLevel(Node& place, const std::string& level) {
    constexpr Color4 kPaper{240, 224, 188, 255};
    const Measures m;
    // The level lies on the soldier's picture: the outline keeps it readable.
    addText(place, "Lv." + level, {m.left, m.lower}, m.smallFont)->enableOutline(kPaper, 2);
}

void addPicture(Node& place, const std::string& frame, Vec2 at, float size) {
    const auto picture = CCLoadSprite::createSprite(frame);
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size, true);
    picture->setPosition(at);
    place.addChild(picture);
}

void showDragon(Node& place, const StationedTroops& troops) {
    // The place was handed out before this call, so a return here leaves its half of the line
    // empty.
    if (troops.dragonId.empty() || !troops.friendShip) return;
    // Name and head come from the base entry, level and full friendship from the dragon's own.
    const std::string base = fieldOf(troops.dragonId, "base_id");
    const double whole = tonumber(fieldOf(troops.dragonId, "friendship"));
    // Rounded down, so 99.5 shows as 99%.
    const double percent = std::floor(portion(100, *troops.friendShip, whole));
    const Measures m;
    addPicture(place, fieldOf(base, "head_icon") + ".png", {m.left, m.middle}, m.beast);
    addLine(place, getLang(fieldOf(base, "name")), m.upper);
    addLine(place, getLang("164330", numberText(percent) + "%"), m.lower);
    addLevel(place, fieldOf(troops.dragonId, "level"));
}

void showHero(Node& place, const StationedTroops& troops) {
    const Measures m;
    const std::string& id = troops.generalId;
    const std::string picture = fieldOf(id, "pic") + ".png";
    // A hero without an id, or whose picture can't be found, gets a stock head; without an id the
    // two lines stay out as well.
    const bool isThere = !id.empty() && CCLoadSprite::getSF(picture);
    addPicture(place, isThere ? picture : "hero_head_1.png", {m.left, m.middle}, m.beast);
    if (!id.empty()) {
        addLine(place, getLang(fieldOf(id, "title")), m.upper);
        addLine(place, getLang(fieldOf(id, "name")), m.lower);
    }
    if (troops.generalLevel) addLevel(place, std::to_string(*troops.generalLevel));
}

void showStars(Node& place, int stars) {
    constexpr float kFont = 48, kAbove = 20;
    const Measures m;
    const Vec2 at{(m.left + m.right) / 2, m.upper + kAbove};
    addPicture(place, "soldier_star_lv.png", at, m.badge);
    const auto number = Label::create(std::to_string(stars), kFont, "pve_fnt_boss.fnt");
    number->setScale(sized(0.3F, 0.5F));
    number->setPosition(at);
    // Added after the badge in the same layer, so that it lies on top.
    place.addChild(number);
}

void showSoldiers(Node& place, const StationedTroops::Soldiers& soldiers) {
    constexpr float kDown = 10;
    constexpr int kTiers = 100;
    const Measures m;
    // The last two digits plus one: an id that ends in 04 gives tier 5 and the picture
    // Roman_5.png.
    const int tier = Value(soldiers.armyId).integer() % kTiers + 1;
    addPicture(place, ArmyController::getArmyIconById(soldiers.armyId), {m.left, m.middle - kDown}, m.soldier);
    addPicture(place, "Roman_" + std::to_string(tier) + ".png", {m.left, m.lower}, m.numeral);
    addLine(place, CCCommonUtilsForLua::getNameById(soldiers.armyId), m.upper);
    addLine(place, CC_CMDITOA(soldiers.count), m.lower);
    if (soldiers.star >= 1) showStars(place, soldiers.star);
}

}  // namespace

void addGarrisonTroops(Node& to, const StationedTroops& troops) {
    constexpr float kHalf = 320;
    int count = 0;
    const auto next = [&]() -> Node& {
        const NodePtr place = Node::create();
        // For the third place `count` is 2: x is 0 and y is two lines down, -240 for a line of
        // 120. What the place holds stands above that point.
        place->setPosition(count % 2 == 0 ? 0 : kHalf, -garrisonLine() * static_cast<float>(count / 2 + 1));
        to.addChild(place);
        ++count;
        // The reference stays good after `place` is gone, because `to` now owns the node.
        return *place;
    };
    if (troops.hasDragon) showDragon(next(), troops);
    if (troops.hasGeneral) showHero(next(), troops);
    for (const auto& soldiers : troops.soldiers) showSoldiers(next(), soldiers);
}
