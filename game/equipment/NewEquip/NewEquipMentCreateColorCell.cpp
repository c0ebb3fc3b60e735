/*
 * Builds a colour's cell with its gem. It starts dimmed and at a chance of 0%, and the forge
 * changes both through setSelected() and setChance().
 */
#include "game/equipment/NewEquip/NewEquipMentCreateColorCell.h"

#include <array>

#include "CommonLib/Format.h"
#include "engine/Label.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"

std::shared_ptr<NewEquipMentCreateColorCell> NewEquipMentCreateColorCell::create(ForgeColor color) {
    constexpr std::array kGems{"diamond_white.png",  "diamond_green.png", "diamond_blue.png",
                               "diamond_purple.png", "diamond_red.png",   "diamond_yellow.png"};
    auto cell = std::make_shared<NewEquipMentCreateColorCell>();
    if (!NewEquipMentCreateColorCell_ui::create(*cell)) return nullptr;
    // The colours start at 1 and the pictures at 0. A colour of 0 would become -1 and, without a
    // sign, a huge index, so the check below catches it like one above 6 and takes the white gem.
    const auto gem = static_cast<std::size_t>(static_cast<int>(color) - 1);
    constexpr float kSize = 50;
    addPicture(*cell->ui->m_sprNode, CCLoadSprite::createSprite(gem < kGems.size() ? kGems[gem] : kGems[0]), kSize);
    cell->setSelected(false);
    cell->setChance(0);
    return cell;
}

void NewEquipMentCreateColorCell::setChance(double percent) { ui->m_numLabel->setString(decimals(percent, 2) + "%"); }

// Only the gem fades; the chance beside it stays readable.
void NewEquipMentCreateColorCell::setSelected(bool selected) {
    constexpr int kQuiet = 150, kFull = 255;
    ui->m_sprNode->setOpacity(selected ? kFull : kQuiet);
}
