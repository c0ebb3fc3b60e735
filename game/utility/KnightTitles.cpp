#include "game/utility/KnightTitles.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/ToolController.h"

namespace {

/// A value without a unit is told as it is, any other with two decimals.
std::string valueText(double value, const std::string& sign, const std::string& unit) {
    return sign + (unit.empty() ? Value(value).text() : decimals(value, 2) + unit);
}

}  // namespace

std::shared_ptr<Sprite> createBadge(int badge, BadgeLook look) {
    constexpr float kItem = 90, kPlaced = 80;
    const std::string icon = CCCommonUtilsForLua::getPropById(std::to_string(badge), "icon");
    const auto picture =
        CCLoadSprite::createSprite(look == BadgeLook::Item ? CCCommonUtilsForLua::getIcon(badge)
                                                           : icon + (look == BadgeLook::Worn ? "_a.png" : "_b.png"));
    if (picture)
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), look == BadgeLook::Placed ? kPlaced : kItem, true);
    return picture;
}

void addBadges(Node& holder, const std::vector<int>& badges, BadgeLook look, bool named) {
    constexpr float kWide = 110, kNarrow = 100;
    const float apart = badges.size() < 4 ? kWide : kNarrow;
    float x = -apart * static_cast<float>(badges.size() - 1) / 2;
    for (const int badge : badges) {
        const NodePtr place = Node::create();
        place->setPositionX(x);
        if (const auto picture = createBadge(badge, look)) place->addChild(picture);
        if (named) place->addChild(createBadgeName(badge));
        holder.addChild(place);
        x += apart;
    }
}

std::string badgeShortName(int badge) {
    return getLang(CCCommonUtilsForLua::getPropById(std::to_string(badge), "para4"));
}

std::shared_ptr<Label> createBadgeName(int badge) {
    constexpr float kFont = 18, kWidth = 88, kBelow = 48;
    auto name = Label::create(badgeShortName(badge), kFont);
    name->setDimensions({kWidth, 0});
    name->setColor(colors::kHeading);
    name->setAnchorPoint(0.5f, 1);
    name->setPositionY(-kBelow);
    return name;
}

std::vector<int> badgesOf(const KnightTitle& title) {
    std::vector<int> badges;
    for (const Value& badge : title.mateVec()) badges.push_back(badge.integer());
    return badges;
}

std::vector<KnightLine> knightLines(const KnightTitle& title) {
    constexpr int kEffects = 30, kFunctions = 7;
    std::vector<KnightLine> lines;
    const auto add = [&](const Dictionary& names, const Dictionary& values, int most, auto sign, auto unit) {
        for (int line = 1; line <= most; ++line) {
            const std::string number = std::to_string(line);
            if (!names.has(number) || !values.has(number)) break;
            lines.push_back({getLang(names.text(number)),
                             valueText(values.number(number), (title.*sign)(line), (title.*unit)(line))});
        }
    };
    add(title.showDias(), title.values(), kEffects, &KnightTitle::getEffPMByOrd, &KnightTitle::getEffFormatByOrd);
    add(title.funShowDias(), title.funValues(), kFunctions, &KnightTitle::getFunPMByOrd,
        &KnightTitle::getFunFormatByOrd);
    return lines;
}

std::shared_ptr<Node> createKnightLines(const KnightTitle& title, float width, float font) {
    constexpr float kApart = 10, kNameShare = 0.7f;
    const NodePtr table = Node::create();
    table->setAnchorPoint(0, 0);
    float height = 0;
    const std::vector<KnightLine> lines = knightLines(title);
    std::for_each(lines.rbegin(), lines.rend(), [&](const KnightLine& line) {
        const auto name = Label::create(line.name, font), value = Label::create(line.value, font);
        name->setDimensions({width * kNameShare, 0});
        name->setAlignment(HAlign::Left);
        name->setAnchorPoint(0, 0);
        name->setPosition(0, height);
        value->setAnchorPoint(1, 0);
        value->setPosition(width, height);
        value->setColor(colors::kGood);
        table->addChild(name);
        table->addChild(value);
        height += name->getContentSize().height + kApart;
    });
    table->setContentSize(width, std::max(0.0f, height - kApart));
    return table;
}

std::shared_ptr<Node> createKnightBubble(const KnightTitle& title) {
    constexpr float kWidth = 500, kMargin = 24, kTitle = 40, kFont = 20;
    const NodePtr lines = createKnightLines(title, kWidth - 2 * kMargin, kFont);
    const float height = lines->getContentSize().height + 2 * kMargin + kTitle;
    const NodePtr bubble = Node::create();
    bubble->setContentSize(kWidth, height);
    bubble->setAnchorPoint(0.5f, 0.5f);
    const auto ground = Scale9Sprite::create("dialog_panel.png", {kWidth, height});
    ground->setPosition(kWidth / 2, height / 2);
    const auto name = Label::create(getLang(title.getName()), 24);
    name->setColor(colors::kHeading);
    name->setPosition(kWidth / 2, height - kMargin - kTitle / 4);
    lines->setPosition(kMargin, kMargin);
    for (const NodePtr& part : {NodePtr(ground), NodePtr(name), lines}) bubble->addChild(part);
    return bubble;
}

std::string knightCaption(const KnightTitle& title) {
    return getLang(KnightTitleController::getRankName(title.getClassify())) + ": " + getLang(title.getName());
}

std::string knightTag(KnightType type) {
    if (type == KnightType::Normal) return {};
    return getLang(type == KnightType::Ancient ? "160330" : "160520");
}

std::string knightTimeLeft(const KnightTitle& title) {
    const double left = title && title.getType() == KnightType::Contract ? title.getEndTime() - getTimeStamp() : 0;
    return left > 0 ? getLang("160515", "") + format_time(left) : std::string();
}
