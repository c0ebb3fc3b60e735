/*
 * Shows books three to a row and opens the chapters of the one that is tapped. split cuts the ids
 * into shelves, refreshCell draws one shelf and keeps it in shelf_, and the touch methods find the
 * book through that copy. slots puts the numbered ui members in order, so a place on screen, an
 * entry of the shelf and the result of bookAt share one index.
 */
#include "game/HighTech/HighTechBookCell.h"

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/HighTech/HighTechController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

std::shared_ptr<HighTechBookCell> HighTechBookCell::create() {
    auto cell = std::make_shared<HighTechBookCell>();
    if (!HighTechBookCell_ui::create(*cell)) return nullptr;
    cell->setTouchEnabled(true);
    return cell;
}

std::vector<HighTechBookCell::Shelf> HighTechBookCell::split(const std::vector<std::string>& bookIds) {
    std::vector<Shelf> shelves;
    for (std::size_t i = 0; i < bookIds.size(); ++i) {
        // Seven ids make shelves of 3, 3 and 1.
        if (i % kBooks == 0) shelves.emplace_back();
        shelves.back().push_back(bookIds[i]);
    }
    // An empty shelf always ends the list, so seven ids give four shelves and no ids give one.
    shelves.emplace_back();
    return shelves;
}

std::array<HighTechBookCell::Slot, HighTechBookCell::kBooks> HighTechBookCell::slots() const {
    return {{{ui->m_book1, ui->m_label1, ui->m_proNode1, ui->m_pro1, ui->m_touchNode1},
             {ui->m_book2, ui->m_label2, ui->m_proNode2, ui->m_pro2, ui->m_touchNode2},
             {ui->m_book3, ui->m_label3, ui->m_proNode3, ui->m_pro3, ui->m_touchNode3}}};
}

void HighTechBookCell::refreshCell(const Shelf& shelf) {
    constexpr float kSize = 200;
    constexpr std::uint8_t kEmpty = 100, kFull = 255;
    shelf_ = shelf;
    const auto places = slots();
    for (std::size_t i = 0; i < kBooks; ++i) {
        const Slot& slot = places[i];
        const bool isFilled = i < shelf.size();
        const std::string icon = isFilled ? sciences().getBookIconByBookId(shelf[i]) : "";
        SpriteFramePtr frame = icon.empty() ? nullptr : CCLoadSprite::loadResource(icon + ".png");
        // The standard cover serves an empty place as well as a book whose icon is unnamed or
        // can't be loaded.
        if (!frame) frame = CCLoadSprite::loadResource("hightech_book.png");
        if (frame) slot.book->setFrame(frame);
        slot.book->setOpacity(isFilled ? kFull : kEmpty);
        CCCommonUtilsForLua::setSpriteMaxSize(slot.book, kSize, true);
        slot.label->setString(isFilled ? getLang(sciences().getBookNameByBookId(shelf[i])) : "");
        slot.proNode->setVisible(isFilled);
        // getBookPro is taken as a fraction, so 0.4 fills the bar to 40.
        if (isFilled) slot.pro->setPercentage(sciences().getBookPro(shelf[i]) * 100);
    }
    // A cell that is used again may still carry the dark colour of a press.
    setWhite();
}

std::size_t HighTechBookCell::bookAt(float x, float y) const {
    const auto places = slots();
    // Goes only as far as the shelf is filled, so empty places don't respond. A shelf must hold no
    // more than kBooks ids, as split ensures, or places would be read past its end.
    for (std::size_t i = 0; i < shelf_.size(); ++i) {
        if (isTouchInside(places[i].touchNode, x, y)) return i;
    }
    // One past the last place stands for no book, and both callers test for it.
    return kBooks;
}

void HighTechBookCell::setWhite() {
    for (const Slot& slot : slots()) slot.book->setColor({255, 255, 255});
}

bool HighTechBookCell::onTouchBegan(float x, float y) {
    constexpr Color3 kPressed{150, 150, 150};
    const std::size_t book = bookAt(x, y);
    // A touch beside the books is not taken, and nothing is darkened.
    if (book == kBooks) return false;
    slots()[book].book->setColor(kPressed);
    return true;
}

void HighTechBookCell::onTap(float x, float y) {
    // Looked up anew, since the finger may have moved from the pressed book to another or off the
    // shelf.
    const std::size_t book = bookAt(x, y);
    if (book != kBooks) openFull("HighTechChapterView", {shelf_[book]});
}
