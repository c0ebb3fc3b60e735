/*
 * Lets the player choose how many weakened soldiers of one kind go into the cure. setData ties the
 * row to an army id and offers the range from zero to the number weakened; a change of the choice
 * is written to the glory manager and then announced with CURE_NUM_CHANGE, so listeners read the
 * picks from the manager and not from the row. create installs the changed callback that setData
 * calls.
 */
#include "game/Glory6/Glory6NewArmyCureCell.h"

#include "CommonLib/Format.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/Glory6/Glory6Manager.h"
#include "game/Glory6/Glory6Notifications.h"
#include "host/ArmyController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/RomanSprite.h"
#include "host/SoldierIconCell.h"

std::shared_ptr<Glory6NewArmyCureCell> Glory6NewArmyCureCell::create() {
    auto cell = std::make_shared<Glory6NewArmyCureCell>();
    if (!Glory6NewArmyCureCell_ui::create(*cell)) return nullptr;
    cell->choice_.slidesFromZero = true;
    cell->choice_.start(*cell->ui->m_sliderContainer, *cell->ui->m_editBoxNode, 0, 0, CountChoice::Typed::WhenDone);
    // A plain pointer, because the cell owns choice_ and a shared one here would keep the cell
    // alive through itself.
    cell->choice_.changed = [cell = cell.get()] {
        glory().prepareToCure(cell->armyId_, cell->choice_.count());
        CCSafeNotificationCenter::postNotification(CURE_NUM_CHANGE);
    };
    return cell;
}

void Glory6NewArmyCureCell::setData(const std::string& armyId) {
    constexpr float kIcon = 100;
    constexpr std::size_t kLevelDigits = 2;
    armyId_ = armyId;
    const WeakArmy* weak = glory().weakArmy(armyId);
    const auto most = weak ? static_cast<int>(weak->weakNum) : 0;
    choice_.offer(0, most, weak ? static_cast<int>(weak->picked()) : 0);
    if (most > 0) choice_.changed();
    ui->m_numMaxText->setString("/" + CC_ITOA(most));
    ui->m_armyIconContainer->removeAllChildren();
    ui->m_levelNode->removeAllChildren();
    ui->m_nameText->setString("");
    const ArmyInfo army = ArmyInfo::byId(armyId);
    if (!army) return;
    ui->m_nameText->setString(army.getName());
    if (const NodePtr icon =
            SoldierIconCell::create(army.getHeadIcon(), kIcon, armyId, ArmyController::getStarlvById(armyId)))
        ui->m_armyIconContainer->addChild(icon);
    // The last two characters count levels from zero: an id ending in "07" shows the numeral for
    // 8. The min keeps the start at 0 for ids shorter than two characters.
    const int level = Value(armyId.substr(armyId.size() - std::min(kLevelDigits, armyId.size()))).integer() + 1;
    if (const NodePtr numeral = CCCommonUtilsForLua::getRomanSprite(level)) ui->m_levelNode->addChild(numeral);
}
