/*
 * Offers the colours and number format that the catalogue's cells share, and runs the cells of the
 * colour bar. A click only posts kColorClicked; each cell on screen hears it, the clicked one too,
 * and compares the colour with its own, so nobody has to keep track of the selection.
 */
#include "game/equipment/NewEquip/NewEquipListColorCell.h"

#include <iterator>

#include "CommonLib/Format.h"
#include "engine/Sprite.h"
#include "game/equipment/NewEquip/CatalogueColors.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItems.h"

// Counts from 0, unlike the cells' colours, which start at 1. Any other quality gives no colour,
// and the caller picks a substitute.
std::optional<Color3> qualityColor(int quality) {
    constexpr Color3 kColors[] = {{199, 190, 179}, {86, 229, 120}, {69, 153, 248},
                                  {175, 73, 234},  {232, 119, 31}, {255, 182, 0}};
    if (quality < 0 || quality >= static_cast<int>(std::size(kColors))) return {};
    return kColors[quality];
}

std::string effectValue(const std::string& effect, double value) {
    return CCCommonUtilsForLua::getEffPM(effect) + decimals(value, 2) + CCCommonUtilsForLua::getEffFormat(effect);
}

void NewEquipListColorCell::refreshCell(int color) {
    color_ = color;
    Node* const marks[] = {ui->spr_White, ui->spr_Green, ui->spr_Blue, ui->spr_Purple, ui->spr_Red, ui->spr_Gold};
    // Stays null for a colour outside 1 to 6, which setSelected() allows for.
    mark_ = nullptr;
    for (int i = 0; i < static_cast<int>(std::size(marks)); ++i) {
        marks[i]->setVisible(i + 1 == color);
        if (i + 1 == color) mark_ = marks[i];
    }
    // No mark belongs to 0, so the cell starts out dimmed until a click is announced.
    setSelected(0);
}

void NewEquipListColorCell::setSelected(int color) {
    constexpr std::uint8_t kQuiet = 150, kFull = 255;
    if (mark_) mark_->setOpacity(color == color_ ? kFull : kQuiet);
}

void NewEquipListColorCell::onColorBtnClick() { CCSafeNotificationCenter::postNotification(kColorClicked, color_); }

void NewEquipListColorCell::onEnter() {
    CCSafeNotificationCenter::observe(this, kColorClicked,
                                      [this](const Value& color) { setSelected(color.integer()); });
}
