/*
 * Turns a knight title into what screens show of it: rows of badges, a table of effects, a bubble
 * around such a table, and short texts. The ids from badgesOf go into addBadges; the lines from
 * knightLines go through createKnightLines, whose table showKnightBubble sets below the title's
 * name. Nothing is kept between calls, so a caller has to build the nodes and texts again when the
 * title or the time left changes.
 */
#include "game/utility/KnightTitles.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/DeviceSize.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/ToolController.h"

namespace {

/// A value without a unit is told as it is, any other with two decimals.
std::string valueText(const Value& value, const std::string& sign, const std::string& unit) {
    return sign + (unit.empty() ? value.text() : decimals(value.number(), 2) + unit);
}

}  // namespace

std::shared_ptr<Sprite> createBadge(int badge, BadgeLook look) {
    constexpr float kItem = 90, kPlaced = 80;
    const std::string icon = fieldOf(std::to_string(badge), "icon");
    // An item's picture is looked up by the badge's id; the other looks add an ending to its icon
    // field, so an icon "x" is "x_a.png" when worn and "x_b.png" when placed.
    const auto picture =
        CCLoadSprite::createSprite(look == BadgeLook::Item ? CCCommonUtilsForLua::getIcon(badge)
                                                           : icon + (look == BadgeLook::Worn ? "_a.png" : "_b.png"));
    if (picture) CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), look == BadgeLook::Placed ? kPlaced : kItem);
    return picture;
}

float badgesApart(std::size_t count) { return count < 4 ? 110 : 100; }

void addBadges(Node& holder, const std::vector<int>& badges, BadgeLook look, float apart, bool named) {
    // Starts half the row's length to the left: three badges 110 apart stand at -110, 0 and 110.
    // Without badges the count minus one wraps around, but the loop then never uses x.
    float x = -apart * static_cast<float>(badges.size() - 1) / 2;
    for (const int badge : badges) {
        const NodePtr place = Node::create();
        place->setPositionX(x);
        place->addChild(createBadge(badge, look));
        if (named) place->addChild(createBadgeName(badge));
        holder.addChild(place);
        x += apart;
    }
}

std::string badgeShortName(int badge) { return getLang(ToolController::getToolInfoByIdForLua(badge).para4()); }

std::shared_ptr<Label> createBadgeName(int badge) {
    constexpr float kFont = 18, kWidth = 88, kBelow = 48;
    auto name = Label::create(badgeShortName(badge), kFont);
    // A fixed width with a free height lets the text wrap; the anchor at its top makes a second
    // line grow down, away from the badge.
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

std::vector<KnightLine> knightLines(const KnightTitle& title, int effects, int functions) {
    std::vector<KnightLine> lines;
    // Sign and unit come as pointers to member functions, so that one loop serves both the effects
    // and the functions.
    const auto add = [&](const Dictionary& names, const Dictionary& values, int most, auto sign, auto unit) {
        for (int line = 1; line <= most; ++line) {
            const std::string number = std::to_string(line);
            // The keys count up from "1", and the first one missing from either dictionary ends
            // the list: with 1, 2 and 4 present, two lines result.
            if (!names.has(number) || !values.has(number)) break;
            lines.push_back({getLang(names.text(number)),
                             valueText(values[number], (title.*sign)(line), (title.*unit)(line))});
        }
    };
    add(title.showDias(), title.values(), effects, &KnightTitle::getEffPMByOrd, &KnightTitle::getEffFormatByOrd);
    add(title.funShowDias(), title.funValues(), functions, &KnightTitle::getFunPMByOrd,
        &KnightTitle::getFunFormatByOrd);
    return lines;
}

std::shared_ptr<Node> createKnightLines(const std::vector<KnightLine>& lines, float nameWidth, float width) {
    constexpr float kApart = 10, kGap = 24;
    const float font = sized(22, 44);
    std::vector<std::shared_ptr<Label>> names, values;
    float widestName = 0, widestValue = 0;
    for (const KnightLine& line : lines) {
        const auto name = names.emplace_back(Label::create(line.name, font));
        const auto value = values.emplace_back(Label::create(line.value, font));
        name->setAlignment(HAlign::Left);
        // Only names that are too long get the fixed width. Short ones keep their own, so the
        // column measured below is no wider than it needs to be.
        if (name->getContentSize().width > nameWidth) name->setDimensions({nameWidth, 0});
        value->setColor(colors::kGood);
        widestName = std::max(widestName, name->getContentSize().width);
        widestValue = std::max(widestValue, value->getContentSize().width);
    }
    // Spare width is shared by three gaps: before the names, between the columns and after the
    // values. A width of 500 with columns of 260 gives gaps of 80. Columns wider than the width
    // get no gaps, and the table grows beyond what was asked.
    const float columns = widestName + widestValue, gap = width > 0 ? std::max(0.0f, width - columns) / 3 : kGap;
    const NodePtr table = Node::create();
    table->setAnchorPoint(0, 0);
    float height = 0;
    // Goes from the last line to the first because y grows upwards, so a wrapped name lifts the
    // lines above it. Testing before the decrement keeps the unsigned index right when there are
    // no lines.
    for (std::size_t i = lines.size(); i-- > 0;) {
        names[i]->setAnchorPoint(0, 0);
        names[i]->setPosition(gap, height);
        values[i]->setAnchorPoint(1, 0);
        // Values are aligned by their right edge: with gaps of 80 and columns of 260 it is at 420,
        // which leaves 80 of the 500.
        values[i]->setPosition(2 * gap + columns, height);
        table->addChild(names[i]);
        table->addChild(values[i]);
        height += names[i]->getContentSize().height + kApart;
    }
    // Each line has added the space above it, so the topmost one's is taken off again; an empty
    // table stays at height 0.
    table->setContentSize(columns + 3 * gap, std::max(0.0f, height - kApart));
    return table;
}

std::shared_ptr<Node> showKnightBubble(Node& holder, float y, const KnightTitle& title, const NodePtr& lines) {
    constexpr float kAround = 60, kBelow = 14, kTitle = 22, kTitleWidth = 300;
    const Size size{std::max(kTitleWidth, lines->getContentSize().width), lines->getContentSize().height + kAround};
    const NodePtr bubble = Node::create();
    bubble->setContentSize(size);
    const float place = holder.convertToNodeSpace({0, y}).y;
    // Either way the bubble grows from y towards the middle of the window, where there is room for
    // it.
    bubble->setAnchorPoint(0.5f, place > 0 ? 1 : 0);
    bubble->setPosition(0, place);
    const auto ground = Scale9Sprite::create("dialog_panel.png", size);
    ground->setPosition(size.width / 2, size.height / 2);
    const auto name = Label::create(getLang(title.getName()), 24);
    name->setColor(colors::kHeading);
    name->setPosition(size.width / 2, size.height - kTitle);
    lines->setPosition((size.width - lines->getContentSize().width) / 2, kBelow);
    // The ground goes in first, so that the name and the lines are drawn over it.
    for (const NodePtr& part : {NodePtr(ground), NodePtr(name), lines}) bubble->addChild(part);
    holder.addChild(bubble);
    return bubble;
}

void centreTogether(Label& first, Label& second, float x) {
    constexpr float kApart = 20;
    // An empty second label counts for neither width nor space, so the first is centred alone.
    // Widths of 100 and 60 make 180 with the space: the first begins at x - 90 and the second ends
    // at x + 90. Heights are left to the caller.
    const float one = first.getContentSize().width,
                other = second.getString().empty() ? 0 : kApart + second.getContentSize().width;
    first.setAnchorPoint(0, 0.5f);
    first.setPositionX(x - (one + other) / 2);
    second.setAnchorPoint(1, 0.5f);
    second.setPositionX(x + (one + other) / 2);
}

std::string knightCaption(const KnightTitle& title) {
    return getLang(KnightTitleController::getRankName(title.getClassify())) + ":" + getLang(title.getName());
}

std::string knightTag(KnightType type) {
    if (type == KnightType::Normal) return {};
    return getLang(type == KnightType::Ancient ? "160330" : "160520");
}

std::string knightTimeLeft(const KnightTitle& title) {
    // An empty title is ruled out before its type is asked. A contract that has run out gives zero
    // or less and so ends as an empty text, too.
    const double left = title && title.getType() == KnightType::Contract ? title.getEndTime() - getTimeStamp() : 0;
    return left > 0 ? getLang("160515", "") + format_time(left) : std::string();
}
