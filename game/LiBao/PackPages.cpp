/*
 * Builds a carousel over a list of gift packs and keeps its dots, arrows and callbacks in step
 * with the page that shows. show() stores the list and creates the table on its first call; later
 * calls only renew the table's count. Turns by arrow or by itself go through moveTo(), and the
 * table reports back to onShown(), which updates the shown item and ends the turn. Where a page
 * changes without the player, underFinger is told.
 */
#include "game/LiBao/PackPages.h"

#include <utility>

#include "CommonLib/ContentPackage.h"
#include "CommonLib/commonPlus.h"
#include "engine/Control.h"
#include "engine/Files.h"
#include "engine/Sprite.h"
#include "engine/UnderFinger.h"
#include "game/utility/PageDots.h"
#include "game/utility/TableViewCircle.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"

namespace {

/// Of the picture that tops each card.
constexpr float kArtHeight = 570;

}  // namespace

std::shared_ptr<PackPages> PackPages::create(Param param) {
    constexpr float kDotsAboveArtEdge = 30;
    if (const std::string sheet = contentPackage::root() + "/resources/LiBaoCommonView.plist"; files::exists(sheet))
        loadLuaResource(sheet);
    auto view = std::make_shared<PackPages>();
    // A copy, because param is moved from two lines below while the size is still needed for the
    // dots.
    const Size size = param.size;
    view->setContentSize(size);
    view->param_ = std::move(param);
    if (view->param_.arrows != Param::Arrows::None) view->addArrows();
    const auto dots = PageDots::create();
    // On a page 800 high the dots stand at 800 - 570 + 30 = 260 unless dotsY says otherwise.
    dots->setPosition(size.width / 2, view->param_.dotsY.value_or(size.height - kArtHeight + kDotsAboveArtEdge));
    view->dots_ = dots.get();
    view->addChild(dots, 1);
    return view;
}

void PackPages::addArrows() {
    constexpr Size kSize{62, 62};
    constexpr float kFromEdge = 50;
    const Size size = getContentSize();
    const auto bar = Node::create();
    // The bar lies at half the height of the picture: 800 - 285 = 515 on a page 800 high.
    bar->setPosition(0, size.height - kArtHeight / 2);
    for (const int side : {0, 1}) {
        const auto button = Button::create("", 0, "", kSize);
        button->setBackgroundVisible(false);
        button->setName(side ? "m_rightBtn" : "m_leftBtn");
        button->setPosition(side ? size.width - kFromEdge : kFromEdge, 0);
        if (const auto arrow = CCLoadSprite::createSprite("c513_change_btn.png")) {
            // The arrow's picture points to the left, and is turned back where screens are read from the right.
            arrow->setFlippedX((side == 1) != CCCommonUtilsForLua::isFlip());
            arrow->setPosition(kSize.width / 2, kSize.height / 2);
            CCCommonUtilsForLua::setSpriteMaxSize(arrow.get(), kSize.width, true);
            button->addChild(arrow);
        }
        button->addHandler(kTouchUpInside, [this, side](Node*, int) {
            if (param_.arrowPressed) param_.arrowPressed();
            turn(side);
        });
        bar->addChild(button);
    }
    arrows_ = bar.get();
    addChild(bar, 1);
}

void PackPages::show(GiftPacks packs, int first) {
    // Must be read before packs_ is replaced, since packAt() looks into packs_. After forget() it
    // is empty, and the new list does not count as a change under the finger.
    const GiftPackPtr former = packAt(shown_);
    packs_ = std::move(packs);
    const GiftPackPtr next = packAt(first);
    // Another pack under the finger would be bought by mistake.
    if (former && (!next || next->id != former->id)) underFinger::changedByItself(*this);
    const int count = static_cast<int>(packs_.size());
    if (arrows_) arrows_->setVisible(param_.arrows == Param::Arrows::Always || count > 1);
    dots_->setCount(count);
    dots_->setVisible(count > 1 || !param_.hidesLoneDot);
    if (pages_) pages_->resetListByNumChange(count);
    else addPages();
    // Item 0 gets no move of its own. shown_ is not set here either; it follows when the table
    // reports the page to onShown().
    if (first > 0) moveTo(first);
}

void PackPages::addPages() {
    TableViewCircle::Param pages;
    pages.size = param_.size;
    pages.cellSize = param_.size;
    // These functions read packs_ at the time of the call, so show() can swap the list without
    // wiring the table again. create and refresh are called unchecked and must be set; picked may
    // be left out.
    pages.numFunc = [this] { return packs_.size(); };
    pages.createFunc = [this](int item) { return param_.create(packAt(item), item); };
    pages.refreshFunc = [this](TableViewCell& page, int item) { param_.refresh(page, packAt(item), item); };
    pages.cellMoveEvent = [this](TableViewCell*, int item) { onShown(item); };
    pages.cellTouchedEvent = [this](TableViewCell&, int item) {
        if (const GiftPackPtr pack = packAt(item); pack && param_.picked) param_.picked(pack);
    };
    pages_ = TableViewCircle::addTo(*this, std::move(pages), "m_packList");
}

GiftPackPtr PackPages::packAt(int item) const {
    // A negative item turns into a huge index here, so the one comparison below catches both ends:
    // -1 gives an empty pointer, as does 3 in a list of three.
    const auto index = static_cast<std::size_t>(item);
    return index < packs_.size() ? packs_[index] : nullptr;
}

void PackPages::onShown(int item) {
    // Cleared before the range check, so that even a report for an item outside the list ends the
    // turn and frees the arrows.
    turning_ = false;
    // The flag is used up here: the page that turnByItself() brought counts as changed when it
    // arrives, while a later swipe by the player does not.
    if (std::exchange(turnsByItself_, false)) underFinger::changedByItself(*pages_);
    if (static_cast<std::size_t>(item) >= packs_.size()) return;
    shown_ = item;
    dots_->show(item);
    if (param_.shown) param_.shown(packAt(item), item);
}

void PackPages::turn(int side) {
    if (turning_ || packs_.size() < 2) return;
    turning_ = true;
    // Side 0 gives shown_ - 1 and side 1 gives shown_ + 1. From the first page, side 0 asks the
    // table for item -1; nothing is wrapped here.
    moveTo(shown_ - 1 + 2 * side, false);
}

void PackPages::turnByItself() {
    turnsByItself_ = true;
    // Told once as the glide starts, and again by onShown() when the page has arrived.
    underFinger::changedByItself(*pages_);
    moveTo(shown_ + 1, false);
}

void PackPages::moveTo(int item, bool atOnce) {
    if (pages_) pages_->moveNextCell(item, atOnce);
}

void PackPages::setPagesEnabled(bool enabled) {
    if (pages_) pages_->setTableTouchEnabled(enabled);
}
