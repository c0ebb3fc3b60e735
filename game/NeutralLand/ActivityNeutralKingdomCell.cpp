/*
 * Builds and fills the list cell of one neutral land. create() loads the layout and adds the head
 * picture, and refreshCell() then writes the land's data into the labels and can be called again
 * for another land. A touch inside the cell's touch area shrinks the row a little as feedback, and
 * the next refresh restores its size.
 */
#include "game/NeutralLand/ActivityNeutralKingdomCell.h"

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"

std::shared_ptr<ActivityNeutralKingdomCell> ActivityNeutralKingdomCell::create() {
    constexpr float kScale = 0.45F;
    auto cell = std::make_shared<ActivityNeutralKingdomCell>();
    if (!ActivityNeutralKingdomCell_ui::create(*cell)) return nullptr;
    cell->setTouchEnabled(true);
    // The list below has to get the same touches, or it couldn't be scrolled from a cell.
    cell->setSwallowsTouches(false);
    // If the picture can't be made, the cell is still returned, with an empty picture node.
    if (const auto picture = CCLoadSprite::createSprite("activity_57131_list_cell_head_new.png")) {
        picture->setScale(kScale);
        cell->ui->m_picNode->addChild(picture);
    }
    return cell;
}

void ActivityNeutralKingdomCell::refreshCell(const ListedNeutralLand& land) {
    constexpr float kGap = 10;
    land_ = land;
    // The cell may still be shrunk from a touch when it is filled for another land.
    ui->m_rowNode->setScale(1);
    ui->m_nameLabel->setString(getLang("165160") + "（" + getLang("165616") + std::to_string(land.worldId) + "）");
    ui->m_productionInfoLabel->setString(land.stageText());
    ui->m_productionLabel->setString(getLang("165173", ""));
    ui->m_ownerInfoLabel->setString(land.product());
    // Has to follow the setting of the label before it, whose width depends on the language. With
    // that label at x 100 and 80 wide, this one begins at 100 + 80 + 10 = 190.
    ui->m_ownerInfoLabel->setPositionX(ui->m_productionLabel->getPositionX() +
                                       ui->m_productionLabel->getContentSize().width + kGap);
    ui->m_serverLabel->setString("(#" + std::to_string(land.owner) + ")");
}

bool ActivityNeutralKingdomCell::onTouchBegan(float x, float y) {
    constexpr float kPressed = 0.98f;
    // False outside the touch area, so the cell neither shrinks nor follows that touch.
    if (!isTouchInside(ui->m_touchlayer, x, y)) return false;
    ui->m_rowNode->setScale(kPressed);
    return true;
}
