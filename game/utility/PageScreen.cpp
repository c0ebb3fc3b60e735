/*
 * Wraps a freshly built page in a popup of its own; the title and the host's extras wait until the
 * screen is entered.
 */
#include "game/utility/PageScreen.h"

#include <utility>

std::shared_ptr<PageScreen> PageScreen::create(std::string_view name, Frame frame,
                                               const std::function<NodePtr(Size)>& build) {
    auto screen = std::make_shared<PageScreen>();
    if (!PageScreen_ui::create(*screen, frame.viewType)) return nullptr;
    // The layout must be there first, because the page is built to its content node's size.
    const NodePtr page = build(screen->ui->m_contentNode->getContentSize());
    if (!page) return nullptr;
    screen->setName(name);
    screen->frame_ = std::move(frame);
    screen->ui->m_contentNode->addChild(page);
    return screen;
}

void PageScreen::onEnter() {
    setTitleName(frame_.title);
    if (frame_.entered) frame_.entered(*this);
}
