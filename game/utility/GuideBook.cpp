/*
 * Runs a guide as a pager with two pages, a cover and a menu of topics. Once the pager reaches the
 * menu, `cellMoveEvent` moves it out of its cell into the panel and switches the pager's touches
 * off, so that the cover doesn't come back. A guide page opens the next as its child and hides its
 * own content; returning undoes this one page at a time.
 */
#include "game/utility/GuideBook.h"

#include "Glory6Introduce1_ui.h"
#include "engine/Control.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/utility/HoldAtTop.h"
#include "game/utility/TableViewCircle.h"
#include "host/CCLoadSprite.h"

namespace {

constexpr Size kPage{480, 600};
constexpr int kTopicMenu = 1;
constexpr int kContentTag = 666;

}  // namespace

void GuidePage::onReturnBtnClick() {
    // `removeFromParent` may drop the last other reference to the page while this method still
    // runs.
    const auto held = ref(this);
    if (callback_) callback_();
    removeFromParent();
}

void GuidePage::openOver(const std::shared_ptr<GuidePage>& page) {
    if (!page) return;
    // Only the layout is hidden, not the page: the new page is a child of this one and would
    // vanish with it.
    content().setVisible(false);
    page->callback_ = [this] { content().setVisible(true); };
    addChild(page);
}

void makeScrollable(Label& text, Node& room) {
    constexpr float kRoom = 405;
    const Size size = text.getContentSize();
    // The text must be set before the call, as its height decides: up to 405 it stays where it is.
    if (size.height <= kRoom) return;
    const auto list = ScrollView::create(room.getContentSize());
    list->setDirection(Direction::Vertical);
    // Out of its parent, the label is kept alive by `moved` until the list has it.
    const NodePtr moved = text.getParent()->takeChild(&text);
    moved->setAnchorPoint(0, 0);
    moved->setPosition(0, 0);
    list->getContainer()->addChild(moved);
    list->setScrollSize(size);
    list->setContentOffset({0, list->minContainerOffset().y});
    holdAtTop(*list);
    room.addChild(list);
}

std::shared_ptr<Sprite> coverOfManual() {
    if (CCLoadSprite::loadDynamicResourceByName("manual")) return CCLoadSprite::createSprite("manual_figure.png");
    constexpr int kGeneralSheets = 102;
    CCLoadSprite::doResourceByGeneralIndex(kGeneralSheets, true);
    return CCLoadSprite::createSprite("laoguowang_guowang_.png");
}

/// The buildings.
class Glory6Introduce1 : public GuidePageOf<Glory6Introduce1_ui> {
public:
    static std::shared_ptr<Glory6Introduce1> create() {
        auto page = std::make_shared<Glory6Introduce1>();
        if (!Glory6Introduce1_ui::create(*page, ViewType::OwnTitle)) return nullptr;
        page->setTitle("149902");
        const auto& ui = *page->ui;
        Label* const texts[] = {ui.m_buildNameLabel1, ui.m_buildDesLabel1,  ui.m_buildNameLabel2,
                                ui.m_buildDesLabel2,  ui.m_buildNameLabel3, ui.m_buildDesLabel3};
        // The ids run from 149910 to 149915 in the order of `texts`, name before description, so
        // the third name is 149914.
        int id = 149910;
        for (Label* text : texts) text->setString(getLang(id++));
        return page;
    }
};

std::shared_ptr<GuidePage> createBuildingsPage() { return Glory6Introduce1::create(); }

void GuideBook::open(const Parts& parts, Content content) {
    // Kept before the pager is made, since its cells are filled from `content_`.
    parts_ = parts;
    content_ = std::move(content);
    watchOutside(parts.panel, Closes::ReleasedOutside, kLessThan20);

    TableViewCircle::Param param;
    param.size = kPage;
    param.cellSize = kPage;
    param.direction = Direction::Vertical;
    param.cellNum = 2;
    param.cells([this](TableViewCell& cell, int page) { fill(cell, page); });
    param.cellMoveEvent = [this](TableViewCell* cell, int page) { cellMoveEvent(cell, page); };
    pager_ = TableViewCircle::addTo(*parts.place, std::move(param));

    constexpr float kPulse = 0.5F, kSmall = 0.6F, kLarge = 0.8F;
    parts.arrow->setRotation(90);
    parts.arrow->runAction(actions::repeatForever(
        actions::sequence({actions::scaleTo(kPulse, kSmall), actions::scaleTo(kPulse, kLarge)})));
}

void GuideBook::fill(TableViewCell& cell, int page) const {
    cell.removeAllChildren();
    if (page == kTopicMenu) {
        cell.addChild(content_.topics(), 0, kContentTag);
        return;
    }
    constexpr float kTitleSize = 36;
    if (const auto picture = content_.cover()) {
        // A picture may stand a little off the middle.
        picture->setPosition(picture->getPosition() + Vec2{kPage.width / 2, kPage.height / 2});
        cell.addChild(picture);
    }
    auto title = Label::create(getLang(content_.title), kTitleSize);
    title->setPosition(kPage.width / 2, 560);
    if (content_.ink) {
        constexpr float kPaper = 60;
        title->setColor(*content_.ink);
        if (const auto paper = CCLoadSprite::createScale9Sprite("paper_bg.png")) {
            paper->setContentSize(kPage.width, kPaper);
            paper->setPosition(title->getPosition());
            // Added before the title, so that it lies beneath it.
            cell.addChild(paper);
        }
    }
    cell.addChild(title);
}

void GuideBook::onNextBtnClick() {
    if (pager_) pager_->moveNextCell(kTopicMenu);
}

/// The topics leave the pager, which has done its part.
void GuideBook::cellMoveEvent(TableViewCell* cell, int page) {
    if (page != kTopicMenu || isOnTopics_ || !cell) return;
    Node* menu = cell->getChildByTag(kContentTag);
    if (!menu) return;
    // The menu is taken out only once, even if the pager reports this page again.
    isOnTopics_ = true;
    parts_.next->setVisible(false);
    parts_.arrow->setVisible(false);
    parts_.arrow->stopAllActions();
    // With touches off, the player can't pull the pager back to the cover.
    pager_->setTableTouchEnabled(false);
    const NodePtr topics = cell->takeChild(menu);
    topics->setPosition(0, 0);
    parts_.place->addChild(topics);
}
