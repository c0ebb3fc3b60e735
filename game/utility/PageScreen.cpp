#include "game/utility/PageScreen.h"

#include <utility>

#include "host/UIComponent.h"

std::shared_ptr<PageScreen> PageScreen::create(std::string_view name, std::string title,
                                               const std::function<NodePtr(Size)>& build, int viewType) {
    auto screen = std::make_shared<PageScreen>();
    if (!PageScreen_ui::create(*screen, viewType)) return nullptr;
    screen->setHDPanelFlag(true);
    const NodePtr page = build(screen->ui->m_contentNode->getContentSize());
    if (!page) return nullptr;
    screen->setName(name);
    screen->title_ = std::move(title);
    screen->viewType_ = viewType;
    screen->ui->m_contentNode->addChild(page);
    return screen;
}

void PageScreen::onEnter() {
    setTitleName(title_);
    if (viewType_) UIComponent::showPopupView(viewType_);
}
