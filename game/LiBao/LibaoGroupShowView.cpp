/*
 * Stacks the rewards of one option into a node, and lays out a whole pack as a vertical table.
 * Showing a pack rebuilds the rows first and then creates the table or reloads the one that
 * exists; the table asks for the size and content of a row by its index. Size and content tell the
 * kinds of row apart in the same order, so a new kind has to be added to both. The table's
 * callbacks keep a bare pointer to the PackContents, which therefore has to outlive the table.
 */
#include "game/LiBao/LibaoGroupShowView.h"

#include <utility>

#include "CommonLib/Lang.h"
#include "game/LiBao/LuaGoldExchangeCommonCell.h"
#include "host/LuaController.h"

namespace {

constexpr char kOptionsHelp[] = "45257";

}  // namespace

std::shared_ptr<LibaoGroupShowView> LibaoGroupShowView::create(const std::vector<RewardEntry>& option, float cellHeight,
                                                               int showType) {
    auto view = std::make_shared<LibaoGroupShowView>();
    auto left = static_cast<float>(option.size());
    for (const RewardEntry& item : option) {
        const auto row = LuaGoldExchangeCommonCell::create(showType);
        row->refresh(item);
        // Counting down puts the first reward on top: three rows of 70 get y 140, 70 and 0. Half
        // the width to the left centres the row on the origin.
        row->setPosition(-row->getContentSize().width / 2, --left * cellHeight);
        view->addChild(row);
    }
    return view;
}

float LibaoGroupShowView::getCellHeight(const std::vector<RewardEntry>& option, float cellHeight) {
    constexpr float kMargin = 16;
    return static_cast<float>(option.size()) * cellHeight + kMargin;
}

std::shared_ptr<Button> LibaoGroupShowView::createGetMoreGroupBtn(Look look, const std::string& title) {
    constexpr Size kSize{300, 62};
    constexpr float kFontSize = 24;
    const bool isGreen = look == Look::Green;
    auto button = Button::create(title, kFontSize, isGreen ? "nn_btn_goumai.png" : "btn_dark_blue_grey.png", kSize);
    if (!isGreen) {
        for (const ControlState state : {ControlState::Highlighted, ControlState::Disabled})
            button->setFrameForState("btn_dark_blue.png", state);
    }
    return button;
}

Size PackContents::sizeOf(const Row& row) const {
    constexpr float kGap = 10;
    if (row.isWayToOptions) return {width_, 70};
    // Three rewards of 70 give 210 + 16 + 10 = 236; fill() sets them 8 above the lower edge, which
    // leaves 18 over them.
    if (row.item.groupItemList)
        return {width_, LibaoGroupShowView::getCellHeight(*row.item.groupItemList, style_.cellHeight) + kGap};
    return {width_, row.item.shine ? style_.shineHeight : style_.cellHeight};
}

void PackContents::fill(TableViewCell& cell, const Row& row) const {
    // The table reuses its cells, so what an earlier row left behind has to go first.
    cell.removeAllChildren();
    const Size size = sizeOf(row);
    cell.setContentSize(size);
    if (row.isWayToOptions) {
        constexpr Size kHelp{41, 41};
        const auto way = LibaoGroupShowView::createGetMoreGroupBtn(LibaoGroupShowView::Look::Green, getLang("9450001"));
        way->addHandler(
            kTouchUpInside, [choose = style_.choose](Node*, int) { choose(); }, "onTouchGroupMoreBtn");
        way->setPosition(size.width / 2, size.height / 2);
        cell.addChild(way);
        const auto help = Button::create("?", 24, "nn_btn_xiangqing.png", kHelp);
        help->addHandler(
            kTouchUpInside, [](Node*, int) { LuaController::showFAQ(kOptionsHelp); }, "onTouchHelpBtn");
        help->setPosition(size.width - kHelp.width, size.height / 2);
        cell.addChild(help);
    } else if (row.item.groupItemList) {
        constexpr float kAbove = 8;
        const auto option = LibaoGroupShowView::create(*row.item.groupItemList, style_.cellHeight, style_.showType);
        option->setPosition(size.width / 2, kAbove);
        cell.addChild(option);
    } else {
        const auto item = LuaGoldExchangeCommonCell::create(style_.showType);
        item->refresh(row.item);
        item->setPosition((size.width - item->getContentSize().width) / 2, 0);
        cell.addChild(item);
    }
}

void PackContents::show(Node& area, const GiftPack& pack) {
    rows_.clear();
    // The way to the options comes first, and only if the pack has options and the style says what
    // a press does.
    if (pack.options && style_.choose) rows_.push_back({true});
    for (PackItem& item : LibaoCommonFunc::getGoldItemList(pack, true)) rows_.push_back({false, std::move(item)});
    // Later packs reuse the table, its area and the width measured at the first call; the rows
    // above are already new when it reloads.
    if (list_) return list_->reloadData();
    width_ = area.getContentSize().width;
    TableViewExt::Param param;
    param.direction = Direction::Vertical;
    param.numFunc = [this] { return rows_.size(); };
    param.cellSizeFunc = [this](TableView&, int idx) { return sizeOf(rows_[idx]); };
    param.cells([this](TableViewCell& cell, int idx) { fill(cell, rows_[idx]); });
    list_ = TableViewExt::addTo(area, std::move(param), "m_contents");
}
