#include "game/utility/PageScreen.h"

#include <utility>

std::shared_ptr<PageScreen> PageScreen::create(std::string_view name, std::string title,
                                               const std::function<NodePtr(Size)>& build, std::optional<HudMode> bar) {
    auto screen = std::make_shared<PageScreen>();
    if (!PageScreen_ui::create(*screen)) return nullptr;
    const NodePtr page = build(screen->ui->m_contentNode->getContentSize());
    if (!page) return nullptr;
    screen->setName(name);
    screen->title_ = std::move(title);
    screen->bar_ = bar;
    screen->ui->m_contentNode->addChild(page);
    return screen;
}

void PageScreen::onEnter() {
    setTitleName(title_);
    if (bar_) UIComponent::showPopupView(*bar_);
}
