/*
 * Fills one row of an unlock list: a condition, the progress towards it and a button that leads to
 * where the player can work on it. refreshCell stores the row and paints what both kinds of row
 * share, then hands over to showBuilding or showCount, which read the stored copy. A press uses
 * the same copy, so a reused cell acts on the row it was given last. Rows with an unlockType above
 * 1000 are building ids; the others find picture, text and destination by their number.
 */
#include "game/Glory6/Glory6UnlockCell.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "game/controller/ActivityController.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/FunBuildController.h"
#include "host/ImperialScene.h"
#include "host/LuaController.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"

namespace {

// showCount passes sheets to doResourceByCommonIndex before it creates a sprite from frame, so the
// two have to match.
struct Picture {
    int sheets;
    const char* frame;
};
Picture pictureOf(int condition) {
    switch (condition) {
        case UNLOCK_QUEST_NUM: return {1, "item006.png"};
        case UNLOCK_RAPE_RESOURCE: return {1, "icon_deposit.png"};
        case UNLOCK_LORD_LEVEL: return {101, "quest_wb_score.png"};
        case UNLOCK_TECH_POWER: return {1, "science_icon.png"};
        case UNLOCK_GOLDEN_SUIT: return {308, "weapon_35_3.png"};
        case UNLOCK_ARMY_NUM: return {101, "quest_wb_army.png"};
        case UNLOCK_ATTACK_VICTORY: return {101, "quest_wb_battle.png"};
        case UNLOCK_HEAL_NUM: return {101, "quest_Hospital_icon1.png"};
        case UNLOCK_KILL_NUM: return {7, "event_fail.png"};
        default: return {1, "ui_kingdom_icon.png"};
    }
}

/// Levels above the highest are stars.
std::string levelText(double level) {
    // Level 30 is written with text 169605 and 30, level 32 with text 160001 and 2.
    constexpr int kHighest = 30;
    return level > kHighest ? getLang("160001") + CC_ITOA(level - kHighest) : getLang("169605") + CC_ITOA(level);
}

void openHostScreen(const char* name) { LuaController::openPopViewInLua({{"name", name}}); }

void goOn(int condition) {
    constexpr char kExpedition[] = "57155";
    switch (condition) {
        case UNLOCK_QUEST_NUM:
            openFull("QuestMainView", {},
                     {.needLayout = true, .useAnimation = false, .openAnimation = false, .isHD = true});
            break;
        case UNLOCK_LORD_LEVEL: openHostScreen("GeneralsPopupView"); break;
        case UNLOCK_TECH_POWER: openHostScreen("ScienceListView"); break;
        case UNLOCK_GOLDEN_SUIT: openHostScreen("SuitListView"); break;
        case UNLOCK_ARMY_NUM: openHostScreen("NewTroopsView"); break;
        case UNLOCK_HEAL_NUM:
            // Without a hospital there is no positive id, and the press opens nothing.
            if (const int id = FunBuildController::getMaxLvBuildByType(FUN_BUILD_HOSPITAL); id > 0) {
                LuaController::openPopViewInLua(
                    {{"name", "BuildingHospitalPopUpView"}, {"buildInfo", FunBuildController::getFunbuildForLua(id)}});
            }
            break;
        case UNLOCK_ANABASIS_VICTORY: ActivityController::shouActUIById(kExpedition); break;
        // Conditions without a case of their own, such as UNLOCK_KILL_NUM, lead to the world
        // scene.
        default: SceneController::gotoScene(SCENE_ID_WORLD);
    }
}

}  // namespace

std::shared_ptr<Glory6UnlockCell> Glory6UnlockCell::create() {
    auto cell = std::make_shared<Glory6UnlockCell>();
    return Glory6UnlockCell_ui::create(*cell) ? cell : nullptr;
}

void Glory6UnlockCell::refreshCell(const GloryConditionRow& row) {
    constexpr Color3 kMet = colors::kGreen, kOpen = colors::kHeading;
    row_ = row;
    // A max of 0 must not become a divisor, so it gives a share of 0. 45 of 60 gives 0.75 and a
    // bar at 75; 80 of 60 is cut to 1.
    const double share = row.max > 0 ? std::clamp(row.current / row.max, 0.0, 1.0) : 0;
    // The exact comparison works because clamp returns the bound 1.0 itself once current passes
    // max.
    const bool isFull = share == 1;
    ui->m_yesSprite->setVisible(isFull);
    ui->m_noSprite->setVisible(!isFull);
    ui->m_gotoBtn->setVisible(!isFull);
    ui->m_progressBar->setPercentage(static_cast<float>(share * 100));
    ui->m_nameLabel->setColor(row.isMet() ? kMet : kOpen);
    fitMarqueeStyle(ui->m_nameLabel);
    // A cell that is used again still holds the picture of its former row, and addPicture would
    // add to it.
    ui->m_picNode->removeAllChildren();
    if (row.isBuilding()) showBuilding();
    else showCount();
}

void Glory6UnlockCell::showBuilding() {
    constexpr float kIcon = 60;
    constexpr int kBuildingsOfType = 1000;
    // Integer division leaves the type: id 439000 gives 439 and the picture pic439_2.png.
    const int type = row_.unlockType / kBuildingsOfType;
    ui->m_nameLabel->setString(getLang(FunBuildController::getFunbuildForLua(row_.unlockType).name()));
    ui->m_descLabel->setString(levelText(row_.current) + " / " + levelText(row_.max));
    addPicture(*ui->m_picNode, CCLoadSprite::createSprite("pic" + std::to_string(type) + "_2.png"), kIcon);
}

void Glory6UnlockCell::showCount() {
    constexpr float kIcon = 45;
    constexpr int kBeforeNames = 5000013;
    const Picture picture = pictureOf(row_.unlockType);
    CCLoadSprite::doResourceByCommonIndex(picture.sheets, true);
    // The texts follow the numbers of GloryCondition: UNLOCK_QUEST_NUM, 1, takes 5000014 and
    // UNLOCK_ANABASIS_VICTORY, 10, takes 5000023. A new condition needs its text at the matching
    // key.
    ui->m_nameLabel->setString(getLang(kBeforeNames + row_.unlockType, row_.max));
    ui->m_descLabel->setString(CC_ITOA(row_.current) + "/" + CC_ITOA(row_.max));
    addPicture(*ui->m_picNode, CCLoadSprite::createSprite(picture.frame), kIcon);
}

void Glory6UnlockCell::onGotoBtnClick() {
    // A copy, as the cell goes with its screen when the popups are closed.
    const GloryConditionRow row = row_;
    PopupViewController::removeAllPopupView();
    if (row.isBuilding()) host::ImperialScene::getInstance().onMoveToBuildAndPlay(row.unlockType, true);
    else goOn(row.unlockType);
}
