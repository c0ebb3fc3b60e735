#include "game/LiBao/LibaoGroupMoreListView.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/LiBao/LibaoGroupShowView.h"
#include "game/LiBao/LuaGoldExchangeCommonCell.h"
#include "game/controller/LiBaoController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

namespace {

constexpr float kGap = 10;

const ScreenRow screens[] = {
    {"LibaoGroupMoreListView",
     [](const Args& args) {
         return LibaoGroupMoreListView::create(LiBaoController::getInstance().getGoldExchangeItemById(args.text(0)));
     },
     {"9107"}},
};
const ScreenRows rows(screens);

/// What the player has to know about his choice.
NodePtr createNote(float width) {
    constexpr float kMargin = 10;
    auto text = Label::create(getLang("9450002"), 20);
    text->setColor({255, 213, 117});
    text->setDimensions({width - 2 * kMargin, 0});
    const Size size{width, text->getContentSize().height + 2 * kMargin};
    auto note = Scale9Sprite::create("bg_grey.png", size);
    note->setAnchorPoint(0, 0);
    text->setPosition(size.width / 2, size.height / 2);
    note->addChild(text);
    return note;
}

}  // namespace

std::shared_ptr<LibaoGroupMoreListView> LibaoGroupMoreListView::create(GiftPackPtr pack) {
    if (!pack) return nullptr;
    auto view = std::make_shared<LibaoGroupMoreListView>();
    if (!lua_LibaoGroupMoreListView_ui::create(*view)) return nullptr;
    view->setHDPanelFlag(true);
    enlargeOnTablet(view->ui->m_buildBG->getParent());
    view->pack_ = std::move(pack);
    view->ui->m_titleLabel->setString(getLang("9450001"));
    view->build();
    view->watchOutside(view->ui->m_buildBG);
    CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_ADVERTISING_STOP_SCROLL);
    return view;
}

void LibaoGroupMoreListView::onEnter() {
    CCSafeNotificationCenter::observe(this, kGiftPacksChanged, [this] {
        const GiftPackPtr now = LiBaoController::getInstance().getGoldExchangeItemById(pack_->id);
        if (!now || now->options == pack_->options) return;
        pack_ = now;
        build();
    });
}

void LibaoGroupMoreListView::build() {
    ui->m_infoList->removeAllChildren();
    options_.clear();
    selected_ = 0;
    const Size area = ui->m_infoList->getContentSize();
    const auto list = ScrollView::create(area);
    list->setDirection(Direction::Vertical);
    ui->m_infoList->addChild(list);

    std::vector<NodePtr> blocks{createNote(area.width)};
    int index = 0;
    for (const auto& items : LibaoCommonFunc::getGroupItemList(*pack_))
        blocks.push_back(createOption(items, ++index, area.width));
    float height = 0;
    for (auto block = blocks.rbegin(); block != blocks.rend(); ++block) {
        (*block)->setPosition(0, height);
        list->getContainer()->addChild(*block);
        height += (*block)->getContentSize().height + kGap;
    }
    list->setScrollSize({area.width, height});
    list->setContentOffset(list->minContainerOffset());
    list->setDragEnabled(height > area.height);
    initial_ = LibaoCommonFunc::chosenOption(*pack_);
    touchSelectGroup(initial_);
}

NodePtr LibaoGroupMoreListView::createOption(const std::vector<ItemData>& items, int index, float width) {
    constexpr float kBelow = 6;
    constexpr float kButton = 70;
    float height = kBelow;
    std::vector<NodePtr> lines;
    for (auto item = items.rbegin(); item != items.rend(); ++item) {
        const auto row = LuaGoldExchangeCommonCell::create(LuaGoldExchangeCommonCell::kInDialog);
        row->refresh(*item);
        row->setPosition((width - row->getContentSize().width) / 2, height);
        height += row->getContentSize().height;
        lines.push_back(row);
    }
    const Size size{width, height + kButton + kGap};
    // A tap anywhere on an option chooses it; its items explain themselves as well.
    const auto block = TouchLayer::create(size);
    block->began = [area = block.get()](Vec2 at) { return area->isPointInside(at); };
    block->tapped = [this, index](Vec2) { touchSelectGroup(index); };

    const auto add = [&](const std::shared_ptr<Scale9Sprite>& picture) {
        picture->setPosition(size.width / 2, size.height / 2);
        block->addChild(picture);
        return picture.get();
    };
    add(Scale9Sprite::create("bg_grey.png", size));
    Node* frame = add(Scale9Sprite::create("scale9ColorFrame.png", size));
    frame->setColor({54, 235, 255});
    frame->setVisible(false);
    for (const NodePtr& line : lines) block->addChild(line);

    const auto button = LibaoGroupShowView::createGetMoreGroupBtn(LibaoGroupShowView::Look::Blue,
                                                                  getLang("9450000", "#" + std::to_string(index)));
    button->setName("m_optionBtn" + std::to_string(index));
    button->setPosition(size.width / 2, height + kButton / 2);
    button->addHandler(kTouchUpInside, [this, index](Node*, int) { touchSelectGroup(index); });
    block->addChild(button);
    options_.push_back({button.get(), frame});
    return block;
}

void LibaoGroupMoreListView::touchSelectGroup(int index) {
    const auto mark = [&](int option, bool isSelected) {
        if (option < 1 || option > static_cast<int>(options_.size())) return;
        const Option& marked = options_[static_cast<std::size_t>(option - 1)];
        marked.frame->setVisible(isSelected);
        marked.button->setEnabled(!isSelected);
    };
    if (index == selected_) return;
    mark(std::exchange(selected_, index), false);
    mark(index, true);
}

void LibaoGroupMoreListView::onClickCostBtn() {
    if (selected_ != initial_) {
        LibaoCommonFunc::setGroupIndexById(pack_->id, selected_);
        CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_SHOW_REFRESH);
    }
    closeSelf();
}

void LibaoGroupMoreListView::onCleanup() {
    CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_ADVERTISING_SCROLL);
}
