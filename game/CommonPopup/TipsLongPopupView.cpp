/*
 * Builds a popup with a title and a centred text, and picks the form of the text by its height.
 * The window is laid out first, then the text is measured against the list area: one that fits
 * stands in the middle, a taller one goes into a vertical scroll view that starts at its top. The
 * choice is made once, when the popup is created.
 */
#include "game/CommonPopup/TipsLongPopupView.h"

#include "CommonLib/Screens.h"
#include "engine/ScrollView.h"

namespace {

constexpr float kFontSize = 18;
constexpr float kRise = 100;  // of the window's points

const ScreenRows screens{
    {"TipsLongPopupView",
     creates<&TipsLongPopupView::create>,
     {"Neutral land",
      "Armies of every kingdom meet here.\n\nMines belong to whoever holds them when the hour strikes."}},
};

}  // namespace

std::shared_ptr<TipsLongPopupView> TipsLongPopupView::create(const std::string& title, const std::string& content) {
    auto view = std::make_shared<TipsLongPopupView>();
    if (!TipsLongPopupView_ui::create(*view)) return nullptr;
    // The node moves in the view's own scaled points. At a scale of 0.5 it moves 200 of them,
    // which are 100 on the window.
    view->ui->m_mainNode->setPositionY(view->ui->m_mainNode->getPositionY() + kRise / view->getScale());
    view->watchOutside(view->ui->m_clickArea, Closes::ReleasedOutside);
    view->ui->m_labelTitle->setString(title);
    view->setContent(content);
    return view;
}

void TipsLongPopupView::setContent(const std::string& content) {
    const Size area = ui->m_listNode->getContentSize();
    const auto label = Label::create(content, kFontSize, "Helvetica");
    label->setColor({66, 42, 0});
    // Width is fixed and height left open, so the text wraps and grows. This must come before the
    // size is read below.
    label->setDimensions({area.width, 0});
    label->setAlignment(HAlign::Center, VAlign::Top);
    const Size size = label->getContentSize();
    if (size.height <= area.height) {
        label->setAnchorPoint(0.5f, 0.5f);
        label->setPosition(area.width / 2, area.height / 2);
        ui->m_listNode->addChild(label);
        return;
    }
    const auto scroll = ScrollView::create(area);
    scroll->setDirection(Direction::Vertical);
    scroll->setScrollSize(size);
    label->setAnchorPoint(0, 0);
    scroll->getContainer()->addChild(label);
    // The origin is at the bottom, so a tall text would open at its end. With an area of 200 and a
    // text of 500 the offset is -300, which shows the first lines.
    scroll->setContentOffset({0, area.height - size.height});
    ui->m_listNode->addChild(scroll);
}
