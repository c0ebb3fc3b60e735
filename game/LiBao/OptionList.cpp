/*
 * Builds a column of option blocks and keeps exactly one choice among them. create stacks the
 * blocks, createOption records the frame and button of each in options_, and touchSelectGroup
 * moves the mark between them, whether the tap came from a block, a button or the first setup.
 * Options count from 1 and their entry in options_ is one less. showColumn is separate and puts
 * any column into a scrolling area.
 */
#include "game/LiBao/OptionList.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Lang.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/LiBao/LibaoGroupShowView.h"
#include "game/LiBao/LuaGoldExchangeCommonCell.h"

namespace {

constexpr float kGap = 10, kTitledGap = 20;

class OptionArea : public TouchLayer {
    // A finger that moves further than this is scrolling the column and must not mark an option.
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(Touch::kScrolls); }
};

/// What the player has to know about his choice.
NodePtr createNote(const std::string& words, float width) {
    constexpr float kMargin = 10;
    auto text = Label::create(words, 20);
    constexpr Color3 kNote{255, 213, 117};
    text->setColor(kNote);
    // A height of 0 leaves the text free to wrap to as many lines as it needs, so its size is read
    // only afterwards.
    text->setDimensions({width - 2 * kMargin, 0});
    const Size size{width, text->getContentSize().height + 2 * kMargin};
    auto note = Scale9Sprite::create("bg_grey.png", size);
    // create places blocks by their lower left corner.
    note->setAnchorPoint(0, 0);
    text->setPosition(size.width / 2, size.height / 2);
    note->addChild(text);
    return note;
}

}  // namespace

std::shared_ptr<OptionList> OptionList::create(Param param) {
    auto list = std::make_shared<OptionList>();
    std::vector<NodePtr> blocks;
    if (!param.note.empty()) blocks.push_back(createNote(param.note, param.width));
    int index = 0;
    // The numbers follow the order of param.options, and each call appends to options_, which
    // keeps the two in step.
    for (const auto& items : param.options) blocks.push_back(list->createOption(items, ++index, param));
    const float gap = param.look == Look::Titles ? kTitledGap : kGap;
    float height = param.look == Look::Titles ? 0 : 2;
    // Stacks from the bottom up, so the note, first in blocks, ends on top. Two blocks of 100 with
    // buttons stand at 2 and 112, and the list becomes 222 high, with a gap above the last one
    // too.
    for (auto block = blocks.rbegin(); block != blocks.rend(); ++block) {
        (*block)->setPosition(0, height);
        list->addChild(*block);
        height += (*block)->getContentSize().height + gap;
    }
    list->setContentSize(param.width, height);
    // Only now are all frames known to options_. As selected_ starts at 0, there is nothing to
    // unmark at this first call.
    list->touchSelectGroup(param.chosen);
    return list;
}

NodePtr OptionList::createOption(const std::vector<RewardEntry>& items, int index, const Param& param) {
    constexpr float kBelow = 6;
    const bool hasButton = param.look == Look::Buttons;
    const float head = hasButton ? 70 : 44;
    const int rowType = hasButton ? LuaGoldExchangeCommonCell::kInDialog : LuaGoldExchangeCommonCell::kInMonthCard;
    float height = kBelow;
    std::vector<NodePtr> lines;
    // Rows are placed before the block exists because its height depends on them. Two rows of 80
    // under a title give 6 + 160 = 166, and the block is 166 + 44 + 10 = 220 high.
    for (auto item = items.rbegin(); item != items.rend(); ++item) {
        const auto row = LuaGoldExchangeCommonCell::create(rowType);
        row->refresh(*item);
        row->setPosition((param.width - row->getContentSize().width) / 2, height);
        height += row->getContentSize().height;
        lines.push_back(row);
    }
    const Size size{param.width, height + head + kGap};
    // A tap anywhere on an option marks it; its items explain themselves as well.
    const auto block = std::make_shared<OptionArea>();
    block->setTouchEnabled(true);
    block->setContentSize(size);
    block->setName("m_option" + std::to_string(index));
    // The area is captured as a plain pointer: a shared one, kept inside the block's own callback,
    // would hold the block alive forever.
    block->began = [area = block.get()](Vec2 at) { return area->isPointInside(at); };
    block->tapped = [this, index](Vec2) { touchSelectGroup(index); };

    const auto add = [&](const char* picture, float wider, float taller) {
        const auto frame = Scale9Sprite::create(picture, {size.width + wider, size.height + taller});
        frame->setPosition(size.width / 2, size.height / 2);
        block->addChild(frame);
        return frame.get();
    };
    // The backgrounds and the frame are added before the rows, so that they lie behind them.
    add("bg_grey.png", 0, 0);
    if (!hasButton) add("bg_grey.png", -10, -10);
    Node* frame = add("scale9ColorFrame.png", 0, hasButton ? 0 : kTitledGap);
    frame->setName("m_optionFrame" + std::to_string(index));
    constexpr Color3 kChosen{54, 235, 255};
    frame->setColor(kChosen);
    frame->setVisible(false);
    for (const NodePtr& line : lines) block->addChild(line);

    // The middle of the head above the rows, for the button or the title: with rows up to 166 and
    // a head of 44, at 188.
    const Vec2 top{size.width / 2, height + head / 2};
    Button* chooser = nullptr;
    if (hasButton) {
        const auto button = LibaoGroupShowView::createGetMoreGroupBtn(LibaoGroupShowView::Look::Blue,
                                                                      getLang("9450000", "#" + std::to_string(index)));
        button->setName("m_optionBtn" + std::to_string(index));
        button->setPosition(top);
        button->setEnabled(param.areAwake);
        button->addHandler(kTouchUpInside, [this, index](Node*, int) { touchSelectGroup(index); });
        block->addChild(button);
        chooser = button.get();
    } else {
        const auto title = Label::create(getLang("9450000", index), 24);
        title->setColor(colors::kHeading);
        title->setPosition(top);
        block->addChild(title);
    }
    // Both pointers are plain; the nodes belong to the block. Without a button, chooser stays null
    // and touchSelectGroup skips it.
    options_.push_back({chooser, frame});
    return block;
}

void OptionList::touchSelectGroup(int index) {
    const auto mark = [&](int option, bool isSelected) {
        // Lets 0, the state before the first choice, and numbers past the end go by without
        // touching a frame.
        if (option < 1 || option > static_cast<int>(options_.size())) return;
        const Option& marked = options_[option - 1];
        marked.frame->setVisible(isSelected);
        if (marked.button) marked.button->setEnabled(!isSelected);
    };
    if (index == selected_) return;
    // selected_ already holds the new index when the old option loses its frame and its button
    // wakes. The button of the marked option is disabled in turn.
    mark(std::exchange(selected_, index), false);
    mark(index, true);
}

void showColumn(Node& area, const NodePtr& column) {
    // Whatever stood here goes, so a caller that kept a plain pointer to the former column has to
    // drop it.
    area.removeAllChildren();
    const Size size = area.getContentSize();
    const auto view = ScrollView::create(size);
    view->setDirection(Direction::Vertical);
    const float height = std::max(size.height, column->getContentSize().height);
    view->setScrollSize({size.width, height});
    // A column of 300 in an area of 500 is lifted by 200 to touch the top; a higher one starts at
    // 0.
    column->setPosition(0, height - column->getContentSize().height);
    view->getContainer()->addChild(column);
    // Needs the scroll size from above; the lowest offset shows the top of the column.
    view->setContentOffset({0, view->minContainerOffset().y});
    view->setDragEnabled(column->getContentSize().height > size.height);
    area.addChild(view);
}
