/*
 * Shows one need of a locked soldier, a building level or a research, and offers a way there while
 * it is unmet. create copies the row into m_data, and the press acts on that copy. A building
 * leads to the city and its upgrade or star screen, a research to HighTechBookView.
 */
#include "game/Glory6/UnlockCell.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"
#include "host/ImperialScene.h"
#include "host/LuaController.h"
#include "host/PopupViewController.h"

std::shared_ptr<UnlockCell> UnlockCell::create(const UnlockRow& row) {
    auto cell = std::make_shared<UnlockCell>();
    if (!productionNewSoilderCell_ui::create(*cell)) return nullptr;
    cell->initNode(row);
    return cell;
}

void UnlockCell::initNode(const UnlockRow& row) {
    constexpr float kPicture = 52;
    m_data = row;
    const bool isBuilding = row.unlockType == UnlockRow::Type::BuildingLevel;
    ui->m_yesSprite->setVisible(row.isMet());
    for (Node* node :
         {static_cast<Node*>(ui->m_noSprite), static_cast<Node*>(ui->m_gotoBtn), static_cast<Node*>(ui->m_btnLabel)})
        node->setVisible(!row.isMet());
    ui->m_btnLabel->setString(getLang("103658"));
    ui->m_nameLabel->setString(isBuilding ? getLang("5000091", std::to_string(row.unlockValue))
                                          : getLang("5000092", row.research));
    if (const auto picture = CCLoadSprite::createSprite(isBuilding ? "pic439000_2.png" : "science_icon.png")) {
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kPicture);
        // Nothing has to be cleared before, because initNode runs just once for each cell, from
        // create.
        ui->m_picNode->addChild(picture);
    }
}

void UnlockCell::onGotoBtnClick() {
    // Closing the popups can release the screen that owns this cell, and m_data is still read
    // afterwards, so the reference keeps the cell alive until the end.
    const auto held = ref(this);
    PopupViewController::removeAllPopupView();
    if (m_data.unlockType == UnlockRow::Type::BuildingLevel) goToBuilding();
    else openFull("HighTechBookView");
}

void UnlockCell::goToBuilding() const {
    constexpr int kTopLevel = 30;
    const FunBuildInfo& building = m_data.building;
    const int id = building.itemId();
    // If there is no city scene the move is left out, and the screen below opens all the same.
    if (const host::ImperialScene city = host::ImperialScene::getInstance()) city.onMoveToBuildAndOpen(id, 1);
    // Level 29 still goes to the ordinary upgrade, level 30 and above to the stars.
    if (m_data.currentValue < kTopLevel) {
        LuaController::openPopViewInLua({{"name", "BuildUpgradeView"}, {"buildId", std::to_string(id)}, {"pos", "0"}});
    } else {
        const int key = FunBuildController::getBuildKey(building.type(), building.pos());
        LuaController::openPopViewInLua({{"name", "UpstarView"}, {"buildKey", std::to_string(key)}, {"pos", "0"}});
    }
}
