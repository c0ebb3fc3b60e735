/*
 * Builds an item card from its layout and redraws it from a Row, whose picked callback decides
 * both whether the name is shown and whether a touch is taken.
 */
#include "game/NewDragon/DragonItemCell.h"

#include "engine/Label.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/Particles.h"

std::shared_ptr<DragonItemCell> DragonItemCell::create() {
    auto cell = std::make_shared<DragonItemCell>();
    if (!DragonItemCell_ui::create(*cell)) return nullptr;
    // Added once per cell; refreshCell only shows or hides the node around it, so reusing the cell
    // adds no second particle.
    addParticle(*cell->ui->m_selectNode, "Speedupicon_1");
    return cell;
}

void DragonItemCell::refreshCell(const Row& row) {
    row_ = row;
    constexpr float kIcon = 95;
    LibaoCommonFunc::createItemInfoShow(row.item, {.iconNode = ui->m_iconNode,
                                                   .iconSize = kIcon,
                                                   .nameLabel = row.picked ? ui->m_nameLabel : nullptr,
                                                   .numLabel = ui->m_numLabel});
    ui->m_selectNode->setVisible(row.isSelected);
}

void DragonItemCell::onTap(float, float) {
    // The list is filled anew meanwhile.
    const auto picked = row_.picked;
    picked();
}
