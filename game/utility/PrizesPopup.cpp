/*
 * Fills a popup's scroll list with titled sections of prize rows, read from text like
 * "ITEM;COUNT|ITEM;COUNT". `listPrizes` hangs everything under one content node and walks down it
 * with a running `height`: children are placed at minus that height, and at the end the node is
 * lifted by the total, so that its contents stand above the container's origin. Texts report their
 * own height, while a row counts as `kRow`.
 */
#include "game/utility/PrizesPopup.h"

#include <algorithm>

#include "CommonLib/Tables.h"
#include "PrizeCell_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"

namespace {

constexpr float kWidth = 540, kRow = 100, kGap = 10;

class PrizeCell : public Layer {
public:
    // Null when the layout can't be built; the caller then leaves the row out.
    static std::shared_ptr<PrizeCell> create(const std::string& item, const std::string& count) {
        auto cell = std::make_shared<PrizeCell>();
        if (!PrizeCell_ui::create(*cell)) return nullptr;
        const PrizeCell_ui& ui = *cell->ui;
        CCCommonUtilsForLua::createGoodsIcon(item, ui.m_iconNode, ui.m_iconNode->getContentSize());
        ui.m_nameLabel->setString(CCCommonUtilsForLua::getNameById(item));
        ui.m_countLabel->setString("x" + count);
        return cell;
    }

    std::shared_ptr<PrizeCell_ui> ui;
};

/// Returns the height of the text.
float addText(Node& to, const char* name, const std::string& text, Vec2 top, float anchor, HAlign align, Color3 color) {
    const auto label = Label::create(text, 18);
    label->setName(name);
    // With height 0 the label wraps at the width and grows with its text, which is why the height
    // is read only after the text and the width are set.
    label->setDimensions({kWidth, 0});
    label->setAlignment(align);
    label->setAnchorPoint({anchor, 1});
    label->setPosition(top);
    label->setColor(color);
    to.addChild(label);
    return label->getContentSize().height;
}

}  // namespace

void PrizesPopup::listPrizes(const Node* panel, ScrollView& list, const std::vector<PrizeSection>& sections,
                             const std::string& closing) {
    // Done before the check below, so that the popup can be closed from outside even when the list
    // stays empty.
    watchOutside(panel, Closes::ReleasedOutside);
    if (!std::ranges::all_of(sections, [](const PrizeSection& section) { return bool(section.prizes); })) return;
    const auto content = Node::create();
    float height = 0;
    for (const PrizeSection& section : sections) {
        height += addText(*content, "title", section.title, {20, -height}, 0, HAlign::Left, {84, 50, 3}) + kGap;
        // Behind a last "|" there is an empty one, which has its room as well.
        const auto entries = splitString(section.prizes.text() + "|", "|");
        if (const auto ground = CCLoadSprite::createScale9Sprite("paper_bg.png")) {
            ground->setContentSize({550, kRow * static_cast<float>(entries.size()) + kGap});
            ground->setAnchorPoint({0, 1});
            ground->setPosition(0, 5 - height);
            content->addChild(ground);
        }
        for (const std::string& entry : entries) {
            const auto fields = splitString(entry, ";");
            // An entry without a count, like the empty last one, makes no row and takes no height.
            const auto row = fields.size() < 2 ? nullptr : PrizeCell::create(fields[0], fields[1]);
            if (!row) continue;
            // The height goes on before the row is placed, because a row is positioned by its
            // foot: when the title ends at 32, the rows stand at -132 and -232.
            height += kRow;
            row->setPosition(0, -height);
            content->addChild(row);
        }
        height += kGap;
    }
    if (!closing.empty())
        height += addText(*content, "closing", closing, {277.5f, -height}, 0.5f, HAlign::Center, {50, 30, 2}) + kGap;
    content->setPosition(0, height);
    list.getContainer()->addChild(content);
    list.setScrollSize({kWidth, height});
    // Starts at the top of the list: in a view of 500, content of 800 gets the offset -300 and
    // content of 300 gets 200.
    list.setContentOffset({0, list.getViewSize().height - height});
}
