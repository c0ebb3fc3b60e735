/*
 * Shows one book as pages of a chapter each, with the researches as cells on a grid and lines
 * between them. The chapters are read first; a page turn then loads the ids of its chapter, slides
 * the list aside, rebuilds it there and brings it back. Turns come from swipes or from a
 * notification that carries a page number. Pages count from 1 while the list of chapters counts
 * from 0. The present and the previous page differ only until a slide has ended, and their order
 * gives its direction.
 */
#include "game/HighTech/HighTechChapterView.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/HighTech/HighTechController.h"
#include "game/HighTech/HighTechOneCell.h"
#include "game/HighTech/HighTechPageCell.h"
#include "game/HighTech/ResearchNews.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"

namespace {

const ScreenRows screens{{"HighTechChapterView", creates<&HighTechChapterView::create>, {"1"}, Shown::Full}};

/// From the middle of the first line: columns to the right, lines downward.
Vec2 placeOf(const HighTechData& research) {
    constexpr float kFirstColumn = -200, kColumn = 100, kLine = 97;
    return {kFirstColumn + static_cast<float>(research.getRow() - 1) * kColumn,
            -static_cast<float>(research.getLine() - 1) * kLine};
}

}  // namespace

std::shared_ptr<HighTechChapterView> HighTechChapterView::create(const std::string& bookId) {
    auto view = std::make_shared<HighTechChapterView>();
    view->bookId_ = bookId;
    view->refreshData();
    if (view->data_.empty() || !HighTechChapterView_ui::create(*view)) return nullptr;
    constexpr float kLowest = 852, kOverlap = 3;
    addWrapSprite(view->ui->m_bgNode, "hightech_muban.png", view->ui->m_bgNode->getPositionY(), kOverlap);
    addWrapSprite(view->ui->m_midBgNode, "hightech_shu_zhong.png", view->ui->m_midBgNode->getPositionY());
    // The ribbon hangs further down in a higher window, and the drawing on the scroll is larger there.
    const auto grown = [higher = view->getContentSize().height - kLowest](const Sprite* sprite) {
        // In a window 1052 high, 200 above the lowest, a sprite 400 high at scale 0.4 grows by 200
        // / 400 to 0.9. The limit is 1.
        return std::min(1.0F, sprite->getScaleY() + higher / sprite->getContentSize().height);
    };
    view->ui->m_shuqian->setScaleY(grown(view->ui->m_shuqian));
    view->ui->m_huaSpr->setScale(grown(view->ui->m_huaSpr));
    // No gap opens above the first line.
    view->ui->m_listNode->scrolled = [list = view->ui->m_listNode] {
        const Vec2 at = list->getContentOffset();
        const float top = list->minContainerOffset().y;
        // With a view of 600 over content of 900 the top is -300, and an offset of -320 is put
        // back there. The strict comparison ends it if this call comes back here.
        if (at.y < top) list->setContentOffset({at.x, top});
    };
    // Swipes begin on the list, which takes the touches, too.
    view->setTouchEnabled(true);
    view->setFollowsChildTouches(true);
    return view;
}

void HighTechChapterView::setViewByChapterId(const std::string& chapterId) {
    const auto chapter = std::ranges::find(data_, chapterId);
    // The third chapter has index 2 and so page 3. The view hears the number only after onEnter
    // has registered its observer.
    const int page = chapter == data_.end() ? 1 : static_cast<int>(chapter - data_.begin()) + 1;
    CCSafeNotificationCenter::postNotification(kResearchPageChosen, page);
}

void HighTechChapterView::onEnter() {
    setTitleName(getLang(sciences().getBookNameByBookId(bookId_)));
    refreshAll();
    CCSafeNotificationCenter::observe(this, kResearchPageChosen, [this](const Value& page) { turnTo(page.integer()); });
    CCSafeNotificationCenter::observe(this, kResearchedAtOnce, [this] { refreshAll(); });
    CCSafeNotificationCenter::observe(this, kResearchFinished, [this] {
        refreshAll();
        // A covered screen tells the news when it comes back.
        if (isRunning()) checkAndShowNpcAni();
    });
    // Popups come once this screen is there.
    scheduleOnce(
        [] {
            showCachedUpView();
            checkAndShowNpcAni();
        },
        0);
}

/// The chapters with something unlocked, and a look at the next one.
void HighTechChapterView::refreshData() {
    data_ = sciences().getValidChaperIdsByBookId(bookId_);
    const std::string next = sciences().getInvalidPageChapterIdByBookId(bookId_);
    // Put at the end whatever its number: with 1 and 3 unlocked and 2 locked the pages are 1, 3,
    // 2. A page number is therefore no chapter id.
    if (!next.empty()) data_.push_back(next);
    // Without chapters the upper bound would be 0, below the lower one, which std::clamp doesn't
    // allow; hence the inner max.
    curPage_ = std::clamp(curPage_, 1, std::max(1, static_cast<int>(data_.size())));
}

void HighTechChapterView::refreshAll() {
    refreshData();
    // Equal pages make refreshPageView draw in place, without a slide.
    prePage_ = curPage_;
    refreshPageView();
    refreshPageNode();
}

void HighTechChapterView::changePage(bool isForward) {
    const int page = curPage_ + (isForward ? 1 : -1);
    if (page < 1 || page > static_cast<int>(data_.size())) return;
    turnTo(page);
    // Needed here because turnTo leaves the page buttons as they are.
    refreshPageNode();
}

void HighTechChapterView::turnTo(int page) {
    if (page == curPage_ || page < 1 || page > static_cast<int>(data_.size())) return;
    prePage_ = curPage_;
    curPage_ = page;
    refreshPageView();
}

void HighTechChapterView::refreshPageView() {
    constexpr float kAside = 640, kSeconds = 0.1F;
    const std::string chapter = data_.empty() ? "" : data_[curPage_ - 1];
    scienceIds_ = sciences().getValidScienceIdsByChapterBookId(bookId_, chapter);
    refreshTitle();
    // A turn may come during the slide before it. That slide is dropped with its pending rebuild,
    // and the list starts again from its place.
    ui->m_listNode->stopAllActions();
    ui->m_listNode->setPosition(0, 0);
    if (prePage_ == curPage_) return refreshScrollView();
    // From page 1 to 2 the list leaves to -640, is placed at 640 and comes in from there; backward
    // it is the other way round. The cells change between the two moves.
    const float away = curPage_ > prePage_ ? -kAside : kAside;
    ui->m_listNode->runAction(
        actions::sequence({actions::moveTo(kSeconds, {away, 0}), actions::place({-away, 0}),
                           actions::call([this] { refreshScrollView(); }), actions::moveTo(kSeconds, {0, 0}),
                           actions::call([this] { prePage_ = curPage_; })}));
}

void HighTechChapterView::refreshTitle() {
    constexpr float kGap = 10;
    const HighTechData* first = scienceIds_.empty() ? nullptr : sciences().getScienceDataById(scienceIds_.front());
    ui->m_titLabel->setString(first ? getLang(first->getChapterName()) : "");
    // Measured after the text is set, as the width depends on it. A title 200 wide at 320 puts
    // sprites 40 wide at 190 and 450.
    const float half = ui->m_titLabel->getContentSize().width / 2 + kGap, middle = ui->m_titLabel->getPositionX();
    const auto widthOf = [](const Sprite* sprite) { return sprite->getContentSize().width * sprite->getScaleX(); };
    ui->m_leftSpr->setPositionX(middle - half - widthOf(ui->m_leftSpr) / 2);
    ui->m_rightSpr->setPositionX(middle + half + widthOf(ui->m_rightSpr) / 2);
}

void HighTechChapterView::refreshPageNode() {
    constexpr float kApart = 76, kRoom = 640;
    ui->m_pageNode->removeAllChildren();
    const int pages = static_cast<int>(data_.size());
    // Eight pages take 608 and keep their size; ten take 760 and shrink to about 0.84.
    ui->m_pageNode->setScale(std::min(1.0F, kRoom / (kApart * static_cast<float>(pages))));
    for (int page = 1; page <= pages; ++page) {
        const auto button = HighTechPageCell::create(page);
        if (!button) continue;
        const Size size = button->getContentSize();
        // Centres the row on the node: three pages have their middles at -76, 0 and 76, four at
        // -114, -38, 38 and 114.
        button->setPosition((static_cast<float>(page) - static_cast<float>(pages + 1) / 2) * kApart - size.width / 2,
                            -size.height / 2);
        button->setBeActive(page == curPage_);
        ui->m_pageNode->addChild(button);
    }
}

void HighTechChapterView::refreshScrollView() {
    constexpr float kAround = 200, kAbove = 75;
    ScrollView& list = *ui->m_listNode;
    Node& content = *list.getContainer();
    content.removeAllChildren();
    // Two layers, since a line may be made before the cell it leads to. The lines are added first
    // and so lie under the cells.
    const NodePtr lines = Node::create(), cells = Node::create();
    float depth = 0;
    for (const std::string& id : scienceIds_) {
        const auto cell = HighTechOneCell::create(id);
        if (!cell) continue;
        const HighTechData& research = *sciences().getScienceDataById(id);
        const Vec2 at = placeOf(research), middle = cell->ui->m_iconNode->getPosition();
        // Puts the middle of the icon, not the cell's corner, on the grid point, where the lines
        // meet.
        cell->setPosition(at - middle);
        cells->addChild(cell);
        depth = std::max(depth, -at.y);
        for (const std::string& other : research.getRelatedIds()) drawLine(*lines, id, other);
    }
    const Size view = list.getViewSize();
    const float block = depth + kAround, height = std::max(block, view.height);
    // Centres a short block and starts a long one 75 below the top. A depth of 194 gives a block
    // of 394; in a view of 600 the origin is at 497 - 75 = 422.
    const Vec2 origin{view.width / 2, (height + block) / 2 - kAbove};
    list.setScrollSize({view.width, height});
    for (const NodePtr& layer : {lines, cells}) {
        layer->setPosition(origin);
        content.addChild(layer);
    }
    // Starts at the top, as offsets count from the bottom: a view of 600 over 1000 needs -400.
    list.setContentOffset({0, view.height - height});
}

/// The line between two researches glows when one of them is unlocked.
void HighTechChapterView::drawLine(Node& lines, const std::string& from, const std::string& to) const {
    const HighTechData *one = sciences().getScienceDataById(from), *other = sciences().getScienceDataById(to);
    // A hidden research gets no cell, so a line to it would end in nothing.
    if (!one || !other || other->getIsHide()) return;
    const bool isActive = !one->isLocked() || !other->isLocked();
    const auto line = CCLoadSprite::createScale9Sprite(isActive ? "hightech_line_act.png" : "hightech_line_unact.png");
    if (!line) return;
    const Vec2 start = placeOf(*one), way = placeOf(*other) - start;
    line->setContentSize(line->getContentSize().width, std::hypot(way.x, way.y));
    line->setAnchorPoint(0.5F, 0);
    line->setPosition(start);
    // The line stands on its foot and turns clockwise from upright, hence x before y. One column
    // right and one line down is a way of {100, -97}: about 139 long, turned by 134 degrees.
    line->setRotation(std::atan2(way.x, way.y) * 180 / std::numbers::pi_v<float>);
    lines.addChild(line);
}

bool HighTechChapterView::touchBegan(const Touch& touch) {
    touchedAt_ = std::floor(Director::getInstance().now());
    return isTouchInside(ui->m_listNode, touch.location.x, touch.location.y);
}

/// A quick movement to the side turns the page. The clock is read in whole seconds.
void HighTechChapterView::touchEnded(const Touch& touch) {
    constexpr double kLongest = 1;
    constexpr float kShare = 0.2F, kSteepest = 30;
    const Vec2 way = touch.location - touch.start;
    const float steepness = std::atan2(std::fabs(way.y), std::fabs(way.x)) * 180 / std::numbers::pi_v<float>;
    if (steepness > kSteepest || std::fabs(way.x) < Director::getInstance().getWinSize().width * kShare) return;
    // Whole seconds make the limit loose: 10.0 to 11.9 counts as 1 and passes, while 10.9 to 12.0
    // counts as 2 and doesn't.
    if (std::floor(Director::getInstance().now()) - touchedAt_ > kLongest ||
        !isTouchInside(ui->m_listNode, touch.location.x, touch.location.y))
        return;
    // A swipe to the left goes forward, or back in a flipped layout.
    changePage((way.x < 0) != CCCommonUtilsForLua::isFlip());
}
