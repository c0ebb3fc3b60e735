#include "game/utility/GarrisonTroops.h"

#include <cmath>
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/ArmyController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"

namespace {

constexpr float kLeft = 80, kRight = 150, kUpper = 100, kLower = 40, kMiddle = (kUpper + kLower) / 2;
constexpr float kHalf = 320, kBeast = 90;

std::string fieldOf(const std::string& id, std::string_view name) { return CCCommonUtilsForLua::getPropById(id, name); }

std::shared_ptr<Label> addText(Node& place, const std::string& text, Vec2 at, float font) {
    constexpr Color3 kInk{116, 64, 0};
    const auto label = Label::create(text, font, "Helvetica");
    label->setColor(kInk);
    label->setPosition(at);
    place.addChild(label, 1);
    return label;
}

/// A name above a number.
void addLine(Node& place, const std::string& text, float y) {
    constexpr float kFont = 22, kWidth = 150, kHeight = 30;
    const auto label = addText(place, text, {kRight, y}, kFont);
    label->setAnchorPoint(0, 0.5F);
    label->setDimensions({kWidth, kHeight});
    label->setAlignment(HAlign::Left, VAlign::Center);
    label->setShrinkToFit(true);
}

void addLevel(Node& place, const std::string& level) {
    constexpr float kFont = 18;
    constexpr Color4 kPaper{240, 224, 188, 255};
    // It lies on the picture.
    addText(place, "Lv." + level, {kLeft, kLower}, kFont)->enableOutline(kPaper, 2);
}

void addPicture(Node& place, const std::string& frame, Vec2 at, float size) {
    const auto picture = CCLoadSprite::createSprite(frame);
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size, true);
    picture->setPosition(at);
    place.addChild(picture);
}

void showDragon(Node& place, const StationedTroops& troops) {
    if (troops.dragonId.empty() || !troops.friendShip) return;
    const std::string base = fieldOf(troops.dragonId, "base_id");
    const double whole = tonumber(fieldOf(troops.dragonId, "friendship"));
    const double percent = whole > 0 ? std::floor(*troops.friendShip * 100 / whole) : 0;
    addPicture(place, fieldOf(base, "head_icon") + ".png", {kLeft, kMiddle}, kBeast);
    addLine(place, getLang(fieldOf(base, "name")), kUpper);
    addLine(place, getLang("164330", numberText(percent) + "%"), kLower);
    addLevel(place, fieldOf(troops.dragonId, "level"));
}

void showHero(Node& place, const StationedTroops& troops) {
    const std::string& id = troops.generalId;
    const std::string picture = fieldOf(id, "pic") + ".png";
    const bool isThere = !id.empty() && CCLoadSprite::getSF(picture);
    addPicture(place, isThere ? picture : "hero_head_1.png", {kLeft, kMiddle}, kBeast);
    if (!id.empty()) {
        addLine(place, getLang(fieldOf(id, "title")), kUpper);
        addLine(place, getLang(fieldOf(id, "name")), kLower);
    }
    if (troops.generalLevel) addLevel(place, std::to_string(*troops.generalLevel));
}

void showStars(Node& place, int stars) {
    constexpr float kBadge = 30, kFont = 48, kScale = 0.3F, kAbove = 20;
    constexpr Vec2 kAt{(kLeft + kRight) / 2, kUpper + kAbove};
    addPicture(place, "soldier_star_lv.png", kAt, kBadge);
    const auto number = Label::create(std::to_string(stars), kFont, "pve_fnt_boss.fnt");
    number->setScale(kScale);
    number->setPosition(kAt);
    place.addChild(number);
}

void showSoldiers(Node& place, const StationedTroops::Soldiers& soldiers) {
    constexpr float kPicture = 120, kDown = 10, kNumeral = 40;
    constexpr int kTiers = 100;
    const int tier = Value(soldiers.armyId).integer() % kTiers + 1;
    addPicture(place, ArmyController::getArmyIconById(soldiers.armyId), {kLeft, kMiddle - kDown}, kPicture);
    addPicture(place, "Roman_" + std::to_string(tier) + ".png", {kLeft, kLower}, kNumeral);
    addLine(place, CCCommonUtilsForLua::getNameById(soldiers.armyId), kUpper);
    addLine(place, CC_CMDITOA(soldiers.count), kLower);
    if (soldiers.star >= 1) showStars(place, soldiers.star);
}

}  // namespace

void addGarrisonTroops(Node& to, const StationedTroops& troops) {
    int count = 0;
    const auto next = [&]() -> Node& {
        const NodePtr place = Node::create();
        place->setPosition(count % 2 == 0 ? 0 : kHalf, -kGarrisonLine * static_cast<float>(count / 2 + 1));
        to.addChild(place);
        ++count;
        return *place;
    };
    if (troops.hasDragon) showDragon(next(), troops);
    if (troops.hasGeneral) showHero(next(), troops);
    for (const auto& soldiers : troops.soldiers) showSoldiers(next(), soldiers);
}
