/*
 * Supplies what several hero screens draw: figure and backdrop, experience bar, swipe strip,
 * bobbing badge and lists of bonuses. Bonuses start as rows of "general_detail", which
 * `bonusKinds` sorts; `valueOf` sums a hero's buffs for a row, `bonusText` adds sign and unit, and
 * `showBonusList` lays the finished lines out. `HeroSwipe` expects `begin` before `follow` and
 * `end`. `end` just names a direction; the strip moves to its resting position when the caller
 * uses `showPlace` or `rest`.
 */
#include "game/hero/NewUI/HeroParts.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/hero/HeroManager.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/FunBuildController.h"
#include "host/GameClock.h"

namespace {

/// The sum of a row's effects; an effect that the row names twice counts twice.
double valueOf(const Dictionary& row, const NewHeroInfo& hero) {
    // Read once, so that the row's effects are all valued at the same moment.
    const double now = getTimeStamp();
    double sum = 0;
    for (const std::string& entry : splitString(row.text("effect"), "|")) {
        // What follows a semicolon is dropped, and an entry without one is taken whole: "12;3|40"
        // adds the buffs 12 and 40. Empty entries are skipped, so a row without effects is worth
        // 0.
        const std::string effect = entry.substr(0, entry.find(';'));
        if (!effect.empty()) sum += hero.getBuffValue(Value(effect).integer(), now);
    }
    return sum;
}

/// The kinds of bonuses in the order in which they are listed.
std::vector<Dictionary> bonusKinds() {
    std::vector<Dictionary> kinds;
    for (const auto& [id, row] : getGroupByKey("general_detail").records()) kinds.push_back(row);
    // A stable sort keeps rows with an equal "order" in the sequence in which the table gave them.
    std::stable_sort(kinds.begin(), kinds.end(), [](const Dictionary& one, const Dictionary& other) {
        return one.number("order") < other.number("order");
    });
    return kinds;
}

}  // namespace

bool isAway(const NewHeroInfo& hero) {
    return hero.isObtain() && (hero.state == HeroState::Captured || hero.state == HeroState::Dead);
}

std::vector<std::string> fallenHeroes() {
    std::vector<std::string> fallen;
    for (const auto& [id, hero] : heroes().getHeroInfo()) {
        if (hero->isObtain() && hero->state == HeroState::Dead) fallen.push_back(id);
    }
    // Ids are compared as numbers; as text, "10" would come before "9".
    std::sort(fallen.begin(), fallen.end(),
              [](const std::string& a, const std::string& b) { return Value(a).number() < Value(b).number(); });
    return fallen;
}

std::size_t prisonPlaces() {
    constexpr int kPrison = 434000;
    const FunBuildInfo prison = FunBuildController::getFunbuildForLua(FunBuildController::getMaxLvBuildByType(kPrison));
    // Without a prison there is still one place. A negative parameter is raised to 0 first,
    // because the cast would turn it into a huge count.
    return static_cast<std::size_t>(std::max(prison ? prison.para1() : 1, 0));
}

// When the table has no row for the hero's level, `needed` stays 0: the bar is empty and the text
// shows his experience alone.
void showHeroExperience(ProgressBar& bar, Label& text, const NewHeroInfo& hero, std::string column) {
    if (column.empty()) column = hero.field("type") == "0" ? "exp1" : "exp";
    double needed = 0;
    for (const auto& [id, row] : getGroupByKey("general_level").records()) {
        if (row.integer("level") == hero.getLevel()) needed = row.number(column);
    }
    const double has = hero.exp.value_or(0);
    // The bar stops at full while the text keeps the real figures: 150 of 100 fills it and reads
    // "150/100".
    bar.setPercentage(needed > 0 ? static_cast<float>(100 * std::min(1.0, has / needed)) : 0);
    text.setString(needed > 0 ? CC_ITOA(has) + "/" + CC_ITOA(needed) : CC_ITOA(has));
}

void showHeroFigure(Node& background, Node& body, const ItemId& heroId) {
    constexpr float kAround = 300, kTabletHeight = 852;
    // Tablets use a fixed height of 852 in place of the window's. After the 300 for the
    // surroundings, a body gets 552 there, and 660 in a window 960 high.
    const float height =
        CCCommonUtilsForLua::isIosAndroidPad() ? kTabletHeight : Director::getInstance().getWinSize().height;
    body.addChild(HeroManager::createHeroBody(heroId, height - kAround));
    if (const auto picture = HeroManager::createHeroBackground(heroId)) background.addChild(picture);
}

void showHeroGround(Node& ground) {
    constexpr float kStep = 100;
    // Rounded up with one tile to spare: a window 960 high takes 10 tiles to cover and gets 11.
    const int tiles = static_cast<int>(std::ceil(Director::getInstance().getWinSize().height / kStep)) + 1;
    for (int i = 0; i < tiles; ++i) {
        const auto tile = CCLoadSprite::createSprite("technology_09.png");
        // The same picture is used for each tile, so a missing one ends the loop.
        if (!tile) return;
        tile->setAnchorPoint(0.5f, 1);
        tile->setPosition(0, -kStep * static_cast<float>(i));
        ground.addChild(tile);
    }
}

std::shared_ptr<Sprite> createHeroPlace(std::string_view picture) {
    constexpr float kScale = 2;
    // The pack is loaded before `getSF` asks for the frame; otherwise a picture from that pack
    // might not be found and the fallback would be used.
    CCLoadSprite::loadDynamicResourceByName("newHero");
    auto place = CCLoadSprite::createSprite(CCLoadSprite::getSF(picture) ? picture : "hero_bg_1.png");
    if (!place) return nullptr;
    place->setAnchorPoint(0.5f, 0);
    place->setScale(kScale);
    return place;
}

void showParticles(Node& node, std::initializer_list<const char*> names) {
    node.removeAllChildren();
    for (const char* name : names) addParticle(node, std::string("particle/") + name);
}

// Measured in the parent's space, because the strip's own space moves along with the finger and
// would distort the steps. The strip must therefore have a parent by the time it is touched.
float HeroSwipe::along(Vec2 touch) const { return strip_->getParent()->convertToNodeSpace(touch).x; }

void HeroSwipe::showPlace(std::size_t place) {
    place_ = place;
    rest();
}

// Brings the place to the middle of the width. With a width of 600, place 2 lies at 1200 on the
// strip, so the strip goes to -900 and the hero appears at 300.
void HeroSwipe::rest() { strip_->setPositionX(width_ / 2 - at(place_)); }

// `pressed_` stays put for measuring the whole way in `end`, while `last_` moves on with each step
// in `follow`.
void HeroSwipe::begin(Vec2 touch) { pressed_ = last_ = along(touch); }

void HeroSwipe::follow(Vec2 touch) {
    constexpr float kLeastStep = 10, kSlower = 5;
    const float x = along(touch);
    const float step = x - std::exchange(last_, x);
    // Steps of 10 or less are dropped, yet `last_` has already moved on, so a slow finger doesn't
    // add them up. A step of 25 shifts the strip by 5.
    if (std::abs(step) > kLeastStep) strip_->setPositionX(strip_->getPositionX() + step / kSlower);
}

// A finger going right brings the hero before, hence the negative result. With a width of 600 and
// a share of 0.2 it must go more than 120. The ends of the strip aren't checked, so the caller
// must do so before using the result as a place.
int HeroSwipe::end(Vec2 touch) const {
    const float way = along(touch) - pressed_;
    return way > enough_ ? -1 : way < -enough_ ? 1 : 0;
}

void HeroBadge::show(int count) const {
    constexpr float kWay = 8, kStep = 0.2f, kPause = 0.4f;
    // The moves are relative, so a badge stopped halfway would keep its offset and drift with
    // repeated calls; it is put back to `restY` before it bobs again.
    node->stopAllActions();
    node->setPositionY(restY);
    node->setVisible(count > 0);
    if (count <= 0) return;
    number->setString(count);
    node->runAction(actions::repeatForever(actions::sequence(
        {actions::moveBy(kStep, {0, -kWay}), actions::moveBy(kStep, {0, kWay}), actions::delay(kPause)})));
}

std::string bonusNumber(double value) { return value == std::floor(value) ? numberText(value) : CC_ITOA_1(value); }

// "5" with "buff" 2 and "show" 0 becomes "+5%". Other values of "buff" give no sign, and other
// values of "show" no unit.
std::string bonusText(const Dictionary& row, const std::string& number) {
    const std::string sign = row.text("buff") == "1" ? "-" : row.text("buff") == "2" ? "+" : "";
    return sign + number + (row.text("show") == "0" ? "%" : "");
}

void showBonusList(ScrollView& list, const std::vector<HeroBonus>& bonuses, BonusLine line) {
    constexpr float kDivider = 2;
    constexpr std::uint8_t kFaint = 51;
    const Size view = list.getViewSize();
    // The content is at least as high as the view, so a short list starts at the top: five lines
    // of 35 in a view of 400 still count down from 400.
    const float height = std::max(view.height, line.height * static_cast<float>(bonuses.size()));
    const float width = std::min(line.width, view.width), left = (view.width - width) / 2;
    list.getContainer()->removeAllChildren();
    list.setScrollSize({view.width, height});
    const auto addDivider = [&](float y) {
        if (line.dividers == BonusLine::Dividers::None) return;
        const auto divider = LayerColor::create({255, 255, 255, kFaint}, {width, kDivider});
        divider->setPosition(left, y);
        list.getContainer()->addChild(divider);
    };
    float y = height;
    // The extra line above the first bonus is lowered by its own thickness to stay within the
    // content.
    if (line.dividers == BonusLine::Dividers::Around && !bonuses.empty()) addDivider(y - kDivider);
    for (const HeroBonus& bonus : bonuses) {
        y -= line.height;
        const auto addLabel = [&](const char* name, const std::string& text, Color3 color, float x, float anchor) {
            const auto label = Label::create(text, line.font);
            label->setName(name);
            label->setColor(color);
            label->setAnchorPoint(anchor, 0.5f);
            label->setPosition(x, y + line.height / 2);
            list.getContainer()->addChild(label);
        };
        addLabel("m_title", bonus.name, bonus.nameColor, left, 0);
        // With a column of 0 the value is anchored by its right end at the right edge; otherwise
        // it begins at the column.
        const bool isAtEdge = line.column == 0;
        addLabel("m_value", bonus.value, bonus.valueColor, left + (isAtEdge ? width : line.column), isAtEdge ? 1 : 0);
        addDivider(y);
    }
    // Lines run from the highest y downwards, and the smallest offset brings that upper end into
    // view.
    list.setContentOffset(list.minContainerOffset());
}

std::vector<HeroBonus> bonusesOf(const NewHeroInfo& hero, bool withRefined) {
    std::vector<HeroBonus> bonuses;
    const std::vector<Dictionary> kinds = bonusKinds();
    // `kind` must stay a reference into `kinds`, because `isFirstKind` compares addresses; with a
    // copy it would be false for each line.
    for (const Dictionary& kind : kinds) {
        double value = valueOf(kind, hero);
        for (const RefineSlot& slot : hero.propertyList) {
            const bool isRefined = !withRefined && fieldOf(slot.id, "name") == kind.text("name");
            // A slot worth more than what remains is not taken off, so the sum can't drop below
            // zero here. From 12, a slot of 5 leaves 7, and a following slot of 8 is passed over.
            if (isRefined && value >= slot.value) value -= slot.value;
        }
        // Sums of decimals leave tiny remainders, which are no bonus.
        constexpr double kLeast = 0.001;
        if (std::abs(value) > kLeast)
            bonuses.push_back({.name = getLang(kind.text("name")),
                               .value = bonusText(kind, bonusNumber(value)),
                               .isFirstKind = &kind == &kinds.front()});
    }
    return bonuses;
}

// Unlike `bonusesOf`, this keeps kinds worth nothing and mutes their colours, so the number of
// lines is the same for each hero and for null.
std::vector<HeroBonus> allBonusesOf(const NewHeroInfo* hero) {
    std::vector<HeroBonus> bonuses;
    for (const Dictionary& kind : bonusKinds()) {
        const double value = hero ? valueOf(kind, *hero) : 0;
        HeroBonus bonus{getLang(kind.text("name")), bonusText(kind, CC_ITOA_1(value))};
        if (value == 0) bonus.nameColor = bonus.valueColor = colors::kMuted;
        bonuses.push_back(std::move(bonus));
    }
    return bonuses;
}
