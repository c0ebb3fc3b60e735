/*
 * Shows one skill and turns taps into requests: the cell never changes the list of chosen skills
 * itself. It posts that its skill is to be added or spared, and the popup that owns the list
 * decides. The tick is read back from that list, through the pointer in the row, whenever the cell
 * is filled or kDragonFoodTaken arrives.
 */
#include "game/NewDragon/DragonUpgradeSkillCell.h"

#include <algorithm>

#include "CommonLib/NodeHelpers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/NewDragon/DragonPictures.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/DragonController.h"

std::shared_ptr<DragonUpgradeSkillCell> DragonUpgradeSkillCell::create() {
    auto cell = std::make_shared<DragonUpgradeSkillCell>();
    if (!DragonUpgradeSkillCell_ui::create(*cell)) return nullptr;
    cell->setTouchEnabled(true);
    return cell;
}

void DragonUpgradeSkillCell::refreshCell(const Row& row) {
    constexpr float kGround = 70, kIcon = 65;
    row_ = row;
    // Reads row_, so the new row has to be stored first; a reused cell would otherwise show the
    // tick of its former skill.
    showTick();
    ui->m_picNode->removeAllChildren();
    const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(row.skill);
    ui->m_nameLabel->setString(skill ? skill.getName() + " Lv." + std::to_string(skill.getLevel()) : std::string());
    ui->m_desLabel->setString(skill.getDescription());
    if (skill) addDragonSkillTile(*ui->m_picNode, skill.getPic(), skill.getQuality(), kGround, kIcon);
}

void DragonUpgradeSkillCell::onEnter() {
    CCSafeNotificationCenter::observe(this, kDragonFoodTaken, [this] { showTick(); });
}

void DragonUpgradeSkillCell::showTick() {
    const auto& chosen = row_.chosen;
    // A row without a list shows no tick.
    ui->m_yes->setVisible(chosen && std::find(chosen->begin(), chosen->end(), row_.skill) != chosen->end());
}

bool DragonUpgradeSkillCell::onTouchBegan(float x, float y) { return isTouchInside(ui->m_touchNode, x, y); }

void DragonUpgradeSkillCell::onTap(float x, float y) {
    if (!isTouchInside(ui->m_touchNode, x, y)) return;
    const bool isChosen = ui->m_yes->isVisible();
    // Sparing is never refused, so the tick goes out at once. A new tick waits for
    // kDragonFoodTaken, as the popup may turn the skill down.
    if (isChosen) ui->m_yes->setVisible(false);
    CCSafeNotificationCenter::postNotification(isChosen ? kDragonFoodSpared : kDragonFoodAdded, row_.skill);
}
